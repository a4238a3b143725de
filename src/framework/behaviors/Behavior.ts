import { EngineObject } from '../../engine/Dispatcher.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';

export interface ComponentClass<T extends Behavior = Behavior> {
  new (): T;
  componentIndex: number;
  __isSingleton: boolean;
  _supportRecycle: boolean;
  __create?(): T | undefined;
}

const FIRST_SINGLETON = 300;
const ordinary: ComponentClass[] = [];
const singletons: ComponentClass[] = [];
/** Who the component under construction is for. */
let pendingOwner: DisplayObject | undefined;

/**
 * A piece of behaviour that a display object carries. It is enabled while its owner is on the
 * stage; an owner has at most one of each class. Only `addComponent` makes them.
 */
export class Behavior extends EngineObject {
  static componentIndex = -1;
  static __isSingleton = false;
  static _supportRecycle = false;

  $owner: DisplayObject;
  protected _isEnabled = false;

  constructor() {
    super();
    if (!pendingOwner) throw new Error('Component instantiation through constructor is not allowed.');
    this.$owner = pendingOwner;
    pendingOwner = undefined;
  }

  get isEnabled() {
    return this._isEnabled;
  }

  get isDestroyed() {
    return !this.$owner;
  }

  static create<T extends Behavior>(type: ComponentClass<T>, owner: DisplayObject): T {
    const used = type._supportRecycle ? type.__create?.() : undefined;
    if (used) {
      used.$owner = owner;
      return used;
    }
    pendingOwner = owner;
    try {
      return new type();
    } finally {
      pendingOwner = undefined;
    }
  }

  /** Gives the class its index; false when it has one. */
  static __onRegister(this: ComponentClass<any>) {
    // a derived class would inherit its base's index and be taken for it
    if (Object.hasOwn(this, 'componentIndex') && this.componentIndex >= 0) return false;
    const list = this.__isSingleton ? singletons : ordinary;
    this.componentIndex = list.push(this) - 1 + (this.__isSingleton ? FIRST_SINGLETON : 0);
    return true;
  }

  /** Overridable: it has its owner, but is not yet among the owner's components. */
  onStart(): void {}

  /** Overridable, with `super` first: the owner is on the stage. */
  onEnable(): void {
    this._isEnabled = true;
  }

  /** Overridable, with `super` first: the owner has left the stage. */
  onDisable(): void {
    this._isEnabled = false;
  }

  /** Overridable: it was taken from its owner. */
  onDestroy?(): void;
}
