import { TableReader } from '../../../core/tables/TableReader.ts';
import type { MCComponent } from '../../../core/clips/MCComponent.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Rorizedova } from '../../../framework/animation/Rorizedova.ts';
import { singleton } from '../../../framework/singleton.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { ViewModel } from '../../../framework/views/ViewModel.ts';
import { services } from '../../../core/services.ts';
import type { UnitArray } from '../../simulation/armies/UnitArray.ts';
import { BattleMgr, type LastEnemyEntry, toEnemyEntry } from '../../simulation/BattleMgr.ts';

/** Damage by unit: the key is id and position. */
type Damage = Readonly<Record<string, number>>;

/** What each unit has dealt and taken until a result was shown. */
export interface WaveDamageStat {
  act: string;
  pas: string;
  act_dmg: Damage;
  act_defDmg: Damage;
  pas_dmg: Damage;
  pas_defDmg: Damage;
  state: 'BattleOver' | 'Fail';
}

/** Stands for the lead character among the units. */
export const LEAD_KEY = '1';
/** From so far above its place. */
const FALL = 130;
const RAYS = 'zdsl_mc_beigfm';
const FIREWORKS = 'zdsl_db_yanhua';

/** Figures of the idle battle's results, and how victories are celebrated. */
export class BattleViewModel extends ViewModel {
  static getInstance() {
    return singleton(BattleViewModel);
  }

  /** The lead character's damage in the wave of the last result. */
  get idleBattRoleSumHurt() {
    return BattleMgr.getInst().lastRoleHurt.sum;
  }

  get roleHurtToNpc(): Damage {
    return BattleMgr.getInst().lastRoleHurt.toNpc;
  }

  /** Takes the damage counted so far: both armies begin anew. */
  setBattleStat(army: UnitArray): WaveDamageStat {
    const enemy = army.getEnemyArray();
    const own = army.takeFigures();
    const others = enemy?.takeFigures();
    return {
      act: army.armyName,
      pas: enemy?.armyName ?? '',
      act_dmg: { ...own.atk_damage, [LEAD_KEY]: this.idleBattRoleSumHurt },
      act_defDmg: { ...others?.def_damage, [LEAD_KEY]: 0 },
      pas_dmg: others?.atk_damage ?? {},
      pas_defDmg: own.def_damage,
      state: services.idle.isWin ? 'BattleOver' : 'Fail',
    };
  }

  // each unit's share of the damage of its side

  dealActDmgHurtPerById(damage?: Damage): Damage {
    return shares(Object.entries(damage ?? {}));
  }

  dealActDefDmgPerById(damage?: Damage): Damage {
    return shares(Object.entries(damage ?? {}));
  }

  dealPassDmgPerById(damage: Damage, enemies: readonly LastEnemyEntry[]): Damage {
    return shares(enemies.map(({ idAddPos }) => [idAddPos, damage[idAddPos] ?? 0]));
  }

  /** The lead character's hits count as well. */
  dealPassDefDmgPerById(damage: Damage, enemies: readonly LastEnemyEntry[]): Damage {
    const byLead = this.roleHurtToNpc;
    return shares(enemies.map(({ idAddPos }) => [idAddPos, (damage[idAddPos] ?? 0) + (byLead[idAddPos] ?? 0)]));
  }

  /** The enemies of the last wave, or of this one if none has ended yet. */
  getLastEmenyDatas(): readonly LastEnemyEntry[] {
    const { lastEmenyDatas, pasArray } = BattleMgr.getInst();
    return lastEmenyDatas.length ? lastEmenyDatas : pasArray.getHeroUnits().map(toEnemyEntry);
  }

  /** What the next levels bring. */
  getNoticeTip(level: number): [level: number, text: string] {
    const rows = [...(TableReader.getConfig().dragon_notice?.entries() ?? [])].sort(([a], [b]) => Number(a) - Number(b));
    const row = rows.find(([, notice]) => Number(notice.level) >= level)?.[1];
    return [Number(row?.level ?? 0), row?.text ?? ''];
  }

  // celebrations

  /** Rays behind a title and fireworks over it. Answers the fireworks: who shows them destroys them. */
  playAniEffect(
    clip: MCComponent, clipGroup: Container, fireworks: SpineAnimator | undefined, fireworksGroup: Container,
  ): SpineAnimator {
    clip.source = RAYS;
    clip.playTimes = -1;
    Object.assign(clip.movieClip, { blendMode: 'add', scaleX: 1.5, scaleY: 1.5 });
    clipGroup.addChild(clip.movieClip);
    const shown = Rorizedova.createArmature(FIREWORKS, fireworks);
    shown.play('idle', true);
    fireworksGroup.removeChildren();
    return fireworksGroup.addChild(shown);
  }

  doGrpEff(group: DisplayObject) {
    tween(group).set({ alpha: 0 }).to({ alpha: 1 }, 250);
  }

  /** A defeat sinks in: its title falls on the board, heavily. */
  doLossEff(group: DisplayObject, title: DisplayObject) {
    for (const part of [group, title]) {
      stopTweens(part);
      this.doGrpEff(part);
    }
    tween(title).set({ anchorOffsetY: FALL }).to({ anchorOffsetY: 0 }, 450, ease.bounceOut);
  }

  /** The title slams down, and an echo of it spreads. */
  doImgEff(title: DisplayObject, echo: DisplayObject) {
    title.visible = echo.visible = true;
    tween(title).set({ alpha: 0.2, scaleX: 3, scaleY: 3 }).to({ alpha: 1, scaleX: 1, scaleY: 1 }, 250);
    echo.blendMode = 'add';
    tween(echo)
      .set({ alpha: 0, scaleX: 1, scaleY: 1 })
      .to({ alpha: 0.25, scaleX: 1.05, scaleY: 1.05 }, 250)
      .to({ alpha: 0, scaleX: 1.15, scaleY: 1.15 }, 350);
  }
}

function shares(entries: readonly (readonly [string, number])[]): Damage {
  const sum = entries.reduce((total, [, value]) => total + value, 0);
  return Object.fromEntries(entries.map(([key, value]) => [key, sum ? value / sum : 0]));
}
