import { i18n, tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { clock } from '../clock.ts';
import type { FortViewModel } from '../FortViewModel.ts';

const Text = { meet: 1102, resets: 1911, helpLeft: 1923, helped: 2156, exp: 2157, nobody: 2175 } as const;
const GAP = 5;
const TIME_OF_DAY = 10;
const FORT_SYSTEM = 15;
const FRIENDS = 3801;
/** The page of the friends' window that finds new ones. */
const ADD = 1;

export interface FortPrayRecordPopView extends Skins.FortPrayRecordPopSkin {}

/** Who has helped the player's pool today. */
@UIDef(['skins.FortPrayRecordPopSkin', 'skins.FortPrayRecordItemRendererSkin'], Layer.UI_Popup_Top)
export class FortPrayRecordPopView extends PopupView {
  #list!: ListBind<FortPrayRecordItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: FortPrayRecordItemRenderer, renderSkin: 'skins.FortPrayRecordItemRendererSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true,
      waits: true,
    });
  }

  override open(): void {
    super.open();
    void services.fort.loadPrayRecord();
  }

  @observer protected updateList(): void {
    const records = services.fort.prayRecordItemDatas;
    this.#list.setListData(records).startAt(0);
    if (records.length) this.labEmpty.hide();
    else this.labEmpty.show(i18n(Text.nobody), i18n(Text.meet), () => route(FRIENDS, { type: ADD }));
  }

  @observer protected updateCount(): void {
    this.labCount.textFlow = tr1(Text.helpLeft, services.fort.lessHelpCount, services.fort.totalHelpCount);
  }

  @observer protected updateTime(): void {
    this.labTime.text = i18n(Text.resets, clock(user.fort.pp?.hcd));
  }
}

interface FortPrayRecordItemRenderer extends Skins.FortPrayRecordItemRendererSkin {}

/** A help, which can be returned. */
class FortPrayRecordItemRenderer extends ListRow<FortViewModel['prayRecordItemDatas'][number]> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnHelp.onclick = () => services.fort.helpPlayerPray(this.data.vo.id);
  }

  protected override dataChanged(): void {
    const { vo: { id, h, lv, n, ae = 0, ir }, time } = this.data;
    this.player.init(AvatarUtils.getAvatarHead(h), lv);
    AvatarUtils.setInfoEnabled(this.player, { tid: id, tsid: user.server.serverId, sysId: FORT_SYSTEM });
    this.labName.text = n;
    this.labRecord.text = i18n(Text.helped, DateUtils.formatByType(time, TIME_OF_DAY));
    this.labExp.text = i18n(Text.exp, ae);
    this.btnHelp.visible = !ir;
    this.imgHelp.visible = Boolean(ir);
  }
}
