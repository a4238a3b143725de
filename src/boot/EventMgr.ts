import { Dispatcher } from '../engine/Dispatcher.ts';
import { onReset } from '../engine/reset.ts';

let instance: EventMgr | undefined;

/** The one event bus of the client: host, login side, framework and features meet here. */
export class EventMgr extends Dispatcher {
  static get inst(): EventMgr {
    return (instance ??= new EventMgr());
  }

  /** Tells every subscriber of the type, in order, before it returns. */
  event(type: string, data?: unknown): void {
    this.dispatchEventWith(type, false, data);
  }

  /** Ends all subscriptions of an owner, for those who drop it. */
  forget(owner: object): void {
    for (const capture of [false, true]) {
      for (const listener of this.listeners(capture)) {
        if (listener.owner === owner) this.remove(listener.type, listener.fn, owner, capture);
      }
    }
  }
}

onReset(() => {
  instance = undefined;
});
