import { GameData } from '#data/GameData';
import { prefab } from '#engine/prefab';
import type { Toggle } from '#engine/toggle';
import { button } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { toggle } from '#framework/pieces/toggle';
import { dimmer, popupWindow } from '#framework/pieces/windows';
import { RezUrideSettingView, type Setting } from '#game/popups/RezUrideSettingView';

const ROW = { width: 476, height: 62 };
const STEP = ROW.height + 12;

const row = (place: number, glyph: string, name: string, line: string, control: Toggle) =>
  picture(
    'kit/row',
    { ...ROW, y: 18 - place * STEP },
    picture(
      'kit/square-quiet',
      { x: -205, width: 42, height: 42 },
      picture(`glyph/${glyph}`, { width: 26, height: 26 }),
    ),
    text(name, 'name', { x: -172, y: 12, align: 'left' }),
    text(line, 'second', { x: -172, y: -11, align: 'left' }),
    control,
  );

/** Pages that this deployment has. */
const pages = () =>
  [
    { name: 'Fanpage', url: GameData.FanPageURL },
    { name: 'Privacy Policy', url: GameData.PrivacyURL },
  ].filter(({ url }) => url);

export default prefab(RezUrideSettingView, (view) => {
  const control = (setting: Setting) =>
    toggle({ x: 189 }, ({ isChecked }) => view.onEffectOnOff(setting, isChecked));
  const buttons = pages().map(({ name, url }) =>
    button('violet', name, {}, () => globalThis.open(url, '_blank', 'noopener')),
  );
  return [
    (view.blackBg = dimmer()),
    (view.popupBg = popupWindow({
      width: 540,
      height: buttons.length ? 438 : 362,
      title: text('Settings', 'title'),
      content: [
        row(-1, 'sound', 'Sound', 'Cards, buttons, coins', (view.soundToggle = control('sound'))),
        row(0, 'music', 'Music', 'In the lobby', (view.musicToggle = control('music'))),
        row(
          1,
          'vibration',
          'Vibration',
          'When it is your turn',
          (view.vibrationToggle = control('vibration')),
        ),
        (view.labelVersion = text('', 'small', { y: -115 })),
      ],
      buttons,
      onClose: () => view.onCloseBtnClk(),
    })),
  ];
});
