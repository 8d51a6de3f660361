import { REWARD } from '#data/rewards';
import { boardOf, boxCoins, dicePacks, follow, GOAL, starsOf, walk } from '#rules/events/snakes';
import { tell, type Told } from '../../messages';
import { Refusal } from '../../refusal';
import { answers, type Area, type Caller } from '../answers';
import { within } from '../chance';
import type { Items } from '../items';
import { toGoods, type Reward } from '../rewards';
import { createProgress } from './progress';

const FIRST_BONUS = 5;
/** Of a cell, as the board shows it. */
const STAR = 101;

/** What the boxes take, and what is in them. */
const BOXES = [8, 20, 32].map((stars, index) => ({ stars, coins: boxCoins[index]! }));
/** For passing a board. */
const CHEST: readonly Reward[] = [
  { key: REWARD.COINS, value: 20_000 },
  { key: REWARD.AUTO_SORT, value: 1 },
  { key: REWARD.PRIVATE, value: 1 },
];

const progress = createProgress(
  'snake',
  {
    dice: 0,
    /** Counts on from board to board. */
    scene: 1,
    cell: 0,
    /** All that he has collected, and where on this board. */
    stars: 0,
    taken: [] as readonly number[],
    opened: [] as readonly number[],
    /** Names each roll in the ledger. */
    rolls: 0,
    hasBonus: false,
    /** The chest of the board before has not been taken. */
    isChestDue: false,
  },
  'dice',
);

function roll(caller: Caller): Told<'snakeChessActDigging'> {
  const own = progress.need(caller);
  if (own.isChestDue) throw new Refusal(null, 'Take the chest of the last board first.');
  if (!own.dice) throw new Refusal(null, 'You have no dice left.');
  const die = within(1, 6);
  const cell = follow(boardOf(own.scene), walk(own.cell, die).at(-1)!);
  const isStar = starsOf(own.scene).includes(cell) && !own.taken.includes(cell);
  const rolled = {
    ...own,
    dice: own.dice - 1,
    rolls: own.rolls + 1,
    stars: own.stars + Number(isStar),
  };
  const next =
    cell === GOAL
      ? { ...rolled, scene: own.scene + 1, cell: 0, taken: [], isChestDue: true }
      : { ...rolled, cell, taken: isStar ? [...own.taken, cell] : own.taken };
  progress.book(caller, `roll ${own.rolls}`, next);
  return {
    curPos: cell,
    diggingNumber: die,
    passScene: cell === GOAL,
    curStarCount: next.stars,
    curDiggingCount: next.dice,
  };
}

const items: Items = Object.fromEntries(
  dicePacks.map(({ name, points, coins, dice }) => [
    name,
    {
      points,
      bring(player, house) {
        const own = progress.ahead(house, player);
        return { coins, traits: { events: { ...player.events, snake: { ...own, dice: own.dice + dice } } } };
      },
      tell: (user, { events }) =>
        tell(user, 'orderAddSnakeChess', { i: (events.snake as { dice?: number } | undefined)?.dice ?? 0 }),
    },
  ]),
);

/** Won games bring dice, and these move a piece over boards of snakes and ladders. */
export const snakes: Area = {
  items,
  gains(house, player, isWinner) {
    const own = progress.find(house, player);
    if (!own || !isWinner) return {};
    const snakeChessDiggingcount = within(3, 6);
    progress.change(house, player, { ...own, dice: own.dice + snakeChessDiggingcount });
    return { snakeChessDiggingcount };
  },
  answers: answers({
    getSnakeChessAct(caller) {
      const own = progress.last(caller, caller.player);
      return {
        endTime: progress.endOf(caller),
        curStarCount: own.stars,
        curDiggingCount: own.dice,
        curScene: own.scene,
        curPos: own.cell,
        claimInitReward: own.hasBonus,
        hasPassSceneReward: own.isChestDue,
        passReward: CHEST,
        lastPassReward: CHEST,
        boxStatusMap: BOXES.map(({ stars }, index) => ({
          key: stars,
          value: Number(own.opened.includes(index + 1)),
        })),
        snakeChessInfoMsg: starsOf(own.scene)
          .filter((cell) => !own.taken.includes(cell))
          .map((posId) => ({ posId, showId: STAR })),
      };
    },
    snakeChessActDigging: roll,
    claimInitSnakeChessAct(caller) {
      const own = progress.need(caller);
      const next = { ...own, dice: own.dice + FIRST_BONUS, hasBonus: true };
      return { diggingCount: progress.book(caller, 'first bonus', next) ? FIRST_BONUS : 0 };
    },
    claimSnakeChessActBox(caller, { i }) {
      const own = progress.need(caller);
      const posId = i ?? 0;
      const box = BOXES[posId - 1];
      if (!box || own.stars < box.stars || own.opened.includes(posId))
        return { claimBoxGift: false, reward: [], posId };
      const next = { ...own, opened: [...own.opened, posId] };
      progress.book(caller, `box ${posId}`, next, { coins: box.coins });
      return { claimBoxGift: true, reward: [{ key: REWARD.COINS, value: box.coins }], posId };
    },
    claimSnakeChessPassScene(caller) {
      const own = progress.need(caller);
      if (!own.isChestDue) return { claimStatus: false, passReward: [] };
      const what = `chest ${own.scene - 1}`;
      progress.book(caller, what, { ...own, isChestDue: false }, toGoods(caller.player, CHEST));
      return { claimStatus: true, passReward: CHEST };
    },
  }),
};
