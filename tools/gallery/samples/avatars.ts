import type { HeadIconUnlockView } from '#social/avatars/HeadIconUnlockView';
import type { Samples } from '../sample';

const rare = [201, 202, 203].map((id) => ({ id, level: 0, chips: 0, diamond: 100, unlocked: id === 202 }));
const common = [1, 2, 3, 4, 5, 6, 7].map((id) => ({
  id,
  level: id === 4 ? 12 : 0,
  unlocked: id < 3,
  chips: id < 4 || id === 5 ? 5000 : 0,
  diamond: id > 5 ? 10 : 0,
}));
const iconlist = ['iconlist', { icons: [...common, ...rare] }] as const;

export default {
  HEAD_ICON_CHOOSE: {
    player({ trProfile, battlePassProfile }) {
      trProfile.strIconID = '2';
      battlePassProfile.finish = Infinity;
    },
    messagesBefore: [iconlist],
  },
  HEAD_ICON_UNLOCK: {
    messagesBefore: [iconlist],
    afterOpening: (view: HeadIconUnlockView) => view.setProperty(3),
  },
  'HEAD_ICON_UNLOCK (level)': {
    messagesBefore: [iconlist],
    afterOpening: (view: HeadIconUnlockView) => view.setProperty(4),
  },
} satisfies Samples;
