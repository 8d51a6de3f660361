import { make, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import { Toggle } from '#engine/toggle';
import { picture } from './picture';
import { text } from './text';

const HEIGHT = 44;
const GAP = 4;

/** Names side by side, of which one is chosen: at first the first. `onChoose` hears its place from 0 on. */
export function tabs(
  names: readonly string[],
  { width, ...place }: NodeProps & { width: number },
  onChoose: (index: number) => void,
): Picture {
  const tabWidth = (width - 2 * GAP) / names.length;
  const group: Toggle[] = [];
  names.forEach((name, index) => {
    const x = (index - (names.length - 1) / 2) * tabWidth;
    const face = make(Picture, { x, width: tabWidth, height: HEIGHT - 2 * GAP });
    const label = text(name, 'label');
    face.node.add(label);
    const tab = face.node.addComponent(Toggle);
    tab.group = group;
    tab.onState = ({ isChecked }) => {
      face.frame = isChecked ? 'kit/tab' : '';
      label.node.opacity = isChecked ? 255 : 170;
    };
    tab.onState(tab);
    tab.onToggle = () => onChoose(index);
    group.push(tab);
  });
  group[0]!.isChecked = true;
  return picture('kit/tabs', { ...place, width, height: HEIGHT }, ...group);
}
