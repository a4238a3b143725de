import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { shownAttr } from '../../core/values/getAttrStr.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { MechaConfig } from './MechaConfig.ts';
import './MechaHeader.ts';
import { MechaGrowthPage } from './MechaGrowthPage.ts';
import { MechaUtils } from './MechaUtils.ts';
import { openSupply } from './MechaViewModel.ts';

const Text = { star: 202, about: 2013, lacks: 2012 } as const;

export interface MechaStarView extends Skins.MechaStarViewSkin {}

/** Stars of a mecha, for fragments of its own kind. */
@UIDef(['skins.MechaStarViewSkin', 'skins.MechaHeaderSkin'])
export class MechaStarView extends MechaGrowthPage {
  override onCreateView(): void {
    this.labDes.text = i18n(Text.about);
    this.btnStar.label = i18n(Text.star);
    this.btnStar.onclick = () => this.#raise();
    this.btnStar.addComponent(Reddot).listener = () => {
      const mecha = this.mecha;
      return mecha !== undefined && this.model.singleCanStar(mecha.sr ?? 0, mecha.tid);
    };
    this.addbtn.addComponent(Click).trigger = () => this.mecha && openSupply(this.#cost!);
    super.onCreateView();
  }

  @observer protected drawAttributes(): void {
    const mecha = this.mecha;
    if (!mecha) return;
    const stars = mecha.sr ?? 0;
    const next = Math.min(stars + 1, this.#most);
    const lines = (at: number) => MechaUtils.getAttrStarValue(mecha, at).map(({ k, v }) => HeroUtils.getAttrTextFlow(shownAttr(k), v));
    const [now, later] = [lines(stars), lines(next)];
    [this.atkTxt, this.defTxt, this.hpTxt].forEach((label, line) => {
      label.textFlow = now[line] ?? [];
    });
    [this.nextAtkTxt, this.nextDefTxt, this.nextHpTxt].forEach((label, line) => {
      label.textFlow = later[line] ?? [];
    });
    this.nextDefGrp.visible = later.length > 1;
    this.nextHpGrp.visible = later.length > 2;
  }

  @observer protected drawCost(): void {
    const mecha = this.mecha;
    const cost = this.#cost;
    if (!mecha || !cost) return;
    const stars = mecha.sr ?? 0;
    const isTop = stars >= this.#most;
    this.maxGrp.visible = isTop;
    this.starGrp.visible = !isTop;
    for (const part of [this.starAttrGrp, this.starAttrImg]) part.visible = part.inLayout = !isTop;
    if (isTop) return;
    const { k, v: need } = cost;
    this.grpIcon.show({ itemData: ItemConfig.getData(k), isBottom: false });
    this.btnStar.isOff = !ItemUtils.isEnoughPlusBox(k, need);
    const shown = Math.min(Number(user.bag.getCount(k)), need);
    this.bar.setProgressValue(shown, need);
    this.barTxt.text = `${BigNumUtils.format(shown)}/${need}`;
    this.descLvTxt.text = `${stars}${' '.repeat(9)}${stars + 1}`;
  }

  get #most() {
    return MechaConfig.getMechaBaseVo(this.mecha!.tid)!.starmax;
  }

  get #cost() {
    const mecha = this.mecha;
    if (!mecha) return undefined;
    return { k: MechaConfig.getMechaBaseVo(mecha.tid)!.fragment, v: MechaUtils.getMechaStarNeed(mecha.sr ?? 0, mecha.tid) };
  }

  #raise() {
    const mecha = this.mecha;
    if (!mecha) return undefined;
    const cost = this.#cost!;
    if (ItemUtils.isEnough(cost.k, cost.v)) return this.model.mechaStarUp(mecha.id);
    openSupply(cost, Text.lacks);
    return undefined;
  }
}
