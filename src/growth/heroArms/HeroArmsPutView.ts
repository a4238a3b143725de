import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observable } from 'mobx';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { showAttrs } from './attributes.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { HeroArmsViewModel, type OwnedArm, Position } from './HeroArmsViewModel.ts';

interface HeroArmsPutData extends OwnedArm {
  pos: number;
}

const Text = { wear: 894, noSpare: 24803, noWorn: 24804 } as const;
const WORN = 1;
const STRIP = 616;

/** What has grown most stands first. */
const KEYS: readonly ((arm: OwnedArm) => number)[] = [
  ({ data }) => -(data.lv ?? 0), ({ data }) => -(data.step ?? 0), ({ data }) => -HeroArmsConfig.heroArmsVo(data.tid)!.quality,
  ({ data }) => -data.tid, ({ uid }) => uid,
];
const byGrowth = (a: OwnedArm, b: OwnedArm) => KEYS.reduce((order, key) => order || key(a) - key(b), 0);

export interface HeroArmsPutView extends Skins.HeroArmsPutViewSkin {}

/** Chooses the arm that the shown hero wears in a position. */
@UIDef(['skins.HeroArmsPutViewSkin', 'skins.HeroArmsPutItemSkin'], 'UI_Popup_Top')
export class HeroArmsPutView extends PopupView {
  @observable accessor pos: number = Position.assault;
  readonly #model = HeroArmsViewModel.getInst();
  #list!: ListBind<HeroArmsPutItem>;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: HeroArmsPutItem, renderSkin: 'skins.HeroArmsPutItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    });
  }

  override open({ pos }: { pos: number }): void {
    super.open();
    this.pos = pos;
    openTabs(this, this.tabView, this.#model.btnTabPutDatas, STRIP);
    this.changeView();
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.dispose();
  }

  /** Who wears the others is told for information. */
  @observer protected changeView(): void {
    const isWorn = this.tabView.currentIndex === WORN;
    const arms = this.#model.curHasHeroArms
      .filter(({ data }) => HeroArmsConfig.heroArmsVo(data.tid)!.pos === this.pos && Boolean(data.hid) === isWorn)
      .toSorted(byGrowth);
    this.#list.setListData(arms.map((arm): HeroArmsPutData => ({ ...arm, pos: this.pos }))).startAt(0, isWorn);
    if (arms.length) this.hint.hide();
    else this.hint.show(i18n(isWorn ? Text.noWorn : Text.noSpare));
  }
}

interface HeroArmsPutItem extends Skins.HeroArmsPutItemSkin {}

/** One of the player's arms, with its button or its wearer. */
class HeroArmsPutItem extends ListRow<HeroArmsPutData | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const model = HeroArmsViewModel.getInst();
    this.btn.label = i18n(Text.wear);
    this.btn.onclick = () => this.data && model.heroArmsPutOn(this.data.uid, model.hid, this.data.pos);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { uid, data: { tid, lv = 0, step = 0, hid } } = this.data;
    const row = HeroArmsConfig.heroArmsVo(tid)!;
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.btn.visible = !hid;
    this.hasWearImg.visible = Boolean(hid);
    this.heroTxt.text = hid ? ItemConfig.getData(hid)?.name ?? '' : '';
    this.icon.updatData({ itemData: row as ItemRow, from: GameEvent.FROM_BAG, extra: { lv, break: step, uid } });
    const total = HeroArmsViewModel.getInst().getAttrTotal(tid, lv, step);
    showAttrs([this.attrTxt1, this.attrTxt2, this.attrTxt3, this.attrTxt4], total, TextColor._YELLOW_LIGHT);
  }
}
