import { make, Node, type NodeProps } from '#engine/node';
import { RezUridePetDragonItem } from '#events/board/pet/RezUridePetDragonItem';
import { loopingSkeleton, type LoopingSkeletonProps } from '#framework/pieces/loopingSkeleton';
import { picture } from '#framework/pieces/picture';
import { createSkeleton } from './eventLayout';

const dragonShadow = (props?: NodeProps) =>
  picture('effect/glow', { color: 0x12042e, opacity: 150, width: 190, height: 34, ...props }).node;

/** Creates a dragon in the valley. It becomes visible once it has hatched. */
export function dragon(dragonId: number): RezUridePetDragonItem {
  const dragon = make(RezUridePetDragonItem, { active: false });
  dragon.dragonId = dragonId;
  dragon.shadow = new Node({}, dragonShadow());
  dragon.spine = createSkeleton('');
  dragon.node.add(dragon.shadow, dragon.spine);
  return dragon;
}

interface DragonProps extends LoopingSkeletonProps {
  kind: number;
  animation?: string;
  looksRight?: boolean;
}

/** Creates a dragon that is only a decoration. */
export function posingDragon({
  kind,
  animation = 'daiji',
  looksRight,
  startSeconds,
  ...props
}: DragonProps): Node {
  const body = loopingSkeleton(`dragon-${kind}`, animation, { startSeconds });
  if (looksRight) body.node.scaleX = -1;
  return new Node(props, dragonShadow(), body);
}
