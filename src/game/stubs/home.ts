import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class SettingModel extends Unbuilt {
  parsData(_body: unknown) {}
  pushUpdate(_body: unknown) {}
}
export class WeChatModel extends Unbuilt {}

export const homeViewModel = { switchBaseIdle: tellUnbuilt, openBase: tellUnbuilt };
export const openViewModel = { checkOpenPop() {}, checkOpenRed(_route: number) {} };
