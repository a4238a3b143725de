import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { openView } from '../../../core/views.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { TileLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { Label } from '../../../engine/text/Label.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import type { Button } from '../../../framework/widgets/Button.ts';
import type { CostLabItemRenderer } from '../../../framework/widgets/CostLabItemRenderer.ts';
import { HeroConfig } from '../../../heroes/HeroConfig.ts';
import type { HeroVo } from '../../../heroes/HeroVo.ts';
import { HeroAttrItemRenderer } from '../../../ui/hero/HeroAttrItemRenderer.ts';
import '../../../ui/hero/HeroFigure.ts';
import { ItemIconView } from '../../../ui/icons/ItemIconView.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidConst } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel, type LabelRecord } from '../ForbidAreaViewModel.ts';
import { heroIcon } from './heroIcon.ts';

const Text = {
  about: 2762, awaken: 203, advance: 204, empty: 315, power: 301, awakened: 2763, next: 2764, advanced: 2765, noGain: 277, nobody: 2766, lacking: 2758,
} as const;
const SLOT_SCALE = 0.75;
const ICON_SCALE = 0.8;
const NO_GAIN: LabelRecord = { size: 20, textColor: 0xc3b9a5, stroke: 1, strokeColor: 0 };

export interface ForbidBattleView extends Skins.ForbidLineMatchSkin {}

/** The fighters, and how the chosen one grows: awakening and advance count in the area alone. */
@UIDef(['skins.ForbidLineMatchSkin', 'skins.ForbidBattelChangeHeroItemSkin', 'skins.HeroAttrItemRendererSkin'])
export class ForbidBattleView extends Fragment {
  readonly #model = ForbidAreaViewModel.getInst();
  readonly #icon = new ItemIconView();
  #slots: ForbidBattelChangeHeroItem[] = [];
  #attributes!: ListBind<HeroAttrItemRenderer>;

  override onCreateView(): void {
    showsChosen(this, () => this.#model.changeBattHeroPos);
    this.labDes.text = i18n(Text.about);
    this.grpHero.addChild(this.#icon);
    this.#attributes = this.grpAtt.addComponent(ListBind).initialize({
      render: HeroAttrItemRenderer, renderSkin: 'skins.HeroAttrItemRendererSkin', layout: new TileLayout({ columns: 2 }), tileDist: 1, arrowShow: true,
    });
    for (const position of ForbidConst.battlePos) this.#addSlot(position);
    this.btnAwk.label = i18n(Text.awaken);
    this.btnAwk.onclick = () => this.#grow(({ awk }) => this.#model.getNextAwkConfData(awk), (id) => user.forbidArea.reqAwkHero(id));
    this.btnAdv.label = i18n(Text.advance);
    this.btnAdv.onclick = () => this.#grow(({ adv }) => this.#model.getNextAdvConfData(adv), (id) => user.forbidArea.reqAdvHero(id));
    this.btnAwk.taps = this.btnAdv.taps = 'step';
    this.btnDeta.addComponent(Click).trigger = () => this.#withHero((hero) => openView('HeroInfoPopView', [hero.id, hero, undefined, true]));
    this.btnReplace.addComponent(Click).trigger = () => this.#withHero(() => {
      this.#model.setResChangeHeroPos(this.#model.changeBattHeroPos);
      return openView('ForbidChangeBattleView');
    });
    // who comes back from another page goes on with the same hero
    if (!this.#hero()) this.#model.setChangeBattHeroPos(ForbidConst.battlePos.find((position) => user.forbidArea.getHeroDataByPos(position)));
    super.onCreateView();
  }

  override close(): void {
    this.#model.setCurSelBattHeroData(undefined);
  }

  @observer protected drawSlots(): void {
    const { battlePos, heroBattlePosDatas, wakObs, advObs } = user.forbidArea;
    void [battlePos, heroBattlePosDatas, wakObs, advObs];
    const chosen = this.#model.changeBattHeroPos;
    for (const slot of this.#slots) {
      slot.data = user.forbidArea.getHeroDataByPos(slot.position);
      slot.imgSel.visible = slot.position === chosen;
    }
    if (!chosen) return;
    this.#model.setClickBattlePosDatas(chosen);
    this.#model.setCurSelBattHeroData(user.forbidArea.getHeroDataByPos(chosen));
  }

  @observer protected drawHero(): void {
    const hero = this.#hero();
    if (!hero) return;
    const { id, lv, awk, adv, quality, skin } = hero;
    this.figure.show(skin);
    this.#icon.data = heroIcon(hero, { break: awk, adv }, ICON_SCALE);
    ColorUtils.setTextColorByQuality(this.labName, HeroConfig.getHeroBaseConfig(id).name, quality);
    this.labLv.text = `lv：${lv}`;
    this.labPower.textFlow = tr1(Text.power, BigNumUtils.format(Math.floor(hero.selfForbidPower)));
    this.#attributes.setListData(this.#model.getForbidBattHeroAttrs()).startAt(0, id);
  }

  @observer protected drawAwakening(): void {
    const { awk } = this.#hero() ?? {};
    if (awk === undefined) return;
    const isMax = this.#model.JustIsMaxAwkLv(awk);
    const next = this.#model.getNextAwkConfData(awk);
    this.labAwk.textFlow = tr1(Text.awakened, awk);
    this.labAwkUpDes.visible = !isMax;
    this.labAwkUpDes.text = i18n(Text.next, next?.level);
    showGains(this.grpAwk, this.#model.getNextAwkAttUp(awk));
    this.#showStep(isMax, next?.cost, this.costAwk, this.btnAwk);
    this.imgAwkMax.visible = isMax;
  }

  @observer protected drawAdvance(): void {
    const { adv } = this.#hero() ?? {};
    if (adv === undefined) return;
    const isMax = this.#model.JustIsMaxAdvLv(adv);
    this.labAdv.textFlow = tr1(Text.advanced, adv);
    showGains(this.grpAdv, this.#model.getNextAdvAttUp(adv));
    this.#showStep(isMax, this.#model.getNextAdvConfData(adv)?.cost, this.costAdv, this.btnAdv);
    this.imgAdvMax.visible = isMax;
  }

  /** Whoever stands at the chosen place by now. */
  #hero(): HeroVo | undefined {
    const { battlePos, heroBattlePosDatas } = user.forbidArea;
    void [battlePos, heroBattlePosDatas];
    const { changeBattHeroPos: position } = this.#model;
    return position ? user.forbidArea.getHeroDataByPos(position) : undefined;
  }

  #addSlot(position: number) {
    const slot = new ForbidBattelChangeHeroItem(position);
    this.grpHeroChange.addChild(Object.assign(slot, ForbidConst.heroItemPos2[position], { scaleX: SLOT_SCALE, scaleY: SLOT_SCALE }));
    slot.addComponent(Click).trigger = () => slot.data && this.#model.setChangeBattHeroPos(position);
    this.#slots.push(slot);
  }

  #showStep(isMax: boolean, cost: string | undefined, line: CostLabItemRenderer, button: Button) {
    line.visible = button.visible = !isMax;
    if (!isMax && cost) this.#model.setCostInfo(keyValues.toPair(cost), line);
  }

  #withHero(action: (hero: HeroVo) => unknown) {
    const hero = this.#hero();
    if (hero) return action(hero);
    ToastUtils.showTipsDownToUp(i18n(Text.nobody));
  }

  #grow(nextOf: (hero: HeroVo) => { cost: string } | undefined, ask: (id: number) => Promise<void>) {
    return this.#withHero((hero) => {
      const next = nextOf(hero);
      if (!next) return undefined;
      const { k, v } = keyValues.toPair(next.cost);
      if (ItemUtils.isEnough(k, v)) return ask(hero.id);
      ToastUtils.showTipsDownToUp(i18n(Text.lacking, ItemConfig.getData(k)?.name));
      CommonUtils.computedGoods(k, v);
    });
  }
}

function showGains(group: Group, lines: readonly object[]) {
  group.removeChildren();
  for (const line of lines.length ? lines : [{ ...NO_GAIN, text: i18n(Text.noGain) }]) group.addChild(Object.assign(new Label(), line));
}

interface ForbidBattelChangeHeroItem extends Skins.ForbidBattelChangeHeroItemSkin {}

/** A place of the formation. Its dot tells that who stands there can grow, until he is looked at. */
class ForbidBattelChangeHeroItem extends ListRow<HeroVo | undefined> {
  readonly #icon = new ItemIconView();

  constructor(readonly position: number) {
    super();
    this.skinName = 'skins.ForbidBattelChangeHeroItemSkin';
    this.labNone.text = i18n(Text.empty);
    this.grpIcon.addChild(this.#icon);
    this.addComponent(Reddot).listener = () => ForbidAreaViewModel.getInst().judeHeroCanUpAwkAndAdv(position);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data: hero } = this;
    this.imgNoneBg.visible = this.labNone.visible = !hero;
    this.grpIcon.visible = Boolean(hero);
    // a name would touch the place below; the chosen hero's stands beside his values
    if (hero) this.#icon.data = { ...heroIcon(hero, { lv: hero.lv, break: hero.awk, adv: hero.adv }), isBottom: false };
  }
}
