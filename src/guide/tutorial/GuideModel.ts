import { action, observable } from 'mobx';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { type BusEvent, EventMgr } from '../../boot/EventMgr.ts';
import { allHere } from '../../core/arrival.ts';
import { isOverScene } from '../../core/attention.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { loadView } from '../../core/views.ts';
import { tolerate } from '../../engine/faults.ts';
import { App } from '../../framework/App.ts';
import type { Message } from '../../framework/network/Message.ts';
import { GuideConfig } from './GuideConfig.ts';
import { fingerTargetMap } from './GuideConst.ts';

interface GuideState {
  /** The award of the first login was claimed. */
  got: number;
  /** The open guide teams. */
  gs: number[];
  /** Id of the step to go on from. */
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
  /** The guide teams that were open at the login: they wait for no level. */
  loadGs: number[] | undefined;
  /** How often the tip of each step was closed; of one without a tip, whether the player has seen enough of it. */
  gt: Record<number, number> = {};
  idleTime = 0;
  /** What the player has done since the login, by its request. */
  readonly deeds = new Set<number>();

  async loadData(): Promise<void> {
    const body = await socket.fetch(4651);
    this.#stop();
    socket.addListener(4652, this.#onPush);
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.#stop, this);
    EventMgr.inst.on('TAP_DONE', this.#note, this);
    this.updateData(body, true);
    App.TimerMgr.doTimer(SECOND, 0, this.#idle, this);
  }

  updateData(body: Partial<GuideState>, isLoad = false): void {
    this.updateGot(body.got);
    App.TimerMgr.doTimer(SETTLES_MS, 1, action(() => {
      this.lp = body.lp ?? this.lp;
      // what got lost with the line was seen all the same
      this.gt = { ...body.gt, ...this.gt };
      if (body.gs) this.updateGs(body.gs, isLoad);
      services.guide.checkOpenGuide();
      void allHere()?.then(() => services.guide.checkOpenGuide());
    }), {});
  }

  async finish(team: number): Promise<void> {
    this.updateGs(this.gs?.filter((open) => open !== team));
    const { gs } = await socket.fetch(4653, { gid: team });
    this.updateGs(gs);
  }

  async recordStep(step: number): Promise<void> {
    this.lp = step;
    await socket.fetch(4654, { step });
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
    // the windows that they lead to open at once
    const steps = TableReader.rows('guide_guide').filter(({ team }) => this.gs?.includes(team));
    const views = new Set(steps.map(({ finger }) => fingerTargetMap[finger]?.viewClass));
    for (const view of views) if (view) void loadView(view).catch(tolerate);
  }

  /** Opens a guide team that the server doesn't know of. */
  @action updateGsBySpecialId(team: number): void {
    if (this.gs?.includes(team)) return;
    this.gs = [...(this.gs ?? []), team];
    this.lp = 0;
    services.guide.checkOpenGuide();
  }

  /** The player shoots: the hand that shows whoever rests how to do that has done its work. */
  resetIdleTime(): void {
    this.idleTime = 0;
    if (this.gs?.includes(GuideConfig.automaticid)) this.updateGs();
  }

  /** Whoever does nothing for a while on the battlefield is shown what they could do. */
  #idle() {
    // while the booster fires, taps on the enemy do nothing
    const isIdle = !services.guide.handData && BattleData.getInstance().curLevel <= GuideConfig.automaticLevel && services.ad.clickDuration <= 0;
    this.idleTime = isIdle ? this.idleTime + 1 : 0;
    if (this.idleTime < Number(GuideConfig.getInitValue('time') ?? Infinity)) return;
    this.idleTime = 0;
    if (App.SceneMgr.getCurrScene() === SceneId.IDLE && !isOverScene()) this.updateGsBySpecialId(GuideConfig.automaticid);
  }

  #note({ data: { opcode } }: BusEvent<'TAP_DONE'>) {
    this.deeds.add(opcode);
  }

  #stop() {
    socket.removeListener(4652);
    EventMgr.inst.remove('DO_SOCKET_CLOSE', this.#stop, this);
    EventMgr.inst.remove('TAP_DONE', this.#note, this);
    App.TimerMgr.remove(this.#idle, this);
  }

  readonly #onPush = ({ body }: Message) => this.updateData(body);
}
