import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { FriendConfig } from './FriendConfig.ts';

const Text = { online: 1110, ago: 1112, day: 36, hour: 40 } as const;
const HOUR = 3_600_000;

export const FriendUtils = {
  /** How many friends the player may have. */
  getFriendNum: (): number =>
    Number.parseInt(FriendConfig.getInitValue('friendNum'), 10) + Number(user.userVip.currentVipConfig?.friendnum ?? 0),

  /** How long somebody has been offline. */
  getTimeStr(ms = 0): string {
    if (ms <= 0) return i18n(Text.online);
    const hours = Math.floor(ms / HOUR);
    const days = Math.floor(hours / 24);
    return days > 0 ? i18n(Text.ago, days, i18n(Text.day)) : i18n(Text.ago, hours, i18n(Text.hour));
  },
};
