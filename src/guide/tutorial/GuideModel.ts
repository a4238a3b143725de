import { action, observable } from 'mobx';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { type BusEvent, EventMgr } from '../../boot/EventMgr.ts';
import { allHere } from '../../core/arrival.ts';
import { viewsIn, WINDOW_LAYERS } from '../../core/layerViews.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import type { Message } from '../../framework/network/Message.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { GuideConfig, type GuideStep } from './GuideConfig.ts';
import { GuideUtils } from './GuideUtils.ts';

interface GuideState {
  /** The award of the first login was claimed. */
  got: number;
  /** The open guide teams. */
  gs: number[];
  /** Id of the last recorded step. */
  lp: number;
  /** How often the tips of steps were closed. */
  gt: Record<number, number>;
}

declare global {
  interface Protocol {
    4651: () => Partial<GuideState>;
    4652: () => Partial<GuideState>;
    4653: (asked: { gid: number }) => { gs?: number[] };
    4654: (asked: { step: number }) => object;
    4655: (asked: { id: number }) => object;
  }
}

const SECOND = 1000;
/** Replies take effect a moment later: what they follow from has its time to show. */
const SETTLES_MS = 500;

/** How far the player has come in the tutorial. */
export class GuideModel {
  @observable accessor got = 0;
  /** Teams of steps that are open. */
  @observable accessor gs: number[] | undefined;
  /** The last step that was recorded. */
  @observable accessor lp = 0;
  @observable accessor _observer = 0;
  /** The guide teams that were open at the login: they wait for no level. */
  loadGs: number[] | undefined;
  /** How often the talk of each step was shown. */
  gt: Record<number, number> = {};
  idleTime = 0;
  /** What the player has done since the login, by its request. */
  readonly deeds = new Set<number>();
  /** They have shot at the enemy. */
  hasShot = false;
  /** When the line was lost last. */
  cutAt = -Infinity;
  /** Guide teams that are over, and the server hasn't said yet that it knows. */
  readonly #ended = new Set<number>();
  /** How many steps were recorded here, and which guide teams the server has heard to be over. */
  #recorded = 0;
  readonly #finished: number[] = [];

  get observer(): number {
    return this._observer;
  }

  async loadData(): Promise<void> {
    const since = this.#now;
    const body = await socket.fetch(4651);
    this.#stop();
    GuideUtils.resetClick();
    socket.addListener(4652, this.#onPush);
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.#cut, this);
    EventMgr.inst.on('TAP_DONE', this.#note, this);
    this.updateData(body, true, since);
    App.TimerMgr.doTimer(SECOND, 0, this.#idle, this);
  }

  get #now() {
    return { recorded: this.#recorded, finished: this.#finished.length };
  }

  updateData(body: Partial<GuideState>, isLoad = false, since = this.#now): void {
    this.updateGot(body.got);
    App.TimerMgr.doTimer(SETTLES_MS, 1, action(() => {
      // the player may have got on meanwhile, or their last step was lost with the line
      const own = isLoad ? GuideConfig.getGuideConfig(this.lp) : undefined;
      if (own && own.id !== body.lp && body.gs?.includes(own.team)) void this.recordStep(own.id);
      else if (since.recorded === this.#recorded) this.lp = body.lp ?? this.lp;
      this.gt = body.gt ?? this.gt;
      if (body.gs) {
        const last = body.lp ? GuideConfig.getGuideConfig(body.lp) : undefined;
        const isOver = (team: number) => this.#ended.has(team) || (last?.stop === -1 && last.team === team) || this.#hasRested(team, last);
        // what is over, or can't be taken up again: the server hears of it, or its next word would open that anew
        const over = isLoad ? body.gs.filter(isOver) : [];
        const gone = [...over, ...this.#finished.slice(since.finished)];
        this.updateGs(body.gs.filter((team) => !gone.includes(team)), isLoad);
        for (const team of over) void this.finish(team);
      }
      services.guide.checkOpenGuide();
      void allHere()?.then(() => services.guide.checkOpenGuide());
    }), {});
  }

  /** Before this login a hand has pointed for long enough, and the player has not gone where it led. */
  #hasRested(team: number, last?: GuideStep) {
    const done = last?.team === team ? last.step : 1;
    const hasRested = (step: GuideStep) => !step.tipnum && step.step >= done && this.gt[step.id] > 0;
    return GuideConfig.getGuideTeam(team).some((step) => hasRested(step) && !services.guide.isResting(step));
  }

  async finish(team: number): Promise<void> {
    this.#ended.add(team);
    const { gs } = await socket.fetch(4653, { gid: team });
    this.#ended.delete(team);
    this.#finished.push(team);
    this.updateGs(gs);
    services.guide.checkOpenGuide();
  }

  async recordStep(step: number): Promise<void> {
    this.lp = step;
    this.#recorded++;
    await socket.fetch(4654, { step });
    this.addObserver();
  }

  finishTip(step: number): void {
    this.gt = { ...this.gt, [step]: (this.gt[step] ?? 0) + 1 };
    byTheWay(() => socket.fetch(4655, { id: step }));
  }

  updateGot(got?: number | null): void {
    this.got = got ?? this.got;
  }

  @action updateGs(teams?: number[], isLoad = false): void {
    this.gs = teams ?? this.gs?.filter((team) => team !== GuideConfig.automaticid);
    if (isLoad && teams) this.loadGs = teams;
    GuideUtils.fetchWindows(this.gs);
  }

  /** Opens a guide team that the server doesn't know of. */
  @action updateGsBySpecialId(team: number): void {
    if (this.gs?.includes(team)) return;
    this.gs = [...(this.gs ?? []), team];
    this.lp = 0;
    services.guide.checkOpenGuide();
  }

  /** The player shoots. */
  resetIdleTime(): void {
    this.idleTime = 0;
    this.hasShot = true;
  }

  @action addObserver(): void {
    this._observer++;
  }

  /** Whoever does nothing for a while on the battlefield is shown what they could do. */
  #idle() {
    // while the booster fires, taps on the enemy do nothing
    const isIdle = !this.gs?.length && BattleData.getInstance().curLevel <= GuideConfig.automaticLevel && services.ad.clickDuration <= 0;
    this.idleTime = isIdle ? this.idleTime + 1 : 0;
    if (this.idleTime < Number(GuideConfig.getInitValue('time') ?? Infinity)) return;
    this.idleTime = 0;
    const isFree = App.SceneMgr.getCurrScene() === SceneId.IDLE && WINDOW_LAYERS.every((layer) => !viewsIn(layer).length)
      && viewsIn(Layer.UI_Top).length <= 1;
    if (isFree) this.updateGsBySpecialId(GuideConfig.automaticid);
  }

  #note({ data: { opcode } }: BusEvent<'TAP_DONE'>) {
    this.deeds.add(opcode);
  }

  #cut() {
    this.cutAt = now();
    this.#stop();
  }

  #stop() {
    socket.removeListener(4652);
    EventMgr.inst.remove('DO_SOCKET_CLOSE', this.#cut, this);
    EventMgr.inst.remove('TAP_DONE', this.#note, this);
    GuideUtils.stopPromiss();
    App.TimerMgr.remove(this.#idle, this);
  }

  readonly #onPush = ({ body }: Message) => this.updateData(body);
}
