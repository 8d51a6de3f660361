/** Types of letters in a player's mailbox, as numbered by the server. */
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

/** In a letter of type `SUIT`, the amount is the id of the suit's table scene multiplied by this number. */
export const SCENE_FACTOR = 1_000_000;

const parseInteger = (text: string) => Number.parseInt(text, 10) || 0;

/** Reads the contents of a letter with several gifts: "0=1000;5=10" means 1000 coins and 10 diamonds. */
export const parseGiftBundle = (text: string) =>
  text.split(';').flatMap((giftText) => {
    const [type, amount] = giftText.split('=');
    return type && amount ? { type: parseInteger(type), amount: parseInteger(amount) } : [];
  });
