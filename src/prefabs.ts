import type { PrefabFile } from '#engine/prefabFiles';

/** Each popup and scene is a separate file, loaded when it is first opened. */
export const prefabs = import.meta.glob<PrefabFile>(['/resources/Prefabs/**/*.ts', '/resources/Scenes/*.ts']);
