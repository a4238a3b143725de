/*
 * Lists the chapters of one mode, with tabs for the modes, the star ranking and the attempts left.
 * A tab's choice goes to the view model, and the list and the star sum read the mode from there,
 * so they follow it by themselves. The list starts near the chapter that is fought for. Its row
 * gap is fitted to the height of the page whenever that changes, and the starting place is
 * reckoned with that gap.
 */
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { RESIZED } from '../../engine/events.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { AwardPowerRank } from '../../ui/popups/AwardPowerRank.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ExpediChapterItem } from './ExpediChapterItem.ts';
import { ExpeditionConfig, ExpeditionMode } from './ExpeditionConfig.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

const Text = { rank: 1752, hint: 2082 } as const;
/** The ranking of stars. */
const RANKING = 10023;
/**
 * The height of one chapter row, on which both the gap and the starting place are reckoned.
 */
const ROW = 236;
/** Whole chapters fill the page, unless they would stand too far apart. */
const GAP = { least: 3, most: 16 };
const TAB = { width: 341, height: 64, labSize: 24 };

export interface ExpeditionMainView extends Skins.ExpeditionMainSkin {}

/** The chapters of the expedition, easy and hard. */
@UIDef(['skins.ExpeditionMainSkin', 'skins.ExpediChapterItemSkin', 'skins.ExpediChapBoxItemSkin', 'skins.AwardPowerRankSkin'], Layer.UI_Main_Top)
export class ExpeditionMainView extends UIView {
  readonly #model = ExpeditionViewModel.getInst();
  readonly #ranking = Object.assign(new AwardPowerRank(), { skinName: 'skins.AwardPowerRankSkin' });
  /**
   * Kept in a field because #spread changes its gap after the list has been set up.
   */
  readonly #lands = new VerticalLayout();
  #list!: ListBind<ExpediChapterItem>;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.#list = this.grpChapter.addComponent(ListBind).initialize({
      render: ExpediChapterItem, renderSkin: 'skins.ExpediChapterItemSkin', arrowShow: false, layout: this.#lands,
    });
    this.grpChapter.on(RESIZED, this.#spread, this);
    this.btnAdd.addComponent(Click).trigger = this.#model.onBtnAdd;
    this.setHelp({ desc: ExpeditionConfig.getRule() });
    this.#ranking.init('tcgk_fonts_ztjlts_png', 0);
    this.grpPowerTip.addChild(this.#ranking);
  }

  override open(mode: number = ExpeditionMode.normal): void {
    super.open();
    this.labTip.text = i18n(Text.hint);
    const tabs = this.#model.tabDatas;
    this.tabPrefab.setGap(6);
    // The shared size comes first, so a tab that brings its own values overrides it.
    this.tabPrefab.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { ...TAB, ...tab.tabBtnData } })));
    // The tabs need their data before one can be chosen by its index.
    this.reopen(mode);
  }

  /** The hard lands may still be closed. */
  override reopen(mode: number): void {
    // A mode without a tab is found at -1, which becomes 0, the first tab.
    this.tabPrefab.onButtonClick(Math.max(0, this.#model.tabDatas.findIndex(({ id }) => id === mode)));
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabPrefab.dispose();
  }

  @observer protected updatePowerRank(): void {
    const { line } = user.activity.models[RANKING];
    // An undefined line hides the panel and shows the hint. Another empty value, such as null,
    // leaves the panel visible beside the hint, without updating the ranking.
    this.grpPowerTip.visible = line !== undefined;
    this.labTip.visible = !line;
    if (line) this.#ranking.updateData(i18n(Text.rank), line.value, line.seconds);
  }

  @observer protected changeView(): void {
    const mode = this.tabPrefab.currentId;
    // Before a tab is chosen there is no id, and the view model keeps its mode.
    if (mode !== undefined) this.#model.changeTabIdx(mode);
  }

  @observer protected updateDatas(): void {
    const chapters = this.#model.chapterDatas;
    const last = this.#model.getModelCanMaxChangChapter(this.#model.curIdx);
    // at the list's end the uppermost title would be cut, unless the last land itself is fought for
    const lowest = chapters.length - Math.ceil(this.grpChapter.height / (ROW + this.#lands.gap));
    // With 8 chapters, a height of 720 and a gap of 4, three rows fit and lowest is 8 - 3 = 5. If
    // last is 6 the list starts at 5, which still fills the page. If last is 7, the final chapter,
    // it starts at 7 itself.
    this.#list.setListData(chapters).startAt(last < chapters.length - 1 ? Math.min(last, lowest) : last, this.#model.curIdx);
    // the land that is fought for lies below the first few chapters
    this.comPopTop.showScene(ExpeditionConfig.getChapterConfById(chapters[last]?.chapterId)?.background);
  }

  @observer protected udpateReds(): void {
    for (const { id, redFlag } of this.#model.expeTabReds) this.tabPrefab.updateReddotTab(id, redFlag);
  }

  @observer protected updateRemaNum(): void {
    this.labRemaNum.textFlow = this.#model.remaChaNumDes;
  }

  @observer protected showSumStarNum(): void {
    this.labSumNum.text = String(this.#model.getSumStarInMode(this.#model.curIdx));
  }

  /**
   * Fits as many whole rows as the least gap allows and shares out the rest. Adding one gap to the
   * height makes up for the last row, which has none below it. At 720, floor(723 / 239) = 3 rows
   * leave 12, so the two gaps are 6 each. At 900 there are still 3 rows, but gaps of 96 exceed 16,
   * so the least gap of 3 is used. At 400 one row fits, the division by 0 gives Infinity, and the
   * gap is again 3.
   */
  #spread() {
    const { height } = this.grpChapter;
    const count = Math.floor((height + GAP.least) / (ROW + GAP.least));
    const gap = (height - count * ROW) / (count - 1);
    this.#lands.gap = gap > GAP.most ? GAP.least : gap;
  }
}
