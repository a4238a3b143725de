import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { socket } from '../../core/socket.ts';
import { App } from '../../framework/App.ts';
import { Log } from '../../framework/Log.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ActivityEvent } from './ActivityEvent.ts';
import type { ActivityRecord } from './ActivityResVO.ts';
import { type ActivityModels, activityRegistry } from './activityRegistry.ts';

declare global {
  interface Protocol {
    /** All activities that there are, at each login. */
    2101: () => { list: ActivityRecord[] };
    /** One begins, is taken away, has changed. */
    2102: () => ActivityRecord;
    2103: () => ActivityRecord;
    2107: () => ActivityRecord;
    /** A new day. */
    2105: () => { list?: ActivityRecord[] };
    /** The player has looked at one. */
    2120: (asked: { actId: number }) => { actRed: number };
  }
}

const SECOND = 1000;
const CLOSED = 2;

/** The activities of the server's calendar. */
export class ActivityModel {
  /** One for each activity that the game knows, whether it runs or not. */
  readonly models = Object.fromEntries(
    Object.entries(activityRegistry()).map(([id, conf]) => [id, conf.createModel()]),
  ) as ActivityModels;
  readonly _availableActs = observable.array<number>();
  /** Those that live from payments. */
  readonly _bannedActs = new Set<number>();

  /** Those that the server has told of and not taken away, by id; newer ones follow. */
  @computed get availableActs(): readonly number[] {
    return [...this._availableActs];
  }

  async loadData(): Promise<void> {
    const { list } = await socket.fetch(2101);
    this.initLoad(logged(list));
    socket.addListener(2102, this.#onOpen);
    socket.addListener(2103, this.#onRemove);
    socket.addListener(2105, this.#onNewDay);
    socket.addListener(2107, this.#onRefresh);
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.#stop, this);
    this.startTimer();
  }

  startTimer(): void {
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
  }

  /** An activity that lives from payments, where nothing can be bought. */
  isActBanned(id: number): boolean {
    return !platform.checkFuncON(FunctionID.RECHARGE) && this._bannedActs.has(id);
  }

  @action initLoad(list: readonly ActivityRecord[]): void {
    this._availableActs.clear();
    this._bannedActs.clear();
    for (const record of list) this.#announce(record);
    for (const record of list) this.models[record.id]?.init(record);
  }

  /** Answers whether it was news. */
  #announce({ id, actTemp }: ActivityRecord): boolean {
    if (this._availableActs.includes(id)) return false;
    this._availableActs.push(id);
    if (actTemp?.sh === 1) this._bannedActs.add(id);
    return true;
  }

  #find(id: number) {
    const model = this.models[id];
    if (!model) console.warn('本地缺少活动', id, '的配置');
    return model;
  }

  readonly #onOpen = action(({ body }: Message<ActivityRecord>) => {
    this.#announce(body);
    this.#find(body.id)?.init(body);
  });

  readonly #onRefresh = action(({ body }: Message<ActivityRecord>) => {
    const isNew = this.#announce(body);
    const model = this.#find(body.id);
    if (!model) return;
    model.update(body);
    if (!isNew && body.rs !== undefined && body.actState === CLOSED) EventMgr.inst.event(ActivityEvent.CLOSE, body.id);
  });

  readonly #onRemove = action(({ body }: Message<ActivityRecord>) => {
    this._availableActs.remove(body.id);
    const model = this.#find(body.id);
    if (!model) return;
    model.rm(body);
    EventMgr.inst.event(ActivityEvent.REMOVE, body.id);
  });

  readonly #onNewDay = action(({ body }: Message<{ list?: ActivityRecord[] }>) => {
    for (const record of logged(body.list ?? [])) {
      this.models[record.id]?.update(record);
      this.models[record.id]?.dailyReset();
    }
  });

  @action #tick(ms: number) {
    for (const model of Object.values(this.models)) {
      model!.onFixedUpdate(ms / SECOND);
      model!.onFixedUpdateMillSecond(ms);
    }
  }

  /** Without a line nothing counts down: the next login tells anew how much time is left. */
  #stop() {
    EventMgr.inst.remove('DO_SOCKET_CLOSE', this.#stop, this);
    for (const opcode of [2102, 2103, 2105, 2107]) socket.removeListener(opcode);
    App.TimerMgr.remove(this.#tick, this);
  }
}

/** By id. For who looks into the console. */
function logged(list: readonly ActivityRecord[]): ActivityRecord[] {
  const sorted = [...list].sort((a, b) => a.id - b.id);
  Log.trace(new Map(sorted.map((record) => [record.id, record])));
  return sorted;
}
