import { i18n } from '../core/i18n.ts';
import { services } from '../core/services.ts';
import type { TextFlow } from '../engine/text/markup.ts';
import { LegionConfig } from './LegionConfig.ts';
import { LegionFlagPart } from './LegionDefine.ts';

/** The pictures of a flag's layers; an empty one shows nothing. */
export interface LegionFlagImages {
  flag: string;
  icon: string;
  badge: string;
}

const Text = { online: 1348, away: 1349, days: 36, hours: 40 } as const;
const HOUR = 3_600_000;
const HOURS_A_DAY = 24;
/** Systems of the legion's activities. */
export const Activity = { dungeon: 20, war: 87 } as const;
const LAYERS: Readonly<Record<number, keyof LegionFlagImages>> = {
  [LegionFlagPart.FLAG]: 'flag', [LegionFlagPart.ICON]: 'icon', [LegionFlagPart.BADGE]: 'badge',
};

export const LegionUtils = {
  /** How long somebody has been away. */
  getTimeStr(ms: number): string {
    if (ms <= 0) return i18n(Text.online);
    const hours = Math.floor(ms / HOUR);
    const days = Math.floor(hours / HOURS_A_DAY);
    return days > 0 ? i18n(Text.away, days, i18n(Text.days)) : i18n(Text.away, hours, i18n(Text.hours));
  },

  getActivityRedById(openid: number): boolean {
    if (openid === Activity.dungeon) return services.legionDungeon.isRed;
    return openid === Activity.war && services.legionWar.isRed;
  },

  /** A line below an activity's description, with markup. */
  getActivityDescById: (openid: number): TextFlow => (openid === Activity.war ? services.legionWar.entranceDesc : []),

  /** The flag that is put together from a piece for each part. */
  getFlagData(pf: Readonly<Record<number, number>> | undefined): LegionFlagImages {
    const images: LegionFlagImages = { flag: '', icon: '', badge: '' };
    for (const id of Object.values(pf ?? {})) {
      const row = LegionConfig.getFlagConfig(id);
      if (row) images[LAYERS[row.position]] = row.icon;
    }
    return images;
  },
};
