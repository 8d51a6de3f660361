import { RunWhenShown } from '../../../tools/gallery/RunWhenShown';
import { singleHandTable, pictures } from '../hand/layout';

export { pictures };

/** Gallery entry: deals a hand of gin without an opponent. The cards can then be moved in their row. */
export default function hand() {
  const view = singleHandTable();
  view.node.addComponent(RunWhenShown).onShown = () => view.initCardController();
  return view.node;
}
