import { i18n } from '../../core/i18n.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { isShown, openView, viewOf } from '../../core/views.ts';
import { MathUtils } from '../../core/values/MathUtils.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from '../../engine/events.ts';
import { now, offFrame, onFrame } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { Pool } from '../../framework/data/Pool.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import './CatchBoat.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { DownItem } from './DownItem.ts';
import { type Drop, DragonBoatGameViewModel } from './DragonBoatGameViewModel.ts';

const Text = { games: 8601, start: 8602, score: 8603, seconds: 8604, none: 8606, leave: 8607, over: 3528, closed: 7093 } as const;
const SECOND = 1000;
const GAME_SECONDS = 60;
const LEAVE_SPACING = 10;
const BOMB = 4;
const BANG = 'com_blast_wav';
const POOLED = 10;
/** What touches so much of the boat's lower edge is caught; what comes so close to the water's falls in. */
const STRIP = 12;
const WATER = 40;
/** Clips stand so beside what they belong to. */
const BLAST = { x: -10, y: -30 };
const SPLASH = { x: -10, y: -60 };
/** A finger that stays down steers on. */
const HOLD = { first: 240, next: 90 };
/** What falls through the air before a game. */
const KIND = {
  cell: { width: 150, height: 76 }, icon: { x: 4, y: 4, width: 68, height: 68 },
  label: { x: 78, width: 72, verticalCenter: 0, size: 26, bold: true, stroke: 2, strokeColor: 0x17100b },
  heart: { x: 106, width: 32, height: 32, verticalCenter: 0 },
};
const [GAIN, LACK] = [0x9be27a, 0xf0806c];
/** As phones show it. */
const RIVER = { width: 850, height: 1062 };
const AIR = { picture: 'ev_coin_boats_png', size: 78, count: 7, speed: 110, isSolid: true };

/** Nothing falls on who reads the rules, or is asked whether to leave. */
const isStill = () => isShown('CommonTipView') || isShown('CommonHelpView');

export interface DragonBoatGameMainView extends Skins.DragonBoatGameMainViewSkin {}

/** The player steers a boat and catches what falls from the sky, but for bombs. */
@UIDef(['skins.DragonBoatGameMainViewSkin', 'skins.DownItemSkin'])
export class DragonBoatGameMainView extends Fragment {
  readonly #model = DragonBoatGameViewModel.getInst();
  readonly #pool = new Pool<DownItem>(POOLED);
  readonly #strip = { x: 0, y: 0, width: 0, height: STRIP };
  /** The running game has its plan; and: it was ended, or there is none. */
  isStart = false;
  isOver = false;
  /** What still falls in this phase, and what is in the air. */
  downList: Drop[] = [];
  readonly downItemList: DownItem[] = [];
  #last = 0;
  #held = { way: 0, ms: 0 };
  #blast: MCComponent | undefined;
  #splash: MCComponent | undefined;

  override onCreateView(): void {
    super.onCreateView();
    this.btn.onclick = () => this.startGame();
    this.closeRect.addComponent(Click).trigger = () => this.#askToLeave();
    this.page.showDiscs([{ look: 'award', onTap: () => openView('RewardLookView') }]);
    this.air.show(AIR);
    this.addComponent(WindowFit).fit = () => this.#fitRiver();
    // the river covers it: what nobody sees need not be drawn sixty times a second
    this.page.backdrop.visible = false;
    for (const part of [this.leftBtn, this.leftGroup, this.rightBtn, this.rightGroup]) {
      const way = part === this.leftBtn || part === this.leftGroup ? -1 : 1;
      part.taps = 'shot';
      part.on(TOUCH_BEGIN, () => this.#steer(way, HOLD.first), this);
      for (const type of [TOUCH_END, TOUCH_OUT, TOUCH_CANCEL]) part.on(type, this.#letGo, this);
    }
  }

  override open(): void {
    super.open();
    this.#model.bgImg = this.bgImg;
    this.bgImg.visible = true;
    this.isStart = this.isOver = false;
    this.#showGame(false);
    this.#showKinds();
    App.TimerMgr.remove(this.playDown, this);
    App.TimerMgr.doTimer(SECOND, 0, this.playDown, this);
  }

  /** The game's minute runs on: whoever comes back in time plays on, and later ones read what it has won. */
  override close(): void {
    App.TimerMgr.remove(this.playDown, this);
    this.#clear();
    super.close();
  }

  /** On wide screens its banks reach to both sides. */
  #fitRiver() {
    const scale = Math.max(1, App.StageUtils.getWidth() / RIVER.width);
    Object.assign(this.imgRiver, { width: RIVER.width * scale, height: RIVER.height * scale });
  }

  async startGame(): Promise<void> {
    if (this.#model.isClose) {
      ToastUtils.show(Text.over);
      return;
    }
    if (!this.#model.left) {
      ToastUtils.show(Text.none);
      return;
    }
    this.isStart = false;
    this.boatGra.begin();
    this.#showGame(true);
    try {
      await this.#model.startGame();
      // it may be an old one, whose end the server hasn't heard of
      this.isOver = false;
    } catch (error) {
      this.#showGame(false);
      throw error;
    }
  }

  /** Plans the phase that the game is in. Between two phases there is none: then the next moment tells. */
  countDown(): boolean {
    const phase = this.#model.getIdByGcd();
    if (!phase) return false;
    this.downList = this.#model.reandomArr([...this.#model.timeMap[phase]]);
    App.TimerMgr.remove(this.down, this);
    App.TimerMgr.doTimer(this.#model.speedMap[phase], 0, this.down, this);
    return true;
  }

  down(): void {
    if (isStill()) return;
    const drop = this.downList.pop();
    if (!drop) {
      this.countDown();
      return;
    }
    const item = this.#pool.get() ?? this.qiuGp.addChild(new DownItem());
    item.create(drop, this.#model.getIcon(drop.type), this.qiuGp.width);
    this.downItemList.push(item);
  }

  /** For the frame: moves all that is in the air, and sees what the boat has caught. */
  intersects(): void {
    const time = now();
    const ms = time - this.#last;
    this.#last = time;
    if (isStill()) return;
    this.#steerOn(ms);
    const { boatGra: { x, y, boatImg }, qiuGp: { height } } = this;
    const { gcd = 0, life = 0 } = this.#model.getModel().data ?? {};
    const isSteered = gcd > 0 && life > 0;
    const strip = this.#strip;
    strip.x = x;
    strip.y = y + boatImg.height - STRIP;
    strip.width = boatImg.width;
    for (let i = this.downItemList.length - 1; i >= 0; i--) {
      const item = this.downItemList[i];
      item.fall(ms, height);
      const isCaught = isSteered && MathUtils.rectIntersectsRect(item, strip);
      if (isCaught) this.#catch(item.data!.type);
      else if (item.y < height - WATER) continue;
      else this.#splash = this.#play(this.#splash, 'xzlz_mc_ls', item.x + SPLASH.x, height + SPLASH.y);
      this.downItemList.splice(i, 1);
      this.#drop(item);
    }
  }

  /** Each second: is the game over? */
  playDown(): void {
    const { gcd = 0, life } = this.#model.getModel().data ?? {};
    if (!this.isOver && this.#model.isPlaying && (gcd <= 0 || life === 0)) void this.#end();
  }

  @observer protected updataView(): void {
    const { gcd = 0, sc = 0, life = 0 } = this.#model.getModel().data ?? {};
    const isRunning = gcd > 0;
    this.timeLimit.text = i18n(Text.seconds, isRunning ? Math.floor(gcd) : GAME_SECONDS);
    if (!isRunning) {
      this.isStart = false;
      if (this.#model.isPlaying) return;
      this.#clear();
      this.#showGame(false);
      return;
    }
    this.labTip.text = i18n(Text.score, sc);
    for (const [i, heart] of [this.grayLove1, this.grayLove2, this.grayLove3].entries()) heart.visible = life <= i;
    if (!this.isStart) this.#begin();
  }

  @observer protected updateStart(): void {
    const { isClose, left } = this.#model;
    this.labNum.text = i18n(Text.games, left);
    this.btn.showLabel(i18n(isClose ? Text.closed : Text.start));
    UIUtils.setGrayFilter(this.btn, isClose || !left);
  }

  @observer protected updateTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  /** The server has begun a game, or one goes on that was left without a word. */
  #begin() {
    this.isOver = false;
    this.isStart = this.countDown();
    if (!this.isStart) return;
    this.#showGame(true);
    this.#last = now();
    offFrame(this.intersects, this);
    onFrame(this.intersects, this);
  }

  async #end() {
    this.#showGame(false);
    this.bgImg.visible = false;
    this.#clear();
    // who gets no answer is asked again when the page next opens
    const ended = this.#model.endGame();
    await openView('DragonBoatEndGameView');
    await ended;
    // who has closed the window before the answer reads it in lines
    if (!viewOf('DragonBoatEndGameView')) ItemUtils.showItems(this.#model.getModel().data?.ob);
  }

  #askToLeave() {
    if (!this.#model.isPlaying) return;
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.leave), tipAlign: 'center', tipStrLineH: LEAVE_SPACING, tipStrVc: 0,
      okCallBack: () => (this.isOver ? undefined : this.#end()),
    });
  }

  /** What each thing is worth. */
  #showKinds() {
    this.grpKinds.removeChildren();
    for (const [type, { val, ic }] of Object.entries(this.#model.DuanWuGameItemVo)) {
      const isBomb = Number(type) === BOMB;
      const kind = this.grpKinds.addChild(Object.assign(new Group(), KIND.cell));
      kind.addChild(Object.assign(new UiImage(ic), KIND.icon));
      kind.addChild(Object.assign(new Label(isBomb ? '-1' : `+${val}`), KIND.label, { textColor: isBomb ? LACK : GAIN }));
      if (isBomb) kind.addChild(Object.assign(new UiImage('xzlx_img_love_png'), KIND.heart));
    }
  }

  #showGame(isShown: boolean) {
    this.tabGame.visible = isShown;
    this.tabMain.visible = this.grpShow.visible = this.page.grpHead.visible = !isShown;
  }

  #clear() {
    this.isOver = true;
    this.#held.way = 0;
    App.TimerMgr.remove(this.down, this);
    offFrame(this.intersects, this);
    for (const item of this.downItemList.splice(0)) this.#drop(item);
    MCComponent.release(this.#blast);
    MCComponent.release(this.#splash);
    this.#blast = this.#splash = undefined;
  }

  #drop(item: DownItem) {
    item.release();
    this.#pool.put(item);
  }

  #catch(type: number) {
    const { x, y } = this.boatGra;
    if (type === BOMB) {
      this.boatGra.showBomb();
      App.SoundMgr.playEffectMusic(BANG);
      this.#blast = this.#play(this.#blast, 'xzlx_mc_bz', x + BLAST.x, y + BLAST.y);
    } else {
      this.boatGra.showPoints(this.#model.getPoint(type));
      App.SoundMgr.playClick();
    }
    // one that is lost on its way doesn't count
    void this.#model.getItem(type);
  }

  #play(last: MCComponent | undefined, clip: string, x: number, y: number) {
    MCComponent.release(last);
    const player = MCComponent.obtain(clip, 1);
    this.grpClips.addChild(Object.assign(player.movieClip, { x, y }));
    return player;
  }

  readonly #letGo = () => {
    this.#held.way = 0;
  };

  #steer(way: number, wait: number) {
    this.boatGra.steer(way * this.#model.step);
    this.#held.way = way;
    this.#held.ms = wait;
  }

  #steerOn(ms: number) {
    const { way } = this.#held;
    if (!way) return;
    this.#held.ms -= ms;
    if (this.#held.ms <= 0) this.#steer(way, HOLD.next);
  }
}
