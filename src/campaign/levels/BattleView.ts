import { LimitActivityWidget } from '../../ui/events/LimitActivityWidget.ts';
import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { BattleTotalHpItemRenderer } from '../../battle/presentation/results/BattleTotalHpItemRenderer.ts';
import { BattleViewModel } from '../../battle/presentation/results/BattleViewModel.ts';
import { AirdropConfig } from '../../battle/simulation/airdrops/AirdropConfig.ts';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { BuriedPoint } from '../../boot/BuriedPoint.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GuildRecoordIndex } from '../../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isSteady } from '../../engine/display/taps.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT, TOUCH_TAP } from '../../engine/events.ts';
import { host } from '../../engine/host.ts';
import { observer, whenHere } from '../../engine/state.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { BagComposeComponent } from '../../inventory/bag/BagComposeComponent.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { AirdropModel } from '../airdrop/AirdropModel.ts';
import { AdManager } from '../boosters/AdManager.ts';
import { BoosterCaption } from '../boosters/BoosterCaption.ts';
import { ActivityBattleIconLayout } from './ActivityBattleIconLayout.ts';
import { IdleChest } from '../income/IdleChest.ts';
import { IdleViewModel } from './IdleViewModel.ts';
import { LeadSkillBar } from './LeadSkillBar.ts';
import { LevelBuffView } from '../morale/LevelBuffView.ts';
import { LiimitWidget } from './LiimitWidget.ts';

const System = { boosters: 6, tasks: 24, income: 34, restore: 62, gifts: 85, levelBuff: 103 } as const;
const Route = { income: 101, morale: 20002, findMorale: 20003, restore: 110, boosters: 20004 } as const;
const Text = {
  level: 160, attack: 165, life: 166, morale: 199, opensAt: 819, notice: 828, gifts: 1881, buff: 2263,
} as const;
const CLOCK = 1;
const MORALE_MARKS = 10;
/** Where the entrances stand: on a phone at the right edge, elsewhere at the left, beside gifts if there are any. */
const COLUMN = { phone: 10, alone: 10, besideGifts: 120 };
const PRESSED = 0.9;
/**
 * A buff's time stands beside the task. A hero who can be made takes that place: then beside the folded entrances,
 * below the few that don't fold, and not at all while others lie open.
 */
const BUFF = { alone: { right: 4, top: 274 }, besideSwitch: { right: 92, top: 344 }, belowEntrances: { right: 4, top: 456 } };
/** From the second level on there are tasks. */
const TASKS_FROM = 2;

/** What is tapped, what that does, and when it carries a red dot. */
type Tap = [DisplayObject, () => unknown, red?: () => boolean];

const isOpen = (system: number) => checkSystemOpenCondition(system, false);
const show = (part: DisplayObject, isShown: boolean) => {
  part.visible = part.inLayout = isShown;
};

export interface BattleView extends Skins.BattleSkin {}

/** Over the idle battle: how it stands, and everything that the player can do meanwhile. */
@UIDef([
  'skins.BattleSkin', 'skins.CharacterSkillSlotSkin', 'skins.BattleTotalHpItemRendererSkin', 'skins.LiimitWidgetSkin',
  'skins.LimitActivityWidgetSkin', 'skins.LimitActivityItemSkin',
], 'Fight')
export class BattleView extends UIView {
  readonly #model = IdleViewModel.getInst();
  readonly #battle = BattleData.getInstance();
  readonly #ads = AdManager.getInstance();
  readonly #totalHp = Object.assign(new BattleTotalHpItemRenderer(), { touchEnabled: false });
  readonly limitWidgt = new LiimitWidget();
  readonly #limitActivities = new LimitActivityWidget();
  // names by which the tutorial finds what it points at
  raid: BattleRaid | undefined;
  actIconLayout: ActivityBattleIconLayout | undefined;
  heroComposeMini: BagComposeComponent | undefined;
  #morale: UiImage[] = [];
  #skills!: LeadSkillBar;
  #chest!: IdleChest;
  #caption!: BoosterCaption;

  protected override init(): void {
    super.init();
    this.totalHpItemGrp.addChild(this.#totalHp);
    LoginUtil.recordData(GuildRecoordIndex.record20);
    LoginUtil.dataPlacement(BuriedPoint.point23);
    this.#chest = new IdleChest(this);
    this.#caption = new BoosterCaption(this.grpEff);
    this.#skills = new LeadSkillBar([this.comSkill1, this.comSkill2, this.comSkill3]);
    this.#listenToTaps();
    this.#startLook();
  }

  override open(): void {
    super.open();
    this.#eachPress((type, handler) => this.handUpGrp.on(type, handler, this));
    EventMgr.inst.on(GameEvent.SURGIFT_BATTLE_CLOSE, this.drawGiftMenu, this);
    this.on(TOUCH_TAP, this.#clearSight, this);
    this.raid = BattleRaid.addRaid(this.grpBattle);
    this.#skills.open();
    // observers start one a tick: by them alone the screen would take half a second to fill
    this.#drawAll();
  }

  #drawAll() {
    const all = [
      this.drawLevel, this.drawTotalHp, this.drawBossTime, this.drawLevelBuff, this.drawBuff, this.drawMorale,
      this.drawSkillTimes, this.drawSkillStates, this.drawChest, this.drawChestRed, this.drawBooster, this.drawTasks,
      this.drawHookGift, this.drawGiftMenu, this.placeEntrances, this.drawEntrances, this.drawLimitGift,
      this.drawLimitActivities,
    ];
    for (const draw of all) void whenHere(() => draw.call(this));
  }

  override holds() {
    return this.#skills?.isAsked ? 'shot' as const : undefined;
  }

  /** What lies over the battlefield hands on taps that were meant for a skill. */
  tapThrough(event: FingerEvent): void {
    this.#skills.tapThrough(event);
  }

  override close(): void {
    super.close();
    this.#eachPress((type, handler) => this.handUpGrp.remove(type, handler, this));
    EventMgr.inst.remove(GameEvent.SURGIFT_BATTLE_CLOSE, this.drawGiftMenu, this);
    this.remove(TOUCH_TAP, this.#clearSight, this);
  }

  /** Players come back to a free view. */
  protected override leftStage(): void {
    super.leftStage();
    this.actIconLayout?.fold();
  }

  override destroy(): void {
    this.#chest.clear();
    this.#caption.clear();
    super.destroy();
  }

  // the battle

  @observer protected drawLevel(): void {
    // before the first wave the record tells what will be fought
    const { chapter, round = 0, totalRound } = user.levels;
    const curLevel = this.#battle.curLevel || chapter.id;
    const curProgress = this.#battle.curProgress || round + 1;
    const totalProgress = this.#battle.totalProgress || totalRound;
    const [level, text] = BattleViewModel.getInstance().getNoticeTip(curLevel);
    const isStory = services.guide.isInStory;
    this.labLevel.text = i18n(Text.level, curLevel);
    this.labProgress.text = `(${curProgress}/${totalProgress})`;
    this.lbNotice.textFlow = tr1(Text.notice, level, text);
    this.grpNotice.visible = level > 0 && !isStory;
    this.grpProgress.visible = this.totalHpItemGrp.visible = !isStory;
    if (!this.btnRecall.visible && isOpen(System.restore)) show(this.btnRecall, true);
  }

  @observer protected drawTotalHp(): void {
    const { enemyName, curEnemyHp, totalEnemyHp } = this.#battle;
    this.#totalHp.updateData({ name: enemyName, curHp: curEnemyHp, totalHp: totalEnemyHp });
  }

  @observer protected drawBossTime(): void {
    const { duration, totalDuration, curLevel } = this.#battle;
    const isCounting = duration > 0 && curLevel > Number(services.guideConfig.getInitValue('InvincibleLevel') ?? 0);
    if (isCounting) this.#totalHp.updateBossTime(DateUtils.formatMillisecond(duration), duration, totalDuration);
    else this.#totalHp.updateBossTime('', 0, 0);
  }

  @observer protected drawLevelBuff(): void {
    const level = user.levels.idleInfo?.blv ?? 0;
    const row = isOpen(System.levelBuff) ? TableReader.getConfig().dragon_levelbuff?.get(level) : undefined;
    this.levelBuffIcon.source = row?.icon;
    show(this.levelBuffIcon, Boolean(row));
  }

  @observer protected drawBuff(): void {
    const { bcd, bid } = AirdropModel.getInstance().data;
    const { isShowHcMini, heroComposeList } = services.bag;
    const { activitySwitch, isUnfolded } = this.actIconLayout ?? {};
    const hasReminder = isShowHcMini && heroComposeList.length > 0;
    this.grpBuff.visible = Boolean(bcd) && !(hasReminder && isUnfolded);
    if (!bcd || !bid) return;
    Object.assign(this.grpBuff, hasReminder ? (activitySwitch ? BUFF.besideSwitch : BUFF.belowEntrances) : BUFF.alone);
    this.labBuff.textFlow = tr1(Text.buff, AirdropConfig.getBuffDesc(bid), Math.floor(bcd));
    this.imgBuff.source = AirdropConfig.getBuffIcon(bid);
    this.imgBuffBg.source = 'xykt_img_jnd_png';
  }

  // the army

  @observer protected drawMorale(): void {
    const { getMoraleAdd, curMorale, maxMorale } = this.#model;
    const [attack, life, attackColour, lifeColour] = this.#model.moraleWords(getMoraleAdd);
    this.labFriendAttack.textFlow = tr1(Text.attack, attack, attackColour);
    this.labFriendLife.textFlow = tr1(Text.life, life, lifeColour);
    this.labMoraleTitle.textFlow = tr1(Text.morale, curMorale, maxMorale);
    const full = maxMorale ? Math.ceil((MORALE_MARKS * curMorale) / maxMorale) : 0;
    for (const [i, mark] of this.#morale.entries()) mark.source = i < full ? 'zjm_img_zd_png' : 'zjm_img_zdh_png';
  }

  @observer protected drawSkillTimes(): void {
    this.#skills.drawTimes();
  }

  @observer protected drawSkillStates(): void {
    this.#skills.drawStates();
  }

  // what the player can do

  @observer protected drawChest(): void {
    if (isOpen(System.income)) this.#chest.draw();
  }

  @observer protected drawChestRed(): void {
    this.handUpRed.visible = this.#model.idleAwardAllRed;
    this.handUpRed.source = 'gjjm_fonts_ts_png';
  }

  @observer protected drawBooster(): void {
    const isShown = checkSystemOpenCondition(System.boosters, false, true);
    const { clickDuration, clickType } = this.#ads;
    const isRunning = isShown && clickDuration > 0;
    show(this.btnClick, isShown);
    this.labClickCd.visible = this.imgClick.visible = isRunning;
    this.labClickName.visible = !isRunning;
    if (isRunning) this.labClickCd.text = DateUtils.formatByType(clickDuration, CLOCK);
    this.#caption.show(isRunning ? clickType : undefined);
  }

  @observer protected drawTasks(): void {
    show(this.btnDungeon, user.levels.chapter.id >= TASKS_FROM && isOpen(System.tasks));
  }

  @observer protected drawHookGift(): void {
    const { hookGift } = services;
    const isShown = this.#hasHookGift;
    show(this.grpHookGift, isShown);
    void hookGift.cdObserver;
    const { curHookGiftId: id } = hookGift;
    this.labHookGiftName.text = services.rechargeConfig.getRechargeByid(hookGift.getBaseVo(id)?.pid ?? 0)?.name ?? '';
    this.labHookGift.text = isShown ? DateUtils.formatByType(Math.max(0, hookGift.getCdTimeById(id)), CLOCK) : '';
  }

  @observer protected drawGiftMenu(): void {
    const isShown = this.#hasGiftMenu;
    show(this.grpSurGift, isShown);
    if (!isShown) return;
    const { minTime, getLeftTime } = services.surGiftMenu;
    this.labSurGift.text = minTime <= 0 ? i18n(Text.gifts) : getLeftTime(minTime);
  }

  @observer protected placeEntrances(): void {
    if (host.isMobile) this.grpActivity.right = COLUMN.phone;
    else this.grpActivity.left = this.#hasGiftMenu || this.#hasHookGift ? COLUMN.besideGifts : COLUMN.alone;
  }

  @observer protected drawEntrances(): void {
    this.actIconLayout?.updateActivities(services.activityView.availaActFacade);
  }

  @observer protected drawLimitGift(): void {
    const { ShowGiftData, limitWidgtData, isRed } = services.limitGift;
    show(this.limitWidgt, ShowGiftData.length > 0 && !services.guide.isInStory);
    if (ShowGiftData.length) this.limitWidgt.updateData(limitWidgtData, isRed);
  }

  @observer protected drawLimitActivities(): void {
    this.#limitActivities.update(user.levels.idleInfo?.qe);
  }

  // pop-ups that are due at some point of the campaign

  @observer protected checkPirateTreasure(): void {
    void user.levels.passLevel;
    services.pirateTreasure.judePopPirateTreasure();
  }

  @observer protected checkReturn(): void {
    services.back.showBakcViewPop();
  }

  @observer protected checkSuperVip(): void {
    services.superVipView.showViewPop();
  }

  @observer protected checkCompose(): void {
    const { isShowHcMini, heroComposeList } = services.bag;
    if (this.heroComposeMini || !isShowHcMini || !heroComposeList.length) return;
    this.heroComposeMini = this.grpCompose.addChild(new services.ComposeReminder());
  }

  get #hasHookGift() {
    return services.hookGift.isShowIcon && user.rechargeAvaiable;
  }

  get #hasGiftMenu() {
    return user.rechargeAvaiable && isOpen(System.gifts) && services.surGiftMenu.oPenGiftIsShow;
  }

  #listenToTaps() {
    const taps: Tap[] = [
      [this.handUpGrp, () => route(Route.income)],
      ...[this.imgMorale, this.labMoraleTitle, this.grpZd].map((part): Tap => [part, () => route(Route.morale)]),
      [this.btnFindBack, () => route(Route.findMorale), () => this.#model.hasFreeFind],
      [this.btnRecall, () => route(Route.restore)],
      [this.btnDungeon, () => services.task.jumpToView(), () => services.task.Red],
      [this.btnClick, () => route(Route.boosters), () => this.#ads.reddot],
      [this.btnHookGift, () => openView('HookGfitView')],
      [this.btnSurGift, () => openView('SurGiftMenuPopView')],
      [this.grpProgress, () => {
        if (!checkSystemOpenCondition(System.levelBuff)) return;
        services.open.checkOpenRedBySystemId(System.levelBuff);
        App.ViewMgr.open(LevelBuffView);
      }],
    ];
    for (const [part, trigger, red] of taps) {
      part.touchEnabled = true;
      part.addComponent(Click).trigger = trigger;
      if (red) part.addComponent(Reddot).listener = red;
    }
  }

  #startLook() {
    show(this.btnRecall, false);
    this.hookGiftEff.addChild(MCComponent.obtain('rktx_mc_raoquan', -1).movieClip);
    if (!versionDisable()) {
      this.actIconLayout = new ActivityBattleIconLayout();
      this.actIconLayout.init();
      this.grpActivity.addChild(this.actIconLayout.getDisplay());
    }
    this.labHandUpCd.text = i18n(Text.opensAt, OpenConfig.getOpenConfig(System.income)?.paper);
    const boosters = OpenConfig.getOpenConfig(System.boosters);
    this.labClickCd.text = i18n(Text.opensAt, boosters?.paper);
    this.labClickName.text = boosters?.name ?? '';
    this.#morale = Array.from({ length: MORALE_MARKS }, (_, i) => {
      return this.grpZd.addChild(Object.assign(new UiImage('zjm_img_zdh_png'), { name: `zd${i + 1}` }));
    });
    this.limitWidgt.skinName = 'skins.LiimitWidgetSkin';
    this.limitWidgt.init();
    this.grpActShotCut.addChildAt(this.limitWidgt, 0);
    this.#limitActivities.$setSkin('skins.LimitActivityWidgetSkin');
    this.#limitActivities.init();
    // it would lie over the enemies
    this.#limitActivities.unfoldsBy = () => {};
    this.grpLimitActivity.addChild(Object.assign(this.#limitActivities, { right: 0 }));
  }

  /**
   * Who shoots wants to see the enemies. A skill has its button below, and whoever taps on where they have closed an event may want the
   * next one.
   */
  readonly #clearSight = ({ target }: FingerEvent) => {
    if (this.raid?.grpTouch === target && !isSteady()) this.actIconLayout?.giveWay();
  };

  #eachPress(act: (type: string, handler: () => void) => void) {
    act(TOUCH_BEGIN, this.#press);
    for (const type of [TOUCH_END, TOUCH_OUT, TOUCH_CANCEL]) act(type, this.#lift);
  }

  readonly #press = () => this.#scaleChest(PRESSED);
  readonly #lift = () => this.#scaleChest(1);

  #scaleChest(scale: number) {
    Object.assign(this.handUpGrp, { scaleX: scale, scaleY: scale });
  }
}
