import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ArmsConfig } from './ArmsConfig.ts';
import { ArmsView } from './ArmsView.ts';
import { ArmsViewModel } from './ArmsViewModel.ts';

const SYSTEM = 7;

export interface ArmsMainView extends Skins.ArmsMainViewSkin {}

/** The armoury. Its tab opens the collection. */
@UIDef('skins.ArmsMainViewSkin', 'UI_Popup_Top')
export class ArmsMainView extends UIView {
  readonly #model = ArmsViewModel.getInst();

  override hasShade(): boolean {
    return true;
  }

  override pageOver(): BaseUiView | undefined {
    return this.tabView.page;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: ArmsConfig.getInitValue('rule') });
  }

  override open(): void {
    super.open();
    user.open.visit(SYSTEM);
    // the strip begins at its first tab: what was asked for is read before
    const wanted = this.#model.curIndex;
    this.tabView.setBtnHashData(this.#model.btnTabDatas.map((tab) => ({ ...tab, view: ArmsView })));
    App.TimerMgr.doFrame(1, 1, () => this.selectView(wanted), this);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.dispose();
    this.#model.clearData();
  }

  selectView(tab: number): void {
    this.tabView.onButtonClick(tab);
  }

  @observer protected changeView(): void {
    this.#model.setTargetIndex(this.tabView.currentIndex);
  }

  @observer protected udpateReds(): void {
    for (const { id, tabBtnData } of this.#model.btnTabDatas) this.tabView.updateReddotTab(id, tabBtnData.isRed);
  }
}
