import { EventMgr } from '../../boot/EventMgr.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { dropLines, newestLines } from '../../ui/items/awardLines.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { CELEBRATION } from '../../ui/views/celebration.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RecruitConst } from './RecruitConst.ts';
import { RecruitGetitem } from './RecruitGetitem.ts';
import { bringsHero, type RecruitShow } from './RecruitViewModel.ts';

const NEWCOMERS = 21640;
const COLUMNS = 4;
const GLOW = { name: 'zdsl_mc_beigfm', scale: 1.5 };
const NEXT_MS = 250;
const CELLS_AT = 170;
const UNFOLD = [{ scaleY: 1.02, ms: 210 }, { scaleY: 0.99, ms: 80 }, { scaleY: 1, ms: 346 }];
/** Three rows are seen at once; around them lie the title and the way out. */
const CELL = { width: 160, height: 188, rows: 3 };
/** A few show themselves, as large as the board is wide. */
const CARD = { width: 250, height: 310, largest: 1.25, board: 636, room: 42 };
const cardScale = (count: number) => Math.min(CARD.largest, CARD.board / CARD.width / count);
const AROUND = 176;
/** Cells begin below the title. The rays of a few large ones reach up to it. */
const TOP = { cells: 76, rays: 8 };
/** The way out, and above it, in two lines, what a single award is for, or where new heroes wait. */
const FOOT = 100;
const WORDS = 58;
/** Below the middle of the screen, and above the buttons that draw: whoever draws again and again finds the way out at one place. */
const ENDS_AT = 295;

export interface RecruitGetView extends Skins.RecruitGetViewSkin {}

/** What recruits have brought. New heroes show themselves first. */
@UIDef(['skins.RecruitGetViewSkin', 'skins.RecruitGetitemSkin'], 'UI_Popup_Top')
export class RecruitGetView extends UIView {
  #awards: AwardEntry[] = [];
  /** As they came. */
  #result: AwardEntry[] = [];
  /** Who is new, by the award that has brought them. */
  #heroes = new Map<AwardEntry, number>();
  #cells: RecruitGetitem[] = [];
  #glow: MCComponent | undefined;
  /** Places of awards whose cells are still empty. */
  #hidden: number[] = [];
  /** Those of them whom the player hasn't met yet. */
  #newcomers: [AwardEntry, number][] = [];
  /** What was told when it closed. */
  #lines: Group | undefined;

  override hasShade(): boolean {
    return true;
  }

  override holds() {
    return 'moment' as const;
  }

  override delaysAwards(): boolean {
    return true;
  }

  /** The board unfolds by itself. */
  override popsUp(): boolean {
    return false;
  }

  override getShadowConfig() {
    return CELEBRATION;
  }

  protected override init(): void {
    super.init();
    this.closesAnywhere();
    this.closesBy(this.btnClose);
    this.getComponent(Click)!.trigger = () => (this.btnClose.visible ? this.closeWidget() : this.#revealAll());
  }

  override open({ ob, sp = [], titleImg, isSort }: RecruitShow): void {
    super.open();
    // nothing of the last board lies over this one
    dropLines(this.#lines);
    EventMgr.inst.on(RecruitConst.RECRUITGETITEM, this.#hasMet, this);
    this.#result = ob;
    this.#awards = isSort ? CommonUtils.sortRewards(ob) : ob;
    this.#heroes = new Map((services.recruit.isSlipAnim ? [] : sp).flatMap((id) => {
      // who is drawn once more brings fragments
      const award = this.#awards.find((one) => bringsHero(id, one));
      return award ? [[award, id]] : [];
    }));
    services.recruit.haveSeen(ob);
    this.imgTitle.source = titleImg;
    this.#glow = MCComponent.obtain(GLOW.name, -1);
    this.grpEffect.addChild(Object.assign(this.#glow.movieClip, { scaleX: GLOW.scale, scaleY: GLOW.scale }));
    this.#layOut(this.#awards.length);
    this.labDesc.text = '';
    this.rect.open(this.scroller);
    // who is new steps out of the light itself, one after the other, and the board comes after them
    this.grpBoard.visible = this.grpEffect.visible = this.btnClose.visible = false;
    this.#newcomers = [...this.#heroes];
    if (!this.#newcomers.length) viewOf('RecruitEffectView')?.leave();
    this.#goOn();
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(RecruitConst.RECRUITGETITEM, this.#hasMet, this);
    for (const timer of [this.#goOn, this.#reveal]) App.TimerMgr.remove(timer, this);
    if (this.#awards.length) {
      services.recruit.tellByLines(this.#result);
      this.#lines = newestLines();
    }
    this.scroller.stopAnimation();
    this.rect.close();
    stopTweens(this.grpBoard);
    this.grpBoard.scaleY = 1;
    this.grpCells.removeChildren();
    MCComponent.release(this.#glow);
    this.#cells = [];
  }

  #layOut(count: number) {
    const isOneRow = count <= COLUMNS;
    const isAlone = count === 1;
    const height = isOneRow ? CARD.height * cardScale(count) + CARD.room : CELL.height * Math.min(CELL.rows, Math.ceil(count / COLUMNS));
    const words = isAlone || this.#heroes.size ? WORDS : 0;
    this.grpBoard.height = height + AROUND + words;
    this.scroller.bottom = this.rect.bottom = FOOT + words;
    this.rect.top = isOneRow ? TOP.rays : TOP.cells;
    const middle = this.grpBoard.height / 2;
    Object.assign(this.grpBoard, { anchorOffsetY: middle, verticalCenter: ENDS_AT - middle });
    this.grpCells.layout = isOneRow ? new HorizontalLayout({ gap: 0, alignH: 'center', alignV: 'middle', paddingTop: TOP.cells - TOP.rays }) : undefined;
  }

  #makeCells() {
    const { length } = this.#awards;
    const card = length <= COLUMNS ? cardScale(length) : undefined;
    this.#cells = this.#awards.map(() => this.grpCells.addChild(new RecruitGetitem(card, length === 1)));
    if (!card) this.#placeRows();
  }

  /** As even as they can be, and each in the middle: ten stand as three, four and three. */
  #placeRows() {
    const { length } = this.#cells;
    const rows = Math.ceil(length / COLUMNS);
    const first = (row: number) => Math.round((row * length) / rows);
    this.#cells.forEach((cell, i) => {
      let row = 0;
      while (i >= first(row + 1)) row++;
      const middle = (first(row) + first(row + 1)) / 2;
      Object.assign(cell, { x: (COLUMNS / 2 + i - middle) * CELL.width, y: row * CELL.height });
    });
  }

  #hasMet() {
    // his window is closing: it shows the next one after that
    App.TimerMgr.doTimer(1, 1, this.#goOn, this);
  }

  #goOn() {
    const next = this.#newcomers.shift();
    if (!next) {
      this.#unfold();
      return;
    }
    const [award, id] = next;
    void openView('RecruitResultPopView', { sp: [id], ob: [{ ...award }], isSort: false });
  }

  /** Cells of heroes are filled already: the others follow. */
  #unfold() {
    this.grpBoard.visible = this.grpEffect.visible = true;
    this.#makeCells();
    const { isSlipAnim } = services.recruit;
    this.#hidden = this.#awards.flatMap((award, i) => {
      const newHeroId = this.#heroes.get(award);
      if (!isSlipAnim && newHeroId === undefined) return i;
      this.#cells[i].show({ award, newHeroId }, false);
      return [];
    });
    if (isSlipAnim) {
      this.#finish();
      return;
    }
    this.grpBoard.scaleY = 0.18;
    const unfold = tween(this.grpBoard);
    for (const { scaleY, ms } of UNFOLD) unfold.to({ scaleY }, ms);
    App.TimerMgr.doTimer(CELLS_AT, 1, this.#reveal, this);
  }

  /** The next award. */
  #reveal() {
    const place = this.#hidden.shift();
    if (place === undefined) {
      this.#finish();
      return;
    }
    this.#cells[place].show({ award: this.#awards[place] }, true);
    App.TimerMgr.doTimer(NEXT_MS, 1, this.#reveal, this);
  }

  /** Whoever taps wants to see all of them now. */
  #revealAll() {
    if (!this.#hidden.length) return;
    App.TimerMgr.remove(this.#reveal, this);
    for (const place of this.#hidden.splice(0)) this.#cells[place].show({ award: this.#awards[place] }, true);
    this.#finish();
  }

  #finish() {
    this.btnClose.visible = true;
    const item = this.#awards.length === 1 ? ItemConfig.getData(this.#awards[0].k) : undefined;
    // fragments say whom they bring, and he is there already
    const isThere = item?.herocheck !== undefined && user.hero.getHero(item.herocheck) !== undefined;
    const desc = isThere ? '' : (item?.desc ?? '');
    this.labDesc.text = this.#heroes.size ? i18n(NEWCOMERS) : desc;
  }
}
