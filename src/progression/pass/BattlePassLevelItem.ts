import type { Label } from '#engine/label';
import type { Picture } from '#engine/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import type { BattlePassProfile, LevelRow } from '#model/events/BattlePassProfile';
import type { PassReward } from './PassReward';

const UNREACHED_COLOR = 0x9a88c4;

/** A battle pass level with its free reward and its reward for VIP ticket owners. */
export class BattlePassLevelItem extends BaseComponent {
  static override readonly className: string = 'BattlePassLevelItem';

  freeReward!: PassReward;
  vipReward!: PassReward;
  levelPlate!: Picture;
  plateLabel!: Label;
  /** The level and its rewards, or null if the current battle pass does not have this level. */
  row: LevelRow | null = null;

  show(row: LevelRow, { level: reachedLevel, isVIP, claimState }: BattlePassProfile) {
    this.row = row;
    const { level, free, vip } = row;
    const isReached = level <= reachedLevel;
    const claimStatus = claimState.get(level);
    this.freeReward.show(free, { isReached, isClaimed: claimStatus?.free ?? false, isLocked: false });
    this.vipReward.show(vip, { isReached, isClaimed: claimStatus?.vip ?? false, isLocked: !isVIP });
    this.levelPlate.frame = isReached ? 'kit/tag-gold' : 'kit/tag-violet';
    this.levelPlate.node.color = isReached ? 0xffffff : UNREACHED_COLOR;
    this.plateLabel.string = String(level);
  }
}
