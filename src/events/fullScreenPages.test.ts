import { expect, it, vi } from 'vitest';
import { input } from '#engine/input';
import { Node } from '#engine/node';
import type { Prefab } from '#engine/prefab';
import { scenes } from '#engine/scenes';
import { screen } from '#engine/screen';
import christmas from '#resources/Prefabs/Popup/FlowerEvent/ChristmasEventMainView';
import flowers from '#resources/Prefabs/Popup/FlowerEvent/FlowerEventMainView';
import halloween from '#resources/Prefabs/Popup/RezUride/RezUrideHalloweenView';
import thanksgiving from '#resources/Prefabs/Popup/RezUride/RezUrideThanksGivingView';
import tutorialWon from '#resources/Prefabs/RummyScene/Guide/GuideWinView';

it.each<[string, Prefab]>(Object.entries({ christmas, flowers, halloween, thanksgiving, tutorialWon }))(
  'the full-screen page "%s" blocks taps on everything behind it',
  (_name, page) => {
    const below = new Node({ width: screen.width, height: screen.height });
    const hear = vi.fn();
    below.on('touchend', hear);
    scenes.show(() => new Node({}, below, page()));
    // Positions of lobby buttons in places where the pages have no buttons.
    for (const [x, y] of [
      [-340, -290],
      [410, -290],
      [-540, 0],
    ] as const) {
      input.press(x, y);
      input.release(x, y);
    }
    expect(hear).not.toHaveBeenCalled();
  },
);
