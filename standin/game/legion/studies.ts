import type { LegionHelpRecord, LegionScienceBody, LegionStudyRecord } from '../../../src/legion/science/LegionScienceRecord.ts';
import { table } from '../../tables.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { amountOf, amountsOf } from '../bag.ts';
import { neighbour } from '../crowd.ts';
import { daily, MINUTE, part, push, type Role, SECOND, shared, type World } from '../game.ts';
import { personOf } from '../people.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';
import { type Legion, legionOf, limit } from './legions.ts';
import { rolesOf } from './membership.ts';

/** Research that somebody is busy with, invented or not. */
export interface Study {
  hid: number;
  by: number;
  science: number;
  level: number;
  endsAt: number;
  /** Who has helped, and whether the VIP level has done its share. */
  helpers: number[];
  isShortened: boolean;
}

/** What a comrade's help takes off. */
const HELP = { share: 0.02, least: MINUTE } as const;
/** Beside that of the flags, which goes by the legion's system. */
const SOURCE = 1704;

const shelf = shared('studies', () => ({ last: 0, list: [] as Study[] }));
/** What a role has learned stays with it, whatever its legion. */
const research = part('research', () => ({ levels: {} as Record<number, number>, cancelAt: 0, day: 0, helped: 0 }));
export const researchOf = daily(research, () => ({ helped: 0 }));

veteran('research', () => ({
  levels: Object.fromEntries(Object.values(table('legion_legionskill')).flatMap(({ id, group, floor }) =>
    (floor < 3 ? [[id, [8, 6, 4][floor] - (group - 1) * 2]] : []))),
}));

export const studies = (world: World): readonly Study[] => shelf(world).list;
export const studyBy = (world: World, id: number) => shelf(world).list.find(({ by }) => by === id);

/** All the time that a level takes, in ms. */
export const durationOf = (science: number, level: number) => table('legion_legionskill')[science].costtimeplus * level * SECOND;

export function begin(world: World, by: number, science: number, level: number, share = 1): Study {
  const state = shelf(world);
  const endsAt = world.now() + durationOf(science, level) * share;
  const study = { hid: ++state.last, by, science, level, endsAt, helpers: [], isShortened: false };
  state.list.push(study);
  return study;
}

export function end(world: World, study: Study) {
  const state = shelf(world);
  state.list = state.list.filter((one) => one !== study);
  const legion = legionOf(world, study.by);
  if (legion) for (const role of rolesOf(world, legion)) if (role.id !== study.by) push(role, 3759, { chl: [{ hid: study.hid, t: 0 }] });
}

/** Whether a role's other research allows this level: "1,1101:3;1102:3|6,1101:7" counts from levels 1 and 6 on. */
export function mayStudy(role: Role, science: number, level: number): boolean {
  const { levels } = researchOf(role);
  const steps = table('legion_legionskill')[science].pretech.split('|').filter((step) => step && step !== ',')
    .map((step) => step.split(','));
  const isMet = ([, conditions]: string[]) => amountsOf(conditions).every(({ k, v }) => (levels[k] ?? 0) >= Number(v));
  return [steps[0], steps.findLast(([from]) => Number(from) <= level)].every((step) => !step || isMet(step));
}

// --- what clients get ---

/** What the role's VIP level takes off a study, in ms. */
export const freeShare = (role: Role) => (table('vip_level')[player(role).vip]?.fechfree ?? 0) * MINUTE;

export function ownStudy(role: Role): LegionStudyRecord | undefined {
  const study = studyBy(role.world, role.id);
  return study && {
    id: study.science, t: Math.max(0, study.endsAt - role.world.now()), cvs: !study.isShortened && freeShare(role) > 0,
  };
}

/** Comrades' studies that go on: those that still want help, or have got the role's own. */
export function helpable(role: Role): Study[] {
  const { world, id } = role;
  const members = new Set(legionOf(world, id)?.members.map((one) => one.id));
  return studies(world).filter(({ by, endsAt, helpers }) =>
    by !== id && members.has(by) && endsAt > world.now() && (helpers.includes(id) || helpers.length < limit('techhelp')));
}

export const helpsFor = (role: Role): Required<Pick<LegionScienceBody, 'hn' | 'hl'>> => ({
  hn: researchOf(role).helped,
  hl: helpable(role).map(({ hid, by, science, level, endsAt, helpers }): LegionHelpRecord => {
    const { name, head } = personOf(role.world, by)!;
    return { hid, i: head, aid: by, n: name, lv: level, sid: science, hn: helpers.length, b: helpers.includes(role.id), t: endsAt - role.world.now() };
  }),
});

/** All members who play, but for one who hears it otherwise. */
export function tellHelps(world: World, legion: Legion, except?: number) {
  for (const role of rolesOf(world, legion)) if (role.id !== except) push(role, 3759, { hl: helpsFor(role).hl });
}

export const canBeHelped = (study: Study, by: number) => study.helpers.length < limit('techhelp') && !study.helpers.includes(by);

/** Who plays sees at once who has helped them. */
export function help(world: World, study: Study, by: number) {
  study.helpers.push(by);
  study.endsAt -= Math.max(HELP.least, durationOf(study.science, study.level) * HELP.share);
  const role = neighbour(study.by) ? undefined : world.find(study.by);
  if (role) push(role, 3759, { svo: ownStudy(role), helper: personOf(world, by)!.name });
}

roleSource(SOURCE, (role) => {
  const all: Attributes = {};
  for (const [id, level] of Object.entries(research(role).levels)) {
    const { k, v } = amountOf(table('legion_legionskill')[id].techplus);
    all[k] = (all[k] ?? 0) + Number(v) * level;
  }
  return { all };
});
