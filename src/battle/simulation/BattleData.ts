import { action, observable } from 'mobx';
import { singleton } from '../../framework/singleton.ts';

/** What the campaign tells of a wave as it starts. */
export interface WaveStart {
  curLevel: number;
  /** Counted from 1. */
  curProgress: number;
  totalProgress: number;
  /** Empty but for a boss wave. */
  enemyName: string;
  curEnemyHp: number;
  totalEnemyHp: number;
  isBossWave: boolean;
  /** Time limit of a boss wave in battle milliseconds, otherwise -1. */
  duration: number;
  enemyData: unknown;
}

/** The progress of the idle battle's current wave, for everything that shows it. */
export class BattleData {
  static readonly keep = true;

  static getInstance() {
    return singleton(BattleData);
  }

  @observable accessor curLevel = 0;
  @observable accessor curProgress = 0;
  @observable accessor totalProgress = 0;
  @observable accessor enemyName = '';
  @observable accessor curEnemyHp = 0;
  @observable accessor totalEnemyHp = 0;
  @observable accessor _duration = -1;
  totalDuration = -1;
  isBossWave = false;
  enemyDatas: unknown;

  /** Takes hit points off the enemies' common bar. */
  @action damage(lost: number) {
    this.curEnemyHp = Math.max(0, this.curEnemyHp - lost);
  }

  @action updateFromServer(wave: WaveStart) {
    const { duration, enemyData, ...fields } = wave;
    Object.assign(this, fields);
    this._duration = this.totalDuration = duration;
    this.enemyDatas = enemyData;
  }

  /** What is left of a boss wave's time. */
  get duration() {
    return this._duration;
  }

  update(dt: number) {
    if (this._duration > 0) this._duration -= dt;
  }
}
