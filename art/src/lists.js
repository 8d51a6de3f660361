/** What `make` makes of each number below `count`. */
export const times = (count, make) => Array.from({ length: count }, (_, index) => make(index));

export const range = (count) => times(count, (index) => index);

/** One value stands for both. */
export const pair = (value) => (Array.isArray(value) ? value : [value, value]);
