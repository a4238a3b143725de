import { EventMgr } from '../../boot/EventMgr.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { LevelUpClip } from '../../ui/effects/LevelUpClip.ts';
import { ARROWS_BESIDE } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaEvent } from './mechaKinds.ts';
import type { MechaVo } from './MechaModel.ts';
import { MechaViewModel } from './MechaViewModel.ts';
import './pages.ts';

const SYSTEM = 9;
const PAGE_TOP = { belowHeads: 246, alone: 96 };

export interface MechaMainView extends Skins.MechaMainViewSkin {}

/** The player's mechas, and the pages of the one that is chosen. */
@UIDef(['skins.MechaMainViewSkin', 'skins.MechaHeadItemSkin', 'skins.MechaSkillShowItemSkin', 'skins.HeroStarItemRendererSkin'], 'UI_Popup_Top')
export class MechaMainView extends TabbedView {
  readonly #model = MechaViewModel.getInst();
  #heads!: ListBind<MechaHeadItem>;
  readonly #burst = new LevelUpClip();

  override getContainer() {
    return this.grpPage;
  }

  /** Players come back to the mecha that they have chosen. */
  override keepChoice(): () => void {
    const chooseTabs = super.keepChoice();
    const { uid } = this.#model;
    return () => {
      chooseTabs();
      if (this.#model.getMsDataVo(uid)) this.#model.setMechaId(uid);
    };
  }

  protected override init(): void {
    super.init();
    showsChosen(this, () => this.#model.uid);
    this.setHelp({ desc: MechaConfig.getInitValue('rule') });
    this.#heads = this.grpHead.addComponent(ListBind).initialize({
      render: MechaHeadItem, renderSkin: 'skins.MechaHeadItemSkin', keepsOrder: true, ...ARROWS_BESIDE,
      layout: new HorizontalLayout({ gap: 8, paddingTop: 8, paddingLeft: 8 }),
    });
  }

  override open(): void {
    super.open();
    user.open.visit(SYSTEM);
    this.#heads.itemList.scrollToTop();
    this.#model.setFirstMechaId();
    const model = this.#model;
    // without a mecha there is but one tab
    this.setPages(this.tabView, model.btnTabDatas.map(({ id, name }) => (
      { id, name, page: model.getFragmentCtor(id), isRed: () => model.btnTabReds.find((tab) => tab.id === id)?.redFlag }
    )));
    this.pages.open(model.curIndex);
    for (const event of Object.values(MechaEvent)) EventMgr.inst.on(event, this.onHeroUpgradeCb, this);
  }

  override close(): void {
    super.close();
    this.#model.clearData();
    for (const event of Object.values(MechaEvent)) EventMgr.inst.remove(event, this.onHeroUpgradeCb, this);
    this.#burst.end();
  }

  /** A mecha has gained levels or a star. */
  onHeroUpgradeCb({ data }: { data?: unknown }): void {
    if (data === this.#model.uid) this.#burst.play(this.grpUpEff);
  }

  protected override turnTo(page: number): void {
    this.#model.setTargetIndex(page);
    const hasHeads = this.#model.isShowHead(page);
    this.grpHead.visible = hasHeads;
    this.grpPage.top = hasHeads ? PAGE_TOP.belowHeads : PAGE_TOP.alone;
  }

  /** What one mecha has gained isn't celebrated at the next. */
  @observer protected endBurst(): void {
    if (this.#model.uid) this.#burst.end();
  }

  @observer protected drawScene(): void {
    this.frame.showScene(this.#model.changeBg(this.tabView.currentId ?? this.#model.curIndex));
  }

  @observer protected drawHeads(): void {
    if (this.#model.isShowHead(this.tabView.currentId ?? 0)) this.#heads.setListData(this.#model.mss(true));
  }
}

interface MechaHeadItem extends Skins.MechaHeadItemSkin {}

/** One of the player's mechas. */
class MechaHeadItem extends ListRow<MechaVo | undefined> {
  readonly #model = MechaViewModel.getInst();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.taps = 'tab';
    this.addComponent(Click).trigger = () => {
      if (!this.data) return;
      this.#model.setMechaId(this.data.id);
      this.#model.setSelectMechaSkillId(this.data.id);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, tid, lv = 0, sr = 0 } = this.data;
    const isFighting = id === user.mecha.bm;
    const model = this.#model;
    this.grpIcon.show({ itemData: MechaConfig.getMechaBaseVo(tid) as ItemRow, isClick: false, isBottom: true, extra: { lv, star: sr } });
    this.imgSel.visible = id === model.uid;
    this.imgFight.visible = isFighting;
    this.imgRed.visible = model.singleCanStar(sr, tid) || (isFighting && (model.singleCanUp(lv, tid) || model.canLearn));
  }
}
