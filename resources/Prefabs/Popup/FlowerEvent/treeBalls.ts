/** The prizes of the Christmas quests, with the animations for their balls and for the lights that lead to them. */
export const BALLS = [
  { prize: 'Gin Effect', look: 'ball_gin', light: 'yanse_huangse' },
  { prize: 'Table & Cards', look: 'ball_shafa', light: 'yanse_lvse' },
  { prize: '50,000 Coins', look: 'ball_coins', light: 'yanse_lanse' },
  { prize: '50 Diamonds', look: 'ball_zuan', light: 'yanse_zise' },
] as const;
