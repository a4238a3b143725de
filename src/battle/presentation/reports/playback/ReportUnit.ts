import { EventMgr } from '../../../../boot/EventMgr.ts';
import { TableReader } from '../../../../core/tables/TableReader.ts';
import type { Container } from '../../../../engine/display/Container.ts';
import type { Point } from '../../../../engine/display/space.ts';
import { App } from '../../../../framework/App.ts';
import { Rorizedova } from '../../../../framework/animation/Rorizedova.ts';
import type { UnitModel } from '../../../simulation/armies/UnitInfo.ts';
import { DamageResultData } from '../../../simulation/DamageResultData.ts';
import { FightConst } from '../../../simulation/FightConst.ts';
import { FightInit } from '../../../simulation/FightInit.ts';
import { round } from '../../../simulation/FightMath.ts';
import type { SkillTemplate } from '../../../simulation/skills/SkillTemplate.ts';
import { BattlePlayEvent } from '../../battleKinds.ts';
import { FlutterTextProcessor } from '../../effects/FlutterTextProcessor.ts';
import type { Fighter } from '../../Figure.ts';
import { fighterScale } from '../../stage/MapEntity.ts';
import { StateType } from '../../states/AIUnitState.ts';
import type { RoleEntity, RoleOwner } from '../../units/RoleEntity.ts';
import { UnitAnger } from '../../units/UnitAnger.ts';
import { UnitHp } from '../../units/UnitHp.ts';
import { UnitMgr } from '../../units/UnitMgr.ts';
import type { ReportUnitVo } from '../FightReport.ts';

const SKELETON = 'nanzhu1';
const DIE_DELAY = 300;

const clamp = (value: number, most: number) => Math.min(most, Math.max(0, value));

/** A unit of a fight report: keeps the hit points and anger that the results come to, and drives its figure. */
export class ReportUnit implements Fighter, RoleOwner {
  readonly uid: string;
  /** Its position. */
  readonly p: number;
  readonly type: number;
  readonly scale: number;
  /** Where it stands. */
  readonly coord: Point;
  readonly skin: Partial<UnitModel>;
  private hp: number;
  private anger: number;
  private entity?: RoleEntity;
  private isDead = false;

  static createReportUnit(data: ReportUnitVo, side: number) {
    return new ReportUnit(data, side);
  }

  private constructor(
    readonly data: ReportUnitVo,
    readonly side: number,
  ) {
    const { uid, p, t, ms, md } = data;
    this.uid = uid;
    this.p = p;
    this.type = t || FightConst.HERO;
    this.hp = clamp(data.hp, data.thp);
    this.anger = clamp(data.ag, FightInit.angerValue);
    this.scale = this.type === FightConst.MECHA ? FightInit.mechaScale : round((ms || 1) * FightInit.size * 100) / 100;
    this.skin = TableReader.row('skin_base', md) ?? {};
    this.coord = { ...UnitMgr.getInstance().getCoordByPos(p, side) };
    this.init();
  }

  private init() {
    const { uid, side, scale, skin } = this;
    const picture = skin.picture || SKELETON;
    const entity = (this.entity = UnitMgr.getInstance().createRoleEntity());
    entity.init({ uid, side, scale, model: { ...skin, picture } });
    entity.$owner = this;
    entity.zIndex = FightConst.POS_LAYER[this.p] ?? FightConst.ROLE_ZINDEX.hero;
    entity.spine = Rorizedova.createArmature(picture);
    entity.spine.setScale(scale);
  }

  /** How far from its target it stops. */
  get range() {
    return Number(this.skin.distance ?? 0);
  }

  getEntity() {
    return this.entity;
  }

  addToContainer(layer: Container) {
    const { entity } = this;
    if (!entity) return;
    if (this.type === FightConst.HERO) {
      const { thp, sa } = this.data;
      entity.initHp(this.hp, thp, this.anger, FightInit.angerValue, !sa);
    }
    entity.pos(this.coord);
    const scale = fighterScale();
    Object.assign(entity.display, { zIndex: entity.zIndex, scaleX: scale, scaleY: scale });
    layer.addChild(entity.display);
    entity.onAdd2Container();
  }

  destroy() {
    const { entity } = this;
    this.entity = undefined;
    if (!entity) return;
    entity.setBuffEntityVis(true);
    UnitMgr.getInstance().destroyUnit(entity);
  }

  // hit points and anger

  getHP() {
    return this.hp;
  }

  getTHP() {
    return this.data.thp;
  }

  getAnger() {
    return this.anger;
  }

  /** What has left the field changes no more. */
  setHp(value: number) {
    if (Number.isNaN(Number(value))) throw new Error(`setHp NaN ${value}`);
    if (!this.entity) return;
    const before = this.hp;
    this.hp = clamp(value, this.getTHP());
    this.entity.$renderDirty(UnitHp);
    if (this.side === FightConst.SIDE_RIGHT && this.hp !== before) {
      EventMgr.inst.event(BattlePlayEvent.PLAY_HP_UPDATE, this.hp - before);
    }
    if (this.hp <= 0) this.die();
  }

  reduceHp(amount: number) {
    try {
      this.setHp(this.hp - amount);
    } catch {
      console.error(`reduceHp value error, hp=${this.hp}，value=${amount}`);
    }
  }

  setAnger(value: number) {
    if (Number.isNaN(Number(value))) {
      console.error('ReportUnit', `${this.uid} setAnger NaN`);
      return;
    }
    this.anger = clamp(value, FightInit.angerValue);
    this.entity?.$renderDirty(UnitAnger);
  }

  changeAnger(change: number) {
    if (change) this.setAnger(this.anger + change);
  }

  /** A hit arrives, in pieces if it is split. The first of them takes what doesn't divide. */
  damaged(hit: DamageResultData) {
    const { splitNum, damage, isCritical, isBlocked } = hit;
    if (!splitNum) {
      this.afterDamage(hit);
      return;
    }
    const piece = Math.min(round(damage / splitNum), Math.floor(damage / (splitNum - 1)));
    for (let k = 0; k < splitNum; k++) {
      const part = DamageResultData.create(k ? piece : damage - piece * (splitNum - 1), isCritical, isBlocked);
      void App.TimerMgr.sleep(k * FightConst.DAMAGE_SPLIT_DELAY).then(() => this.afterDamage(part));
    }
    DamageResultData.recover(hit);
  }

  heal(amount: number) {
    this.reduceHp(-amount);
    if (this.entity) FlutterTextProcessor.getInst().healing(this.entity, amount);
  }

  private afterDamage(hit: DamageResultData) {
    const { damage, isCritical, isBlocked } = hit;
    DamageResultData.recover(hit);
    this.reduceHp(damage);
    const { entity } = this;
    if (!entity || !damage) return;
    if (this.hp > 0) entity.PlayHit();
    entity.struck(isCritical && !isBlocked);
    const texts = FlutterTextProcessor.getInst();
    if (isBlocked) texts.blocked(entity, damage);
    else if (isCritical) texts.crit(entity, damage);
    else texts.damage(entity, damage);
  }

  /** Once; the last hit is seen before the unit falls. */
  private die() {
    if (this.isDead) return;
    this.isDead = true;
    void App.TimerMgr.sleep(DIE_DELAY).then(() => this.entity?.setNextState(StateType.DIE));
  }

  /** Its death has been shown. */
  onDead() {
    this.destroy();
  }

  // what it does, until it falls

  private get actor() {
    return this.isDead ? undefined : this.entity;
  }

  playAction(name: string, loop: boolean) {
    this.actor?.playAction(name, loop);
  }

  moveTo(point: Point, ms: number) {
    this.actor?.moveTo(point, ms);
  }

  attack(template?: SkillTemplate) {
    const entity = this.actor;
    if (!entity) return;
    entity.playAction((template?.isAngerSkill() && this.skin.skillanime) || 'atk', false);
    if (this.type === FightConst.MECHA) entity.setDepth(FightConst.ROLE_ZINDEX.top);
    if (template?.skillhideeff === 1) entity.setBuffEntityVis(false);
  }

  attackFinish() {
    this.entity?.setDepth();
    this.entity?.setBuffEntityVis(true);
  }

  /** After an attack that was cut short: it stands where it belongs. */
  comeBack() {
    this.attackFinish();
    this.moveTo(this.coord, 0);
  }
}
