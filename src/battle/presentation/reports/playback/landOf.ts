import { services } from '../../../../core/services.ts';
import { resources } from '../../../../engine/resources/resources.ts';
import { BattleType } from '../../battleKinds.ts';
import type { FightReport } from '../FightReport.ts';
import { styleOf } from './styleOf.ts';

/** The land of a report's battle: its far and its near picture. An expedition crosses many lands. */
export function landOf(report: FightReport): [far: string, near: string] {
  const scene = (report.s === BattleType.EXPEDITON ? services.expedition.getCurChallScene() : undefined) ?? styleOf(report).scene;
  return [`${scene}_map_02_jpg`, `${scene}_map_01_png`];
}

export const loadLand = (report: FightReport): Promise<unknown> => Promise.all(landOf(report).map((picture) => resources.load(picture)));
