/** After so many steps there is a chest, and the last of three has to be claimed by itself. */
export const CHEST = 10;
export const LAP = 30;

export const isChest = (step: number) => step % CHEST === 0;
