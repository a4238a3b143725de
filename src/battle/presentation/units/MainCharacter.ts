import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { Container } from '../../../engine/display/Container.ts';
import type { Point } from '../../../engine/display/space.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { App } from '../../../framework/App.ts';
import type { H5SoundPlayer } from '../../../core/sound/H5SoundPlayer.ts';
import type { AIUnit } from '../../simulation/units/AIUnit.ts';
import { host } from '../../simulation/BattleHost.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { BattleConst, FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import type { SkillTemplate } from '../../simulation/skills/SkillTemplate.ts';
import type { Figure } from '../Figure.ts';
import { isStoryShown, shownBattle } from '../shownBattle.ts';
import { ShakeHandle } from '../skills/ShakeHandle.ts';
import { SkillMasking } from '../skills/SkillMasking.ts';
import { SkillRenderManager } from '../skills/SkillRenderManager.ts';
import { SkillScript } from '../skills/SkillScript.ts';
import { shownRaid } from '../stage/shownRaid.ts';
import { SpeakPop } from './SpeakPop.ts';
import { Walk } from './Walk.ts';

/** What the lead character does: the numbers of `play`. */
export const LeadAction = {
  WALK: 0, IDLE: 1, SHOT: 2, POSE: 3, DIE: 4, JUMP: 5, IDLE2: 6, LONG_SHOT: 7, SUSTAINED_SHOT: 8, SHOT_END: 9,
} as const;

/** Where skeletons of commanders and of weapons hold the weapon. */
export const WEAPON_SLOT = 'WuQi';

/** Animations that follow each other. After those that `returns` it stands again. */
interface Sequence {
  animations: readonly string[];
  loop?: boolean;
  returns?: boolean;
}

const SUSTAINED: Sequence = { animations: ['atksus', 'atkend'], returns: true };
const SEQUENCES: Readonly<Record<number, Sequence>> = {
  [LeadAction.WALK]: { animations: ['walk'], loop: true },
  [LeadAction.IDLE]: { animations: ['idle'], loop: true },
  [LeadAction.SHOT]: SUSTAINED,
  [LeadAction.POSE]: { animations: [], returns: true },
  [LeadAction.DIE]: { animations: ['die'] },
  [LeadAction.JUMP]: { animations: ['jump'] },
  [LeadAction.IDLE2]: { animations: ['idle2'], loop: true },
  [LeadAction.LONG_SHOT]: { animations: ['atkstart', 'atksus', 'atkend'] },
  [LeadAction.SUSTAINED_SHOT]: SUSTAINED,
  [LeadAction.SHOT_END]: { animations: ['atkend'] },
};

/** Over everybody, for a skill, and how long it stays there after its pose. */
const POSE_DEPTH = 9999;
const POSE_REST_MS = 1500;

/** The commander on the battlefield: stands behind its heroes, fires at a tap and casts three skills. */
export class MainCharacter implements Figure {
  readonly uid = 'leader';
  readonly zIndex = FightConst.POS_LAYER[FightConst.MAIN_CHARACTER_POS];
  readonly $avatar = Object.assign(new Container(), { name: 'leader' });
  side: number = FightConst.SIDE_CHARACTER;
  action: number = LeadAction.IDLE;
  private spine?: SpineAnimator;
  private speakPop?: SpeakPop;

  static create() {
    return new MainCharacter();
  }

  init(spine: SpineAnimator, side: number) {
    this.spine = spine;
    this.side = side;
    // skeletons face left
    spine.scaleX = side === FightConst.SIDE_CHARACTER ? -1 : 1;
    spine.setScale(this.getScale());
    this.$avatar.addChild(spine);
    this.speakPop ??= SpeakPop.create(shownRaid().grpSpeak);
  }

  destroy() {
    App.TimerMgr.removeAll(this);
    this.$avatar.removeSelf();
    this.spine?.removeSelf();
    this.spine?.destroy();
    this.speakPop?.destroy();
    this.spine = this.speakPop = undefined;
  }

  // where it is

  get display() {
    return this.$avatar;
  }

  getCenterCoord(): Point {
    const { x, y } = this.$avatar;
    return { x, y: y - (this.spine?.display?.height ?? 0) / 2 };
  }

  getScale() {
    return FightInit.size || 1;
  }

  getSpeakPop() {
    return this.speakPop;
  }

  pos(x: number, y: number) {
    Object.assign(this.$avatar, { x, y, zIndex: y });
  }

  coord({ x, y }: Point) {
    this.pos(x, y);
  }

  moveTo(point: Point, duration: number) {
    (this.$avatar.getComponent(Walk) ?? this.$avatar.addComponent(Walk)).moveTo(point, duration);
  }

  render(dt: number) {
    this.$avatar.getComponent(Walk)?.update(dt);
  }

  // what it does

  play(action: number) {
    const sequence = SEQUENCES[action];
    if (!sequence || !this.spine) return;
    if (this.action === LeadAction.POSE) App.TimerMgr.doTimer(POSE_REST_MS, 1, this.stepBack, this);
    this.action = action;
    this.spine.timeScale = FightInit.leadAtkTime * battleSpeed.getTimeScale();
    if (action === LeadAction.SHOT && !isStoryShown()) this.speakPop?.showCharacterTalk();
    if (action === LeadAction.POSE) this.pose(this.spine);
    else this.playFrom(sequence, 0);
  }

  /** With empty hands, or with its weapon again. */
  arm(isArmed: boolean) {
    this.spine?.hideSlot(isArmed ? '' : WEAPON_SLOT);
  }

  showStoryTalk() {
    this.speakPop?.showStoryMainTalk();
  }

  /** In front of everybody until what it is playing has ended. */
  private pose(spine: SpineAnimator) {
    App.TimerMgr.remove(this.stepBack, this);
    this.setDepth(POSE_DEPTH);
    spine.clear();
    spine.after(() => this.playFrom(SEQUENCES[LeadAction.POSE], 0));
  }

  private stepBack() {
    this.setDepth(this.zIndex);
  }

  private setDepth(zIndex: number) {
    this.$avatar.zIndex = zIndex;
    EventMgr.inst.event(GameEvent.BATTLE_ENTITY_SORT);
  }

  /** A newer sequence ends this one. */
  private playFrom(sequence: Sequence, index: number) {
    const { spine } = this;
    if (!spine) return;
    spine.clear();
    const { animations, loop = false, returns } = sequence;
    if (index >= animations.length) {
      if (returns) this.play(LeadAction.IDLE);
      return;
    }
    if (!loop) spine.after(() => this.playFrom(sequence, index + 1));
    spine.play(animations[index], loop);
  }

  // what it fires

  /** Its shot with the weapon and skin of the moment. */
  get normalAttackTemplate() {
    return host.shotTemplate();
  }

  playNormalAttackEffect(target: AIUnit, template = this.normalAttackTemplate) {
    if (template) this.playAttackEffect(template, [target]);
    (App.SoundMgr.getPlayer() as H5SoundPlayer | undefined)?.playGun();
  }

  /** The effects of a shot or a skill. When its hits land is decided elsewhere. */
  playAttackEffect(template: SkillTemplate, targets: readonly AIUnit[]) {
    const battle = shownBattle();
    const scripts = SkillRenderManager.getInst();
    const infos = targets.map((target) => target.getInfo());
    const script = SkillScript.create(battle, template, BattleConst.mainCharacterData, infos);
    scripts.push(script);
    ShakeHandle.shake(template, battle.getScene());
    if (!scripts.skillScripts.some((one) => one instanceof SkillMasking)) {
      SkillMasking.mask(template, this, targets.map((target) => target.drawing.getEntity()), shownRaid().grpRole);
    }
    script.start();
  }
}
