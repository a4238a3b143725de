import { DateUtils } from '../core/values/DateUtils.ts';

const CLOCK = 1;
const SECOND = 1000;

/** What is left of a time, in seconds, as a clock shows it. */
export const clock = (seconds = 0): string => DateUtils.formatByType(Math.max(0, seconds) * SECOND, CLOCK);
