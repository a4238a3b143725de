import type { Component } from '../../engine/components/Component.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { TileLayout } from '../../engine/layout/layouts.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { besideMiddle } from '../screen/standInMiddle.ts';
import { pulse } from './arrowPulse.ts';

/** The arrow that stays hidden wherever the list stands. */
export const ArrowHideCode = { unHide: 0, up: 1, down: 2, left: 3, right: 4 } as const;

export interface ListArrowProps {
  arrowShow?: boolean;
  arrowHide?: (typeof ArrowHideCode)[keyof typeof ArrowHideCode];
  arrowScale?: number;
  /** Offset of the left and right arrows from the middle. */
  arrowLRV?: number;
  /** Distance of the left and right arrows from the edges; below 0 they stand beside the list. */
  arrowLRH?: number;
}

/** For rows whose cards reach from edge to edge: 22 px at each side of the list are left to its arrows. */
export const ARROWS_BESIDE = { arrowShow: true, arrowLRH: -33 };
/** So many of them show whole. */
const WHOLE_CARDS = 5;
/** The first card of a strip in which the one at this place is whole. */
export const firstFor = (place: number) => place - WHOLE_CARDS + 1;
/** On wide screens the arrows have room beside the page's column, and six cards show whole. */
const SIX_CARDS = 716;

type ArrowParts = Component & Pick<Skins.CommonListBaseSkin, 'upArrow' | 'downArrow' | 'leftArrow' | 'rightArrow' | 'scContent' | 'itemList'>;

const DOT = { name: 'arrowRedot', touchEnabled: false };
const DOT_SOURCE = 'zr_img_hd_png';
/** For the arrows up, down, left and right. Beside these two: a row's own dots lie above them, its numbers below. */
const DOT_PLACES = [
  { bottom: 0, horizontalCenter: 0 }, { bottom: 0, horizontalCenter: 0 },
  { top: 0, right: -10 }, { top: 0, left: -10 },
];
/** Arrows that stand beside the rows have room for it above them, and those outside of the list at the corner. */
const DOT_ABOVE = { top: -18, horizontalCenter: 0 };
const DOT_OUTSIDE = { top: -8, right: -6 };
/** No row shows through the arrows up and down. */
export const ARROW_HEIGHT = 22;
/** A row that misses no more than its edge above is drawn: the arrow lies on what it has left there. */
const EDGE = 12;
/** Of a cut row: less than this much, and than half of it, shows no title, and looks like a fault. */
const SLIVER = 48;
const AXIS_DOWN = 1;
const AXIS_ACROSS = 2;

/** It pulses alone: a red dot beside it stays clear. */
const pictureOf = (arrow: Group) => arrow.getChildAt(0)!;

/** The four arrows of a list: two are in use, and pulse while there is more that way. */
export class ListArrows {
  #isOutside = false;
  /** Of the list's upper edge so much isn't drawn. */
  #above = 0;

  constructor(
    private readonly list: ArrowParts, private readonly isDown: boolean, private readonly props: ListArrowProps,
  ) {
    const { arrowScale: scale = 1, arrowLRV: verticalCenter = 0, arrowLRH: edge = 0 } = props;
    for (const arrow of this.#all) Object.assign(arrow, { scaleX: scale, scaleY: scale, visible: false, taps: 'shot' });
    Object.assign(list.leftArrow, { verticalCenter, left: edge });
    Object.assign(list.rightArrow, { verticalCenter, right: edge });
    if (edge < 0) list.addComponent(WindowFit).fit = () => this.#fitCards(besideMiddle() > -edge);
  }

  /** Whether there is more before and after what the list shows. */
  show(before: boolean, after: boolean): void {
    const { arrowShow = true, arrowHide = ArrowHideCode.unHide } = this.props;
    const [first, second] = this.#pair;
    first.visible = arrowShow && before;
    second.visible = arrowShow && after;
    const hidden = this.#all[arrowHide - 1];
    if (hidden) hidden.visible = false;
    for (const arrow of this.#all) pulse(pictureOf(arrow), arrow.visible);
    this.#leaveRoom();
  }

  hide(): void {
    for (const arrow of this.#all) arrow.visible = false;
    this.#leaveRoom();
    this.rest();
  }

  /** The list moves: rows come out from below the arrows. */
  follow(): void {
    this.#cover(Math.min(this.#above, ARROW_HEIGHT), this.#heightOf(this.list.downArrow));
  }

  /** Nothing moves until the next look. */
  rest(): void {
    for (const arrow of this.#all) stopTweens(pictureOf(arrow));
  }

  setOff(offset: number, axis?: number): void {
    this.#isOutside = true;
    const along = this.isDown ? AXIS_DOWN : AXIS_ACROSS;
    const isAlong = axis === undefined || axis === along;
    const [first, second] = this.#pair;
    // along the list, or with the other axis to its side
    const isVertical = this.isDown === isAlong;
    const { width, height } = this.list;
    const reach = (isVertical ? height - Number(first.top ?? 0) : width - Number(first.left ?? 0)) / 2 + offset;
    const key = isVertical ? 'verticalCenter' : 'horizontalCenter';
    first[key] = isAlong ? -reach : reach;
    second[key] = reach;
  }

  showRed(index: number, on: boolean): void {
    const arrow = this.#all[index];
    if (!arrow) return;
    const dot = arrow.getChildByName(DOT.name);
    if (dot) dot.visible = on;
    else if (on) arrow.addChild(Object.assign(new UiImage(DOT_SOURCE), DOT, this.#dotPlace(index)));
  }

  #fitCards(isWide: boolean) {
    Object.assign(this.list, isWide ? { width: SIX_CARDS, horizontalCenter: 0 } : { width: '100%', horizontalCenter: undefined });
  }

  #dotPlace(index: number) {
    if (this.#isOutside && !this.isDown) return DOT_OUTSIDE;
    return (this.props.arrowLRH ?? 0) < 0 ? DOT_ABOVE : DOT_PLACES[index];
  }

  /** At rest, a row of which hardly anything would show isn't drawn, nor what stands out above it, such as a tag. */
  #leaveRoom() {
    const { scContent, itemList, upArrow, downArrow } = this.list;
    const { gap = 0, gapV = gap } = (itemList.layout ?? {}) as Partial<TileLayout>;
    const [above, below] = [this.#heightOf(upArrow), this.#heightOf(downArrow)];
    const rows = itemList.children.map(({ y, height }) => ({ top: y - itemList.scrollV, height }));
    const isSliver = ({ part, height }: { part: number; height: number }) => part < Math.min(SLIVER, height / 2);
    const cutAbove = (upArrow.visible ? rows : []).map(({ top, height }) => ({ top, left: top + height, height }))
      .filter(({ top, left }) => top < -EDGE && left > 0)
      .map(({ left, height }) => (isSliver({ part: left - above, height }) ? left : above));
    const leftBelow = (downArrow.visible ? rows : []).map(({ top, height }) => ({ part: scContent.height - below - top, height })).filter(isSliver);
    this.#cover(Math.max(0, ...cutAbove), below + Math.max(0, ...leftBelow.map(({ part }) => part + gapV)));
  }

  #cover(above: number, below: number) {
    this.#above = above;
    this.list.scContent.cover(above, below);
  }

  /** What an arrow takes of the list. */
  #heightOf(arrow: Group) {
    return arrow.visible && !this.#isOutside ? ARROW_HEIGHT : 0;
  }

  get #all() {
    const { upArrow, downArrow, leftArrow, rightArrow } = this.list;
    return [upArrow, downArrow, leftArrow, rightArrow] as const;
  }

  get #pair() {
    const { upArrow, downArrow, leftArrow, rightArrow } = this.list;
    return this.isDown ? [upArrow, downArrow] as const : [leftArrow, rightArrow] as const;
  }
}
