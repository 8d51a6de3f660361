import { Align } from './align';
import { Component } from './component';
import type { Node } from './node';
import { screen } from './screen';

const flat = (node: Node): Node[] => [node, ...node.children.flatMap(flat)];

/**
 * Stands on what a prefab has built. When the screen changes its shape, it asks how the same would be built for the
 * new one, and all that would lie elsewhere moves along.
 */
export class Layout extends Component {
  static override readonly className: string = 'Layout';

  /** What must stay in memory, even if none of it shows at the moment. */
  pictures: readonly string[] = [];
  #build!: () => Node;
  #nodes!: Node[];
  #width = screen.width;
  #height = screen.height;

  static build(build: () => Node): Node {
    const node = build();
    const layout = node.addComponent(Layout);
    layout.#build = build;
    layout.#nodes = flat(node);
    return node;
  }

  /** It may have been off the screen when that changed. */
  override onEnable() {
    this.fit();
  }

  fit() {
    const { width, height } = screen;
    if (width === this.#width && height === this.#height) return;
    const now = this.#build();
    Object.assign(screen, { width: this.#width, height: this.#height });
    const before = this.#build();
    Object.assign(screen, { width, height });
    this.#width = width;
    this.#height = height;

    const [from, to] = [flat(before), flat(now)];
    // Some layouts have other parts on other screens; those stay as they are.
    if (from.length === to.length && to.length === this.#nodes.length)
      this.#nodes.forEach((node, i) => node.isDestroyed || follow(node, from[i]!, to[i]!));
    before.destroy();
    now.destroy();
    for (const align of this.node.getComponentsBelow(Align)) align.apply();
  }
}

function follow(node: Node, from: Node, to: Node) {
  node.setPosition(node.x + to.x - from.x, node.y + to.y - from.y);
  node.setSize(node.width + to.width - from.width, node.height + to.height - from.height);
  if (to.scaleX !== from.scaleX || to.scaleY !== from.scaleY)
    node.setScale((node.scaleX * to.scaleX) / from.scaleX, (node.scaleY * to.scaleY) / from.scaleY);
  // A component may know places too, such as the one to slide to.
  to.components.forEach((component, i) => {
    const [own, old] = [node.components[i], from.components[i]] as unknown as Record<string, unknown>[];
    for (const [name, value] of Object.entries(component))
      if (typeof value === 'number' && typeof old![name] === 'number' && typeof own![name] === 'number')
        own![name] += value - old![name];
  });
}
