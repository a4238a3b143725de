import { i18n, tr2 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroUtils } from '../HeroUtils.ts';
import { attrLines } from './IllustrateUtils.ts';
import type { Combination } from './IllustrateViewModel.ts';

const Text = {
  attributes: 704, level: 730, missing: 731, lowStars: 732, upgrade: 733, activate: 734, willBring: 736, nextLevel: 737, brings: 743,
} as const;

/** The heroes of a row are as large as their number lets them be. */
const MEMBERS = { width: 400, few: 3, fewScale: 1.3 };

export interface IllustrateCombineView extends Skins.IllustrateCombineSkin {}

/** Heroes that belong together, and what their owner has of it. */
@UIDef('skins.IllustrateCombineSkin', 'UI_Main_Top')
export class IllustrateCombineView extends UIView {
  #list!: ListBind<IllustrateCombineItemRenderer>;

  protected override init(): void {
    super.init();
    this.labAttr.textFlow = tr2(`<u>${i18n(Text.attributes)}</u>`);
    this.grpAttr.addComponent(Click).trigger = () => openView('IllustrateCombineAttrPopView');
    this.#list = this.grpList.addComponent(ListBind)
      .initialize({ render: IllustrateCombineItemRenderer, keepsOrder: true, layout: new VerticalLayout({ gap: 8 }) });
  }

  @observer protected updateCombine(): void {
    this.#list.setListData(services.illustrate.combineItemDatas).startAt(0);
  }
}

interface IllustrateCombineItemRenderer extends Skins.IllustrateCombineItemRendererSkin {}

class IllustrateCombineItemRenderer extends ListRow<Combination> {
  #heroes!: ListBind<ItemIconView>;

  constructor() {
    super();
    this.skinName = 'skins.IllustrateCombineItemRendererSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#heroes = this.grpHeros.addComponent(ListBind)
      .initialize({ render: ItemIconView, renderSkin: 'skins.ItemRendererSkin', arrowShow: false, layout: new HorizontalLayout({ gap: 10 }) });
    this.btn.addComponent(Click).trigger = () => this.#goOn();
    this.btn.addComponent(Reddot).listener = () => this.#isReady;
  }

  protected override dataChanged(): void {
    const { lv, name, heros, isActive, isCanActive, isMax } = this.data;
    this.labName.text = name + (lv ? i18n(Text.level, lv) : '');
    this.imgActive.visible = isActive;
    this.imgTitle.source = isActive ? 'tj_img_mzd1_png' : 'tj_img_mzd_png';
    this.imgBg.source = isActive ? 'zr_img_lb1_png' : 'zr_img_lb_png';
    UIUtils.setGrayFilter(this.imgBg, !isActive && !isCanActive);
    const scale = heros.length > MEMBERS.few ? 1 : MEMBERS.fewScale;
    Object.assign(this.grpHeros, { width: MEMBERS.width / scale, scaleX: scale, scaleY: scale });
    this.#heroes.setListData(heros);
    this.imgMax.visible = isMax;
    this.labLock.visible = !this.#isReady && !isMax;
    this.labLock.text = i18n(this.#lock);
    this.#drawAttributes();
    this.btn.visible = !isMax;
    this.btn.skinName = isActive ? 'skins.PButtonSkin' : 'skins.NButtonSkin';
    this.btn.label = i18n(isActive ? Text.upgrade : Text.activate);
    UIUtils.setGrayFilter(this.btn, !this.#isReady);
    this.btn.getComponent(Reddot)?.redUpdate();
  }

  get #isReady() {
    return this.data?.isCanActive || this.data?.isCanGrade;
  }

  get #lock() {
    return this.data.isActive ? Text.lowStars : Text.missing;
  }

  #drawAttributes() {
    const { id, lv, isActive } = this.data;
    const { illustrate } = services;
    const lines = attrLines(illustrate.levelOf(id, lv)!.attrs.slice(0, 1), isActive ? Text.brings : Text.willBring);
    const next = isActive ? illustrate.levelOf(id, lv + 1) : undefined;
    if (next) lines.push(i18n(Text.nextLevel, next.herostar, HeroUtils.getAttrValue(next.attrs[0].k, next.attrs[0].v)));
    this.labAttr.textFlow = tr2(lines.join('\n'));
  }

  #goOn() {
    if (this.#isReady) return services.illustrate.activeGradeCombine(this.data.id);
    ToastUtils.show(this.#lock);
    return undefined;
  }
}
