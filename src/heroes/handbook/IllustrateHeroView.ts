import { HeroCamp } from '../../core/kinds/heroKinds.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import type { HeroPage } from './IllustrateViewModel.ts';

const Text = { attributes: 701, value: 706, level: 707, fragments: 1456 } as const;
const CHOSEN = 1.15;
const DOT = { x: 80, y: -5 };

export interface IllustrateHeroView extends Skins.IllustrateHeroSkin {}

/** The pages of a camp's heroes. */
@UIDef(['skins.IllustrateHeroSkin', 'skins.IllustrateCampItemRendererSkin'], 'UI_Main_Top')
export class IllustrateHeroView extends UIView {
  #heroes!: ListBind<IllustrateHeroItemRenderer>;
  #camps!: ListBind<IllustrateCampItemRenderer>;

  protected override init(): void {
    super.init();
    services.illustrate.setTabRedDatas(HeroCamp.EMPIRE);
    this.labAttr.textFlow = tr2(`<u>${i18n(Text.attributes)}</u>`);
    this.grpAttr.addComponent(Click).trigger = () => openView('IllustrateAttrPopView');
    this.#heroes = this.grpList.addComponent(ListBind).initialize({
      render: IllustrateHeroItemRenderer, tileDist: 1, keepsOrder: true, layout: new TileLayout({ columns: 3, gapH: 12, gapV: 10, paddingTop: 6 }),
    });
    this.#camps = this.grpCamp.addComponent(ListBind)
      .initialize({ render: IllustrateCampItemRenderer, arrowShow: false, layout: new HorizontalLayout({ gap: 6, paddingTop: 10 }) });
  }

  @observer protected updateHeros(): void {
    this.#heroes.setListData(services.illustrate.heroItemDatas).startAt(0, services.illustrate.curCamp);
  }

  @observer protected updateCamp(): void {
    this.#camps.setListData(services.illustrate.campItemDatas);
  }
}

interface IllustrateCampItemRenderer extends Skins.IllustrateCampItemRendererSkin {}

class IllustrateCampItemRenderer extends ListRow<{ camp: number; img: string; isSelect: boolean; isRed: boolean }> {
  constructor() {
    super();
    this.skinName = 'skins.IllustrateCampItemRendererSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => services.illustrate.setCamp(this.data.camp);
    Object.assign(this.addComponent(Reddot), DOT, { listener: () => this.data?.isRed });
  }

  protected override dataChanged(): void {
    const { img, isSelect } = this.data;
    this.imgIcon.source = img;
    this.imgSelect.visible = isSelect;
    this.grpIcon.scaleX = this.grpIcon.scaleY = isSelect ? CHOSEN : 1;
    this.getComponent(Reddot)?.redUpdate();
  }
}

interface IllustrateHeroItemRenderer extends Skins.IllustrateHeroItemRendererSkin {}

class IllustrateHeroItemRenderer extends ListRow<HeroPage> {
  constructor() {
    super();
    this.skinName = 'skins.IllustrateHeroItemRendererSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpHero.addComponent(Click).trigger = () => services.hero.openInfoFromIllustrate(this.data.id);
    this.btn.addComponent(Click).trigger = () => this.#goOn();
    this.btn.addComponent(Reddot).listener = () => this.data && (this.data.isCanActive || this.data.isCanGrade || this.data.canCompose);
  }

  protected override dataChanged(): void {
    const { quality, img, lv, name, isHas } = this.data;
    this.imgBg.source = `tj_img_tjpz${quality}_png`;
    this.imgHero.source = img;
    this.imgCover.visible = !isHas;
    this.labLv.text = lv ? i18n(Text.level, lv) : '';
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    this.imgBtn.source = this.#button;
    // of a hero whom the player has it only leads on
    this.btn.taps = isHas ? 'exit' : 'once';
    this.#drawState();
    this.getComponent(Reddot)?.redUpdate();
    this.btn.getComponent(Reddot)?.redUpdate();
  }

  get #button() {
    const { isHas, isActive, isMax, canCompose, isCanGrade } = this.data;
    if (!isHas) return canCompose ? 'tj_btn_hc_png' : 'tj_btn_hc_off_png';
    if (isActive) return 'tj_btn_jh_png';
    if (isMax) return 'tj_btn_ymj_png';
    return isCanGrade ? 'tj_btn_sj_png' : 'tj_btn_sj_off_png';
  }

  #drawState() {
    const { id, isHas, value } = this.data;
    if (isHas) {
      this.labValue.text = i18n(Text.value, value);
      return;
    }
    const { fragment, compose } = HeroConfig.getHeroBaseConfig(id);
    const colour = ItemUtils.isEnough(fragment, compose) ? TextColor._GREEN : TextColor._RED;
    this.labValue.textFlow = tr1(Text.fragments, colour, BigNumUtils.format(user.bag.getCount(fragment)), compose);
  }

  #goOn() {
    const { id, isHas, isActive } = this.data;
    if (!isHas) return services.hero.merge(id);
    return isActive ? services.illustrate.openActivePopView(id) : services.illustrate.openGradePopView(id);
  }
}
