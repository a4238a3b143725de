import { action, observable } from 'mobx';
import type { MonsterRecord } from '../../battle/simulation/armies/UnitInfo.ts';
import { updateObject } from '../../core/merge.ts';
import { now } from '../../engine/loop.ts';

const SECOND = 1000;

/** The enemies of one wave by position. */
export interface WaveRecord {
  /** A monster by its position. */
  ms: Record<string, MonsterRecord>;
}

type Countdowns = Record<string, number>;

/** How far the idle battle has come, as the server sees it. Fields that it doesn't send keep their values. */
export class DragonVo {
  /** The level passed last; 0 before the first. */
  @observable accessor oid = 0;
  /** The wave being fought, from 0. */
  @observable accessor w = 0;
  ms: WaveRecord[] = [];
  /** Seconds of idle income that wait. */
  @observable accessor t = 0;
  /** The most that can. */
  @observable accessor l = 0;
  /** Morale, and what of it was lost and can be found again. */
  @observable accessor m = 0;
  @observable accessor rem = 0;
  /** The ways of finding it that were used. */
  @observable accessor ar: number[] = [];
  /** Free quick incomes that were taken. */
  @observable accessor fn = 0;
  /** Quick incomes that were bought. */
  @observable accessor bn = 0;
  /** Head pictures of the employed friends. */
  @observable accessor ivm: (string | number)[] = [];
  /** Seconds until each skill of the lead character is ready; below 0 it is. */
  @observable accessor sd: Countdowns = {};
  /** When each skill is ready, on the game's clock: countdowns go by whole seconds, and may end one too soon. */
  readonly readyAt = new Map<number, number>();
  /** How often each was used. */
  @observable accessor su: Record<string, number> = {};
  /** Seconds left of the gifts on offer. */
  @observable accessor b: Countdowns = {};
  /** Row of the level buff. */
  @observable accessor blv = 0;
  /** Enemies passed, for the win pop-up. */
  @observable accessor sp = 0;
  /** States of the limited activities. */
  @observable accessor qe: Record<string, number> = {};
  /** Limited gifts that were had. */
  @observable accessor gg: Record<string, number[]> = {};
  /** When limited gifts opened. */
  @observable accessor go: Record<string, number> = {};
  @observable accessor hpr: unknown;
  /** Each enemy's death is to be reported. */
  ak: number | boolean = 0;
  /** The waiting income shows itself after the login. */
  pu: number | boolean = 0;

  constructor(body: Partial<DragonVo>) {
    this.updateObject(body);
  }

  @action updateObject(body: Partial<DragonVo>): void {
    updateObject(this, body);
    for (const [id, left] of Object.entries(body.sd ?? {})) this.readyAt.set(Number(id), now() + SECOND * left);
  }
}
