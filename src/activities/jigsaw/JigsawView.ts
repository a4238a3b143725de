/*
 * Draws the puzzle board: covers lie over a picture and are lifted away as pieces are found. The
 * observer methods redraw their parts from the view model, while the draw buttons only send
 * requests to it, so results come back through the record. Between open and close the page also
 * listens for drawn pieces and plays the effect of each new one. #isShown separates the first
 * filling from later changes, so that only those are animated.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { openView } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { JigsawBigNumItem } from './JigsawBigNumItem.ts';
import { jigsawEff } from './JigsawConst.ts';
import { JigsawSpeciAwardItem } from './JigsawSpeciAwardItem.ts';
import { JigsawVerNumItem } from './JigsawVerNumItem.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

const Text = { count: 8353, one: 8354, ten: 8355, renew: 8356, preview: 2151, over: 7093 } as const;
const TEN = 10;
const WIDTH = 720;
const COLUMNS = 3;
const PIECE = 150;
/** The knobs of a piece reach so far over its neighbours. */
const KNOB = 30;
/**
 * The order matters: the index of a picture decides its cell, and index + 1 is the number of the
 * piece in the record.
 */
const PIECES = [
  'hlpt_img_pt1_png', 'hlpt_img_pt2_png', 'hlpt_img_pt3_png', 'hlpt_img_pt4_png', 'hlpt_img_pt5_png', 'hlpt_img_pt6_png',
  'hlpt_img_pt7_png', 'hlpt_img_pt8_png', 'hlpt_img_pt9_png',
];
/** Beside its prizes it is so wide; above them as large as the height leaves, where that is more. */
const PICTURE = { beside: 518, widest: 688, around: 884, left: 16, gap: 8 };
/** What lies below the picture, on usual and on tall phones. */
const BELOW = { usual: 370, tall: 498 };
/**
 * The anchor is 150 / 2 + 30 = 105 from the picture's corner. Placed at the middle of a cell, a
 * cover begins 30 before that cell, and it grows and turns about the middle when lifted.
 */
const MIDDLE = { anchorOffsetX: PIECE / 2 + KNOB, anchorOffsetY: PIECE / 2 + KNOB };
/** A cover is lifted off. */
const LIFT = { to: { scaleX: 1.3, scaleY: 1.3, rotation: 9, alpha: 0 }, ms: 320 };
/**
 * Cells count from 0, row by row: index 5 is column 2 of row 1, at x 300 and y 150.
 */
const placeOf = (index: number) => ({ x: (index % COLUMNS) * PIECE, y: Math.floor(index / COLUMNS) * PIECE });

/** One item for each row, in their order. */
function fill<Item extends Component, Row>(group: Group, kind: new () => Item, rows: readonly Row[], show: (item: Item, row: Row) => void) {
  // slice copies the surplus first, so removing children does not disturb the loop.
  for (const extra of group.children.slice(rows.length)) extra.removeSelf();
  // Items are reused by position, which lets JigsawVerNumItem compare new data with what it showed
  // before.
  rows.forEach((row, index) => show((group.getChildAt(index) ?? group.addChild(new kind())) as Item, row));
}

export interface JigsawView extends Skins.JigsawViewSkin {}

/** The picture, and what lies under its pieces. */
@UIDef(['skins.JigsawViewSkin', 'skins.JigsawSpeciAwardItemSkin', 'skins.JigsawVerNumItemSkin', 'skins.JigsawBigNumItemSkin'])
export class JigsawView extends Fragment {
  readonly #model = JigsawViewModel.getInst();
  #covers: UiImage[] = [];
  /** What was known before the page opened turns up without any light. */
  #isShown = false;

  override onCreateView(): void {
    super.onCreateView();
    this.addComponent(WindowFit).fit = () => this.#fillHeight();
    this.#covers = PIECES.map((source, index) => {
      const { x, y } = placeOf(index);
      return this.grpPieces.addChild(Object.assign(new UiImage(source), MIDDLE, { x: x + PIECE / 2, y: y + PIECE / 2 }));
    });
    this.btnOne.onTap = () => this.#model.reqJigsaw(1);
    this.btnOne.addComponent(Reddot).listener = () => this.#model.jigsawRed;
    this.btnTen.onTap = () => this.#model.reqJigsaw(TEN);
    this.btnTen.addComponent(Reddot).listener = () => this.#model.hasTnejigsawPorp;
    this.btnReward.showLabel(i18n(Text.preview), false);
    this.btnReward.onclick = () => openView('JigsawRewardView');
    this.btnUpdate.showLabel(i18n(Text.renew));
    this.btnUpdate.onclick = () => this.#model.reqUpdate();
    // nobody draws for the picture that goes
    holdsUp(this.btnUpdate, this.btnOne, this.btnTen);
    this.btnUpdate.addComponent(Reddot).listener = () => this.#model.canReset;
  }

  override open(): void {
    // Cleared before super.open(), so that redraws set off by opening already find it false.
    this.#isShown = false;
    super.open();
    EventMgr.inst.on(GameEvent.JIGSAW, this.#onDrawn, this);
  }

  override close(): void {
    super.close();
    // A lift cut short leaves its cover half transparent; a redraw with #isShown false resets and
    // hides it.
    this.#covers.forEach(stopTweens);
    EventMgr.inst.remove(GameEvent.JIGSAW, this.#onDrawn, this);
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateData(): void {
    const { record, sumDiam, canReset, jigsawNum, isClose } = this.#model;
    if (!record) return;
    this.imgIcon.source = `${record.pic}_png`;
    // Cells from mp on get no cover. ps holds piece numbers from 1, so index 4 stays covered until
    // ps contains 5.
    this.#covers.forEach((cover, index) => this.#cover(cover, index < record.mp && !record.ps?.includes(index + 1)));
    this.imgDi.visible = !canReset;
    this.labRes.text = sumDiam;
    this.labCount.text = i18n(Text.count, jigsawNum);
    UIUtils.setBtnTouchEnable(this.btnUpdate, canReset && !isClose);
  }

  @observer protected drawButtons(): void {
    const { isClose } = this.#model;
    for (const [button, words] of [[this.btnOne, Text.one], [this.btnTen, Text.ten]] as const) {
      button.showWords(i18n(isClose ? Text.over : words));
      UIUtils.setGrayFilter(button, isClose);
    }
  }

  @observer protected updateCostView(): void {
    // costOf reads the record without checking for it, so this guard has to come first.
    if (!this.#model.record) return;
    this.btnOne.showPrice({ cost: this.#model.costOf(1), isHeld: true });
    this.btnTen.showPrice({ cost: this.#model.costOf(TEN), isHeld: true });
  }

  @observer protected updateSpeciAwardView(): void {
    const { jigsawSpecAwardData, jigsawVerAwardDatas, jigsawBigNumDatas, maxNum } = this.#model;
    fill(this.grpSpecList, JigsawSpeciAwardItem, jigsawSpecAwardData, (item, row) => item.setData(row));
    fill(this.grpVerItem, JigsawVerNumItem, jigsawVerAwardDatas, (item, row) => item.setData(row, this.#isShown));
    fill(this.grpBigNumItem, JigsawBigNumItem, jigsawBigNumDatas, (item, row) => item.setData(row, maxNum));
    // Set only after the filling: numbers known at opening appear without clips, those found later
    // get them.
    this.#isShown = true;
  }

  /**
   * A tap on a step claims its award in the state NOTGET and otherwise previews it. The handler
   * looks the awards up by index, so the bar must be given the steps in this same order.
   */
  @observer protected drawSteps(): void {
    const model = this.#model.getModel();
    const steps = model.jigsawCountDatas;
    this.barPro.showSteps(
      this.#model.jigsawNum, steps.map(({ value, imgIcon, receState }) => ({ at: value, icon: imgIcon, state: receState })),
      ({ at, state }, index) => (
        state === RewardState.NOTGET ? model.reqReceCountAward(at) : CommonUtils.showCommonAwardPreview(steps[index].awardArr)
      ),
    );
  }

  /**
   * Fits the picture to the height. With 1560 left below the top inset, room is min(688, 1560 -
   * 884) = 676, so the tall state applies and the picture stands at x 22. With 1280 it is 396,
   * less than 518, and the usual size stays.
   */
  #fillHeight() {
    const room = Math.min(PICTURE.widest, App.StageUtils.getHeight() - App.StageUtils.above - PICTURE.around);
    const isTall = room > PICTURE.beside;
    const state = isTall ? 'tall' : 'usual';
    const size = isTall ? room : PICTURE.beside;
    this.skinState = state;
    Object.assign(this.grpPicture, { x: isTall ? (WIDTH - size) / 2 : PICTURE.left, width: size, height: size });
    const scale = size / this.grpPainted.width;
    Object.assign(this.grpPainted, { scaleX: scale, scaleY: scale });
    // The numbers end just above the picture: 370 + 518 + 8 = 896 from the bottom in the usual
    // state.
    this.panNumbers.bottom = BELOW[state] + size + PICTURE.gap;
    this.grpSpecList.layout = isTall ? new HorizontalLayout({ gap: 6 }) : new VerticalLayout({ gap: 6 });
    this.grpVerItem.layout = isTall ? new HorizontalLayout({ gap: 6 }) : new TileLayout({ columns: 2, gapH: 6, gapV: 6 });
  }

  /**
   * A cover is lifted only if it was visible and the first filling is over; otherwise it is shown
   * or hidden at once.
   */
  #cover(cover: UiImage, isCovered: boolean) {
    const isLifted = !isCovered && cover.visible && this.#isShown;
    // The lift is already running. Any other change of the record redraws the covers too, and
    // would start the motion over.
    if (isLifted && cover.alpha < 1) return;
    stopTweens(cover);
    Object.assign(cover, { scaleX: 1, scaleY: 1, rotation: 0, alpha: 1, visible: isCovered || isLifted });
    if (!isLifted) return;
    // Adding the cover again puts it last among its siblings, so it rises over its neighbours.
    cover.parent?.addChild(cover);
    // Once visible is false, the next redraw no longer counts this cover as one to lift.
    tween(cover).to(LIFT.to, LIFT.ms, ease.quadOut).set({ visible: false });
  }

  #onDrawn({ data: { indexArr } }: { data: { indexArr: readonly number[] } }) {
    const { hadPlayJigsawEff, setPs } = this.#model;
    // One draw may name a piece several times. With [3, 3, 7] and 3 already played, only the
    // effect of 7 starts.
    for (const piece of new Set(indexArr)) {
      const effect = jigsawEff[piece];
      if (!effect || hadPlayJigsawEff.has(piece)) continue;
      const { clip, scaleX, scaleY } = effect;
      // Pieces count from 1, cells from 0: piece 7 has index 6 and its effect stands at x 75, y
      // 375.
      const { x, y } = placeOf(piece - 1);
      Object.assign(this.grpEffects.addChild(MCComponent.obtain(clip).movieClip), { x: x + PIECE / 2, y: y + PIECE / 2, scaleX, scaleY });
    }
    // Recorded after the loop; done before it, each piece would pass for played and no effect
    // would start.
    setPs(indexArr);
  }
}
