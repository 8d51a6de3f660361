/** What a letter brings or asks, as messages number it. */
export const MailType = {
  COINS: 0,
  NOTICE: 1,
  CARD_REQUEST: 2,
  FRIEND_CARD: 3,
  FRIEND_COINS: 4,
  DIAMONDS: 5,
  AUTO_SORT: 6,
  PRIVATE: 7,
  DISCARD_READER: 8,
  SUIT: 9,
  CARD: 10,
  BUNDLE: 99,
} as const;

/** Letters name a suit by its table scene, times this. */
export const SCENE_FACTOR = 1_000_000;

const toNumber = (text: string) => Number.parseInt(text, 10) || 0;

/** What lies in a bundle: "0=1000;5=10" are 1000 coins and 10 diamonds. */
export const readBundle = (text: string) =>
  text.split(';').flatMap((item) => {
    const [type, amount] = item.split('=');
    return type && amount ? { type: toNumber(type), amount: toNumber(amount) } : [];
  });
