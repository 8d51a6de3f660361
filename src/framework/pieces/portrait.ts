import type { portraitDiscs } from '#art/theme';
import { Component } from '#engine/component';
import { make, type NodeProps } from '#engine/node';
import { picture } from './picture';

/** A face on its disc and in a ring, 100 wide. */
export class Portrait extends Component {
  static override readonly className: string = 'Portrait';
  readonly #face = picture('', { y: 2, width: 64, height: 64 });

  override onAttach() {
    this.node.add(this.#face);
  }

  /** A picture such as "face/fox". */
  set face(face: string) {
    this.#face.frame = face;
  }
}

export function portrait(disc: keyof typeof portraitDiscs, ring: 'gold' | 'silver', props?: NodeProps) {
  const made = make(Portrait, { width: 100, height: 100, ...props });
  made.node.addChild(picture(`kit/portrait-${disc}`).node, -1);
  made.node.add(picture(`kit/ring-${ring}`));
  return made;
}
