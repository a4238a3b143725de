import { table } from '../../tables.ts';
import { part } from '../game.ts';

/** The guide teams that a level opens. */
export const teamsAt = (level: number) => Object.values(table('guide_guide')).filter(({ step, opens }) => step === 1 && opens === level).map(({ team }) => team);

/** The tutorial: open guide teams, the step recorded last, and how often tips were closed. */
export const guide = part('guide', () => ({
  open: teamsAt(0), last: 0, tips: {} as Record<number, number>,
  /** Nothing is explained any more. */
  isOver: false,
}));
