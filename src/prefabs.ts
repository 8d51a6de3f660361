import type { PrefabFile } from '#engine/prefabFiles';

/** Each prefab and scene is a file of its own that loads when it is first opened. */
export const prefabs = import.meta.glob<PrefabFile>(['/resources/Prefabs/**/*.ts', '/resources/Scenes/*.ts']);
