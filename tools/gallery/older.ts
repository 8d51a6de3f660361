import { getPacks } from '#core/money/packs';
import { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import * as chat from '#resources/older/chat';
import type { Chat } from '#older/chat/Chat';
import * as mail from '#resources/older/mail';
import * as offers from '#resources/older/offers';
import * as rewards from '#resources/older/rewards';
import * as signIn from '#resources/older/signIn';
import * as social from '#resources/older/social';
import { person } from './people';
import type { Sample } from './sample';
import { letter } from './samples/older';
import { lists } from './samples/suits';
import { table } from './samples/vip';

export const pictures = [offers, rewards, signIn, social, mail, chat].flatMap(({ pictures }) => pictures);

const friends: Sample = {
  player(player) {
    player.fbProfile.strFBID = '1';
    const at = (name: string, icon: number, online: boolean, roomName: string | null, nChips: number) =>
      Object.assign(person(name, icon, { nChips, chipsWin: Math.floor(nChips / 3) }), { online, roomName });
    player.arrFriends = [
      at('Amara', 2, false, null, 4100),
      at('Maximiliana von Hohenfels', 3, true, 'Gin@500 #17', 90_000),
      at('Mei Lin', 4, true, 'Gin#pri', 250_000),
      at('Theo', 5, true, null, 1200),
    ];
    player.arrInviteFriends = ['Ida', 'Noah', 'Chen', 'Zoe', 'Ravi', 'Lea', 'Finn'].map((name) =>
      person(name, 1),
    );
  },
};

/** Windows without a key, by the names of their classes. */
export const olderWindows: Record<string, Sample & { build: Prefab }> = {
  ChipsNotEnough1: { build: offers.notEnough1, data: { limit: 400_000 } },
  ChipsNotEnough2: { build: offers.notEnough2 },
  ChipsNotEnough3: { build: offers.notEnough3 },
  DealChipsNotEnough: { build: offers.dealNotEnough, data: 500_000 },
  FreeChips: { build: offers.freeChips },
  RezUrideVIPView: { build: rewards.vipPager, before: [table] },
  DailySignIn: { build: signIn.signIn },
  RezUrideDailySignIn: { build: signIn.newSignIn },
  Friends: { build: social.friends, ...friends },
  'Friends (rankings)': {
    build: social.friends,
    ...friends,
    act: (view) => (view as unknown as { tabs: { choose(index: number): void } }).tabs.choose(1),
  },
  'Friends (invite)': {
    build: social.friends,
    ...friends,
    act: (view) => (view as unknown as { tabs: { choose(index: number): void } }).tabs.choose(2),
  },
  'Friends (nobody)': { build: social.friends },
  EmailBoxPopUp: {
    build: mail.emailBox,
    before: [
      [
        'notificationlist',
        {
          notifications: [
            letter(1, 0, 'A gift from the house', 50_000),
            letter(2, 1, 'Welcome to the fair!', 0, true),
            letter(3, 1, 'News of the week', 0),
          ],
          chipsget: 0,
        },
      ],
    ],
  },
  'EmailBoxPopUp (nothing)': { build: mail.emailBox },
  Chat: {
    build: chat.chat,
    act(view) {
      const say = (id: string, name: string, msg: string) =>
        (view as Chat).onMessageReceive({ id, name, msg });
      say('22', 'Amara', 'Good luck!');
      say('1007', 'Robin', 'Thanks! You too.');
      say('22', 'Amara', ':c');
    },
  },
};

/** The five rows of suits, and a pack of tokens. */
export const olderPieces: Record<string, Sample & { build: Prefab }> = {
  'Older suit rows': {
    before: lists(6, 8),
    build: () => new Node({}, ...[1, 2, 3, 4, 5].map((suit) => rewards.suitRow(suit, 372 - 124 * suit))),
  },
  'Older token pack': { build: () => new Node({}, offers.tokenCard(getPacks('tokens')[2]!)) },
};
