import { tr1, tr2 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { SettingNoticeVo } from './SettingModel.ts';

const READ_ON = 1508;
const DOT = { top: 8, right: 8 };

export interface SettingNoticeView extends Skins.SettingNoticeViewSkin {}

/** What the server has to tell. */
@UIDef(['skins.SettingNoticeViewSkin', 'skins.SettingNoticeItemSkin'], 'UI_Popup_Top')
export class SettingNoticeView extends PopupView {
  #list!: ListBind<SettingNoticeItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind)
      .initialize({ render: SettingNoticeItem, renderSkin: 'skins.SettingNoticeItemSkin', layout: new VerticalLayout({ gap: 10 }) });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    services.setting.noticesRedMap.clear();
    void this.#load();
  }

  @observer protected updateList(): void {
    this.#list.setListData(user.userSetting.notices ?? []);
  }

  /** Dots wait for the reply, which may bring new notices. One that was tapped meanwhile stays without. */
  async #load() {
    const { noticesRedMap } = services.setting;
    try {
      await user.userSetting.loadNotice();
    } finally {
      for (const { id, isRead } of user.userSetting.notices ?? []) {
        if (!noticesRedMap.has(id)) noticesRedMap.set(id, isRead === 0);
      }
    }
  }
}

interface SettingNoticeItem extends Skins.SettingNoticeItemSkin {}

class SettingNoticeItem extends ListRow<SettingNoticeVo> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labText.mask = this.rectText;
    this.labMore.textFlow = tr1(READ_ON);
    this.btnMore.addComponent(Click).trigger = () => {
      services.setting.noticesRedMap.set(this.data.id, false);
      return openView('SettingNoticeInfoView', { data: this.data });
    };
    Object.assign(this.addComponent(Reddot), DOT);
  }

  protected override dataChanged(): void {
    const { id, title, context, isRead } = this.data;
    this.labTitle.text = title;
    // the first lines, without the gaps between them
    this.labText.textFlow = tr2(context.replace(/\n+/g, '\n'));
    this.getComponent(Reddot)!.listener = () => isRead === 0 && services.setting.noticesRedMap.get(id);
  }
}
