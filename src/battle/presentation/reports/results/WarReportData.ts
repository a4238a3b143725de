import type { AwardEntry } from '../../../../core/items/Item.ts';
import type { Component } from '../../../../engine/components/Component.ts';
import type { FightReport, ReportStatVo } from '../FightReport.ts';

/** Figures of a battle against a world boss: they can come without a report. */
export interface WorldBossFigures {
  /** Name of the best unit. */
  n: string;
  /** Its damage. */
  h: number;
  /** Its share of all damage, 0 to 1. */
  p: number;
  /** Quality of the frame around its head. */
  qa?: number;
  /** Its head: a picture or its number. */
  i?: string | number;
  /** All damage. */
  all: number;
  /** 1: the player's side has won. */
  w: number;
  /** Name of the player's side. */
  an: string;
  /** Name of the other side. */
  pn: string;
  /** What the units of the player's side have done. */
  sm?: Record<string, ReportStatVo>;
  /** What those of the other side have done. */
  sb?: Record<string, ReportStatVo>;
}

/** What `CommonUtils.showWarReport` is told about a battle. */
export interface WarReportData {
  /** The fight; `w` of it chooses between victory and defeat. */
  fr?: FightReport;
  /** What it has brought. */
  ob?: AwardEntry[];
  /** A defeat shows the awards, too. */
  failView?: unknown;
  /** Name and picture of the title; otherwise the enemy's name, and a victory. */
  titleName?: string;
  titleImg?: string;
  /** When the pop-up has closed. */
  backCallBack?: () => void;
  /** Distance of the close button from the right; otherwise it is in the middle. */
  right?: number;
  extra?: {
    /** A part of the feature's own in the result, and what it is given. A line of it may stand between statistics and awards. */
    widget?: new () => Component & { data?: unknown; isLine?: boolean };
    data?: unknown;
    fsv?: WorldBossFigures;
    /** Fractions that are shown as rates of damage. */
    rate?: readonly number[];
    btnCloseSkin?: string;
    btnCloseLab?: string;
  };
}

/** What the statistics show. */
export interface ReportStatisticsData {
  /** The fight, if there is a report of it: the lead characters have lines of their own. */
  fr?: FightReport;
  /** 1: the player's side has won. */
  w: number;
  /** Name of the player's side. */
  an: string;
  /** Name of the other side. */
  pn: string;
  asm?: Record<string, ReportStatVo>;
  psm?: Record<string, ReportStatVo>;
}

export function statisticsOf({ fr, extra }: WarReportData): ReportStatisticsData | undefined {
  if (extra?.fsv) {
    const { w, an, pn, sm, sb } = extra.fsv;
    return { fr, w, an, pn, asm: sm, psm: sb };
  }
  return fr && { fr, w: fr.w, an: fr.aa.n, pn: fr.pa.n, asm: fr.aa.sm, psm: fr.pa.sm };
}
