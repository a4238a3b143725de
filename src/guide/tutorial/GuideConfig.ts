import { TableReader } from '../../core/tables/TableReader.ts';

/** A step of a guide team. */
export type GuideStep = Tables['guide_guide'];

export const GuideForce = { SOFT: 0, FORCE: 1 } as const;

const number = (key: keyof Tables['guide_init']) => Number.parseInt(GuideConfig.getInitValue(key) ?? '', 10) || 0;

/** The tables of the tutorial. */
export const GuideConfig = {
  getInitValue: (key: keyof Tables['guide_init']): string | undefined => TableReader.getInit('guide_init')[key],
  getGuideConfig: (id: number): GuideStep | undefined => TableReader.row('guide_guide', id),
  getGuideTeam: (team: number): GuideStep[] => TableReader.rows('guide_guide').filter((row) => row.team === team),
  /** What holds for a whole guide team stands in its first step. */
  getGuideData: (team: number, step = 1): GuideStep | undefined => GuideConfig.getGuideTeam(team).find((row) => row.step === step),

  /** Up to this level of the campaign a hand helps whoever does nothing; that is the guide team which does so. */
  get automaticLevel(): number {
    return number('automaticLevel');
  },
  get automaticid(): number {
    return number('automaticid');
  },

  /** The hero that a finger points at. */
  getHeroSelectId: (finger: number): number | undefined => pairOf('fingerid', finger),
  /** The item that a finger points at in the bag. */
  getPropSelectId: (finger: number): number | undefined => pairOf('fingerid2', finger),
  /** The gift for a passed level that is claimed after a step. */
  getParamByStep: (step: number): number | undefined => pairOf('step', step),
};

function pairOf(key: keyof Tables['guide_init'], wanted: number) {
  const pairs = (GuideConfig.getInitValue(key) ?? '').split(';').map((pair) => pair.split(':').map(Number));
  return pairs.find(([name]) => name === wanted)?.[1];
}
