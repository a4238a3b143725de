import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { WorkQuality, WorkQualityConst } from '../../inventory/workshop/WorkConst.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import type { TalentRow } from './MechaConfig.ts';
import { MechaSkillShowItem } from './MechaSkillShowItem.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const { WORK_ALL, WORK_RED, WORK_ORANGE, WORK_PURPLE, WORK_BLUE } = WorkQuality;
/** What each tab lists. */
const TABS = [WORK_ALL, WORK_RED, WORK_ORANGE, WORK_PURPLE, WORK_BLUE];

export interface MechaSkillBookView extends Skins.MechaSkillBookViewSkin {}

/** Every talent that a mecha can learn. */
@UIDef(['skins.MechaSkillBookViewSkin', 'skins.MechaSkillBookItemSkin', 'skins.MechaSkillShowItemSkin'], 'UI_Popup_Top')
export class MechaSkillBookView extends PopupView {
  #list!: ListBind<MechaSkillBookItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: MechaSkillBookItem, renderSkin: 'skins.MechaSkillBookItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    openTabs(this, this.tabView, MechaViewModel.getInst().skillBookBtnTabDatas, this.tabView.width);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.dispose();
  }

  @observer protected drawTalents(): void {
    const tab = this.tabView.currentId ?? 0;
    this.#list.setListData(MechaViewModel.getInst().getSkillViewShowList(WorkQualityConst.expand(TABS[tab]))).startAt(0, tab);
  }
}

interface MechaSkillBookItem extends Skins.MechaSkillBookItemSkin {}

class MechaSkillBookItem extends ListRow<TalentRow | undefined> {
  readonly #badge = new MechaSkillShowItem();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpBadge.addChild(this.#badge);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, name, quality, desc } = this.data;
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    this.labDes.text = desc;
    this.#badge.showTalent(id);
  }
}
