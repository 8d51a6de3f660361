import { getPacks, type Pack } from '#core/money/packs';
import { reportStoreOpened } from '#core/purchases/reports';
import { settings } from '#data/settings';
import { Command } from '#data/Command';
import { GameData } from '#data/GameData';
import { UIInfo } from '#data/UIInfo';
import type { Label } from '#engine/label';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import type { Money } from '#framework/pieces/money';
import { BaseEdgePopup } from '#framework/ui/BaseEdgePopup';
import { BaseUI } from '#framework/ui/BaseUI';
import { LanguageData, type PlainPhrase } from '#framework/util/LanguageData';
import { getVariableValues } from '#model/getVariableValues';
import { ITarvel } from '#network/ITarvel';
import type { RezUrideStoreItem } from '#store/RezUrideStoreItem';

/** The popup's text in some scenes, by the scene's name. All other scenes use a default text. */
const TEXT_KEYS: Partial<Record<string, PlainPhrase>> = {
  [UIInfo.CASINO_WAR_SCENE.name]: 'label_text.balance_not_enough',
  [UIInfo.AB_SCENE.name]: 'label_text.insuffient_chips_msg',
  [UIInfo.GIN_RUMMY_SCENE.name]: 'label_text.insuffient_chips_msg',
  [UIInfo.TEXAS_HOLDEM_SCENE.name]: 'label_text.insuffient_chips_msg',
};

const getCoinAmount = ({ count }: Pack) => Number(count);

/**
 * Returns the pack with the given id. If there is none, returns the smallest pack that covers the missing coins, or the
 * largest pack if none does.
 */
export function choosePack(
  packs: readonly Pack[],
  productId: string | null,
  missingCoins: number,
): Pack | null {
  const requestedPack = packs.find(({ id }) => id === productId);
  const sortedPacks = packs.toSorted((a, b) => getCoinAmount(a) - getCoinAmount(b));
  return (
    requestedPack ??
    sortedPacks.find((pack) => getCoinAmount(pack) > missingCoins) ??
    sortedPacks.at(-1) ??
    null
  );
}

/** Offers a single pack to a player who runs out of coins during a round. */
export class ChipsNotEnough1 extends BaseEdgePopup {
  static override readonly className: string = 'ChipsNotEnough1';

  lblDesc!: Label;
  /** Adds the pack to the popup as a store item, and returns that item. */
  addStoreItem!: (pack: Pack) => RezUrideStoreItem;
  productId: string | null = null;
  /** Number of coins that a player needs at this table. */
  limit = 0;
  /** The packs to choose from: those passed to `setInitData`, such as packs for new players, or else the store's. */
  #availablePacks: readonly Pack[] = getPacks('coins');

  override setInitData(data?: { packs?: readonly Pack[]; productId?: string; limit?: number }) {
    this.#availablePacks = data?.packs ?? this.#availablePacks;
    this.productId = data?.productId ?? null;
    this.limit = data?.limit ?? 0;
  }

  override initComplete() {
    super.initComplete();
    const { curSceneKey } = this.gameCore.uiMng;
    this.lblDesc.string = LanguageData.t(TEXT_KEYS[curSceneKey] ?? 'label_text.chips_not_enough1_desc');
    const missingCoins = this.limit - (ITarvel.getCurPlayer()?.nChips ?? 0);
    const pack = choosePack(this.#availablePacks, this.productId, missingCoins);
    if (!pack) return;
    const storeItem = this.addStoreItem(pack);
    storeItem.purchasePlace = GameData.PRE_BUY_P_CHIP_LESS;
    storeItem.onSold = () => this.closeUI();
  }
}

/** Shown to a player who has too few coins for the table. They can buy coins or switch tables. */
export class ChipsNotEnough2 extends BaseUI {
  static override readonly className: string = 'ChipsNotEnough2';

  lblDesc!: Label;

  override initComplete() {
    super.initComplete();
    this.updateDesc(LanguageData.t('label_text.chips_not_enough3_desc'));
  }

  updateDesc(text: string) {
    this.lblDesc.string = text;
  }

  onBuyClk() {
    reportStoreOpened(this.gameCore, true);
    this.gameCore.uiMng.openUI(UIInfo.STORE);
  }

  /**
   * Looks for another table with the same stake and target score. Both values are read before the player leaves the
   * room because they are lost after that.
   */
  onSwitchClk() {
    const { gameMng, userMng } = this.gameCore;
    const { gameType, roomType, roomLv, rtp } = gameMng;
    const { ba: bet = 1000, sc: targetScore = 10 } = getVariableValues(
      ITarvel.getCurSFSRoom()?.variables ?? {},
    );
    gameMng.leaveRoom(() => {
      this.closeUI();
      userMng?.playRezUride(gameType, roomType, true, targetScore, bet, roomLv, rtp);
    });
  }
}

export class ChipsNotEnough3 extends ChipsNotEnough2 {
  static override readonly className: string = 'ChipsNotEnough3';

  override onBuyClk() {
    super.onBuyClk();
    this.closeUI();
  }
}

/** Shows how many coins a game requires and how many the player has. */
export class DealChipsNotEnough extends BaseUI {
  static override readonly className: string = 'DealChipsNotEnough';

  balance!: Money;
  requiredCoins!: Money;

  override setInitData(requiredCoins?: number) {
    this.requiredCoins.amount = requiredCoins ?? 0;
  }

  override initComplete() {
    super.initComplete();
    this.balance.amount = ITarvel.getCurPlayer()?.nChips ?? 0;
  }

  override closeUI(isSoundOn = true) {
    if (this.isClosed) return;
    const { uiMng } = this.gameCore;
    super.closeUI(isSoundOn);
    uiMng.dispatch(Command.UI_CMD_CLOSE_CHIPS_NOT_ENOUGH);
  }
}

/** Opens a web page where the game gives away coins. */
export class FreeChips extends BaseUI {
  static override readonly className: string = 'FreeChips';

  button!: TextButton;
  notOpenNotice!: Node;

  override initComplete() {
    super.initComplete();
    this.button.node.active = settings.freeChipsPage !== '';
    this.notOpenNotice.active = !settings.freeChipsPage;
  }

  onFreeCoinsClk() {
    const pageUrl = new URL(settings.freeChipsPage);
    pageUrl.searchParams.set('userId', ITarvel.getCurPlayer()?.userId ?? '');
    window.open(pageUrl, '_blank', 'noopener');
  }
}
