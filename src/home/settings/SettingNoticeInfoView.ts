import { tr1, tr2 } from '../../core/i18n.ts';
import { byTheWay } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { SettingNoticeVo } from './SettingModel.ts';

const CLOSE = 1028;

export interface SettingNoticeInfoView extends Skins.SettingNoticeInfoViewSkin {}

/** One notice in full; whoever opens it has read it. */
@UIDef('skins.SettingNoticeInfoViewSkin', 'UI_Popup_Top')
export class SettingNoticeInfoView extends PopupView {
  protected override init(): void {
    super.init();
    this.labClose.textFlow = tr1(CLOSE);
    this.closesBy(this.labClose);
  }

  override open({ data: { id, title, context, isRead } }: { data: SettingNoticeVo }): void {
    super.open();
    this.setTitle(title);
    this.labContent.textFlow = tr2(context);
    this.grpText.scrollV = 0;
    if (isRead === 0) byTheWay(() => user.userSetting.cancelNoticeRed(id));
  }
}
