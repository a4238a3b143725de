import { EventMgr } from '../../boot/EventMgr.ts';
import { FightMath } from '../../battle/simulation/FightMath.ts';
import { CharacterSkill } from '../../battle/simulation/lead/CharacterSkill.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroAttrId, HeroUpgradeState } from '../../core/kinds/heroKinds.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { LevelUpClip } from '../../ui/effects/LevelUpClip.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import { growFor, HeroViewModel, nextCost } from '../window/HeroViewModel.ts';
import { AppearanceViewModel } from './AppearanceViewModel.ts';
import { AvatarConfig } from './AvatarConfig.ts';
import { arm } from './Role.ts';

const { MAX, GRADE, DEGREE } = HeroUpgradeState;
/** Heroes have ids of their own. */
const COMMANDER = 0;
const GOLD = 2;
const APPEARANCES = 20023;
const STARS = { places: 5, scale: 0.75 };
/** Larger than this his pictures blur. */
const FIGURE_SCALE = 2;
const BURST_SCALE = 1.42;
const TAP = 'tjxcx_img_ss_png';
const COST_SIZE = 20;
/** What a level unlocks is told there: so far below the middle the tip starts. */
const AT_HIS_FEET = 40;
const Colour = { enough: '#53DC74', lacking: '#F43839', value: '#F0E0C0', locked: '#FFD45F' } as const;
const Text = {
  level: 1662, one: 213, several: 214, degree: 220, amount: 250, tap: 230, attribute: 231, tapSkill: 7401, unlocked: 7402, opensAt: 195,
} as const;
const ATTRIBUTES = [undefined, HeroAttrId.Attack, HeroAttrId.Defense, HeroAttrId.Hp];

const avatar = () => user.hero.avatar!;
const isAtTop = () => avatar().lv >= HeroConfig.upgrade_max;

export interface HeroAvatarUpView extends Skins.HeroAvatarUpViewSkin {}

/** The commander: his level makes his shots stronger, his degree lets him reach more levels. */
@UIDef(['skins.HeroAvatarUpViewSkin', 'skins.HeroAvatarUpAttrRendererSkin', 'skins.HeroAvatarSkillItemRendererSkin'], 'UI_Popup_Top')
export class HeroAvatarUpView extends PopupView {
  state: number = GRADE;
  costId = GOLD;
  oneCostNum: Amount = 0;
  oneEnough = false;
  tenCostNum: Amount = 0;
  tenEnough = false;
  readonly one = 1;
  readonly ten = 10;
  readonly #model = HeroViewModel.getInst();
  readonly #stars = new HeroStarItemRenderer();
  readonly #starLayout = new HorizontalLayout({ gap: 1 });
  readonly #lines: HeroAvatarUpAttrItemRenderer[] = [];
  #skills!: ListBind<HeroAvatarSkillItemRenderer>;
  #figure: SpineAnimator | undefined;
  /** The level that showed last. */
  #shownLevel: number | undefined;
  readonly #burst = new LevelUpClip();

  protected override init(): void {
    // his head stays below the title when he leaps
    this.imgScene.mask = this.heroGrp.mask = this.rectScene;
    this.starGrp.addChild(this.#stars);
    for (const _ of ATTRIBUTES) this.#lines.push(this.attrGrp.addChild(new HeroAvatarUpAttrItemRenderer()));
    this.#skills = this.skillGrp.addComponent(ListBind).initialize({
      render: HeroAvatarSkillItemRenderer, renderSkin: 'skins.HeroAvatarSkillItemRendererSkin',
      layout: new VerticalLayout({ gap: 6 }), arrowShow: false,
    });
    this.oneBtn.label = i18n(Text.one);
    this.oneBtn.onclick = () => {
      // the next quick tap may come before the last level shows
      this.updateCost();
      return this.state === GRADE ? this.#raise(this.one) : undefined;
    };
    this.oneBtn.taps = 'step';
    this.tenBtn.onclick = () => (this.state === DEGREE
      ? this.#model.upAvatarDegree(this.costId, this.tenCostNum)
      : this.#raise(this.ten));
    takeTurns(this.oneBtn, this.tenBtn);
    this.oneBtn.addComponent(Reddot).listener = () => this.#isRed(this.oneCostNum);
    this.tenBtn.addComponent(Reddot).listener = () => this.#isRed(this.tenCostNum);
    this.btnAppearance.addComponent(Click).trigger = () => route(APPEARANCES);
    this.btnAppearance.addComponent(Reddot).listener = () => AppearanceViewModel.getInstance().appearanceRed;
    this.btnAppearance.visible = !versionDisable();
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.HEROAVATARUP_PLAY_TWEEN, this.#cheer, this);
  }

  /** At first a button of the bar opens it: a tap on another one leads there. */
  override onShadowTouchClose(event: FingerEvent): void {
    super.onShadowTouchClose(event);
    if (!services.home.hasMore) viewOf('BottomNavigateView')?.tapThrough(event);
  }

  override close(): void {
    super.close();
    EventMgr.inst.remove(GameEvent.HEROAVATARUP_PLAY_TWEEN, this.#cheer, this);
    Object.assign(this, { state: GRADE, costId: GOLD, oneCostNum: 0, oneEnough: false, tenCostNum: 0, tenEnough: false });
    this.#burst.end();
    this.#shownLevel = undefined;
  }

  override destroy(): void {
    super.destroy();
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }

  @observer protected updateAppearance(): void {
    const { skin, weaponId } = user.appearance;
    this.#figure = HeroUtils.addHeroAnimator(this.heroGrp, this.#figure, skin, FIGURE_SCALE, false);
    arm(this.#figure, weaponId);
  }

  @observer protected updateView(): void {
    const { lv, adv, name } = avatar();
    this.nameTxt.text = name;
    this.lvTxt.text = i18n(Text.level, lv);
    this.#stars.updateStar(adv, STARS.places, STARS.scale, this.#starLayout);
    this.#lines.forEach((line, index) => line.updateData(ATTRIBUTES[index]));
    this.updateCost();
    this.#skills.setListData(['', ...AvatarConfig.getSkillList()]);
    this.#tellUnlocked(lv);
  }

  #tellUnlocked(level: number) {
    const before = this.#shownLevel ?? level;
    this.#shownLevel = level;
    for (const id of AvatarConfig.getSkillList()) {
      const { skilllv, name } = TableReader.row('avatar_skill', Number(id))!;
      if (before < skilllv && skilllv <= level) ToastUtils.showTipsDownToUp(i18n(Text.unlocked, name), true, AT_HIS_FEET);
    }
  }

  @observer protected updateRed(): void {
    if (this.#model.isUnlockCommander) this.#model.setCommanderLoginRed(false);
  }

  updateCost(): void {
    const { lv, adv } = avatar();
    const cap = TableReader.row('avatar_advance', adv)?.level ?? 0;
    const next = TableReader.row('avatar_advance', adv + 1);
    this.state = isAtTop() || (lv >= cap && !next) ? MAX : lv < cap ? GRADE : DEGREE;
    const isGrade = this.state === GRADE;
    this.maxTxt.visible = this.state === MAX;
    this.tenBtn.visible = this.tenCost.visible = this.state !== MAX;
    this.oneBtn.visible = this.oneCost.visible = isGrade;
    for (const part of [this.tenBtn, this.tenCost]) part.horizontalCenter = isGrade ? 212 : 0;
    if (isGrade) {
      this.costId = GOLD;
      const next = (levels: number) => nextCost(COMMANDER, levels, (count) => ({ k: GOLD, v: Number(this.#model.getCostByLv(cap, lv, count)) })).v;
      this.oneCostNum = next(this.one);
      this.tenCostNum = next(this.ten);
      this.oneEnough = this.#showCost(this.oneCost, this.oneCostNum);
      this.tenBtn.label = i18n(Text.several, Math.min(this.ten, cap - lv));
    } else if (this.state === DEGREE) {
      const { k, v } = GameUtils.toPairList(next!.spend)[0];
      this.costId = k;
      this.tenCostNum = v;
      this.tenBtn.label = i18n(Text.degree);
    } else {
      return;
    }
    this.tenEnough = this.#showCost(this.tenCost, this.tenCostNum);
    // grey, but a tap leads to what is missing; who has manuals for it is invited to use them
    UIUtils.setGrayFilter(this.oneBtn, !ItemUtils.isInReach(this.costId, this.oneCostNum));
    UIUtils.setGrayFilter(this.tenBtn, isGrade && !ItemUtils.isInReach(this.costId, this.tenCostNum));
    // the costs are plain fields, which the dots can't follow
    for (const button of [this.oneBtn, this.tenBtn]) button.getComponent(Reddot)?.redUpdate();
  }

  #showCost(widget: CostLabItemRenderer, cost: Amount): boolean {
    const isEnough = ItemUtils.isEnough(this.costId, cost);
    const held = BigNumUtils.format(user.bag.getCount(this.costId));
    widget.icon = ItemConfig.getData(this.costId)?.icon ?? '';
    widget.setContent(i18n(Text.amount, isEnough ? Colour.enough : Colour.lacking, held, BigNumUtils.format(cost)), COST_SIZE);
    return isEnough;
  }

  #raise(levels: number) {
    const costOf = (count: number) => {
      const { lv, adv } = avatar();
      const isGrade = this.state === GRADE;
      const cap = TableReader.row('avatar_advance', adv)?.level ?? 0;
      return { k: this.costId, v: Number(isGrade ? this.#model.getCostByLv(cap, lv, count) : this.tenCostNum) };
    };
    return growFor(COMMANDER, levels, costOf, () => user.hero.upAvatarGradeCount(levels));
  }

  #isRed(cost: Amount) {
    void avatar().lv;
    return this.state !== MAX && !this.#model.isUnlockCommander && ItemUtils.isEnough(this.costId, cost);
  }

  #cheer() {
    const figure = this.#figure;
    figure?.clear();
    figure?.play('vict');
    figure?.after(() => {
      figure.clear();
      figure.play('idle', true);
    });
    this.#burst.play(this.effectGrp, BURST_SCALE);
  }
}

interface HeroAvatarUpAttrItemRenderer extends Skins.HeroAvatarUpAttrRendererSkin {}

/** What one of the commander's values is, and what the next level makes of it. */
class HeroAvatarUpAttrItemRenderer extends Component {
  constructor() {
    super();
    this.skinName = 'skins.HeroAvatarUpAttrRendererSkin';
  }

  /** Without an attribute: the damage of a tap. */
  updateData(id?: number): void {
    const { lv, attrs, nextAttrs } = avatar();
    const isLast = isAtTop();
    if (id === undefined) {
      const [now, next] = [FightMath.characterAttack(), FightMath.characterAttack(isLast ? undefined : lv + 1)];
      this.curTxt.textFlow = tr2(i18n(Text.tap, BigNumUtils.formatBeside(now, next)));
      this.nextTxt.text = BigNumUtils.formatBeside(next, now);
    } else {
      const [now, next] = [attrs[id], (isLast ? attrs : nextAttrs)[id]];
      this.curTxt.textFlow = tr2(i18n(Text.attribute) + HeroUtils.getAttrStr(id, now, Colour.value, next));
      this.nextTxt.text = HeroUtils.getAttrValue(id, next, now);
    }
  }
}

interface HeroAvatarSkillItemRenderer extends Skins.HeroAvatarSkillItemRendererSkin {}

/** A skill of the commander; the first line tells of his shots. */
class HeroAvatarSkillItemRenderer extends ListRow<string | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    const row = this.data ? TableReader.row('avatar_skill', Number(this.data)) : undefined;
    this.imgBg.visible = row !== undefined;
    this.imgIcon.source = row?.icon ?? TAP;
    const isLocked = row !== undefined && avatar().lv < row.skilllv;
    UIUtils.setGrayFilter(this.imgIcon, isLocked);
    if (row) {
      const desc = row.desc.replace('{0}', BigNumUtils.format(CharacterSkill.getInst().getSkillAddValue(row as never)));
      this.descTxt.textFlow = tr2(isLocked ? `<font color='${Colour.locked}'>${i18n(Text.opensAt, row.skilllv)}</font>\n${desc}` : desc);
      return;
    }
    const { click = 0, clickparm = 0 } = TableReader.row('avatar_level', avatar().lv) ?? {};
    const share = clickparm ? `+${Math.round(clickparm * 100)}%` : '';
    this.descTxt.text = i18n(Text.tapSkill, BigNumUtils.format(click) + share);
  }
}
