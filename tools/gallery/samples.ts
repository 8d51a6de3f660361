import type { Component, ComponentClass } from '#engine/component';
import type { Node } from '#engine/node';
import { Alert } from '#framework/ui/Alert';

/** Fills the view of a prefab as whoever opens it in the game would. */
function sample<V extends Component>(View: ComponentClass<V>, fill: (view: V) => void) {
  return (node: Node) => fill(node.getComponent(View)!);
}

/** Prefabs without a sample show as they are built. */
export const samples: Record<string, (node: Node) => void> = {
  'Prefabs/Popup/Alert/Alert': sample(Alert, (alert) =>
    alert.updateUI('Do you want to leave the table?', 'Leave?', 2, null, null, 'Leave', 'Stay'),
  ),
};
