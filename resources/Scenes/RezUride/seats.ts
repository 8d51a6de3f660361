import { headIcon } from '#core/faces/FacebookIcon';
import { Button } from '#engine/button';
import { make, type NodeProps } from '#engine/node';
import { screen } from '#engine/screen';
import { Skeleton } from '#engine/skeleton/skeleton';
import { button } from '#framework/pieces/buttons';
import { money } from '#framework/pieces/money';
import { picture } from '#framework/pieces/picture';
import { richText } from '#framework/pieces/richText';
import { text } from '#framework/pieces/text';
import { vipMark } from '#framework/pieces/vipMark';
import { ButtonAudio } from '#framework/widgets/buttons';
import { RezUrideCardBar } from '#game/hand/RezUrideCardBar';
import { pokerCard } from '#game/hand/RezUridePokerCard';
import { Advice } from '#game/table/seats/Advice';
import { CardFlight } from '#game/table/seats/CardFlight';
import { LastSeconds } from '#game/table/widgets/LastSeconds';
import { RezUrideCenterSeat } from '#game/table/seats/RezUrideCenterSeat';
import { RezUrideNormalSeat } from '#game/table/seats/RezUrideNormalSeat';
import { RezUrideTarvPlayerView } from '#game/table/seats/RezUrideTarvPlayerView';
import { SortControls } from '#game/table/seats/SortControls';
import { giftPlace } from './gifts';

/** A wider screen shows the room on both sides. */
const TABLE_WIDTH = 1136;

/** Portrait, name and points. */
export function playerView(disc: 'blue' | 'pink', props: NodeProps): RezUrideTarvPlayerView {
  const view = make(RezUrideTarvPlayerView, { width: 100, height: 100, ...props });
  view.node.add(
    picture(
      'kit/panel',
      { x: 108, width: 156, height: 58 },
      (view.lblName = text('', 'name', { x: -46, y: 12, align: 'left' })),
      (view.lblPoints = text('', 'label', { x: -46, y: -12, align: 'left', ink: 'amount' })),
    ),
    (view.imgIcon = headIcon({ disc })),
    (view.vipIcon = vipMark({ y: -44, scale: 0.8 })),
    (view.gifts = giftPlace(disc === 'blue')),
    (view.gameCrown = picture('icon/crown', { y: 50, width: 40, height: 40, active: false }).node),
  );
  view.node.addComponent(ButtonAudio);
  view.node.addComponent(Button).onClick = () => view.onBtnPlayerClicked();
  return view;
}

const flyingCard = () => pokerCard({ active: false });

function skeleton(path: string, props?: NodeProps): Skeleton {
  const made = make(Skeleton, props);
  made.path = path;
  return made;
}

/** Opposite the player; or below, where who only watches has no place of his own. */
export function rivalSeat(side: 'above' | 'below'): RezUrideNormalSeat {
  const seat = make(RezUrideNormalSeat);
  seat.isBelow = side === 'below';
  const up = seat.isBelow ? -1 : 1;
  const y = up * (screen.height / 2 - 74);
  seat.node.add(
    (seat.partner = playerView(seat.isBelow ? 'blue' : 'pink', { x: -76, y })),
    (seat.passIcon = picture(
      'kit/speech',
      { x: 114, y: y - 66 * up, width: 96, height: 42 },
      text('Pass', 'heading', { ink: 'onWhite' }),
    ).node),
    (seat.lostChipsBar = picture(
      'kit/hint',
      { x: 32, y: y - 50 * up, width: 140, height: 32, active: false },
      (seat.lblLostChips = money('coin', 0, { ink: 'bad' })),
    ).node),
    (seat.animSprite = flyingCard()),
  );
  return seat;
}

/** The buttons that put the hand in order. One slides away below the hand while auto sort does its work. */
function sortControls(props: NodeProps): SortControls {
  const view = make(SortControls, props);
  const toggle = (isOn: boolean) =>
    button(
      isOn ? 'green' : 'violet',
      `Auto sort ${isOn ? 'on' : 'off'}`,
      { size: 'small', width: 136, y: 161 },
      () => view.onBtnAutoSortClicked(),
    );
  const time = () => text('', 'small', { y: -33, ink: 'onFelt' });
  view.btnAutoSortOn = toggle(true);
  view.btnAutoSortOff = toggle(false);
  view.btnAutoSortTimeLabels = [view.btnAutoSortOn, view.btnAutoSortOff].map(({ node }) => {
    const label = time();
    node.add(label);
    return label;
  });
  const sort = button('violet', 'Sort', { width: 136, isOnFelt: true }, () => view.onBtnSortTypeClicked());
  sort.content.add((view.btnSortTypeSpine = skeleton('sort')));
  view.node.add((view.btnSortType = sort), view.btnAutoSortOn, view.btnAutoSortOff);
  return view;
}

function cardFlight(): CardFlight {
  const flight = make(CardFlight);
  flight.node.add(
    (flight.lastDiscardLight = skeleton('last-card', { y: 150, active: false })),
    (flight.animSprite = flyingCard()),
  );
  return flight;
}

/** What the player may do now stands above his hand, and a refusal above that. */
export function advice(bottom: number): Advice {
  const view = make(Advice);
  view.node.add(
    (view.hintBg = picture(
      'kit/hint',
      { y: bottom + 264, height: 36, active: false },
      (view.lblHint = text('', 'hint')),
    )),
    (view.tip = picture(
      'kit/speech',
      { y: bottom + 328, height: 84, active: false },
      (view.lblTip = richText()),
    ).node),
    (view.expBar = picture(
      'kit/tag-gold',
      { x: 116 - TABLE_WIDTH / 2, width: 108, height: 26, active: false },
      (view.lblExp = text('', 'label', { y: 1, ink: 'onGold' })),
    ).node),
  );
  view.expHeight = bottom + 300;
  return view;
}

export function ownSeat(): RezUrideCenterSeat {
  const seat = make(RezUrideCenterSeat);
  const left = -TABLE_WIDTH / 2;
  const right = TABLE_WIDTH / 2;
  const bottom = -screen.height / 2;
  const act = { x: right - 86, y: bottom + 336, width: 136, size: 'large', active: false } as const;
  const sort = (seat.sortControls = sortControls({ x: right - 86, y: bottom + 251 }));
  sort.advice = seat.advice = advice(bottom);
  seat.turnMark = skeleton('turn', { x: left + 66, y: bottom + 262, active: false });
  seat.turnMark.play('animation', true);
  const knock = button('gold', 'Knock', act, () => seat.onBtnWinClicked());
  knock.content.add((seat.knockPoints = skeleton('knock')));
  seat.lblDeadwood = text('', 'heading', { x: 86, align: 'right', ink: 'amount' });
  const deadwood = picture(
    'kit/plate',
    { x: left + 116, y: bottom + 352, width: 200, height: 54, active: false },
    text('Deadwood', 'label', { x: -84, align: 'left', ink: 'onFelt' }),
    seat.lblDeadwood,
  ).node;
  // Without cards there is nothing to count.
  seat.lblDeadwood.node.on('resized', () => (deadwood.active = seat.lblDeadwood.string !== ''));
  seat.node.add(
    seat.turnMark,
    (seat.partner = playerView('blue', { x: left + 66, y: bottom + 262 })),
    deadwood,
    sort,
    seat.advice,
    (seat.rummyCardBar = make(RezUrideCardBar, {
      x: -0.8,
      y: bottom + 22,
      scale: Math.min(1, (screen.width / 1136) * 0.96),
    })),
    (seat.btnPass = button('violet', 'Pass', act, () => seat.onBtnPassClicked())),
    (seat.btnGin = button('gold', 'Gin!', act, () => seat.onBtnWinClicked())),
    (seat.btnKnock = knock),
    (seat.flight = cardFlight()),
  );
  return seat;
}

/** They count over the player's portrait. */
export function lastSeconds({
  advice,
  partner,
}: Pick<RezUrideCenterSeat, 'advice' | 'partner'>): LastSeconds {
  const view = make(LastSeconds);
  const { x, y } = partner.node;
  view.advice = advice;
  view.node.add(
    (view.alarm = picture('effect/alarm', {
      width: screen.width,
      height: screen.height,
      color: 0xff4d6d,
    }).node),
    (view.disc = picture(
      'kit/portrait-urgent',
      { x, y, width: 100, height: 100 },
      (view.lblSeconds = text('', 'bigNumber', { ink: 'plain' })),
    ).node),
  );
  return view;
}
