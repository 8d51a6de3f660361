import { onTestFinished } from 'vitest';
import { scenes } from '#engine/scenes';
import { screen } from '#engine/screen';

/** Resizes the window and adapts the open scene. After the test, the window returns to its normal size. */
export function resizeWindow(width: number, height: number) {
  onTestFinished(() => screen.fitWindow(1136, 640));
  screen.fitWindow(width, height);
  scenes.adaptToWindow();
}
