/** The numbers of the gifts that everybody can send, in the order in which they are offered. */
export const GIFTS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 18, 19];

/** The first takes VIP level 1, the next 2, and so on. */
export const VIP_GIFTS = [16, 15, 17, 13, 14, 20];

/** So many coins friends can give each other once a day. The house pays them. */
export const FRIENDS_COINS = 100;
