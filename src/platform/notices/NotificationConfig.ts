import { LogUtil } from '#framework/util/LogUtil';
import { RemoteConfig } from '../RemoteConfig';

/** A notification that invites the player back to the game. */
export interface Notice {
  /** Relative probability of being chosen. */
  readonly weight?: number;
  readonly title: string;
  readonly content: string;
  readonly delay: number;
}

export type NoticeCategory = 'Tournament' | 'No_Login';

/**
 * Whether an entry in the downloaded file is valid. Invalid entries are skipped so that they break neither the other
 * notices nor the login.
 */
function isValidNotice(entry: unknown): entry is Notice {
  const { weight, title, content, delay } = (entry ?? {}) as Partial<Notice>;
  const hasTexts = typeof title === 'string' && typeof content === 'string';
  return hasTexts && [weight, delay].every(Number.isFinite);
}

/** Notifications that the apps use to remind players to return. None are built in. */
export class NotificationConfig extends RemoteConfig<Partial<Record<string, object>>> {
  constructor() {
    const file = { folder: 'push', file: 'push.json', cacheKey: 'VX_Notification_Config' };
    super({ tag: 'NotificationConfig', contentName: 'notification', ...file }, {});
  }

  override initWithFile(text: string | null) {
    if (text) LogUtil.debug('NotificationConfig', text);
    super.initWithFile(text);
  }

  /** Returns a random notice of this category, or null. Notices with a higher weight are chosen more often. */
  getOneConfig(category: NoticeCategory): Notice | null {
    const notices = Object.values(this.current[category] ?? {}).filter(isValidNotice);
    const totalWeight = notices.reduce((sum, { weight = 0 }) => sum + weight, 0);
    let remainingWeight = Math.random() * totalWeight;
    for (const notice of notices) {
      const { weight = 0 } = notice;
      if (weight <= 0) continue;
      remainingWeight -= weight;
      if (remainingWeight < 0) return notice;
    }
    return null;
  }
}
