import { Component } from '#engine/component';
import { input, type KeyPress } from '#engine/input';
import type { Node } from '#engine/node';
import { make, type NodeProps } from '#engine/node';
import { screen } from '#engine/screen';
import { button } from '#framework/pieces/buttons';
import { picture } from '#framework/pieces/picture';

const SHOW_KEYS = ['F1', 'ContextMenu'];
const ROW_HEIGHT = 46;
const COLUMN_WIDTH = 214;
const MARGIN = 12;

/** A panel with developer buttons. F1 shows it, and Escape hides it. */
export abstract class TestPanel extends Component {
  static override readonly className: string = 'TestPanel';

  pnlCtrl!: Node;
  protected abstract readonly tests: Readonly<Record<string, () => void>>;

  override onLoad() {
    const testNames = Object.keys(this.tests);
    const columnCount = Math.ceil((testNames.length * ROW_HEIGHT + 2 * MARGIN) / screen.height);
    const rowCount = Math.ceil(testNames.length / columnCount);
    const height = rowCount * ROW_HEIGHT + MARGIN;
    const buttons = testNames.map((name, index) =>
      button(
        'violet',
        name,
        {
          size: 'small',
          width: COLUMN_WIDTH - 2 * MARGIN,
          x: (Math.floor(index / rowCount) - (columnCount - 1) / 2) * COLUMN_WIDTH,
          y: (height - MARGIN - ROW_HEIGHT) / 2 - (index % rowCount) * ROW_HEIGHT,
        },
        () => this.tests[name]!(),
      ),
    );
    const props = {
      x: (columnCount * COLUMN_WIDTH - screen.width) / 2 + MARGIN,
      width: columnCount * COLUMN_WIDTH,
      height,
    };
    this.pnlCtrl = picture('kit/panel', props, ...buttons).node;
    this.pnlCtrl.active = false;
    this.node.add(this.pnlCtrl);
    input.on('keydown', this.onKeyDown, this);
  }

  override onDestroy() {
    input.off('keydown', this.onKeyDown, this);
  }

  onKeyDown(press: KeyPress) {
    if (SHOW_KEYS.includes(press.key)) this.pnlCtrl.active = true;
    else if (press.isBackKey && this.pnlCtrl.active) {
      this.pnlCtrl.active = false;
      press.isHandled = true;
    }
  }
}

const TOP_Z_ORDER = 30_000;

export const testPanel = <P extends TestPanel>(Panel: new () => P, props?: NodeProps): P =>
  make(Panel, { zOrder: TOP_Z_ORDER, ...props });
