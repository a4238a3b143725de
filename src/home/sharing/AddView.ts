import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CarouselView, type Shown } from './CarouselView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const SHOWN: Shown = {
  task: WeChatTaskType.ADD, row: WeChatConfig.getTianjiaBaseVo, pics: WeChatConfig.getTianjiaPics, titlePics: WeChatConfig.getTianjiaTitlePics,
  time: WeChatConfig.getTianjiaTime, marks: [{ x: 396, y: 66 }, { x: 374, y: 262 }, { x: 269, y: 167 }, { x: 102, y: 284 }],
  claim: (id) => services.sharing.weChatAddGiftGet(id),
};

export interface AddView extends Skins.AddViewSkin {}

/** A reward for who has put the game on the host's list. */
@UIDef('skins.AddViewSkin', 'UI_Popup_Top')
export class AddView extends CarouselView {
  protected override get shown() { return SHOWN; }
}
