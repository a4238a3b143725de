import { onReset } from '../../engine/reset.ts';
import { brought } from '../features.ts';
import { user } from '../user.ts';
import { OpenConfig } from './OpenConfig.ts';

interface Loads {
  loadData(): unknown;
}
interface Load {
  isDone: boolean;
}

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

/** Loads the data of each system once, when the player has come far enough for it. */
class SystemLoader {
  #byLevel = new Buckets();
  #byVip = new Buckets();
  /** Systems whose data is there or on its way. */
  readonly #loads = new Map<number, Load>();

  /** Sorts the systems by what opens them: at the start of each login. */
  systemOpenCheck() {
    this.#byLevel = new Buckets();
    this.#byVip = new Buckets();
    // what was on its way over the last connection will not arrive
    for (const [id, { isDone }] of this.#loads) if (!isDone) this.#loads.delete(id);
    this.#sort();
  }

  /** Features have arrived whose systems may be open already. */
  resume() {
    this.#byLevel = new Buckets();
    this.#byVip = new Buckets();
    this.#sort();
    this.openSystemByLevel();
    this.openSystemByVip();
  }

  #sort() {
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
    this.#loads.clear();
    this.#byLevel = new Buckets();
    this.#byVip = new Buckets();
  }

  #load(ids: readonly number[]) {
    for (const id of ids) if (!this.#loads.has(id)) void this.#loadSystem(id);
  }

  async #loadSystem(id: number) {
    const load: Load = { isDone: false };
    this.#loads.set(id, load);
    try {
      await this.getSystemById(id)!.loadData();
      load.isDone = true;
    } catch (error) {
      // the next login tries again
      if (this.#loads.get(id) === load) this.#loads.delete(id);
      console.error(`system ${id} failed to load:`, error);
    }
  }
}

export const GameSystemOpen = new SystemLoader();

onReset(() => GameSystemOpen.forget());
