/*
 * Runs a lottery wheel: videos and tickets add turns, and a draw uses one up. Plain draws fill a
 * bar; a full bar empties itself and makes the next three draws pay a multiple. The handlers work
 * on one daily record per role, whose turns carry over to the next day while the video count
 * starts again.
 */
import { setting, table } from '../../tables.ts';
import { amountOf, grant, pay } from '../bag.ts';
import { levels } from '../campaign/levels.ts';
import { onNewDay } from '../clock.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { daily, dayOf, on, part, push, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';

// A wheel whose turns are earned by videos and tickets.

const NOT_POSSIBLE = 1001;
const SYSTEM = 84;
/** Number of turns that bring more, once the bar is full. */
const MULTIPLIED_TURNS = 3;
const Kind = { equip: 2, armament: 3 } as const;

const lotteryPart = part('videoLottery', () => ({ day: 0, turns: 0, videos: 0, progress: 0, multiplied: 0, skip: 0 as 0 | 1 }));
/** Each day begins with a turn for nothing. */
const lottery = daily(lotteryPart, ({ turns }) => ({ videos: 0, turns: Math.max(1, turns) }));
const number = (name: string) => Number(setting('videolottery_init', name));

function state(role: Role) {
  const { turns, videos, progress, multiplied, skip } = lottery(role);
  return { mo: multiplied ? 1 as const : 0 as const, mn: multiplied, tn: turns, vn: videos, mon: progress, skip };
}

function earn(role: Role) {
  lottery(role).turns++;
  return state(role);
}

/**
 * The price is taken before the turn is added, so a payment that throws leaves the turns as they
 * were.
 */
function payTicket(role: Role, name: string) {
  pay(role, [amountOf(String(setting('videolottery_init', name)))]);
  return earn(role);
}

function drawCell(role: Role) {
  const cells = Object.values(table('videolottery_lottery'));
  // A weighted draw: with weights 10, 30 and 60 and a lot of 35, the first cell leaves 25 and the
  // second -5, so the second wins. The first cell stands in if rounding lets no cell get below 0.
  let lot = role.world.random() * cells.reduce((sum, { weight }) => sum + weight, 0);
  const { type, awards } = cells.find(({ weight }) => (lot -= weight) < 0) ?? cells[0];
  // the wave that is fought belongs to the level after the last one passed
  const level = levels(role).passed + 1;
  // The first row whose upper level reaches this one is taken, so the rows have to be in ascending
  // order.
  const boxes = Object.values(table('videolottery_mainline')).find(({ mainline }) => level <= Number(mainline.split(',')[1]))!;
  return amountOf(type === Kind.equip ? boxes.equipbox : type === Kind.armament ? boxes.armamentbox : awards);
}

on(4942, state);
on(4943, (role) => {
  const data = lottery(role);
  if (data.videos >= number('videoNum')) refuse(NOT_POSSIBLE);
  data.videos++;
  return earn(role);
});
on(4944, (role) => payTicket(role, 'videoItem'));
on(4945, (role) => payTicket(role, 'lotteryNum'));
on(4946, (role) => {
  const data = lottery(role);
  if (data.turns < 1 || !isOpenTo(role, SYSTEM)) refuse(NOT_POSSIBLE);
  const { k, v } = drawCell(role);
  // Read before the count goes down, so that the last multiplied draw still pays the multiple.
  const factor = data.multiplied ? number('rewardMultiple') : 1;
  data.turns--;
  // Multiplied draws don't move the bar. The draw that fills it is itself paid plainly.
  if (data.multiplied) data.multiplied--;
  else if (++data.progress >= number('multipleNum')) Object.assign(data, { progress: 0, multiplied: MULTIPLIED_TURNS });
  return { ...state(role), ob: grant(role, [{ k, v: Number(v) * factor }]) };
});
on(4947, (role, { skip }) => {
  lottery(role).skip = skip ? 1 : 0;
  return { skip: lottery(role).skip };
});
onNewDay((role) => push(role, 4941, state(role)));

veteran('videoLottery', ({ world }) => ({ day: dayOf(world.now()), turns: 4, videos: 2, progress: 7 }));
