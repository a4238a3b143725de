import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { getMarkCount } from './costs.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { HeroArmsMarkConst } from './HeroArmsMarkConst.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';

type MarkRow = Tables['arms_mark'];

/** The icon of a talent or a mark. */
export interface HeroArmsIconData {
  bgIcon: string;
  icon?: string;
  isGray: boolean;
  isLock: boolean;
  /** Of a talent: the step that unlocks it, and its id. */
  pair?: KeyValue;
  clickCallBack?: () => unknown;
}

/** What the pop-up of a talent or a mark tells. */
export interface HeroArmsSkillViewData {
  bgIcon: string;
  icon: string;
  isGray: boolean;
  nameDesc: TextFlow;
  skillDesc: TextFlow;
  showQuality?: boolean;
  quality?: number;
  qualityDesc?: TextFlow;
  qualityColor?: number;
}

/** A slot on the page of marks. An empty one has no `tid`. */
export interface HeroArmsMarkSkillData {
  text: string;
  quality: number;
  bgIcon?: string;
  icon?: string;
  tid?: number;
  isNone?: boolean;
}

/** A slot in one of the two columns of a rebuild. */
export interface HeroArmsMarkBuildData {
  armId: number | string;
  pos: number;
  /** Which one can be seen there: nobody means another one before they have seen it. */
  markId?: number;
  /** Shows a question mark. */
  isShowWenHao: boolean;
  /** Shows nothing at all. */
  isNone?: boolean;
  isUnLock: boolean;
  quality?: number;
  icon?: string;
  text?: string;
  desc?: string;
  isLock?: boolean;
  /** A tap locks or unlocks it. */
  canLock?: boolean;
}

/** Marks of one kind, which differ in quality. */
export interface HeroArmsMarkBookGroupData {
  vos: MarkRow[];
}

const ATTRIBUTE_MARK = 1;
const PLAIN = 1;
const EMPTY_SLOT = 'zhbs_img_jnd4_png';
const EMPTY_QUALITY = 4;
const Text = { line: 212, opensAt: 195 } as const;

export const isMarkLock = ({ aml }: HeroArmsRecord, slot: number): boolean => aml?.includes(slot) ?? false;

/** What an attribute mark adds: a plain value, or a share in percent with one decimal. */
export function markValue({ atttype, attribute }: MarkRow): string {
  if (TableReader.row('fight_attribute', atttype)?.type === PLAIN) return String(attribute);
  const rounded = BigNumUtils.divided(BigNumUtils.integerValue(BigNumUtils.mult(attribute, 1000)), 1000);
  return `${BigNumUtils.mult(rounded, 100)}%`;
}

const gainOf = (mark: MarkRow): string => (mark.marktype === ATTRIBUTE_MARK ? mark.desc + markValue(mark) : mark.desc);

function descriptionOf(mark: MarkRow): TextFlow {
  if (mark.marktype === ATTRIBUTE_MARK) return tr2(gainOf(mark));
  const talent = HeroArmsConfig.heroArmsTalentVo(mark.skill);
  return tr1(Text.line, talent?.name, TextColor._WHITE, talent?.desc);
}

/** Opens the pop-up that describes a mark. */
export function showMark(mark: MarkRow): void {
  const { color, icon, name } = mark;
  void openView('HeroArmsSkillView', {
    bgIcon: ItemUtils.getDeployFrameByQuality(color), icon, isGray: false, nameDesc: [], skillDesc: descriptionOf(mark),
    showQuality: true, quality: color, qualityDesc: tr2(name), qualityColor: HeroArmsMarkConst.qualityTxtColor[color],
  });
}

/** Something for each slot of an arm, with its mark if it has one. */
function eachSlot<T>(arm: HeroArmsRecord | undefined, make: (slot: number, mark: MarkRow | undefined, arm: HeroArmsRecord) => T): T[] {
  if (!arm) return [];
  const { quality } = HeroArmsConfig.heroArmsVo(arm.tid)!;
  return Array.from({ length: getMarkCount(quality) }, (_, place) =>
    make(place + 1, HeroArmsConfig.heroArmsMarkVo(arm.ams?.[place + 1] ?? 0), arm));
}

export const marksOf = (arm: HeroArmsRecord | undefined): HeroArmsIconData[] => eachSlot(arm, (_slot, mark) => (mark
  ? { bgIcon: ItemUtils.getDeployFrameByQuality(mark.color), icon: mark.icon, isGray: false, isLock: false, clickCallBack: () => showMark(mark) }
  : { bgIcon: EMPTY_SLOT, isGray: true, isLock: true }));

export function namedMarksOf(arm: HeroArmsRecord | undefined): HeroArmsMarkSkillData[] {
  const openings = HeroArmsConfig.openLevel;
  return eachSlot(arm, (slot, mark) => (mark
    ? { bgIcon: ItemUtils.getDeployFrameByQuality(mark.color), icon: mark.icon, text: mark.name, quality: mark.color, tid: mark.id }
    : { isNone: true, text: i18n(Text.opensAt, openings[slot - 1]), quality: EMPTY_QUALITY }));
}

/**
 * A column of a rebuild: the marks as they are, or with `isAfter` as they will be. With `isHidden` those that
 * will change are question marks.
 */
export function rebuildColumn(
  uid: number | string, arm: HeroArmsRecord | undefined, isAfter: boolean, isHidden: boolean, canLock: boolean,
): HeroArmsMarkBuildData[] {
  return eachSlot(arm, (pos, mark, held) => {
    if (!mark) return { armId: uid, pos, isShowWenHao: true, isNone: isAfter, isUnLock: !isAfter };
    const isLock = isMarkLock(held, pos);
    const isShowWenHao = isAfter && !isLock && isHidden;
    return {
      armId: uid, pos, ...(!isShowWenHao && { markId: mark.id }), quality: mark.color, icon: mark.icon, text: mark.name, desc: gainOf(mark), isLock,
      isShowWenHao, isUnLock: !isAfter, canLock,
    };
  });
}

/** The marks of a type by kind, in the order in which the kinds first appear. */
export function getMarkBookShowList(type: number): HeroArmsMarkBookGroupData[] {
  const marks = HeroArmsConfig.heroArmsMark.filter(({ marktype }) => marktype === type);
  return [...new Set(marks.map((mark) => mark.type))].map((kind) => ({ vos: marks.filter((mark) => mark.type === kind) }));
}
