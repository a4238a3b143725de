import { user } from '../../src/core/user.ts';
import { until } from '../../src/engine/testing.ts';
import type { Role } from '../../standin/game/game.ts';
import { type Hero, heroes } from '../../standin/game/heroes/heroes.ts';
import { table } from '../../standin/tables.ts';

const EQUIPMENT = 6;
const WORKSHOP = 22;
/** So many levels a hero gains at once while there is gold for it. */
const STEPS = [10, 1];

const done = (request: Promise<unknown>) => until(request).then(() => true, () => false);

/** How good a hero is at the same level as the others. */
function promise({ id, star, awk, adv }: Hero) {
  const { baseattr, multiple } = table('hero_base')[id];
  const [, attack] = /101:(\d+)/.exec(String(baseattr))!;
  return Number(attack) * Number(multiple) ** star * (1 + (awk + adv) / 10);
}

/** The better ones of those who joined take places in the army; whom they relieve gives back the gold. */
async function choose(role: Role) {
  const { list, formation } = heroes(role);
  const best = list.toSorted((a, b) => promise(b) - promise(a)).slice(0, Object.keys(formation).length).map(({ id }) => id);
  const fresh = best.filter((id) => !Object.values(formation).includes(id));
  const old = Object.entries(formation).filter(([, id]) => !best.includes(id));
  for (const [i, [place, id]] of old.entries()) {
    await done(user.hero.heroFight(Number(place), fresh[i]));
    if (role.parts.levels.passed >= WORKSHOP) await done(user.work.meltHeroResolve(id));
  }
}

/** What a player does with the gold that has come in: his army gains levels, the weakest first, and wears what he has found. */
export async function grow(role: Role) {
  await done(user.levels.execute(3524));
  await choose(role);
  const { list, formation } = heroes(role);
  const army = list.filter(({ id }) => Object.values(formation).includes(id));
  for (const step of STEPS) {
    for (let isRich = true; isRich;) {
      const [weakest] = army.toSorted((a, b) => a.lv - b.lv);
      isRich = await done(user.hero.upGrade(weakest.id, step));
    }
  }
  if (role.parts.levels.passed >= EQUIPMENT) for (const { id } of army) await done(user.equip.fastWear(id, 1, 0));
}
