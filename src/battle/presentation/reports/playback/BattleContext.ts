/*
 * Ties the data of a report to the units, texts and effects on one screen. Units are created
 * first, then `setReport` queues one task for each natural round and `play` runs them in order.
 * Turns call back into `processEffects`, which finds units by uid and changes their anger and hp.
 * `isStopped` is shared by the waits and the effects: once `forcedEnd` or `destroy` sets it, a
 * running playback rejects at its next check.
 */
import type { Container } from '../../../../engine/display/Container.ts';
import type { SkillContext } from '../../../simulation/BattleDrawing.ts';
import type { BuffVo, EffectTargetVo, PassiveEffectVo } from '../../../simulation/displayRecords.ts';
import { FightConst } from '../../../simulation/FightConst.ts';
import { FightInit } from '../../../simulation/FightInit.ts';
import { EventMgr } from '../../../../boot/EventMgr.ts';
import { BattlePlayEvent } from '../../battleKinds.ts';
import { BuffProcessor } from '../../effects/BuffProcessor.ts';
import { FlutterTextProcessor } from '../../effects/FlutterTextProcessor.ts';
import type { EffectVo, FightReport, FightStyle, NaturalRoundVo, ReportUnitVo } from '../FightReport.ts';
import { AsyncBlockingQueue } from './AsyncBlockingQueue.ts';
import { battleWait, INTERRUPTED, ReportGlobal } from './ReportGlobal.ts';
import { ReportRound } from './ReportRound.ts';
import { ReportUnit } from './ReportUnit.ts';

/** The screen on which a report plays. */
export interface BattleGround {
  /** Holds the land. */
  getScene(): Container;
  /** Holds the units. */
  getObjectLayer(): Container;
  getSkillLayer(region?: number): Container;
  getFlutterLayer(): Container;
  /** Sets itself up for the report that is to play. */
  roundStart(): Promise<void>;
  onFinishBattle(): void;
}

/** Plays one report on the report screen: its units, its effects, and its rounds one after another. */
export class BattleContext implements SkillContext {
  report?: FightReport;
  style?: Partial<FightStyle>;
  /** Runs once, when the playback is cut short. */
  playFinishFunction?: () => void;
  private isStopped = false;
  private runner = new AsyncBlockingQueue();
  private readonly gameObjects = new Map<string, ReportUnit>();

  constructor(private readonly batView: BattleGround) {
    this.show();
  }

  /** Its screen opens, perhaps again: numbers float there. */
  show() {
    // The text processor is shared and holds one context, so whoever calls this last gets the
    // numbers.
    FlutterTextProcessor.getInst().context = this;
  }

  // the screen

  getRoleEntity(uid: string | number) {
    return this.getPlayer(String(uid))?.getEntity();
  }

  getSkillLayer(region?: number) {
    return this.batView.getSkillLayer(region);
  }

  getScene() {
    return this.batView.getScene();
  }

  getObjectLayer() {
    return this.batView.getObjectLayer();
  }

  getFlutterLayer() {
    return this.batView.getFlutterLayer();
  }

  isBackground() {
    return false;
  }

  // units

  createGameObject(data: ReportUnitVo, side: number) {
    // A uid stands for one unit at a time: an earlier one is destroyed before its entry is
    // overwritten, since nothing here could reach it afterwards.
    this.gameObjects.get(data.uid)?.destroy();
    const unit = ReportUnit.createReportUnit(data, side);
    this.gameObjects.set(data.uid, unit);
    return unit;
  }

  getPlayer(uid: string) {
    return this.gameObjects.get(uid);
  }

  // playing

  setReport(report: FightReport, style: Partial<FightStyle>) {
    this.report = report;
    this.style = style;
    this.isStopped = false;
    // Tasks left over from an earlier report stay behind in the old queue.
    this.runner = new AsyncBlockingQueue();
    const turns = report.nrl.flatMap(({ prl }) => prl);
    // Effects without `pe` count as 0: `bes` of `[{ pe: { eid: 5 } }, { b }]` in one turn and none
    // in another give `[5, 0]`.
    BuffProcessor.getInst().loadCutins(turns.flatMap(({ bes = [] }) => bes.map(({ pe }) => pe?.eid ?? 0)));
    report.nrl.forEach((natural, i) => {
      this.runner.enqueue(new ReportRound(this, natural).getRoundBlock(`NaturalRound ${i}`));
    });
  }

  /**
   * Resolves after the last round and a closing pause, and rejects with `INTERRUPTED` when the
   * playback is stopped. The check after the queue keeps a stopped playback from cheering.
   */
  async play() {
    await this.wait(FightInit.einlass);
    ReportGlobal.start_counting();
    await this.runner.block();
    this.checkPlaying();
    if (this.report?.w === 1) this.vict();
    await this.wait(FightInit.judgeLate);
  }

  /** Fails when the playback has ended meanwhile. */
  async wait(ms: number) {
    // `battleWait` asks only whether the report player is playing; the check after it asks whether
    // this very context still is. A wait of 0 resolves at once but is checked too.
    await battleWait(ms);
    this.checkPlaying();
  }

  checkPlaying() {
    if (!this.report || this.isStopped) throw new Error(INTERRUPTED);
  }

  isStop() {
    return this.isStopped;
  }

  /**
   * The callback is taken out before it is called, so a second call, or one from within the
   * callback, finds nothing to run. The queue itself isn't stopped here.
   */
  forcedEnd() {
    this.isStopped = true;
    const finish = this.playFinishFunction;
    this.playFinishFunction = undefined;
    finish?.();
  }

  onPlayComplete() {
    this.runner.stop();
    FlutterTextProcessor.getInst().forcedEnd();
  }

  destroy() {
    console.log('BattleContext destroy');
    this.isStopped = true;
    this.runner.stop();
    // Unlike `forcedEnd`, this drops the callback without running it.
    this.playFinishFunction = undefined;
    for (const unit of this.gameObjects.values()) unit.destroy();
    this.gameObjects.clear();
    const texts = FlutterTextProcessor.getInst();
    // Another context may have taken over the texts by `show`; its claim must survive.
    if (texts.context === this) texts.context = undefined;
  }

  private vict() {
    for (const unit of this.gameObjects.values()) {
      if (unit.side === FightConst.SIDE_LEFT && unit.type !== FightConst.MECHA) unit.playAction('vict', true);
    }
  }

  // effects

  processNaturalRound({ r }: NaturalRoundVo) {
    EventMgr.inst.event(BattlePlayEvent.PLAY_ROUND_UPDATE, r);
  }

  processEffects(effects: readonly EffectVo[] | undefined) {
    // Checked before each effect, as one of them may end the playback. The rest is then skipped
    // silently, without an error.
    for (const effect of effects ?? []) if (this.report && !this.isStopped) this.processEffect(effect);
  }

  private processEffect({ pe, b }: EffectVo) {
    if (pe) this.processPE(pe);
    if (b) this.processBuff(b);
  }

  /** Its numbers are part of what the effect shows. */
  private processPE(record: PassiveEffectVo) {
    BuffProcessor.getInst().processPe(record, this);
    for (const target of record.ts ?? []) this.processPlayerStateUpdate(target, false);
  }

  /** What it does to its carrier is shown with the buff, what it does to others is not. */
  private processBuff(record: BuffVo) {
    BuffProcessor.getInst().processBuff(record, this);
    this.processPlayerStateUpdate(record, false);
    for (const target of record.ts ?? []) this.processPlayerStateUpdate(target, true);
  }

  /**
   * An unknown uid is ignored. The steps run in a fixed order, anger, damage, dodge, healing, so a
   * unit with 50 hp, `d: 10` and `r: 20` goes to 40 and then to 60. A unit without an entity still
   * changes, only its texts are left out.
   */
  private processPlayerStateUpdate({ uid, ca, ch, d, m, r }: EffectTargetVo, isShown: boolean) {
    const unit = this.getPlayer(uid);
    if (!unit) return;
    const role = unit.getEntity();
    const texts = FlutterTextProcessor.getInst();
    const isCritical = ch === 1;
    if (ca != null) {
      unit.changeAnger(ca);
      log(uid, '怒气变化', ca);
    }
    if (isCritical || d != null) {
      unit.reduceHp(d!);
      // A `d` of 0 passes the null check above and reaches `reduceHp`, but floats no number.
      if (isShown && role && d) texts[isCritical ? 'crit' : 'damage'](role, d);
      log(uid, isCritical ? '受到暴击伤害' : '受到伤害', d);
    }
    if (m === 1) {
      if (role) texts.blocked(role, d);
      log(uid, '闪避', d);
    }
    if (r != null) {
      unit.heal(r);
      log(uid, '恢复血量', r);
    }
  }
}

function log(uid: string, what: string, value: unknown) {
  if (FightInit.isLog()) console.log(`${uid} ${what} `, value);
}
