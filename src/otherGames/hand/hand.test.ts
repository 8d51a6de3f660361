import { beforeEach, expect, it } from 'vitest';
import { loop } from '#engine/loop';
import { root } from '#engine/root';
import { createRandom } from '#testing/testCards';
import { input } from '#engine/input';
import { singleHandTable } from './layout';
import type { RezUrideCardController } from './RezUrideCardController';
import { getMyCardPosition } from './flatRow';

let view: RezUrideCardController;

beforeEach(() => {
  view = singleHandTable();
  view.random = createRandom(5);
  root.add(view);
  view.initCardController();
});

function run(seconds: number) {
  for (let time = 0; time < seconds; time += 0.05) loop.step(0.05);
}

it('deals ten cards and an upcard from a full deck', () => {
  run(3);
  const allCards = [...view.stockCardList, ...view.myCards, view.discard];
  expect([view.stockCardList.length, view.myCards.length, new Set(allCards).size]).toEqual([41, 10, 52]);
  expect(view.isPlayingGame).toBe(true);
});

it('deals the cards one by one, starting with the rightmost', () => {
  const dealt = view.myCards.map((card) => view.bar.getCardNodes([card])[0]!);
  const getPositions = () => dealt.map(({ x }) => Math.round(x));
  const stock = getPositions()[0];
  run(0.55);
  expect(new Set(getPositions()).size).toBe(1);
  run(0.7);
  expect(getPositions().slice(-1)).toEqual([450]);
  expect(getPositions().filter((x) => x === stock)).toHaveLength(3);
  run(0.9);
  expect(getPositions()).toEqual(dealt.map((_, slot) => getMyCardPosition(slot, 10).x));
});

it('lets the player rearrange their cards only after the deal', () => {
  const drag = (from: number, to: number) => {
    const [a, b] = [from, to].map((slot) => view.bar.node.convertToScene(getMyCardPosition(slot, 10).x, 0));
    input.press(a!.x, a!.y);
    input.move((a!.x + b!.x) / 2, a!.y + 4);
    input.move(b!.x, b!.y);
    input.release(b!.x, b!.y);
    run(0.5);
  };
  run(1);
  const dealt = [...view.myCards];
  drag(9, 0);
  expect(view.myCards).toEqual(dealt);
  run(3);
  const before = [...view.myCards];
  drag(9, 0);
  expect(view.myCards[0]).toBe(before[9]);
});
