import { action } from 'mobx';
import { openView } from '../../../core/views.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { FragmentTransaction } from '../../../ui/views/FragmentTransaction.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { getFragmentCtor } from './infoPages.ts';

export interface HeroInfoView extends Skins.HeroInfoSkin {}

/** All about a hero, on pages of its own. */
@UIDef(['skins.HeroInfoSkin', 'skins.ChatChannelSkin'])
export class HeroInfoView extends Fragment {
  readonly #model = HeroViewModel.getInst();
  #transaction: FragmentTransaction | undefined;

  getContainer() {
    return this.grpSub;
  }

  getTransactionT(): FragmentTransaction {
    return (this.#transaction ??= new FragmentTransaction(this));
  }

  override onCreateView(): void {
    super.onCreateView();
    this.btnLayout.addComponent(Click).trigger = () => openView('HeroEmbattleView');
    this.btnLayout.addComponent(Reddot).listener = () => this.#model.isBattleRed;
    const pages = this.getTransactionT();
    pages.setStackSize(1);
    pages.push(this.#model.heroInfoTypes, getFragmentCtor);
  }

  override open(): void {
    this.tabView.setBtnHashData(this.#model.heroInfoDatas, new VerticalLayout({ gap: 2 }));
    App.TimerMgr.doFrame(1, 1, this.#selectFirst, this);
  }

  override close(): void {
    App.TimerMgr.removeAll(this);
  }

  override onDestroyView(): void {
    super.onDestroyView();
    this.#transaction?.destroy();
    this.#transaction = undefined;
  }

  @observer protected showPage(): void {
    const { currentIndex, currentId } = this.tabView;
    if (currentId === undefined) return;
    this.#model.changeHIView(currentIndex);
    this.getTransactionT().show(currentId);
  }

  /** Another hero is shown from his first page on. */
  @observer protected drawTabs(): void {
    const tabs = this.#model.heroInfoDatas;
    for (const { id, tabBtnData } of tabs) this.tabView.updateTabState(id, tabBtnData);
    this.#selectFirst();
  }

  @action #selectFirst() {
    if (this.tabView.dataList.length) this.tabView.onButtonClick(0);
  }
}
