/*
 * Works out a recurring quiz from the clock: quizAt turns the time into a quiz start, a question
 * number and a state, and no timer moves the quiz on. A role stores the quiz it joined, one open
 * answer and its score. An answer comes in through 2196 and turns into points in settled, which
 * has to run before the stored quiz or answer is replaced. standingOf builds what the client sees
 * on asking, on joining and whenever watchClock notices a change. One board serves both the rank
 * in that reply and the public ranking.
 */
import type { QuizStanding, RiddleAward } from '../../../src/activities/riddle/RiddleModel.ts';
import { Channel } from '../../../src/social/chat/ChatMessage.ts';
import { activity, isOpen, mustRun, phaseOf, refresh } from '../activities.ts';
import { amountsOf } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { command } from '../commands.ts';
import { type Neighbour, neighbours } from '../crowd.ts';
import { DAY, on, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { chance, choose, personOf } from '../people.ts';
import { ranking, rankPage } from '../pvp/rankings.ts';
import { eventChannel, sayAtEvent } from '../social/chat.ts';
import { veteran } from '../veteran.ts';
import { inRound, payRank } from './parts.ts';
import { QUESTIONS } from './riddleQuestions.ts';

const ACTIVITY = 10041;
const RANKING = 22;
const NOT_POSSIBLE = 1001;
/** Days. */
const LASTS = 3;
/** A quiz begins each half hour; its questions wait for answers, then show the right one. */
const EVERY = 1800 * SECOND;
const ANSWERING = 15 * SECOND;
/**
 * A question takes 15 + 6 = 21 seconds, so ten of them fill 210 of the 1800 seconds between two
 * regular starts.
 */
const STEP = ANSWERING + 6 * SECOND;
const NUMBER = 10;
const LENGTH = NUMBER * STEP;
const POINTS = 10;
const State = { waiting: 0, revealed: 1, answering: 2, ending: 3 } as const;

const LINES = [
  '选 A，相信我！', '肯定是 B', '这题我会@笑哭@', '又蒙对了@胜利@', '时间太短了吧', '大家一起选 A！', '书到用时方恨少', '稳住，还能上榜@加油@', '上一题太可惜了', '谁来提示一下？',
];
const PAUSE = { least: 3 * SECOND, more: 5 * SECOND };

/**
 * The half hour and the 15 seconds are written out in the text, so a change to EVERY or ANSWERING
 * has to be made here as well.
 */
const RULES = `每半小时一场竞猜，每场 ${NUMBER} 道题，每题限时 15 秒。\n答对一题得 ${POINTS} 分，选定后不能更改。\n活动结束后，按累计积分的排名以邮件发放奖励。`;
/**
 * A `to` of -1 leaves the last band open at its end. For 2000 diamonds the string becomes
 * 1:2000;1022:20;2:100000.
 */
const PRIZES = [[1, 1, 2000], [2, 2, 1500], [3, 3, 1200], [4, 10, 800], [11, 50, 400], [51, -1, 100]]
  .map(([from, to, diamonds]) => ({ from, to, awards: amountsOf(`1:${diamonds};1022:${Math.ceil(diamonds / 100)};2:${diamonds * 50}`) }));
const CONF = {
  iiVo: { n: NUMBER, r: RULES },
  qVo: Object.fromEntries(QUESTIONS.map(({ q, t, a, b }, place) => [place + 1, { q, t, a, b }])),
  rVo: Object.fromEntries(PRIZES.map(({ from, to, awards }, place) => (
    [place + 1, { ot: 1, r: { k: from, v: to }, rw: awards as RiddleAward['rw'] }]
  ))),
};

/** A quiz that a command has called, and when somebody spoke last. */
const quizzes = shared('riddle', () => ({ called: 0, nextLine: 0 }));

/** Where the quiz stands; `left` milliseconds remain of that. */
function quizAt(world: World) {
  const now = world.now();
  const regular = Math.floor(now / EVERY) * EVERY;
  const { called } = quizzes(world);
  // A called quiz replaces the regular one from the moment of the call until its 210 seconds are
  // over, even while it has yet to begin.
  const start = now < called + LENGTH ? called : regular;
  const passed = now - start;
  if (passed < 0) return { start, sta: State.waiting, num: 0, left: -passed };
  if (passed >= LENGTH) return { start, sta: State.waiting, num: 0, left: regular + EVERY - now };
  // 50 seconds in, floor(50 / 21) + 1 gives question 3, 8 seconds into it, with 7 left to answer.
  // At 60 seconds it is 18 into the same question, and the right answer shows for 3 more.
  const num = Math.floor(passed / STEP) + 1;
  const within = passed % STEP;
  if (within < ANSWERING) return { start, sta: State.answering, num, left: ANSWERING - within };
  return { start, sta: num === NUMBER ? State.ending : State.revealed, num, left: STEP - within };
}

/** Each quiz goes on in the list where the last one has ended. */
const questionOf = (start: number, num: number) => ((Math.floor(start / EVERY) * NUMBER + num - 1) % QUESTIONS.length) + 1;
const rightOf = (qid: number) => QUESTIONS[qid - 1].right;

/** Invented players come to one quiz in ten; few of them know most answers. */
const scoreAfter = ({ zeal }: Neighbour, held: number) => POINTS * Math.floor(zeal ** 4 * (NUMBER - 1) * Math.min(held, 1 + held / 10));
/**
 * Reading the role's own score also settles an answer that is due. A neighbour's score is not
 * stored but computed from the half hours since the round began.
 */
const board = {
  own: (role: Role) => settled(role).sco,
  of: (one: Neighbour, world: World) => scoreAfter(one, Math.floor((world.now() - phaseOf({ world, created: 0 }, ACTIVITY).since) / EVERY)),
};

const played = inRound(ACTIVITY, 'riddle', () => ({
  /** The quiz that the role takes part in, and its answer to a question there. */
  joined: 0, num: 0, answer: 0, sco: 0,
}), (role, { sco }) => payRank(
  role, '谜题竞猜', sco, (one) => scoreAfter(one, (LASTS * DAY) / EVERY), PRIZES.map((prize) => ({ ...prize, to: prize.to < 0 ? Infinity : prize.to })),
));

/** An answer counts when its question is over: until then nothing tells whether it is right. */
function settled(role: Role) {
  const state = played(role);
  const { start, sta, num } = quizAt(role.world);
  // Question 3, answered at second 50, stays pending until second 57, when its time for answers
  // ends.
  const isPending = sta === State.answering && state.joined === start && state.num === num;
  if (state.answer && !isPending) {
    if (state.answer === rightOf(questionOf(state.joined, state.num))) state.sco += POINTS;
    // Clearing the answer keeps it from scoring twice, since one request can pass through here
    // several times.
    state.answer = 0;
  }
  return state;
}

function standingOf(role: Role): QuizStanding {
  const { joined, sco, answer } = settled(role);
  const { r } = rankPage(role, board, 1, 1).me;
  if (!isOpen(role, ACTIVITY)) return { sta: State.waiting, rcd: 0, c: 0, qid: 0, num: 0, sco, r };
  const { start, sta, num, left } = quizAt(role.world);
  // Number 0 has to stay 0: questionOf would turn it into the last question of the quiz before.
  const qid = num && questionOf(start, num);
  const isRevealed = sta === State.revealed || sta === State.ending;
  return { sta, rcd: left / SECOND, c: sta && joined === start ? 1 : 0, qid, num, ...(isRevealed ? { ans: rightOf(qid) } : answer && { ma: answer }), sco, r };
}

activity(ACTIVITY, {
  template: { n: '谜题竞猜', dr: 1 },
  runs: { lasts: LASTS, every: 21 },
  record: (role) => ({ ...standingOf(role), ot: 1, confVo: CONF }),
});

on(2194, standingOf);

on(2195, (role) => {
  mustRun(role, ACTIVITY);
  const { start, sta } = quizAt(role.world);
  if (sta === State.waiting) refuse(NOT_POSSIBLE);
  // The old answer is settled before `joined` changes, because the question it belongs to is found
  // from `joined` and `num` together.
  settled(role).joined = start;
  return standingOf(role);
});

on(2196, (role, { ans }) => {
  mustRun(role, ACTIVITY);
  const state = settled(role);
  const { start, sta, num } = quizAt(role.world);
  if (sta !== State.answering || state.joined !== start || (ans !== 1 && ans !== 2)) refuse(NOT_POSSIBLE);
  // The first answer stands. A second one changes nothing, and the reply repeats the first.
  if (!state.answer) Object.assign(state, { num, answer: ans });
  return { ma: state.answer };
});

const told = new WeakMap<Role, string>();
watchClock((role) => {
  if (!isOpen(role, ACTIVITY)) return;
  const { start, sta, num } = quizAt(role.world);
  const now = `${start}:${num}:${sta}`;
  const before = told.get(role);
  told.set(role, now);
  // The first look just remembers the state; a refresh goes out when quiz, question or state
  // differ from what was remembered.
  if (before && before !== now) refresh(role, ACTIVITY, standingOf(role));
  if (sta !== State.waiting) chatter(role.world);
});

eventChannel(Channel.riddle, (role) => isOpen(role, ACTIVITY));

/** Somebody says what they think of the question. */
function chatter(world: World) {
  const state = quizzes(world);
  const now = world.now();
  // The time of the next line is shared by the world, so many roles watching at once do not make
  // the chat faster.
  if (state.nextLine > now) return;
  const about = Math.floor(now / SECOND);
  state.nextLine = now + PAUSE.least + PAUSE.more * chance(about, 41);
  sayAtEvent(world, Channel.riddle, personOf(world, choose(neighbours(), about, 43).id)!, choose(LINES, about, 47));
}

ranking(RANKING, board);

// a quiz begins in so many seconds; below 0, it has begun before
command('riddle', (world, { seconds = 0 }) => {
  // Negative seconds start in the middle: -60 lands on question 3 with its answer shown. From -210
  // on the called quiz is already over and the regular one counts.
  quizzes(world).called = world.now() + seconds * SECOND;
  return quizAt(world);
});

veteran('riddle', () => ({ sco: 180 }));
