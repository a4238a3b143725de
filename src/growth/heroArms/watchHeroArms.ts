import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';

export interface HeroArmsTap {
  /** "bag": the player's own. */
  from?: string;
  /** -1: an arm that isn't the player's. */
  uid: number | string;
  /** Of an arm that somebody shares. */
  equipVo?: HeroArmsRecord;
  tid?: number;
}

const NOT_OWN = -1;

/** Opens the details of an arm: an own one, a shared one, or a new one of a template. */
export function watchHeroArms({ from = '', uid, equipVo, tid }: HeroArmsTap): void {
  if (uid === NOT_OWN && tid) {
    void openView('HeroArmsInfoView', { from: '', uid, equipVo: { tid, lv: 0, step: 0, hid: 0 } });
    return;
  }
  const arm = equipVo ?? services.heroArms.getDataVoByUid(uid);
  if (arm && HeroArmsConfig.heroArmsVo(arm.tid)) void openView('HeroArmsInfoView', { from, uid, equipVo: arm });
  else console.warn('Open heroarms detail error:no such data from', from, uid);
}
