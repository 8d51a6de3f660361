// Makes the game's skeletal animations.
import { writeSkeleton } from './drawing/skeleton.js';
import { replaceFolder } from './folders.js';
import { lose, win } from './skeletons/ends.js';
import { gin } from './skeletons/gin.js';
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

await replaceFolder('Skeletons', async (folder) => {
  for (const [name, skeleton] of Object.entries(skeletons)) {
    const { width, height, bytes, json } = await writeSkeleton(folder, name, skeleton);
    const [pictures, text] = [bytes, json].map((size) => Math.round(size / 1000));
    console.log(`skeleton ${name}: ${width} × ${height}, ${pictures} KB and ${text} KB of text`);
  }
});
