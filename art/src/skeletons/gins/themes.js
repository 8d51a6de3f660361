// The gin effects that players may win or buy, each with a world of its own. The first lies in ../gin.js.
import { confettiPictures, sparklePicture } from '../../art/effects.js';
import { emojiPicture as icon } from '../../art/icons.js';
import { crowd, drift, fountain, orbit, parade, row, rush, wreath } from './crowds.js';
import { actor, effect } from './effect.js';
import { fireworks, lightning, pass, rain, sea, stay, visit } from './scenery.js';
import * as things from './things.js';
import { approach, blow, drop, flip, grow, pop, slide, stamp, surface } from './word.js';

const icons = (names, width) => names.split(' ').map((name) => icon(name, width));

const GOLD = { face: '#F59A1B', light: '#FFF6B8' };

const hearts = effect({
  seconds: [2.83, 2.35],
  middles: [undefined, [106, -22]],
  sky: '#7A1048',
  light: '#FF8AB8',
  rays: '#FF9CC4',
  behind: [
    crowd(56, [things.heart], drift({ up: true, cross: 1.9 }), {
      colours: ['#FF4D7E', '#FF9CC0', '#FFFFFF', '#FF6FA8', '#E8305C'],
      size: [0.8, 2.4],
    }),
  ],
  word: { edge: '#C8144E', face: '#FF5C8C' },
  enter: pop,
  before: [crowd(8, [icon('heart-with-ribbon', 56), icon('red-heart', 56)], wreath(), { size: [0.8, 1.1] })],
});

const coins = effect({
  seconds: [3.25, 3.1],
  middles: [[36, 8]],
  sky: '#07432F',
  light: '#FFD84F',
  rays: '#FFE27A',
  behind: [crowd(46, [icon('coin', 50)], fountain(), { flips: true, size: [0.7, 1.3] })],
  word: { edge: '#8A4A06', ...GOLD },
  enter: drop,
  before: [
    crowd(9, [sparklePicture], wreath(), { turn: 60, size: [0.4, 0.8], colours: ['#FFFFFF', '#FFF3B8'] }),
  ],
});

const winter = effect({
  seconds: [3.2, 3.45],
  sky: '#123A7A',
  light: '#BFE8FF',
  behind: [crowd(60, [things.snowflake], drift({ cross: 3, lean: 120 }), { turn: 50, size: [0.4, 1.7] })],
  word: { edge: '#1C5CB8', face: '#6CC4FF', light: '#FFFFFF' },
  enter: slide,
  before: [
    actor({ picture: icon('snowman', 110), x: -352, y: -30 }, visit(-420, 0)),
    actor({ picture: icon('christmas-tree', 120), x: 372, y: -20 }, visit(420, 0)),
  ],
});

const ROCKETS = [
  [-350, 20, '#FF6C86'],
  [380, 50, '#6EC8FF'],
  [-420, 190, '#FFD84F'],
  [300, -50, '#8CE06A'],
  [-290, -40, '#C79BFF'],
  [440, 180, '#FFB04F'],
  [-400, 60, '#7CF0E0'],
  [350, -10, '#FF8CC8'],
  [-320, 70, '#FFFFFF'],
  [400, 100, '#FFD84F'],
  [-380, -50, '#FF6C86'],
  [310, 60, '#C79BFF'],
];

const newYear = effect({
  seconds: [4.32, 3.6],
  sky: '#120A3C',
  light: '#8C5CF0',
  behind: fireworks(ROCKETS),
  word: { edge: '#4A1EA8', ...GOLD },
  enter: pop,
});

const LEAVES = ['#F0641E', '#FFB42E', '#D8341E', '#FF8C2E', '#E8D040'];

const autumn = effect({
  seconds: [3.8, 3.4],
  sky: '#5A2410',
  light: '#FFB45A',
  behind: [
    crowd(48, [things.leaf], parade({ high: 640, wave: 60 }), { colours: LEAVES, turn: 150, size: [0.8, 2] }),
  ],
  word: { edge: '#8A2A0A', face: '#F0641E', light: '#FFE58A' },
  enter: blow,
  before: [
    crowd(8, [things.leaf], parade({ high: 180, wave: 50 }), { colours: LEAVES, turn: 190, size: [1, 1.5] }),
  ],
});

const storm = effect({
  seconds: [3.3, 3.47],
  sky: '#0E1A3E',
  light: '#6C8CFF',
  behind: [rain('#9CC0FF'), ...lightning([-340, 350, -410, 310])],
  word: { edge: '#2A3CA8', face: '#FFB81E', light: '#FFFFD8' },
  enter: stamp,
  before: [-300, 310, -430, 440].map((x, index) =>
    actor(
      { picture: icon('cloud', 150), colour: '#B4C0E8', x, y: 76 + 12 * (index % 3), scale: 1.2 },
      visit(2 * x, 0),
    ),
  ),
});

const reef = effect({
  seconds: [3.8, 4.1],
  sky: '#043A6A',
  light: '#4FE0E8',
  behind: [
    crowd(46, [things.bubble], drift({ up: true, cross: 2.4 }), { size: [0.5, 1.8] }),
    crowd(10, icons('fish tropical-fish blowfish', 70), parade({ cross: 3, high: 210, left: true })),
  ],
  word: { edge: '#0A5CA0', face: '#18B4D0', light: '#F4FFE8' },
  enter: surface,
  before: [sea('#3CC8F0')],
});

const luck = effect({
  seconds: [3.5, 3.5],
  sky: '#0B4A3A',
  light: '#C8FF9C',
  behind: [
    actor({ picture: things.rainbow, y: -60, scale: 1.7 }, stay),
    crowd(34, [icon('four-leaf-clover', 64)], drift(), { turn: 70, size: [0.5, 1] }),
  ],
  word: { edge: '#146A2E', face: '#4CC850', light: '#F8FFC0' },
  enter: grow,
  before: [crowd(12, [icon('four-leaf-clover', 64)], wreath(), { size: [0.9, 1.2] })],
});

const PARTY = ['#FF6C86', '#4FB8FF', '#FFC83C', '#6EDC6A', '#B98CFF'];

const party = effect({
  seconds: [4.2, 4.2],
  sky: '#4A1488',
  light: '#FFC9E8',
  rays: '#D8A8FF',
  behind: [
    crowd(30, [things.balloon], drift({ up: true, cross: 2.8 }), { colours: PARTY, size: [1.1, 2.1] }),
    crowd(36, confettiPictures, fountain({ wide: 260 }), { colours: PARTY, turn: 240, size: [1, 1.7] }),
  ],
  word: { edge: '#3A1488', face: PARTY, light: '#FFFFFF' },
  enter: drop,
});

const dragon = effect({
  seconds: [4.2, 4.3],
  sky: '#4A0A10',
  light: '#FF7A2A',
  behind: [
    crowd(44, [sparklePicture], drift({ up: true, cross: 1.6 }), {
      colours: ['#FFB43C', '#FF6A2A', '#FFE27A'],
      size: [0.2, 0.6],
    }),
    crowd(26, [icon('fire', 100)], row(), { size: [0.9, 1.7] }),
  ],
  word: { edge: '#8A0E14', face: '#F2481E', light: '#FFEE6A' },
  enter: grow,
  before: [actor({ picture: icon('dragon', 180), x: -370, y: 10, scale: [-1, 1] }, visit(-420, 0))],
});

const deck = effect({
  seconds: [4.2, 4.2],
  sky: '#24106A',
  light: '#B98CFF',
  rays: '#A888FF',
  behind: [crowd(18, things.cards, orbit(), { turn: 50, flips: true, size: [1, 1.3] })],
  word: { edge: '#B01838', face: '#F0405A' },
  enter: flip,
});

const blossom = effect({
  seconds: [4.7, 4.1],
  sky: '#6A2458',
  light: '#FFC8DC',
  behind: [
    crowd(46, [things.petal], drift({ cross: 3, sway: 50, lean: 160 }), {
      colours: ['#FFB8D0', '#FFFFFF', '#FF8CB4'],
      turn: 120,
      size: [1, 2.1],
    }),
    crowd(22, icons('cherry-blossom rose hibiscus tulip', 64), wreath(), {
      size: [1, 1.4],
    }),
  ],
  word: { edge: '#B82464', face: '#FF7CA8' },
  enter: grow,
});

const lanterns = effect({
  seconds: [4.1, 4.2],
  sky: '#1C1450',
  light: '#FF9C4F',
  behind: [
    actor({ picture: icon('full-moon', 130), x: 390, y: 50 }, stay),
    crowd(44, [things.lantern], drift({ up: true, cross: 4, sway: 14 }), { size: [0.6, 2] }),
  ],
  word: { edge: '#A83A14', face: '#FF8A2C', light: '#FFF6C8' },
  enter: surface,
});

const space = effect({
  seconds: [4.1, 4.1],
  sky: '#0A0630',
  light: '#5C6CF0',
  behind: [
    crowd(70, [things.streak], rush(), { colours: ['#FFFFFF', '#A8D0FF', '#FFE8A8'], size: [0.8, 2] }),
    actor({ picture: icon('ringed-planet', 150), x: 380, y: 30 }, stay),
    actor({ picture: icon('flying-saucer', 120), x: -370, y: 20 }, stay),
  ],
  word: { edge: '#2A1C8A', face: '#6C5CF8', light: '#D8FFFF' },
  enter: approach,
  before: [actor({ picture: icon('rocket', 150), turn: -36 }, pass(800, 110))],
});

const crown = effect({
  seconds: [4.4, 4.4],
  sky: '#3A0A5A',
  light: '#FFE27A',
  rays: '#FFD84F',
  behind: [
    crowd(20, [things.gem], orbit({ width: 430 }), {
      colours: ['#FF5C7C', '#4FB8FF', '#5CE08A', '#C08CFF', '#FFFFFF'],
      size: [0.9, 1.5],
    }),
  ],
  word: { edge: '#6A1490', ...GOLD },
  enter: stamp,
  before: [
    ...[-1, 1].map((side) =>
      actor({ picture: icon('crown', 130), x: side * 360, turn: side * -12 }, visit(0, 400)),
    ),
    crowd(10, [sparklePicture], wreath(), { turn: 60, size: [0.4, 0.9] }),
  ],
});

/** In the order of their ids, from 2 on. */
export const themes = [
  hearts,
  coins,
  winter,
  newYear,
  autumn,
  storm,
  reef,
  luck,
  party,
  dragon,
  deck,
  blossom,
  lanterns,
  space,
  crown,
];
