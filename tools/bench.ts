import * as battle from './bench/battle.ts';
import * as engine from './bench/engine.ts';
import * as login from './bench/login.ts';
import * as waves from './bench/waves.ts';

export interface Figure {
  name: string;
  value: number;
  unit: string;
}

/** npm run bench [-- waves]: measures everything, or one thing. */
const wanted = process.argv[2];
for (const [name, { measure }] of Object.entries({ battle, engine, login, waves })) {
  if (wanted && wanted !== name) continue;
  for (const figure of await measure()) console.log(`${figure.name}: ${figure.value.toPrecision(4)} ${figure.unit}`);
}
process.exit(0);
