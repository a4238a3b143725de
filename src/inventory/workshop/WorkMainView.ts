/*
 * Draws the workshop window: a row of tabs above one page at a time. The chosen type lives in
 * `services.work.nextIndex`, which `selectView` writes before it fires `WORK_SELECT`. The write
 * makes `showPage` run again and swap the page, while the event moves the highlight from tab to
 * tab. A click on a tab goes through `jumpToView`, which comes back to `selectView` on the window
 * that is already up. Closing hides the pages and resets the shared state.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { WorkDeployView, WorkHeroArmsView, WorkHeroView, WorkView } from './pages.ts';
import { WorkEvent, WorkType } from './WorkConst.ts';

const SYSTEM = 26;
const PAGES = {
  [WorkType.WORK_EQUIP]: WorkView, [WorkType.WORK_HERO]: WorkHeroView,
  [WorkType.WORK_DEPLOY]: WorkDeployView, [WorkType.WORK_HEROARMS]: WorkHeroArmsView,
};
const DOT = { top: 0, right: 0 };

export interface WorkMainView extends Skins.WorkMainViewSkin {}

/** The workshop: a page for each kind of goods that it takes. */
@UIDef(['skins.WorkMainViewSkin', 'skins.WorkMainItemSkin'], 'UI_Popup_Top')
export class WorkMainView extends UIView {
  #tabs!: ListBind<WorkMainItem>;

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    this.#tabs = this.btnGrp.addComponent(ListBind)
      .initialize({ render: WorkMainItem, renderSkin: 'skins.WorkMainItemSkin', layout: new HorizontalLayout({ gap: 0 }) });
    const pages = this.getTransaction();
    // each switch builds its page afresh
    pages.setStackSize(1);
    // Pages are keyed by their `WorkType`, so `showPage` can pass `nextIndex` straight to `show`.
    pages.push(Object.values(WorkType), (type) => PAGES[type as keyof typeof PAGES]);
  }

  override open(): void {
    super.open();
    user.open.visit(SYSTEM);
    const { work } = services;
    // `curIndex` was set by `setTargetIndex` before the window opened; `selectView` turns it into
    // the page shown.
    this.#tabs.setListData(work.workTabDatas);
    this.selectView(work.curIndex);
  }

  override close(): void {
    for (const type of Object.values(WorkType)) this.getTransaction().hide(type);
    services.work.clearData();
    super.close();
  }

  selectView(type: number): void {
    services.work.nextIndex = type;
    EventMgr.inst.event(WorkEvent.WORK_SELECT, { id: type });
  }

  /**
   * Reading `nextIndex` here is what ties the page to it. Choosing the type that is already shown
   * changes no observable, so it doesn't cause another run.
   */
  @observer protected showPage(): void {
    this.getTransaction().show(services.work.nextIndex);
  }
}

type Tab = (typeof services.work.workTabDatas)[number];

interface WorkMainItem extends Skins.WorkMainItemSkin {}

/** A kind of goods. */
class WorkMainItem extends ListRow<Tab> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grp.taps = 'tab';
    this.grp.addComponent(Click).trigger = () => this.#choose();
    // Only the hero tab can show a dot. `data` may still be unset when the listener is asked,
    // hence the `?.`.
    Object.assign(this.grp.addComponent(Reddot), DOT, {
      listener: () => this.data?.id === WorkType.WORK_HERO && services.work.isShowHeroDisRed,
    });
  }

  protected override enteredStage(): void {
    super.enteredStage();
    EventMgr.inst.on(WorkEvent.WORK_SELECT, this.#mark, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    // The function and `this` must be the same pair as in `enteredStage`, or the listener would
    // stay registered.
    EventMgr.inst.remove(WorkEvent.WORK_SELECT, this.#mark, this);
  }

  protected override dataChanged(): void {
    const { name, isShowLab, normalImg, selectImg, id } = this.data;
    this.nameTxt.text = isShowLab ? name : '';
    this.bgImg.source = normalImg;
    this.selectImg.source = selectImg;
    // A row filled after `WORK_SELECT` has fired missed the event, so it takes its mark from the
    // model.
    this.selectImg.visible = id === services.work.nextIndex;
    this.lockGrp.visible = !this.#isOpen(false);
    this.grp.getComponent(Reddot)?.redUpdate();
  }

  /**
   * System 0 means that the tab has no gate of its own and counts as open. Drawing passes false to
   * stay silent; a click passes true.
   */
  #isOpen(showTip: boolean) {
    const system = services.work.getSystemIdByType(this.data.id);
    return !system || checkSystemOpenCondition(system, showTip);
  }

  #choose() {
    if (this.#isOpen(true)) services.work.jumpToView(this.data.id);
  }

  #mark({ data: { id } }: { data: { id: number } }) {
    this.selectImg.visible = this.data?.id === id;
  }
}
