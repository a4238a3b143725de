import { EventMgr } from '../../boot/EventMgr.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { made } from '../singleton.ts';

/** Base of the one object that a feature's views read and call. Made through `singleton`. */
export class ViewModel {
  constructor() {
    EventMgr.inst.on(MainEvent.RELOGIN, this.#start, this);
  }

  /** Overridable: back to the first state, at the start and after each login. */
  init(): void {}

  [made]() {
    this.init();
  }

  #start() {
    this.init();
  }
}
