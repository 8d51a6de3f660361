import type { NodeProps } from '#engine/node';
import { balance } from '#framework/pieces/balance';
import { LobbyCreditBar } from '#lobby/widgets/LobbyCreditBar';
import { LobbyGemsBar } from '#lobby/widgets/LobbyGemsBar';

/** Creates the player's coin balance for the top of the lobby and its views. */
export function creditBar(props?: NodeProps): LobbyCreditBar {
  const pill = balance('coin', props, () => bar.onStoreBtnClk());
  const bar = pill.node.addComponent(LobbyCreditBar);
  bar.balance = pill;
  return bar;
}

export function gemsBar(props?: NodeProps): LobbyGemsBar {
  const pill = balance('gem-stone', props, () => bar.onStoreBtnClk());
  const bar = pill.node.addComponent(LobbyGemsBar);
  bar.balance = pill;
  return bar;
}
