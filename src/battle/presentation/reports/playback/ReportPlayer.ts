import { action, computed, observable } from 'mobx';
import { askedHere, isInWindow } from '../../../../core/attention.ts';
import { i18n } from '../../../../core/i18n.ts';
import type { AwardEntry } from '../../../../core/items/Item.ts';
import { SceneId } from '../../../../core/kinds/SceneId.ts';
import { services } from '../../../../core/services.ts';
import { byTheWay, isStillHere, socket } from '../../../../core/socket.ts';
import { inTurn } from '../../../../core/turns.ts';
import { BigNumUtils } from '../../../../core/values/BigNumUtils.ts';
import { isOpenOrComing, loadView, viewOf } from '../../../../core/views.ts';
import { goesToFight, returnsFromFight } from '../../../../core/wayBack.ts';
import { after } from '../../../../engine/loop.ts';
import { resources } from '../../../../engine/resources/resources.ts';
import { App } from '../../../../framework/App.ts';
import { singleton } from '../../../../framework/singleton.ts';
import { ItemUtils } from '../../../../ui/items/ItemUtils.ts';
import { BELOW_LINES, ToastUtils } from '../../../../ui/tips/ToastUtils.ts';
import { FightConst } from '../../../simulation/FightConst.ts';
import { FightInit } from '../../../simulation/FightInit.ts';
import { openClouds, partAfter } from '../../stage/clouds.ts';
import { headPicture } from '../armyHead.ts';
import type { FightReport, ReportUnitVo } from '../FightReport.ts';
import type { WarReportData } from '../results/WarReportData.ts';
import { BattleContext, type BattleGround } from './BattleContext.ts';
import { loadLand } from './landOf.ts';
import { ReportGlobal } from './ReportGlobal.ts';
import { ReportNext } from './ReportNext.ts';
import { ReportPlayerLog } from './ReportPlayerLog.ts';
import { styleOf } from './styleOf.ts';

declare global {
  interface Protocol {
    /** A report was watched to its end, or skipped. */
    3061: () => object;
    3053: () => object;
    /** A stored battle. */
    3065: (asked: { vid: number }) => { fr?: FightReport };
    /** Two enemies of the tables fight each other. */
    3051: (asked: { atkNpc: number; defNpc: number }) => { fr?: FightReport };
  }
}

const FINISHED = 3061;
const SKIP = 3053;
const VIDEO = 3065;
const TEST = 3051;
const Text = { lost: 98, won: 99, struck: 8102 } as const;
/** The report screen opens a moment after its scene. Without it a report ends as if it had been played. */
const LOOK_MS = 100;
const MOST_LOOKS = 100;
/** By then the reply is there on most lines. */
const CLOUDS_AFTER_MS = 300;
const LINE_BREAK = '<br>';
const RESULTS = ['CommonWarReportView', 'CommonWarReportLoseView'] as const;

type Outcome = Pick<WarReportData, 'fr' | 'ob'>;

/** A report that was handed over and has not ended. A reply can lack it: then the battle ends as if it had been played. */
interface ReportEntry extends Outcome {
  battleId: number;
  reportNext: ReportNext;
  fulfil: () => void;
}

/**
 * Shows battles that the server has computed. Whoever asks it for one says
 *
 *   const { fr, ob } = await services.reportPlayer.ask(socket.fetch(...));
 *   services.reportPlayer.show({ fr, ob }, () => CommonUtils.showWarReport({ fr, ob }));
 *
 * and the game changes to the battle scene, plays the report there and calls back, unless the player has gone elsewhere
 * before the reply. `prepare().run(fr, ob)` plays it in any case. Without a callback the player returns to where they were;
 * with one, the result's pop-up or the caller does that by `playComplete`. Whatever goes wrong, a report ends, and the next
 * one plays.
 */
export class ReportPlayer {
  /** Reports by id, in the order in which they play. */
  readonly reportDataArray = new Map<number, ReportEntry>();
  /** Where the player returns to. */
  curScene?: number;
  /** Both only while a report plays. */
  context?: BattleContext;
  private battleView?: BattleGround;
  private curBattleId?: number;
  private looks = 0;
  private readonly played = new WeakSet<FightReport>();
  /** The result of the last fight, while the player is still in their bag. */
  private result?: Outcome;
  @observable private accessor isPlaying = false;

  static getInst() {
    return singleton(ReportPlayer);
  }

  @computed get playingState() {
    return this.isPlaying;
  }

  @action setPlayingState(flag: boolean) {
    this.isPlaying = flag;
  }

  getReport() {
    return this.context?.report;
  }

  /** Changes to the battle scene. A report that plays there is cut short. */
  prepare() {
    const scene = App.SceneMgr.getCurrScene();
    // the next fight may follow at once
    if (scene !== SceneId.BATTLE) {
      this.curScene = scene;
      goesToFight();
    }
    App.SceneMgr.runScene(SceneId.BATTLE);
    // after the scene: leaving it, also for itself, lets the idle battle go on
    services.battle.isPaused = true;
    const playing = this.reportDataArray.get(this.curBattleId ?? 0);
    if (playing) this.rejectBeforeBattle(playing);
    if (this.result) this.tellUnderway(this.result);
    this.result = undefined;
    return this;
  }

  /** Waits for a fight that the server computes. On a slow line clouds close meanwhile: nobody leaves it unseen. */
  async ask<Reply>(fight: Promise<Reply>): Promise<Reply> {
    const isThere = askedHere();
    let isUnderWay = true;
    void partAfter(fight);
    after(CLOUDS_AFTER_MS, () => isUnderWay && isThere() && openClouds());
    try {
      return await fight;
    } finally {
      isUnderWay = false;
    }
  }

  /** Plays a fight where the player has asked for it, and goes on when they see its end. Whoever has left there before the reply is only told the outcome. */
  show({ fr, ob }: Outcome, then: () => unknown) {
    if (isStillHere()) this.prepare().run(fr, ob).then(() => this.whenSeen(fr, then, { fr, ob }));
    else this.tellOutcome({ fr, ob });
  }

  /** Whether a fight has come to its end here. What was skipped altogether hasn't. */
  hasPlayed(report: FightReport | undefined): boolean {
    return report !== undefined && this.played.has(report);
  }

  /** Whether the player has gone elsewhere during a fight: nothing opens over what they do there. */
  hasLeft(report: FightReport | undefined): boolean {
    return this.hasPlayed(report) && App.SceneMgr.getCurrScene() !== SceneId.BATTLE;
  }

  /**
   * What follows a fight comes when the player looks at it: whoever is in their bag comes out first. When they have left, or
   * another battle comes first, its outcome is only told.
   */
  whenSeen(fr: FightReport | undefined, then: () => unknown, outcome: Outcome = {}) {
    if (this.hasLeft(fr)) return this.tellOutcome(outcome);
    if (!this.hasPlayed(fr) || !isInWindow()) return then();
    this.result = outcome;
    inTurn('result', () => {
      if (this.result !== outcome) return false;
      this.result = undefined;
      return this.hasLeft(fr) ? this.tellOutcome(outcome) : then();
    });
  }

  /** Plays a fight of the records once more, and leads back. */
  watch(fr: FightReport | undefined, back: () => unknown = () => {}) {
    if (!fr || !isStillHere()) return;
    this.prepare().run(fr).then(() => this.whenSeen(fr, () => {
      this.playComplete();
      return back();
    }));
  }

  run(fr: FightReport | undefined, ob?: AwardEntry[]): ReportNext {
    if (fr) {
      ReportPlayerLog.println(fr.log, fr);
      void partAfter(loadLand(fr));
    }
    const battleId = ReportGlobal.generateBattleId();
    let fulfil = () => {};
    const reportNext = new ReportNext((done) => (fulfil = done));
    reportNext.then(() => this.playComplete());
    this.reportDataArray.set(battleId, { battleId, fr, ob, reportNext, fulfil });
    this.waitForScreen();
    return reportNext;
  }

  // from report to report

  private waitForScreen() {
    this.looks = 0;
    App.TimerMgr.doTimer(LOOK_MS, 0, this.lookForScreen, this);
  }

  private lookForScreen() {
    // the player reads the result of the last one first
    if (RESULTS.some(isOpenOrComing)) return;
    const [next] = this.reportDataArray.values();
    const view = viewOf('ReportPlayerView');
    const isReady = view?.isInit();
    if (next?.fr && !isReady && ++this.looks < MOST_LOOKS) return;
    App.TimerMgr.remove(this.lookForScreen, this);
    if (!next || this.context) return;
    if (next.fr && isReady) void this.reportRun(next, next.fr, view!);
    else this.playFinish(next);
  }

  private async reportRun(entry: ReportEntry, report: FightReport, view: BattleGround) {
    const { battleId } = entry;
    // a result that has to wait for its code or for a picture comes late, and incomplete when the line breaks meanwhile
    for (const name of RESULTS) loadView(name).catch(console.error);
    const { sm, mvp } = report.aa;
    const best = mvp == null ? undefined : sm?.[mvp]?.ic;
    if (best) void resources.load(headPicture(best));
    const context = new BattleContext(view);
    Object.assign(this, { context, battleView: view, curBattleId: battleId });
    context.playFinishFunction = () => this.playFinish(entry);
    this.setPlayingState(true);
    try {
      services.home.setBaseOrBattle(true);
      this.logReport(report.log);
      context.setReport(report, styleOf(report));
      await Promise.all([
        this.preparTeam(context, report.pa.us, FightConst.SIDE_RIGHT),
        this.preparTeam(context, report.aa.us, FightConst.SIDE_LEFT),
        view.roundStart().catch((error) => console.error(error)),
      ]);
      await App.TimerMgr.sleep(FightInit.einlass);
      await context.play();
    } catch (error) {
      if (!context.isStop()) console.error(error);
    }
    this.playFinish(entry);
  }

  /** One unit a frame. One that can't be made is missing. */
  private async preparTeam(context: BattleContext, units: readonly ReportUnitVo[], side: number) {
    for (const unit of units) {
      await App.TimerMgr.nextFrame();
      if (context.isStop()) return;
      try {
        context.createGameObject(unit, side).addToContainer(context.getObjectLayer());
      } catch (error) {
        console.error(error);
      }
    }
  }

  /** The report's screen opens; again, when the player has looked after something else meanwhile. */
  resume() {
    if (!this.context) return;
    services.battle.isPaused = true;
    this.context.show();
  }

  /** The end of a report, however it comes about: once. */
  private playFinish(entry: ReportEntry) {
    if (!this.reportDataArray.delete(entry.battleId)) return;
    if (ReportPlayer.getInst() !== this) {
      // another role has logged in: it isn't concerned
      this.clearGound();
      return;
    }
    if (entry.fr) {
      this.played.add(entry.fr);
      byTheWay(() => socket.fetch(FINISHED));
    }
    if (this.curBattleId === entry.battleId) {
      this.finish();
      this.clearGound();
    }
    try {
      entry.fulfil();
    } catch (error) {
      console.error(error);
    }
    if (this.reportDataArray.size) this.waitForScreen();
  }

  private finish() {
    ReportGlobal.finish_counting();
    this.context?.onPlayComplete();
    this.battleView?.onFinishBattle();
    this.setPlayingState(false);
  }

  private clearGound() {
    this.context?.destroy();
    this.context = this.battleView = this.curBattleId = undefined;
  }

  /** Back to where the player was, unless another report waits or they have gone on by themselves. */
  playComplete() {
    if (this.reportDataArray.size || App.SceneMgr.getCurrScene() !== SceneId.BATTLE) return;
    App.SceneMgr.runScene(this.curScene ?? SceneId.HOME);
    returnsFromFight();
  }

  // cut short

  /** The player has seen enough. */
  skipBattle() {
    if (!this.context || !this.skipCheck()) return;
    byTheWay(() => socket.fetch(SKIP));
    this.forcedEnd();
  }

  skipCheck() {
    return true;
  }

  forcedEnd() {
    this.context?.forcedEnd();
    this.setPlayingState(false);
  }

  /** The player goes back to the login screen: their reports end there, and nobody hears of it. */
  leave() {
    App.TimerMgr.remove(this.lookForScreen, this);
    this.reportDataArray.clear();
    this.finish();
    this.clearGound();
  }

  /** Another battle comes: the outcome of this one is only told, and its caller hears nothing any more. */
  private rejectBeforeBattle(entry: ReportEntry) {
    entry.reportNext.then(() => this.tellUnderway(entry));
    this.forcedEnd();
  }

  /** The next fight begins: clouds would close over what is told before it. */
  private tellUnderway(outcome: Outcome) {
    inTurn('result', () => this.tellOutcome(outcome));
  }

  /** For a fight that nobody looks at. Who hurts a boss that stands has lost nothing. */
  tellOutcome({ fr, ob }: Outcome) {
    if (fr) {
      const outcome = styleOf(fr).boss && !fr.w ? i18n(Text.struck, BigNumUtils.format(fr.aa.d)) : i18n(fr.w ? Text.won : Text.lost);
      // nobody has asked for it in a window: there it stands where nothing is read, above the gains
      if (isInWindow()) ItemUtils.showToast(outcome);
      else ToastUtils.showTipsDownToUp(outcome, false, ob?.length ? BELOW_LINES : 0);
    }
    // copies: what floats up has its amounts shortened
    ItemUtils.showItems(ob?.map((award) => ({ ...award })));
  }

  // reports that the player asks for

  /** Plays a stored battle, and then does what follows. */
  async fightLookVideo(vid: number, callback?: () => void) {
    this.watch((await socket.fetch(VIDEO, { vid })).fr, callback);
  }

  private logReport(log: string | undefined) {
    for (const line of log ? log.split(LINE_BREAK) : []) console.log('日志 :', line);
  }
}

/** For developers: two enemies of the tables fight each other. */
export async function battleTest(atkNpc = 10001, defNpc = 10002) {
  const { fr } = await socket.fetch(TEST, { atkNpc, defNpc });
  ReportPlayer.getInst().prepare().run(fr);
}
