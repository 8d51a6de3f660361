import type { banner } from '../signs';

/** The rank event comes in two looks, which differ in nothing else. */
interface RankLook {
  readonly name: string;
  readonly color: Parameters<typeof banner>[0];
  /** Its landscape. */
  readonly place: string;
  /** Of its name on the poster. */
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
