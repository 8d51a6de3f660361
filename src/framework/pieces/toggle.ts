import { make, type NodeProps } from '#engine/node';
import { Picture } from '#engine/picture';
import { Toggle, type ToggleHandler } from '#engine/toggle';
import { ButtonAudio, ButtonCursor } from '../widgets/buttons';
import { picture } from './picture';
import { text } from './text';

const KNOB_SIZE = 28;

/** Creates a switch that shows "ON" or "OFF". */
export function toggle(props: NodeProps, onToggle: ToggleHandler): Toggle {
  const background = make(Picture, { width: 70, height: 36, ...props });
  const knob = picture('', { width: KNOB_SIZE, height: KNOB_SIZE });
  const onLabel = text('ON', 'small', { x: -14, textColor: 'plain' });
  const offLabel = text('OFF', 'small', { x: 14 });
  background.node.add(knob, onLabel, offLabel);
  background.node.addComponent(ButtonAudio).uncheckAudio = true;
  background.node.addComponent(ButtonCursor).ignoreToggle = false;
  const newToggle = background.node.addComponent(Toggle);
  newToggle.onToggle = onToggle;
  newToggle.onStateChange = ({ isChecked }) => {
    const pictureName = `kit/toggle-${isChecked ? 'on' : 'off'}`;
    background.frame = pictureName;
    knob.frame = `${pictureName}-knob`;
    knob.node.x = isChecked ? 17 : -17;
    onLabel.node.active = isChecked;
    offLabel.node.active = !isChecked;
  };
  newToggle.onStateChange(newToggle);
  return newToggle;
}
