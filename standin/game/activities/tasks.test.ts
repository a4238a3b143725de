import { expect, test, vi } from 'vitest';
import { table } from '../../tables.ts';
import { counted, isStanding } from '../counts.ts';
import { tell } from '../events.ts';
import { handlers } from '../game.ts';
import { World } from '../World.ts';

interface Task { where: string; text: string; counts: string; link: number }
const seen: Task[] = [];

vi.mock('./parts.ts', async (original) => {
  const parts = await original<typeof import('./parts.ts')>();
  const eventTasks: typeof parts.eventTasks = (activity, tasks, ...rest) => {
    for (const { of, ...task } of tasks as readonly Record<string, any>[]) {
      const text = ['desc', 'des', 'dc', 'd'].map((key) => task[key]).find((value) => typeof value === 'string');
      const link = ['linked', 'link', 'lk', 'l'].map((key) => task[key]).find((value) => typeof value === 'number') ?? 0;
      seen.push({ where: `event ${activity}`, text: text ?? '', counts: typeof of === 'string' ? of : '', link });
    }
    return parts.eventTasks(activity, tasks, ...rest);
  };
  return { ...parts, eventTasks };
});

const TABLES = ['mission_daily', 'mission_glroy', 'warpass_daily', 'warpass_week', 'warpass_month', 'buildplan_task', 'mission_novice'] as const;

/** What a task's words promise to count, and where that is done. */
const KINDS: [words: RegExp, counts: string, place: number][] = [
  [/金币补给/, '4303', 801], [/快速/, '3525', 101], [/挂机/, '3524', 101], [/波/, 'waveWon', 103], [/通[关过]/, 'passed', 103], [/招募/, 'drawn', 1401], [/英雄达到/, 'heroLevel', 201],
  [/英雄共升/, '3452', 201], [/强化装备/, '3570', 1101], [/充值/, 'moneyPaid', 105], [/指挥官技能/, '3532', 103], [/竞技场/, 'arenaFought', 3701],
  [/矿/, 'mineTaken', 3202], [/战斗力/, 'power', 201], [/获得.*金币/, 'gained:2', 101], [/金币/, 'spent:2', 201], [/钻石/, 'spent:1', 20006], [/购买/, 'bought', 20006],
  [/名英雄/, 'heroes', 1401], [/道具/, 'itemUsed', 106], [/登录/, 'always', 4111],
  [/升星/, '3453', 203], [/军械/, '4462', 701], [/要塞/, '4520', 1501], [/远征/, '3973', 3302],
  [/指挥官达到/, 'commanderLevel', 251], [/自动点击/, '4369', 20004], [/每日奖励/, '3774', 4202], [/成就奖励/, '3775', 4203],
];

test('a task counts what it names, and leads to where it is done', async () => {
  await import('../all.ts');
  for (const name of TABLES) {
    for (const row of Object.values(table(name)) as Record<string, any>[]) {
      seen.push({ where: name, text: row.desc ?? row.describe, counts: String(row.counts), link: row.linked ?? row.link ?? 0 });
    }
  }
  const wrong = seen.filter(({ text, counts, link }) => {
    const kind = KINDS.find(([words]) => words.test(text));
    return counts && !(kind && kind[1] === counts && (!link || kind[2] === link));
  });
  expect(wrong).toEqual([]);

  // and what it names is counted at all
  const role = new World().role('anna', 1);
  const happen = (what: string) => {
    const [word, id] = what.split(':');
    if (Number(word)) tell(role, 'answered', { opcode: Number(word), reply: {} });
    else tell(role, word as 'spent', { id: Number(id), count: 1 });
  };
  const words = [...new Set(seen.map(({ counts }) => counts))].filter((word) => word && !isStanding(word));
  for (const word of words) happen(word);
  expect(words.filter((word) => !counted(role, word, 'day') || (Number(word) && !handlers.has(Number(word))))).toEqual([]);
});
