import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { callLater } from '../../engine/loop.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { IllustrateConfig } from './IllustrateConfig.ts';

const TAB = { width: 341, height: 64 };
const GAP = 6;
const DOT = { top: 2, right: 2 };

export interface IllustrateMainView extends Skins.IllustrateMainSkin {}

/** The handbook: heroes on one tab, their combinations on the other. Each page is a view over it. */
@UIDef('skins.IllustrateMainSkin', 'UI_Main_Top')
export class IllustrateMainView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  /** Its pages are views of their own, and must lie where they belong from the start. */
  override popsUp(): boolean {
    return false;
  }

  override pageOver(): BaseUiView | undefined {
    return services.illustrate.page;
  }

  protected override init(): void {
    super.init();
  }

  override open(): void {
    super.open();
    this.setHelp({ desc: IllustrateConfig.getInitValue('rule') });
    const { illustrate } = services;
    this.tabView.setGap(GAP);
    this.tabView.setBtnHashData(illustrate.illustrateTabDatas.map(({ id, name }) => ({
      id, name, tabBtnData: TAB, onButtonClick: this.changeView,
    })));
    callLater(() => this.isClosed || this.selectView(illustrate.curIndex), this);
  }

  override close(): void {
    const { illustrate } = services;
    this.tabView.dispose();
    illustrate.dealChangeView(illustrate.curIndex, false);
    illustrate.clearData();
    super.close();
  }

  selectView(tab: number): void {
    this.tabView.onButtonClick(tab);
  }

  readonly changeView = (tab: number): number => {
    const shown = services.illustrate.changeView(tab);
    this.imght.visible = shown === 0;
    return shown;
  };

  @observer protected udpateReds(): void {
    for (const { id, tabBtnData } of services.illustrate.illustrateTabDatas) {
      this.tabView.updateReddotTab(id, tabBtnData.isRed, DOT.top, DOT.right);
    }
  }
}
