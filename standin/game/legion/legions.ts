import { setting, table } from '../../tables.ts';
import { isRetired, neighbours, type Neighbour } from '../crowd.ts';
import { dayOf, shared, type World } from '../game.ts';
import { earnedFlags, FOR_EVER, wornFlags } from './flagPieces.ts';

/** Values of `LegionJob`. */
export const Job = { leader: 1, deputy: 2, member: 3 } as const;

export interface Member {
  id: number;
  job: number;
  /** All that they have contributed. */
  given: number;
  since: number;
}

export interface Legion {
  id: number;
  name: string;
  level: number;
  exp: number;
  notice: string;
  /** Whoever applies is a member at once. */
  isOpen: boolean;
  members: Member[];
  applicants: { id: number; at: number }[];
  /** When each piece of its flag runs out; `FOR_EVER` never does. */
  flags: Record<number, number>;
  /** The piece in use for each part. */
  worn: Record<number, number>;
  /** Today: announcements to recruit, members thrown out. */
  day: number;
  recruits: number;
  kicks: number;
  recruitedAt: number;
}

const NAMES = [
  '雷霆战旗', '极地守望', '苍穹之翼', '钢铁洪流', '黎明先锋', '赤焰军团', '银河舰队', '孤狼小队', '铁血同盟', '暗夜行者', '沙漠风暴',
  '北境雄鹰', '破晓之光', '深海战队', '荣耀之路', '新兵之家',
];
const SIZES = [28, 26, 24, 22, 20, 18, 16, 14, 13, 12, 11, 10, 9, 8, 7, 6];
const DEPUTIES = 2;
/** Every so manieth invented player belongs to no legion. */
const ALONE = 6;
/** The stronger a player, the stronger their legion, more or less. */
const MIXED = 140;

const SERVERS = 16;
/** A legion is at home on the server of those who really play in it; each invented one has its own. */
export function serverOf(world: World, { id, members }: Legion): string {
  const player = members.map((member) => world.find(member.id)).find(Boolean);
  return `S${player?.sid ?? (id % SERVERS) + 1}`;
}

export const limit = (name: string) => Number(setting('legion_init', name));

const legions = shared('legions', () => ({ last: NAMES.length, list: invented() }));

function invented(): Legion[] {
  const places = new Map(neighbours().map((one, place) => [one, place + one.zeal * MIXED]));
  const joined = [...places].sort(([, a], [, b]) => a - b).map(([one]) => one).filter((_, place) => place % ALONE);
  return NAMES.map((name, place) => {
    const people = joined.splice(0, SIZES[place]).sort((a, b) => b.power - a.power);
    // some of the smaller legions wait for their leader in vain
    const leader = (place > 3 && people.find(isRetired)) || people[0];
    const ranked = [leader, ...people.filter((one) => one !== leader)];
    const level = Math.max(1, 12 - Math.round(place * 0.75));
    const members = ranked.map((one, rank): Member => ({ id: one.id, job: jobAt(rank), given: givenBy(one, level), since: 0 }));
    const flags = Object.fromEntries(earnedFlags(powerOf(people), givenTo(members)).map((id) => [id, FOR_EVER]));
    const notices = setting('legion_init', 'bannerDes')!.toString().split(';');
    return {
      ...freshLegion(place + 1, name), level, exp: Math.floor(table('legion_legionlevel')[level].levelexp * leader.zeal),
      notice: notices[place % notices.length], isOpen: place % 3 === 1, members, flags, worn: wornFlags(flags, place),
    };
  });
}

const jobAt = (rank: number) => (rank === 0 ? Job.leader : rank <= DEPUTIES ? Job.deputy : Job.member);
const givenBy = ({ zeal }: Neighbour, level: number) => Math.round(zeal * level * 800);
const powerOf = (people: readonly { power: number }[]) => people.reduce((sum, { power }) => sum + power, 0);
export const givenTo = (members: readonly Member[]) => members.reduce((sum, { given }) => sum + given, 0);

function freshLegion(id: number, name: string): Legion {
  const flags = Object.fromEntries(earnedFlags(0, 0).map((piece) => [piece, FOR_EVER]));
  return {
    id, name, level: 1, exp: 0, notice: setting('legion_init', 'bannerDes')!.toString().split(';')[0], isOpen: false, members: [],
    applicants: [], flags, worn: wornFlags(flags, id), day: 0, recruits: 0, kicks: 0, recruitedAt: 0,
  };
}

export const allLegions = (world: World): readonly Legion[] => legions(world).list;
export const legionById = (world: World, id: number) => legions(world).list.find((one) => one.id === Number(id));

/** The legion of a player, real or invented. */
export const legionOf = (world: World, id: number) => legions(world).list.find(({ members }) => members.some((one) => one.id === id));
export const memberOf = (world: World, id: number) => legionOf(world, id)?.members.find((one) => one.id === id);

export const leaderOf = ({ members }: Legion) => members.find(({ job }) => job === Job.leader)!;
export const roomIn = ({ level, members }: Legion) => table('legion_legionlevel')[level].menbernum - members.length;

export function addLegion(world: World, name: string): Legion {
  const state = legions(world);
  const legion = freshLegion(++state.last, name);
  state.list.push(legion);
  return legion;
}

export function removeLegion(world: World, legion: Legion) {
  const state = legions(world);
  state.list = state.list.filter((one) => one !== legion);
}

/** The legion with what each new day gives back. */
export function today(world: World, legion: Legion): Legion {
  const day = dayOf(world.now());
  return legion.day === day ? legion : Object.assign(legion, { day, recruits: 0, kicks: 0 });
}
