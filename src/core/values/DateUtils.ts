import { wallTime } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { format, i18n } from '../i18n.ts';
import { StringUtils } from './StringUtils.ts';

const MINUTE = 60;
const HOUR = 3600;
const DAY = 86_400;

/** Words for units of time: ids of their texts. */
const Unit = { day: 36, hour: 37, minute: 38, second: 39, longHour: 48 };
const SECONDS = 51;
const CLOCK_SEPARATOR = 1847;
const WEEKDAY = 7604;
/** The seven characters, from Sunday on. */
const WEEKDAYS = 7605;

/** Milliseconds of the units that `getLoad` counts in. */
const LOAD_UNITS: Readonly<Record<number, number>> = { 2: 1000, 3: 60_000, 4: 3_600_000, 5: 86_400_000 };

const two = (value: number) => StringUtils.pad(value, 2);
const whole = Math.floor;

/** The word for days is a template in some editions, and follows its number in others. */
function daysText(days: number) {
  const text = i18n(Unit.day);
  return text.includes('{0}') ? format(text, [days]) : `${days}${text}`;
}

/** Splits seconds into hours, minutes and seconds. Started seconds count, and what has run out shows zeros. */
function split(time: number) {
  const seconds = Math.max(0, Math.ceil(time));
  return [whole(seconds / HOUR), whole((seconds % HOUR) / MINUTE), seconds % MINUTE] as const;
}

/** The same with the days before. */
function splitDays(time: number) {
  const [hours, minutes, seconds] = split(time);
  return [whole(hours / 24), hours % 24, minutes, seconds] as const;
}

/** The server's time zone, in minutes ahead of UTC. Before the server has told of it, the device's own holds. */
let zone: number | undefined;
onReset(() => (zone = undefined));

/** Clock and calendar of a time, to be read by the UTC fields. */
function calendarOf(timestamp: number) {
  const minutes = zone ?? -new Date(timestamp).getTimezoneOffset();
  return new Date(timestamp + minutes * MINUTE * 1000);
}

/** The parts of a clock time, two-digit. */
function clockOf(timestamp: number) {
  const date = calendarOf(timestamp);
  return {
    year: String(date.getUTCFullYear()),
    month: two(date.getUTCMonth() + 1),
    day: two(date.getUTCDate()),
    hours: two(date.getUTCHours()),
    minutes: two(date.getUTCMinutes()),
    seconds: two(date.getUTCSeconds()),
  };
}

/** Times as texts. A timestamp is in ms since 1970. */
export const DateUtils = {
  DAY_MILLISECOND: DAY * 1000,

  /** All hours that texts name are the server's, wherever the player is: so are the times beside them. */
  useZone(minutes: number | undefined) {
    zone = minutes;
  },

  /** Durations round up to whole seconds, so a countdown ends at zero. */
  formatByType(time: number, type = 2, _unused?: unknown, hasTextSeparator = false): string {
    const seconds = Math.ceil(time / 1000);
    switch (type) {
      case 1: return DateUtils.getFormatBySecond1(seconds);
      case 2: return DateUtils.getFormatBySecond2(time);
      case 6: return DateUtils.getFormatBySecond6(seconds);
      case 7: return DateUtils.getFormatBySecond7(seconds);
      case 8: return DateUtils.getFormatBySecond8(time);
      case 9: return DateUtils.getFormatBySecond9(seconds);
      case 10: return DateUtils.getFormatBySecond10(time, hasTextSeparator);
      case 12: return DateUtils.getFormatBySecond12(time);
      case 16: return DateUtils.getFormatBySecond16(seconds);
      default: return '';
    }
  },

  /** 01:02:05 of seconds. */
  getFormatBySecond1: (seconds: number) => split(seconds).map(two).join(':'),

  /** 2024-03-05 07:08:09 */
  getFormatBySecond2(timestamp: number) {
    const { year, month, day, hours, minutes, seconds } = clockOf(timestamp);
    return `${year}-${month}-${day} ${hours}:${minutes}:${seconds}`;
  },

  /** The clock time, given in seconds. */
  getFormatBySecond6: (seconds: number) => DateUtils.getFormatBySecond8(seconds * 1000),

  /** Days, hours, minutes and seconds with their words: from one day on without seconds. */
  getFormatBySecond7(time: number) {
    const [days, hours, minutes, seconds] = splitDays(time);
    if (days) return `${daysText(days)}${hours}${i18n(Unit.hour)}${minutes}${i18n(Unit.minute)}`;
    const rest = `${minutes}${i18n(Unit.minute)}${seconds}${i18n(Unit.second)}`;
    return hours ? `${hours}${i18n(Unit.hour)}${rest}` : rest;
  },

  /** 07:08 */
  getFormatBySecond8(timestamp: number) {
    const { hours, minutes } = clockOf(timestamp);
    return `${hours}:${minutes}`;
  },

  /** 01:02 of seconds: hours and minutes. */
  getFormatBySecond9: (seconds: number) => split(seconds).slice(0, 2).map(two).join(':'),

  /** 07:08:09 */
  getFormatBySecond10(timestamp: number, hasTextSeparator = false) {
    const { hours, minutes, seconds } = clockOf(timestamp);
    return [hours, minutes, seconds].join(hasTextSeparator ? i18n(CLOCK_SEPARATOR) : ':');
  },

  /** 2024-03-05 */
  getFormatBySecond11(timestamp: number, separator = '-') {
    const { year, month, day } = clockOf(timestamp);
    return [year, month, day].join(separator);
  },

  /** 03-05 07:08 */
  getFormatBySecond12(timestamp: number) {
    const { month, day, hours, minutes } = clockOf(timestamp);
    return `${month}-${day} ${hours}:${minutes}`;
  },

  /** 01h02m, below one hour 02m05s. */
  getFormatBySecond16(time: number) {
    const [hours, minutes, seconds] = split(time).map(two);
    return time >= HOUR ? `${hours}h${minutes}m` : `${minutes}m${seconds}s`;
  },

  /** The device's clock in ms, or in whole seconds. */
  getTime: (isSeconds = false) => DateUtils.getLoad(isSeconds ? 2 : 1),

  /** The device's clock in ms (1), seconds (2), minutes (3), hours (4) or days (5). */
  getLoad: (unit = 1) => whole(wallTime() / (LOAD_UNITS[unit] ?? 1)),

  /** What is left of a time that began at `start`, all in the unit of `getLoad`. */
  getCD(total: number | undefined, start: number | undefined, unit = 1) {
    if (!total || !start || !unit) return 0;
    return Math.max(0, total - (DateUtils.getLoad(unit) - start));
  },

  /** A duration in ms: days with hours and minutes, below one day the clock with seconds. */
  getRemaTStr(duration: number) {
    const [days, ...clock] = splitDays(duration / 1000);
    const [hours, minutes, seconds] = clock.map(two);
    return days ? `${daysText(days)} ${hours}:${minutes}` : `${hours}:${minutes}:${seconds}`;
  },

  formatMillisecond: (ms: number) => i18n(SECONDS, (ms / 1000).toFixed(1)),

  /** How many days have begun. */
  getDateInDays: (seconds: number) => Math.ceil(seconds / DAY),

  getDateDesc(timestamp = wallTime()) {
    const date = calendarOf(timestamp);
    return {
      year: date.getUTCFullYear(),
      month: date.getUTCMonth() + 1,
      date: date.getUTCDate(),
      /** 1 Monday to 7 Sunday. */
      day: date.getUTCDay() || 7,
      hour: date.getUTCHours(),
      min: date.getUTCMinutes(),
      sec: date.getUTCSeconds(),
    };
  },

  /** A duration in ms in its largest unit. */
  getSortTime(duration: number) {
    const seconds = duration / 1000;
    const hours = whole(seconds / HOUR);
    if (hours > 24) return whole(hours / 24);
    return hours || whole(seconds / MINUTE) || seconds;
  },

  getTimeNumStr: (value: number) => two(value),

  /** 01:00:05 with words; minutes and seconds only where there are any. */
  getChineseStr(clock: string) {
    const [hours = '', minutes = '', seconds = ''] = clock.split(':');
    const part = (digits: string, unit: number) => (Number(digits) === 0 ? '' : digits.replace(/^0/, '') + i18n(unit));
    return (
      hours.replace(/^0/, '') + i18n(Unit.longHour) + part(minutes, Unit.minute) + part(seconds, Unit.second)
    );
  },

  /** What tells a weekday from others, 1 Monday to 7 Sunday: "一" to "日". */
  dayOfWeek: (weekday: number) => i18n(WEEKDAYS)[weekday % 7],

  /** The whole name of a weekday. */
  toChineseDate: (weekday: number) => i18n(WEEKDAY) + DateUtils.dayOfWeek(weekday),
};
