import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { DragonBoatGameViewModel } from './DragonBoatGameViewModel.ts';

/** What falls while the time left lies between two bounds, in seconds, both inclusive. */
export interface Phase {
  /** The two bounds, the larger first. */
  t: KeyValue;
  /** How many of each kind. */
  drop: Record<string, number>;
  /** Pixels a second. */
  sp: number;
}

export interface DragonBoatGame {
  /** Seconds left of the running game; at 0 it waits to be ended; -1 while none runs. */
  gcd: number;
  life: number;
  /** Points. */
  sc: number;
  /** Games played. */
  num: number;
  /** What the last game has won. */
  ob?: AwardEntry[];
  vo: {
    /** Games allowed, and how far the boat goes at each tap. */
    ivo: { n: number; m: number };
    cvo: Record<string, Phase>;
    /** Points and picture of each kind. */
    itvo: Record<string, { val: number; ic: string }>;
    /** Awards by score: "100,199". */
    rvo: Record<string, { id: number; itg: string; rw: AwardEntry[] }>;
  };
}

declare global {
  interface Protocol {
    2242: () => Partial<DragonBoatGame>;
    2243: (asked: { ids: number }) => Partial<DragonBoatGame>;
    2244: () => Partial<DragonBoatGame>;
  }
}

/** Things fall from the sky, and the player's boat catches them. The server keeps score and lives. */
export class DragonBoatGameModel extends ActModelBase<DragonBoatGame> {
  override customUpdate({ vo }: Partial<DragonBoatGame>): void {
    if (vo) DragonBoatGameViewModel.getInst().setGameData(vo.cvo);
  }

  override onFixedUpdate(seconds: number): boolean {
    if (!super.onFixedUpdate(seconds)) return false;
    const { data } = this;
    if (!data || !(data.gcd > 0)) return true;
    // it rests at 0, so that a game whose time is up never looks like none
    data.gcd = Math.max(0, data.gcd - seconds);
    this.notify();
    return true;
  }

  async startGame(): Promise<void> {
    await this.request(2242);
  }

  async getItem(ids: number): Promise<void> {
    await this.request(2243, { ids });
  }

  async endGame(): Promise<void> {
    // those of the game before must not pass for this one's
    if (this.data) this.data.ob = [];
    await this.request(2244);
  }
}

export const DragonBoatGameConf = activityConf(10059, DragonBoatGameModel, 'DragonBoatGameMainView');
