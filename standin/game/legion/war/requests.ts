/*
 * Answers what players ask of their legion's war: looking in, signing up, choosing target and
 * hour, then moving, fighting and reviving on the land. Small guards (joining, mustDecide,
 * fighting, standing) come first and end a request that doesn't fit the phase, the job or the
 * state of the figure. What passes them changes the one war that LegionWar holds for the whole
 * legion. Others hear of it through the tell methods, while the asking role reads its own values
 * from the answer, so these are built after the changes.
 */
import { setting } from '../../../tables.ts';
import { amountsOf, pay } from '../../bag.ts';
import { on, push, refuse, type Role, SECOND } from '../../game.ts';
import { Job, legionById, memberOf } from '../legions.ts';
import { hours, Phase, warNumber } from './calendar.ts';
import { fightDefender, mostTired } from './fights.ts';
import { EventKind, isRunning, standingAt } from './land.ts';
import { LegionWar } from './LegionWar.ts';
import { stateOf } from './life.ts';
import { candidates, warsOf } from './opponents.ts';
import { ranksOf, rewardFactor, scoreRank, takesPart } from './rewards.ts';
import { type Fighter, looks, sumOf } from './wars.ts';

const Refusal = { notPossible: 1001, isDown: 1391, full: 1392 } as const;
/** Between two blows of a player against a building. */
const STRIKE = 8 * SECOND;
/** From a figure to who hides. */
const REACH = 320;

/**
 * Takes any value, not just a boolean: an undefined legion or a comparison with an undefined count
 * refuses too.
 */
const must = (isAllowed: unknown) => void (isAllowed || refuse(Refusal.notPossible));

/** The war while it can be prepared. */
function joining(role: Role): LegionWar {
  const own = LegionWar.of(role);
  must(own.war.phase === Phase.join);
  return own;
}
/**
 * Each job but that of a plain member may choose for the legion.
 */
const mustDecide = ({ world, id }: Role) => must(memberOf(world, id)?.job !== Job.member);

/** The role on the land of a running war. */
function fighting(role: Role): [LegionWar, Fighter] {
  const own = LegionWar.of(role);
  // Being listed in `there` is what makes the unchecked read of `fighters` below valid, so both
  // have to be kept in step.
  must(own.war.phase === Phase.open && own.war.there.includes(role.id));
  return [own, own.war.fighters[role.id]];
}
/**
 * For all that needs a figure on its feet. Reviving uses `fighting` instead, as it wants the
 * opposite.
 */
function standing(role: Role): [LegionWar, Fighter] {
  const [own, fighter] = fighting(role);
  if (fighter.isDown) refuse(Refusal.isDown);
  return [own, fighter];
}

on(5001, stateOf);

on(5002, (role) => {
  const own = LegionWar.of(role);
  const { world, id } = role;
  const { war, legion } = own;
  looks(role, true);
  // Before `fighters` is read below, so that the answer shows the figure as it is after arriving.
  if (war.phase === Phase.open) own.arrive(id);
  // `informed` remembers who has been sent the closing state, so looking in again doesn't push it
  // twice.
  if (war.phase === Phase.close && !war.informed?.includes(id)) {
    war.informed = [...(war.informed ?? []), id];
    push(role, 5012, own.stateFor(role));
  }
  // The defaults are for members without a figure in this war.
  const { free = 0, bought = 0, isDown = false, tired = 0 } = war.fighters[id] ?? {};
  // After the fight, who neither signed up nor scored sees a reward factor of 0, since `settle`
  // pays them nothing.
  const isLate = war.phase === Phase.close && !takesPart(war, id);
  return {
    se: own.sceneFor(id), jn: war.signed.length, su: war.signed.includes(id) ? 1 : 0, pl: candidates(world, legion), wl: war.target, wd: war.weekday, ah: war.hour,
    rn: free, ar: bought, d: isDown ? 1 : 0, fv: tired, fvp: { k: 0, v: 0 }, lgr: isLate ? 0 : rewardFactor(war), br: war.bonus, dn: war.taken,
    sr: scoreRank(role, war),
  };
});

on(5013, (role) => {
  looks(role, false);
  const { world, id } = role;
  // A role may have lost its legion meanwhile; leaving it has already taken the figure off the
  // land.
  if (memberOf(world, id)) LegionWar.of(role).leave(id);
  return {};
});

// --- before the fight ---

on(5003, (role) => {
  const own = joining(role);
  const { signed } = own.war;
  // Keeps an id from being signed twice, as the length of the list is also the number shown and
  // held against `joinNum`.
  must(!signed.includes(role.id));
  if (signed.length >= warNumber('joinNum')) refuse(Refusal.full);
  signed.push(role.id);
  own.tell({ jn: signed.length }, role.id);
  own.tellPhase();
  return { jn: signed.length, su: 1 };
});

on(5004, (role, { warLeg }) => {
  mustDecide(role);
  const own = joining(role);
  // The candidates are worked out anew, so a legion shown earlier is refused once changed
  // strengths have moved it out of the list.
  must(candidates(role.world, own.legion).some(({ lid }) => lid === warLeg) && legionById(role.world, warLeg));
  own.declare(warLeg);
  own.tell({ wl: warLeg, br: own.war.bonus }, role.id);
  return { wl: warLeg, br: own.war.bonus };
});

on(5005, (role, { hour }) => {
  mustDecide(role);
  const own = joining(role);
  // The phase after signing up ends at this hour, see `endOf`. `includes` doesn't convert, so an
  // hour sent as text is refused.
  must(hours().includes(hour));
  own.war.hour = hour;
  own.tellPhase();
  return { ah: hour };
});

on(5011, ({ world }, { tgLegId }) => {
  const wars = warsOf(world, Number(tgLegId));
  return { ars: wars.filter(({ ali }) => ali === tgLegId), drs: wars.filter(({ dli }) => dli === tgLegId) };
});

on(5014, (role) => {
  const { war, world } = LegionWar.of(role);
  return { ars: ranksOf(world, war) };
});

// --- on the land ---

on(5006, (role, { x, y }) => {
  const [own, fighter] = standing(role);
  // from the camp players may aim at the very edge
  const place = standingAt({ x, y }, own.war.building) ?? refuse(Refusal.notPossible);
  // The place may differ from the one asked for: x 10 becomes 55. The answer is empty, so clients
  // learn the real one from `tell`.
  Object.assign(fighter, place);
  own.tell({ cms: [{ id: role.id, ...place }] });
  return {};
});

/** A fight tires, and who loses it lies on the field. */
function fightFor(role: Role, own: LegionWar, fighter: Fighter, level: number, won: () => void) {
  // Fought with the tiredness from before this fight: at 2 the answer has 2 in `fvp.k` and 3 in
  // `fv`, unless 2 is already the most.
  const { fr, fvp } = fightDefender(role, own.war, level, fighter);
  Object.assign(fighter, { tired: Math.min(mostTired(), fighter.tired + 1), restedAt: role.world.now() });
  if (fr.w) won();
  else own.fall(role.id);
  own.tellScores();
  return { fr, fvp, fv: fighter.tired, d: fighter.isDown ? 1 : 0 };
}

on(5008, (role, { diff }) => {
  const [own, fighter] = standing(role);
  // A level that doesn't exist has no count and is refused here as well.
  must(own.war.left[diff] > 0);
  return fightFor(role, own, fighter, diff, () => own.win(fighter, diff));
});

on(5017, (role, { diff }) => {
  const [own, fighter] = standing(role);
  const { happening } = own.war;
  // Only a treasure house has guards; for other kinds `dcn` is empty and this refuses.
  must(isRunning(happening) && happening.dcn[diff] > 0);
  return fightFor(role, own, fighter, diff, () => {
    own.plunder(fighter, diff);
    own.tellEvent();
  });
});

on(5009, (role) => {
  const [own, fighter] = standing(role);
  const { war } = own;
  const now = role.world.now();
  // A building can be struck only when its last defender is beaten.
  must(sumOf(war.left) === 0 && war.hp > 0);
  // Too early is no refusal: the answer tells the seconds left, rounded up, so 2.5 s gives 3 and
  // never 0.
  if (fighter.strikesAt > now) return { cd: Math.ceil((fighter.strikesAt - now) / SECOND) };
  fighter.strikesAt = now + STRIKE;
  own.strike(fighter);
  own.tellScores();
  return {};
});

on(5010, (role) => {
  const [own, fighter] = fighting(role);
  must(fighter.isDown);
  if (fighter.free > 0) fighter.free--;
  else {
    const prices = amountsOf(setting('legwar_init', 'reviveCost'));
    // Indexed by those bought before: with three prices the first revival costs the first, and the
    // fourth and later ones the last.
    pay(role, [prices[fighter.bought] ?? prices.at(-1)!]);
    fighter.bought++;
  }
  own.rise(role.id);
  return { d: 0, rn: fighter.free, ar: fighter.bought };
});

on(5016, (role) => {
  const [own, fighter] = standing(role);
  const { happening } = own.war;
  // Only supplies begin with hp, so no check of the kind is needed.
  must(isRunning(happening) && happening.hp > 0);
  own.openSupplies(fighter);
  own.tellEvent();
  own.tellScores();
  return { hp: own.war.happening!.hp };
});

on(5018, (role) => {
  const [own, fighter] = standing(role);
  const { happening } = own.war;
  // 200 across and 240 down is about 312 and near enough; 200 and 250 is just over 320 and isn't.
  must(isRunning(happening) && happening.eid === EventKind.hidden && Math.hypot(happening.x - fighter.x, happening.y - fighter.y) < REACH);
  own.findHidden(fighter);
  own.tellEvent();
  own.tellScores();
  return {};
});

