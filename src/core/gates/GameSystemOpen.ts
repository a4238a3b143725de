import { onReset } from '../../engine/reset.ts';
import { brought } from '../features.ts';
import { type Loads, loadMeanwhile } from '../loads.ts';
import { user } from '../user.ts';
import { OpenConfig } from './OpenConfig.ts';

/** Systems by the level that opens them, and how far they have been opened. */
class Buckets {
  #systems = new Map<number, number[]>();
  #opened = -1;

  add(level: number, id: number) {
    const ids = this.#systems.get(level);
    if (ids) ids.push(id);
    else this.#systems.set(level, [id]);
  }

  /** The systems up to a level that were not taken yet, in rising order. */
  take(level: number): number[] {
    const due = [...this.#systems.keys()].filter((key) => key <= level && key > this.#opened).sort((a, b) => a - b);
    this.#opened = due.at(-1) ?? this.#opened;
    return due.flatMap((key) => this.#systems.get(key)!);
  }
}

/** Loads the data of each system when the player has come far enough for it, and again with each login. */
class SystemLoader {
  #byLevel = new Buckets();
  #byVip = new Buckets();
  /** Systems whose data is there or on its way since the last login. */
  readonly #loaded = new Set<number>();

  /** Sorts the systems by what opens them: at the start of each login. */
  systemOpenCheck() {
    // what has changed while the line was lost is known to the server alone
    this.#loaded.clear();
    this.#sort();
  }

  /** Features have arrived whose systems may be open already. */
  resume() {
    this.#sort();
    this.openSystemByLevel();
    this.openSystemByVip();
  }

  #sort() {
    this.#byLevel = new Buckets();
    this.#byVip = new Buckets();
    for (const id of Object.keys(brought.atOpening).map(Number)) {
      const row = OpenConfig.getOpenConfig(id);
      if (!row) {
        console.error(`系统开启配置中没有这个id${id}所需的数据`);
        continue;
      }
      this.#byLevel.add(row.paper, id);
      if (row.vip > 0) this.#byVip.add(row.vip, id);
    }
  }

  openSystemByLevel() {
    this.#load(this.#byLevel.take(user.levels.passLevel));
  }

  openSystemByVip() {
    this.#load(this.#byVip.take(user.userVip.vipLevel));
  }

  getSystemById(id: number): Loads | undefined {
    return brought.atOpening[id]?.();
  }

  /** Another role has logged in, with stores that hold nothing yet. */
  forget() {
    this.#loaded.clear();
    this.#byLevel = new Buckets();
    this.#byVip = new Buckets();
  }

  #load(ids: readonly number[]) {
    const due = ids.filter((id) => !this.#loaded.has(id));
    for (const id of due) this.#loaded.add(id);
    void loadMeanwhile(due.map((id) => this.getSystemById(id)!));
  }
}

export const GameSystemOpen = new SystemLoader();

onReset(() => GameSystemOpen.forget());
