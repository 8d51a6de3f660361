import type { GroupDescriptor } from '#game/hand/GroupDescriptor';

/** Where the cards of a row lie, from 0 on: groups keep a fixed step, their cards share what is left of the width. */
export function spread(
  groups: readonly GroupDescriptor[],
  width: number,
  groupStep: number,
  most = Infinity,
) {
  const count = groups.reduce((sum, { begin, end }) => sum + end - begin + 1, 0);
  const steps = Math.max(count - groups.length, 1);
  const step = Math.min((width - groupStep * (groups.length - 1)) / steps, most);
  let x = -groupStep;
  return groups.flatMap(({ begin, end }) => {
    const first = x + groupStep;
    x = first + (end - begin) * step;
    return Array.from({ length: end - begin + 1 }, (_, i) => first + i * step);
  });
}
