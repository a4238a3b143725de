import { onReset } from '../engine/reset.ts';

interface SingleClass<T> {
  new (...args: any[]): T;
  /** Serves every role: outlives a change of role. */
  keep?: boolean;
  __inst?: T;
}

/** Runs on an instance when it is complete, field initialisers of derived classes included. */
export const made = Symbol('made');

const classes = new Set<SingleClass<any>>();

/** The one instance of a class, made with the argument at the first call. */
export function singleton<T>(type: SingleClass<T>, argument?: unknown): T {
  // the field must be the class's own: a derived class would otherwise be taken for its base
  if (!Object.hasOwn(type, '__inst')) {
    const instance = new type(argument);
    Object.defineProperty(type, '__inst', { value: instance, configurable: true, writable: true });
    classes.add(type);
    (instance as { [made]?(): void })[made]?.();
  }
  return type.__inst!;
}

/** Forgets all instances that belong to a role, and gives them back to be cleared of listeners. */
export function dropRoleInstances(): object[] {
  return [...classes].filter((type) => !type.keep).map(drop);
}

function drop(type: SingleClass<any>) {
  const instance = type.__inst;
  delete type.__inst;
  classes.delete(type);
  return instance;
}

function dropAll() {
  for (const type of classes) drop(type);
}

// views that leave the stage during a reset may ask for services anew
onReset(dropAll, dropAll);
