import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import type { PushButton } from '../../engine/components/PushButton.ts';
import type { ProgressBar } from '../../ui/widgets/ProgressBar.ts';
import { LegionScienceViewModel } from './LegionScienceViewModel.ts';

const Text = { free: 1390, speedUp: 1396, finish: 1416, done: 1432 } as const;
const SECOND = 1000;
/** Hours, minutes and seconds in words. */
const IN_WORDS = 7;

/** How far the running study has come. Its last second is over when the server says so. */
export function showStudy(bar: ProgressBar): void {
  const { legionScience } = user;
  const science = legionScience.scienceVoMap.get(legionScience.svo?.id ?? 0);
  if (!science) return;
  const { remaStuT } = LegionScienceViewModel.getInst();
  const all = science.confiData.costtimeplus * (science.scienLv + 1);
  const label = remaStuT > 0 ? DateUtils.formatByType(remaStuT, IN_WORDS) : i18n(Text.done);
  bar.setProgressNewValue(label, Math.min(all, all - remaStuT / SECOND), all);
}

/** The one button of a study: shorten it for nothing, with items, or finish it. What is free goes on with each tap. */
export function showStudyButton(button: PushButton): void {
  const isOver = LegionScienceViewModel.getInst().remaStuT <= 0;
  button.label = i18n(isOver ? Text.finish : Text.speedUp);
  button.taps = isOver || user.legionScience.svo?.cvs ? 'claim' : 'once';
}

/** What the player's VIP level would take off, while it still can. */
export function freeSpeedUp(): string {
  const minutes = services.rechargeConfig.getRechargeLimit(user.userVip.vipLevel)?.fechfree ?? 0;
  return user.legionScience.svo?.cvs && LegionScienceViewModel.getInst().remaStuT > 0 ? i18n(Text.free, minutes) : '';
}

export function goOnWithStudy(): unknown {
  const { legionScience } = user;
  if (!legionScience.svo) return undefined;
  if (LegionScienceViewModel.getInst().remaStuT <= 0) return legionScience.reqFinshStudy();
  return legionScience.svo.cvs ? legionScience.reqSpeedByVipStudy() : openView('LegionScienceSpeedView');
}
