import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import type { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { iconsAt, showIcons } from './barrierIcons.ts';
import { BraveLevelIconItem } from './BraveLevelIconItem.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsConst } from './BraveTrialsConst.ts';
import { BraveTrialsFight, GROUND } from './BraveTrialsFight.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { BraveTrialsViewModel } from './BraveTrialsViewModel.ts';
import { showIncome } from './income.ts';

const Text = {
  claim: 12, barrier: 160, overview: 2133, notBegun: 2546, top: 2547, allPassed: 2548, fatigue: 2553, attack: 2554, hp: 2555, hurt: 2556,
  fatigueTip: 2557, timeLeft: 2559, passed: 2560, challenge: 2561, income: 2576, noIncome: 2655, rewardTip: 2656, nothing: 2657,
} as const;
const SHOP = 20008;
const SHOP_SYSTEM = 9001;
const A_PAGE = BraveTrialsConst.lvIconItemArr.length;
const CLOCK = 1;
const HOUR = 3600;
const SIZE = 20;
/** At this scale a name of six letters stays on one line, and five awards have room before the button. */
const AWARDS = { scale: 0.85, gap: 5, width: 110, height: 140 };
/**
 * The fight's ground; the commander paces in the middle of its width. With each pixel of a tall phone the fighters grow and
 * stand higher, as long as there is room at the sides for those who fall; the chest goes up before their heads.
 */
const FIGHT = { width: 660, middle: 327, ground: 504, rise: 0.15, scale: 1.32, growth: 0.00065, from: 1280 };
const CHEST = { y: 275, rise: 360 };
const PULSE = { scale: 1.1, ms: 200 };

export interface BraveStageView extends Skins.BraveTrialsStageSkin {}

/** The road: where the player stands on it, what it brings, and the next fight. */
@UIDef('skins.BraveTrialsStageSkin')
export class BraveStageView extends Fragment {
  readonly #model = BraveTrialsModel.getInstance();
  readonly #viewModel = BraveTrialsViewModel.getInstance();
  readonly #fight = BraveTrialsFight.getInstance();
  readonly #levels: BraveLevelIconItem[] = [];
  #awards!: CommIconContainer;

  override onCreateView(): void {
    this.btnReceive.label = i18n(Text.claim);
    this.labRw.textFlow = tr1(Text.overview);
    this.labFgTips.text = i18n(Text.fatigueTip);
    this.btnShop.visible = user.rechargeAvaiable;
    this.grpAnim.mask = this.rectMask;
    this.addComponent(WindowFit).fit = () => this.#fitFight();
    this.#awards = iconsAt(this.grpAward, 0, 0, AWARDS.scale);
    for (const [x, y] of BraveTrialsConst.lvIconItemArr) {
      this.#levels.push(this.grpLevels.addChild(Object.assign(new BraveLevelIconItem(), { x, y })));
    }
    this.btnFgExplain.addComponent(Click).trigger = () => openView('BraveTrialsFatigueView');
    this.labRw.addComponent(Click).trigger = () => openView('BraveRewardOverviewView');
    this.btnShop.addComponent(Click).trigger = () => route(SHOP, { sysId: SHOP_SYSTEM });
    this.btnNextLv.addComponent(Click).trigger = () => this.#viewModel.fightNextLookArray();
    for (const button of [this.btnProfit, this.btnReceive]) {
      button.addComponent(Click).trigger = () => openView('BraveTrialsProfitPopView');
    }
    this.btnReceive.addComponent(Reddot).listener = () => this.#model.data.isFreeCount;
    super.onCreateView();
  }

  override open(): void {
    super.open();
    this.grpAnim.removeChildren();
    this.#fight.start(this.grpAnim, this.#viewModel.enemies);
    // the hall has met them already; other ways lead here too
    if (!this.#viewModel.heroShowArr) void this.#meetEnemies();
    App.TimerMgr.doFrame(1, 0, this.#fight.update, this.#fight);
    EventMgr.inst.on(GameEvent.BRAVETRAIN, this.#pulse, this);
  }

  #fitFight() {
    const { width, middle, ground, rise, scale, growth, from } = FIGHT;
    const { grpAnim, grpProfit } = this;
    const more = Math.max(0, App.StageUtils.getHeight() - App.StageUtils.above - from);
    const size = scale + more * growth;
    const y = ground - more * rise - (grpAnim.height - GROUND) * size;
    Object.assign(grpAnim, { width, scaleX: size, scaleY: size, x: middle - (width / 2) * size, y });
    grpProfit.y = CHEST.y - more * rise - (size - scale) * CHEST.rise;
    this.#fight.chest = { x: (grpProfit.x - grpAnim.x) / size, y: (grpProfit.y - grpAnim.y) / size };
  }

  async #meetEnemies() {
    await this.#viewModel.meetEnemies();
    this.#fight.enemyIdList = this.#viewModel.enemies;
  }

  override close(): void {
    super.close();
    App.TimerMgr.remove(this.#fight.update, this.#fight);
    this.#fight.clear();
    stopTweens(this.grpProfit);
    EventMgr.inst.remove(GameEvent.BRAVETRAIN, this.#pulse, this);
  }

  override onDestroyView(): void {
    this.#awards.clear();
    super.onDestroyView();
  }

  @observer protected updateFatigue(): void {
    const { f } = this.#model.data;
    const { a, h, b } = this.#viewModel.getFatiguePercentage(f);
    this.labFatigue.textFlow = tr1(Text.fatigue, f);
    this.labAtt.textFlow = tr1(Text.attack, a);
    this.labHp.textFlow = tr1(Text.hp, h);
    this.labHurt.textFlow = tr1(Text.hurt, b);
  }

  @observer protected updateLevel(): void {
    const { o } = this.#model.data;
    const barrier = BraveTrialsConfig.getBarrierLevelData(o);
    const nextId = barrier?.nextid || 1;
    const isTop = BraveTrialsConfig.isTop(o);
    this.grpProfit.visible = this.btnReceive.visible = o > 0;
    this.labLv.text = o ? i18n(Text.barrier, o) : i18n(Text.notBegun);
    this.labNextLv.text = isTop ? i18n(Text.top) : i18n(Text.barrier, nextId);
    this.labCurrLv.text = i18n(Text.passed, o);
    this.labCurrExp.text = i18n(Text.income) + (o ? '' : i18n(Text.noIncome));
    this.labNextExp.text = isTop ? '' : i18n(Text.income);
    this.btnNextLv.label = i18n(isTop ? Text.allPassed : Text.challenge);
    UIUtils.setGrayFilter(this.btnNextLv, isTop);
    const first = Math.max(0, Math.ceil(o / A_PAGE) - 1) * A_PAGE + 1;
    for (const [place, level] of this.#levels.entries()) level.updateLevel(first + place);
    const next = BraveTrialsConfig.getBarrierLevelData(nextId);
    showCosts(this.grpCurrCost, barrier?.baserewards);
    showCosts(this.grpNextCost, next?.baserewards);
    // most barriers pay as much as the one before
    this.imgMore.visible = next !== undefined && next.baserewards !== barrier?.baserewards;
  }

  @observer protected updateOnHookTime(): void {
    const { t, mt } = this.#model.data;
    const hours = new Decimal(mt).minus(t).div(HOUR).decimalPlaces(1, Decimal.ROUND_HALF_UP).toString();
    this.labTips.textFlow = tr1(Text.timeLeft, hours);
    this.labTime.text = DateUtils.formatByType(t * 1000, CLOCK);
    this.imgFull.visible = t === mt;
  }

  @observer protected updateProfit(): void {
    const { o, bo, isFreeCount } = this.#model.data;
    this.labRewTips.visible = !bo.length;
    this.labRewTips.text = i18n(o ? Text.nothing : Text.rewardTip);
    // it still opens the window that also sells income
    UIUtils.setGrayFilter(this.btnReceive, !bo.length && !isFreeCount);
    const icons = bo.map(({ k, v }) => ({ itemData: ItemConfig.getData(k), count: v, isBottom: true }));
    showIcons(this.#awards, icons, AWARDS.gap);
    Object.assign(this.#awards, { width: bo.length * (AWARDS.width + AWARDS.gap), height: AWARDS.height });
  }

  /** Something has come in. */
  #pulse() {
    const { grpProfit } = this;
    stopTweens(grpProfit);
    Object.assign(grpProfit, { scaleX: 1, scaleY: 1 });
    const { scale, ms } = PULSE;
    tween(grpProfit).to({ scaleX: scale, scaleY: scale }, ms, ease.bounceInOut).to({ scaleX: 1, scaleY: 1 }, ms, ease.bounceInOut);
  }
}

function showCosts(group: Group, pairs = '') {
  group.removeChildren();
  for (const pair of pairs.split(';').filter(Boolean)) showIncome(group.addChild(new CostLabItemRenderer()), pair, SIZE);
}
