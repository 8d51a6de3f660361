/** The workload of both pages in this benchmark: move 60 cards and change 40 numbers in each frame. */
export const CARD_COUNT = 60;
export const NUMBER_COUNT = 40;

export const getCardPosition = (index: number, time: number) => ({
  x: 80 + (index % 10) * 100 + 30 * Math.sin(time * 2 + index),
  y: 80 + Math.floor(index / 10) * 90 + 30 * Math.cos(time * 2 + index),
  angle: 20 * Math.sin(time + index),
});

export const getMovingNumber = (index: number, time: number) => ({
  x: 60 + (index % 8) * 130,
  y: 40 + Math.floor(index / 8) * 120,
  text: String(Math.floor(time * 1000) + index * 1000),
});

export const CARD_PICTURES = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'].map(
  (rank) => `card/${rank}s`,
);
