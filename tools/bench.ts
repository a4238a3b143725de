export interface Figure {
  name: string;
  value: number;
  unit: string;
}

/** Figures that take long come one by one. */
type Figures = Figure[] | Promise<Figure[]> | AsyncIterable<Figure>;

const MEASURES: Record<string, () => Promise<{ measure(): Figures }>> = {
  start: () => import('./bench/start.ts'),
  garbage: () => import('./bench/garbage.ts'),
  login: () => import('./bench/login.ts'),
  engine: () => import('./bench/engine.ts'),
  battle: () => import('./bench/battle.ts'),
  maps: () => import('./bench/maps.ts'),
  waves: () => import('./bench/waves.ts'),
  hours: () => import('./bench/hours.ts'),
};
/** Seconds each, where the others take minutes. */
const QUICK = ['start', 'garbage'];
/** Half an hour, only when asked for by its name. */
const LONG = 'hours';

/** npm run bench [-- waves]: the quick ones, the named ones, or `all`. */
const asked = process.argv.slice(2);
const chosen = asked.includes('all') ? Object.keys(MEASURES).filter((name) => name !== LONG) : asked.length ? asked : QUICK;
for (const name of chosen) {
  const { measure } = await MEASURES[name]();
  for await (const figure of await measure()) console.log(`${figure.name}: ${figure.value.toPrecision(4)} ${figure.unit}`);
}
process.exit(0);
