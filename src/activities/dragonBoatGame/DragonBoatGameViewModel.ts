import { observableRef } from 'mobx';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { random } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { DragonBoatGame, DragonBoatGameModel, Phase } from './DragonBoatGameModel.ts';

/** Something that is going to fall. */
export interface Drop {
  type: number;
  speed: number;
}

const SECOND = 1000;
const NO_GAME = -1;

export class DragonBoatGameViewModel extends ActViewModelBase<DragonBoatGameModel> {
  /** What lies behind the page; the end of a game is shown without it. */
  @observableRef accessor bgImg: DisplayObject | undefined;
  /** By phase: what falls in it, and the milliseconds between two things. */
  timeMap: Record<string, Drop[]> = {};
  speedMap: Record<string, number> = {};

  static getInst(): DragonBoatGameViewModel {
    return singleton(DragonBoatGameViewModel);
  }

  constructor() {
    super(10059);
  }

  get isPlaying(): boolean {
    return (this.getModel().data?.gcd ?? NO_GAME) !== NO_GAME;
  }

  /** Games that the player has left. */
  get left(): number {
    const { num = 0, vo } = this.getModel().data ?? {};
    return Math.max(0, (vo?.ivo.n ?? 0) - num);
  }

  /** How far a tap moves the boat. */
  get step(): number {
    return this.getModel().data?.vo.ivo.m ?? 0;
  }

  get DuanWuGameItemVo() {
    return this.getModel().data?.vo.itvo ?? {};
  }

  /** What each range of scores wins. */
  get DuanWuGameRewardVo() {
    return Object.values(this.getModel().data?.vo.rvo ?? {}).map(({ id, itg, rw }) => ({ id, itg: itg.replace(',', '-'), rw }));
  }

  getPoint(type: number): number {
    return this.DuanWuGameItemVo[type]?.val ?? 0;
  }

  getIcon(type: number): string {
    return this.DuanWuGameItemVo[type]?.ic ?? '';
  }

  /** Plans what falls: each phase spreads it evenly over its time. */
  setGameData(phases: DragonBoatGame['vo']['cvo']): void {
    this.timeMap = {};
    this.speedMap = {};
    for (const [id, phase] of Object.entries(phases)) {
      const drops = this.getControlList(phase);
      this.timeMap[id] = drops;
      this.speedMap[id] = ((phase.t.k - phase.t.v) / drops.length) * SECOND;
    }
  }

  getControlList({ drop, sp }: Phase): Drop[] {
    return Object.entries(drop).flatMap(([type, count]) => Array.from({ length: Math.max(0, count) }, () => ({ speed: sp, type: Number(type) })));
  }

  /** The phase that the game is in; 0: none. */
  getIdByGcd(): number {
    const { gcd = NO_GAME, vo } = this.getModel().data ?? {};
    const phase = Object.entries(vo?.cvo ?? {}).find(([, { t }]) => gcd <= t.k && gcd >= t.v);
    return Number(phase?.[0] ?? 0);
  }

  /** Shuffles the list itself. */
  reandomArr<T>(list: T[]): T[] {
    for (let i = list.length - 1; i >= 0; i--) {
      const other = Math.floor(random() * (i + 1));
      [list[i], list[other]] = [list[other], list[i]];
    }
    return list;
  }

  startGame(): Promise<void> {
    return this.getModel().startGame();
  }

  getItem(type: number): Promise<void> {
    return this.getModel().getItem(type);
  }

  endGame(): Promise<void> {
    return this.getModel().endGame();
  }
}
