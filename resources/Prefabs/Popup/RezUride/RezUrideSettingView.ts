import { runtime } from '#data/Config';
import { GameData } from '#data/GameData';
import { settings } from '#data/settings';
import { Node, type Child } from '#engine/node';
import { prefab } from '#engine/prefab';
import type { Toggle } from '#engine/toggle';
import { button, type TextButton } from '#framework/pieces/buttons';
import { inColumn, inLine } from '#framework/pieces/inLine';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { toggle } from '#framework/pieces/toggle';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideSettingView, type Setting } from '#game/popups/RezUrideSettingView';
import { accountOf, waysOn } from '#game/popups/settingParts';
import { ITarvel } from '#network/ITarvel';

const WIDTH = 756;
const GAP = 12;
const SWITCH = (WIDTH - 2 * GAP) / 3;
const BUTTONS_IN_LINE = 4;
const BUTTON = (WIDTH - (BUTTONS_IN_LINE - 1) * GAP) / BUTTONS_IN_LINE;
/** Of the frame, above and below what stands in it. */
const AROUND = 114;

const icon = (glyph: string, x: number) =>
  picture(
    'kit/square-quiet',
    { x, width: 42, height: 42 },
    picture(`glyph/${glyph}`, { width: 26, height: 26 }),
  );

const switchRow = (glyph: string, name: string, control: Toggle) =>
  picture(
    'kit/row',
    { width: SWITCH, height: 62 },
    icon(glyph, 33 - SWITCH / 2),
    text(name, 'name', { x: 62 - SWITCH / 2, align: 'left', room: 92 }),
    control,
  );

/** What the account offers, and the button for it. */
function accountOffer(view: RezUrideSettingView, account: string): [string, TextButton?] {
  const place = { size: 'small', width: 150, x: WIDTH / 2 - 90 } as const;
  switch (account) {
    case 'guest':
      view.loginBtn = button('blue', 'LOGIN', place, () => view.onFbConnectBtnClk());
      return [
        `Login with Facebook and play with friends.\n+${GameData.fbLoginReward()} coins`,
        view.loginBtn,
      ];
    case 'guest with apple':
      view.loginAppleBtn = button(
        'blue',
        'Sign in with Apple',
        { ...place, width: 200, x: WIDTH / 2 - 115 },
        () => view.onAppleLoginBtnClk(),
      );
      return ['', view.loginAppleBtn];
    case 'social':
      // The host of instant games knows its players.
      if (runtime.isInstantGame) return ['Invite Facebook friends to play together!'];
      view.logoutBtn = button('violet', 'Log Out', place, () => view.onFbLogoutBtnClk());
      return ['Invite Facebook friends to play together!', view.logoutBtn];
    case 'apple':
      view.logoutBtn = button('violet', 'Log Out Apple', place, () => view.onAppleLogoutBtnClk());
      return ['', view.logoutBtn];
    default:
      return ['You play as a guest.'];
  }
}

function accountRow(view: RezUrideSettingView, account: string) {
  const [offer, action] = accountOffer(view, account);
  const left = 62 - WIDTH / 2;
  return picture(
    'kit/row',
    { width: WIDTH, height: 58 },
    icon('person', 33 - WIDTH / 2),
    (view.labelUserName = text('', 'name', { x: left, y: 11, align: 'left', room: 190 })),
    (view.labelUserID = text('', 'second', { x: left, y: -12, align: 'left' })),
    text(offer, 'second', { x: action ? 190 : WIDTH / 2 - 20, align: 'right', room: 320, lines: 2 }),
    action,
  );
}

function buttons(view: RezUrideSettingView): Node[] {
  const ways = waysOn(ITarvel.gameCore!);
  const way = (name: string, onClick: () => void, color: 'violet' | 'red' = 'violet') =>
    button(color, name, { size: 'small', width: BUTTON }, onClick);
  const all = [
    ways.tutorial && (view.guideBtn = way('Tutorial', () => view.onGuideBtnClk())),
    ways.help && way('Help', () => view.onHelpBtnClk()),
    ways.rate && way('Rate', () => view.onRateBtnClk()),
    ways.fanPage && way('Fanpage', () => view.onFanPageBtnClk()),
    ways.support && way('Support', () => view.onSupportBtnClk()),
    ways.privacy && way('Privacy Policy', () => view.onPrivacyBtnClk()),
    ways.deletion && (view.deleteAppleBtn = way('Delete Account', () => view.onDeleteAppleBtnClk(), 'red')),
  ].filter((made) => made !== false);
  const lines: Node[] = [];
  while (all.length) lines.push(inLine({ gap: GAP }, ...all.splice(0, BUTTONS_IN_LINE)));
  if (ways.mailAddress) lines.push(text(settings.supportMail, 'label').node);
  return lines;
}

export default prefab(RezUrideSettingView, (view) => {
  const control = (setting: Setting) =>
    toggle({ x: SWITCH / 2 - 49 }, ({ isChecked }) => view.onEffectOnOff(setting, isChecked));
  const account = accountOf(ITarvel.gameCore!);
  const content: Child[] = [
    inLine(
      { gap: GAP },
      switchRow('sound', 'Sound', (view.soundToggle = control('sound'))),
      switchRow('music', 'Music', (view.musicToggle = control('music'))),
      switchRow('vibration', 'Vibration', (view.vibrationToggle = control('vibration'))),
    ),
    account && accountRow(view, account),
    ...buttons(view),
    new Node({ width: WIDTH, height: 18 }, (view.labelVersion = text('', 'small'))),
  ];
  const column = inColumn({ gap: GAP }, ...content);
  return [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 820,
      height: column.height + AROUND,
      title: text('SETTING', 'title'),
      content: [column],
      onClose: () => view.onCloseBtnClk(),
    })),
  ];
});
