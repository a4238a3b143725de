import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { DeployPage } from './deployKinds.ts';
import { DeployViewModel } from './DeployViewModel.ts';
import { getFragmentCtor } from './pages.ts';

const TITLE = 1651;
const STRIP = 648;

export interface DeploySkillMainView extends Skins.DeploySkillMainViewSkin {}

/** Commands for a slot, new ones, and the exchange. */
@UIDef('skins.DeploySkillMainViewSkin', 'UI_Popup_Top')
export class DeploySkillMainView extends PopupView {
  readonly #model = DeployViewModel.getInst();

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(TITLE));
    const pages = this.getTransaction();
    pages.setStackSize(1);
    for (const page of Object.values(DeployPage)) pages.add(page, getFragmentCtor(page));
  }

  override open(): void {
    super.open();
    openTabs(this, this.tabView, this.#model.btnTabDatas, STRIP, this.#model.curIndex);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.closeWith(this.getTransaction());
    this.#model.clearData();
  }

  selectView(page: number): void {
    this.tabView.onButtonClick(page);
  }

  @observer protected changeView(): void {
    const page = this.tabView.currentId;
    if (page === undefined || !this.tabView.grpBtn.numChildren) return;
    this.#model.changeView(page);
    this.getTransaction().show(page);
    this.replaceBgGrp.visible = page === DeployPage.DEPLOY_PAGE3;
    this.bg.visible = !this.replaceBgGrp.visible;
  }

  @observer protected udpateReds(): void {
    for (const { id, tabBtnData } of this.#model.btnTabDatas) this.tabView.updateReddotTab(id, tabBtnData.isRed);
  }
}
