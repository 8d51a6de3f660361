import { expect, it } from 'vitest';
import { Label } from './label';
import { loop } from './loop';
import { make, Node } from './node';
import { root } from './root';
import { writeLittleByLittle } from './writing';

it('writes what can be seen before what is still hidden', () => {
  const labels = ['hidden', 'seen', 'also seen'].map((string) =>
    Object.assign(make(Label, { active: string !== 'hidden' }), { string }),
  );
  const scene = new Node({}, ...labels);
  root.addChild(scene);
  writeLittleByLittle(scene, 2);
  const written = () => {
    loop.step(1 / 60);
    return labels.filter(({ node }) => node.drawn!.renderable).map(({ string }) => string);
  };
  expect([written(), written(), written().length]).toEqual([[], ['seen', 'also seen'], 3]);
  scene.destroy();
});
