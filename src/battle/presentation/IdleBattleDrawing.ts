/*
 * Turns the events of the idle battle into pictures. The simulation calls in as fields, waves,
 * bosses and units come and go, and the calls are passed on to the raid, the map, the lead
 * character and the effect processors. The map and the character belong to this object, while the
 * raid and the processors are shared instances. `prepare` puts map and character on the stage
 * before a fight is drawn, and `update` follows the battle's time.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { isInWindow } from '../../core/attention.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { MCDataCaches } from '../../core/clips/MCDataCaches.ts';
import { closeView, isOpenOrComing, openViewWithin } from '../../core/views.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import type { AIUnit } from '../simulation/units/AIUnit.ts';
import type { BattleDrawing } from '../simulation/BattleDrawing.ts';
import { BattleMgr } from '../simulation/BattleMgr.ts';
import type { BuffVo, PassiveEffectVo } from '../simulation/displayRecords.ts';
import { FightConst } from '../simulation/FightConst.ts';
import { SkillConfig } from '../simulation/skills/SkillConfig.ts';
import type { SkillTemplate } from '../simulation/skills/SkillTemplate.ts';
import { BuffProcessor } from './effects/BuffProcessor.ts';
import { SkillRenderManager } from './skills/SkillRenderManager.ts';
import { BattleRaid } from './stage/BattleRaid.ts';
import { openClouds, partAfter } from './stage/clouds.ts';
import { loadPictures, picturesOf } from './stage/land.ts';
import { MapEntity } from './stage/MapEntity.ts';
import { BornEntity } from './units/BornEntity.ts';
import { GoldDropEntity } from './units/GoldDropEntity.ts';
import { LeadAction, type MainCharacter } from './units/MainCharacter.ts';
import type { RoleEntity } from './units/RoleEntity.ts';
import { Unit } from './units/Unit.ts';
import { UnitMgr } from './units/UnitMgr.ts';
import { World } from './World.ts';

const { POS_LAYER, MAIN_CHARACTER_POS } = FightConst;
/** The fight waits no longer for the code of the boss's entrance. */
const BOSS_WAIT_MS = 2000;

/** Draws the idle battle on its stage. Another role gets its own. */
export class IdleBattleDrawing implements Partial<BattleDrawing> {
  /**
   * The raid is shared with others, so `destroy` leaves it alone and ends just the map's run and
   * the character.
   */
  private readonly raid = BattleRaid.getInstance();
  private readonly map = new MapEntity();
  private character?: MainCharacter;

  static getInst() {
    return singleton(IdleBattleDrawing);
  }

  constructor() {
    // A new name or a new appearance replaces the whole character instead of altering the one that
    // stands there.
    EventMgr.inst.on(GameEvent.CHANGE_ROLE_NAME, this.updateCharacter, this);
    EventMgr.inst.on(GameEvent.CHANGE_ROLE_APPEARANCE, this.updateCharacter, this);
  }

  /** Another role has logged in: of this one's battlefield nothing moves on unseen. */
  destroy() {
    this.map.stopRunMap();
    this.character?.destroy();
    this.character = undefined;
  }

  // where it shows

  getCharacter() {
    return this.character;
  }

  getRoleLayer() {
    return this.raid.grpRole;
  }

  getSkillLayer(region?: number) {
    return this.raid.getSkillLayer(region);
  }

  getScene() {
    return this.map.mapGroup;
  }

  getFlutterLayer() {
    return this.raid.grpToast;
  }

  // the battlefield

  prepare(scene: number) {
    // Repeated calls are harmless: a map that already has a parent is kept with its land, and a
    // different scene then arrives through `waveStarts`.
    if (!this.map.parent) {
      this.map.init(scene);
      this.raid.grpBackground.addChild(this.map);
    }
    // This covers both a character never made and one whose display was taken off its parent.
    if (!this.character?.display.parent) this.updateCharacter();
  }

  /** Whoever looks at something else finds the new land when they come back. */
  showClouds() {
    if (isInWindow()) return undefined;
    openClouds();
    // The result goes back to the caller, so the battle can wait for it; undefined above means
    // that there is nothing to wait for.
    return partAfter(loadPictures(picturesOf(user.levels.chapter.scene)));
  }

  nextField() {
    this.raid.dropPropEff();
    // a fight report that plays meanwhile keeps its effects
    if (!World.instance.reportMode) SkillRenderManager.getInst().removeAll();
  }

  /**
   * The same land rolls on, so the map id stays as it is, unlike in `waveStarts`.
   */
  drivesOn() {
    this.raid.dropPropEff();
    this.character?.play(LeadAction.WALK);
    this.map.startRunMap();
  }

  cheers() {
    this.raid.dropPropEff();
  }

  waveStarts(scene: number) {
    this.character?.play(LeadAction.WALK);
    // The land is set before the map starts to run, so the run begins on the new scene.
    // `entryDone` ends both the run and the walk.
    this.map.setMapId(scene);
    this.map.startRunMap();
  }

  entryDone() {
    this.character?.play(LeadAction.IDLE);
    this.map.stopRunMap();
  }

  bossComing() {
    this.raid.playBossComingEff();
  }

  openBossIntroduction(heroId: number) {
    openViewWithin(BOSS_WAIT_MS, 'BossIntrduceView', { heroId });
  }

  isBossIntroductionOpen() {
    return isOpenOrComing('BossIntrduceView');
  }

  fightBegins() {
    // Recording starts here and is ended by `fightEnds`, so the two calls belong together.
    MCDataCaches.startRecordBattleSkill();
    for (const unit of BattleMgr.getInst().bothSides(true)) {
      // Cut-ins are loaded ahead for the unit's own effects and those of its `sk2` skill. A unit
      // without either adds nothing: the list falls back to empty and the id to 0.
      const { effectList = [], sk2 = 0 } = unit.getInfo();
      const skill = SkillConfig.getInstance().getSkillTemplate(sk2);
      BuffProcessor.getInst().loadCutins([...effectList, ...(skill?.effectList ?? [])]);
    }
  }

  fightEnds() {
    MCDataCaches.exitRecordBattleSkill();
  }

  chapterDone() {
    // An introduction still open from the last boss is closed before the cached clips are cleared.
    closeView('BossIntrduceView');
    MCDataCaches.clear();
  }

  // units

  createUnit(unit: AIUnit) {
    return new Unit(unit);
  }

  addUnits(units: readonly AIUnit[], visible: boolean) {
    this.raid.addUnits(units, visible);
  }

  /** They come with a flash, and will leave coins. */
  enemiesBorn(heroes: readonly AIUnit[]) {
    for (const hero of heroes) {
      const role: RoleEntity | undefined = hero.drawing.getEntity();
      // A unit without a figure gets neither flash nor coins, and the others go on.
      if (!role) continue;
      role.getOrAddEntity(BornEntity).play();
      // The coins' display is handed to the raid and not left inside the figure, which is
      // destroyed after its unit falls.
      this.raid.addDrop(role.getOrAddEntity(GoldDropEntity).dropDisplay);
    }
  }

  formationChanged(heroIds: readonly number[]) {
    // The ids are copied, so the cache can never alter the caller's read-only list.
    MCDataCaches.changeUserFormation([...heroIds]);
  }

  processBuff(record: BuffVo) {
    BuffProcessor.getInst().processBuff(record, BattleMgr.getInst());
  }

  processPe(record: PassiveEffectVo) {
    BuffProcessor.getInst().processPe(record, BattleMgr.getInst());
  }

  // the lead character

  tap(target: AIUnit, template: SkillTemplate | undefined) {
    // In the background a tap draws nothing at all; here just the picture is skipped, as the
    // damage is not dealt in this class.
    if (BattleMgr.getInst().isBackground()) return;
    this.character?.playNormalAttackEffect(target, template);
    this.character?.play(LeadAction.SHOT);
  }

  leadSkill(template: SkillTemplate | undefined, targets: readonly AIUnit[]) {
    // A skill without a template has nothing to show and is passed over, as is one cast in the
    // background.
    if (template && !BattleMgr.getInst().isBackground()) this.character?.playAttackEffect(template, targets);
  }

  private updateCharacter() {
    // The old character goes first, so two never stand on the field. If the appearance has no
    // picture yet, none is made, which is why other methods reach it with `?.`.
    this.character?.destroy();
    this.character = undefined;
    const picture = user.appearance.skinModel?.picture;
    if (!picture) return;
    this.character = UnitMgr.getInstance().createCharacter(picture);
    // The character joins the units' layer at its own depth, and the sorting afterwards puts it in
    // its place among them.
    this.raid.addRole(this.character.display, POS_LAYER[MAIN_CHARACTER_POS]);
    this.raid.sortRole();
  }

  // time

  pause() {
    World.instance.pause();
  }

  resume() {
    World.instance.resume();
  }

  update(dt: number) {
    // The bubble gets the battle's `dt`, so it keeps the battle's time and not that of a clock of
    // its own.
    this.character?.getSpeakPop()?.updateFrame(dt);
    // With no unit in the list `first` is undefined, and the aim is hidden and keeps its last
    // place. Otherwise it is moved at each update to the first unit's coordinates.
    const [first] = BattleMgr.getInst().getUnits(true, true);
    // nobody is pointed at who has fallen
    this.raid.aim.visible = first !== undefined;
    if (first) this.raid.aimAt(first.getInfo().coord);
  }
}
