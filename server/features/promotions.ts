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

const PICTURES = '/pictures/';

interface Offer {
  readonly id: number;
  readonly name: string;
  /** Beginning of the file names of the offer's pictures. */
  readonly pictureName: string;
  readonly item: string;
  readonly price: string;
  readonly points: number;
  readonly coins: number;
  /**
   * Whether the offer ends after a few days and can be bought again the next time it runs. All other offers stay until
   * they are bought, once.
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

const WHITE = [255, 255, 255, 255] as const;
const GOLD = [255, 226, 122, 255] as const;
const CLOSE = [0, 0] as const;
const BUY = [1, 1] as const;

/**
 * Converts a position to the coordinates of popups. They are measured from the lower left corner of the screen to the
 * upper left corner of a picture, but pages measure from centre to centre.
 */
const toPopupPosition = (x: number, y: number, width: number, height: number) => {
  return { type: 1, x: 568 + x - width / 2, y: 320 + y + height / 2 };
};

/**
 * Returns the layout of an offer: a poster, the remaining time and the button to buy it. The layout has a version for
 * the popup and one for each of the two page heights.
 */
function layoutOf({ pictureName, price, isTemporary }: Offer, address: (name: string) => string) {
  const parts = (form: string, place: typeof toPopupPosition) => [
    { ...place(0, 0, 852, form ? 636 : 470), image_url: address(pictureName + form) },
    { ...place(164, -137, 280, 76), image_url: address('buy'), onclick: BUY },
    { ...place(164, -134, 0, 0), text: '{buy1}', text_size: 34, text_color: WHITE, price },
    isTemporary && { ...place(164, -74, 118, 34), text: '{leftTime}', text_size: 28, text_color: GOLD },
  ];
  return [
    ...parts('', toPopupPosition),
    { ...toPopupPosition(412, 222, 46, 51), image_url: address('close'), onclick: CLOSE },
    ...parts('', (x, y) => ({ type: 2, x, y })),
    ...parts('-high', (x, y) => ({ type: 3, x, y })),
  ].filter(Boolean) as readonly LayoutElement[];
}

/** Returns all offers as a message for this player. `folder` is the URL of their pictures. */
export function listOffers(
  player: Pick<Player, 'promotions' | 'platform'>,
  { start, end }: Run,
  folder: string,
  opensByItself = false,
): MessageData<'promotelist'> {
  const address = (name: string) => `${folder}${name}@2x.webp`;
  return {
    promotes: OFFERS.map((offer) => {
      const { id, name, pictureName, item, isTemporary } = offer;
      const bought = player.promotions[id] ?? -1;
      const isSold = isTemporary ? bought >= start : bought >= 0;
      return {
        id,
        name,
        icon: address(`${pictureName}-icon`),
        weight: 10,
        ...(isTemporary && { time: end }),
        uiConfig: JSON.stringify({ children: layoutOf(offer, address) }),
        ruleConfig: JSON.stringify({ id, is_click_popup: opensByItself }),
        goods: [
          { id: 1, product_id: productId(player.platform, item), totalCount: 1, buyCount: isSold ? 1 : 0 },
        ],
      };
    }),
  };
}

/**
 * Whether offers may open by themselves: not on the player's first day, and not before the player has finished a hand.
 */
const canShowByItself = (player: Player) =>
  player.statistics.hands > 0 && Math.floor(player.created / DAY) < getCurrentDay(player);

const toPromotionList = ({ network, calendar, player }: RequestContext) =>
  listOffers(
    player,
    calendar.currentRun,
    `http://127.0.0.1:${network.port}${PICTURES}`,
    calendar.getRun('posters') !== null && canShowByItself(player),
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

/** Returns the file of a picture that an offer uses, or null for all other paths. */
export function findPicture(path: string): URL | null {
  const name = path.startsWith(PICTURES) && path.slice(PICTURES.length);
  const known = OFFERS.flatMap(({ pictureName }) => [
    pictureName,
    `${pictureName}-high`,
    `${pictureName}-icon`,
  ]);
  const isKnown = [...known, 'buy', 'close'].some((each) => name === `${each}@2x.webp`);
  return isKnown ? new URL(`../pictures/${name}`, import.meta.url) : null;
}

/** Coins for a review in the app store, and the player level that this needs. They are paid once. */
const REVIEW = { coins: 5000, level: 3 };
const getReviewCause = ({ userId }: Player) => `review by ${userId}`;

/** Special offers. The server defines their layouts and prices, and knows which of them the player can still buy. */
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
