import { readFileSync, writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { platform } from '../src/boot/PlatformAdapter.ts';
import { socket } from '../src/core/socket.ts';
import { user } from '../src/core/user.ts';
import { runtime, setPaused, wallTime } from '../src/engine/loop.ts';
import { advance, spend, tick, until } from '../src/engine/testing.ts';
import { levels } from '../standin/game/campaign/levels.ts';
import { LEVELS } from '../standin/game/campaign/waves.ts';
import { lookAtAll } from '../standin/game/clock.ts';
import { runCommand } from '../standin/game/commands.ts';
import { when } from '../standin/game/events.ts';
import { HOUR } from '../standin/game/game.ts';
import { player } from '../standin/game/player.ts';
import { World } from '../standin/game/World.ts';
import { enter, login } from '../standin/login.ts';
import { table } from '../standin/tables.ts';
import { fightFor, fightUnseen } from './month/fights.ts';
import { buyIncome, carry, grow, shop, tendFort } from './month/growth.ts';
import { Ledger, short } from './month/ledger.ts';
import { goRound } from './month/rounds.ts';

const HELP = `npm run month -- <days> [options]
Plays days of somebody who comes some times a day and takes, raises and uses all that costs no money.

--pays             pays a little: the first charge, the campaign's fund, and a card each month; diamonds go for hours of income
--luck 3           other dice
--visits 8,4,12    hours from each visit to the next
--minutes 20       so long the army fights at each visit
--past '{"levels":{"passed":60}}'   what parts of the role hold at the beginning
--to a.json        keeps the world after each day
--from a.json      goes on from there`;

const { values: wish, positionals: [days] } = parseArgs({
  allowPositionals: true,
  options: {
    pays: { type: 'boolean' }, luck: { type: 'string', default: '0' }, visits: { type: 'string', default: '8,4,12' },
    minutes: { type: 'string', default: '20' }, past: { type: 'string', default: '{}' }, from: { type: 'string' }, to: { type: 'string' },
  },
});
if (!Number(days)) {
  console.error(HELP);
  process.exit(1);
}
const GOLD = 2;
/** An army with less morale gets something to eat. */
const TIRED = 60;
const RATION = 1031;
/** Who loses again and again has something new to raise only now and then. */
const PATIENCE = 4;
/** By row of "recharge_base": what is bought once, and the card that lasts a month. */
const ONCE = [41, 3501];
const CARD = { pid: 21, days: 30 };
/** Events of different entrances run in turn, so many days apart, as for players. */
const TURN = 3;

const { log } = console;
Object.assign(console, { log() {}, debug() {}, info() {}, warn() {}, error() {} });
for (let i = 0; i < Number(wish.luck); i++) runtime.random();

const began = wallTime();
const world = new World({ now: wallTime, random: () => runtime.random(), turn: TURN, saved: wish.from && readFileSync(wish.from, 'utf8') });
if (wish.from) await enter({ world, player: 'anna' });
else await login(JSON.parse(wish.past), { world });
const [role] = world.playing();
platform.pay = async () => {};
fightUnseen();

const ledger = new Ledger();
/** The level being fought, and the one that has stopped them longest today. */
let level = { since: world.now(), lost: 0 };
let longest = { number: 0, hours: 0, lost: 0 };
function lookAtLevel(number: number) {
  const hours = (world.now() - level.since) / HOUR;
  if (level.lost && hours > longest.hours) longest = { number, hours, lost: level.lost };
}
when('levelPassed', (_role, passed) => {
  lookAtLevel(passed.level);
  level = { since: world.now(), lost: 0 };
});

async function stayAway(hours: number) {
  setPaused(true);
  spend(hours * HOUR);
  await tick();
  setPaused(false);
  await advance(2000, 100);
  lookAtAll(world);
}

const isOpen = (paper: string | number) => Number(paper) <= levels(role).passed;
for (let day = 1; day <= Number(days); day++) {
  ledger.beginDay();
  longest = { number: 0, hours: 0, lost: 0 };
  const closed = Object.values(table('open_system')).filter(({ name, paper }) => name && !isOpen(paper));
  const bought = wish.pays ? [...(day === 1 ? ONCE : []), ...(day % CARD.days === 1 ? [CARD.pid] : [])] : [];
  for (const pid of bought) {
    try {
      runCommand(world, '/buy', JSON.stringify({ pid }));
    } catch { /* they have had it since an earlier run */ }
  }
  for (const [visit, hours] of wish.visits.split(',').map(Number).entries()) {
    if (visit === 0) {
      await goRound();
      await shop(role);
      await carry(role);
      if (wish.pays) await buyIncome();
    }
    await tendFort();
    await grow(role);
    await fightFor(Number(wish.minutes), async () => {
      const isTime = level.lost++ % PATIENCE === 0;
      if ((user.levels.morale ?? 0) < TIRED) await until(socket.fetch(3003, { useId: RATION, useNum: 1 })).catch(() => {});
      if (isTime) await grow(role);
    });
    await stayAway(hours - Number(wish.minutes) / 60);
  }
  const { passed } = levels(role);
  if (passed < LEVELS) lookAtLevel(passed + 1);
  const opened = closed.flatMap(({ name, paper }) => (isOpen(paper) ? name : []));
  log([
    `day ${day}: level ${passed}`, `power ${short(player(role).score)}`,
    `income ${short(Number(table('dragon_base')[Math.max(1, passed)].basecoin))} a minute, ${short(ledger.gainedToday(GOLD))} gold today`,
    ...(longest.number ? [`level ${longest.number} took ${longest.hours.toFixed(1)} h, ${longest.lost} lost`] : []),
    `too much: ${ledger.tooMuch(role)}`, ...(opened.length ? [`opened: ${opened.join(' ')}`] : []),
  ].join('; '));
  if (wish.to) writeFileSync(wish.to, JSON.stringify({ ...JSON.parse(world.tell()), ahead: world.ahead + wallTime() - began, until: world.now() }));
}
process.exit(0);
