import { snakeBoards } from '#art/boards';

export const GOAL = 100;

export type Board = (typeof snakeBoards)[number];
export type Snake = Board['snakes'][number];

/** Returns the board for the server's scene number. The number keeps increasing while the boards repeat. */
export const getSnakeBoard = (sceneNumber: number): Board =>
  snakeBoards[(Math.max(sceneNumber, 1) - 1) % snakeBoards.length]!;

/**
 * Returns the cells that a piece moves through after a roll of the die. A piece that reaches the goal with steps left
 * turns back.
 */
export function getPath(startCell: number, rolledNumber: number): number[] {
  const cells: number[] = [];
  let cell = startCell;
  let direction = 1;
  for (let step = 0; step < rolledNumber; step++) {
    cell += direction;
    cells.push(cell);
    if (cell === GOAL) direction = -1;
  }
  return cells;
}

/** Returns the cell where a piece ends its move: a snake leads down from its head, a ladder up from its foot. */
export function followSnakeOrLadder({ snakes, ladders }: Board, cell: number): number {
  const snake = snakes.find(({ head }) => head === cell);
  return snake?.tail ?? ladders.find(({ foot }) => foot === cell)?.top ?? cell;
}

const STAR_COUNT = 30;

/**
 * Returns the cells with stars, which are different in each scene. Cells with the head of a snake or the foot of a
 * ladder have no star.
 */
export function getStarCells(sceneNumber: number): number[] {
  const board = getSnakeBoard(sceneNumber);
  // The order looks random, but is the same whenever the scene is shown.
  const getSortKey = (cell: number) => (cell * (37 * cell + 17 * sceneNumber)) % 101;
  const cells = Array.from({ length: GOAL - 2 }, (_, index) => index + 2);
  return cells
    .filter((cell) => followSnakeOrLadder(board, cell) === cell)
    .sort((a, b) => getSortKey(a) - getSortKey(b))
    .slice(0, STAR_COUNT);
}

/** Coins in the three boxes that the player opens with collected stars. */
export const boxCoins = [10_000, 50_000, 500_000] as const;

/** Packs of dice that players can buy, from the smallest to the largest. */
export const dicePacks = [
  { name: 'snake.199sale', price: '$1.99', points: 2, dice: 20, coins: 100_000 },
  { name: 'snake.699sale', price: '$6.99', points: 7, dice: 80, coins: 500_000 },
  { name: 'snake.2999sale', price: '$29.99', points: 30, dice: 400, coins: 3_000_000 },
] as const;

export type DicePack = (typeof dicePacks)[number];
