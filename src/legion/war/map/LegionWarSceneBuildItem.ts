/*
 * Shows a building of the enemy, or the treasure house, on the land and decides what a tap on it
 * does. Items are recycled: create() takes one from the pool, gives it a row and draws it, and
 * release() must undo all of that before putting it back. In between, update() works out the state
 * from the war data and hands it to one method that sets bar, count, greyness, blazes and the
 * pointing hand together. The explosion stands apart and is started by an event.
 */
import { EventMgr } from '../../../boot/EventMgr.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import type { Container } from '../../../engine/display/Container.ts';
import { onReset } from '../../../engine/reset.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { LegionWarBuildType, LegionWarState } from '../LegionWarDefine.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarUtils } from './LegionWarUtils.ts';

type BuildRow = Tables['legwar_build'];

const Text = { defenders: 2935, tooFar: 2950, isFallen: 2952 } as const;
const COLOUR = '#E3D8BC';
const TREASURE = 'jtzb_img_cj_png';
const EXPLOSION = 'jtzb_mc_bzgx';
const [FIRE, SMOKE] = ['zd_mc_fire', 'zd_mc_smoke'];
/** What burns on a building, from its middle in shares of its size: more and more while it is fought for. What has fallen smokes. */
type Blaze = readonly [clip: string, x: number, y: number, scale: number];
const BURNING: readonly Blaze[] = [[FIRE, 0.27, -0.12, 0.9], [SMOKE, -0.24, -0.2, 1.5], [FIRE, -0.25, -0.1, 1.1], [FIRE, 0.04, 0.16, 0.8]];
const FALLEN: readonly Blaze[] = [[SMOKE, 0, 0.09, 1.8]];
/** How a building stands is told before its gate: its upper edge often lies behind the title. Above the roof of the treasures. */
const [GATE, ROOF] = [74, -30];
/** A quarter turn, or one swing of the hand. */
const BEAT = 500;
const KEPT = 5;
/**
 * Not a constant, because a reset replaces the whole pool.
 */
let pool = new Pool<LegionWarSceneBuildItem>(KEPT);

export interface LegionWarSceneBuildItem extends Skins.LegionWarSceneBuildItemSkin {}

/** A building of the enemy; without a row the house with treasures. */
export class LegionWarSceneBuildItem extends ListRow {
  baseVo: BuildRow | undefined;
  readonly #war = LegionWarViewModel.getInst();
  #explosion: MCComponent | undefined;
  #blazes: readonly Blaze[] = [];
  #clips: MCComponent[] = [];

  constructor() {
    super();
    this.skinName = 'skins.LegionWarSceneBuildItemSkin';
    this.buildImg.addComponent(Click).trigger = () => this.clickFunc();
    this.barHp.slideDuration = 0;
  }

  static create(land: Container, row: BuildRow | undefined, x: number, y: number): LegionWarSceneBuildItem {
    const item = pool.get() ?? new LegionWarSceneBuildItem();
    // The row comes first, since size, state and taps all depend on it.
    item.baseVo = row;
    EventMgr.inst.on(GameEvent.LEGIONWAR_DESTORY_BUILD, item.playEff, item);
    // The treasure house has no row and uses the entry under 0.
    Object.assign(item.mcGrp, LegionWarUtils.buildEffectPos[row?.id ?? 0]);
    // Size before update(): the height places bar and count, and width and height place the
    // blazes.
    item.#fit();
    // Hides the hand, so that update() starts from a known state and switches it on if it is due.
    item.#stopPointing();
    item.update();
    Object.assign(item, { x, y });
    return land.addChild(item);
  }

  static release(item: LegionWarSceneBuildItem): void {
    // An item waiting in the pool must not hear of destroyed buildings any more.
    EventMgr.inst.remove(GameEvent.LEGIONWAR_DESTORY_BUILD, item.playEff, item);
    item.baseVo = undefined;
    item.#stopPointing();
    item.#clearExplosion();
    // Also forgets which blazes were lit. Otherwise the next building with the same number of them
    // would keep places worked out for this one's size.
    item.#burn([]);
    item.removeSelf();
    pool.put(item);
  }

  get isBuild(): boolean {
    return this.baseVo !== undefined;
  }

  /** Figures go around it before its picture is here. */
  #fit() {
    const [width, height] = (this.baseVo?.size ?? TREASURE_SIZE).split(',').map(Number);
    Object.assign(this, { width, height });
  }

  update(): void {
    const top = this.baseVo ? this.height - GATE : ROOF;
    // Centres the bar on the count, which takes the same place. For a building 300 high the top is
    // 300 - 74 = 226; a count 30 high and a bar 10 high put the bar at 236.
    this.barHp.top = top + (this.countGrp.height - this.barHp.height) / 2;
    this.countGrp.top = top;
    if (this.baseVo) this.#showBuild(this.baseVo);
    else this.#showTreasure();
  }

  #show({ left, bar, isGray = false, lost = 0 }: { left?: number; bar?: readonly [hp: number, whole: number]; isGray?: boolean; lost?: number }) {
    // The hand needs a bar, a building that has not fallen and an open war. The treasure house
    // never passes a bar, so it is never pointed at.
    const isPointed = bar !== undefined && !isGray && user.legionWar.state === LegionWarState.OPEN;
    // each tap is a blow then; before, one leads to the defenders
    this.buildImg.taps = isPointed ? 'shot' : 'once';
    this.barHp.visible = bar !== undefined;
    if (bar) this.barHp.setProgressValue(...bar);
    this.countGrp.visible = left !== undefined;
    if (left !== undefined) this.countTxt.textFlow = tr1(Text.defenders, COLOUR, left);
    UIUtils.setGrayFilter(this.buildImg, isGray);
    // Rounded up, so the first loss already lights a fire: a tenth lost gives 0.4 and shows one
    // blaze, half lost shows two, everything lost shows all four.
    this.#burn(!this.isBuild ? [] : isGray ? FALLEN : BURNING.slice(0, Math.ceil(lost * BURNING.length)));
    // The group's visibility remembers whether the hand is moving. Without this check the
    // animation would start anew at every update.
    if (isPointed !== this.effectGrp.visible) {
      if (isPointed) this.#point();
      else this.#stopPointing();
    }
  }

  #showBuild({ id, hp: whole, img }: BuildRow) {
    const { bid = 0, hp = 0, dtn } = user.legionWar.se?.b ?? {};
    this.buildImg.source = img;
    // Buildings fall in the order of their ids. With bid 3, building 2 has fallen, 3 is fought for
    // until its hp is 0, and 4 is still out of reach and shows neither bar nor count.
    const isFallen = bid > id || (bid === id && hp <= 0);
    if (isFallen) this.#show({ bar: [0, whole], isGray: true });
    else if (bid !== id) this.#show({});
    else {
      const left = this.#war.curBuildLessCount;
      // At least 1, so that an empty dtn cannot divide by zero. With 3 left of 10, lost is 0.7 and
      // three blazes burn.
      const lost = 1 - left / Math.max(1, this.#war.computerLessCount(dtn));
      // Defenders first, walls after: the count is shown while any are left, and then the bar
      // takes its place.
      this.#show(left > 0 ? { left, lost } : { bar: [hp, whole], lost });
    }
  }

  #showTreasure() {
    // When the event is gone the house keeps its last look.
    if (!this.#war.hasEventVo) return;
    const left = this.#war.computerLessCount(user.legionWar.eventVo?.dcn);
    this.buildImg.source = TREASURE;
    this.#show({ left, isGray: left <= 0 });
  }

  // --- what a tap does ---

  @UIUtils.limiter(200)
  clickFunc(): unknown {
    const { bid = 0, hp = 0 } = user.legionWar.se?.b ?? {};
    const id = this.baseVo?.id;
    const tell = (text: number) => ToastUtils.showTipsDownToUp(i18n(text));
    // Must come before the next check: a fallen building also differs from bid and would be called
    // too far away.
    if (id !== undefined && (bid > id || (bid === id && hp <= 0))) return tell(Text.isFallen);
    if (id !== undefined && bid !== id) return tell(Text.tooFar);
    // Nobody defends it any more, so this tap is a blow at the building itself.
    if (id !== undefined && this.#war.curBuildLessCount <= 0) return this.#war.legionWarDestroyBuild();
    // The treasure house has no id, passes the checks above and lands here even when nobody is
    // left in it.
    return this.#war.openDefenders(id === undefined ? LegionWarBuildType.BUILD_2 : LegionWarBuildType.BUILD_1);
  }

  // --- what moves ---

  /** A hand shows that the building can be hit now. */
  #point() {
    this.#stopPointing();
    this.effectGrp.visible = true;
    // The rings turn against each other. Each ends its round at 360 degrees and full size after
    // 2000 ms, which looks just like the start, so the loop has no jump.
    for (const [ring, side] of [[this.imgBg1, 1], [this.imgBg2, -1]] as const) {
      const turn = tween(ring, { loop: true }).set({ scaleX: 1, scaleY: 1, rotation: 0 });
      for (const quarter of [1, 2, 3, 4]) {
        const scale = quarter % 2 ? 0.9 : 1;
        turn.to({ scaleX: scale, scaleY: scale, rotation: side * quarter * 90 }, BEAT);
      }
    }
    tween(this.handGrp, { loop: true }).set({ scaleX: 1, scaleY: 1 }).to({ scaleX: 0.9, scaleY: 0.9 }, BEAT).to({ scaleX: 1, scaleY: 1 }, BEAT);
    tween(this.imgHand2, { loop: true }).set({ alpha: 0 }).to({ alpha: 0.5 }, BEAT).to({ alpha: 0 }, BEAT);
  }

  #stopPointing() {
    for (const part of [this.imgBg1, this.imgBg2, this.handGrp, this.imgHand2]) stopTweens(part);
    this.effectGrp.visible = false;
  }

  playEff({ data }: { data: { id: number } }): void {
    // Every building on the land hears the event, and only the one with this id explodes. Without
    // a row there is no match.
    if (this.baseVo?.id !== data.id) return;
    this.#clearExplosion();
    this.#explosion = MCComponent.obtain(EXPLOSION, 1);
    this.mcGrp.addChild(this.#explosion.movieClip);
  }

  #burn(blazes: readonly Blaze[]) {
    // Length and first entry are enough to compare, because a list is empty, a beginning of
    // BURNING, or FALLEN. One fire and the fallen smoke have the same length but differ in their
    // first entry.
    if (blazes.length === this.#blazes.length && blazes[0] === this.#blazes[0]) return;
    this.#blazes = blazes;
    this.smokeGrp.removeChildren();
    for (const clip of this.#clips) {
      // Place and scale were set for this building and must not go along with the clip when it is
      // given back.
      Object.assign(clip.movieClip, AS_IT_WAS);
      MCComponent.release(clip);
    }
    this.#clips = blazes.map(([name, x, y, scale]) => {
      const clip = MCComponent.obtain(name, -1);
      // Shares become pixels: on a building 200 wide and 100 high the first fire stands at 54,
      // -12.
      this.smokeGrp.addChild(Object.assign(clip.movieClip, { x: x * this.width, y: y * this.height, scaleX: scale, scaleY: scale }));
      return clip;
    });
  }

  #clearExplosion() {
    this.mcGrp.removeChildren();
    MCComponent.release(this.#explosion);
    this.#explosion = undefined;
  }
}

/**
 * May stand below the class, as it is read only when an item is created, after the module has run.
 */
const TREASURE_SIZE = '230,210';
const AS_IT_WAS = { x: 0, y: 0, scaleX: 1, scaleY: 1 } as const;

onReset(() => (pool = new Pool(KEPT)));
