import type { Button } from '#engine/button';
import { make, type NodeProps } from '#engine/node';
import { Skeleton } from '#engine/skeleton/skeleton';
import { moving } from '#framework/pieces/moving';
import { picture } from '#framework/pieces/picture';
import { text } from '#framework/pieces/text';
import { PennybankButton } from '#store/piggyBank/PennybankButton';

/** Where the large pig stands: it breaks in the same place. */
export const PIG = { y: -22, scale: 1.3 };

/** The small pig with what is in it, as it stands on its button in lobby and table. */
export function smallPig(mainBtn: Button, props: NodeProps): PennybankButton {
  const view = make(PennybankButton, props);
  view.mainBtn = mainBtn;
  view.spine2 = make(Skeleton, { active: false });
  view.spine2.path = 'piggy-small';
  const amount = { ink: 'amount', isCounter: true } as const;
  view.node.add(
    (view.spine = moving('piggy-small', 'zhu_small_daiji')),
    view.spine2,
    picture('kit/counter', { y: -2, width: 78, height: 30 }, (view.chipsLabel = text('', 'name', amount))),
  );
  return view;
}
