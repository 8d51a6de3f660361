import type { Samples } from '../sample';

export default {} satisfies Samples;
