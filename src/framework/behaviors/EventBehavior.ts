import type { DisplayEvent } from '../../engine/Dispatcher.ts';
import { Behavior } from './Behavior.ts';

type Handler = (this: any, event: any) => unknown;

/** Routes events of the owner to handlers, while the owner is on the stage. */
export class EventBehavior extends Behavior {
  isInitialize = false;
  readonly _messageTable = new Map<string, Handler[]>();

  on(type: string, handler: Handler) {
    const handlers = this._messageTable.get(type) ?? [];
    if (handlers.includes(handler)) console.error('你正在尝试添加相同的通知事件', type);
    else this._messageTable.set(type, [...handlers, handler]);
    return this;
  }

  remove(type: string, handler: Handler) {
    const handlers = this._messageTable.get(type);
    if (handlers) this._messageTable.set(type, handlers.filter((h) => h !== handler));
  }

  initialize() {
    if (!this.isInitialize) {
      this.isInitialize = true;
      this.addListener();
    }
    return this;
  }

  uninitialize() {
    this._messageTable.clear();
    this.isInitialize = false;
  }

  /** The handler added last is called first. */
  emit(event: DisplayEvent) {
    for (const handler of this._messageTable.get(event.type)?.toReversed() ?? []) handler.call(this, event);
  }

  addListener() {
    if (!this.isInitialize || !this.isEnabled) return;
    for (const type of this._messageTable.keys()) this.$owner.on(type, this.emit, this);
  }

  removeListener() {
    for (const type of this._messageTable.keys()) this.$owner.remove(type, this.emit, this);
  }

  override onEnable() {
    super.onEnable();
    this.addListener();
  }

  override onDisable() {
    super.onDisable();
    this.removeListener();
  }

  override onDestroy() {
    this.uninitialize();
  }
}
