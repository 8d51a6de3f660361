import type { banner } from '../signs';

/** The look of a ranking event. The two ranking events have the same views, but with different looks. */
interface RankLook {
  readonly name: string;
  readonly color: Parameters<typeof banner>[0];
  /** Name of the background picture. */
  readonly background: string;
  /** Name of the picture with the event's title. */
  readonly titlePicture: string;
}

export const newYear: RankLook = {
  name: 'New Year Race',
  color: 'violet',
  background: 'night-city',
  titlePicture: 'new-year',
};

export const arena: RankLook = {
  name: 'Champions Arena',
  color: 'red',
  background: 'arena',
  titlePicture: 'arena',
};

export const getBackgroundPictureName = ({ background }: RankLook) => `Backgrounds/${background}@1.5x`;

export type { RankLook };
