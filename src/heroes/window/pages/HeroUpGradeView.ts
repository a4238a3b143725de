import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { GameUtils } from '../../../core/GameUtils.ts';
import { i18n, tr1 } from '../../../core/i18n.ts';
import { HeroAttrId } from '../../../core/kinds/heroKinds.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { observer } from '../../../engine/state.ts';
import type { Label } from '../../../engine/text/Label.ts';
import { Click, takeTurns } from '../../../framework/behaviors/Click.ts';
import type { Button } from '../../../framework/widgets/Button.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { RollingNumber } from '../../../ui/effects/RollingNumber.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { tellPrice } from '../../../ui/items/showCost.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import { HeroViewModel, levelCost, nextCost } from '../HeroViewModel.ts';

const { Attack, BaseAttack, Defense, BaseDefense, Hp, BaseHp } = HeroAttrId;
const GOLD = 2;
const OPENING_MS = 200;
const Text = { one: 213, several: 214, coloured: 243, details: 275, next: 280 } as const;

export interface HeroUpGradeView extends Skins.HeroUpGradeSkin {}

/** Levels for coins. */
@UIDef('skins.HeroUpGradeSkin')
export class HeroUpGradeView extends Fragment {
  readonly #model = HeroViewModel.getInst();
  readonly #attack = new RollingNumber();
  readonly #defense = new RollingNumber();
  readonly #hp = new RollingNumber();

  override onCreateView(): void {
    super.onCreateView();
    this.btnUp.taps = 'step';
    for (const [button, levels] of [[this.btnUp, 1], [this.btnUpTen, 10], [this.btnUpHundred, 100]] as const) {
      button.label = levels === 1 ? i18n(Text.one) : i18n(Text.several, levels);
      button.onclick = () => this.#model.upGrade(levels);
    }
    takeTurns(this.btnUp, this.btnUpTen, this.btnUpHundred);
    this.labCheck.textFlow = tr1(Text.details);
    for (const area of [this.grpCheck, this.grpInfo]) area.addComponent(Click).trigger = () => this.#model.onLookAttr();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.SHOW_OPEN_TWEEN, this.#appear, this);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.SHOW_OPEN_TWEEN, this.#appear, this);
    this.#settle();
  }

  @observer protected drawValues(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    const { id, lv, star, adv, isMaxLv } = hero;
    this.labLv.text = lv;
    this.grpMax.visible = isMaxLv;
    this.grpNext.visible = this.grpNext.inLayout = this.grpUp.visible = !isMaxLv;
    const next = isMaxLv ? {} : GameUtils.kv2map(HeroUtils.getHeroLvAddAttr(id, lv + 1, star));
    const rows = [
      [Attack, BaseAttack, this.imgAttackLv, this.#attack, this.labAttack, this.labNextAttack],
      [Defense, BaseDefense, this.imgDefenseLv, this.#defense, this.labDefense, this.labNextDefense],
      [Hp, BaseHp, this.imgHpLv, this.#hp, this.labHp, this.labNextHp],
    ] as const;
    for (const [total, base, grade, rolling, label, more] of rows) {
      grade.source = HeroConfig.getAttSectionSouece(id, adv, base);
      const [value, nextValue] = [hero.getAttrValue(total), hero.getAttrValue(total, next)];
      const beside = isMaxLv ? undefined : nextValue;
      rolling.show(value, (part) => (label.textFlow = HeroUtils.getAttrTextFlow(total, part, undefined, beside)), id);
      more.text = i18n(Text.next, BigNumUtils.formatBeside(nextValue, value));
    }
  }

  @observer protected drawCosts(): void {
    const hero = this.#model.curHeroData;
    if (!hero || hero.isMaxLv) return;
    const showCost = (label: Label, button: Button, levels: number) => {
      const { v: coins } = nextCost(hero.id, levels, levelCost(hero));
      // who has manuals for it is invited to use them
      button.isOff = !ItemUtils.isInReach(GOLD, coins);
      const colour = ItemUtils.isEnough(GOLD, coins) ? TextColor.WHITE : TextColor.RED;
      label.textFlow = tr1(Text.coloured, ColorUtils.hex2htm(colour), BigNumUtils.format(coins));
    };
    showCost(this.labUpCost, this.btnUp, 1);
    showCost(this.labUpTenCost, this.btnUpTen, 10);
    const isOpen = user.levels.passLevel >= Number(HeroConfig.getInitValue('upgradeOpen'));
    this.grpUpHundred.visible = this.grpUpHundred.inLayout = isOpen;
    if (!isOpen) return;
    showCost(this.labUpHundredCost, this.btnUpHundred, 100);
    tellPrice(this.btnUpHundred, levelCost(hero)(100).v);
  }

  #appear() {
    this.#settle();
    this.grpAll.alpha = this.grpInfo.alpha = this.grpInfo.scaleY = 0;
    tween(this.grpAll).to({ alpha: 1 }, OPENING_MS);
    tween(this.grpInfo).to({ scaleY: 1, alpha: 1 }, OPENING_MS);
  }

  #settle() {
    for (const group of [this.grpAll, this.grpInfo]) {
      stopTweens(group);
      Object.assign(group, { alpha: 1, scaleY: 1 });
    }
  }
}
