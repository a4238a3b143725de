import { tolerate } from '../../../engine/faults.ts';
import type { BattleMgr } from '../BattleMgr.ts';
import { host } from '../BattleHost.ts';
import type { BattleRoundState } from './BattleRoundState.ts';
import type { IGameState } from './StateMechine.ts';

/** How long the last ones take to fall, and how much of it the known result saves. */
const WAIT = 4500;
const SAVED = 4000;
/**
 * What an army does that still waits for the server: it drives on when the last ones have burnt out. After a boss there may be
 * a story, or another land: there it stays, and cheers as he falls.
 */
const MEANWHILE = { cheers: 600, drivesOn: 1200 };

/**
 * The fight is decided. A won wave is reported; it counts as won when the server has taken the report,
 * and a boss wave only if that has passed the level. Nothing goes on before the answer is there.
 */
export class WaitForDead implements IGameState {
  private waitForDeadDelay = 0;
  private win_flag = false;
  /** The report that is on its way. */
  private report?: object;
  private isBusy = false;

  constructor(private readonly battle: BattleMgr, private readonly rounds: BattleRoundState) {}

  enter() {
    const { offensive, defensive } = this.battle;
    this.waitForDeadDelay = WAIT;
    this.win_flag = defensive.isAllDead() && !offensive.isAllDead();
    this.report = undefined;
    this.isBusy = false;
    if (this.win_flag) void this.reportWin();
    else this.waitForDeadDelay -= SAVED;
  }

  private async reportWin() {
    const report = (this.report = {});
    const { passLevel } = host.levels;
    const isBoss = this.battle.isBossBattle();
    let won = false;
    try {
      await host.levels.toNextBattle(`${this.battle.stat()},${this.battle.maxHurtString}`);
      won = !isBoss || host.levels.passLevel !== passLevel;
      if (this.report === report) this.waitForDeadDelay -= SAVED;
    } catch (error) {
      // the socket has told the player; the wave is lost
      tolerate(error);
    }
    // the answer to an earlier wave's report says nothing about this one
    if (this.report !== report) return;
    this.report = undefined;
    this.win_flag = won;
  }

  Update(dt: number) {
    this.waitForDeadDelay -= dt;
    const what = this.battle.isBossBattle() ? 'cheers' : 'drivesOn';
    if (this.report && !this.isBusy && this.rounds.time >= MEANWHILE[what]) {
      this.isBusy = true;
      this.battle.goesOnMeanwhile(what);
    }
    if (this.waitForDeadDelay > 0 || this.report) return;
    for (const unit of this.battle.getUnits(false)) unit.clear();
    if (this.isBusy && !this.win_flag) this.battle.enterWaitBattleStart();
    this.rounds.setState(this.win_flag ? 'BattleOver' : 'Fail');
  }

  exit() {
    this.win_flag = false;
    this.report = undefined;
  }
}
