import { onReset } from '../engine/reset.ts';
import type { Feature } from './Feature.ts';
import { provideServices } from './services.ts';
import { TableReader } from './tables/TableReader.ts';
import { provideViews, type ViewName } from './views.ts';

type Writable<T> = { -readonly [Key in keyof T]: T[Key] };
type All = { [Kind in 'stores' | 'atOpening' | 'activities' | 'readTables' | 'routes' | 'entrances' | 'raises']: Writable<NonNullable<Feature[Kind]>> } & {
  atLogin: NonNullable<Feature['atLogin']>[];
  tick: NonNullable<Feature['tick']>[];
  counters: ViewName[];
  holds: NonNullable<Feature['holds']>[];
  owns: NonNullable<Feature['owns']>[];
};

const none = (): All => ({ stores: {}, atOpening: {}, activities: {}, readTables: {}, routes: {}, entrances: {}, raises: {}, atLogin: [], tick: [], counters: [], holds: [], owns: [] });

/** What the features of the running game bring, put together. */
export let brought = none();

const features = new Map<string, Feature>();

/**
 * Adds features to the running game, and answers what just these bring. A name, a place or a system that two of them
 * take is an error.
 */
export function provideFeatures(modules: Readonly<Record<string, Feature>>): All {
  for (const [name, feature] of Object.entries(modules)) features.set(name, feature);
  brought = putTogether([...features]);
  TableReader.readers = brought.readTables;
  // a name that another list has taken already is an error, too
  for (const kind of ['offers', 'views'] as const) gather([...features], kind);
  const news = Object.entries(modules);
  provideServices(gather(news, 'offers') as object);
  provideViews(gather(news, 'views') as object);
  return putTogether(news);
}

/** The screens of the feature that brings this activity and no other. */
export function viewsOfActivity(id: number): ViewName[] {
  const feature = [...features.values()].find(({ activities }) => String(Object.keys(activities ?? {})) === String(id));
  return Object.keys(feature?.views ?? {}) as ViewName[];
}

function putTogether(modules: readonly [string, Feature][]): All {
  return {
    stores: gather(modules, 'stores'),
    atOpening: gather(modules, 'atOpening'),
    activities: gather(modules, 'activities'),
    readTables: gather(modules, 'readTables'),
    routes: gather(modules, 'routes'),
    entrances: gather(modules, 'entrances'),
    raises: gather(modules, 'raises'),
    atLogin: modules.flatMap(([, { atLogin }]) => atLogin ?? []),
    tick: modules.flatMap(([, { tick }]) => tick ?? []),
    counters: modules.flatMap(([, { counters }]) => counters ?? []),
    holds: modules.flatMap(([, { holds }]) => holds ?? []),
    owns: modules.flatMap(([, { owns }]) => owns ?? []),
  };
}

function gather<Kind extends keyof Feature>(modules: readonly [string, Feature][], kind: Kind) {
  const owners = new Map<string, string>();
  const all: Record<string, unknown> = {};
  for (const [feature, { [kind]: share }] of modules) {
    for (const [name, value] of Object.entries(share ?? {})) {
      const other = owners.get(name);
      if (other) throw new Error(`Both ${other} and ${feature} bring "${name}" (${kind})`);
      owners.set(name, feature);
      all[name] = value;
    }
  }
  return all as NonNullable<Feature[Kind]>;
}

onReset(() => {
  features.clear();
  brought = none();
});
