/*
 * Draws the board and plays the throws on it. A tap goes to the view model, which sets isPlaying
 * and sends the request; the result comes back as a RICHSTAR_PLAY event, upon which the die falls
 * and the piece walks, or ten throws are summed up at once. Meanwhile the record is already ahead,
 * so the board and the dice counts hold back until #rest clears isPlaying and notify has them
 * drawn again. The event listener, the timer and the animations belong to the time between open
 * and close.
 */
import { observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { standsIn } from '../../engine/display/taps.ts';
import { observer } from '../../engine/state.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import '../framework/WalkingCommander.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { RichStarGridItem } from './RichStarGridItem.ts';
import { RichStarUtils } from './RichStarUtils.ts';
import { RichStarViewModel, type StarPlay, Throw } from './RichStarViewModel.ts';

const Text = {
  normal: 3705, power: 3706, words: 3707, skip: 7108, ten: 3741, sure: 4, heldOf: 745, rank: 3721, unranked: 1523, value: 3720, step: 3724, noThrows: 3722,
} as const;
const COLOUR = { gold: '#FFB720', has: '#E3D7BB', none: ColorUtils.hex2htm(ColorUtils._cc.lack) };
const { gridPosList, GRIDMAXNUM, GRIDSHINE } = RichStarUtils;
/** Where a piece stands on its cell. */
const FOOT = { x: 67, y: 36 };
/**
 * Used when the record names no cell of the ring.
 */
const START = { x: 353, y: 753 };
/** The number is read before the piece begins to walk. */
const READ_MS = 200;
const TAPS_APART = 200;
/** Whoever skips the die's flight doesn't wait for the piece, either. */
const QUICK_STEP_MS = 80;
const FACES = [1, 2, 3, 4, 5, 6];
const FACE = { width: 104, height: 112 };
/** A die shows three of its sides: the number below says which counts. */
const STEPS = { horizontalCenter: 0, y: 114, size: 26, bold: true, textColor: 0xffdc94 };
const FACE_STEP = 108;
const MARK_X = 14;

const footOn = ({ x, y }: { x: number; y: number }) => ({ x: x + FOOT.x, y: y + FOOT.y });

export interface RichStarView extends Skins.RichStarViewSkin {}

/** The commander walks round the board, as far as the die says. */
@UIDef(['skins.RichStarViewSkin', 'skins.RichStarGridItemSkin'])
export class RichStarView extends Fragment {
  /**
   * The face picked for a power throw, 1 to 6; 0 means none, which hides the mark and disables the
   * confirm button.
   */
  @observable private accessor chooseId = 0;
  readonly #model = RichStarViewModel.getInst();
  /**
   * Kept in ring order, so that an index here matches the one in gridPosList; only the display
   * list is sorted by depth.
   */
  readonly #cells = gridPosList.map((place) => Object.assign(new RichStarGridItem(), place));
  /** Dice that the buttons tell of. */
  readonly #counts = new Map<number, number>();
  /** The place of the piece in the ring, from 1 on; 0: the start. */
  #at = 0;

  override onCreateView(): void {
    super.onCreateView();
    this.startImg.show('start');
    // those at the back first: nearer ones cover their edges
    for (const cell of this.#cells.toSorted((a, b) => a.y - b.y)) this.mapGrp.addChildAt(cell, this.mapGrp.getChildIndex(this.startImg));
    this.page.words = i18n(Text.words);
    this.page.arrange();
    this.page.showDiscs([{ look: 'rank', onTap: () => openView('RichStarRewardMainView') }]);
    this.selectGrp.updateName(i18n(Text.skip));
    this.selectGrp.addComponent(Click).trigger = this.#model.skip;
    this.tenSelectGrp.updateName(i18n(Text.ten));
    this.tenSelectGrp.addComponent(Click).trigger = this.#model.chooseNormalTenNum;
    this.normalBtn.onclick = () => this.onThrow(Throw.normal);
    this.powerFulBtn.onclick = () => this.onThrow(Throw.power);
    takeTurns(this.normalBtn, this.powerFulBtn);
    this.addBtn.addComponent(Click).trigger = () => (this.#model.canExChangeCount
      ? openView('RichStarExchangeView', {}) : ToastUtils.showTipsDownToUp(i18n(Text.noThrows)));
    for (const face of FACES) {
      const button = this.grpFaces.addChild(new Group());
      button.addChild(Object.assign(new UiImage(`ev_die_${face}_png`), FACE));
      button.addChild(Object.assign(new Label(), STEPS, { text: String(face) }));
      button.addComponent(Click).trigger = () => this.#choose(face);
    }
    this.chooseBtn.showLabel(i18n(Text.sure));
    // 0 is falsy, so no request goes out without a face.
    this.chooseBtn.onclick = () => this.chooseId && this.#model.throwPowerFul(this.chooseId);
    this.chooseMask.addComponent(Click).trigger = () => this.#closeChooser();
  }

  override open(): void {
    super.open();
    // A page closed halfway through a throw can leave this set, since #play and #walk then give up
    // before #rest. onThrow would go on refusing taps.
    this.#model.isPlaying = false;
    this.stepGrp.visible = false;
    this.#closeChooser();
    this.player.dress();
    EventMgr.inst.on(GameEvent.RICHSTAR_PLAY, this.#onPlay, this);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.RICHSTAR_PLAY, this.#onPlay, this);
    // Drops the pending READ_MS timer, which would otherwise start a walk on a closed page.
    App.TimerMgr.removeAll(this);
    this.die.skip();
    this.player.skip();
    this.#closeChooser();
  }

  /**
   * A normal throw goes straight to the model, which deals with missing dice and the ten-throw
   * setting. A power throw merely opens the chooser here, once its cost is covered; the request
   * follows from chooseBtn.
   */
  @UIUtils.limiter(TAPS_APART)
  onThrow(kind: number): unknown {
    if (this.#model.isPlaying || this.#model.isOver()) return undefined;
    if (kind === Throw.normal) return this.#model.throwNormal();
    const { k, v } = this.#model.getCostByType(Throw.power);
    if (!ItemUtils.isEnough(k, v)) return ItemUtils.showDetail(k);
    this.chooseGrp.visible = true;
    return undefined;
  }

  // --- what the page shows ---

  @observer protected drawChoice(): void {
    this.chooseImg.visible = this.chooseId > 0;
    // Face 3 puts the mark at 14 + 2 * 108 = 230.
    this.chooseImg.x = MARK_X + (this.chooseId - 1) * FACE_STEP;
    UIUtils.setBtnTouchEnable(this.chooseBtn, this.chooseId > 0);
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected drawCosts(): void {
    const { settings, normalMaxNum } = this.#model;
    // getCostByType reads the settings without a check, so it can't be called before they are
    // there.
    if (!settings) return;
    const power = this.#told(this.#model.getCostByType(Throw.power).k);
    this.powerFulBtn.showLabel(`${i18n(Text.power)} ×${BigNumUtils.format(power)}`, false);
    this.normalBtn.showLabel(i18n(Text.normal));
    for (const button of [this.normalBtn, this.powerFulBtn]) UIUtils.setGrayFilter(button, this.#model.isClose || this.#model.isPlaying);
    this.imgDice.source = ItemConfig.getData(settings.ni.k)?.icon;
    const count = this.#told(settings.ni.k);
    this.normalNumTxt.textFlow = tr1(Text.heldOf, Number(count) > 0 ? COLOUR.has : COLOUR.none, BigNumUtils.format(count), normalMaxNum);
  }

  /** What a throw has won counts once the piece has arrived; what it costs, at once. */
  #told(item: number) {
    const held = Number(user.bag.getCount(item));
    // While a throw plays, the count may fall but not rise. From 5 dice a throw leaves 4, shown at
    // once; if it wins 3, the bag holds 7, but 4 stays on show until isPlaying is cleared.
    const told = this.#model.isPlaying ? Math.min(held, this.#counts.get(item) ?? held) : held;
    this.#counts.set(item, told);
    return told;
  }

  @observer protected drawRefill(): void {
    const { fncd } = this.#model.getModel();
    this.refreshTimeTxt.text = fncd > 0 ? DateUtils.formatByType(fncd, 1) : '';
  }

  /**
   * The ticks are set from the record, so they agree with the settings that the model toggles.
   */
  @observer protected drawSettings(): void {
    const { sk, td } = this.#model.record ?? {};
    this.selectGrp.updateSelect(sk === 1);
    this.tenSelectGrp.updateSelect(td === 1);
  }

  /** Stands still while a throw is played: the record is ahead of the piece. */
  @observer protected drawBoard(): void {
    const { record, isPlaying } = this.#model;
    if (isPlaying || !record) return;
    const { rk, stn = 0 } = record;
    this.rankTxt.textFlow = tr1(Text.rank, COLOUR.gold, rk || i18n(Text.unranked));
    this.valueTxt.textFlow = tr1(Text.value, COLOUR.gold, BigNumUtils.format(stn));
    this.#place();
    this.#drawCells();
  }

  #drawCells() {
    const { cells, record } = this.#model;
    const ids = new Set(cells.map(({ id }) => id));
    // The ids after the piece's cell, wrapped round the ring. With ids 1 to 30 and the piece on 28
    // these are 29, 30, 1, 2, 3, 4. Asking the set instead of comparing with 30 also suits ids
    // that start at another number.
    const ahead = Array.from({ length: GRIDSHINE }, (_, step) => (record?.cp ?? 0) + step + 1).map((id) => (ids.has(id) ? id : id - GRIDMAXNUM));
    cells.forEach((cell, place) => this.#cells[place]?.show(cell, Boolean(record?.nd) && ahead.includes(cell.id)));
  }

  #place() {
    const { cells, record } = this.#model;
    // findIndex gives -1 for an unknown cell, so adding 1 yields 0, the start, and 1 for the first
    // cell.
    this.#at = cells.findIndex(({ id }) => id === record?.cp) + 1;
    this.player.stand(footOn(this.#at ? gridPosList[this.#at - 1] : START));
  }

  #choose(face: number) {
    this.chooseId = face;
  }

  #closeChooser() {
    this.chooseGrp.visible = false;
    // Without this the next chooser would open with the old face still picked.
    this.chooseId = 0;
  }

  // --- a throw ---

  #onPlay({ data }: { data: StarPlay }) {
    void this.#play(data);
  }

  async #play({ step, isEffect, isTen, tdn }: StarPlay) {
    // also when the page was closed and opened again before the answer came
    this.#model.isPlaying = true;
    this.stepGrp.visible = false;
    this.#closeChooser();
    // No flight for a throw without chance, nor when the player has set the skip option.
    const isThrown = isEffect && this.#model.record?.sk !== 1;
    // A flight that was broken off ends the play here: isPlaying stays set until open, and the
    // awards stay held in the model.
    if (isThrown && !(await this.die.throwTo(step))) return;
    if (isTen) {
      this.#endTen(isThrown, step, tdn);
      return;
    }
    this.#showStep(step);
    App.TimerMgr.doTimer(READ_MS, 1, () => void this.#walk(step), this);
  }

  #showStep(step: number) {
    this.die.face = step;
    this.stepTxt.text = i18n(Text.step, step);
    this.stepGrp.visible = true;
  }

  async #walk(steps: number) {
    // #at counts from 1, so as an index it already points to the next cell. From place 29, three
    // steps give the indexes 29, 0 and 1, which are the places 30, 1 and 2.
    const way = Array.from({ length: steps }, (_, step) => (this.#at + step) % GRIDMAXNUM);
    const pace = this.#model.record?.sk === 1 ? QUICK_STEP_MS : undefined;
    const isThere = await this.player.run(way.map((place) => footOn(gridPosList[place])), (step) => this.#cells[way[step]].dip(), pace);
    if (!isThere) return;
    // #rest has to come before notify: drawBoard returns early while isPlaying is set, and the
    // counts would stay capped.
    this.#rest();
    this.#model.showFinalReward();
    this.#model.getModel().notify();
  }

  /** The next throw begins where this one has ended, and not with a finger that was on its way to a dark button. */
  #rest() {
    this.#model.isPlaying = false;
    // Takes the place from the record, not from the way walked. After ten throws, where no walk
    // happens, this is what moves the piece.
    this.#place();
    for (const button of [this.normalBtn, this.powerFulBtn]) standsIn(button, 0);
  }

  /** Ten throws at once: the piece doesn't walk. */
  #endTen(isThrown: boolean, step: number, showList: readonly number[]) {
    this.#rest();
    // The awards are handed over on either path: by RichStarShowView when it closes, or right here
    // when no die was seen falling.
    if (isThrown) {
      this.#showStep(step);
      void openView('RichStarShowView', { showList });
    } else {
      this.#model.showFinalReward();
    }
    this.#model.getModel().notify();
  }
}
