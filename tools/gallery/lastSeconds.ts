import { loop } from '#engine/loop';
import { Node } from '#engine/node';
import { lastSecondsCountdown, playerView, turnHints } from '#resources/Scenes/RezUride/seats';
import { turnRing } from '#resources/Scenes/RezUride/piles';
import { emptyTable } from '#game/table/tableScene';
import { RunWhenShown } from './RunWhenShown';

export const pictures = ['Backgrounds/table@2x', 'Backgrounds/room@0.125x'];

/**
 * Shows the countdown at the end of the player's turn. It appears only in online games because games without a server
 * have no time limit.
 */
export default function endOfTurn() {
  const partner = playerView('blue', { x: -502, y: -58 });
  partner.lblName.string = 'You';
  partner.showPoints(12, 100);
  const seat = { partner, turnHints: turnHints(-90) };
  seat.turnHints.hint = 'Your turn: draw a card';
  const clock = lastSecondsCountdown(seat);
  const rings = [turnRing('left'), turnRing('right')];
  const node = new Node({}, emptyTable(), ...rings, partner, seat.turnHints, clock);
  node.addComponent(RunWhenShown).onShown = () => {
    const start = loop.now() - 11_000;
    for (const ring of rings) ring.startCountDown(true, start, 15);
    clock.startCountdown(start + 15_000);
  };
  return node;
}
