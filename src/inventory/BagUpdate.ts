import { singleton } from '../framework/singleton.ts';

type Handler = (this: any, value: any) => unknown;

/** Hands each part of the bag's push to the store that it belongs to. */
export class BagUpdate {
  readonly _bagPushListener = new Map<string, { listenser: Handler; thisArgs: object }>();

  static get instance(): BagUpdate {
    return singleton(BagUpdate);
  }

  /** A later listener of a key takes the place of the earlier one. */
  addBagPushListener(key: string, listenser: Handler, thisArgs: object): void {
    this._bagPushListener.set(key, { listenser, thisArgs });
  }

  onBagUpdatePush(body: object): void {
    for (const [key, value] of Object.entries(body)) {
      const listener = this._bagPushListener.get(key);
      if (listener && value !== null && value !== undefined) listener.listenser.call(listener.thisArgs, value);
    }
  }

  clear(): void {
    this._bagPushListener.clear();
  }
}
