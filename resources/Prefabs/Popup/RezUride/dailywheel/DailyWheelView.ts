import { prefab } from '#engine/prefab';
import { DailyWheelView } from '#older/rewards/DailyWheelView';
import { wheelPictures, wheelReward, wheelSkeletons, wheelStage } from './wheelStage';

export const pictures = wheelPictures;
export const skeletons = wheelSkeletons;

/** The older daily wheel. It has no multiplier, so the multiplier wheel is invisible. */
export default prefab(DailyWheelView, (view) => {
  const stage = wheelStage(view);
  view.timesWheel.node.opacity = 0;
  return [...stage, wheelReward(view, ['Lucky Wheel', 'Level Bonus', 'Friends Bonus'])];
});
