import { i18n } from '../../../core/i18n.ts';
import { HeroConst } from '../../../core/kinds/HeroConst.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import type { Label } from '../../../engine/text/Label.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroConfig } from '../../../heroes/HeroConfig.ts';
import { HeroUtils } from '../../../heroes/HeroUtils.ts';
import type { HeroVo } from '../../../heroes/HeroVo.ts';
import { stagesReached } from '../../../heroes/stagesReached.ts';
import '../../../ui/hero/HeroFigure.ts';
import { ItemIconView } from '../../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidInheritRole } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { heroIcon } from './heroIcon.ts';

const { PASSIVE, DRIVE } = ForbidInheritRole;
const Text = { about: 2781, inherit: 896, advanced: 2779, awakened: 711, power: 1115, giverFirst: 2819 } as const;
const GAP = 28;

export interface ForbidInheritView extends Skins.ForbidInheritSkin {}

/** One hero passes his awakening and advance on to one who has neither. */
@UIDef(['skins.ForbidInheritSkin', 'skins.ForbidInherHeroItemSkin'])
export class ForbidInheritView extends Fragment {
  readonly #model = ForbidAreaViewModel.getInst();
  #givers!: ListBind<ForbidInherHeroItem>;
  #heirs!: ListBind<ForbidInherHeroItem>;
  /** The list shown last; none after an inheritance, until the givers are asked for again. */
  #shown: number | undefined;
  #isFirstRun = true;

  override onCreateView(): void {
    const listIn = (group: Group, pick: (hero: HeroVo) => void) => group.addComponent(ListBind).initialize({
      render: ForbidInherHeroItem, renderSkin: 'skins.ForbidInherHeroItemSkin', layout: new HorizontalLayout({ gap: GAP }), tileDist: 2, arrowShow: true,
    }, pick);
    this.#givers = listIn(this.grpPassHeroList, (hero) => this.#pickGiver(hero));
    this.#heirs = listIn(this.grpDriHeroList, (hero) => this.#pickHeir(hero));
    this.grpPass.addComponent(Click).trigger = () => this.onClickPass();
    this.grpDriv.addComponent(Click).trigger = () => this.onClickDriv();
    this.labDes.text = i18n(Text.about);
    this.btnInher.label = i18n(Text.inherit);
    this.btnInher.onclick = () => user.forbidArea.reqInher(this.#model.passHeroId, this.#model.drivHeroId);
    super.onCreateView();
  }

  override open(): void {
    this.#model.setPassHeroId(0);
    this.#model.setDrivHeroId(0);
    this.#shown = undefined;
    this.initResState();
    this.#clearSides();
    this.onClickPass();
  }

  onClickPass(): void {
    this.#showList(PASSIVE, this.#model.passiveHeroList);
  }

  onClickDriv(): void {
    if (this.#model.passHeroId) this.#showList(DRIVE, this.#model.drivHeroList);
    else ToastUtils.showTipsDownToUp(i18n(Text.giverFirst));
  }

  /** After an inheritance both lists are empty; who has inherited stays in sight. */
  @observer protected restart(): void {
    void user.forbidArea.inherObs;
    if (this.#isFirstRun) {
      this.#isFirstRun = false;
      return;
    }
    this.imgNoneHero.visible = this.btnInher.visible = this.imgPassSel.visible = this.imgDrivSel.visible = false;
    this.#clearSides();
    this.#model.setPassHeroId(0);
    this.#model.setDrivHeroId(0);
    this.#model.setInherType(undefined);
    this.#shown = undefined;
    for (const list of [this.#givers, this.#heirs]) list.setListData([]).itemList.scrollToTop();
  }

  #showList(role: number, heroes: HeroVo[]) {
    if (role === this.#shown) return;
    this.#shown = role;
    this.#model.setInherType(role);
    const isGiver = role === PASSIVE;
    this.imgNoneHero.visible = !heroes.length;
    this.imgArrow.scaleX = isGiver ? -1 : 1;
    this.imgPassSel.visible = this.grpPassHeroList.visible = isGiver;
    this.imgDrivSel.visible = this.grpDriHeroList.visible = !isGiver;
    (isGiver ? this.#givers : this.#heirs).setListData(heroes).itemList.scrollToTop();
  }

  #pickGiver(hero: HeroVo) {
    if (hero.id === this.#model.passHeroId) return;
    this.#model.setPassHeroId(hero.id);
    showHero(this.grpHero1, this.labHeroN1, hero);
    this.labAwk1.text = `+${hero.awk}`;
    this.labAdv1.text = i18n(Text.advanced, hero.adv);
    this.labPower1.text = i18n(Text.power, BigNumUtils.format(hero.selfForbidPower));
    this.#givers.setListData([...this.#givers.itemList.getListData()]);
    this.#preview();
  }

  #pickHeir(hero: HeroVo) {
    if (hero.id === this.#model.drivHeroId) return;
    this.#model.setDrivHeroId(hero.id);
    showHero(this.grpHero2, this.labHeroN2, hero);
    this.labAwk2.text = `+${hero.awk}`;
    this.labPower2.text = i18n(Text.power, BigNumUtils.format(hero.selfForbidPower));
    this.#heirs.setListData([...this.#heirs.itemList.getListData()]);
    this.#preview();
  }

  /** Who receives, with the growth of who gives. */
  #preview() {
    const giver = user.forbidArea.getHero(this.#model.passHeroId);
    const heir = user.forbidArea.getHero(this.#model.drivHeroId);
    if (!giver || !heir) {
      this.initResState();
      return;
    }
    const quality = heir.quality + stagesReached(HeroConfig.getHeroDegreeConfig(heir.id)?.condition, giver.adv);
    this.btnInher.visible = true;
    showHero(this.grpHero, this.labHeroN, heir, quality);
    this.labAwk.text = i18n(Text.awakened, giver.awk);
    this.labAdv.text = i18n(Text.advanced, giver.adv);
    this.figure.show(HeroUtils.getHeroSkin(heir.id, quality));
  }

  initResState(): void {
    this.btnInher.visible = false;
    this.grpHero.removeChildren();
    this.labHeroN.text = this.labAwk.text = this.labAdv.text = '';
    this.figure.show(undefined);
  }

  #clearSides() {
    for (const group of [this.grpHero1, this.grpHero2]) group.removeChildren();
    for (const label of [this.labHeroN1, this.labAwk1, this.labAdv1, this.labPower1, this.labHeroN2, this.labAwk2, this.labPower2]) label.text = '';
  }
}

function showHero(group: Group, label: Label, hero: HeroVo, quality = hero.quality) {
  group.removeChildren();
  const countryImg = HeroConst.countrySource[hero.getCampType];
  group.addChild(new ItemIconView()).data = heroIcon(hero, { lv: hero.lv, countryImg, quality });
  ColorUtils.setTextColorByQuality(label, HeroConfig.getHeroBaseConfig(hero.id).name, hero.quality);
}

interface ForbidInherHeroItem extends Skins.ForbidInherHeroItemSkin {}

class ForbidInherHeroItem extends ListRow<HeroVo | undefined> {
  readonly #icon = new ItemIconView();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpIcon.addChild(this.#icon);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data: hero } = this;
    if (!hero) return;
    const { curInherType, passHeroId, drivHeroId } = ForbidAreaViewModel.getInst();
    this.#icon.data = heroIcon(hero, { lv: hero.lv, break: hero.awk, adv: hero.adv });
    this.grpSel.visible = hero.id === (curInherType === PASSIVE ? passHeroId : drivHeroId);
  }
}
