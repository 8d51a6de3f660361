/** Number of steps from one chest to the next. The last of the three chests in a lap needs a request to be claimed. */
export const CHEST = 10;
export const LAP = 30;

export const isChest = (step: number) => step % CHEST === 0;
