import { Behavior, type ComponentClass } from './Behavior.ts';

/** Gives a component class the index by which owners find it. Doing it again changes nothing. */
export function registerClass(type: ComponentClass<any>) {
  return Behavior.__onRegister.call(type);
}
