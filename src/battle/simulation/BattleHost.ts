import type { AttribRecord } from './units/Attributes.ts';
import type { BattleStat } from './armies/UnitArray.ts';
import type { MonsterRecord, UnitInfo } from './armies/UnitInfo.ts';
import type { SkillTemplate } from './skills/SkillTemplate.ts';

// What the idle battle needs of the rest of the game, and nothing more: a battle for a test or a
// measurement brings its own small one. In the game it is `gameHost`.

export interface Multipliers {
  attack: number;
  life: number;
}

/** The store of the campaign. */
export interface Campaign {
  /** Id of the last level passed. */
  readonly passLevel: number;
  /** The level being fought. `ifbossdes`: whether the boss announces itself, and its hero id for the introduction. */
  readonly chapter?: { id: number; scene: number; ifbossdes?: string | number };
  readonly idleInfo?: { blv?: number; sp?: number };
  readonly morale?: number;
  getMoraleConfig(morale?: number): { attack: string | number; life: string | number } | undefined;
  /** The monsters of the current wave by position. */
  getNpcGroup(): { ms: Record<string, MonsterRecord> };
  /** A wave starts: its progress record is set and the seed is asked for. */
  startBattle(): void;
  /** Reports a won wave; done when the reply is merged. */
  toNextBattle(rst: string): Promise<unknown>;
  /** 3531 reports a wave that was lost or given up. */
  execute(opcode: number): Promise<unknown>;
  killUnit(count: number): unknown;

  // the lead character's skills
  castSkill(skillId: number): Promise<unknown>;
  /** Seconds until it may be cast again. */
  getSkillCd(skillId: number): number | undefined;
  getSkillIsOpen(skillId: number): boolean;
  getSkillOpenLv(skillId: number): number | string;
  getSkillRemaUseNum(skillId: number): number;
}

export interface BattleHost {
  readonly levels: Campaign;

  // the player's side
  /** Descriptors of the heroes in the formation, by position in ascending order. */
  formation(): Map<number, UnitInfo>;
  formationIds(): readonly number[];
  /** Effects that every hero of the player carries. */
  teamEffects(): readonly number[];
  /** What a hero of the roster is worth now; nothing for one that is gone. */
  hero(id: number): { attributes: readonly AttribRecord[]; skills?: readonly number[] } | undefined;
  mecha(): UnitInfo | undefined;
  /** Average attack of the heroes in the formation. */
  averageAttack(): number;
  /** The row of "avatar_level" of a level, by default the player's. */
  levelRow(level?: number): { click?: string | number; clickparm?: string | number } | undefined;
  player(): { name: string; headPicture: string | number };
  /** How the lead character's shot looks, and when it lands. */
  shotTemplate(): SkillTemplate | undefined;
  /** Real milliseconds left of the booster that taps by itself. */
  boosterTime(): number;

  // the tutorial and the story
  /** Up to this level the player's side can't lose. */
  invincibleLevel(): number;
  /** The tutorial waits for the lead character's first skill. */
  waitsForFirstSkill(): boolean;
  /** Whether the battle stands still while a tutorial step points at something. */
  stopsBattle(step: unknown): boolean;
  tapped(): void;
  /** Something is told between two levels: the next one waits for it. */
  isCovered(): boolean;
  /** Asked when the enemies have come: whether nothing else comes before their wave. */
  mayFight(): boolean;
  /**
   * Whether a story is due before a chapter's last wave, or after the chapter. It starts when the player is there to see
   * it: until then the battle asks again. One after the chapter tells the result, too.
   */
  playStory(when: 'before' | 'after', stat?: BattleStat): boolean;

  // what the player is told
  /** A line that rises from the bottom of the screen. */
  tip(textId: number, ...values: unknown[]): void;
  /** Describes a skill of the lead character. */
  openSkillDetail(skillId: number): void;
  resultsMayShow(): boolean;
  openWin(stat: BattleStat): void;
  openLose(stat: BattleStat): void;

  isConnected(): boolean;
  /** A loaded data file; nothing when it can't be had. */
  loadResource(key: string): Promise<unknown>;
  /** Done after so many real milliseconds; at once for 0 or less. */
  sleep(ms: number): Promise<void>;
}

export let host: BattleHost;

export function setHost(value: BattleHost) {
  host = value;
}
