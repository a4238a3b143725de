import type { Container } from '../../engine/display/Container.ts';
import type { Point } from '../../engine/display/space.ts';
import type { AbstractAction } from './actions/AbstractAction.ts';
import type { AIUnit } from './units/AIUnit.ts';
import type { DamageResultData } from './DamageResultData.ts';
import type { BuffVo, PassiveEffectVo } from './displayRecords.ts';
import type { SkillTemplate } from './skills/SkillTemplate.ts';

// The one way from the simulation to the screen. The simulation tells what happens and asks nothing
// that a fight depends on: without a drawing, or with one that fails, every battle runs to the same end.
//
//   BattleMgr.getInst().drawing = IdleBattleDrawing.getInst();   // guarded against failures from then on
//
// Back from the screen come only `execSingleTarget`, `execute` and `actionOver` of an action, when
// its strikes are seen to land; an action that hears nothing lands them by its protect time.

/** Where the effects, buffs and floating numbers of a battle are shown. */
export interface SkillContext {
  /** The figure of a unit; -1 and -2 stand for the lead character. */
  getRoleEntity(uid: string | number): any;
  /** 1 the floor, 2 among the units, otherwise over everything. */
  getSkillLayer(region?: number): Container | undefined;
  /** Holds the land: screens shake by moving it. */
  getScene(): Container | undefined;
  getFlutterLayer(): Container | undefined;
  /** The battle goes on without being shown. */
  isBackground(): boolean;
}

/** Draws one unit. Made by `createUnit` of the battle's drawing. */
export interface UnitDrawing {
  /** The figure on the stage. */
  getEntity(): any;
  /** Hit points and anger are known: the bars of a hero. */
  initHp(hp: number, totalHp: number, anger: number, angerCap: number, angerShown: boolean): void;
  hpChanged(hp: number): void;
  angerChanged(anger: number): void;
  /**
   * A hit that took something, after the unit's own bookkeeping. At 0 hit points the unit is dead: the
   * server has been told, only the dying is left to show.
   */
  afterDamage(result: DamageResultData): void;
  healed(amount: number): void;

  attack(action: AbstractAction): void;
  /** Back to the usual depth and buff icons, also after an attack that was cut short. */
  attackFinish(): void;

  /** Plays an animation of the skeleton. */
  playAction(name: string, loop: boolean): void;
  pos(point: Point): void;
  moveTo(point: Point, duration: number): void;
  setVisible(visible: boolean): void;
  /** The battle is shown again: the unit stands where it belongs. */
  resume(): void;

  /** The wave is over: no buffs are left on the unit. */
  clear(): void;
  destroy(): void;
}

/** Draws the idle battle. */
export interface BattleDrawing extends Omit<SkillContext, 'getRoleEntity' | 'isBackground'> {
  /** The lead character, and the layer that it shares with the units. */
  getCharacter(): any;
  getRoleLayer(): Container | undefined;

  /** A unit joins an army; its descriptor says who it is and where it stands. */
  createUnit(unit: AIUnit): Partial<UnitDrawing> | undefined;
  /** Puts units on the stage, each at the depth of its position. */
  addUnits(units: readonly AIUnit[], visible: boolean): void;

  /** The battle is built: the map of this scene and the lead character are needed, once. */
  prepare(scene: number): void;
  /** Clouds cover the screen while the battlefield changes. Answers when the new land has come. */
  showClouds(): Promise<unknown> | undefined;
  /** The next wave's field: what the last one dropped is collected, running skill effects end. */
  nextField(): void;
  /** The server takes its time to confirm a won wave: what has dropped is collected, and the army drives on. */
  drivesOn(): void;
  /** The same after a boss: the army celebrates where he has fallen. */
  cheers(): void;
  /** Enemies appear, not yet visible. */
  enemiesBorn(heroes: readonly AIUnit[]): void;
  /** A wave starts: the lead character walks, the map of this scene scrolls. */
  waveStarts(scene: number): void;
  bossComing(): void;
  /** The enemies have arrived: the lead character stands, the map stops. */
  entryDone(): void;
  openBossIntroduction(heroId: number): void;
  isBossIntroductionOpen(): boolean;
  /** The rounds of a fight begin or end. */
  fightBegins(): void;
  fightEnds(): void;
  /** A natural round of a fight begins or is over, or within it the turn of a unit begins. */
  roundBegins(): void;
  roundEnds(): void;
  turnBegins(unit: AIUnit): void;
  /** A chapter is done and everything is built anew. */
  chapterDone(): void;
  /** The player's heroes have changed, given by their ids. */
  formationChanged(heroIds: readonly number[]): void;

  /** The lead character fires a tap at the target. The shot's template tells how it looks. */
  tap(target: AIUnit, template: SkillTemplate | undefined): void;
  /** The lead character's skill, on all its targets or one shot of it on one target. */
  leadSkill(template: SkillTemplate | undefined, targets: readonly AIUnit[]): void;

  processBuff(record: BuffVo): void;
  processPe(record: PassiveEffectVo): void;

  /** The battle goes on without being shown, or is shown again. */
  pause(): void;
  resume(): void;
  /** Every battle tick, in battle milliseconds. */
  update(dt: number): void;
}

const nothing = () => undefined;

/** The whole drawing, of which any part may be missing. What it throws is reported, and the battle goes on. */
export function guarded<T extends BattleDrawing | UnitDrawing>(drawing: Partial<T>): T {
  return new Proxy(drawing, {
    get(target, key) {
      const member = Reflect.get(target, key);
      if (typeof member !== 'function') return nothing;
      return (...args: unknown[]) => {
        try {
          return member.apply(target, args);
        } catch (error) {
          console.error(error);
          return undefined;
        }
      };
    },
  }) as T;
}

export const noDrawing = guarded<BattleDrawing>({});
export const noUnitDrawing = guarded<UnitDrawing>({});
