import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { LineUpInfo } from '../../pvp/LineUpInfo.ts';
import type { FriendsThere } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';
import { getFragmentCtor } from './pages.ts';

const TITLE = 160;
const TAB = { width: 312, height: 64, labSize: 24 };

/** A barrier that was tapped: its enemies, the friends who stand there, and its number. */
export interface BarrierData {
  array: LineUpInfo;
  oid: FriendsThere;
  /** Level. */
  lv: number;
}

export interface BraveTrialsLevelMainPopView extends Skins.BraveTrialsLevelMainPopSkin {}

@UIDef(['skins.BraveTrialsLevelMainPopSkin', 'skins.BraveFriendsInfoSkin', 'skins.BraveLevelInfoSkin'], 'UI_Popup_Top')
export class BraveTrialsLevelMainPopView extends PopupView {
  #data: BarrierData | undefined;

  override getContainer() {
    return this.grpView;
  }

  override open(data: BarrierData): void {
    this.#data = data;
    super.open(data);
    this.setTitle(i18n(TITLE, data.lv));
    const tabs = BraveTrialsViewModel.getInstance().levelTabViewDatas;
    for (const { id } of tabs) this.getTransaction().add(id, getFragmentCtor(id)!);
    this.tabView.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: TAB })));
    this.tabView.onButtonClick(0);
  }

  override close(): void {
    super.close();
    this.tabView.closeWith(this.getTransaction());
    this.getTransaction().destroy();
  }

  @observer protected changeView(): void {
    const page = this.tabView.currentId;
    if (page !== undefined && this.tabView.grpBtn.numChildren) this.getTransaction().show(page, this.#data);
  }
}
