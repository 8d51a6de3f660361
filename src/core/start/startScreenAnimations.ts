import { call, repeatForever, moveTo, jumpTo, rotateBy, runAction, sequence } from '#engine/actions';
import { make, type Node } from '#engine/node';
import { screen } from '#engine/screen';
import { loadSkeleton, Skeleton } from '#engine/skeleton/skeleton';
import type { TextButton } from '#framework/pieces/buttons';

const CLOUD_SPEED = 4;

/** Keeps the rays rotating and the clouds drifting across the sky. */
export function animateSky(rays: Node, clouds: readonly Node[]) {
  runAction(rays, repeatForever(rotateBy(60, 360)));
  for (const cloud of clouds) {
    const { y, scale } = cloud;
    const offscreenX = (screen.width + cloud.width * scale) / 2;
    const createDriftAction = (startX: number) =>
      moveTo((offscreenX - startX) / (CLOUD_SPEED * scale), offscreenX, y);
    runAction(
      cloud,
      createDriftAction(cloud.x),
      call(() =>
        runAction(cloud, repeatForever(sequence(jumpTo(-offscreenX, y), createDriftAction(-offscreenX)))),
      ),
    );
  }
}

/** Replaces the robot icon on its button with an animated robot once the animation has loaded. */
export async function animateRobot({ content, icon }: TextButton) {
  if (!icon || !(await loadSkeleton('robot')) || icon.isDestroyed) return;
  const robot = make(Skeleton, { x: icon.x, scale: 0.6 });
  robot.path = 'robot';
  robot.play('animation', true);
  content.add(robot);
  icon.active = false;
}
