import { EventMgr } from '../../../boot/EventMgr.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { AppearanceKind } from '../../../core/kinds/AppearanceKind.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import type { UiImage } from '../../../engine/components/UiImage.ts';
import type { Point } from '../../../engine/display/space.ts';
import { onReset } from '../../../engine/reset.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { MapFigure } from '../../../heroes/commander/MapFigure.ts';
import { uniformOf } from '../../../heroes/commander/uniforms.ts';
import { GunFightConfig, pointOf } from '../GunFightConfig.ts';
import type { GunFighterRecord } from '../GunFightRecord.ts';
import { GunFightUtils } from '../GunFightUtils.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';

const { anchorOffsetX, anchorOffsetY } = GunFightUtils.playerConfig;
const NAME = { own: 0xfecb00, comrade: 0x6ce2f4, enemy: 0xf33737 } as const;
const BAR = { own: 'zjm_bar_xt2_png', enemy: 'zjm_bar_xt_png' } as const;
/** The own side fights upwards, the other one down. */
const ATTACK = { own: 'atkup', enemy: 'atkdown' } as const;
/** A shot on its way, in ms; muzzle and target above the feet, in pixels. */
const SHOT = { own: 54, enemy: 18, target: 36, ms: 130, wait: 270 } as const;
/** The arrow above the player's own soldier goes up and down. */
const POINTS = { high: -50, low: -38, ms: 350 } as const;
/** Fighters march in two files: so far from the middle of the lane. */
const FILE = 16;
const KEPT = 20;
let pool = new Pool<GunFightScenePlayerItem>(KEPT);

export interface GunFightScenePlayerItem extends Skins.GunFightScenePlayerItemSkin {}

/** Somebody who fights on a lane. */
export class GunFightScenePlayerItem extends MapFigure {
  campId = 0;
  curRoad = 0;
  curGrid = 0;
  /** Where their lane ends: at the enemy's building. */
  finalPos: Point | undefined;
  heroScale = 0;
  readonly #war = GunFightViewModel.getInst();
  #looks = '';
  #effectId = 0;
  #effect: MCComponent | undefined;
  #aura: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.GunFightScenePlayerItemSkin';
    Object.assign(this, { anchorOffsetX, anchorOffsetY, touchEnabled: false, touchChildren: false });
    this.bar.slideDuration = 0;
    // lower than the pictures' edges
    for (const part of [this.bar.bg, this.bar.thumb as UiImage]) part!.scale9Grid = undefined;
  }

  /** Not on the map yet. */
  static create(camp: number, lane: number, cell: number, record: GunFighterRecord): GunFightScenePlayerItem {
    const figure = pool.get() ?? new GunFightScenePlayerItem();
    const cells = GunFightConfig.getMapsByCamp(lane);
    const isOurs = camp === user.gunFight.bc;
    const end = isOurs ? cells.at(-1) : cells[0];
    const file = (record.aid >> 1) % 2 ? FILE : -FILE;
    Object.assign(figure, { campId: camp, curRoad: lane, finalPos: end && pointOf(end.pos), visible: true, anchorOffsetX: anchorOffsetX + file });
    figure.bar.fullImg = isOurs ? BAR.own : BAR.enemy;
    figure.setPlayerInfo(record, cell);
    return figure;
  }

  static release(figure: GunFightScenePlayerItem): void {
    figure.close();
    pool.put(figure);
  }

  setPlayerInfo({ aid, name, ap, md, killer, mk, hp, bfId }: GunFighterRecord, cell: number): void {
    const isOnStreak = killer !== 0;
    this.curGrid = cell;
    this.nameTxt.text = name;
    const isOwn = aid === user.userInfo.userId;
    this.nameTxt.textColor = this.campId !== user.gunFight.bc ? NAME.enemy : isOwn ? NAME.own : NAME.comrade;
    // bars tell the camps apart; all names together would hide each other
    this.nameTxt.visible = isOwn || isOnStreak;
    this.#pointOut(isOwn);
    this.killGrp.visible = isOnStreak;
    this.killBit.text = isOnStreak ? BigNumUtils.format(mk) : '0';
    this.bar.setProgressValue(100 * hp, 100);
    this.#dress(uniformOf(md, aid, this.campId === user.gunFight.bc), ap?.[AppearanceKind.WEAPON] ?? 0, isOnStreak ? GunFightConfig.getBossScale(mk) : GunFightConfig.heroScale);
    if (bfId) this.#showEffect(bfId);
    if (isOnStreak) this.#showAura();
  }

  /** Their own soldier is found at a glance: a ring below, an arrow above. */
  #pointOut(isOwn: boolean) {
    if (isOwn === this.ownGrp.visible) return;
    this.imgOwn.visible = this.ownGrp.visible = isOwn;
    stopTweens(this.pointImg);
    const { high, low, ms } = POINTS;
    if (isOwn) tween(this.pointImg, { loop: true }).set({ y: high }).to({ y: low }, ms).to({ y: high }, ms);
  }

  /** Records come all the time: who looks as before goes on with what they do. */
  #dress(skin: number, weapon: number, scale: number) {
    const looks = [skin, weapon, scale].join();
    if (looks === this.#looks) return;
    const action = this.animator?.action;
    const facing = Math.sign(this.animator?.scaleX ?? 1);
    this.#looks = looks;
    this.heroScale = scale;
    this.dress({ [AppearanceKind.SKIN]: skin, [AppearanceKind.WEAPON]: weapon }, scale);
    if (this.animator) this.animator.scaleX = facing * scale;
    if (action) this.act(action);
    this.effectGrp.scaleX = this.effectGrp.scaleY = GunFightConfig.effScale;
  }

  #showEffect(id: number) {
    if (id === this.#effectId) return;
    this.#effectId = id;
    MCComponent.release(this.#effect);
    const name = GunFightConfig.getEventBaseVo(id)?.eff;
    this.#effect = name ? MCComponent.obtain(name, -1) : undefined;
    if (this.#effect) this.effectGrp.addChild(this.#effect.movieClip);
  }

  #showAura() {
    if (this.#aura) return;
    this.#aura = MCComponent.obtain(GunFightConfig.godlikeEff, -1);
    this.bossGrp.addChild(this.#aura.movieClip);
  }

  // --- the way ---

  /** Plans it, and doesn't go yet. */
  setStep(x: number, y: number): Point | undefined {
    const step = { x, y };
    this.steps = [step];
    this.moveTime = Math.hypot(x - this.x, y - this.y) * GunFightConfig.heroMove2;
    return step;
  }

  pos(x: number, y: number, isWalking: boolean): void {
    if (x === this.x && y === this.y) {
      this.#fight();
      return;
    }
    if (isWalking) {
      this.walk();
      return;
    }
    Object.assign(this, { x, y });
    if (this.#isAtEnd) this.visible = false;
  }

  walk(): void {
    const step = this.steps.shift();
    if (step) this.go(step, this.moveTime);
  }

  protected override arrived(): void {
    if (this.steps.length) {
      this.walk();
      return;
    }
    this.stop();
    this.#fight();
    if (!this.#isAtEnd) return;
    const id = this.#war.getBuildId(this.curRoad, this.campId);
    if (id) EventMgr.inst.event(GameEvent.GUNFIGHT_DESTORY_BUILD, { id });
    this.visible = false;
  }

  get #isAtEnd() {
    return this.finalPos !== undefined && this.x === this.finalPos.x && this.y === this.finalPos.y;
  }

  /** Whoever stands shoots as soon as the first enemy of the lane is near. */
  #fight() {
    const isOurs = this.campId === user.gunFight.bc;
    const enemy = this.#war.getFirstEnemy(this.#war.getEnemyBc(this.campId), this.curRoad);
    const place = enemy && this.#war.isShowAttack(this.curGrid, enemy.pos) && this.#war.getPlace(enemy.pos, this.curRoad);
    if (place) this.#shootAt(place, isOurs ? 'own' : 'enemy');
    else this.act('idle');
  }

  #shootAt({ x, y }: Point, side: keyof typeof ATTACK) {
    if (this.animator?.action === ATTACK[side]) return;
    this.turnTo(x);
    this.act(ATTACK[side]);
    const start = { x: 0, y: -SHOT[side] };
    const end = { x: x - this.x, y: y - this.y - SHOT.target };
    this.shotImg.visible = true;
    this.shotImg.rotation = (Math.atan2(end.y - start.y, end.x) * 180) / Math.PI;
    tween(this.shotImg, { loop: true }).set({ ...start, alpha: 1 }).to(end, SHOT.ms).set({ alpha: 0 }).wait(SHOT.wait);
  }

  /** Nothing flies from who does something else. */
  override act(action: string): void {
    super.act(action);
    if (Object.values<string>(ATTACK).includes(action)) return;
    stopTweens(this.shotImg);
    this.shotImg.visible = false;
  }

  close(): void {
    this.stop();
    for (const clip of [this.#effect, this.#aura]) MCComponent.release(clip);
    this.#effect = this.#aura = this.finalPos = undefined;
    this.#looks = '';
    this.#effectId = this.campId = this.curRoad = this.curGrid = this.heroScale = 0;
    this.undress();
    this.#pointOut(false);
    this.removeSelf();
    Object.assign(this, { visible: true, x: 0, y: 0 });
    this.killGrp.visible = false;
  }
}

onReset(() => (pool = new Pool(KEPT)));
