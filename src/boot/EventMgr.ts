import { Dispatcher, type DisplayEvent } from '../engine/Dispatcher.ts';
import { onReset } from '../engine/reset.ts';

declare global {
  /** What events on the bus carry, by their names. One that isn't here carries nothing. */
  interface BusData {}
}

/** Names that are only known while the game runs take and give anything. */
type DataOf<Type extends string> = string extends Type ? any : Type extends keyof BusData ? BusData[Type] : undefined;
/** What a subscriber is called with: the sender's data lie in `data`. */
export type BusEvent<Type extends string = string> = DisplayEvent & { data: DataOf<Type> };

let instance: EventMgr | undefined;

/** The one event bus of the client: host, login side, framework and features meet here. */
export class EventMgr extends Dispatcher {
  static get inst(): EventMgr {
    return (instance ??= new EventMgr());
  }

  /** Tells every subscriber of the type, in order, before it returns. */
  event<Type extends string>(type: Type, ...data: undefined extends DataOf<Type> ? [DataOf<Type>?] : [DataOf<Type>]): void {
    this.dispatchEventWith(type, false, data[0]);
  }

  override on<Type extends string>(
    type: Type, fn: (this: any, event: BusEvent<Type>) => unknown, owner?: unknown, capture = false, priority = 0,
  ): void {
    super.on(type, fn, owner, capture, priority);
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
