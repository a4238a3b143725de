import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CarouselView } from './CarouselView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const MARKS = [{ x: 396, y: 66 }, { x: 398, y: 280 }, { x: 401, y: 185 }, { x: 340, y: 144 }];

export interface AddTableView extends Skins.AddTableViewSkin {}

/** A reward for who launches the game from the desktop. */
@UIDef('skins.AddTableViewSkin', 'UI_Popup_Top')
export class AddTableView extends CarouselView {
  protected override get task() { return WeChatTaskType.ADDTABLE; }
  protected override get row() { return WeChatConfig.getZhuomianBaseVo(); }
  protected override get pics() { return WeChatConfig.getZhuomianPics(); }
  protected override get titlePics() { return WeChatConfig.getZhuomianTitlePics(); }
  protected override get time() { return WeChatConfig.getZhuomianTime() ?? 0; }
  protected override get marks() { return MARKS; }
  protected override claim(id: number) { return services.sharing.weChatAddTableGet(id); }
}
