import type { GameCore } from '#core/GameCore';

/**
 * What lower layers call in the layers above them. Code is imported only downwards, so `main.ts` puts these
 * in place at start; tests put in what they need.
 */
export interface Above {
  gameCore: GameCore | null;
}

export const above = {} as Above;
