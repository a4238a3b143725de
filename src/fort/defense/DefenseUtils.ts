import { i18n, tr2 } from '../../core/i18n.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import type { Label } from '../../engine/text/Label.ts';
import { DefenseConst } from './DefenseConst.ts';
import { DefenseRecordKind, DefenseRecordType as Type } from './DefenseDefine.ts';
import type { DefenseRecord, ScoreRecord } from './DefenseModel.ts';

const TITLE = '#E3D7BB';

/** Two players, a share of health, points, and seconds. */
interface Values { a?: string; b?: string; c: string; d?: number; e?: number }

const percentOf = (share = 0) => `${(100 * share).toFixed(2)}%`;
const safe = (name: string | undefined) => escapeMarkup(name ?? '');

/** What each type of record tells, in the order of its text's places. */
const ARGUMENTS: Readonly<Record<number, (values: Values) => unknown[]>> = {
  [Type.SCORE_DEFENSE_TIME]: ({ d, e }) => [e, d],
  [Type.SCORE_PLAYER_CHALLENGE]: ({ a, c, d }) => [a, c, d],
  [Type.SCORE_PLAYER_KILL]: ({ a, c, d }) => [a, c, d],
  [Type.SCORE_DEFENSE_SUCCESS]: ({ a, c, d }) => [a, c, d],
  [Type.SCORE_DEFENSE_FAIL]: ({ a, c }) => [a, c, a],
  [Type.TO_DEFENSE]: ({ a }) => [a],
  [Type.PLAYER_CHALLENGE]: ({ a, b, c }) => [a, b, c],
  [Type.PLAYER_KILL]: ({ a, b, c }) => [a, b, c, a],
  [Type.PLAYER_KILL_TO_DEFENSE]: ({ a, b }) => [a, b],
  [Type.DEFENSE_CHALLENGE_SUCCESS]: ({ a, b, c, d }) => [a, b, c, d],
  [Type.DEFENSE_CHALLENGE_FAIL]: ({ a, b }) => [a, b, b, b],
};

/** Records of the post as lines to read. */
export const DefenseUtils = {
  updateRecord(label: Label, records: readonly (ScoreRecord | DefenseRecord)[], kind: number): void {
    label.textFlow = tr2(records.map((record) => DefenseUtils.formatRecord(record, kind)).join(''));
  },

  formatRecord(record: ScoreRecord | DefenseRecord, kind: number): string {
    const title = i18n(DefenseConst.recordTypeNameCode[record.ty] ?? '', titleOf(record, kind));
    return `<font color=${TITLE}>${title}</font>\t${DefenseUtils.getRecordValueStr(record.ty, valuesOf(record, kind))}\n`;
  },

  getRecordValueStr(type: number, values: Values): string {
    return ARGUMENTS[type] ? i18n(DefenseConst.recordTypeDescCode(type), ...ARGUMENTS[type](values)) : '';
  },
};

const titleOf = (record: ScoreRecord | DefenseRecord, kind: number) =>
  escapeMarkup(String((kind === DefenseRecordKind.SCORE ? (record as ScoreRecord).id : record.n) ?? ''));

function valuesOf(record: ScoreRecord | DefenseRecord, kind: number): Values {
  const c = percentOf(record.ch);
  if (kind === DefenseRecordKind.SCORE) {
    const { n, gp, t } = record as ScoreRecord;
    return { a: safe(n), c, d: gp, e: t };
  }
  const { no, nt, p } = record as DefenseRecord;
  return { a: safe(no), b: safe(nt), c, d: p };
}
