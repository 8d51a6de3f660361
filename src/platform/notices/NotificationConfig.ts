import { LogUtil } from '#framework/util/LogUtil';
import { RemoteConfig } from '../RemoteConfig';

/** A notice that calls a player back. */
export interface Notice {
  /** How often it is picked, compared with the others. */
  readonly weight?: number;
  readonly title: string;
  readonly content: string;
  readonly delay: number;
}

export type NoticeCategory = 'Tournament' | 'No_Login';

/** The file is written elsewhere: what is wrong in one entry must not cost the others, or the player his way in. */
function isNotice(entry: unknown): entry is Notice {
  const { weight, title, content, delay } = (entry ?? {}) as Partial<Notice>;
  const areTexts = typeof title === 'string' && typeof content === 'string';
  return areTexts && [weight, delay].every(Number.isFinite);
}

/** The texts that the apps remind their players with. None are built in. */
export class NotificationConfig extends RemoteConfig<Partial<Record<string, object>>> {
  constructor() {
    const file = { folder: 'push', file: 'push.json', cacheKey: 'VX_Notification_Config' };
    super({ tag: 'NotificationConfig', content: 'notification', ...file }, {});
  }

  override initWithFile(text: string | null) {
    if (text) LogUtil.debug('NotificationConfig', text);
    super.initWithFile(text);
  }

  /** One of them by chance and weight, or none. */
  getOneConfig(category: NoticeCategory): Notice | null {
    const notices = Object.values(this.current[category] ?? {}).filter(isNotice);
    let left = Math.random() * notices.reduce((sum, { weight = 0 }) => sum + weight, 0);
    for (const notice of notices) {
      const { weight = 0 } = notice;
      if (weight <= 0) continue;
      left -= weight;
      if (left < 0) return notice;
    }
    return null;
  }
}
