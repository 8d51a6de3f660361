// Makes the game's skeletal animations.
import { confettiPictures, glowPicture, sparklePicture } from './art/effects.js';
import { writeSheet, writeSkeleton } from './drawing/skeleton.js';
import { replaceFolder } from './folders.js';
import { lose, win } from './skeletons/ends.js';
import { gin } from './skeletons/gin.js';
import { themes } from './skeletons/gins/themes.js';
import { letterPictures } from './skeletons/gins/word.js';
import { arrow, knock, lastCard, logo, robot, sort, turn } from './skeletons/signs.js';

const skeletons = {
  'gin-1': gin,
  win,
  lose,
  'last-card': lastCard,
  knock,
  sort,
  turn,
  arrow,
  logo,
  robot,
};

const log = (name, { width, height, bytes, json = 0 }) => {
  const [pictures, text] = [bytes, json].map((size) => Math.round(size / 1000));
  console.log(`skeleton ${name}: ${width} × ${height}, ${pictures} KB and ${text} KB of text`);
};

await replaceFolder('Skeletons', async (folder) => {
  for (const [name, skeleton] of Object.entries(skeletons))
    log(name, await writeSkeleton(folder, name, skeleton));

  // All words and some light lie in one image.
  const shared = [...letterPictures, ...confettiPictures, glowPicture, sparklePicture];
  const gins = await writeSheet(folder, 'gins', shared);
  log('gins', gins);
  for (const [index, theme] of themes.entries()) {
    const name = `gin-${index + 2}`;
    log(name, await writeSkeleton(folder, name, theme, gins));
  }
});
