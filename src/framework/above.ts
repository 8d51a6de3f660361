import type { GameCore } from '#core/GameCore';

/** What the framework asks of the network facade. */
interface Facade {
  gameCore: GameCore | null;
  onMsgReceived(name: string, data: unknown): void;
  addListener(name: string, target: object | null, listener: (name: string, data: unknown) => void): void;
  removeListener(name: string, target: object | null, listener?: (name: string, data: unknown) => void): void;
  removeListenerWithTarget(target: object): void;
}

/** A record that hears every message before the listeners do. */
interface Hearer {
  onMsgReceived(command: string, data: unknown): void;
}

/** What the social network says of the player. */
export interface SocialProfile {
  id: string;
  name: string;
  token: string;
  first_name?: string;
  email?: string;
  sex?: string;
  faceUrl?: string;
  currency?: string;
}

interface Player extends Hearer {
  readonly userId: string;
  gameCore: GameCore | null;
  readonly rummyrole: object | null;
  initWithFBData(profile: SocialProfile | null): void;
}

interface Room extends Hearer {
  readonly table: { readonly roundID: number } | null;
}

/**
 * What lower layers call in the layers above them. Code is imported only downwards, so `main.ts` puts these
 * in place at start; tests put in what they need.
 */
export interface Above {
  tarvel: Facade;
  TarvelPlayer: new () => Player;
  TarvelEmailBox: new () => Hearer;
  RummyRoom: new () => Room;
}

export const above = {} as Above;
