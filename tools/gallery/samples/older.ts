import { MailType } from '#data/mail';
import type { RezUrideVIPLevelUpView } from '#older/rewards/RezUrideVIPLevelUpView';
import type { DailyWheelView } from '#older/rewards/DailyWheelView';
import type { RezUrideBalloonView } from '#events/board/balloon/RezUrideBalloonView';
import type { Samples } from '../sample';
import { table } from './vip';
import { wheel } from './wheel';

export const letter = (id: number, type: number, title: string, amount: number, isread = false) => ({
  ...{ id, type, title, amount, isread, message: 'Thank you for playing with us.', amountL: null },
  ...{ facebookid: '', senddate: id, expdate: 86_400 * 5 },
});
const coins = { mail: letter(1, MailType.COINS, 'A gift from the house', 50_000), accept() {} };

/** What nothing opens today. */
export default {
  AD_NATIVE_POPUP: {},
  LUCKY_COIN_POPUP: { data: { chipload: 'x', amount: 2500 } },
  FB_LOGIN_REWARD_VIEW: {},
  GIN_RUMMY_WHEEL_VIEW: { act: (view: DailyWheelView) => view.initFromFlow(wheel) },
  GIN_RUMMY_VIP_LEVEL_UP: {
    before: [table],
    act: (view: RezUrideVIPLevelUpView) => view.refreshShowingVipReward(4),
  },
  GIN_RUMMY_PLAYER_INFO_SHARE: {
    player: ({ trProfile }) =>
      Object.assign(trProfile, {
        ...{ handsNum: 1240, handsWin: 702, ginNum: 88, knockNum: 410, undercutNum: 31 },
        ...{ maxWin: 250_000, giftReceived: 12, collectionCompleted: 3, createDate: 1_700_000_000 },
      }),
  },
  EMAIL_DETAIL_POPUP: { data: coins },
  EMAIL_REWARD_POPUP: { data: coins.mail },
  'BALLOON_VIEW (guide)': {
    act: (view: RezUrideBalloonView) => (view.guidePanel.active = true),
  },
} satisfies Samples;
