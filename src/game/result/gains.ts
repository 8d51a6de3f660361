import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { LocalEvents } from '#network/protocol/events';
import type { Answer } from '#network/protocol/types';

/** What an event gives for a game. */
export interface Reward {
  readonly event: { readonly isOpen: boolean };
  readonly icon: string;
  readonly count: number | null | undefined;
  /** Stands behind the count. */
  readonly unit?: string;
  /** Has the event's button at the table show what has come in. */
  readonly message?: keyof LocalEvents;
}

const ELEMENTS = [1, 2, 3, 4, 5];

/** Mother's Day looks different in its second form. */
export const getFlowers = (
  { motherDayGift }: Answer<'ginresult'>,
  { motherDayProfile: event }: TarvelPlayer,
): Reward => ({
  event,
  icon: event.isMotherDay ? 'drop/carnation' : 'drop/apple',
  count: motherDayGift,
});

/** What a game has brought besides coins, from all that runs now. */
export function getGains(result: Answer<'ginresult'>, player: TarvelPlayer): Reward[] {
  const { festivalProfile, battlePassProfile: battlePass } = player;
  const { halloweenState, thanksgivingState, easterState } = festivalProfile;
  const { newYearState: newYear, diggingState: digging, valentineState: valentine } = festivalProfile;
  const { joyParkState: joyPark, balloonState: balloon, snakeState: snake, petState: pet } = festivalProfile;

  // Three seasons share a count, and the first that runs gets it.
  const seasons = [
    { event: halloweenState, icon: 'drop/candy', count: result.halloweenCandy },
    { event: thanksgivingState, icon: 'drop/turkey', count: result.halloweenCandy },
    { event: easterState, icon: 'drop/egg', count: result.halloweenCandy },
  ];

  const rewards: Reward[] = [
    ...seasons.filter(({ event }) => event.isOpen).slice(0, 1),
    getFlowers(result, player),
    { event: newYear, icon: 'drop/point', count: result.newYearScore, message: 'refreshNewYearScore' },
    { event: digging, icon: 'drop/spade', count: result.diggingAddSpade, message: 'refreshDiggingScore' },
    {
      event: valentine,
      icon: 'drop/rose',
      count: result.valentineAddFlower,
      message: 'refreshValentineScore',
    },
    { event: joyPark, icon: 'drop/park-coin', count: result.joyParkCoinCount },
    // Its meter has risen.
    {
      event: balloon,
      icon: 'event/balloon',
      count: balloon.curDropRate,
      unit: '%',
      message: 'refreshBalloonScore',
    },
    { event: snake, icon: 'drop/dice', count: result.snakeChessDiggingcount, message: 'refreshSnakeScore' },
    ...ELEMENTS.map((kind) => ({
      event: pet,
      icon: `drop/element-${kind}`,
      count: result.feedPetElementMap[kind],
    })),
    { event: battlePass, icon: 'icon-small/star', count: battlePass.change },
  ];
  return rewards.filter(({ event, count }) => event.isOpen && count);
}
