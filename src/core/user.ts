import { action, observable } from 'mobx';
import { EventMgr } from '../boot/EventMgr.ts';
import { FunctionID } from '../boot/FunctionID.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { now } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import type { Message } from '../framework/network/Message.ts';
import { onItsWay } from './arrival.ts';
import { debug } from './debug.ts';
import type { Brought } from './Feature.ts';
import { brought } from './features.ts';
import { type Loads, loadMeanwhile } from './loads.ts';
import { services } from './services.ts';
import { socket } from './socket.ts';

type StoreClasses = Brought<'stores'>;
/** The player's data: one store a system. */
export type Stores = { [Name in keyof StoreClasses]: InstanceType<StoreClasses[Name]> };

type Taken<Store extends keyof Stores, Name extends keyof Stores[Store]> =
  Stores[Store][Name] extends (body: infer Body) => unknown ? Body : never;
/** Who the role is. Each store takes its own fields, and each later push some of them. */
type RoleRecord = Taken<'userInfo', 'parseData'> & Taken<'level', 'parseData'> & Taken<'resource', 'parseData'>
  & Taken<'userVip', 'parseData'> & Taken<'userProperty', 'parseData'> & Taken<'server', 'parseData'>
  & Taken<'appearance', 'parsData'> & Taken<'userSetting', 'parsData'>;

declare global {
  interface Protocol {
    2001: (asked: { openId?: string }) => RoleRecord;
    2002: () => Partial<RoleRecord> & Taken<'hero', 'pushUpdate'>;
  }
}

const SECOND = 1000;

export interface User extends Stores {}

/** The root of everything that the game server has told about the player. */
export class User {
  /** Whether anything can be bought on this host. */
  @observable accessor rechargeAvaiable = true;
  #lastUpdate: number | undefined;

  createUserModels() {
    this.addStores(brought.stores);
    this.checkRecharge();
    EventMgr.inst.on(MainEvent.RECHARGE, this.checkRecharge, this);
    services.bagUpdate.addBagPushListener('ua', this.onAvatarUpdate, this);
  }

  addStores(stores: typeof brought.stores) {
    for (const [name, Store] of Object.entries(stores)) (this as Record<string, unknown>)[name] = new Store();
  }

  @action checkRecharge() {
    this.rechargeAvaiable = platform.checkFuncON(FunctionID.RECHARGE);
  }

  /** Who the role is and how far it has come: all else needs this. */
  async loadData() {
    const { body } = await socket.request(2001, { openId: platform.sdkData?.openid });
    this.registerPushMsg();
    for (const store of [this.userInfo, this.level, this.resource, this.userVip, this.userProperty, this.server]) {
      store.parseData(body);
    }
    this.appearance.parsData(body);
    this.userSetting.parsData(body);
    await this.levels.loadData();
  }

  /** The systems that every role has, all at the same time. Fails without those that are needed; the others may come later. */
  async loadOtherSystem(needed: readonly Loads[] = []): Promise<void> {
    debug.regGm();
    const others = brought.atLogin.flatMap((stores) => stores()).filter((store) => !needed.includes(store));
    await Promise.all([loadMeanwhile(others), ...needed.map((store) => store.loadData())]);
  }

  loadActivityInfo(): Promise<void> {
    // from now on it hears which activities end
    void services.activity;
    services.activityConfig.initActivityConfig();
    return loadMeanwhile([this.activity]);
  }

  /** Starts the countdowns of all systems, or starts them anew: the first step then makes up for the time between. */
  startFixedUpdate() {
    this.#lastUpdate ??= now();
    App.TimerMgr.remove(this.#tick, this);
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
  }

  /** Whoever shows any of these times redraws once. A system that fails doesn't hold up the others. */
  @action update(ms: number) {
    for (const tick of brought.tick) {
      try {
        tick(ms);
      } catch (error) {
        console.error(error);
      }
    }
  }

  registerPushMsg() {
    socket.removeListener(2002);
    socket.addListener(2002, this.#onPush);
  }

  updateAvatarPush(body: any) {
    this.server.pushUpdate(body);
    this.userInfo.pushUpdate(body);
    this.userProperty.updateAvatarPush(body);
    this.userSetting.pushUpdate(body);
    this.hero.pushUpdate(body);
  }

  /** What the bag's push tells of the role itself. */
  @action onAvatarUpdate({ l, v, vp }: { l?: number; v?: number; vp?: number }) {
    if (l) this.level.parseData({ l });
    if (v) this.userVip.pushUpdate({ v, vp });
  }

  #tick() {
    const time = now();
    const elapsed = time - this.#lastUpdate!;
    this.#lastUpdate = time;
    this.update(elapsed);
  }

  readonly #onPush = ({ body }: Message) => this.updateAvatarPush(body);
}

Object.setPrototypeOf(User.prototype, onItsWay);

/** The player who is logged in. Made by the game when it starts, and anew for another role. */
export let user: User;

export function newUser(): User {
  user = new User();
  // only now: the stores may know each other through `user` from their first moment on
  user.createUserModels();
  return user;
}

/** For tests: a player who has these stores alone. */
export function playWith(stores: { [Name in keyof Stores]?: Partial<Stores[Name]> } & { rechargeAvaiable?: boolean }) {
  user = Object.assign(new User(), stores) as User;
  return user;
}

onReset(() => {
  user = undefined as unknown as User;
});
