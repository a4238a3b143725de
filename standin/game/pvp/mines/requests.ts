/*
 * Connects the mine wars to the client. `open` registers the requests, clock and day change of one
 * war around its MineField, and is called once for each of the two wars. Requests that cost
 * something check first, then pay, then change the field, so a refusal leaves the mines alone.
 * Time moves through `pass`, which the clock, the info request and the command call; the field
 * reports attacks and expired mines back to it, and it turns them into fights, records and pushes.
 * Pushes about an area go only to players who have loaded the war.
 */
import type { MineWarBattleRecord, MineWarInfoRecord, MineWarMineRecord } from '../../../../src/pvp/mineWar/MineWarRecords.ts';
import { CROSS_SERVER, MineItem, OWN_SERVER } from '../../../../src/pvp/mineWar/wars.ts';
import { MessageType, Channel } from '../../../../src/social/chat/ChatMessage.ts';
import { table } from '../../../tables.ts';
import { activity } from '../../activities.ts';
import { amountsOf, grant, pay } from '../../bag.ts';
import { type Bout, keepsBouts, playersFight } from '../../battle/bouts.ts';
import { lineUp, lineUpOfPlayer } from '../../battle/lineUps.ts';
import { onNewDay, watchClock } from '../../clock.ts';
import { command, meant } from '../../commands.ts';
import { tell, when } from '../../events.ts';
import { HOUR, on, push, refuse, type Role, SECOND, type World } from '../../game.ts';
import { legionOf } from '../../legion/legions.ts';
import { chance, personOf, personOfRole } from '../../people.ts';
import { actorOf, sayToAll, sayToLegion } from '../../social/chat.ts';
import { veteran } from '../../veteran.ts';
import { MineField } from './MineField.ts';

declare global {
  interface Happenings {
    /** Somebody has taken a mine, with or without a fight. */
    mineTaken: object;
  }
}

/**
 * The fight's own data is optional, because a mine whose time ran out is noted without a fight.
 */
type Kept = MineWarBattleRecord & Partial<Bout>;

const STYLE = 8;
const KEPT = 20;
const SHARE_PAUSE = 60;
const FIRST_AREA = 1;
const Refusal = { notPossible: 1001, usedUp: 1101, hasChanged: 445, hasMoved: 476 };
/** Rows of "chat_usenotice". */
const Shared = { [CROSS_SERVER.system]: 11, [OWN_SERVER.system]: 12 };
const RANKING = 10025;

/**
 * Rounds up, so 200 milliseconds still show as 1 second; a time that has passed gives 0.
 */
const secondsUntil = (time: number, now: number) => Math.max(0, Math.ceil((time - now) / SECOND));

/** Answers for one of the two wars. */
function open(field: MineField) {
  const { war } = field;
  const { opcodes } = war;
  const recordsOf = (role: Role) => field.part(role) as unknown as { attacks: Kept[]; defences: Kept[] };

  const mineOf = (world: World, id: number): MineWarMineRecord => {
    // The mine must be held: a free one has no entry to take apart here.
    const { holder, until, safe } = field.mines(world)[id];
    const { name, sid, power, head } = personOf(world, holder)!;
    const legion = legionOf(world, holder);
    const now = world.now();
    return {
      aid: holder, n: name, sn: `S${sid}`, s: String(power), h: head, lid: legion?.id ?? 0, ln: legion?.name ?? '',
      ucd: secondsUntil(until, now), pcd: secondsUntil(safe, now),
    };
  };

  /** How long the own mine is still held: told only when that has changed, since the client shows it as a whole bar. */
  const ownTimes = ({ world, id }: Role) => {
    // Without a mine ownOf gives 0, which finds no entry, so both times come out as 0.
    const own = field.ownOf(world, id);
    const { until = 0, safe = 0 } = field.mines(world)[own] ?? {};
    return { pcd: secondsUntil(safe, world.now()), ucd: secondsUntil(until, world.now()) };
  };
  const occupied = (role: Role) => ({ ...ownTimes(role), fm: field.today(role).free });

  const areaOf = (role: Role): MineWarInfoRecord => {
    const { world } = role;
    const { area, free, tokens, signs } = field.today(role);
    // Details go out for the area being looked at only, while the marks in `ap` cover the other
    // areas too.
    const held = Object.keys(field.mines(world)).map(Number).filter((id) => field.row(id).minearea === area);
    return {
      a: area, fm: free, bm: tokens, bp: signs, ap: field.marksOf(role), mf: Object.fromEntries(held.map((id) => [id, mineOf(world, id)])),
    };
  };
  const hasJoined = (role: Role) => field.part(role).area > 0;

  const tellOthers = (world: World) => {
    for (const role of world.playing()) if (hasJoined(role)) push(role, opcodes.changed, areaOf(role));
  };
  // whose mines are those of friends has changed
  for (const change of ['legionJoined', 'legionLeft'] as const) when(change, ({ world }) => tellOthers(world));
  const tellOwn = (role: Role) => push(role, opcodes.changed, occupied(role));

  const note = (role: Role, list: 'attacks' | 'defences', record: Kept) => {
    const records = recordsOf(role);
    // Newest first, and the oldest drops out beyond 20. The list is replaced, not changed, so one
    // read earlier does not show the new record.
    records[list] = [record, ...records[list]].slice(0, KEPT);
  };
  const noteOf = (id: number, time: number) => ({ t: Math.floor(time / SECOND), a: field.row(id).minearea, s: field.kindOf(id).title });

  /** Two players fight for a mine. Those who really play find it in their records, and can see it again. */
  const fight = (world: World, attacker: number, holder: number, id: number, dice: number, time: number) => {
    const { bout, fr } = playersFight(world, attacker, holder, dice, STYLE);
    // The uid is how a fight is found again. The store's name in it keeps the two wars apart, as
    // both search by uid.
    const kept = { ...bout, ...noteOf(id, time), uid: `${war.store}_${time}_${attacker}_${holder}` };
    // Each side sees the result its own way: if the attacker wins, their record says 1 and the
    // holder's says -1.
    const sides = [[attacker, holder, 'attacks', fr.w ? 1 : -1], [holder, attacker, 'defences', fr.w ? -1 : 1]] as const;
    for (const [one, other, list, win] of sides) {
      const role = world.find(one);
      const { name, sid } = personOf(world, other)!;
      if (role) note(role, list, { ...kept, n: name, sn: `S${sid}`, win });
    }
    return fr;
  };
  /** Who wins has the mine from then on. */
  const meet = (world: World, attacker: number, id: number, dice: number, time: number) => {
    const fr = fight(world, attacker, field.mines(world)[id].holder, id, dice, time);
    if (fr.w) {
      // Leaving comes before taking: it reckons the yield for the former holder while the mine is
      // still theirs. Taking first would overwrite the entry and that yield would be lost.
      field.leave(world, id, time);
      field.take(world, id, attacker, time);
    }
    return fr;
  };

  const pass = (world: World) => {
    const hasChanged = field.pass(world, (attacker, role, id, time) => {
      // The role is the holder here, so a win of the attacker means that they have lost the mine
      // and must be told.
      if (meet(world, attacker, id, chance(time / SECOND, attacker, role.id), time).w) tellOwn(role);
    }, (role, id, time) => {
      // An empty name and a win of 0 mark a mine whose time ran out, with no opponent.
      note(role, 'defences', { ...noteOf(id, time), n: '', sn: '', win: 0 });
      tellOwn(role);
    });
    // Compared only after the field has caught up. wasOpen remembers what was last announced, so
    // opening or closing is pushed once, and to those who have not loaded the war as well.
    const state = field.state(world);
    const isOpen = field.isOpen(world);
    if (isOpen !== state.wasOpen) {
      state.wasOpen = isOpen;
      for (const role of world.playing()) push(role, opcodes.changed, { s: isOpen ? 1 : 0 });
    }
    if (hasChanged) tellOthers(world);
  };
  watchClock(({ world }) => pass(world));

  /** One with a past holds a mine. */
  const join = (role: Role) => {
    const { world, id } = role;
    const data = field.today(role);
    // An area is set on the first load and stays set, so what follows happens once for a role.
    if (data.area) return;
    data.area = FIRST_AREA;
    if (!data.isSeasoned || !field.isOpen(world)) return;
    // The first free mine outside the starting area.
    const free = Object.keys(table(war.tables.mines)).map(Number).find((mine) => field.row(mine).minearea > FIRST_AREA && !field.mines(world)[mine]);
    // Taken as if an hour ago: the store already has 3600 seconds of yield to reckon, and the
    // holding time is an hour shorter.
    if (!field.ownOf(world, id) && free) field.take(world, free, id, world.now() - HOUR);
    // One of the day's free attempts counts as used for it.
    data.free = 1;
  };
  /** A player's former fights are fought when they first read of them: at the login they would hold up everybody. */
  const recallFights = (role: Role) => {
    const { world, id } = role;
    const data = field.part(role);
    if (!data.isSeasoned) return;
    // Cleared before the fights, so they are fought only once. `join` reads the same flag, so info
    // has to come before records if the role is to start with a mine.
    data.isSeasoned = false;
    const mines = Object.keys(table(war.tables.mines)).map(Number);
    // Six fights, from 12 hours ago to 2. Who attacks alternates: 12 % 4 is 0, so the rival does;
    // 10 % 4 is 2, so the role does.
    for (let hours = 12; hours > 0; hours -= 2) {
      const rival = field.rivalOf(role, new Set(), hours);
      if (!rival) return;
      const mine = mines[Math.floor(chance(hours, id) * mines.length)];
      const sides = hours % 4 ? [id, rival.id] as const : [rival.id, id] as const;
      // `fight` and not `meet`: these are records only, and no mine changes hands.
      fight(world, ...sides, mine, chance(hours, id, 1), world.now() - hours * HOUR);
    }
    const { attacks, defences } = recordsOf(role);
    // The recalled fights were put in front of records that may be newer, so both lists are sorted
    // again, latest first.
    for (const list of [attacks, defences]) list.sort((a, b) => b.t - a.t);
  };

  const mustRun = ({ world }: Role) => void (field.isOpen(world) || refuse(Refusal.notPossible));
  const mustKnow = (id: number) => void (field.row(id) ?? refuse(Refusal.notPossible));

  /** Free ones of the day first, then a token each. */
  const payAttempt = (role: Role) => {
    const data = field.today(role);
    // With freeMiningNum at 3, the first three attempts of a day only count up and the fourth is
    // paid.
    if (data.free < Number(field.setting('freeMiningNum'))) data.free++;
    else pay(role, amountsOf(field.setting('costNum')));
  };

  on(opcodes.load, ({ world }) => ({ s: field.isOpen(world) ? 1 : 0 }));

  on(opcodes.info, (role) => {
    // The order matters: `pass` brings the mines up to now, then `join` sets the area that areaOf
    // reads.
    pass(role.world);
    join(role);
    return { ...areaOf(role), ...ownTimes(role) };
  });

  on(opcodes.area, (role, { area }) => {
    if (!Object.values(table(war.tables.mines)).some(({ minearea }) => minearea === area)) refuse(Refusal.notPossible);
    field.part(role).area = area;
    return areaOf(role);
  });

  on(opcodes.back, (role) => {
    // ownOf answers 0 for a role without a mine, hence `||` and not `??`.
    const own = field.ownOf(role.world, role.id) || refuse(Refusal.notPossible);
    field.part(role).area = field.row(own).minearea;
    return areaOf(role);
  });

  on(opcodes.occupy, (role, { id }) => {
    const { world } = role;
    mustRun(role);
    mustKnow(id);
    // Somebody took it since the client looked. This is checked before the attempt is paid.
    if (field.mines(world)[id]) refuse(Refusal.hasChanged);
    payAttempt(role);
    field.take(world, id, role.id, world.now());
    tell(role, 'mineTaken', {});
    tellOthers(world);
    return occupied(role);
  });

  on(opcodes.rob, (role, { id, target }) => {
    const { world } = role;
    mustRun(role);
    mustKnow(id);
    const mine = field.mines(world)[id];
    // The client names the holder it saw. If another has the mine by now, or it is protected, the
    // attempt is refused unpaid.
    if (mine?.holder !== target || mine.safe > world.now()) refuse(Refusal.hasChanged);
    const legion = legionOf(world, role.id);
    // The legion is tested first, since two players without one would otherwise count as being in
    // the same.
    if (target === role.id || (legion && legion === legionOf(world, target))) refuse(Refusal.notPossible);
    // Paid before the fight, so a lost one costs an attempt too.
    payAttempt(role);
    const fr = meet(world, role.id, id, world.random(), world.now());
    const ob = fr.w ? grant(role, amountsOf(field.kindOf(id).win)) : [];
    if (fr.w) {
      field.today(role).wins++;
      tell(role, 'mineTaken', {});
      const other = world.find(target);
      // A beaten player who really plays gets their own times, now both 0, apart from the push
      // about the area.
      if (other) tellOwn(other);
      tellOthers(world);
    }
    return { fr, ob, ...occupied(role) };
  });

  const buy = (role: Role, what: 'tokens' | 'signs', item: number, num: number) => {
    const data = field.today(role);
    const prices = amountsOf(field.setting(what === 'tokens' ? 'miningBuy' : 'warFreeBuy'));
    // The list has one price for each purchase of the day, so its length is the daily limit. With
    // four prices and one bought, two more cost the second and third price; four more would make
    // five and are refused.
    if (!Number.isInteger(num) || num < 1 || data[what] + num > prices.length) refuse(Refusal.usedUp);
    pay(role, prices.slice(data[what], data[what] + num));
    data[what] += num;
    grant(role, [{ k: item, v: num }]);
    return data[what];
  };
  on(opcodes.buyTokens, (role, { num }) => ({ bm: buy(role, 'tokens', MineItem.token, num) }));
  on(opcodes.buySigns, (role, { num }) => ({ bp: buy(role, 'signs', MineItem.sign, num) }));

  /** Changes the role's own mine, and tells everybody. */
  const change = (role: Role, alter: (mine: { until: number; safe: number }, now: number) => void) => {
    const { world } = role;
    const k = field.ownOf(world, role.id) || refuse(Refusal.hasChanged);
    // `alter` makes its own checks and payment. When it refuses, nobody is told of a change.
    alter(field.mines(world)[k], world.now());
    tellOthers(world);
    return { smf: { k, v: mineOf(world, k) } };
  };

  on(opcodes.useSigns, (role, { num }) => change(role, (mine, now) => {
    // Protection adds up: new time starts at the end of what is running, or now if there is none.
    const safe = Math.max(mine.safe, now) + num * Number(field.setting('warFreeTime')) * SECOND;
    // Protection may outlast the holding time by a second at most.
    if (!Number.isInteger(num) || num < 1 || safe > mine.until + SECOND) refuse(Refusal.notPossible);
    pay(role, [{ k: MineItem.sign, v: num }]);
    mine.safe = safe;
  }));

  on(opcodes.addTime, (role, { time }) => change(role, (mine, now) => {
    // The time must be one of the options on offer, each written as seconds and price.
    const [, price] = field.setting('miningTimeBuy').split('|').map((option) => option.split(',')).find(([seconds]) => Number(seconds) === time)
      ?? refuse(Refusal.notPossible);
    // The limit is on what remains from now, not on the time held so far: with 2 hours left and a
    // limit of 8, 4 more are fine, but another 4 after that would make 10.
    if (mine.until + time * SECOND - now > Number(field.setting('miningMaxTime')) * SECOND) refuse(Refusal.notPossible);
    pay(role, amountsOf(price));
    mine.until += time * SECOND;
  }));

  on(opcodes.finish, (role) => {
    const { world } = role;
    const own = field.ownOf(world, role.id) || refuse(Refusal.hasChanged);
    // Leaving reckons the yield into the store first, so it can still be claimed afterwards.
    field.leave(world, own, world.now());
    tellOthers(world);
    return ownTimes(role);
  });

  on(opcodes.package, (role) => ({ p: field.stored(role) }));
  on(opcodes.claim, (role) => {
    const waiting = field.stored(role);
    if (!waiting.length) refuse(Refusal.notPossible);
    const { stock } = field.part(role);
    // Only whole items are taken out. Of 7.6 waiting, 7 are granted and 0.6 stays for the next
    // claim.
    for (const { k, v } of waiting) stock[k] -= Number(v);
    return { ob: grant(role, waiting), p: [] };
  });

  // Leaves out what the server keeps for showing the fight again.
  const shown = (list: Kept[]) => list.map(({ sides: _, dice: __, style: ___, ...record }) => record);
  on(opcodes.records, (role) => {
    // Must come before the lists are read, since noting a fight replaces them.
    recallFights(role);
    const { attacks, defences } = recordsOf(role);
    return { a: shown(attacks), m: shown(defences) };
  });
  keepsBouts((role, uid) => {
    const { attacks, defences } = recordsOf(role);
    return [...attacks, ...defences].find((one) => one.uid === uid) as Bout | undefined;
  });

  on(opcodes.share, (role, { target }) => {
    const { world } = role;
    const data = field.part(role);
    // `target` is the holder's id, not the mine's.
    const mine = field.ownOf(world, target) || refuse(Refusal.hasChanged);
    if (world.now() - data.sharedAt < SHARE_PAUSE * SECOND) refuse(Refusal.notPossible);
    data.sharedAt = world.now();
    // Only area and title are used, so the time does not matter.
    const { a, s } = noteOf(mine, 0);
    const words = {
      t: MessageType.shared, s: role.id, sAct: actorOf(personOfRole(role)), temp: Shared[war.system], f: [String(a), s, personOf(world, target)!.name], q: [0, 0, 0],
    };
    const legion = legionOf(world, role.id);
    if (legion) sayToLegion(world, legion, words);
    else sayToAll(world, { ...words, c: Channel.world });
    return { cd: SHARE_PAUSE };
  });

  // whoever holds no mine any more has lost it since the client looked
  lineUp(war.lineUp, ({ world }, key) => (field.ownOf(world, Number(key)) ? lineUpOfPlayer(world, Number(key)) : refuse(Refusal.hasMoved)));

  onNewDay((role) => {
    const { free, tokens, signs } = field.today(role);
    if (hasJoined(role)) push(role, opcodes.changed, { fm: free, bm: tokens, bp: signs });
  });
  veteran(war.store, () => ({ isSeasoned: true }));

  return { field, pass, meet, tellOwn, tellOthers };
}

/**
 * Loading the module is enough to register both wars.
 */
const wars = { cross: open(new MineField(CROSS_SERVER)), own: open(new MineField(OWN_SERVER)) };

/** By command only: while it runs, the maps tell how many mines the player has won today. */
activity(RANKING, {
  template: { n: '矿战排名' }, runs: { lasts: 0, every: 1 },
  record: (role) => ({ vo: { rm: Object.values(wars).reduce((sum, { field }) => sum + field.today(role).wins, 0) } }),
});

/**
 * `war`: "cross" or "own". `state`: open, closed, or calendar. `do`: "attack" (somebody fights for the player's mine now), "lose"
 * (it is over for them), "seconds": so long they still hold it.
 */
command('mineWar', (world, { war = 'own', state, do: what, seconds, ...to }) => {
  const { field, pass, meet, tellOwn, tellOthers } = wars[war as keyof typeof wars] ?? refuse(Refusal.notPossible);
  // "calendar" removes the order, so isOpen goes by the week again; an order stands until then.
  if (state) field.state(world).order = state === 'calendar' ? undefined : state === 'open';
  for (const role of meant(world, to)) {
    const own = field.ownOf(world, role.id);
    // Players without a mine are passed over, whatever is asked for them.
    if (!own) continue;
    // Whoever holds a mine in this war is ruled out as a rival.
    const rival = field.rivalOf(role, new Set(Object.values(field.mines(world)).map(({ holder }) => holder)), world.now());
    if (what === 'attack' && rival) meet(world, rival.id, own, world.random(), world.now());
    if (what === 'lose') field.leave(world, own, world.now());
    if (seconds) field.mines(world)[own].until = world.now() + seconds * SECOND;
    tellOwn(role);
  }
  // Lets a changed state or shortened time take effect at once: mines that are over are cleared
  // before the answer counts them.
  pass(world);
  tellOthers(world);
  return { isOpen: field.isOpen(world), held: Object.keys(field.mines(world)).length };
});

export const mineFields = { cross: wars.cross.field, own: wars.own.field };
