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
  const on = text('ON', 'small', { x: -14, ink: 'plain' });
  const off = text('OFF', 'small', { x: 14 });
  background.node.add(knob, on, off);
  background.node.addComponent(ButtonAudio).uncheckAudio = true;
  background.node.addComponent(ButtonCursor).ignoreToggle = false;
  const newToggle = background.node.addComponent(Toggle);
  newToggle.onToggle = onToggle;
  newToggle.onStateChange = ({ isChecked }) => {
    const look = `kit/toggle-${isChecked ? 'on' : 'off'}`;
    background.frame = look;
    knob.frame = `${look}-knob`;
    knob.node.x = isChecked ? 17 : -17;
    on.node.active = isChecked;
    off.node.active = !isChecked;
  };
  newToggle.onStateChange(newToggle);
  return newToggle;
}
