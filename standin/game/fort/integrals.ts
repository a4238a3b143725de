/*
 * Keeps a role's points for the running week, shows them in a ranking with invented players and
 * mails a reward for a week that has ended. Reading and adding both go through `thisWeek`, which
 * settles the old week before it hands out the data; the Monday listener merely makes that happen
 * without waiting for either.
 */
import { table } from '../../tables.ts';
import { amountsOf } from '../bag.ts';
import { onNewWeek } from '../clock.ts';
import { neighbours, type Neighbour } from '../crowd.ts';
import { DAY, part, type Role, weekEnd, weekOf, type World } from '../game.ts';
import { ranking } from '../pvp/rankings.ts';
import { sendMail } from '../social/mail.ts';
import { veteran } from '../veteran.ts';
import { OPEN_AT } from './common.ts';

const RANKING = 5;
const WEEK = 7 * DAY;
/** What the busiest of invented players win in a week, for each level of theirs. */
const PACE = 40;

const integrals = part('fortIntegrals', () => ({ week: 0, sum: 0 }));

export const untilRanked = (world: World) => weekEnd(world.now()) - world.now();

/**
 * Level 50 with zeal 0.5 reaches 50 * 0.5 * 40 = 1000 in a full week, and 500 when half of it has
 * passed.
 */
const valueAt = ({ passed, level, zeal }: Neighbour, share: number) => (passed < OPEN_AT ? 0 : Math.floor(level * zeal * PACE * share));
const shareOf = (world: World) => 1 - untilRanked(world) / WEEK;

/** The week's points; those of a week that has ended are paid first, also to who comes late. */
function thisWeek(role: Role) {
  const data = integrals(role);
  const week = weekOf(role.world.now());
  if (data.week === week) return data;
  const { sum } = data;
  // Emptied before the payment, so a further call can't pay the same points twice.
  Object.assign(data, { week, sum: 0 });
  if (sum) payRank(role, sum);
  return data;
}

function payRank(role: Role, sum: number) {
  // Rivals count with their full week, and only those strictly above the sum, so a tie favours the
  // player: two ahead means rank 3.
  const rank = 1 + neighbours().filter((one) => valueAt(one, 1) > sum).length;
  const row = Object.values(table('fort_integralrank')).find(({ rankrate }) => {
    const [from, to] = rankrate.split(',').map(Number);
    return from <= rank && rank <= to;
  });
  if (row) sendMail(role, { t: '要塞积分结算', c: `指挥官，上周你在要塞积分榜上名列第 ${rank} 名，这是你的奖励。`, att: amountsOf(row.rankrewards) });
}

export function gainIntegral(role: Role, points: number) {
  thisWeek(role).sum += points;
}

onNewWeek((role) => void thisWeek(role));
ranking(RANKING, { own: (role) => thisWeek(role).sum, of: (one, world) => valueAt(one, shareOf(world)) });

veteran('fortIntegrals', ({ world }) => ({ week: weekOf(world.now()), sum: 320 }));
