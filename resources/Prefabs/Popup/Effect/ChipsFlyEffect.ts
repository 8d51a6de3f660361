import { prefab } from '#engine/prefab';
import { ChipsFlyEffect } from '#game/popups/ChipsFlyEffect';

export default prefab(ChipsFlyEffect, () => []);
