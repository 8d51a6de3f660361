import { getPacks, hasGooglePlay } from '#core/money/packs';
import { Command } from '#data/Command';
import { GameData, type StoreItem } from '#data/GameData';
import type { Node } from '#engine/node';
import type { TextButton } from '#framework/pieces/buttons';
import type { Label } from '#engine/label';
import { BaseComponent } from '#framework/ui/RootComponent';

const BADGES: { readonly [slot in number]?: StoreItem['recommend'] } = { 3: 'Popular', 5: 'Best' };

/** Former prices are known only in dollars. */
const isInDollars = ({ price }: { price: string }) => price.startsWith('$');

/** What the store has to sell, the smallest first. An app's store knows only ids and prices. */
function findPacks(kind: 'coins' | 'diamonds'): StoreItem[] {
  const packs = getPacks(kind).toSorted((a, b) => Number(a.count) - Number(b.count));
  return packs.slice(0, 6).flatMap((pack, slot) => {
    const row = GameData.facebookSkuDetails.find(
      ({ id, count }) => count === pack.count && id.includes('diamonds') === (kind === 'diamonds'),
    );
    if (!row) return [];
    const basicPrice = isInDollars(pack) ? row.basicPrice : undefined;
    return { ...row, ...pack, basicPrice, recommend: BADGES[slot] };
  });
}

/** Six packs of coins or diamonds. In apps they come once the store has named its prices. */
export class PacksPage extends BaseComponent {
  static override readonly className: string = 'PacksPage';

  kind!: 'coins' | 'diamonds';
  /** Puts the cards into their places. */
  makeCards!: (packs: readonly StoreItem[]) => readonly Node[];
  cards!: Node;
  /** Stands there while there are none. */
  notice!: Node;
  message!: Label;
  retryButton!: TextButton;

  override initComplete() {
    const { uiMng, gameMng } = this.gameCore;
    uiMng.addListener(Command.UI_CMD_GET_SKU_DETAILS, this, this.fill);
    uiMng.addListener(Command.UI_CMD_IAB_SERVICE_IS_NOT_CONNECTED, this, () => this.showRetry(true));
    uiMng.addListener(Command.UI_CMD_IAB_SERVICE_CONNECTED, this, () => gameMng.getNativeSkuDetails());
    if (this.notice.active) gameMng.getNativeSkuDetails();
  }

  fill() {
    const packs = findPacks(this.kind);
    this.notice.active = !packs.length;
    this.cards.removeAllChildren();
    for (const card of this.makeCards(packs)) this.cards.addChild(card);
    this.showRetry(false);
  }

  showRetry(isPossible: boolean) {
    this.retryButton.node.active = isPossible;
    if (isPossible)
      this.message.string =
        "Whoops! It seems your items didn't load correctly. Please reload the page and try again";
    else if (hasGooglePlay()) this.message.string = 'Loading...';
    else this.message.string = 'Please install Google Play Store to get access to the items.';
  }

  onReloadBtnClk() {
    this.showRetry(false);
    this.gameCore.gameMng.reconnectIABService();
  }
}
