import { Node } from './node';

/** The top of the live tree. Its space is the scene's: (0, 0) is the centre of the screen. */
export const root = new Node({ name: 'root' });
root.goLive();
