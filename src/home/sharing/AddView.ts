import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CarouselView } from './CarouselView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const MARKS = [{ x: 396, y: 66 }, { x: 374, y: 262 }, { x: 269, y: 167 }, { x: 102, y: 284 }];

export interface AddView extends Skins.AddViewSkin {}

/** A reward for who has put the game on the host's list. */
@UIDef('skins.AddViewSkin', 'UI_Popup_Top')
export class AddView extends CarouselView {
  protected override get task() { return WeChatTaskType.ADD; }
  protected override get row() { return WeChatConfig.getTianjiaBaseVo(); }
  protected override get pics() { return WeChatConfig.getTianjiaPics(); }
  protected override get titlePics() { return WeChatConfig.getTianjiaTitlePics(); }
  protected override get time() { return WeChatConfig.getTianjiaTime() ?? 0; }
  protected override get marks() { return MARKS; }
  protected override claim(id: number) { return services.sharing.weChatAddGiftGet(id); }
}
