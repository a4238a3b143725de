import { TileLayout } from '../../engine/layout/layouts.ts';
import type { List } from '../../engine/components/List.ts';
import type { Scroller } from '../../engine/scrolling/Scroller.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';

/** How the rows come in when new data arrives. */
export interface ListEntryProps {
  isShowExtend?: boolean;
  /** How many times it plays until the list leaves the stage. */
  extendCount?: number;
  /** 1 slides down, 2 to the right, 3 down with the tiles of a row at a time. */
  extendTileDist?: number;
  /** Milliseconds of the slide, and of each row's fade. */
  extendMoveSpeed?: number;
  extendShowSpeed?: number;
  /** Where the slide begins. */
  extendLeftOrTop?: number;
}

const DEFAULTS = {
  isShowExtend: false, extendCount: 1, extendTileDist: 1, extendMoveSpeed: 250, extendShowSpeed: 25, extendLeftOrTop: -20,
};
const ROW_MS = 50;
const COLUMN_MS = 100;
const TILE_ROW_MS = 100;

/** The entry animation of a list. */
export class ListEntry {
  readonly #props: Required<ListEntryProps>;
  #played = 0;

  constructor(private readonly scroller: Scroller, private readonly list: List, props: ListEntryProps) {
    this.#props = { ...DEFAULTS, ...props };
  }

  get isDue(): boolean {
    return this.#props.isShowExtend && this.#played < this.#props.extendCount;
  }

  /** Without rows the scroller stays as it is, until there are some. */
  play(): void {
    const { scroller, list } = this;
    const { extendTileDist, extendShowSpeed } = this.#props;
    list.layoutNow();
    const rows = list.children;
    if (!rows.length) return;
    this.#played++;
    stopTweens(scroller);
    scroller.visible = true;
    const delays: Record<number, (i: number) => number> = {
      1: (i) => ROW_MS * i,
      2: (i) => COLUMN_MS * i,
      3: (i) => TILE_ROW_MS * Math.floor(i / this.#columns),
    };
    const delay = delays[extendTileDist];
    if (!delay) return;
    if (extendTileDist === 2) this.#slide('left', 'horizontalCenter');
    else this.#slide('top', 'verticalCenter');
    rows.forEach((row, i) => {
      stopTweens(row);
      row.alpha = 0;
      tween(row).wait(delay(i)).to({ alpha: 1 }, extendShowSpeed);
    });
  }

  reset(): void {
    this.#played = 0;
    for (const row of this.list.children) {
      stopTweens(row);
      row.alpha = 1;
    }
  }

  get #columns() {
    const { layout, width } = this.list;
    if (!(layout instanceof TileLayout)) return 1;
    return layout.columns || Math.max(1, Math.floor((width + layout.gapH) / (layout.typicalWidth + layout.gapH)));
  }

  #slide(edge: 'left' | 'top', centre: 'horizontalCenter' | 'verticalCenter') {
    const { scroller } = this;
    const { extendLeftOrTop, extendMoveSpeed } = this.#props;
    Object.assign(scroller, { [centre]: undefined, [edge]: extendLeftOrTop });
    tween(scroller).to({ [edge]: 0 }, extendMoveSpeed).call(() => {
      Object.assign(scroller, { [centre]: 0, [edge]: undefined });
    });
  }
}
