import type { GunFightRankRecord } from '../../../../src/pvp/gunFight/GunFightRecord.ts';
import type { World } from '../../game.ts';
import { personOf } from '../../people.ts';
import type { Battle, Soldier } from './battles.ts';

export const serverName = (sid: number) => `S${sid}`;

export function rankRecord(world: World, id: number, one: Soldier, value: 'kills' | 'score'): GunFightRankRecord {
  const { name = '', sid = 0, head = 0 } = personOf(world, id) ?? {};
  return { aid: id, n: name, svrn: serverName(sid), v: one[value], c: one.camp, ic: head };
}

export function rankingOf(world: World, { soldiers }: Battle, value: 'kills' | 'score'): GunFightRankRecord[] {
  return Object.entries(soldiers).filter(([, one]) => one[value] > 0).sort(([a, one], [b, other]) => other[value] - one[value] || Number(a) - Number(b))
    .map(([id, one]) => rankRecord(world, Number(id), one, value));
}
