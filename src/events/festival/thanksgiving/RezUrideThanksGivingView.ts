import { Command } from '#data/Command';
import { THANKSGIVING_NEED_COUNTS as REQUIRED_GAMES } from '#data/VornixConfig';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import type { ProgressBar } from '#framework/widgets/progress';
import { SuitPartsView } from '../SuitPartsView';

/** Horizontal distance between two parts of the table design, in pixels. The second part is in the centre. */
const PART_DISTANCE = 240;

/**
 * Gives players parts of a table design for playing games at Thanksgiving, whether they win or lose. Currently unused.
 */
export class RezUrideThanksGivingView extends SuitPartsView {
  static override readonly className: string = 'RezUrideThanksGivingView';

  protected override readonly claimCommand = 'claimthanksGiving';
  protected override readonly suitId = 7;

  /** One progress bar for each part. */
  progressBarList: readonly ProgressBar[] = [];
  /** The marks at the ends of the bars, shown only on full ones. */
  progressBalls: readonly Node[] = [];
  claimIcons: readonly Node[] = [];
  curLightNode!: Node;
  claimBtn!: TextButton;
  tipPanel!: Node;
  playedCountLabel!: Label;
  needPlayLabel!: Label;

  override initComplete() {
    super.initComplete();
    this.gameCore.uiMng.addListener(Command.UI_CMD_GET_THANKSGIVING_STATE, this, this.refresh);
    this.refresh();
  }

  /** The number of the next part, counted from 1, and whether the player has played enough games to claim it. */
  get #claimState() {
    const { thanksgivingNextId: nextId = 0, thanksgivingPlayedCount: playedGames = 0 } =
      this.gameCore.userMng ?? {};
    const partNumber = Math.max(nextId, 1);
    return {
      nextId,
      playedGames,
      partNumber,
      canClaim: playedGames >= (REQUIRED_GAMES[partNumber - 1] ?? Infinity),
    };
  }

  refresh() {
    const { nextId, playedGames, partNumber, canClaim } = this.#claimState;
    if (!nextId) return this.closeUI();
    this.curLightNode.active = partNumber <= REQUIRED_GAMES.length;
    this.curLightNode.x = PART_DISTANCE * (partNumber - 2);
    this.claimIcons.forEach((icon, index) => (icon.active = index < partNumber - 1));
    this.progressBarList.forEach((bar, index) => {
      const previousRequirement = REQUIRED_GAMES[index - 1] ?? 0;
      const progress = (playedGames - previousRequirement) / (REQUIRED_GAMES[index]! - previousRequirement);
      bar.progress = Math.min(Math.max(progress, 0), 1);
      this.progressBalls[index]!.active = progress >= 1;
    });
    const need = REQUIRED_GAMES.find((need) => playedGames < need);
    this.playedCountLabel.string = need ? `${playedGames}/${need}` : '';
    this.needPlayLabel.string = need ? String(need - playedGames) : '';
    this.claimBtn.node.active = canClaim;
    this.tipPanel.active = !canClaim;
  }

  onClaimBtnClk() {
    const { partNumber, canClaim } = this.#claimState;
    if (canClaim) this.claimDesignPart(partNumber - 1, this.claimBtn);
  }
}
