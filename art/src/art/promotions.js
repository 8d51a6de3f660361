// Pictures of special offers for the local game server. Clients load them by URL, as they would from a public server.
import { filledBox, innerShadow, shrinkBox, moveDown, rim, roundedBox } from '../drawing/shading.js';
import {
  circle,
  clipPath,
  withOpacity,
  group,
  line,
  placeAt,
  radialGradient,
  verticalGradient,
  white,
} from '../drawing/svg.js';
import { typefaces, label } from '../drawing/text.js';
import { raisedColors, wordColors } from '../theme.js';
import { jaggedStar, glowPaint, rays, sparkle } from './effects.js';
import { raisedFace } from './kit/buttons.js';
import { pilePictures } from './prizes/piles.js';
import { wordPicture } from './display-words.js';

const WIDTH = 852;
const EDGE_HEIGHT = 8;
const RADIUS = 30;
/** Heights of an offer's page in the store: on phones, and on taller screens. The keys are part of the file names. */
const HEIGHTS = { '': 470, '-high': 636 };

const wordShapes = (text, size, style, options) => wordPicture('', text, size, style, options).content;

const OFFERS = {
  'first-pack': {
    colours: { top: '#7C6BFF', bottom: '#3A1FA8', rim: '#B7A6FF', edge: '#24106E' },
    title: 'First Pack',
    pile: 'pile/coins-4',
    amount: '500,000',
    bonus: '5x',
  },
  'flash-sale': {
    colours: { top: '#FF7FA8', bottom: '#B01C78', rim: '#FFC0DA', edge: '#6A0C4C' },
    title: 'Flash Sale',
    pile: 'pile/coins-5',
    amount: '1,000,000',
    bonus: '+67%',
  },
};

/** Star that shows how much more the offer contains than the store's normal pack at that price. */
const bonusStar = (bonusText) => [
  placeAt(0, 0, 1.05, jaggedStar().content),
  label(typefaces.word, bonusText, 0, 13, bonusText.length > 3 ? 32 : 42, '#8A1C2C', { align: 0.5 }),
];

function offerPage([name, { colours, title, pile, amount, bonus }], [nameSuffix, height]) {
  const face = roundedBox(0, 0, WIDTH, height - EDGE_HEIGHT, RADIUS);
  // The pile is on the left, and the description on the right. The server adds the time and the price below the
  // description.
  const [pileX, textX, groundY] = [236, 590, height * 0.5 + 145];
  const pilePicture = pilePictures().find((picture) => picture.name === pile);
  return {
    name: `${name}${nameSuffix}`,
    scale: 2,
    quality: 80,
    width: WIDTH,
    height,
    content: [
      filledBox(moveDown(face, EDGE_HEIGHT), colours.edge),
      filledBox(face, verticalGradient(colours.top, colours.bottom)),
      group(
        { 'clip-path': clipPath(filledBox(shrinkBox(face, 3))) },
        placeAt(
          pileX,
          groundY - 100,
          1,
          rays(16, 720, white, 0.2),
          circle(0, 0, 330, glowPaint('#FFF3B8', 0.6)),
        ),
        circle(
          WIDTH,
          height,
          420,
          radialGradient(0.5, 0.5, 0.5, withOpacity(colours.edge, 0.7), withOpacity(colours.edge, 0)),
        ),
      ),
      innerShadow(face, { offsetY: 6, grow: 1, colour: withOpacity(white, 0.3) }),
      rim(face, 4, colours.rim),
      placeAt(pileX, groundY, 1.95, pilePicture.content),
      placeAt(pileX - 134, groundY - 270, 1.1, bonusStar(bonus)),
      placeAt(textX, height * 0.5 - 110, 1, wordShapes(title, 78, wordColors.victory, { arc: 1600 })),
      placeAt(textX, height * 0.5 - 8, 1, wordShapes(amount, 60, wordColors.logoSecond, { spacing: 1 })),
      label(typefaces.title, 'COINS', textX, height * 0.5 + 36, 26, white, { align: 0.5 }),
      [
        [400, 60, 15],
        [420, height - 70, 12],
        [800, 60, 13],
      ].map((star) => sparkle(...star)),
    ],
  };
}

/** A small picture of the offer for the lobby. */
function offerIcon([name, { colours, pile }]) {
  const face = roundedBox(0, 0, 72, 68, 20);
  const pilePicture = pilePictures().find((picture) => picture.name === pile);
  return {
    name: `${name}-icon`,
    scale: 2,
    width: 72,
    height: 72,
    content: [
      filledBox(moveDown(face, 4), colours.edge),
      filledBox(face, verticalGradient(colours.top, colours.bottom)),
      rim(face, 3, colours.rim),
      placeAt(36, 62, 0.42, pilePicture.content),
    ],
  };
}

function buttonPicture(name, [width, height, radius], edgeHeight, colours, ...glyph) {
  const face = roundedBox(0, 0, width, height, radius);
  const content = [filledBox(moveDown(face, edgeHeight), colours.edge), raisedFace(face, colours), ...glyph];
  return { name, scale: 2, width, height: height + edgeHeight, content };
}

export const promotionPictures = () => [
  ...Object.entries(OFFERS).flatMap((offer) =>
    Object.entries(HEIGHTS).map((heightEntry) => offerPage(offer, heightEntry)),
  ),
  ...Object.entries(OFFERS).map(offerIcon),
  buttonPicture('buy', [280, 70, 20], 6, raisedColors.green),
  buttonPicture('close', [46, 46, 15], 5, raisedColors.red, line('M15 15L31 31M31 15L15 31', white, 6)),
];
