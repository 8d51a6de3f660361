import { productId } from '#data/GameData';
import { DAY } from '#data/time';
import type { LayoutElement } from '#rules/features/promotionLayout';
import type { Run } from '../calendar';
import { sendMessage, type MessageData } from '../messages';
import type { Player } from '../players/types';
import { Refusal } from '../refusal';
import { defineHandlers, type ServerFeature, type RequestContext } from './ServerFeature';
import { saveGoods } from './saveGoods';
import { getCurrentDay } from './timeLimits';
import type { ShopItems } from './shopItems';

const PICTURE_PATH = '/pictures/';

interface Offer {
  readonly id: number;
  readonly name: string;
  /** Prefix of the offer's picture file names. */
  readonly pictureName: string;
  readonly item: string;
  readonly price: string;
  readonly points: number;
  readonly coins: number;
  /**
   * Whether the offer ends after a few days and can be bought again the next time it runs. All other offers have no end
   * and can only be bought once.
   */
  readonly isTemporary?: boolean;
}

const OFFERS: readonly Offer[] = [
  {
    id: 1,
    name: 'First Pack',
    pictureName: 'first-pack',
    item: 'firstpack',
    price: '$0.99',
    points: 1,
    coins: 500_000,
  },
  {
    id: 2,
    name: 'Flash Sale',
    pictureName: 'flash-sale',
    isTemporary: true,
    item: 'flash.1000000coins',
    price: '$4.99',
    points: 5,
    coins: 1_000_000,
  },
];

const WHITE: LayoutElement['text_color'] = [255, 255, 255, 255];
const GOLD: LayoutElement['text_color'] = [255, 226, 122, 255];
const CLOSE: LayoutElement['onclick'] = [0, 0];
const BUY: LayoutElement['onclick'] = [1, 1];

/**
 * Converts page coordinates to popup coordinates. Popups measure from the lower left corner of the screen to the upper
 * left corner of a picture, and pages measure from centre to centre.
 */
const toPopupPosition = (x: number, y: number, width: number, height: number) => {
  return { type: 1, x: 568 + x - width / 2, y: 320 + y + height / 2 };
};

/**
 * Returns the layout of an offer: a poster, a buy button and, if the offer is temporary, the remaining time. There is
 * one version for the popup and one for each of the two page heights.
 */
function createLayout({ pictureName, price, isTemporary }: Offer, getUrl: (name: string) => string) {
  function createVersion(poster: string, posterHeight: number, toPosition: typeof toPopupPosition) {
    const elements: LayoutElement[] = [
      { ...toPosition(0, 0, 852, posterHeight), image_url: getUrl(poster) },
      { ...toPosition(164, -137, 280, 76), image_url: getUrl('buy'), onclick: BUY },
      { ...toPosition(164, -134, 0, 0), text: '{buy1}', text_size: 34, text_color: WHITE, price },
    ];
    const timePosition = toPosition(164, -74, 118, 34);
    if (isTemporary) elements.push({ ...timePosition, text: '{leftTime}', text_size: 28, text_color: GOLD });
    return elements;
  }
  return [
    ...createVersion(pictureName, 470, toPopupPosition),
    { ...toPopupPosition(412, 222, 46, 51), image_url: getUrl('close'), onclick: CLOSE },
    ...createVersion(pictureName, 470, (x, y) => ({ type: 2, x, y })),
    ...createVersion(`${pictureName}-high`, 636, (x, y) => ({ type: 3, x, y })),
  ];
}

/** Returns the message that lists all offers for this player. `pictureFolder` is a URL that ends with a slash. */
export function listOffers(
  player: Pick<Player, 'promotions' | 'platform'>,
  { start, end }: Run,
  pictureFolder: string,
  opensAutomatically = false,
): MessageData<'promotelist'> {
  const getUrl = (name: string) => `${pictureFolder}${name}@2x.webp`;
  return {
    promotes: OFFERS.map((offer) => {
      const { id, name, pictureName, item, isTemporary } = offer;
      const purchaseTime = player.promotions[id];
      // A temporary offer can be bought again in each run, so ignore purchases from earlier runs.
      const isSold = purchaseTime !== undefined && (!isTemporary || purchaseTime >= start);
      return {
        id,
        name,
        icon: getUrl(`${pictureName}-icon`),
        weight: 10,
        ...(isTemporary && { time: end }),
        uiConfig: JSON.stringify({ children: createLayout(offer, getUrl) }),
        ruleConfig: JSON.stringify({ id, is_click_popup: opensAutomatically }),
        goods: [
          { id: 1, product_id: productId(player.platform, item), totalCount: 1, buyCount: isSold ? 1 : 0 },
        ],
      };
    }),
  };
}

/** Spares new players: offers only open automatically after the player's first day and first hand. */
const canOpenAutomatically = (player: Player) =>
  player.statistics.hands > 0 && Math.floor(player.created / DAY) < getCurrentDay(player);

const toPromotionList = ({ network, calendar, player }: RequestContext) =>
  listOffers(
    player,
    calendar.defaultRun,
    `http://127.0.0.1:${network.port}${PICTURE_PATH}`,
    calendar.getRun('posters') !== null && canOpenAutomatically(player),
  );

const items: ShopItems = Object.fromEntries(
  OFFERS.map(({ id, item, points, coins }) => [
    item,
    {
      vipPoints: points,
      getGoods: ({ promotions, now }) => ({
        coins,
        traits: { promotions: { ...promotions, [id]: now } },
      }),
      notifyBuyer: (user, _, command) => sendMessage(user, command, { id, goodid: 1 }),
    },
  ]),
);

/** Returns the file of the offer picture at this URL path, or null if there is none. */
export function findPictureFile(path: string): URL | null {
  const name = path.startsWith(PICTURE_PATH) && path.slice(PICTURE_PATH.length);
  const offerPictures = OFFERS.flatMap(({ pictureName }) => [
    pictureName,
    `${pictureName}-high`,
    `${pictureName}-icon`,
  ]);
  const isKnown = [...offerPictures, 'buy', 'close'].some((picture) => name === `${picture}@2x.webp`);
  return isKnown ? new URL(`../pictures/${name}`, import.meta.url) : null;
}

/** One-time reward for an app store review: the coins, and the lowest player level at which they can be claimed. */
const REVIEW = { coins: 5000, level: 3 };
const getReviewCause = ({ userId }: Player) => `review by ${userId}`;

/**
 * Special offers. The server defines their layouts and prices, and keeps track of which ones the player can still buy.
 */
export const promotions: ServerFeature = {
  items,
  onLogin({ user, players, player }) {
    const isClaimed = players.ledger.hasTransaction(getReviewCause(player));
    sendMessage(user, 'ratebonus', { is: [isClaimed ? 1 : 0, REVIEW.level] });
  },
  lists: { promotelist: toPromotionList },
  handlers: defineHandlers({
    promotelist: toPromotionList,
    claimratebonus(context) {
      const { player } = context;
      if (player.level < REVIEW.level) throw new Refusal(null, `This opens at level ${REVIEW.level}.`);
      saveGoods(context, getReviewCause(player), { coins: REVIEW.coins });
      return undefined;
    },
  }),
};
