/*
 * Turns records of buffs and passive effects into clips on units and words that float over them. A
 * record leads to its config row, and that row to one of "skill_effecttype", which says how it
 * looks; what lacks its row or its unit shows nothing. Clips are kept by the unit's BuffEntity and
 * words go to FlutterTextProcessor, so this class holds no state and gets the battle as a context
 * with each call.
 */
import { TableReader } from '../../../core/tables/TableReader.ts';
import { resources } from '../../../engine/resources/resources.ts';
import { singleton } from '../../../framework/singleton.ts';
import type { SkillContext } from '../../simulation/BattleDrawing.ts';
import { type BuffVo, BuffVoCode, type EffectTargetVo, type PassiveEffectVo } from '../../simulation/displayRecords.ts';
import { SkillConfig } from '../../simulation/skills/SkillConfig.ts';
import { PLATES } from '../skills/CutinBand.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { BuffEntity, STATE_LOC } from './BuffEntity.ts';
import { EffectEntity } from './EffectEntity.ts';
import type { EffectType } from './EffectType.ts';
import { FlutterKind } from './flutterMotions.ts';
import { FlutterTextProcessor, type FlutterValue } from './FlutterTextProcessor.ts';

/** Shows what buffs and passive effects do, for every battle: clips on units, and words that float up. */
export class BuffProcessor {
  static readonly keep = true;

  static getInst() {
    return singleton(BuffProcessor);
  }

  processBuff(record: BuffVo, context: SkillContext, showText = true) {
    const row = this.getBuff(record.bid);
    const role: RoleEntity | undefined = context.getRoleEntity(record.uid);
    if (!row || !role) return;
    if (record.c === BuffVoCode.REMOVE) {
      // Comes before the background check: a clip put on while the battle was seen has to go even
      // when nobody is looking. The id is the one that playEffect has added it under.
      role.getEntity(BuffEntity)?.removeEffect(Number(row.effecttypeid));
      return;
    }
    if (context.isBackground()) return;
    const isAdded = record.c === BuffVoCode.ADD;
    const isActing = record.c === BuffVoCode.EFFECT;
    // Adding and acting have a look of their own each; any other code leads to no type and ends
    // here.
    const type = this.getEffectType(isAdded ? row.effecttypeid : isActing ? row.effecttypeid2 : undefined);
    if (!type) return;
    if (isAdded) this.playEffect(role, type);
    // Only an acting buff hands its record on, so the word for a newly added one comes without a
    // number.
    if (showText) this.showText(role, type, isActing ? record : undefined);
  }

  processPe(record: PassiveEffectVo, context: SkillContext) {
    const row = this.getPe(record.eid);
    if (!row || context.isBackground()) return;
    this.showType(context.getRoleEntity(record.uid), this.getEffectType(row.effecttypeid));
    const type = this.getEffectType(row.effecttypeid2);
    // The first type belongs to the unit that has the effect and shows no number; the second goes
    // to each target along with that target's record.
    for (const target of record.ts ?? []) this.showType(context.getRoleEntity(target.uid), type, target);
  }

  /** Cut-ins among these effects show so shortly that their pictures have to be there. */
  loadCutins(effects: readonly number[]) {
    for (const id of effects) {
      const type = this.getEffectType(this.getPe(id)?.effecttypeid);
      if (!type?.fonticon || Number(type.fontposition) !== FlutterKind.CUT_IN) continue;
      // Not awaited: loading only starts here, and the caller goes on at once.
      for (const picture of [type.fonticon, ...PLATES]) void resources.load(picture);
    }
  }

  getBuff(id: number) {
    return SkillConfig.getInstance().getBuffTemplate(id);
  }

  getPe(id: number) {
    return SkillConfig.getInstance().getEffectTemplate(id);
  }

  getEffectType(id: number | string | undefined): EffectType | undefined {
    return TableReader.row('skill_effecttype', Number(id));
  }

  /** Puts a type's clip on a unit, once. False when it has it already, or shows more important ones. */
  playEffect(role: RoleEntity | undefined, type: EffectType) {
    // Checked before getOrAddEntity, so that a type without a clip gives the unit no BuffEntity.
    if (!role || !type.effecticonu || type.effecticonu === '-1') return false;
    const effects = role.getOrAddEntity(BuffEntity);
    const priority = Number(type.show ?? 0);
    // An equal priority is enough to take a place. With room for two and clips of 3 and 5 showing,
    // a new 3 replaces the old 3, while a 2 is refused.
    if (effects.hasEffect(type.id) || !effects.checkPriority(priority)) return false;
    const entity = EffectEntity.create(role, type);
    if (this.isStateBuffEft(type)) effects.addStateBuff(entity, priority);
    else effects.addEffect(type.id, entity, priority);
    return true;
  }

  isStateBuffEft({ anchorx, anchory }: EffectType) {
    // State marks are known by their anchors alone, exactly -80 and 70. BuffEntity then moves them
    // into a column 33 apart, so the second one gets 37. Table cells may be strings, hence the
    // conversion.
    return Number(anchorx) === STATE_LOC.x && Number(anchory) === STATE_LOC.y;
  }

  setBuffEntityVis(role: RoleEntity | undefined, visible: boolean) {
    role?.setBuffEntityVis(visible);
  }

  private showType(role: RoleEntity | undefined, type: EffectType | undefined, record?: EffectTargetVo) {
    if (!role || !type) return;
    // The word does not depend on the clip: it floats even when playEffect refuses because the
    // clip is there already or more important ones fill the places.
    this.showText(role, type, record);
    this.playEffect(role, type);
  }

  /** The type's word, with the number of the record if there is one; or the number alone. */
  private showText(role: RoleEntity, type: EffectType, record?: EffectTargetVo) {
    // A number needs both a record and a font to write it in; if either is missing, at most the
    // word remains.
    const value: FlutterValue | undefined = record && type.scripticon ? { record, font: type.scripticon } : undefined;
    const texts = FlutterTextProcessor.getInst();
    // A number alone goes with the empty picture and floats like a plain word when the type names
    // no position. With neither word nor number, nothing floats.
    if (type.fonticon) texts.buff(role, type.fonticon, Number(type.fontposition), value);
    else if (value) texts.buff(role, SkillConfig.Assets.empty, Number(type.fontposition) || FlutterKind.WORD, value);
  }
}
