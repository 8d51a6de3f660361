import { sendFromButton } from '#core/requests';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import { ITarvel } from '#network/ITarvel';
import { START_HEARTS, HEARTS_PRICE } from '#rules/features/tournament';
import type { Hearts } from './Hearts';
import type { GameEndData } from './RezUrideGameEndView';
import { RezUrideLoseView } from './RezUrideLoseView';
import { isTournamentOver, leaveTableWithAd, searchNextGame, type TournamentScores } from './tournamentEnd';

/**
 * Shown when the player has lost a tournament game, which costs a heart. Players without hearts can buy new ones. The
 * view keeps the `className` of the normal view that it replaces.
 */
export class RezUrideTournamentLoseView extends RezUrideLoseView {
  scores!: TournamentScores;
  hearts!: Hearts;
  lostHeart!: Node;
  streakEndedTag!: Node;
  fillBtn!: TextButton;
  #tourId: number | null = null;

  protected override showResult({ tournament, players }: GameEndData) {
    const { gamescore = 0, score = 0, heart = 0, tourid = null } = tournament ?? {};
    this.#tourId = tourid;
    this.setRibbonText(`${players.opponent.name} wins`);
    this.scores.game.initNumber(gamescore);
    this.scores.total.initNumber(score);
    this.#updateButtons(heart);
    this.hearts.loseHeart(heart);
    const profile = ITarvel.getCurPlayer()?.trProfile;
    this.streakEndedTag.active = (profile?.tournamentLastWinCombo ?? 0) > 1;
    if (profile) profile.tournamentLastWinCombo = 0;
  }

  /** Lets the player continue, or buy new hearts if none are left. */
  #updateButtons(heartCount: number) {
    const isOver = isTournamentOver(this);
    this.lostHeart.active = heartCount < START_HEARTS;
    this.continueBtn.node.active = isOver || heartCount > 0;
    this.continueBtn.interactable = !isOver;
    this.fillBtn.node.active = !this.continueBtn.node.active;
  }

  override initComplete() {
    super.initComplete();
    leaveTableWithAd(this);
  }

  override onBtnBackClicked() {
    searchNextGame(this, () => super.onBtnBackClicked());
  }

  onFillHeartBtnClk() {
    if (!this.#tourId || !this.gameCore.gameMng.hasEnoughDiamond(HEARTS_PRICE)) return;
    // Read the hearts from the profile, which also includes earlier purchases whose answers arrived after the timeout.
    const refreshHearts = () => {
      const heartCount = ITarvel.getCurPlayer()?.trProfile.tournamentLife ?? 0;
      this.hearts.count = heartCount;
      this.#updateButtons(heartCount);
    };
    sendFromButton(
      this.fillBtn,
      'gintourexhange',
      { i: this.#tourId },
      {
        onAnswer: refreshHearts,
        // A refusal usually means that the tournament is over, so keep the button disabled.
        onFailure: (granted) => {
          refreshHearts();
          this.fillBtn.interactable = !granted.includes(false);
        },
      },
    );
  }
}
