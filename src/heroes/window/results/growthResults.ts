import { i18n } from '../../../core/i18n.ts';
import { HeroAttrId } from '../../../core/kinds/heroKinds.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { observer } from '../../../engine/state.ts';
import type { Label } from '../../../engine/text/Label.ts';
import { showAwards } from '../../../framework/views/motion.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import type { HeroSnapshot } from '../../HeroVo.ts';
import { ResultView } from './ResultView.ts';

const Text = { break: 268, power: 269, degree: 270, star: 271 } as const;

interface Column {
  labPower: Label;
  labAttack: Label;
  labDefense: Label;
  labHp: Label;
}

function fill({ labPower, labAttack, labDefense, labHp }: Column, { power, attack, defense, hp }: HeroSnapshot) {
  const line = (id: number, value: number) => `${HeroUtils.getAttrName(id)}：${HeroUtils.getAttrValue(id, value)}`;
  labPower.text = i18n(Text.power, BigNumUtils.format(power));
  labAttack.text = line(HeroAttrId.Attack, attack);
  labDefense.text = line(HeroAttrId.Defense, defense);
  labHp.text = line(HeroAttrId.Hp, hp);
}

interface GrowthResultView extends Column {
  labBPower: Label;
  labBAttack: Label;
  labBDefense: Label;
  labBHp: Label;
  labName: Label;
  grpAnimator: Skins.HeroStarResultPopSkin['grpAnimator'];
  imgBg: Skins.HeroStarResultPopSkin['imgBg'];
  grpUpEff: Skins.HeroStarResultPopSkin['grpUpEff'];
  btnConfirm: Skins.HeroStarResultPopSkin['btnConfirm'];
}

/** The hero before and after a step. */
abstract class GrowthResultView extends ResultView {
  #hero = 0;

  protected override get parts() {
    const { labName: name, grpAnimator: figure, imgBg: background, grpUpEff: effect, btnConfirm: button } = this;
    return { name, figure, background, effect, button };
  }

  /** The server tells it a moment after the step. */
  @observer protected followPower(): void {
    const hero = this.#hero && user.hero.getHero(this.#hero);
    if (hero) this.labPower.text = i18n(Text.power, BigNumUtils.format(hero.selfPower));
  }

  /** Answers the hero as he is now. What he has reached leads his new values in. */
  protected compare(before: HeroSnapshot, reached: Label) {
    const hero = user.hero.getHero(before.id)!;
    this.#hero = hero.id;
    const { labBPower: labPower, labBAttack: labAttack, labBDefense: labDefense, labBHp: labHp } = this;
    fill({ labPower, labAttack, labDefense, labHp }, before);
    fill(this, hero.snapshot());
    this.celebrate(hero);
    showAwards([reached, this.labPower, this.labAttack, this.labDefense, this.labHp]);
    return hero;
  }
}

export interface HeroStarResultPopView extends Skins.HeroStarResultPopSkin {}

@UIDef('skins.HeroStarResultPopSkin', 'UI_Popup_Top')
export class HeroStarResultPopView extends GrowthResultView {
  override open(before: HeroSnapshot): void {
    super.open(before);
    const { id, star } = this.compare(before, this.labStar);
    this.labBStar.text = i18n(Text.star, before.star);
    this.labStar.text = i18n(Text.star, star);
    this.labTalent.text = HeroUtils.getHeroStarTalentData(id, star)?.desc ?? '';
  }
}

export interface HeroBreakResultPopView extends Skins.HeroBreakResultPopSkin {}

@UIDef('skins.HeroBreakResultPopSkin', 'UI_Popup_Top')
export class HeroBreakResultPopView extends GrowthResultView {
  override open(before: HeroSnapshot): void {
    super.open(before);
    const { id, awk } = this.compare(before, this.labBreak);
    this.labBBreak.text = i18n(Text.break, before.awk);
    this.labBreak.text = i18n(Text.break, awk);
    const talent = HeroUtils.getHeroBreakTalentData(id, awk)?.desc ?? '';
    this.labTalent.text = talent;
    this.grpTalent.visible = talent !== '';
  }
}

export interface HeroDegreeResultPopView extends Skins.HeroDegreeResultPopSkin {}

@UIDef('skins.HeroDegreeResultPopSkin', 'UI_Popup_Top')
export class HeroDegreeResultPopView extends GrowthResultView {
  override open(before: HeroSnapshot): void {
    super.open(before);
    const { id, adv } = this.compare(before, this.labDegree);
    this.labBDegree.text = i18n(Text.degree, before.adv);
    this.labDegree.text = i18n(Text.degree, adv);
    this.labTalent.text = HeroUtils.getHeroDegreeTalentData(id, adv)?.desc ?? '';
  }
}
