import type { banner } from '../signs';

/** The look of a ranking event. The two ranking events only differ in their looks. */
interface RankLook {
  readonly name: string;
  readonly color: Parameters<typeof banner>[0];
  /** Name of the background picture. */
  readonly place: string;
  /** Name of the picture with the event's title. */
  readonly poster: string;
}

export const newYear: RankLook = {
  name: 'New Year Race',
  color: 'violet',
  place: 'night-city',
  poster: 'new-year',
};

export const arena: RankLook = {
  name: 'Champions Arena',
  color: 'red',
  place: 'arena',
  poster: 'arena',
};

export const landscape = ({ place }: RankLook) => `Backgrounds/${place}@1.5x`;

export type { RankLook };
