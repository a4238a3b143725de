import { activity, mustBeListed, mustRun, phaseOf, refresh } from '../activities.ts';
import { type Amount, amountsOf, grant } from '../bag.ts';
import { daily, on, refuse, type Role, SECOND } from '../game.ts';
import { sendMail } from '../social/mail.ts';
import { veteran } from '../veteran.ts';
import { byId, inRound } from './parts.ts';

const ACTIVITY = 10059;
const NOT_POSSIBLE = 1001;
const GAMES = 5;
const STEP = 62;
const LIVES = 3;
const SECONDS = 60;
const NO_GAME = -1;
const BOMB = 4;
/** Latest time at which the last catch may come. */
const GRACE = 2;

const KINDS = {
  1: { val: 5, ic: 'ev_coin_boats_png' }, 2: { val: 10, ic: 'good_gift_png' }, 3: { val: 30, ic: 'good_chest_gold_png' }, [BOMB]: { val: 0, ic: 'ev_bomb_png' },
};
/** Ever more falls, ever faster. The client counts whole seconds: bounds between them leave no doubt which phase it is. */
const PHASES: Record<string, { t: { k: number; v: number }; drop: Record<number, number>; sp: number }> = {
  1: { t: { k: 60, v: 40.5 }, drop: { 1: 12, 2: 6, 3: 1, 4: 3 }, sp: 230 },
  2: { t: { k: 40.4, v: 20.5 }, drop: { 1: 11, 2: 8, 3: 2, 4: 6 }, sp: 300 },
  3: { t: { k: 20.4, v: 0 }, drop: { 1: 10, 2: 10, 3: 4, 4: 9 }, sp: 380 },
};
const AWARDS = byId(([
  [0, 99, '1002:6'], [100, 199, '1002:12;1012:5'], [200, 299, '1:20;1012:10;1081:1'],
  [300, 399, '1:40;1013:3;1081:2'], [400, 999, '1:60;1013:5;1022:3;1214:1'],
] as const).map(([from, to, awards], i) => ({ id: i + 1, itg: `${from},${to}`, rw: amountsOf(awards) })));

interface Game { until: number; life: number; caught: Record<number, number> }
/** `sc` and `ob` are those of the last game, if none runs. */
interface River { day: number; num: number; sc: number; ob: Amount[]; game?: Game }
const river = daily(inRound<River>(ACTIVITY, 'dragonBoatGame', () => ({ day: 0, num: 0, sc: 0, ob: [], game: undefined }), (role, state) => {
  if (!state.game) return;
  // who was playing at the end gets their awards all the same
  Object.assign(state, { game: undefined, ob: awardsFor(state.sc) });
  sendMail(role, { t: '龙舟接粽奖励', c: `活动已经结束，你最后一局的得分是 ${state.sc}。`, att: state.ob });
  if (phaseOf(role, ACTIVITY).state) refresh(role, ACTIVITY, { gcd: NO_GAME, ob: state.ob });
}), () => ({ num: 0 }));

const awardsFor = (score: number) => Object.values(AWARDS).findLast(({ itg }) => Number(itg.split(',')[0]) <= score)!.rw;
const secondsOf = ({ world }: Role, { until }: Game) => (until - world.now()) / SECOND;
const told = (role: Role) => {
  const { num, sc, ob, game } = river(role);
  return { num, sc, ob, life: game?.life ?? 0, gcd: game ? Math.max(0, secondsOf(role, game)) : NO_GAME };
};

activity(ACTIVITY, {
  template: { n: '龙舟接粽', dr: 1, des: `左右划动龙舟，接住从天而降的粽子和补给。\n每局 ${SECONDS} 秒，接到炸弹会失去一条生命。\n得分越高，奖励越丰厚。每天可以玩 ${GAMES} 局。` },
  runs: { lasts: 7, closed: 1, every: 35 },
  record: (role) => ({ ...told(role), vo: { ivo: { n: GAMES, m: STEP }, cvo: PHASES, itvo: KINDS, rvo: AWARDS } }),
});

on(2242, (role) => {
  mustRun(role, ACTIVITY);
  const state = river(role);
  // whoever has not heard of their game goes on with it
  if (state.game) return told(role);
  if (state.num >= GAMES) refuse(NOT_POSSIBLE);
  Object.assign(state, { num: state.num + 1, sc: 0, ob: [], game: { until: role.world.now() + SECONDS * SECOND, life: LIVES, caught: {} } });
  return told(role);
});

/** Number of those that have fallen by now. */
const fallen = (kind: number, left: number) => Object.values(PHASES).reduce((sum, { t, drop }) => sum + (left <= t.k ? drop[kind] ?? 0 : 0), 0);

on(2243, (role, { ids }) => {
  const state = river(role);
  const { game } = state;
  // what was under way when the game ended
  if (!game || game.life < 1 || secondsOf(role, game) < -GRACE) return { sc: state.sc };
  const caught = (game.caught[ids] ?? 0) + 1;
  if (caught > fallen(ids, secondsOf(role, game))) refuse(NOT_POSSIBLE);
  game.caught[ids] = caught;
  if (ids === BOMB) game.life--;
  else state.sc += KINDS[ids as keyof typeof KINDS].val;
  return { sc: state.sc, life: game.life };
});

on(2244, (role) => {
  mustBeListed(role, ACTIVITY);
  const state = river(role);
  // asked again, it tells again
  if (state.game) {
    state.game = undefined;
    state.ob = grant(role, awardsFor(state.sc));
  }
  return told(role);
});

veteran('dragonBoatGame', () => ({ num: 2, sc: 285 }));
