import { Node } from '#engine/node';
import { page } from '#engine/page';
import { loadPictures } from '#engine/pictures';
import { loadPrefab, setPrefabFiles, type PrefabFile } from '#engine/prefab';
import { scenes } from '#engine/scenes';
import { above } from '#framework/above';
import { showList } from './list';
import { lists } from './rows';
import { pieces } from './pieces';
import { samples } from './samples';
import { toolkit } from './toolkit';

/** What stands in the gallery: all prefabs, and the pieces that they are built from. */
const paths = setPrefabFiles({
  ...import.meta.glob<PrefabFile>('/resources/Prefabs/**/*.ts'),
  ...Object.fromEntries(
    Object.entries({ ...pieces, ...lists, ...toolkit }).map(([name, build]) => [
      `Pieces/${name}`,
      () => Promise.resolve<PrefabFile>({ default: build }),
    ]),
  ),
  'Pieces/Last seconds': () => import('./lastSeconds'),
  'Pieces/Page with tabs': () => import('./page'),
  'Pieces/Phone': () => import('./device'),
});

/** For the pieces. A prefab gets what the game gives it: the start screen's, and those that it names. */
const atlases = Object.keys(import.meta.glob('/resources/Assets/Pictures/*@2x.json')).map((path) =>
  path.replace(/^.*\/|@2x\.json$/g, ''),
);

async function open(path: string) {
  above.tarvel = {
    gameCore: null,
    onMsgReceived() {},
    addListener() {},
    removeListener() {},
    removeListenerWithTarget() {},
  };
  const [build] = await Promise.all([
    // One prefab may have several samples: their names end with what they show.
    loadPrefab(path.replace(/ \(.*/, '')),
    page.open(),
    ...[...document.fonts].map((font) => font.load()),
    ...(path.startsWith('Pieces/') ? atlases : ['start']).map(loadPictures),
  ]);
  const node = build();
  scenes.show(() => new Node({}, node));
  samples[path]?.(node);
}

const path = new URLSearchParams(location.search).get('open');
if (path === null) showList([...new Set([...paths, ...Object.keys(samples)])]);
else
  open(path)
    .catch((error: unknown) => {
      document.body.style.color = 'white';
      document.body.textContent = String(error);
      throw error;
    })
    // Nobody has to wait for what will not come.
    .finally(() => Object.assign(globalThis, { isReady: true }));
