import { onReset } from '../engine/reset.ts';
import type { Feature } from './Feature.ts';
import { provideServices } from './services.ts';
import { provideViews } from './views.ts';

type Writable<T> = { -readonly [Key in keyof T]: T[Key] };
type All = { [Kind in 'stores' | 'atOpening' | 'activities' | 'readTables' | 'routes']: Writable<NonNullable<Feature[Kind]>> } & {
  atLogin: NonNullable<Feature['atLogin']>[];
  tick: NonNullable<Feature['tick']>[];
};

const none = (): All => ({ stores: {}, atOpening: {}, activities: {}, readTables: {}, routes: {}, atLogin: [], tick: [] });

/** What the features of the running game bring, put together. */
export let brought = none();

/** Puts the features together: a name, a place or a system that two of them take is an error. */
export function provideFeatures(modules: Readonly<Record<string, Feature>>): void {
  const features = Object.entries(modules);
  const gather = <Kind extends keyof Feature>(kind: Kind) => {
    const owners = new Map<string, string>();
    const all: Record<string, unknown> = {};
    for (const [feature, { [kind]: share }] of features) {
      for (const [name, value] of Object.entries(share ?? {})) {
        const other = owners.get(name);
        if (other) throw new Error(`Both ${other} and ${feature} bring "${name}" (${kind})`);
        owners.set(name, feature);
        all[name] = value;
      }
    }
    return all as NonNullable<Feature[Kind]>;
  };
  brought = {
    stores: gather('stores'),
    atOpening: gather('atOpening'),
    activities: gather('activities'),
    readTables: gather('readTables'),
    routes: gather('routes'),
    atLogin: features.flatMap(([, { atLogin }]) => atLogin ?? []),
    tick: features.flatMap(([, { tick }]) => tick ?? []),
  };
  provideServices(gather('offers') as object);
  provideViews(gather('views') as object);
}

onReset(() => {
  brought = none();
});
