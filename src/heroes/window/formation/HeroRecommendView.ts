/*
 * Shows the recommended line-ups of one camp at a time, with a row of camp buttons above or beside
 * a list. The chosen camp lives in a shared view model: the observer updateView reads it there and
 * refreshes both the buttons and the list whenever it changes. Each list row turns one table
 * record into a title, two groups of hero icons and a button that passes the record's id on.
 * Opening and closing both set the camp back to 1, because the model outlives the popup.
 */
import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { openView } from '../../../core/views.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroEmbattleViewModel } from '../../HeroEmbattleViewModel.ts';
import { HeroEmbattleBtnItem, RECOMMENDED } from './HeroEmbattleBtnItem.ts';

const CAMPS = [1, 2, 3, 4];
/**
 * The first two ids of a line-up go to itemGrp1, the others to itemGrp2.
 */
const FRONT = 2;
const HERO = 2;
const Text = { use: 302, feature: 2876 } as const;

export interface HeroRecommendView extends Skins.HeroRecommendViewSkin {}

/** Line-ups that others do well with. */
@UIDef(['skins.HeroRecommendViewSkin', 'skins.HeroRecommendItemSkin', 'skins.HeroRecommendIconItemSkin'], 'UI_Popup_Top')
export class HeroRecommendView extends PopupView {
  readonly #model = HeroEmbattleViewModel.getInst();
  readonly #buttons: HeroEmbattleBtnItem[] = [];
  #list!: ListBind<HeroRecommendItem>;

  protected override init(): void {
    for (const _ of CAMPS) this.#buttons.push(this.checkGrp.addChild(new HeroEmbattleBtnItem(RECOMMENDED)));
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: HeroRecommendItem, renderSkin: 'skins.HeroRecommendItemSkin', layout: new VerticalLayout({ gap: 15 }), arrowShow: false,
    });
  }

  override open(): void {
    super.open();
    this.#model.setRecommendSelectIndex(1);
  }

  override close(): void {
    super.close();
    this.#model.setRecommendSelectIndex(1);
  }

  @observer protected updateView(): void {
    const { recommendSelectIndex } = this.#model;
    this.#buttons.forEach((button, i) => {
      // Buttons were made in the order of CAMPS, so the button at position 0 stands for camp 1 and
      // the one at position 3 for camp 4.
      const index = CAMPS[i];
      button.data = { ischecked: index === recommendSelectIndex, index };
    });
    this.#list.setListData(HeroConfig.getRecommendListByCamp(recommendSelectIndex)).startAt(0, recommendSelectIndex);
  }
}

interface HeroRecommendItem extends Skins.HeroRecommendItemSkin {}

class HeroRecommendItem extends ListRow<Tables['hero_recommend'] | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.label = i18n(Text.use);
    // The row's data is read at the click and not when the handler is set, so a row that has been
    // given another line-up since passes on the new id.
    this.btn.onclick = () => user.hero.heroRecommend(this.data!.id);
    this.linkTxt.textFlow = tr1(Text.feature);
    this.linkTxt.addComponent(Click).trigger = () => CommonUtils.showHelp({ desc: this.data!.feature });
    for (const row of [this.itemGrp1, this.itemGrp2]) {
      row.addComponent(ListBind).initialize({
        render: HeroRecommendIconItem, renderSkin: 'skins.HeroRecommendIconItemSkin', layout: new HorizontalLayout({ gap: 5 }),
        arrowShow: false,
      }).itemList.setNoScoller();
    }
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { period, army } = this.data;
    this.titleImg.source = period || undefined;
    // The ids stand in one cell, separated by semicolons. String() also lets through a cell that
    // holds a single id as a number, which has no split.
    const heroes = String(army).split(';').map(Number);
    // One hero of the line-up is enough for a coloured button; it turns grey if the player has
    // none of them.
    UIUtils.setGrayFilter(this.btn, !heroes.some((id) => user.hero.getHero(id)));
    // Each group shows its ids from last to first: of a;b;c;d;e the first group gets b, a and the
    // second e, d, c.
    this.itemGrp1.getComponent(ListBind)!.setListData(heroes.slice(0, FRONT).toReversed());
    this.itemGrp2.getComponent(ListBind)!.setListData(heroes.slice(FRONT).toReversed());
  }
}

interface HeroRecommendIconItem extends Skins.HeroRecommendIconItemSkin {}

/** One hero of a line-up, grey as long as the player doesn't have him. */
class HeroRecommendIconItem extends ListRow<number | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The second entry is the player's own hero, which is missing for one they don't have yet.
    this.addComponent(Click).trigger = () => openView('HeroInfoPopView', [this.data!, user.hero.getHero(this.data!)]);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, name, icon, quality } = HeroConfig.getHeroBaseConfig(this.data);
    this.grpIcon.show({ itemData: { id, name, icon, quality, type: HERO }, isBottom: false, isClick: false });
    UIUtils.setGrayFilter(this, !user.hero.getHero(id));
  }
}
