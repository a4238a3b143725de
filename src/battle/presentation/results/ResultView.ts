import { TableReader } from '../../../core/tables/TableReader.ts';
import { i18n } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { openView, viewOf } from '../../../core/views.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { sinceTap } from '../../../engine/display/taps.ts';
import type { Label } from '../../../engine/text/Label.ts';
import type { UiImage } from '../../../engine/components/UiImage.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { BattleMgr, type LastEnemyEntry } from '../../simulation/BattleMgr.ts';
import { BattleViewModel, type WaveDamageStat } from './BattleViewModel.ts';
import { STANDS_MS } from './VictoryEffects.ts';

const SECOND = 1000;
/** Whoever has the figures open for longer without a touch isn't there. */
const LONGEST_READ_MS = 30 * SECOND;
const Colour = { on: '#ffd45f', off: '#c3b9a5' } as const;
const Text = { closesIn: 181, hideResults: 182 } as const;

/** The parts that both results have. */
interface ResultParts {
  rectBg: DisplayObject;
  btnClose: DisplayObject;
  btnBack: DisplayObject;
  btnContinue: DisplayObject;
  btnStatistics: DisplayObject;
  imgCheckBg: DisplayObject;
  imgCheck: UiImage;
  labCloseCd: Label;
}

const closesAfter = () => parseInt(TableReader.getInit('fight_init').endClose) + 1;

/**
 * What the two results of the idle battle share: the figures of the attempt, the switch that keeps
 * results from opening, and the countdown after which they close.
 */
export abstract class ResultView extends UIView {
  protected resultInfo!: WaveDamageStat;
  private battleResNpcDatas: readonly LastEnemyEntry[] = [];
  private close_time = 0;

  private get parts() {
    return this as unknown as ResultParts;
  }

  override holds() {
    return 'moment' as const;
  }

  override fillsScreen(): boolean {
    return true;
  }

  /** What was claimed while the fight ended is shown after it. */
  override delaysAwards(): boolean {
    return true;
  }

  /** The next fight begins when players see it. */
  override stopsFight(): boolean {
    return true;
  }

  /** Of the switch that keeps results from opening. */
  protected abstract get caption(): Label;

  protected initResult() {
    const { rectBg, btnClose, btnBack, btnContinue, btnStatistics, imgCheckBg } = this.parts;
    this.closesBy(rectBg, btnClose, btnBack, btnContinue);
    btnStatistics.addComponent(Click).trigger = () => this.openStatistics();
    for (const part of [this.caption, imgCheckBg]) part.addComponent(Click).trigger = () => this.onTapCheck();
    this.caption.text = i18n(Text.hideResults);
  }

  /** A celebration comes before the countdown. */
  protected openResult(isCounting = true) {
    this.showSwitch();
    const model = BattleViewModel.getInstance();
    this.battleResNpcDatas = model.getLastEmenyDatas();
    this.resultInfo = model.setBattleStat(BattleMgr.getInst().actArray);
    this.parts.labCloseCd.text = '';
    if (isCounting) this.autoClose();
  }

  override close() {
    super.close();
    App.TimerMgr.remove(this.countDown, this);
  }

  /** There is time again to see what it has done, and to take it back. */
  private onTapCheck() {
    services.idle.switchShowResult();
    this.showSwitch();
    this.close_time = closesAfter();
  }

  private showSwitch() {
    const isHiding = !services.idle.showResult;
    this.parts.imgCheck.visible = isHiding;
    this.caption.textColor = isHiding ? Colour.on : Colour.off;
  }

  private openStatistics() {
    const { resultInfo, battleResNpcDatas } = this;
    void openView('BattleStatisticsView', { resultInfo, battleResNpcDatas });
  }

  /** It stays open while the tutorial points at something in it. */
  protected autoClose() {
    this.standsIn(STANDS_MS);
    const step = services.guide.stepConf;
    if (step && Number(services.guideConfig.getGuideData(step.team)?.timestop)) return;
    this.close_time = closesAfter();
    App.TimerMgr.doTimer(SECOND, 0, this.countDown, this);
  }

  /** Who comes back from the figures of the fight has all of the time again. Gains that lie over it hold up nothing. */
  private countDown() {
    const isReading = viewOf('BattleStatisticsView') && sinceTap() < LONGEST_READ_MS;
    this.close_time = (isReading ? closesAfter() : this.close_time) - 1;
    this.parts.labCloseCd.text = i18n(Text.closesIn, this.close_time);
    if (this.close_time <= 0) this.closeWidget();
  }
}
