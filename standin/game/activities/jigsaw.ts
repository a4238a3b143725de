/*
 * Runs a jigsaw event in which each draw turns up a random piece of nine and also brings a small
 * award. Pieces hide either a fixed award or a coloured number, and a full board pays the product
 * of the colour sums. The role must then ask for a new picture before drawing again. Draws,
 * diamonds spent and money paid are added up in the same record and open three rows of rewards.
 * Packs supply more pieces, with limits by day or by event.
 */
import type { JigsawPack, JigsawRecord } from '../../../src/activities/jigsaw/JigsawModel.ts';
import { activity, isOpen, mustRun, refresh } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { when } from '../events.ts';
import { daily, dayOf, on, refuse } from '../game.ts';
import { veteran } from '../veteran.ts';
import { eventPacks, inRound, prizes } from './parts.ts';

const ACTIVITY = 10040;
const NOT_POSSIBLE = 1001;
const DIAMOND = 1;
const PIECE = 4971;
const PICTURES = ['jigsaw_mecha', 'jigsaw_lion', 'jigsaw_convoy'];
const PIECES = 9;
const COLOURS = [2, 3, 4, 5];
/** How high the sum of a colour can grow, and what one number adds at most. */
const HIGHEST = 9;
/**
 * The roll gives 1 to 3 with equal chance.
 */
const LARGEST = 3;

/** Awards lie under three pieces, numbers under the others. */
const GREAT: Readonly<Record<number, Amount>> = { 3: amountOf('1022:3'), 5: amountOf('1214:1'), 7: amountOf('1013:2') };
/**
 * Spreading undefined adds nothing, so slots without a great award carry only their id.
 */
const SLOTS = Array.from({ length: PIECES }, (_, place) => ({ id: place + 1, ...(GREAT[place + 1] && { rw: GREAT[place + 1] }) })) as JigsawRecord['gl'];
/** What each draw brings, whatever it hits. */
const SMALL = ['1002:1', '1001:5', '1002:3', '1011:5', '1012:3', '1:10'].map(amountOf);

type Awards = NonNullable<JigsawRecord['ob']>;
const awards = (text: string) => amountsOf(text) as Awards;

const STEPS = [
  { n: 10, ic: 'good_chest_green_png', rw: awards('4971:2;1:50') },
  { n: 30, ic: 'good_chest_blue_png', rw: awards('1022:3;1013:2') },
  { n: 60, ic: 'good_chest_purple_png', rw: awards('4971:8;1:150') },
  { n: 100, ic: 'good_chest_gold_png', rw: awards('1214:3;1022:5;1:300') },
];
/**
 * The inner lists mix numbers and texts, so each value is converted back to one type. Ids start at
 * 1 and follow the order of the list.
 */
const SPENT = [[100, '4971:2'], [300, '4971:4;1001:20'], [800, '4971:8;1013:2'], [2000, '4971:15;1022:5'], [5000, '4971:30;1214:3']]
  .map(([c, rw], place) => ({ id: place + 1, c: Number(c), rw: awards(String(rw)) }));
const PAID = [[6, '4971:3;1:60'], [30, '4971:8;1022:2'], [98, '4971:15;1013:4'], [328, '4971:30;1214:2'], [648, '4971:60;1214:5']]
  .map(([m, rw], place) => ({ id: place + 1, m: Number(m), rw: awards(String(rw)) }));

const IN_EVENT = 1;
const DAILY = 2;
/**
 * A pack with a pid is sold for money, one with p costs items, and one with neither is free. The
 * handlers tell them apart by these fields and not by pt.
 */
const PACKS: JigsawPack[] = [
  { id: 1, n: '每日碎片', l: 1, lt: DAILY, pt: -1, rw: awards('4971:2') },
  { id: 2, n: '碎片补给', l: 5, lt: DAILY, pt: 1, p: { k: DIAMOND, v: 60 }, rw: awards('4971:3') },
  { id: 3, n: '拼图启程礼包', l: 2, lt: IN_EVENT, pt: 2, pid: 4971, rw: awards('4971:10;1:60') },
  { id: 4, n: '拼图加速礼包', l: 3, lt: IN_EVENT, pt: 2, pid: 4972, rw: awards('4971:30;1:300') },
  { id: 5, n: '拼图至尊礼包', l: 2, lt: IN_EVENT, pt: 2, pid: 4973, rw: awards('4971:100;1214:2;1:980') },
];

/**
 * Board, sums and claims belong to one round of the event. Only ps, pn and cm are emptied with a
 * new picture; the other counts go on.
 */
const jigsaw = inRound(ACTIVITY, 'jigsaw', () => ({
  board: 0, ps: [] as number[], pn: {} as NonNullable<JigsawRecord['pn']>, cm: {} as Record<number, number>,
  jn: 0, ag: [] as number[], c: 0, cag: [] as number[], r: 0, rag: [] as number[], packs: {} as Record<number, number>, day: 0,
}));
const isDaily = (id: string) => PACKS.some((pack) => pack.id === Number(id) && pack.lt === DAILY);
/**
 * The same record as jigsaw, but with the daily pack counts cleared on a new day. Code that reads
 * packs must come through here, or yesterday's purchases would still fill the limit.
 */
const today = daily(jigsaw, ({ packs }) => ({ packs: Object.fromEntries(Object.entries(packs).filter(([id]) => !isDaily(id))) }));

type State = ReturnType<typeof jigsaw>;
/**
 * The picture number grows without end and wraps around the list, so board 3 shows the first
 * picture again.
 */
const boardOf = ({ board, ps, pn, cm }: State) => ({ pic: PICTURES[board % PICTURES.length], ps, pn, cm });

activity(ACTIVITY, {
  template: {
    n: '拼图寻宝', dr: 1,
    des: '消耗拼图碎片拼图，每次随机翻开一块。\n拼块下藏着特别奖励或彩色数字，同色数字会累加。\n拼完整幅图画，可获得各色数字相乘的钻石，随后可以换一幅新的拼图。\n累计拼图达到次数，可以领取宝箱。',
  },
  runs: { lasts: 7, closed: 0, every: 21 },
  // Three pieces allow three single draws at the start of the event.
  begins: (role) => void grant(role, [{ k: PIECE, v: 3 }]),
  record(role): JigsawRecord {
    const state = today(role);
    const { jn, ag, c, cag, r, rag, packs } = state;
    return {
      ...boardOf(state), mp: PIECES, jn, ag, c, cag, r, rag, gab: packs, ii: { ct: { k: PIECE, v: 1 }, cr: COLOURS, tl: HIGHEST },
      gl: SLOTS, nr: STEPS, dl: SPENT, il: PAID, pl: PACKS, srw: [...Object.values(GREAT), ...SMALL].map((rw) => ({ rw: [rw] as Awards })),
    };
  },
});

/** Turns up what lies under a piece. The last one pays the product of all colours. */
function place(state: State, piece: number, random: () => number): Amount[] {
  // A piece that is already open brings nothing more. This also keeps the full board from paying
  // its product a second time.
  if (state.ps.includes(piece)) return [];
  state.ps.push(piece);
  const won: Amount[] = [];
  if (GREAT[piece]) {
    // A plain 1 marks an award, whereas a number piece stores its colour and value.
    state.pn[piece] = 1;
    won.push(GREAT[piece]);
  } else {
    const k = COLOURS[Math.floor(random() * COLOURS.length)];
    const v = 1 + Math.floor(random() * LARGEST);
    state.pn[piece] = { k, v };
    // A colour starts at 1, so a first roll of 2 makes 3. From 8 a roll of 3 would make 11 and is
    // held at 9.
    state.cm[k] = Math.min(HIGHEST, (state.cm[k] ?? 1) + v);
  }
  // Only colours that turned up take part: sums of 3, 2 and 4 pay 24 diamonds.
  if (state.ps.length === PIECES) won.push({ k: DIAMOND, v: Object.values(state.cm).reduce((product, sum) => product * sum, 1) });
  return won;
}

on(2189, (role, { num }) => {
  mustRun(role, ACTIVITY);
  const state = jigsaw(role);
  // A full board takes no more draws until the next picture is asked for, so no pieces are paid
  // for nothing.
  if ((num !== 1 && num !== 10) || state.ps.length === PIECES) refuse(NOT_POSSIBLE);
  pay(role, [{ k: PIECE, v: num }]);
  const random = () => role.world.random();
  // Pieces are drawn with repetition, so ten draws rarely fill the board, and one number may
  // appear several times in se.
  const se = Array.from({ length: num }, () => 1 + Math.floor(random() * PIECES));
  const sums = new Map<number, number>();
  // Each draw has its small award even when the piece was open. If the board fills midway through
  // ten draws, the remaining ones bring small awards only.
  for (const { k, v } of se.flatMap((piece) => [SMALL[Math.floor(random() * SMALL.length)], ...place(state, piece, random)])) {
    sums.set(k, (sums.get(k) ?? 0) + Number(v));
  }
  state.jn += num;
  // Equal items are summed first, so three wins of 1002 reach the client as one entry.
  return { se, ...boardOf(state), jn: state.jn, ob: grant(role, [...sums].map(([k, v]) => ({ k, v }))) };
});

on(2193, (role) => {
  mustRun(role, ACTIVITY);
  const state = jigsaw(role);
  if (state.ps.length < PIECES) refuse(NOT_POSSIBLE);
  // The stored state is changed in place, since replacing the local variable would not reach the
  // record.
  Object.assign(state, { board: state.board + 1, ps: [], pn: {}, cm: {} });
  return boardOf(state);
});

/**
 * Steps are claimed by their number of draws, while the two rows below are claimed by place in the
 * list.
 */
const claimStep = prizes(ACTIVITY, (role) => jigsaw(role).ag, (role) => STEPS.map(({ n, rw }) => ({ id: n, awards: rw, isReached: jigsaw(role).jn >= n })));
on(2190, (role, { num }) => ({ ob: claimStep(role, num), ag: jigsaw(role).ag }));

const claimSpent = prizes(ACTIVITY, (role) => jigsaw(role).cag, (role) => SPENT.map(({ id, c, rw }) => ({ id, awards: rw, isReached: jigsaw(role).c >= c })));
on(2191, (role, { id }) => ({ ob: claimSpent(role, id), cag: jigsaw(role).cag }));

const claimPaid = prizes(ACTIVITY, (role) => jigsaw(role).rag, (role) => PAID.map(({ id, m, rw }) => ({ id, awards: rw, isReached: jigsaw(role).r >= m })));
on(2192, (role, { id }) => ({ ob: claimPaid(role, id), rag: jigsaw(role).rag }));

on(2200, (role, { id }) => {
  mustRun(role, ACTIVITY);
  const { packs } = today(role);
  // A pack sold for money is treated like an unknown id here and cannot be had through this
  // request.
  const pack = PACKS.find((one) => one.id === id && !one.pid) ?? refuse(NOT_POSSIBLE);
  if ((packs[id] ?? 0) >= pack.l) refuse(NOT_POSSIBLE);
  if (pack.p) pay(role, [pack.p]);
  packs[id] = (packs[id] ?? 0) + 1;
  return { gab: packs, ob: grant(role, pack.rw) };
});

// Uses the counts from today as well, so free, diamond and money packs share one record of limits.
eventPacks(
  ACTIVITY, PACKS.flatMap(({ id, pid, l, rw }) => (pid ? [{ id, pid: Number(pid), limit: l, awards: rw }] : [])),
  (role) => today(role).packs, (packs) => ({ gab: packs }),
);

when('spent', (role, { id, count }) => {
  // Other currencies do not count, nor do diamonds spent while the event is closed.
  if (id !== DIAMOND || !isOpen(role, ACTIVITY)) return;
  jigsaw(role).c += count;
  refresh(role, ACTIVITY, { c: jigsaw(role).c });
});
when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, ACTIVITY)) return;
  // Adds the price paid, which is what the m values of PAID are compared with.
  jigsaw(role).r += price;
  refresh(role, ACTIVITY, { r: jigsaw(role).r });
});

// The sums fit the open pieces: colour 2 has 1 + 2 = 3, colour 3 has 1 + 1 = 2 and colour 4 has 1
// + 3 = 4. Piece 3 hides an award and adds to none.
veteran('jigsaw', ({ world }) => ({
  board: 0, ps: [1, 3, 6, 8], pn: { 1: { k: 2, v: 2 }, 3: 1, 6: { k: 4, v: 3 }, 8: { k: 3, v: 1 } }, cm: { 2: 3, 3: 2, 4: 4 },
  jn: 34, ag: [10], c: 860, cag: [1], r: 36, rag: [1], packs: { 3: 1 }, day: dayOf(world.now()),
}));
