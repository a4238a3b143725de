import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroAttrId } from '../../core/kinds/heroKinds.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { markup } from '../../engine/text/markup.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { MechaConfig } from './MechaConfig.ts';
import './MechaHeader.ts';
import { MechaLvUpOpt } from './mechaKinds.ts';
import { MechaGrowthPage } from './MechaGrowthPage.ts';
import { MechaUtils } from './MechaUtils.ts';

const Text = { one: 28, all: 2006, held: 250, sum: 2028 } as const;
const Colour = { enough: '#E4E4E4', lacking: '#F33737' } as const;
const { BaseAttack, BaseDefense, BaseHp, Attack, Defense, Hp } = HeroAttrId;
const LINES = [[BaseAttack, Attack], [BaseDefense, Defense], [BaseHp, Hp]] as const;

export interface MechaUpView extends Skins.MechaUpViewSkin {}

/** Levels of a mecha, and what they bring. */
@UIDef(['skins.MechaUpViewSkin', 'skins.MechaHeaderSkin'])
export class MechaUpView extends MechaGrowthPage {
  override onCreateView(): void {
    const { MECHA_OPT1, MECHA_OPT2 } = MechaLvUpOpt;
    for (const [button, text, option] of [[this.btnOne, Text.one, MECHA_OPT1], [this.btnAll, Text.all, MECHA_OPT2]] as const) {
      button.label = i18n(text);
      button.onclick = () => {
        const mecha = this.mecha;
        return mecha && this.model.mechaLvUp(mecha.id, option, mecha.lv ?? 0, mecha.tid);
      };
      if (option === MECHA_OPT1) button.taps = 'step';
      button.addComponent(Reddot).listener = () => {
        const mecha = this.mecha;
        return mecha !== undefined && mecha.id === user.mecha.bm && this.model.singleCanUp(mecha.lv ?? 0, mecha.tid);
      };
    }
    takeTurns(this.btnOne, this.btnAll);
    super.onCreateView();
  }

  @observer protected drawAttributes(): void {
    const mecha = this.mecha;
    if (!mecha) return;
    const level = mecha.lv ?? 0;
    const next = Math.min(level + 1, MechaConfig.upgrade_max);
    const now = [this.atkTxt, this.defTxt, this.hpTxt];
    const later = [this.nextAtkTxt, this.nextDefTxt, this.nextHpTxt];
    LINES.forEach(([base, shown], line) => {
      now[line].textFlow = HeroUtils.getAttrTextFlow(shown, MechaUtils.getAttrLevelValue(mecha, base, level));
      later[line].textFlow = HeroUtils.getAttrTextFlow(shown, MechaUtils.getAttrLevelValue(mecha, base, next));
    });
  }

  @observer protected drawCost(): void {
    const mecha = this.mecha;
    if (!mecha) return;
    const level = mecha.lv ?? 0;
    const isTop = level >= MechaConfig.upgrade_max;
    this.grpUp.visible = !isTop;
    for (const part of [this.grpNext, this.imgArrow]) part.visible = part.inLayout = !isTop;
    this.grpMax.visible = isTop;
    if (isTop) return;
    const [{ k, v }] = MechaUtils.getMechaUpNeed(level + 1, mecha.tid);
    this.grpIcon.show({ itemData: ItemConfig.getData(k), isBottom: false });
    const isEnough = ItemUtils.isEnough(k, v);
    for (const button of [this.btnOne, this.btnAll]) button.isOff = !isEnough;
    const colour = isEnough ? Colour.enough : Colour.lacking;
    const held = user.bag.getCount(k);
    this.labCost.textFlow = markup.parse(i18n(Text.held, colour, BigNumUtils.format(held), BigNumUtils.format(v)));
    const { levels, cost } = MechaUtils.getMechaAllUp(level, mecha.tid, held);
    this.labAll.textFlow = tr1(Text.sum, levels, BigNumUtils.format(cost), ItemConfig.getData(k)?.name);
  }
}
