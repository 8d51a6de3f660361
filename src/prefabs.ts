import type { PrefabFile } from '#engine/prefabFiles';

/** Each popup and scene is a separate file, which is loaded when it is first opened. */
export const prefabs = import.meta.glob<PrefabFile>(['/resources/Prefabs/**/*.ts', '/resources/Scenes/*.ts']);
