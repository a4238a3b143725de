/*
 * Stands between a simulated fighter and the figure on the stage. The fighter reports what
 * happens, and this class passes it on to a pooled RoleEntity, to the flying texts and to the
 * dropped gold. Hit points and anger flow the other way: a change just marks the bar dirty, and
 * the bar reads the value through getHP, getTHP or getAnger when it renders. Once destroy has
 * given the entity back, the reference is gone and later calls do nothing.
 */
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import type { Point } from '../../../engine/display/space.ts';
import { Rorizedova } from '../../../framework/animation/Rorizedova.ts';
import type { AbstractAction } from '../../simulation/actions/AbstractAction.ts';
import type { AIUnit } from '../../simulation/units/AIUnit.ts';
import { BattleData } from '../../simulation/BattleData.ts';
import type { UnitDrawing } from '../../simulation/BattleDrawing.ts';
import type { DamageResultData } from '../../simulation/DamageResultData.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { BuffEntity } from '../effects/BuffEntity.ts';
import { FlutterTextProcessor } from '../effects/FlutterTextProcessor.ts';
import { shownRaid } from '../stage/shownRaid.ts';
import { StateType } from '../states/AIUnitState.ts';
import { GoldDropEntity } from './GoldDropEntity.ts';
import type { RoleEntity, RoleOwner } from './RoleEntity.ts';
import { SpeakPop } from './SpeakPop.ts';
import { UnitAnger } from './UnitAnger.ts';
import { UnitHp } from './UnitHp.ts';
import { UnitMgr } from './UnitMgr.ts';

/** The last hit is seen before the unit falls. */
const DIE_DELAY = 200;
const AWARD_SCALE = 0.8;
/** Of each award; so many stand for large amounts, too. */
const MOST_AWARD_ICONS = 10;

/** Draws a fighter of the idle battle or of a story. */
export class Unit implements Partial<UnitDrawing>, RoleOwner {
  private entity?: RoleEntity;

  constructor(private readonly fighter: AIUnit) {
    const info = fighter.getInfo();
    const entity = (this.entity = UnitMgr.getInstance().createRoleEntity());
    entity.init(info);
    entity.$owner = this;
    entity.speakPop = SpeakPop.create(shownRaid().grpSpeak, entity);
    // Without a picture the unit keeps its entity, with bars and speech, but gets no spine.
    if (!info.model?.picture) return;
    entity.spine = Rorizedova.createArmature(info.model.picture);
    entity.spine.setScale(info.scale);
  }

  getEntity() {
    return this.entity;
  }

  // its values

  getHP() {
    return this.fighter.getHP();
  }

  getTHP() {
    return this.fighter.getTHP();
  }

  getAnger() {
    return this.fighter.getAnger();
  }

  initHp(hp: number, totalHp: number, anger: number, angerCap: number, angerShown: boolean) {
    this.entity?.initHp(hp, totalHp, anger, angerCap, angerShown);
  }

  hpChanged() {
    this.entity?.$renderDirty(UnitHp);
  }

  angerChanged() {
    this.entity?.$renderDirty(UnitAnger);
  }

  // fighting

  attack(action: AbstractAction) {
    const { entity, fighter } = this;
    if (!entity) return;
    // The depth and the hidden buffs last for the attack; attackFinish takes both back, without
    // asking whether they were set.
    if (fighter.type === FightConst.MECHA) entity.setDepth(FightConst.ROLE_ZINDEX.top);
    if (fighter.getReleaseSkill()?.getSkillTemplate()?.skillhideeff === 1) entity.setBuffEntityVis(false);
    entity.attack(action);
  }

  attackFinish() {
    this.entity?.setBuffEntityVis(true);
    this.entity?.setDepth();
  }

  /**
   * The fighter's hit points are already lowered when this runs, so they tell whether the hit was
   * fatal. A block outranks a critical hit: with both flags set, the blocked text appears and
   * struck gets false. Damage from a buff shows neither text nor struck here.
   */
  afterDamage({ damage, isBuff, isBlocked, isCritical }: DamageResultData) {
    const { entity, fighter } = this;
    if (!entity) return;
    const isAlive = fighter.getHP() > 0;
    if (isAlive) entity.PlayHit();
    const texts = FlutterTextProcessor.getInst();
    if (!isBuff) {
      entity.struck(isCritical && !isBlocked);
      if (isBlocked) texts.blocked(entity, damage);
      else if (isCritical) texts.crit(entity, damage);
      else texts.damage(entity, damage);
    }
    if (!isAlive) entity.setNextState(StateType.DIE, DIE_DELAY);
  }

  healed(amount: number) {
    if (this.entity) FlutterTextProcessor.getInst().healing(this.entity, amount);
  }

  /** Fallen: what it had lies on the ground, and with the last one of a boss wave the level's awards. */
  onDead() {
    // Fetched before destroy below, which drops the entity that holds it.
    const gold = this.entity?.getEntity(GoldDropEntity);
    gold?.drop();
    // The army counts as all dead just when its last unit falls, so the awards drop once and not
    // with each unit.
    if (gold && BattleData.getInstance().isBossWave && this.fighter.getMyArray()?.isAllDead()) dropAwards(gold);
    this.destroy();
  }

  // moving

  playAction(name: string, loop: boolean) {
    this.entity?.playAction(name, loop);
  }

  pos(point: Point) {
    this.entity?.pos(point);
  }

  moveTo(point: Point, duration: number) {
    this.entity?.moveTo(point, duration);
  }

  setVisible(visible: boolean) {
    if (this.entity) this.entity.display.visible = visible;
  }

  /**
   * Back to the place of its position, wherever a move had left the figure.
   */
  resume() {
    this.pos(this.fighter.getInfo().coord);
  }

  // its end

  clear() {
    this.entity?.setBuffEntityVis(true);
    this.entity?.removeEntity(BuffEntity);
  }

  destroy() {
    // The reference is cleared afterwards, so a second call, as after onDead, gives nothing back
    // twice.
    if (this.entity) UnitMgr.getInstance().destroyUnit(this.entity);
    this.entity = undefined;
  }
}

function dropAwards(gold: GoldDropEntity) {
  // A list of award keys separated by commas. Awards whose key is not in it, or whose item has no
  // icon, drop nothing.
  const shown = String(TableReader.getInit('dragon_init').barrierDrop ?? '').split(',');
  for (const { k, v } of user.levels.currentChallengeAward ?? []) {
    const icon = shown.includes(String(k)) ? ItemConfig.getData(k)?.icon : undefined;
    // An amount of 3 gives 3 icons, an amount of 250 gives 10.
    if (icon) gold.createDropItems(Math.min(Number(v), MOST_AWARD_ICONS), icon, AWARD_SCALE);
  }
}
