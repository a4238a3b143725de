/*
 * Shows the current floor as a diamond of cells and walks the commander over it. Changes in the
 * view model redraw header, reward and cells. A tapped cell sends MATRIX_MOVE, which move()
 * answers by finding a way, playing the walk and asking the server to enter. One walk runs at a
 * time, and a wish made while the server is asked is kept and played afterwards. The page listens
 * for moves only between open() and close().
 */
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { upFrom } from '../../engine/display/hits.ts';
import { stage } from '../../engine/display/Stage.ts';
import { renew } from '../../engine/display/taps.ts';
import { tolerate } from '../../engine/faults.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { AStar, PathGrid, type PathNode } from './AStar.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { isBlocked, MatrixMapItem, type MatrixMove } from './MatrixMapItem.ts';
import { MapEventIconType, MapEventType, MatrixPage } from './MatrixModel.ts';
import { MatrixPlayerItem } from './MatrixPlayerItem.ts';
import { MatrixUtils } from './MatrixUtils.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = {
  next: 3512, bonus: 3513, nextBonus: 3514, unfinished: 3515, floor: 3516, lastFloor: 3517, noPasses: 3518, revealed: 3526, canNext: 3527, over: 7093,
} as const;
const COLOUR = { ready: '#53DC74', not: ColorUtils.hex2htm(ColorUtils._cc.lack) };
const { contentWidth, contentHeight, playerConfig, mapConfig } = MatrixUtils;
/** What lies in an event's page is so wide. */
const COLUMN = 720;
const CELL = { width: 237, height: 177 };
/** What nobody has seen yet lies lower, in the dark, also beyond the map's edges: so many halves of a cell are seen there. */
const DARK = { down: 34, sides: 4, ends: 14 };
/** He may stand so far from the middle: the cells about him are in sight. */
const ROOM = { across: 120, down: 180 };
const COMES_MS = 350;
const tell = (text: number) => ToastUtils.showTipsDownToUp(i18n(text));

export interface MatrixView extends Skins.MatrixViewSkin {}

/** A floor of the map. The commander finds his way over the cells that are done with. */
@UIDef(['skins.MatrixViewSkin', 'skins.MatrixMapItemSkin'])
export class MatrixView extends Fragment {
  readonly #model = MatrixViewModel.getInst();
  readonly player = new MatrixPlayerItem();
  /**
   * By grid number, counted from 1. The cells are made once and used again for each floor;
   * #layOut() moves them and #drawCells() gives them new events.
   */
  readonly #cells = new Map<number, MatrixMapItem>();
  readonly #ground = Object.assign(new Group(), { touchEnabled: false, touchChildren: false });
  /**
   * Holds what can be walked on, addressed by group and place as #nodeOf() gives them. #markWays()
   * brings it in line with the cells.
   */
  #grid!: PathGrid;
  /**
   * True from the start of a walk until its arrival has been dealt with, the server's reply
   * included. Meanwhile move() starts nothing new and the map can't be dragged.
   */
  #isMoving = false;
  /** He has arrived, and the server is still asked: where players want to go from there. */
  #isAsking = false;
  #next: MatrixMove | undefined;
  /** What the page has shown: changes bring tips, first sights don't. */
  #floor = 0;
  #wasOpen: boolean | undefined;
  #wasDone: boolean | undefined;

  override onCreateView(): void {
    super.onCreateView();
    const { mapBaseRow, mapBaseColumn, mapBaseMaxCount } = this.#model;
    this.#grid = new PathGrid(mapBaseRow, mapBaseColumn);
    for (let grid = 1; grid <= mapBaseMaxCount; grid++) this.#cells.set(grid, new MatrixMapItem(grid));
    // The ground goes in before the cells and the player after them, so that he is drawn above
    // both.
    this.mapGrp.addChild(this.#ground);
    this.#layGround();
    // those at the back first: nearer ones cover their edges
    for (const cell of [...this.#cells.values()].sort((a, b) => this.#nodeOf(b.grid)[1] - this.#nodeOf(a.grid)[1])) this.mapGrp.addChild(cell);
    this.mapGrp.addChild(this.player);
    // it may come along under a finger: all of it is one button
    this.mapGrp.addComponent(Click).trigger = ({ target }) => upFrom(target as DisplayObject).find((part) => part instanceof MatrixMapItem)?.choose();
    this.page.showDiscs([{ look: 'rank', onTap: () => openView('MatrixRankView') }]);
    this.btn.onclick = () => this.nextFunc();
    this.btn.addComponent(Reddot).listener = () => this.#model.isFloorDone && !this.#model.isClose;
    this.rewardGrp.addComponent(Click).trigger = () => this.rewardFunc();
    this.addBtn.addComponent(Click).trigger = () => this.#model.openView(MatrixPage.MATRIX_PAGE3);
  }

  override open(): void {
    super.open();
    // the floor goes on to the edges of wide screens
    const side = Math.min(0, (COLUMN - stage.stageWidth) / 2);
    for (const part of [this.scroller, this.imgFadeTop, this.imgFadeEnd]) Object.assign(part, { left: side, right: side });
    this.#isMoving = false;
    this.player.dress();
    // Function and context must be the same as in close(), or the listener would outlive the page.
    EventMgr.inst.on(GameEvent.MATRIX_MOVE, this.#onMove, this);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.MATRIX_MOVE, this.#onMove, this);
    this.player.skip();
    stopTweens(this.contentGrp);
    this.#next = undefined;
    // Floor 0 matches no real floor, so the next updateView() lays everything out again and
    // forgets what was shown before.
    this.#floor = 0;
  }

  /**
   * The checks run in this order so that players hear the nearest reason: an unfinished floor is
   * reported before the lack of a further one. Only then is the reward type for the next floor
   * asked for.
   */
  nextFunc(): unknown {
    const { isFloorDone, curFloor, curRewardType, matrixTempVo } = this.#model;
    if (this.#model.isOver()) return undefined;
    if (!isFloorDone) return tell(Text.unfinished);
    if (!this.#model.getMatrixMapVoByFloor(curFloor + 1)) return tell(Text.lastFloor);
    return openView('MatrixSelectView', {
      types: matrixTempVo!.ivo.type, chosen: curRewardType, next: (type: number) => this.#model.next(curFloor + 1, type),
    });
  }

  rewardFunc(): unknown {
    const reward = this.#model.curRewardBaseVo;
    // One tap area serves two ends: it claims when there is something to claim, and otherwise
    // shows the list of floor rewards.
    return reward && this.#canClaim ? this.#model.getLevelReward(reward.id) : openView('MatrixRewardView');
  }

  // --- what the page shows ---

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  /**
   * Shows how many of the pass item the player owns, not what a step costs. Which item it is comes
   * from the first cost of the type 3 event; without one, item 0 is looked up.
   */
  @observer protected updateCost(): void {
    const { k = 0 } = this.#model.getMatrixEventVoByType(MapEventType.MAPEVENTTYPE_3)?.cost?.[0] ?? {};
    this.costImg.source = ItemConfig.getData(k)?.icon;
    this.costTxt.text = BigNumUtils.format(user.bag.getCount(k));
  }

  @observer protected updateView(): void {
    const model = this.#model;
    const { curFloor, curTimeCount, isFloorDone, isClose } = model;
    const floor = model.getMatrixMapVoByFloor(curFloor);
    if (!floor) return;
    const next = model.getMatrixMapVoByFloor(curFloor + 1);
    this.floorTxt.text = curFloor;
    this.curAddTxt.text = i18n(Text.bonus, BigNumUtils.mult(floor.add, 100));
    this.nextAddTxt.text = next ? i18n(Text.nextBonus, BigNumUtils.mult(next.add, 100)) : '';
    // The text shows the true count while the bar is capped: 4 of 3 reads "4/3" with the bar at 3.
    this.proBar.setProgressNewValue(`${curTimeCount}/${floor.con}`, Math.min(curTimeCount, floor.con), floor.con);
    this.btn.showLabel(i18n(isClose ? Text.over : Text.next), isFloorDone && Boolean(next) && !isClose);
    UIUtils.setGrayFilter(this.btn, !isFloorDone || !next || isClose);
    this.#drawReward();
    // A new floor is laid out before #drawCells() below, as #layOut() hides all cells and the
    // drawing brings back those in sight. Undefined in both flags marks a first sight.
    if (curFloor !== this.#floor) {
      this.#floor = curFloor;
      this.#wasOpen = this.#wasDone = undefined;
      this.#layOut();
    }
    // Compared with false on purpose: after a change of floor the flag is undefined, and a floor
    // that is already done gives no tip.
    if (isFloorDone && this.#wasDone === false) tell(Text.canNext);
    this.#wasDone = isFloorDone;
    this.#drawCells();
  }

  /** The floor lies behind the player, or is the last one and done. */
  get #canClaim(): boolean {
    const { curRewardBaseVo: reward, curFloor, isFloorDone } = this.#model;
    if (!reward || this.#model.getRewardHasGet(reward.id)) return false;
    // A reward for floor 3 can be claimed from floor 4 on. While the player is still on floor 3,
    // finishing it is enough only if there is no floor 4.
    return curFloor > reward.l || (isFloorDone && !this.#model.getMatrixMapVoByFloor(curFloor + 1));
  }

  #drawReward() {
    const reward = this.#model.curRewardBaseVo;
    if (!reward) return;
    const canClaim = this.#canClaim;
    this.rewardImg.source = ItemConfig.getData(reward.reward[0].k)?.icon;
    this.rewardCount.text = BigNumUtils.format(reward.reward[0].v);
    this.rewardTxt.textFlow = tr1(Text.floor, canClaim || this.#model.getRewardHasGet(reward.id) ? COLOUR.ready : COLOUR.not, reward.l);
    this.effectGrp.visible = canClaim && !this.#model.isClose;
  }

  /** A cell's group, and its place there. */
  #nodeOf(grid: number): [x: number, y: number] {
    const { mapBaseColumn } = this.#model;
    // With 5 columns, grid 7 lies in group 1 at place 1, both counted from 0. #walk() goes back
    // the same way: 1 * 5 + 1 + 1 is 7. The two formulas must change together.
    return [Math.floor((grid - 1) / mapBaseColumn), (grid - 1) % mapBaseColumn];
  }

  /** Groups run down to the right, and climb to the right themselves: a diamond. */
  #layOut() {
    const { gap, offsetY, initY } = mapConfig;
    for (const [grid, cell] of this.#cells) {
      const [k, v] = this.#nodeOf(grid);
      const event = this.#model.getMapEvent(this.#floor, grid);
      const lift = isBlocked(event?.t) ? (event!.t === MapEventType.MAPEVENTTYPE_1 ? -offsetY : offsetY) : 0;
      // A step in either direction goes 116 to the right; a higher group lies 58 lower, a higher
      // place 58 higher. So group 1, place 0 is at 116, 398 and group 0, place 1 at 116, 282.
      // Rocks are lifted by 50 and pits sunk by 50.
      Object.assign(cell, { x: (k + v) * gap, y: ((k - v) * gap) / 2 + offsetY + initY + lift, visible: false });
      cell.setKey(MatrixUtils.buildKey(k, v));
    }
    const { mapBaseRow, mapBaseColumn } = this.#model;
    // The far right cell has the highest group and place, the lowest one the highest group and
    // place 0. For 5 by 5 that makes 1165 by 749. #centred() reads both sizes, so they are set
    // before it is called.
    this.mapGrp.width = (mapBaseRow + mapBaseColumn - 2) * gap + CELL.width;
    this.mapGrp.height = ((mapBaseRow - 1) * gap) / 2 + offsetY + initY + CELL.height;
    // where he was going lies on another floor
    this.player.skip();
    this.#next = undefined;
    // The foot is taken from the cells' new positions, so this has to follow the loop above.
    const foot = this.#footOn(this.#model.curPointVo);
    this.player.stand(foot);
    stopTweens(this.contentGrp);
    Object.assign(this.contentGrp, this.#centred(foot));
  }

  /** Plates in the dark, in the same net as the cells. */
  #layGround() {
    const { gap, offsetY, initY } = mapConfig;
    const { mapBaseRow, mapBaseColumn } = this.#model;
    const top = offsetY + initY + DARK.down;
    for (let row = 1 - mapBaseColumn - DARK.ends; row < mapBaseRow + DARK.ends; row++) {
      for (let column = -DARK.sides; column < mapBaseRow + mapBaseColumn + DARK.sides; column++) {
        // Cells sit at column k + v and row k - v, whose sum is 2k and thus even. Skipping odd
        // sums puts the plates on the same net: the one for group 1, place 0 is at column 1, row
        // 1, exactly 34 below its cell.
        if ((row + column) % 2) continue;
        this.#ground.addChild(Object.assign(new UiImage('ev_cell_passed_png'), { ...CELL, x: column * gap, y: top + (row * gap) / 2 }));
      }
    }
    // Added last, it lies over the plates at half strength and still below the cells.
    this.#ground.addChild(Object.assign(new Rect(), {
      fillColor: this.page.tone.floor, fillAlpha: 0.5,
      x: -DARK.sides * gap, y: top - ((mapBaseColumn + DARK.ends) * gap) / 2,
      width: (mapBaseRow + mapBaseColumn + 2 * DARK.sides) * gap, height: ((mapBaseRow + mapBaseColumn + 2 * DARK.ends) * gap) / 2,
    }));
  }

  #drawCells() {
    const { isOpenAll, curFloor, curFloorMapDealsList, curPointVo } = this.#model;
    // All cells get their events first, because canMove(), the drawing and #markWays() below read
    // them.
    for (const [grid, cell] of this.#cells) cell.event = this.#model.getMapEvent(curFloor, grid);
    // In sight are the cells that getLateGrids() gives for those already dealt with, and the one
    // he stands on. With isOpenAll it is the whole floor.
    const seen = new Set(isOpenAll ? this.#cells.keys() : [...curFloorMapDealsList.flatMap((grid) => this.#model.getLateGrids(grid)), curPointVo]);
    // What has been seen once stays visible until #layOut() hides it, and is still brought up to
    // date here.
    for (const [grid, cell] of this.#cells) if (cell.visible || seen.has(grid)) cell.appear();
    if (isOpenAll && this.#wasOpen === false) tell(Text.revealed);
    this.#wasOpen = isOpenAll;
    // During a walk dragging stays off; #run() sets it by isOpenAll when it ends.
    if (!this.#isMoving) this.#allowDragging(isOpenAll);
    this.#markWays();
  }

  #markWays() {
    for (const [grid, cell] of this.#cells) this.#grid.setWalkable(...this.#nodeOf(grid), cell.canMove());
  }

  #allowDragging(isAllowed: boolean) {
    this.scroller.policyH = this.scroller.policyV = isAllowed ? 'on' : 'off';
  }

  #footOn(grid: number) {
    const { x = 0, y = 0 } = this.#cells.get(grid) ?? {};
    return { x: x + playerConfig.offsetX / 2, y: y + playerConfig.offsetY };
  }

  /** With him in the middle, beyond the map's left and upper edge too. */
  #centred({ x, y }: { x: number; y: number }) {
    const width = Math.max(contentWidth, this.scroller.width);
    const height = Math.max(contentHeight, this.scroller.height);
    // Only the right and lower edges limit the scrolling, so negative values are allowed. On a 5
    // by 5 map in a 642 by 700 window, the first cell's foot at 118.5, 400 gives -202.5 across and
    // -5 down.
    return {
      scrollH: Math.min(x - width / 2, this.mapGrp.width - width),
      scrollV: Math.min(y - height / 2 - playerConfig.height / 2, this.mapGrp.height - height),
    };
  }

  /** A cell stays under the finger that has tapped it, and the map comes along only where the next ones would lie beyond its edge. */
  #comeAlong(to: { x: number; y: number }) {
    const wanted = this.#centred(to);
    const { scrollH, scrollV } = this.contentGrp;
    this.scroller.stopAnimation();
    // One step shifts the wanted position by 116 across and 58 down, within the 120 and 180
    // allowed, so from a centred map it stays put. Two steps to the right make 232 and bring it
    // along.
    if (Math.abs(wanted.scrollH - scrollH) <= ROOM.across && Math.abs(wanted.scrollV - scrollV) <= ROOM.down) return;
    tween(this.contentGrp).to(wanted, COMES_MS, ease.quadOut).call(() => renew(this.mapGrp));
  }

  // --- a walk ---

  #onMove({ data }: { data: MatrixMove }) {
    this.move(data);
  }

  move(wish: MatrixMove): void {
    const model = this.#model;
    const { grid, canMove } = wish;
    // Kept before the checks below, as #isMoving is still true while the server is asked and would
    // end the call. A later wish replaces an earlier one.
    if (this.#isAsking) this.#next = wish;
    if (this.#isMoving || grid === model.curPointVo || !this.#openBeside(grid).length) return;
    // Marks the cells afresh, because #walk() may have opened one for an entry that the server
    // then didn't grant.
    this.#markWays();
    const event = model.getMapEvent(model.curFloor, grid);
    const enter = async () => {
      const reply = model.move(grid);
      // he goes no further before the server knows where he stands
      new Wait(this.#cells.get(grid)!).for(reply);
      this.#isAsking = true;
      // Drops whatever was stored earlier: only wishes made during this request are to be
      // followed.
      this.#next = undefined;
      await reply.finally(() => (this.#isAsking = false));
    };
    // Cells dealt with are simply entered. An item is paid for at once if the goods suffice,
    // otherwise he stops beside it and the tip leads to the packs. Pictures and heroes first open
    // MatrixBoxView with the wish, and are entered when it comes back with canMove set.
    if (model.getIsDeals(grid)) {
      this.#walk(grid, enter);
    } else if (event?.it === MapEventIconType.MAPEVENTICONTYPE_1) {
      const [cost] = event.cost ?? [];
      if (!cost || CommonUtils.computedGoods(cost.k, cost.v, false)) this.#walk(grid, enter, true);
      else {
        this.#approach(grid, () => CommonUtils.showCommonTipView({
          tipStr: i18n(Text.noPasses), tipStrVc: 0, okCallBack: () => model.openView(MatrixPage.MATRIX_PAGE3),
        }));
      }
    } else if (event?.it) {
      if (canMove) this.#walk(grid, enter, true);
      else this.#approach(grid, () => void openView('MatrixBoxView', wish));
    } else {
      this.#walk(grid, () => {});
    }
  }

  #openBeside(grid: number): number[] {
    // An empty answer means that the cell can't be reached from any open neighbour, and move()
    // then does nothing.
    return this.#model.getLateGrids(grid).filter((beside) => this.#cells.get(beside)?.canMove());
  }

  /** Goes next to a cell, unless he stands there, and tells the server so at once. */
  #approach(grid: number, arrived: () => unknown) {
    const { curPointVo } = this.#model;
    const ways = this.#openBeside(grid).flatMap((beside) => {
      const way = this.#find(beside);
      return way ? { beside, length: way.length } : [];
    });
    const [nearest] = ways.sort((a, b) => a.length - b.length);
    if (!nearest || nearest.beside === curPointVo) {
      arrived();
      return;
    }
    // The request leaves before the walk starts, so both run side by side. What follows on arrival
    // waits for whichever takes longer.
    const told = this.#model.move(nearest.beside).catch(tolerate);
    this.#walk(nearest.beside, async () => {
      await told;
      arrived();
    });
  }

  #find(grid: number): PathNode[] | undefined {
    // Start and end are set anew for each search on the shared grid. The start is the model's
    // position, not the figure's place on the screen.
    this.#grid.setStartNode(...this.#nodeOf(this.#model.curPointVo));
    this.#grid.setEndNode(...this.#nodeOf(grid));
    const search = new AStar();
    return search.findPath(this.#grid) ? search.path : undefined;
  }

  /** Where no way leads it happens at once. `isNew`: the cell opens by being entered. */
  #walk(grid: number, arrived: () => unknown, isNew = false) {
    // A cell not dealt with yet isn't walkable, and the search would find no way to it. It is
    // opened just for this, until #markWays() runs again.
    if (isNew) this.#grid.setWalkable(...this.#nodeOf(grid), true);
    const way = this.#find(grid) ?? [];
    void this.#run(way.map(({ x, y }) => this.#footOn(x * this.#model.mapBaseColumn + y + 1)), arrived);
  }

  async #run(way: { x: number; y: number }[], arrived: () => unknown) {
    this.#isMoving = true;
    this.#allowDragging(false);
    if (way.length) this.#comeAlong(way.at(-1)!);
    // after a failed request he stands elsewhere than the server thinks
    const isThere = way[0]?.x === this.player.x && way[0].y === this.player.y;
    // The way's first point is left out if he already stands on it. An empty way counts as
    // completed, so arrived() runs at once; a run that reports false skips it.
    const isWhole = !way.length || (await this.player.run(isThere ? way.slice(1) : way));
    try {
      if (isWhole) await arrived();
    } finally {
      // Released even if arrived() fails, or no further tap would move him. It must also come
      // before the stored wish is played, since move() refuses while #isMoving is set.
      this.#isMoving = false;
      this.#allowDragging(this.#model.isOpenAll);
    }
    const next = this.#next;
    this.#next = undefined;
    if (next) this.move(next);
  }
}
