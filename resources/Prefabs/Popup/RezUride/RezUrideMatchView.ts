import { felt } from '#art/theme';
import { forever, rotateBy, runAction } from '#engine/actions';
import { make, Node } from '#engine/node';
import { prefab } from '#engine/prefab';
import { Radial } from '#engine/radial';
import { screen } from '#engine/screen';
import { button } from '#framework/pieces/buttons';
import { inLine } from '#framework/pieces/inLine';
import { money } from '#framework/pieces/money';
import { edges } from '#framework/pieces/page';
import { picture } from '#framework/pieces/picture';
import { portrait } from '#framework/pieces/portrait';
import { headline, text } from '#framework/pieces/text';
import { emptyTable } from '#game/table/emptyTable';
import { RezUrideMatchView } from '#lobby/RezUrideMatchView';

export const pictures = ['table', 'faces', 'Backgrounds/table@2x', 'Backgrounds/room@0.125x'];

/** Where the rival's head appears. */
const HEAD = { y: 90, size: 138 };

/** The nearer to the middle, the likelier. */
const other = (x: number, face: string, disc: 'gold' | 'blue' | 'green' | 'pink') => {
  const made = portrait({ x, y: HEAD.y, size: Math.abs(x) < 200 ? 94 : 78, disc });
  made.node.opacity = Math.abs(x) < 200 ? 230 : 130;
  made.face = `face/${face}`;
  return made;
};

function seeker(): Node {
  const arc = make(Radial, { y: HEAD.y, width: 136, height: 136, color: 0xffd84f });
  arc.look = { radius: 61, width: 10, isClockwise: true };
  arc.share = 0.28;
  runAction(arc.node, forever(rotateBy(1.6, -360)));
  return new Node(
    {},
    picture('effect/disc', { y: HEAD.y, width: 138, height: 138, color: 0x35206f }),
    picture('kit/portrait-violet', { y: HEAD.y, width: 108, height: 108 }),
    picture('glyph/help', { y: HEAD.y, width: 62, height: 62 }),
    arc,
  );
}

export default prefab(RezUrideMatchView, (view) => {
  const { left, bottom } = edges();
  view.others = [
    other(-132, 'woman-dark', 'gold'),
    other(132, 'tiger-face', 'blue'),
    other(-239, 'panda', 'green'),
    other(239, 'unicorn', 'pink'),
  ];
  const leave = { width: 180, size: 'large', isOnFelt: true } as const;
  view.btnLeave = button('red', 'Cancel', leave, () => view.onBtnLeaveClicked());
  view.btnReady = button('green', 'Accept', { ...leave, active: false }, () => view.onBtnReadyClicked());
  return [
    (view.blackBg = emptyTable({ width: screen.width, height: screen.height })),
    ...Array.from({ length: 10 }, (_, index) =>
      picture('kit/card-empty', { x: (index - 4.5) * 61, y: bottom + 96, width: 112, height: 156 }),
    ),
    (view.searching = new Node({}, ...view.others, seeker())),
    (view.rival = portrait({ ...HEAD, disc: 'pink', active: false })),
    (view.titleLabel = headline('', 29, felt.dark, { y: -6, room: 620 })),
    (view.timeLabel = text('', 'label', { y: -36, ink: 'onFelt' })),
    inLine({ gap: 16, y: -88 }, view.btnLeave, view.btnReady),
    picture(
      'kit/panel',
      { x: left + 146, y: bottom + 180, width: 170, height: 58 },
      (view.nameLabel = text('', 'name', { x: -38, align: 'left', room: 112 })),
    ),
    (view.me = portrait({ x: left + 50, y: bottom + 180 })),
    (view.entry = picture(
      'kit/plate',
      { x: left + 100, y: bottom + 68, width: 190, height: 72 },
      text('Entry', 'label', { x: -74, align: 'left', ink: 'onFelt' }),
      (view.bet = money('coin', 0, { x: 76, align: 'right', ink: 'plain' })),
    ).node),
  ];
});
