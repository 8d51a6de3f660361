import type { GameCore } from '#core/GameCore';

/** What the framework asks of the network facade. */
interface Facade {
  gameCore: GameCore | null;
  onMsgReceived(name: string, data: unknown): void;
  addListener(name: string, target: object | null, listener: (name: string, data: unknown) => void): void;
  removeListener(name: string, target: object | null, listener?: (name: string, data: unknown) => void): void;
  removeListenerWithTarget(target: object): void;
}

/**
 * What lower layers call in the layers above them. Code is imported only downwards, so `main.ts` puts these
 * in place at start; tests put in what they need.
 */
export interface Above {
  tarvel: Facade;
}

export const above = {} as Above;
