import { Component } from '../../../engine/components/Component.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';

const LOOKS = {
  plain: 'ev_cell_plain_png', start: 'ev_cell_start_png', event: 'ev_cell_event_png', prize: 'ev_cell_prize_png', passed: 'ev_cell_passed_png',
};
export type BoardCellLook = keyof typeof LOOKS;

/** What stands on a cell, by its look. */
const THING = { plain: { size: 54, y: 18 }, prize: { size: 84, y: 12 } };

export interface BoardCell extends Skins.BoardCellSkin {}

/**
 * A cell of a board seen from above, 134 × 67 on its upper side. Boards add the cells at the back first, so that
 * nearer ones cover their edges.
 */
export class BoardCell extends Component {
  constructor() {
    super();
    this.skinName = 'skins.BoardCellSkin';
  }

  /** `thing` is the picture of what can be won there. */
  show(look: BoardCellLook, thing = ''): void {
    this.imgGround.source = LOOKS[look];
    const { size, y } = look === 'prize' ? THING.prize : THING.plain;
    Object.assign(this.imgThing, { source: thing, visible: thing !== '' && look !== 'passed', width: size, height: size, verticalCenter: y - this.height / 2 });
    this.labEvent.visible = look === 'event' && thing === '';
  }

  /** Within reach of the next throw, or under the player's piece. */
  set isMarked(value: boolean) {
    this.imgRing.visible = value;
  }
}

registerSkinClass('BoardCell', BoardCell);
