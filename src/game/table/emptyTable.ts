import { Command } from '#data/Command';
import { Component } from '#engine/component';
import { make, type Node, type NodeProps } from '#engine/node';
import type { Picture } from '#engine/picture';
import { screen } from '#engine/screen';
import { backdropScale, picture } from '#framework/pieces/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

const HEIGHT = 710;

/** A table in its room, with nothing on it. */
export class EmptyTable extends Component {
  static override readonly className: string = 'EmptyTable';
  room!: Picture;
  table!: Picture;

  /** The name of the table's picture. Its room is named alike. */
  set scene(name: string) {
    this.table.frame = name;
    this.room.frame = name.replace('table', 'room');
  }
}

/** The upper edge of its rail. */
export const tableTop = () => 142 + screen.height / 4;

/** Its lower end lies outside the screen, also on the tallest. */
export function emptyTable(props?: NodeProps): EmptyTable {
  const top = tableTop();
  const height = Math.max(HEIGHT, top + screen.height / 2);
  const made = make(EmptyTable, props);
  made.room = picture('', { scale: backdropScale() });
  made.table = picture('', { y: top - height / 2, height });
  made.node.add(made.room, made.table);
  return made;
}

/** Wears what the player has chosen, once its pictures are there. */
class OwnTable extends BaseComponent {
  static override readonly className: string = 'OwnTable';
  empty!: EmptyTable;

  override initComplete() {
    this.gameCore.uiMng.addListener(Command.UI_CMD_CURRENT_TABLE_BG_LOADED, this, this.setTableBg);
    this.setTableBg();
  }

  /** The lessons show the table that everybody knows. */
  setTableBg() {
    const own = this.gameCore.gameMng.tableBgSpriteFrame;
    if (own && !ITarvel.isGuideMode()) this.empty.scene = own;
  }
}

/** The player's own table. */
export function ownTable(props?: NodeProps): Node {
  const empty = emptyTable(props);
  empty.scene = 'Backgrounds/table';
  Object.assign(empty.node.addComponent(OwnTable), { empty });
  return empty.node;
}
