import type { MailRecord } from '../../../src/social/mail/EmailModel.ts';
import { setting } from '../../tables.ts';
import { type Amount, amountsOf, grant } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { command, meant } from '../commands.ts';
import { neighbours } from '../crowd.ts';
import { DAY, on, part, push, refuse, type Role, type World } from '../game.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';

const UNKNOWN = 1001;
const NOTHING_TO_TAKE = 1206;
const ALL = -1;
const Kind = { template: 1, own: 2 } as const;
const Template = { welcome: 1, daily: 2, upkeep: 3, ranking: 4, records: 5, gift: 6 } as const;

type Draft = Partial<MailRecord> & { att?: Amount[] };

const write = (id: number, st: number, draft: Draft): MailRecord =>
  ({ id, st, ty: draft.tid ? Kind.template : Kind.own, ep: 7 * DAY, ir: 0, io: draft.att?.length ? 0 : 1, ...draft });

const mail = part('mail', (role) => ({
  last: 1,
  list: [write(1, role.world.now(), {
    tid: Template.welcome, att: [{ k: 1, v: 100 }, { k: 1003, v: 2 }, { k: 1021, v: 3 }],
  })],
}));

/** Whatever was read and emptied is gone after its time, the rest when mails are no longer kept. */
function box(role: Role) {
  const data = mail(role);
  const now = role.world.now();
  const kept = Number(setting('mail_init', 'autodelete')) * 1000;
  data.list = data.list.filter(({ st, ep = 0, ir, io }) => now - st < kept && !(ir && io && now - st > ep));
  return data;
}

function flags(role: Role) {
  const { list } = box(role);
  return { ur: list.some(({ ir }) => !ir) ? 1 : 0, uo: list.some(({ io }) => !io) ? 1 : 0 };
}

/** Sends a mail to a player: one of the templates of "mail_mail", or a title and a text of its own. */
export function sendMail(role: Role, draft: Draft) {
  const data = box(role);
  const letter = write(++data.last, role.world.now(), draft);
  data.list.push(letter);
  const rm = data.list.splice(0, data.list.length - Number(setting('mail_init', 'mailtotal'))).map(({ id }) => id);
  push(role, 3101, { ...flags(role), msgs: [letter], rm });
}

/** Mails what somebody has earned and not taken before midnight, equal things added up. `name` is where. */
export function payDay(role: Role, name: string, won: Amount[]) {
  const sums = new Map<number, number>();
  for (const { k, v } of won) sums.set(k, (sums.get(k) ?? 0) + Number(v));
  const att = [...sums].map(([k, v]) => ({ k, v }));
  if (att.length) sendMail(role, { t: `${name}奖励`, c: `这是你上次在${name}中还没有领取的奖励。`, att });
}

/** The welcome waits since before the role had a name of its own. */
const addressed = (role: Role, letter: MailRecord): MailRecord =>
  letter.tid === Template.welcome ? { ...letter, fi: [player(role).name] } : letter;

on(3105, flags);
on(3102, (role) => ({ msgs: box(role).list.map((letter) => addressed(role, letter)) }));

on(3103, (role, { mid }) => {
  const letter = box(role).list.find(({ id }) => id === mid) ?? refuse(UNKNOWN);
  letter.ir = 1;
  return { ids: [mid], ...flags(role) };
});

on(3104, (role, { mid }) => {
  const letters = box(role).list.filter(({ id, io }) => !io && (mid === ALL || id === mid));
  if (!letters.length) refuse(NOTHING_TO_TAKE);
  // first what may be refused, or the attachments are lost
  const ob = grant(role, letters.flatMap(({ att = [] }) => att));
  for (const letter of letters) Object.assign(letter, { ir: 1, io: 1 });
  return { ids: letters.map(({ id }) => id), ...flags(role), ob };
});

on(3106, (role) => {
  const data = box(role);
  const rm = data.list.filter(({ ir, io }) => ir && io).map(({ id }) => id);
  data.list = data.list.filter(({ id }) => !rm.includes(id));
  return { rm, ...flags(role) };
});

onNewDay((role) => sendMail(role, { tid: Template.daily, att: [{ k: 1031, v: 2 }, { k: 1001, v: 3 }] }));

veteran('mail', ({ world }: { world: World }) => {
  const now = world.now();
  const hour = DAY / 24;
  const friend = neighbours()[18].name;
  const letters: [hours: number, draft: Draft][] = [
    [90, { tid: Template.welcome, att: [{ k: 1, v: 100 }], ir: 1, io: 1 }],
    [70, { tid: Template.records, ir: 1 }],
    [49, { tid: Template.upkeep, att: [{ k: 1, v: 200 }, { k: 1022, v: 2 }], ir: 1, io: 1 }],
    [30, { tid: Template.gift, fi: [friend], att: [{ k: 1031, v: 5 }], ir: 1, io: 0 }],
    [26, { t: '周末双倍掉落开启', c: '指挥官：\n\n本周末，所有战役关卡的金币掉落翻倍。\n\n祝你武运昌隆！' }],
    [20, { tid: Template.ranking, fi: ['28'], att: [{ k: 1, v: 300 }, { k: 1013, v: 20 }, { k: 1202, v: 3 }, { k: 1081, v: 1 }] }],
    [3, { tid: Template.daily, att: [{ k: 1031, v: 2 }, { k: 1001, v: 3 }] }],
  ];
  return { last: letters.length, list: letters.map(([hours, draft], i) => write(i + 1, now - hours * hour, draft)) };
});

/** A mail with a title and a text to one player, or to all who play. */
command('mail', (world, { title = '司令部来信', text = '', awards = '', ...to }) => {
  for (const role of meant(world, to)) sendMail(role, { t: title, c: text, att: amountsOf(awards) });
});
