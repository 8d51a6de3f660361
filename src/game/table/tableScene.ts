import { Command } from '#data/Command';
import { Component } from '#engine/component';
import { make, type Node, type NodeProps } from '#engine/node';
import type { Picture } from '#engine/picture';
import { screen } from '#engine/screen';
import { getBackdropScale, picture } from '#framework/pieces/picture';
import { BaseComponent } from '#framework/ui/RootComponent';
import { ITarvel } from '#network/ITarvel';

const MIN_HEIGHT = 710;

/** A table in its room, without cards or players. */
export class EmptyTable extends Component {
  static override readonly className: string = 'EmptyTable';
  room!: Picture;
  table!: Picture;

  /** Name of the table picture. The name of the room picture differs only in the word "room". */
  set pictureName(name: string) {
    this.table.frame = name;
    this.room.frame = name.replace('table', 'room');
  }
}

/** Returns the y position of the table's top edge. */
export const getTableTopY = () => 142 + screen.height / 4;

/** Creates an empty table that reaches the bottom of the screen, even on the tallest screens. */
export function emptyTable(props?: NodeProps): EmptyTable {
  const topY = getTableTopY();
  return createEmptyTable(props, { y: topY, height: Math.max(MIN_HEIGHT, topY + screen.height / 2) });
}

function createEmptyTable(
  props: NodeProps | undefined,
  tableProps: { y: number; width?: number; height: number },
) {
  const tableView = make(EmptyTable, props);
  tableView.room = picture('', { scale: getBackdropScale() });
  tableView.table = picture('', { anchorY: 1, ...tableProps });
  tableView.node.add(tableView.room, tableView.table);
  return tableView;
}

/** Shows the table scene that the player has chosen, as soon as its pictures are loaded. */
class OwnTable extends BaseComponent {
  static override readonly className: string = 'OwnTable';
  tableView!: EmptyTable;

  override initComplete() {
    this.gameCore.uiMng.addListener(Command.UI_CMD_CURRENT_TABLE_BG_LOADED, this, this.setTableBg);
    this.setTableBg();
  }

  /** The tutorial always shows the default table. */
  setTableBg() {
    const pictureName = this.gameCore.gameMng.tableBgSpriteFrame;
    if (pictureName && !ITarvel.isGuideMode()) this.tableView.pictureName = pictureName;
  }
}

/** Creates a table with the scene that the player has chosen. */
export const tableWithChosenDesign = (props?: NodeProps): Node => showChosenDesign(emptyTable(props));

function showChosenDesign(tableView: EmptyTable): Node {
  tableView.pictureName = 'Backgrounds/table';
  tableView.node.addComponent(OwnTable).tableView = tableView;
  return tableView.node;
}

const PICTURE_WIDTH = 1136;
/** The table's wooden frame in its picture: outer width, thickness, and distance from the top edge. */
const WOODEN_FRAME = { width: 1120, thickness: 26, top: 20 };
/** Space above the table's wooden frame. */
const TOP_MARGIN = 8;
/** Free space on each side of the buttons in a column. A notch in the screen may cover this space. */
const BUTTON_MARGIN = 20;

/**
 * Returns the position and size of the table during a game. The table fills the height of the screen and leaves a
 * column for buttons on each side.
 */
export function getGameTableLayout(columnWidth: number) {
  const usableWidth = screen.width - 2 * Math.max(screen.notch - BUTTON_MARGIN, 0);
  const width = Math.min(WOODEN_FRAME.width, usableWidth - 2 * columnWidth);
  const scale = width / WOODEN_FRAME.width;
  const frameTop = screen.height / 2 - TOP_MARGIN;
  return {
    width: (PICTURE_WIDTH / WOODEN_FRAME.width) * width,
    /** Top edge of the picture. The wooden frame begins slightly below it. */
    y: frameTop + WOODEN_FRAME.top * scale,
    /** Distance from the middle of the table to the inner edge of its wooden frame. */
    innerEdgeX: width / 2 - WOODEN_FRAME.thickness * scale,
    /** Distance from the middle of the screen to the middle of each column. */
    columnX: (width / 2 + usableWidth / 2) / 2,
  };
}

/** Creates the table for a game, with the scene that the player has chosen. */
export function gameTable(columnWidth: number): Node {
  const { width, y } = getGameTableLayout(columnWidth);
  return showChosenDesign(createEmptyTable({}, { width, y, height: y + screen.height / 2 + 4 }));
}
