import { action, observable, runInAction, type ObservableMap } from 'mobx';
import type { Message } from '../../framework/network/Message.ts';
import { App } from '../../framework/App.ts';
import { mapUpdate } from '../merge.ts';
import { OpenConfig } from './OpenConfig.ts';
import { services } from '../services.ts';
import { socket } from '../socket.ts';

interface Marks {
  /** Systems that have just opened. */
  ap?: number[] | null;
  /** Red marks by system. */
  sr?: Record<string, number> | null;
  /** Changes with the marks. */
  sd?: unknown;
}

declare global {
  interface Protocol {
    3401: () => Marks;
    3402: () => Marks;
    3403: (asked: { sys: number }) => { sys?: number; red: number };
    3404: () => Marks;
  }
}

const POP_UP_DELAY = 500;

/** Newly opened systems, and the server's red marks on systems. */
export class OpenModel {
  /** Systems whose opening the player has yet to see, the next one first. */
  @observable accessor ap: number[] = [];
  /** With which others each of them opened. */
  readonly #openedWith = new Map<number, readonly number[]>();
  /** 1 where a system has a red mark. */
  readonly sr: ObservableMap<number, number> = observable.map();
  /** Changes with the marks. */
  @observable accessor sd: unknown;

  async loadData() {
    const { body } = await socket.request(3402);
    socket.removeListener(3401);
    socket.removeListener(3404);
    socket.addListener(3401, this.#onOpened);
    socket.addListener(3404, this.#onMarks);
    this.#merge(body);
  }

  haveOpenedTogether(one: number, other: number): boolean {
    return this.#openedWith.get(one) === this.#openedWith.get(other);
  }

  /** The player has found a system by themselves: it is no news any more. */
  @action visit(system: number) {
    if (this.ap.includes(system)) this.ap = this.ap.filter((id) => id !== system);
  }

  /** Tells the server that the player has seen the mark. */
  async cancelOpenRed(sys: number) {
    const { body } = await socket.request(3403, { sys });
    if (body.sys !== undefined) runInAction(() => this.sr.set(body.sys!, body.red));
  }

  readonly #onOpened = async ({ body }: Message<Marks>) => {
    // not in the middle of the reply that opened them
    await App.TimerMgr.sleep(POP_UP_DELAY);
    const shown = (body.ap ?? []).filter((id) => {
      const row = OpenConfig.getOpenConfig(id);
      return row && Number(row.sysanimation) !== -1;
    });
    if (!shown.length) return;
    for (const id of shown) this.#openedWith.set(id, shown);
    runInAction(() => this.ap.push(...shown));
    services.open.checkOpenPop();
  };

  readonly #onMarks = ({ body: { sr, sd } }: Message<Marks>) => this.#merge({ sr, sd });

  @action #merge({ ap, sr, ...others }: Marks) {
    if (ap) this.ap = ap;
    if (sr) mapUpdate(this.sr, sr);
    const present = Object.entries(others).filter(([, value]) => value !== null && value !== undefined);
    Object.assign(this, Object.fromEntries(present));
  }
}
