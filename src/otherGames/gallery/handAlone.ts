import { RunWhenShown } from '../../../tools/gallery/RunWhenShown';
import { singleHandTable, pictures } from '../hand/layout';

export { pictures };

/** Gallery entry: deals a gin hand without an opponent. The player can then rearrange the cards. */
export default function handAlone() {
  const view = singleHandTable();
  view.node.addComponent(RunWhenShown).onShown = () => view.initCardController();
  return view.node;
}
