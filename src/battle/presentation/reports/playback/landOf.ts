import { services } from '../../../../core/services.ts';
import { BattleType } from '../../battleKinds.ts';
import { loadPictures, picturesOf } from '../../stage/land.ts';
import type { FightReport } from '../FightReport.ts';
import { styleOf } from './styleOf.ts';

/** The land of a report's battle: its far and its near picture. An expedition crosses many lands. */
export function landOf(report: FightReport): [far: string, near: string] {
  const scene = (report.s === BattleType.EXPEDITON ? services.expedition.getCurChallScene() : undefined) ?? styleOf(report).scene;
  return picturesOf(scene);
}

export const loadLand = (report: FightReport): Promise<unknown> => loadPictures(landOf(report));
