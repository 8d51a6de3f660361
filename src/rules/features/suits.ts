import { outfits } from '#art/outfits';

/** Number of older suits (table designs). In later suits, all items have the same id as the suit. */
const OLDER_DESIGN_COUNT = 10;

/** Suits (table designs) that players unlock as they reach higher levels, in order. */
export const LEVEL_DESIGNS: readonly number[] = [3, 4, 6];

/** Suit (table design) that players get for completing the first book of the card album. */
export const DESIGN_OF_FIRST_BOOK = 2;

/** Returns the ids of a suit's table scene, card back and gin effect. */
export const getSuitItemIds = (designId: number): readonly number[] =>
  outfits[designId - 1]?.items ?? [designId, designId, designId];

/**
 * Returns the id of the suit (table design) that an item belongs to, or -1 if there is none. `itemKind` is 0 for a
 * table scene, 1 for a card back and 2 for a gin effect.
 */
export function getSuitId(itemKind: number, itemId: number): number {
  if (itemId > OLDER_DESIGN_COUNT) return itemId;
  const index = outfits.slice(0, OLDER_DESIGN_COUNT).findIndex(({ items }) => items[itemKind] === itemId);
  return index < 0 ? -1 : index + 1;
}

export const getTableDesignId = (sceneId: number) => getSuitId(0, sceneId);

/** Returns the file name of a table scene's picture, without resolution and extension. */
export const getTablePicture = (sceneId: number) => `Backgrounds/table${sceneId > 1 ? `-${sceneId}` : ''}`;

/**
 * Returns the pictures to load for a table scene: the table and its room. The room of the first scene is out of focus,
 * so a small picture is enough.
 */
export const getSceneFiles = (sceneId: number) => [
  `${getTablePicture(sceneId)}@2x`,
  sceneId > 1 ? `Backgrounds/room-${sceneId}` : 'Backgrounds/room@0.125x',
];

/** Discounts in percent, indexed by the number of items that the player buys to complete a suit. */
const DISCOUNTS = [0, 0, 10, 20];

/** Returns the price of a suit's missing items, and the discount in percent that this price includes. */
export function getTableDesignPrice(itemPrices: readonly number[]) {
  const discount = DISCOUNTS[itemPrices.length] ?? 0;
  const sum = itemPrices.reduce((total, price) => total + price, 0);
  return { price: Math.round((sum * (100 - discount)) / 100), discount };
}
