import { WeChatTaskType } from '../../core/kinds/WeChatTaskType.ts';
import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CarouselView, type Shown } from './CarouselView.ts';
import { WeChatConfig } from './WeChatConfig.ts';

const SHOWN: Shown = {
  task: WeChatTaskType.ADDTABLE, row: WeChatConfig.getZhuomianBaseVo, pics: WeChatConfig.getZhuomianPics, titlePics: WeChatConfig.getZhuomianTitlePics,
  time: WeChatConfig.getZhuomianTime, marks: [{ x: 396, y: 66 }, { x: 398, y: 280 }, { x: 401, y: 185 }, { x: 340, y: 144 }],
  claim: (id) => services.sharing.weChatAddTableGet(id),
};

export interface AddTableView extends Skins.AddTableViewSkin {}

/** A reward for who launches the game from the desktop. */
@UIDef('skins.AddTableViewSkin', 'UI_Popup_Top')
export class AddTableView extends CarouselView {
  protected override get shown() { return SHOWN; }
}
