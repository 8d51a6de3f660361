import type { NodeProps } from '#engine/node';
import { balance } from '#framework/pieces/balance';
import { LobbyCreditBar } from '#lobby/widgets/LobbyCreditBar';
import { LobbyGemsBar } from '#lobby/widgets/LobbyGemsBar';

/** Creates the player's coin balance for the top of the lobby and its views. */
export function creditBar(props?: NodeProps): LobbyCreditBar {
  const coinBalance = balance('coin', props, () => bar.onStoreBtnClk());
  const bar = coinBalance.node.addComponent(LobbyCreditBar);
  bar.balance = coinBalance;
  return bar;
}

export function gemsBar(props?: NodeProps): LobbyGemsBar {
  const gemBalance = balance('gem-stone', props, () => bar.onStoreBtnClk());
  const bar = gemBalance.node.addComponent(LobbyGemsBar);
  bar.balance = gemBalance;
  return bar;
}
