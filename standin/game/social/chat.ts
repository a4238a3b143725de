import { type ChatActor, type ChatMessage, Channel, MessageType } from '../../../src/social/chat/ChatMessage.ts';
import { setting, table } from '../../tables.ts';
import { watchClock } from '../clock.ts';
import { command } from '../commands.ts';
import { neighbour, neighbours } from '../crowd.ts';
import { when } from '../events.ts';
import { isBlocked } from './friends.ts';
import { on, part, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { type Legion, legionOf } from '../legion/legions.ts';
import { levels } from '../campaign/levels.ts';
import { chance, choose, type Person, personOf, personOfRole } from '../people.ts';
import { ANSWERS, GREETINGS, LEGION_LINES, WORLD_LINES } from './talk.ts';
import { veteran } from '../veteran.ts';

type Draft = Omit<ChatMessage, 'id' | 'st'>;
interface Coming { at: number; draft: Draft }

const NOT_POSSIBLE = 1001;
const CHAT = 35;
/** What the server keeps: of the public channels, and of all private talks. */
const KEPT = { public: 60, private: 500 };
const HISTORY = 30;
/** A line comes every 8 to 28 seconds, one of the own legion every minute or two, an announcement every few minutes; an answer takes 3 to 12 seconds. */
const PACE = { line: [8, 20], news: [200, 240], answer: [3, 9], comrades: [40, 80] } as const;
const BEGINNING = 16;
const Notice = { recruited: 1001, passed: 1002, friends: 2502 } as const;
const GOOD_HERO = 5;
const PROUD_LEVELS = 10;

const limit = (name: string) => Number(setting('chat_init', name));

/** What everybody hears, and what is said soon. */
const chat = shared('chat', (world) => {
  const now = world.now();
  const msgs = Array.from({ length: BEGINNING }, (_, i): ChatMessage =>
    ({ ...chatter(i), id: i + 1, st: now - (BEGINNING - i) * 35 * SECOND }));
  return {
    last: BEGINNING, msgs, talks: [] as ChatMessage[], coming: [] as Coming[], nextLine: now + 5 * SECOND, nextNews: now + 60 * SECOND,
  };
});
/** What the members of each legion say to each other. */
const legionTalks = shared('legionTalks', () => ({ of: {} as Record<number, ChatMessage[]>, nextLine: 0 }));
/** Partners of private talks, the last one first, and who has written while the player was away. */
const partners = part('partners', () => ({ ids: [] as number[], unread: [] as number[] }));

export const actorOf = ({ id, name, head, level, vip, looks }: Person): ChatActor =>
  ({ aid: id, n: name, i: head, lv: level, v: vip, so: looks });

const pause = ([least, more]: readonly [number, number], ...about: number[]) => (least + more * chance(...about)) * SECOND;

/** Something that an invented player says to all. */
function chatter(number: number): Draft {
  const one = choose(neighbours(), number, 3);
  const { id, name, head, level, vip } = one;
  return {
    c: Channel.world, s: id, msg: choose(WORLD_LINES, number, 5), sAct: { aid: id, n: name, i: head, lv: level, v: vip },
  };
}

function complete(world: World, draft: Draft): ChatMessage {
  return { ...draft, id: ++chat(world).last, st: world.now() };
}

/** Says something that all can hear, but for those who don't want to hear its sender. */
export function sayToAll(world: World, draft: Draft) {
  const message = complete(world, draft);
  const { msgs } = chat(world);
  msgs.push(message);
  msgs.splice(0, msgs.length - KEPT.public);
  for (const role of world.playing()) {
    const isSilent = isBeginning(role) || isAbout(role, message);
    if (!isBlocked(role, message.s)) push(role, 3251, { msgs: [isSilent ? { ...message, ir: 1 } : message] });
  }
}

/** No announcement runs through the story and the first steps of a new player. */
const isBeginning = (role: Role) => levels(role).passed === 0;
/** Nor does what players have just done themselves: for them it only stands in the chat. */
const isAbout = (role: Role, { t, f }: Pick<ChatMessage, 't' | 'f'>) => t === MessageType.notice && f?.[0] === personOfRole(role).name;

/** Says something to one player alone. Both sides see it. */
export function sayTo(world: World, from: Person, to: Person, what: Partial<Draft>) {
  const message = complete(world, { c: Channel.private, s: from.id, r: to.id, sAct: actorOf(from), rAct: actorOf(to), ...what });
  const { talks } = chat(world);
  talks.push(message);
  talks.splice(0, talks.length - KEPT.private);
  for (const [own, other] of [[from, to], [to, from]]) {
    const role = world.find(own.id);
    if (!role) continue;
    const { ids, unread } = partners(role);
    partners(role).ids = [other.id, ...ids.filter((id) => id !== other.id)].slice(0, limit('privateNum'));
    if (own === to && !world.playing().includes(role) && !unread.includes(other.id)) unread.push(other.id);
    push(role, 3251, { msgs: [message] });
  }
}

/** Says something that only the members of a legion hear. */
export function sayToLegion(world: World, legion: Legion, draft: Omit<Draft, 'c'>) {
  const message = complete(world, { ...draft, c: Channel.legion });
  const talk = (legionTalks(world).of[legion.id] ??= []);
  talk.push(message);
  talk.splice(0, talk.length - HISTORY);
  for (const { id } of legion.members) {
    const role = world.find(id);
    if (role && !isBlocked(role, message.s)) push(role, 3251, { msgs: [message] });
  }
}

/** What is said where players of several servers meet, by channel. */
const eventTalks = shared('eventTalks', () => ({ of: {} as Record<number, ChatMessage[]> }));
const listeners = new Map<number, (role: Role, from: number) => boolean>();
/** Channels whose talk each player gets when they come into the event's room. */
const rooms = new Set<number>();

/** A channel of an event's own: who hears what `from` says there. Who would hear their own words may write. */
export function eventChannel(channel: number, hears: (role: Role, from: number) => boolean, hasRoom = false) {
  listeners.set(channel, hears);
  if (hasRoom) rooms.add(channel);
}
export const eventTalk = (world: World, channel: number): readonly ChatMessage[] => eventTalks(world).of[channel] ?? [];

/** Says something there. Everybody sees which server it comes from. */
export function sayAtEvent(world: World, channel: number, from: Person, msg: string) {
  const sAct = { ...actorOf(from), sid: from.sid, sn: `S${from.sid}` };
  const message = complete(world, { c: channel, s: from.id, sAct, msg });
  const talk = (eventTalks(world).of[channel] ??= []);
  talk.push(message);
  talk.splice(0, talk.length - HISTORY);
  const hears = listeners.get(channel)!;
  for (const role of world.playing()) {
    if (isBlocked(role, from.id)) continue;
    if (hears(role, from.id)) push(role, 3251, { msgs: [message] });
    else if (!rooms.has(channel)) missed.set(role, [...missed.get(role) ?? [], message].slice(-HISTORY));
  }
}

/** What was said while an event was closed to somebody who plays: it comes as soon as that opens to them. */
const missed = new WeakMap<Role, ChatMessage[]>();
watchClock((role) => {
  const waiting = missed.get(role);
  const msgs = waiting?.filter(({ c, s = 0 }) => listeners.get(c)!(role, s)) ?? [];
  if (!msgs.length) return;
  missed.set(role, waiting!.filter((message) => !msgs.includes(message)));
  push(role, 3251, { msgs });
});

/** What was said in the role's legion before it came. */
function legionTalkOf(role: Role): ChatMessage[] {
  const legion = legionOf(role.world, role.id);
  return (legion && legionTalks(role.world).of[legion.id]) ?? [];
}

/** A comrade who is there says something in the legion. */
function legionChatter(world: World, legion: Legion, lines: readonly string[]) {
  const there = legion.members.filter(({ id }) => neighbour(id) && personOf(world, id)!.away === 0);
  const { last } = chat(world);
  const one = there.length && personOf(world, choose(there, last, 11).id);
  if (one) sayToLegion(world, legion, { s: one.id, sAct: actorOf(one), msg: choose(lines, last, 13) });
}

when('legionJoined', (role) => {
  const msgs = legionTalkOf(role);
  if (msgs.length) push(role, 3251, { msgs: msgs.map((message) => ({ ...message, ir: 1 })) });
});

const sayLater = (world: World, ms: number, draft: Draft) => void chat(world).coming.push({ at: world.now() + ms, draft });

/** The server tells all what somebody has achieved; a little later, when they have seen it themselves. */
const announce = (world: World, temp: number, f: string[], q: number[], ms = 12 * SECOND) =>
  sayLater(world, ms, { c: Channel.system, t: MessageType.notice, temp, f, q, ir: 0 });

watchClock(({ world }) => {
  const state = chat(world);
  const now = world.now();
  const due = state.coming.filter(({ at }) => at <= now);
  state.coming = state.coming.filter(({ at }) => at > now);
  for (const { draft } of due) {
    const [from, to] = [draft.s, draft.r].map((id) => id && personOf(world, id));
    const legion = draft.c === Channel.legion && draft.r ? legionOf(world, draft.r) : undefined;
    if (legion) legionChatter(world, legion, ANSWERS);
    else if (draft.c !== Channel.private) sayToAll(world, draft);
    else if (from && to) sayTo(world, from, to, draft);
  }
  if (state.nextLine <= now) {
    state.nextLine = now + pause(PACE.line, state.last);
    sayToAll(world, chatter(state.last));
  }
  const talks = legionTalks(world);
  if (talks.nextLine <= now) {
    talks.nextLine = now + pause(PACE.comrades, state.last);
    for (const legion of new Set(world.playing().flatMap(({ id }) => legionOf(world, id) ?? []))) legionChatter(world, legion, LEGION_LINES);
  }
  if (state.nextNews <= now) {
    state.nextNews = now + pause(PACE.news, state.last);
    const heroes = Object.values(table('hero_base')).filter(({ quality, onoff }) => onoff && quality >= GOOD_HERO);
    const { name, quality } = choose(heroes, state.last);
    announce(world, Notice.recruited, [choose(neighbours(), state.last).name, name], [0, quality], 0);
  }
});

when('recruited', (role, { heroes }) => {
  const best = heroes.map((id) => table('hero_base')[id]).find(({ quality }) => quality >= GOOD_HERO);
  if (best) announce(role.world, Notice.recruited, [personOfRole(role).name, best.name], [0, best.quality]);
});
when('levelPassed', (role, { level }) => {
  if (level % PROUD_LEVELS === 0) announce(role.world, Notice.passed, [personOfRole(role).name, String(level)], []);
});
when('befriended', (role, { id }) => {
  const [me, friend] = [personOfRole(role), personOf(role.world, id)!];
  // two who play both hear of it, and see what is said to either
  if (neighbour(id) || role.id < id) sayTo(role.world, friend, me, { t: MessageType.template, temp: Notice.friends });
  if (neighbour(id)) answer(role, id, choose(GREETINGS, id));
});

/** An invented player writes back. */
function answer(role: Role, id: number, msg: string) {
  const { world } = role;
  sayLater(world, pause(PACE.answer, id, chat(world).last), { c: Channel.private, s: id, r: role.id, msg });
}

on(3253, (role) => {
  missed.delete(role);
  const { ids, unread } = partners(role);
  const { world } = role;
  const events = [...listeners].filter(([channel]) => !rooms.has(channel))
    .flatMap(([channel, hears]) => eventTalk(world, channel).filter(({ s = 0 }) => hears(role, s)));
  return {
    msgs: [...chat(world).msgs, ...legionTalkOf(role), ...events].filter(({ s }) => !isBlocked(role, s)).map((message) => ({ ...message, ir: 1 })),
    pcs: ids.flatMap((id) => {
      const person = personOf(world, id);
      return person ? [{ act: actorOf(person), r: unread.includes(id) ? 1 : 0 }] : [];
    }),
  };
});

on(3252, (role, { channelId, content, tid }) => {
  const { world } = role;
  const { passed } = levels(role);
  const msg = String(content ?? '').trim();
  const isPhrase = Object.values(table('chat_convenient')).some(({ convenient }) => convenient === msg);
  // a filter may have put longer words in
  if (!msg || [...msg].length > 2 * limit('wordlimitmax') || passed < table('open_system')[CHAT].paper) refuse(NOT_POSSIBLE);
  if (passed < limit('convenientchat') && !isPhrase) refuse(NOT_POSSIBLE);
  const me = personOfRole(role);
  if (channelId === Channel.private) {
    const to = personOf(world, Number(tid));
    const listener = to && world.find(to.id);
    if (!to || to.id === role.id || passed < limit('levellimit') || (listener && isBlocked(listener, role.id))) return refuse(NOT_POSSIBLE);
    sayTo(world, me, to, { msg });
    if (neighbour(to.id)) answer(role, to.id, choose(ANSWERS, to.id, chat(world).last));
    return {};
  }
  if (channelId === Channel.legion) {
    sayToLegion(world, legionOf(world, role.id) ?? refuse(NOT_POSSIBLE), { s: role.id, sAct: actorOf(me), msg });
    // whoever of the comrades is there then
    sayLater(world, pause(PACE.answer, chat(world).last), { c: Channel.legion, r: role.id });
    return {};
  }
  if (listeners.has(channelId)) {
    if (!listeners.get(channelId)!(role, role.id)) refuse(NOT_POSSIBLE);
    sayAtEvent(world, channelId, me, msg);
    return {};
  }
  if (channelId !== Channel.all && channelId !== Channel.world) refuse(NOT_POSSIBLE);
  sayToAll(world, { c: channelId, s: role.id, sAct: actorOf(me), msg });
  if (chance(chat(world).last) < 0.4) {
    const last = chat(world).last;
    sayLater(world, pause(PACE.answer, last), { ...chatter(last), msg: choose(ANSWERS, last) });
  }
  return {};
});

// what is shared: the template, its fills with their qualities, and the thing itself
on(3254, (role, { share, fill, qua, svo }) => {
  const temp = Number(share);
  if (!table('chat_usenotice')[temp]) refuse(NOT_POSSIBLE);
  const list = (value: unknown) => [value ?? []].flat().map(String);
  sayToAll(role.world, {
    c: Channel.world, t: MessageType.shared, s: role.id, sAct: actorOf(personOfRole(role)), temp,
    f: list(fill), q: list(qua).map(Number), share: svo as ChatMessage['share'],
  });
  return {};
});
on(3255, () => ({}));

on(3259, (role, { tid }) => {
  const data = partners(role);
  data.ids = data.ids.filter((id) => id !== Number(tid));
  return {};
});

function read(role: Role, tid: number) {
  const data = partners(role);
  data.unread = data.unread.filter((id) => id !== Number(tid));
}

on(3260, (role, { tid }) => {
  read(role, tid);
  const isBetween = ({ s, r }: ChatMessage) => (s === role.id && r === Number(tid)) || (r === role.id && s === Number(tid));
  return { msgs: chat(role.world).talks.filter(isBetween).slice(-HISTORY) };
});
on(3261, (role, { tid }) => {
  read(role, tid);
  return {};
});

on(3262, (role, { targets }) => {
  const { world } = role;
  const ids = String(targets).split(',').map(Number);
  return {
    ol: Object.fromEntries(ids.filter((id) => personOf(world, id)?.away === 0).map((id) => [id, 1])),
    au: Object.fromEntries(ids.flatMap((id) => (world.find(id) ? [[id, world.find(id)!.uid]] : []))),
  };
});

veteran('partners', () => ({ ids: neighbours().slice(20, 24).map(({ id }) => id), unread: [neighbours()[21].id] }));

command('flood', (world, { lines = 50, seconds = 10 }) => {
  const timer = setInterval(() => sayToAll(world, chatter(chat(world).last)), SECOND / lines);
  setTimeout(() => clearInterval(timer), seconds * SECOND);
});
