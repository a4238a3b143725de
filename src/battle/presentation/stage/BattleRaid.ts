import { EventMgr } from '../../../boot/EventMgr.ts';
import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import { versionDisable } from '../../../core/gates/edition.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH } from '../../../core/screenBorders.ts';
import { viewOf } from '../../../core/views.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { Group } from '../../../engine/components/Group.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import type { Point } from '../../../engine/display/space.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { App } from '../../../framework/App.ts';
import { Rorizedova } from '../../../framework/animation/Rorizedova.ts';
import { singleton } from '../../../framework/singleton.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { BattleStage } from './BattleStage.ts';
import { fighterLift, fighterScale } from './MapEntity.ts';

const INCOME_SYSTEM = 34;
const TO_CHEST_MS = 600;
const TO_PURSE_MS = 1000;
const GAP_MS = 10;
const REST_MS = 60;
const BOUNCE_MS = 200;
const TOP = 1000;
/** Size of a fighter. */
const BODY = 100;
const ALARM = { times: 3, upMs: 110, downMs: 370 };

/** Where coins fly to, and in what time. */
interface CoinTarget {
  display: DisplayObject;
  ms: number;
}

/** The stage of the idle battle. */
export class BattleRaid extends BattleStage {
  private bossLayer?: Group;
  private bsAnimator?: SpineAnimator;
  /** Coins on their way. */
  private readonly flying = new Set<DisplayObject>();
  /** What the tutorial points at when somebody is to be shot at. */
  readonly aim = this.grpTouch.addChild(Object.assign(new Group(), { width: BODY, height: BODY }));

  constructor() {
    super();
    EventMgr.inst.on(GameEvent.BATTLE_ENTITY_SORT, this.sortRole, this);
  }

  static getInstance() {
    return singleton(BattleRaid);
  }

  protected override get figureScale() {
    return fighterScale();
  }

  protected override fit() {
    super.fit();
    this.y = -fighterLift();
  }

  static addRaid(parent: Container) {
    const raid = this.getInstance();
    return raid.moveTo(parent, () => raid.clearRaid());
  }

  /** Follows the enemy's first fighter. */
  aimAt({ x, y }: Point) {
    // taps are taken on the whole window, of which the field is the lower middle
    const { width, height } = this.grpTouch;
    Object.assign(this.aim, { x: (width - DESIGN_WIDTH - BODY) / 2 + x, y: height - DESIGN_HEIGHT + y - BODY });
  }

  /** A group for each enemy. */
  private get drops() {
    return this.grpDrop.children as Container[];
  }

  addDrop(display: Container) {
    this.grpDrop.addChild(display);
  }

  clearRaid() {
    for (const layer of [this.grpBackground, this.grpRole, this.grpToast, this.grpSpeak]) layer.removeChildren();
    this.clearEffects();
    App.TimerMgr.remove(this.clearDropEffect, this);
    this.clearDropEffect();
  }

  playBossComingEff() {
    if (versionDisable()) return;
    const layer = (this.bossLayer ??= Object.assign(new Group(), {
      width: 0, height: 0, horizontalCenter: 0, verticalCenter: 0, touchEnabled: false, touchChildren: false,
    }));
    this.bsAnimator?.destroy();
    const animator = (this.bsAnimator = Rorizedova.createArmature('Bosslx_db_dh_1', this.bsAnimator));
    animator.play('idle', false);
    animator.after(() => {
      animator.destroy();
      layer.removeChildren();
      layer.removeSelf();
    });
    this.flashAlarm(layer);
    layer.addChild(animator);
    this.grpEffect.addChildAt(layer, TOP);
  }

  /** The edges of the screen glow red, as from a warning lamp. */
  private flashAlarm(layer: Group) {
    const { stageWidth: width, stageHeight: height } = stage;
    const alarm = Object.assign(new UiImage('zd_img_alarm_png'), { width, height, x: -width / 2, y: -height / 2, alpha: 0 });
    tween(layer.addChild(alarm), { times: ALARM.times }).to({ alpha: 1 }, ALARM.upMs, ease.quadOut).to({ alpha: 0 }, ALARM.downMs, ease.sineIn);
  }

  /** The coins of the last wave fly to where the player finds them. When that isn't shown, they are just gone. */
  dropPropEff() {
    const target = this.getCoinTerminalTarget();
    if (!target) this.clearDropEffect();
    const icons = this.drops.flatMap((group) => group.children).filter((icon) => !this.flying.has(icon));
    if (!target || !icons.length) return;
    const { display, ms } = target;
    stopTweens(display);
    display.scaleX = display.scaleY = 1;
    const place = display.toStage(display.width / 2, display.height / 2);
    icons.forEach((icon, i) => {
      this.flying.add(icon);
      stopTweens(icon);
      tween(icon).wait(i * GAP_MS).to(icon.parent!.fromStage(place.x, place.y), ms, ease.backIn);
    });
    tween(display)
      .wait((icons.length * GAP_MS) / 2 + ms)
      .to({ scaleX: 1.2, scaleY: 1.2 }, BOUNCE_MS, ease.bounceInOut)
      .to({ scaleX: 1, scaleY: 1 }, BOUNCE_MS, ease.bounceInOut);
    App.TimerMgr.doTimer(icons.length * GAP_MS + ms + REST_MS, 1, this.clearDropEffect, this);
  }

  /** Those that are empty wait for the enemies of the next wave to fall. */
  clearDropEffect() {
    this.flying.clear();
    for (const group of this.drops) if (group.numChildren) ComponentPool.release(group);
  }

  /** The chest of the income once there is one, before that the gold in the top bar. */
  getCoinTerminalTarget(): CoinTarget | undefined {
    const hasChest = checkSystemOpenCondition(INCOME_SYSTEM, false);
    const view: unknown = viewOf(hasChest ? 'BattleView' : 'HomeTopView');
    const { handUpGrp, grpGold } = (view ?? {}) as Partial<Record<'handUpGrp' | 'grpGold', DisplayObject>>;
    const display = hasChest ? handUpGrp : grpGold;
    return display && { display, ms: hasChest ? TO_CHEST_MS : TO_PURSE_MS / battleSpeed.getTimeScale() };
  }
}
