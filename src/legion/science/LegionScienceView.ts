/*
 * Draws the research tree with its page and group tabs, and a panel below for the running study. A
 * tap on a tab changes that bar's index; the observers hand it to the view model, which answers
 * with the tabs, red dots and tree entries of the chosen page and group. The panel takes the
 * running study from user.legionScience and the time left from the view model. The page has to be
 * settled before the groups, because the group tabs and the tree both depend on it.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionScienceItemRenderer } from './LegionScienceItemRenderer.ts';
import { LegionScienceViewModel } from './LegionScienceViewModel.ts';
import { freeSpeedUp, goOnWithStudy, showStudy, showStudyButton } from './studyProgress.ts';

const Text = { studying: 1388, cancel: 1389, cancelLater: 1419, reallyCancel: 1420, help: 1421, idle: 1428 } as const;
const PAPERS = 18;
const IN_WORDS = 7;
const COUNT = { size: 20, colour: 0xfff5dc, stroke: 0 } as const;
const GROUP_TABS = 300;
/** How high the panel below is, with a study and without one. */
const NOW = { study: 184, words: 84 };

export interface LegionScienceView extends Skins.LegionScienceSkin {}

/** The tree of one group of research, and what is being studied. */
@UIDef(['skins.LegionScienceSkin', 'skins.LegionScienceRendererSkin', 'skins.CScroller'], Layer.UI_Main_Top)
export class LegionScienceView extends PopupView {
  readonly #science = LegionScienceViewModel.getInst();

  protected override init(): void {
    this.setHelp({ desc: i18n(Text.help) });
    this.labEmpty.text = i18n(Text.idle);
    this.btnSpeed.onclick = goOnWithStudy;
    // The dot stands for two cases: the study is over, or it can still be shortened for nothing.
    // Both are things goOnWithStudy does at once on a tap.
    this.btnSpeed.addComponent(Reddot).listener = () => this.#science.isFinOrCanFeedStutyRed;
    this.labCancel.addComponent(Click).trigger = () => this.#cancel();
    const showPapers = () => ItemUtils.showDetail(PAPERS);
    for (const part of [this.grpCost, this.btnTip]) part.addComponent(Click).trigger = showPapers;
  }

  override open(): void {
    super.open();
    openTabs(this, this.pageTabs, this.#science.pageTabDatas, this.pageTabs.width);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.pageTabs.dispose();
    this.groupTabs.dispose();
  }

  @observer protected changePage(): void {
    // The page must be set before the group tabs are filled, as groupTabDatas looks its names up
    // under curPage. The || 0 takes the first page while the bar has no index yet.
    this.#science.changePageIndex(this.pageTabs.currentIndex || 0);
    openTabs(this, this.groupTabs, this.#science.groupTabDatas, GROUP_TABS);
  }

  @observer protected updatePageReds(): void {
    // The list is read only so that this runs again when the bar is filled anew; fresh tabs would
    // otherwise stay without their dots.
    void this.pageTabs.dataList;
    for (const { id, redFlag } of this.#science.pageTabReds) this.pageTabs.updateReddotTab(id, redFlag);
  }

  /** A new page begins at its top, too, though its first group has the same number. */
  @observer protected changeGroup(): void {
    // The value is thrown away; the reading of it ties this method to the page tabs as well.
    void this.pageTabs.currentIndex;
    this.#science.changeGroupIndex(this.groupTabs.currentIndex || 0);
    // A scroll still under way has to end first, or it would carry the tree off again after
    // scrollV is set to 0.
    this.scroller.stopAnimation();
    this.grpScroll.scrollV = 0;
  }

  @observer protected updateGroupReds(): void {
    void this.groupTabs.dataList;
    for (const { id, redFlag } of this.#science.groupTabReds) this.groupTabs.updateReddotTab(id, redFlag);
  }

  /**
   * Nothing here reads the time left, so a tick does not redraw the icon and the name. What
   * changes with the time is in updateProgress.
   */
  @observer protected updateStudy(): void {
    this.costItem.icon = ItemConfig.getData(PAPERS)?.icon ?? '';
    this.costItem.setContent(BigNumUtils.format(user.bag.getCount(PAPERS)), COUNT.size, COUNT.colour, COUNT.stroke);
    const { svo, scienceVoMap } = user.legionScience;
    this.labEmpty.visible = !svo;
    this.grpStudy.visible = svo !== undefined;
    this.grpNow.height = svo ? NOW.study : NOW.words;
    // Without a study the old name and picture stay in place, which does no harm while grpStudy is
    // hidden.
    if (!svo) return;
    const science = scienceVoMap.get(svo.id);
    this.labStudy.textFlow = tr2(i18n(Text.studying, science?.confiData.name));
    this.imgStudy.source = science?.confiData.icon;
  }

  @observer protected updateProgress(): void {
    showStudy(this.bar);
    showStudyButton(this.btnSpeed);
    this.labFree.text = freeSpeedUp();
    // An empty flow takes the cancel link away once the time is over, in step with #cancel, which
    // then ignores a tap.
    this.labCancel.textFlow = this.#science.remaStuT > 0 ? tr2(i18n(Text.cancel)) : [];
  }

  @observer protected updateTree(): void {
    this.grpTree.removeChildren();
    // The place goes to the renderer itself and the rest to setData, so the renderer's data knows
    // nothing of the tree.
    for (const { x, y, ...data } of this.#science.curPageGroupScienDatas) {
      const item = Object.assign(new LegionScienceItemRenderer(), { x, y });
      item.setData(data);
      this.grpTree.addChild(item);
    }
  }

  #cancel() {
    const { cancelStuCd, remaStuT } = this.#science;
    // This covers two cases, no study and one that only waits to be finished, since the time left
    // is 0 or less in both. Next comes the wait after an earlier cancelling: with 300000 ms left
    // the player is told how long, and at 0 or below they are asked to confirm.
    if (remaStuT <= 0) return;
    if (cancelStuCd > 0) {
      ToastUtils.showTipsDownToUp(i18n(Text.cancelLater, DateUtils.formatByType(cancelStuCd, IN_WORDS)));
      return;
    }
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.reallyCancel), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack: () => user.legionScience.reqCancelStudy(),
    });
  }
}
