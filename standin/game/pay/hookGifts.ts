import { table } from '../../tables.ts';
import { amountsOf, grant } from '../bag.ts';
import { when } from '../events.ts';
import { HOUR, part, push, refuse, type Role } from '../game.ts';
import { levelShare, waveShare } from '../campaign/levels.ts';
import { product } from './payments.ts';
import { veteran } from '../veteran.ts';

const LASTS = 2 * HOUR;
/** A pack is offered after every so many levels, but none to who has just arrived. */
const EVERY = 4;
const FIRST = 16;
const NOT_ON_OFFER = 1001;

/** Until when each pack is on offer. */
const offers = part('hookGifts', () => ({ until: {} as Record<number, number> }));

function running(role: Role) {
  const now = role.world.now();
  const left = Object.entries(offers(role).until).map(([id, until]) => [id, Math.ceil((until - now) / 1000)] as const);
  return Object.fromEntries(left.filter(([, seconds]) => seconds > 0));
}

levelShare((role) => ({ b: running(role) }));
waveShare((role) => ({ b: running(role) }));

const packs = Object.values(table('dragon_bless'));

when('levelPassed', (role, { level }) => {
  if (level >= FIRST && level % EVERY === 0) offers(role).until[((level - FIRST) / EVERY % packs.length) + 1] = role.world.now() + LASTS;
});

for (const { id, pid, gift } of packs) {
  product(pid, {
    check: (role) => void (running(role)[id] ?? refuse(NOT_ON_OFFER)),
    deliver(role) {
      delete offers(role).until[id];
      push(role, 3522, { b: running(role) });
      return grant(role, amountsOf(gift));
    },
  });
}

veteran('hookGifts', ({ world }) => ({ until: { 2: world.now() + 1.4 * HOUR, 3: world.now() + 0.6 * HOUR } }));
