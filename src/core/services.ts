import { onReset } from '../engine/reset.ts';
import { onItsWay } from './arrival.ts';
import type { Brought } from './Feature.ts';

type Makers = Brought<'offers'>;
type Services = { readonly [Name in keyof Makers]: ReturnType<Makers[Name]> };

/** What features offer each other: view models and managers, each made when it is first asked for. */
export const services = Object.create(onItsWay) as Services;

/** Says how the services are found. Tests give those alone that they need. */
export function provideServices(makers: Partial<{ [Name in keyof Services]: () => unknown }>): void {
  for (const [name, get] of Object.entries(makers)) {
    Object.defineProperty(services, name, { get, configurable: true, enumerable: true });
  }
}

onReset(() => {
  for (const name of Object.keys(services)) Reflect.deleteProperty(services, name);
});
