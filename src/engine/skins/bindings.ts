import { isComputedProp, isObservableProp, untracked } from 'mobx';
import { follow } from '../state.ts';

type Fields = Record<string, unknown>;

/** Follows one field of an object, which may be observable, an accessor or just a value. */
export class FieldWatch {
  readonly #object: Fields;
  #end: (() => void) | undefined;
  /** The accessor that stands in for the field, if it is not observable. */
  #standIn: PropertyDescriptor | undefined;

  constructor(object: object, private readonly field: string, private readonly changed: () => void) {
    this.#object = object as Fields;
    this.#start();
  }

  /** Fields may be defined anew after their object's base class is complete: then the watch begins again. */
  renew() {
    const present = Object.getOwnPropertyDescriptor(this.#object, this.field);
    if (this.#end && (this.#standIn ? present?.set === this.#standIn.set && !this.#isObservable : this.#isObservable)) return;
    // what replaced the stand-in stays
    if (present?.set === this.#standIn?.set) this.#end?.();
    this.#start();
    this.changed();
  }

  /** Until `renew`, nothing that lives longer than the object holds it. */
  rest() {
    if (isComputedProp(this.#object, this.field)) this.stop();
  }

  stop() {
    this.#end?.();
    this.#end = undefined;
  }

  get #isObservable() {
    return isObservableProp(this.#object, this.field) || isComputedProp(this.#object, this.field);
  }

  #start() {
    const object = this.#object;
    const { field, changed } = this;
    this.#standIn = undefined;
    if (this.#isObservable) {
      let first = true;
      this.#end = follow(() => {
        void object[field];
        if (!first) untracked(changed);
        first = false;
      });
      return;
    }
    const before = Object.getOwnPropertyDescriptor(object, field);
    const accessor = before?.get || before?.set ? before : findAccessor(object, field);
    let value = before?.value as unknown;
    this.#standIn = {
      configurable: true,
      enumerable: true,
      get: () => (accessor ? accessor.get?.call(object) : value),
      set: (next: unknown) => {
        if (accessor) accessor.set?.call(object, next);
        else value = next;
        changed();
      },
    };
    Object.defineProperty(object, field, this.#standIn);
    this.#end = () => {
      delete object[field];
      if (before?.get || before?.set) Object.defineProperty(object, field, before);
      else if (!accessor) object[field] = value;
    };
  }
}

function findAccessor(object: object, field: string) {
  for (let type = Object.getPrototypeOf(object); type; type = Object.getPrototypeOf(type)) {
    const found = Object.getOwnPropertyDescriptor(type, field);
    if (found) return found.get || found.set ? found : undefined;
  }
  return undefined;
}
