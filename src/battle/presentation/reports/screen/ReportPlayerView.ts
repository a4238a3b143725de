/*
 * Gives the report player its stage: the layers to draw on, and a header, a skip button and panels
 * that follow the fight. At the start of a round roundStart sets everything up from the current
 * report and waits for the land; from then on two battle events bring the round number and the
 * changes of hit points. The style of the fight, kept in fightConf, decides about skipping, the
 * time limit and the kind of header, so it has to be read before the rest.
 */
import { EventMgr } from '../../../../boot/EventMgr.ts';
import { BigNumUtils } from '../../../../core/values/BigNumUtils.ts';
import { clock } from '../../../../core/Clock.ts';
import { DateUtils } from '../../../../core/values/DateUtils.ts';
import { i18n, tr1 } from '../../../../core/i18n.ts';
import { services } from '../../../../core/services.ts';
import type { DisplayObject } from '../../../../engine/display/DisplayObject.ts';
import { host } from '../../../../engine/host.ts';
import { observer } from '../../../../engine/state.ts';
import type { UiImage } from '../../../../engine/components/UiImage.ts';
import { App } from '../../../../framework/App.ts';
import { Click } from '../../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../../framework/views/UIDef.ts';
import { ToastUtils } from '../../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../../ui/UIUtils.ts';
import { Layer } from '../../../../ui/views/Layer.ts';
import { UIView } from '../../../../ui/views/UIView.ts';
import type { HeadPortrait } from '../../../../ui/widgets/HeadPortrait.ts';
import { FightInit } from '../../../simulation/FightInit.ts';
import { BattlePlayEvent, BattleType, FightKind, SkillRegion } from '../../battleKinds.ts';
import { BattleTotalHpItemRenderer } from '../../results/BattleTotalHpItemRenderer.ts';
import { partAfter } from '../../stage/clouds.ts';
import { farScale, fighterLift } from '../../stage/MapEntity.ts';
import { armyHead, armyHeadFrame } from '../armyHead.ts';
import type { FightReport, FightStyle, ReportArmy } from '../FightReport.ts';
import type { BattleGround } from '../playback/BattleContext.ts';
import { landOf, loadLand } from '../playback/landOf.ts';
import { ReportGlobal } from '../playback/ReportGlobal.ts';
import { ExpediFigthNodeView } from './ExpediFigthNodeView.ts';
import { ForbidBossFightNodeView } from './ForbidBossFightNodeView.ts';
import { LegionWarBattleNodeView } from './LegionWarBattleNodeView.ts';
import { OpenSeverFigthNodeView } from './OpenSeverFigthNodeView.ts';

const Text = { notYet: 100, roundsToSkip: 101, power: 269, skip: 2066, round: 8101 } as const;
const ROUND_COLOUR = '#FFBE22';
const NEVER = -1;
const SECOND = 1000;
/** The land begins beyond the screen: it shakes. */
const EDGE = 20;
/** Where a second picture of the land begins. */
const BESIDE = 1775;
const TOTAL_HP = { horizontalCenter: 0, top: 290, touchEnabled: false, touchChildren: false };
const ACTS_FIRST = 'zjm_fonts_xs_png';
const ACTS_LAST = 'zjm_fonts_hs_png';

type Unit = ReportArmy['us'][number];
/**
 * A missing value counts as 0, so that one incomplete unit doesn't turn the whole sum into NaN.
 */
const sum = (units: readonly Unit[], key: 'hp' | 'thp') => units.reduce((total, unit) => total + (unit[key] || 0), 0);

export interface ReportPlayerView extends Skins.ReportPlayerSkin {}

/** The screen on which fight reports play: the land with its layers, and over it who fights whom. */
@UIDef('skins.ReportPlayerSkin', Layer.Fight)
export class ReportPlayerView extends UIView implements BattleGround {
  private readonly totalHpItem = Object.assign(new BattleTotalHpItemRenderer(), TOTAL_HP);
  private fightConf: Partial<FightStyle> = {};
  private isPvp = false;
  private curEnemyHp = 0;
  private curEnemyTotalHp = 0;
  /** Milliseconds that the battle may last; 0: no limit. */
  private curTotalTime = 0;
  /** The report may be skipped now. */
  private isMeetskip = false;
  /**
   * Set only during a battle against the forbid boss; otherwise updateTotalHp skips it.
   */
  private frobidBsNode?: ForbidBossFightNodeView;

  override holds() {
    return 'battle' as const;
  }

  protected override init() {
    this.touchEnabled = false;
    this.btnSkip.label = i18n(Text.skip);
    this.btnSkip.taps = 'exit';
    this.btnSkip.addComponent(Click).trigger = () => this.onSkipBattle();
    this.grpPve.addChild(this.totalHpItem);
    this.mapGrp.bottom = FightInit.mapdis2;
    // who attacks comes to the front
    this.ObjectLayer.autoSort = true;
    // also while it is closed: a report goes on when the player looks after something else
    EventMgr.inst.on(BattlePlayEvent.PLAY_ROUND_UPDATE, this.updateSkip, this);
    // Both subscriptions are made once, in init, and last until destroy takes them back.
    EventMgr.inst.on(BattlePlayEvent.PLAY_HP_UPDATE, this.updateTotalHp, this);
  }

  override open(argument?: unknown) {
    super.open(argument);
    // Each opening lets the report player go on, also when the view had been closed in between.
    services.reportPlayer.resume();
  }

  override destroy() {
    EventMgr.inst.forget(this);
    super.destroy();
  }

  // the battleground

  getScene() {
    return this.mapGrp;
  }

  getObjectLayer() {
    return this.ObjectLayer;
  }

  /**
   * A region that is neither floor nor unit level, or none at all, gets the general skill layer.
   */
  getSkillLayer(region?: number) {
    if (region === SkillRegion.FLOOR_LEVEL) return this.SkillFloorlLayer;
    return region === SkillRegion.UNIT_LEVEL ? this.SkillUnitLayer : this.SkillLayer;
  }

  getFlutterLayer() {
    return this.FlutterLayer;
  }

  /**
   * Without a report nothing on the screen is touched. Otherwise the texts and pictures are set at
   * once, and only the wait for the land holds up the caller.
   */
  async roundStart() {
    const report = services.reportPlayer.getReport();
    if (!report) return;
    this.updateReportView(report);
    // a fight is seen and begins on its land; on a bad line without it
    await partAfter(loadLand(report));
  }

  /** Nothing is left to skip. */
  onFinishBattle() {
    this.showSkip(false, false);
    ToastUtils.take(i18n(Text.notYet));
  }

  // a new report

  private updateReportView(report: FightReport) {
    // Comes first: the steps below and the later events read the style from this field. Without a
    // style it is an empty object, and the defaults apply.
    this.fightConf = services.reportPlayer.context?.style ?? {};
    const { time = 0 } = this.fightConf;
    // The button stays hidden until the first round update says whether this battle can be
    // skipped.
    this.showSkip(false, false);
    this.grpRound.visible = false;
    this.labName.text = report.name ?? this.fightConf.name;
    // Must follow the line that sets the name, because an expedition replaces it with the
    // description of its stage.
    this.aimedBattleTypeDealUI(report.s);
    // The table has seconds, the timer wants milliseconds: 90 becomes 90000. A negative time
    // counts as no limit.
    this.curTotalTime = Math.max(0, time * SECOND);
    this.updateTimeRemain();
    this.showMap(report);
    this.showHeader(report);
  }

  private showMap(report: FightReport) {
    const { rectGround, backMap, backMap2, frontMap, frontMap2 } = this;
    const lift = fighterLift();
    // The fighters' layers all get the same lift, which also goes into the place of both pictures
    // below; changing it in one spot only would part the fighters from their ground.
    for (const layer of [this.SkillFloorlLayer, this.ObjectLayer, this.SkillUnitLayer, this.SkillLayer, this.FlutterLayer]) layer.bottom = lift;
    const top = FightInit.mapdis1 - App.StageUtils.above - lift;
    // until the land is here nobody sees the base below
    rectGround.top = top;
    const place = (images: readonly UiImage[], source: string, at: Partial<DisplayObject>) => {
      for (const image of images) Object.assign(image, { source, ...at });
    };
    const [far, near] = landOf(report);
    const scale = farScale();
    place([backMap, backMap2], far, { top, scaleX: scale, scaleY: scale });
    place([frontMap, frontMap2], near, { bottom: FightInit.mapdis2 + lift });
    // The offset belongs to the unscaled picture and has to shrink or grow with it: at a scale of
    // 0.8 the second one begins at 1420.
    backMap2.left = BESIDE * scale;
    // the windows of computers can be wider than one picture
    for (const map of [backMap, frontMap]) Object.assign(map, host.isMobile ? { horizontalCenter: 0 } : { left: -EDGE });
    backMap2.visible = frontMap2.visible = !host.isMobile;
  }

  private showHeader({ aa, pa, s }: FightReport) {
    const { battletype } = this.fightConf;
    // A battle of another type leaves the header alone.
    if (battletype !== FightKind.PVE && battletype !== FightKind.PVP && battletype !== FightKind.PVP_SETTLEMENT) return;
    // A settlement counts as PVP here: two heads with names and power, and no bar for hit points.
    this.isPvp = battletype !== FightKind.PVE;
    this.grpPvp.visible = this.isPvp;
    this.grpPve.visible = !this.isPvp;
    if (this.isPvp) {
      // A set f means that this army acts first; each side's picture goes by its own flag.
      this.imgOwnStart.source = aa.f ? ACTS_FIRST : ACTS_LAST;
      this.imgEnemyStart.source = pa.f ? ACTS_FIRST : ACTS_LAST;
      this.labOwnName.text = aa.n;
      this.labEnemyName.text = pa.n;
      this.labOwnPower.text = i18n(Text.power, BigNumUtils.format(aa.sc));
      this.labEnemyPower.text = i18n(Text.power, BigNumUtils.format(pa.sc));
      showHead(this.headOwn, aa);
      showHead(this.headEnemy, pa);
      return;
    }
    // The bar shows the enemy's army as one: units with hp 300 and 500 start it at 800. Changes
    // are added to this sum later, so it has to be taken anew for each report.
    this.curEnemyHp = sum(pa.us, 'hp');
    this.curEnemyTotalHp = sum(pa.us, 'thp');
    this.totalHpItem.updateData({ name: pa.n, curHp: this.curEnemyHp, totalHp: this.curEnemyTotalHp, style: s });
  }

  /** Some kinds of battles have a panel of their own. */
  private aimedBattleTypeDealUI(style: number) {
    // The panel of the battle before goes, and so does the reference to it. Otherwise hits of the
    // new fight would still be counted on a panel that nobody sees.
    this.otherLayer.removeChildren();
    this.frobidBsNode = undefined;
    if (style === BattleType.EXPEDITON) {
      this.labName.text = services.expedition.getCurChallCusDes();
      this.addPanel(new ExpediFigthNodeView(), 38);
    } else if (style === BattleType.FORBID_BOSS) {
      // Kept because updateTotalHp passes the changes on to it. A new panel per battle also starts
      // its total at 0 again.
      this.frobidBsNode = this.addPanel(new ForbidBossFightNodeView(), 165);
    } else if (style === BattleType.LEGION_WAR) {
      // This panel has no text of its own accord, so it is updated right after it has been added.
      this.addPanel(new LegionWarBattleNodeView(), 335).update();
    } else if (style === BattleType.OPENSERVER_CHALLENGE) {
      this.addPanel(new OpenSeverFigthNodeView(), 38);
    }
  }

  /**
   * Returns the panel itself with its own type, so that the caller can keep it or call its
   * methods.
   */
  private addPanel<T extends DisplayObject>(panel: T, top: number) {
    return this.otherLayer.addChild(Object.assign(panel, { top, horizontalCenter: 0 }));
  }

  // while it plays

  private updateSkip({ data: r }: { data: number }) {
    // A style without skipturn is treated like one with -1: the battle can't be skipped, and the
    // button stays hidden.
    const { skipturn = NEVER, round, turnlimit } = this.fightConf;
    const canSkip = skipturn !== NEVER;
    // With skipturn 3, round value 1 shows a grey button and 2 rounds to go; from 3 on the button
    // works and the count is hidden.
    this.showSkip(canSkip, canSkip && r >= skipturn);
    this.labSkipTurn.text = i18n(Text.roundsToSkip, skipturn - r);
    this.grpRound.visible = round === 1;
    // Rounds arrive counted from 0 and are shown from 1.
    this.labRound.textFlow = tr1(Text.round, ROUND_COLOUR, r + 1, turnlimit);
  }

  /**
   * Keeps the flag and the looks together: hidden, shown in grey with the rounds to go, or ready.
   * The flag is what onSkipBattle goes by, so it should change only here.
   */
  private showSkip(isShown: boolean, isAllowed: boolean) {
    this.isMeetskip = isAllowed;
    this.btnSkip.visible = isShown;
    this.labSkipTurn.visible = isShown && !isAllowed;
    UIUtils.setGrayFilter(this.btnSkip, !isAllowed);
  }

  private onSkipBattle() {
    // The grey button still takes taps, and answers them with a tip.
    if (this.isMeetskip) services.reportPlayer.skipBattle();
    else ToastUtils.showTipsDownToUp(i18n(Text.notYet));
  }

  private updateTotalHp({ data: change = 0 }: { data?: number }) {
    // In PVP there is no common bar, so the events are ignored.
    if (this.isPvp) return;
    // The change has a sign: -250 takes 1000 down to 750. An event without data changes nothing.
    this.curEnemyHp += change;
    this.totalHpItem.updateHp(this.curEnemyHp, this.curEnemyTotalHp, this.fightConf.id);
    this.frobidBsNode?.setHurt(change);
  }

  @observer protected updateTimeRemain() {
    clock().referPassTimer();
    // A limit of 60000 after 45000 of battle leaves 15000. Past the limit, or without one, it
    // stays at 0, and the time shown is emptied.
    const left = Math.max(0, this.curTotalTime - ReportGlobal.battle_duration);
    if (left > 0) this.totalHpItem.updateBossTime(DateUtils.formatMillisecond(left), left, this.curTotalTime);
    else this.totalHpItem.updateBossTime('', 0, 0);
  }
}

/**
 * Used for both sides in PVP, so that picture and frame come from the same army.
 */
function showHead(head: HeadPortrait, army: ReportArmy) {
  head.init(armyHead(army));
  head.setQuality(armyHeadFrame(army));
}
