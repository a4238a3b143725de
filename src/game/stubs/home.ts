import { Container } from '../../engine/display/Container.ts';
import { Unbuilt } from './Unbuilt.ts';

export class SettingModel extends Unbuilt {
  parsData(_body: unknown) {}
  pushUpdate(_body: unknown) {}
}
export class WeChatModel extends Unbuilt {}

export const settingViewModel = { isShowNoticeRed: false };

/** What belongs to the head bar and isn't built yet: it takes no room. */
class EmptyPart extends Container {
  updateActivities(_activities: readonly object[]) {}
  update(_states: unknown) {}
}
export const homeParts = {
  newActivityColumn: () => new EmptyPart(),
  newLimitActivityWidget: () => new EmptyPart(),
  newComposeReminder: () => new EmptyPart(),
};
export const openViewModel = { checkOpenPop() {}, checkOpenRed(_route: number) {} };
