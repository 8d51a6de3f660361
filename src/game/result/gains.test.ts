import { expect, it } from 'vitest';
import { now } from '#model/now';
import { TarvelPlayer } from '#model/TarvelPlayer';
import { createEmptyOptionalFields } from '#network/protocol/codec';
import { getGains } from './gains';

const result = {
  ...createEmptyOptionalFields('S2C_Gin_Result'),
  order: 1,
  roundId: 5,
  motherDayGift: 1,
  halloweenCandy: 2,
  diggingAddSpade: 3,
  snakeChessDiggingcount: 4,
  feedPetElementMap: { 1: 5, 2: 0, 3: 6 },
};

it('an item won in a game is shown only once, even if several events count it', () => {
  const player = new TarvelPlayer();
  const { festivalProfile, motherDayProfile } = player;
  const { thanksgivingState, easterState, petState, snakeState } = festivalProfile;
  for (const event of [motherDayProfile, thanksgivingState, easterState, petState, snakeState])
    event.finish = now() + 60;
  expect(getGains(result, player).map(({ icon, count, text = count }) => [icon, text])).toEqual([
    ['drop/apple', 'x1'],
    ['drop/turkey', 2],
    ['drop/dice', 4],
    ['drop/element-1', 5],
    ['drop/element-3', 6],
  ]);
});
