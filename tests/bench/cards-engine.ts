import { Component } from '#engine/component';
import { Label } from '#engine/label';
import { make } from '#engine/node';
import { page } from '#engine/page';
import { Picture } from '#engine/picture';
import { loadPictures } from '#engine/pictures';
import { root } from '#engine/root';
import { CARD_COUNT, getCardPosition, CARD_PICTURES, NUMBER_COUNT, getMovingNumber } from './cards';

class MovingCards extends Component {
  readonly #cards = Array.from({ length: CARD_COUNT }, (_, index) => {
    const card = make(Picture);
    card.frame = CARD_PICTURES[index % CARD_PICTURES.length]!;
    return card.node;
  });
  readonly #numbers = Array.from({ length: NUMBER_COUNT }, () => {
    const label = make(Label);
    label.style = { font: 'sans-serif', size: 18, isCounter: true };
    return label;
  });
  #time = 0;

  override onLoad() {
    this.node.add(...this.#cards, ...this.#numbers);
  }

  override update(dt: number) {
    this.#time += dt;
    this.#cards.forEach((card, index) => {
      const { x, y, angle } = getCardPosition(index, this.#time);
      card.setPosition(x - 568, 320 - y);
      card.angle = angle;
    });
    this.#numbers.forEach((number, index) => {
      const { x, y, text } = getMovingNumber(index, this.#time);
      number.node.setPosition(x - 568, 320 - y);
      number.string = text;
    });
  }
}

async function start() {
  await Promise.all([page.open(), loadPictures('cards')]);
  root.add(make(MovingCards));
  Object.assign(globalThis, { isReady: true });
}

void start();
