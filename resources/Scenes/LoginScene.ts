import { LoginScene } from '#core/LoginScene';
import { prefab } from '#engine/prefab';
import { screen } from '#engine/screen';
import { iconButton, tileButton } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';

export const pictures = ['start', 'Backgrounds/sky', 'Backgrounds/fair@2x', 'Backgrounds/rays@0.5x'];

const cloud = (x: number, y: number, scale: number) =>
  picture('effect/cloud', { x, y, scale, opacity: 50 }).node;

export default prefab(LoginScene, (view) => {
  const corner = { x: screen.width / 2 - 39, y: screen.height / 2 - 35 };
  return [
    picture('Backgrounds/sky'),
    (view.rays = picture('Backgrounds/rays', { y: 90, color: 0xffd3ea, opacity: 66 }).node),
    ...(view.clouds = [
      cloud(-430, 140, 0.9),
      cloud(400, 190, 1.1),
      cloud(-640, 250, 0.8),
      cloud(650, 80, 0.7),
    ]),
    picture('Backgrounds/fair', { y: -178 }),
    picture('word/logo', { y: 140, scale: 0.9 }),

    (view.fbLoginBtnNode = tileButton(
      'blue',
      'glyph/people',
      'FACEBOOK',
      'Keep progress, find friends',
      { y: -100 },
      () => view.onBtnFBLoginClicked(),
    )),
    (view.guestLoginBtnNode = tileButton('green', 'face/fox', 'GUEST', 'Play right away', { y: -210 }, () =>
      view.onBtnGuestLoginClicked(),
    )),
    (view.offlineBtnNode = tileButton(
      'violet',
      'face/robot',
      'Training',
      'Offline, no account',
      { x: 312, y: -155 },
      () => view.onTrainingBtnClick(),
    )),

    (view.btnSoundOn = iconButton('sound', 'quiet', corner, () => view.onBtnSoundClicked())),
    (view.btnSoundOff = iconButton('sound-off', 'quiet', corner, () => view.onBtnSoundClicked())),
    text('Version 1.0.9', 'small', { x: 24 - screen.width / 2, y: 26 - screen.height / 2, align: 'left' }),
  ];
});
