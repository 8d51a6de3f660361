/** Ids of the gifts that all players can send, in display order. */
export const GIFTS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 18, 19];

/** Ids of the gifts for VIP players. The first requires VIP level 1, the second level 2, and so on. */
export const VIP_GIFTS = [16, 15, 17, 13, 14, 20];

/** Number of coins that friends can give each other once a day. They cost the giver nothing. */
export const FRIEND_GIFT_COINS = 100;
