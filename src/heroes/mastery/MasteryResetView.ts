import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { MasteryConfig } from './MasteryConfig.ts';

const Text = { cost: 2310, ofHero: 7505, ask: 7506, refund: 7507, amount: 7508, held: 7509, heldAmount: 7510 } as const;
const SIZE = 22;
const GAIN = 0x9be27a;

export interface MasteryResetView extends Skins.MasteryResetViewSkin {}

/** Shall a slot begin anew? */
@UIDef('skins.MasteryResetViewSkin', 'UI_Popup_Top')
export class MasteryResetView extends PopupView {
  protected override init(): void {
    super.init();
    const { mastery } = services;
    this.closesBy(this.btnNo);
    this.btnOk.addComponent(Click).trigger = () => mastery.curHero && mastery.masteryReset(mastery.curHero.id, mastery.pos);
    takeTurns(this.btnOk, this.btnNo);
  }

  override open(): void {
    super.open();
    this.drawReset();
  }

  @observer protected drawReset(): void {
    const { mastery } = services;
    const hero = mastery.curHero;
    const slot = mastery.getMasteryData(mastery.pos);
    const skill = slot && MasteryConfig.getMasterySkill(slot.s);
    if (!hero || !skill) return;
    this.labAsk.textFlow = tr1(Text.ask, ColorUtils.getHtmlColorByQuality(skill.color), skill.name);
    const { rebuildcost, promoteitem } = MasteryConfig.getMasteryHero(hero.id)!;
    const { k, v } = keyValues.str2kv1(rebuildcost);
    const back = keyValues.toPairList(promoteitem)[1];
    const { name, quality } = HeroConfig.getHeroBaseConfig(hero.id);
    this.cost.setDes(i18n(Text.cost), SIZE);
    this.cost.icon = ItemConfig.getData(k)?.icon ?? '';
    this.cost.setTextFlow(tr1(Text.ofHero, v, ColorUtils.getHtmlColorByQuality(quality), name));
    this.refund.setDes(i18n(Text.refund), SIZE, GAIN);
    this.refund.icon = ItemConfig.getData(back.k)?.icon ?? '';
    this.refund.setContent(i18n(Text.amount, BigNumUtils.format(back.v * (slot.n ?? 0))), SIZE, GAIN);
    this.held.setDes(i18n(Text.held), SIZE);
    this.held.icon = ItemConfig.getData(k)?.icon ?? '';
    this.held.setContent(i18n(Text.heldAmount, BigNumUtils.format(user.bag.getCount(k))), SIZE);
  }
}
