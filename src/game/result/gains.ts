import type { TarvelPlayer } from '#model/TarvelPlayer';
import type { Answer } from '#network/protocol/types';

export interface Gain {
  readonly icon: string;
  readonly count: number;
}

/** What a game has brought besides coins: a card of the collection, and something for each event that runs. */
export function getGains(result: Answer<'ginresult'>, player: TarvelPlayer): Gain[] {
  const { festivalProfile: events, motherDayProfile, battlePassProfile } = player;
  // Three seasons share a count, and the first that runs gets it.
  const season = [
    { event: events.halloweenState, icon: 'candy' },
    { event: events.thanksgivingState, icon: 'turkey' },
    { event: events.easterState, icon: 'egg' },
  ].find(({ event }) => event.isOpen);
  const elements = Object.values(result.feedPetElementMap).reduce((sum, count) => sum + count, 0);

  return [
    { event: { isOpen: true }, icon: 'crown', count: result.collid ? 1 : 0 },
    { ...season, count: result.halloweenCandy },
    { event: motherDayProfile, icon: 'tulip', count: result.motherDayGift },
    { event: events.newYearState, icon: 'party-popper', count: result.newYearScore },
    { event: events.diggingState, icon: 'shovel', count: result.diggingAddSpade },
    { event: events.valentineState, icon: 'rose', count: result.valentineAddFlower },
    { event: events.joyParkState, icon: 'ferris-wheel', count: result.joyParkCoinCount },
    { event: events.balloonState, icon: 'hot-air-balloon', count: result.hotAirMileageCount },
    { event: events.snakeState, icon: 'game-die', count: result.snakeChessDiggingcount },
    { event: events.petState, icon: 'bone', count: elements },
    { event: battlePassProfile, icon: 'star', count: battlePassProfile.change },
  ].flatMap(({ event, icon, count }) =>
    event?.isOpen && count ? [{ icon: `icon-small/${icon}`, count }] : [],
  );
}
