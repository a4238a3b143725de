import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { i18n } from '../../core/i18n.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { UIUtils } from '../UIUtils.ts';
import type { RowOrder } from '../lists/CommonListBase.ts';
import { type CostButton, isMoney, type Price } from '../widgets/CostButton.ts';

export interface CommRowData {
  /** Where several have the same title. */
  id?: string;
  title: string;
  /** The second line, or beside the bar: "3/5" unless given. */
  text?: string;
  /** Or that line with colours of its own. */
  flow?: TextFlow;
  progress?: [value: number, maximum: number];
  awards?: readonly AwardEntry[];
  /** What an exchange takes: an arrow leads from it to the awards. */
  cost?: AwardEntry;
  /** A `RewardState`. */
  state: number;
  /** What must be reached first: locks the row. */
  condition?: string;
  /** On the button, unless it shows a price. */
  label?: string;
  /** Not reached, and no place leads there: the button is grey and says so, or why in these words, and a tap tells more. */
  isEarly?: boolean | string;
  /** The label says that it has been done. */
  isDone?: boolean;
  /** Red when the player hasn't got as much. */
  price?: Price;
  tag?: string;
  onTap?(): unknown;
}

const BAR = { ready: 'com_bar_green_png', plain: 'com_bar_amber_png' };
const NOT_REACHED = 1630;
const LOCK = 'com_img_lock_png';
const COLOUR = { ready: 0x9be27a, plain: 0xc3b9a5 };
/** More awards are smaller, and leave the bar less room. */
const ROOM = [{ most: 2, size: 76, bar: 196 }, { most: 3, size: 68, bar: 160 }, { most: Infinity, size: 58, bar: 130 }];
const GAP = 8;
/** With its gap. */
const ARROW = 34;
/** Distance of a title from the middle, so that the line below it has room. */
const TITLE_RAISED = -20;
/** The awards end before the button; where there is nothing to do or to reach, at the row's edge. */
const EDGE = { button: 14, beside: 192, plain: 20 };

export interface CommRow extends Skins.CommRowSkin {}

/** A row of tasks, gifts or exchanges, in all its states. */
export class CommRow extends ListRow<CommRowData | undefined> {
  static readonly inOrder: RowOrder | undefined = inOrder;
  /** How much larger the awards are than usual. */
  protected readonly grown: number = 1;

  constructor() {
    super();
    this.skinName = 'skins.CommRowSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { title, progress, awards = [], cost, state, condition, tag } = data;
    const isFull = progress !== undefined && progress[0] >= progress[1];
    // more than was asked for is as much
    const reached = progress && Math.min(...progress);
    this.labTitle.text = title;
    const text = data.text ?? (progress && `${reached}/${progress[1]}`);
    Object.assign(this.labText, { text, textColor: isFull ? COLOUR.ready : COLOUR.plain, inLayout: Boolean(text || data.flow) });
    if (data.flow) this.labText.textFlow = data.flow;
    this.bar.visible = this.bar.inLayout = progress !== undefined;
    this.bar.fullImg = isFull ? BAR.ready : BAR.plain;
    if (progress) this.bar.setProgressValue(reached!, progress[1]);
    this.grpTag.visible = Boolean(tag);
    this.labTag.text = tag;
    const isAlone = !text && !data.flow && !progress && !tag;
    this.grpTitle.verticalCenter = isAlone ? 0 : TITLE_RAISED;
    const count = awards.length + (cost ? 1 : 0);
    const { size: usual, bar } = ROOM.find(({ most }) => count <= most)!;
    const size = Math.round(usual * this.grown);
    this.bar.width = bar;
    this.awards.size = size;
    this.awards.showAwards(awards, cost);
    this.panel.showState(state, condition);
    drawRowButton(this.btn, data);
    const isPlain = state === RewardState.NOTATTAIN && !progress && !condition && !this.btn.visible;
    const width = count * (size + GAP) + (cost ? ARROW : 0);
    // who claims down the column neither pays with money nor is led away: that lies on the other side of the awards
    const isAside = this.btn.visible && (isMoney(data.price) || leadsAway(data));
    this.awards.right = isAside ? Math.max(EDGE.plain, (EDGE.beside - width) / 2) : isPlain ? EDGE.plain : EDGE.beside;
    this.btn.right = isAside ? Math.max(EDGE.beside, EDGE.plain + width) : EDGE.button;
    // what is written ends before the awards and the button
    const room = this.panel.width - this.grpTitle.x - (isAside ? this.btn.right + this.btn.width + GAP : this.awards.right + width);
    this.labTitle.maxWidth = room;
    this.labText.maxWidth = room - (progress ? bar + GAP : 0);
  }
}

/** Where a list has few rows and much room. */
export class TallRow extends CommRow {
  protected override readonly grown = 1.2;

  constructor(height = 152) {
    super();
    this.height = height;
  }
}

/** Nothing can be claimed yet, and the button doesn't only say so. */
const leadsAway = ({ state, price, cost, isEarly }: CommRowData) => state === RewardState.NOTATTAIN && !price && !cost && !isEarly;

/** The one button of a row or cell: what it costs or leads to, as long as there is something to do. */
export function drawRowButton(btn: CostButton, { state, condition, label = '', isEarly = false, isDone = false, cost, price, onTap }: CommRowData): void {
  const isGone = state === RewardState.HASGET || state === RewardState.NOGOODS;
  btn.visible = !isGone && !condition && (label !== '' || price !== undefined);
  if (isDone) btn.showDone(label);
  else if (price) btn.showPrice(price);
  else {
    const text = isEarly === true ? i18n(NOT_REACHED) : isEarly || label;
    btn.showLabel(text, state === RewardState.NOTGET, state === RewardState.NOTOURS ? LOCK : undefined);
  }
  UIUtils.setGrayFilter(btn, Boolean(isEarly));
  btn.onclick = () => onTap?.();
  btn.taps = state === RewardState.NOTGET && !cost && (!price || price === 'free') ? 'claim' : 'once';
}

registerSkinClass('CommRow', CommRow);
