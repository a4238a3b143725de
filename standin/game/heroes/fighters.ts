import { type Row, table } from '../../tables.ts';
import type { Fighter } from '../battle/sides.ts';

/** A hero, and how far he has come. */
interface Grown {
  id: number;
  star: number;
  awk: number;
  adv: number;
}

/** "1:141;2:142": what is reached at a step. */
const reached = (list: unknown, step: number) =>
  String(list ?? '').split(';').filter(Boolean).map((pair) => pair.split(':').map(Number)).filter(([at]) => at <= step).map(([, id]) => id);

/** Rows of "hero_talent" that a hero has reached by his stars, breaks and degrees. */
export const talentsOf = ({ id, star, awk, adv }: Grown): Row[] => [
  ...reached(table('hero_star')[id].startalent, star), ...reached(table('hero_awaken')[id].awakentalent, awk),
  ...reached(table('hero_advance')[id].advancetalent, adv),
].map((talent) => table('hero_talent' as string)[talent]);

/** Effects that a hero carries into battle: rows of "skill_effect". The one with his own number shows him large. */
export const effectsOf = (hero: Grown): number[] =>
  [...talentsOf(hero).flatMap(({ effect }) => String(effect ?? '').split(';').filter(Boolean).map(Number)), hero.id];

/** A hero at his place in a battle that is computed here: as he comes, or as he has grown. */
export function fighterOf(p: number, id: number, grown: Partial<Pick<Fighter, 'attributes' | 'effects'>> = {}): Fighter {
  const { name, quality, icon: head, skin, baseskill, baseattr, vocation, sex, country } = table('hero_base')[id];
  const attributes = Object.fromEntries(baseattr.split(';').map((pair) => pair.split(':').map(Number)));
  return { p, name, quality, head, skin: Number(skin), skills: baseskill.split(';').map(Number), vocation, sex, country, attributes, ...grown };
}
