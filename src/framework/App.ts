/*
 * Gives access to the framework's services through static getters, which hand a class to singleton
 * and return the shared instance. No getter runs while the class loads, so the order in which
 * services come to life follows their first use. Two steps belong to the connection: init gives
 * the socket its codec, and setXxteaKey stores the key.
 */
import { XxteaUtils } from '../boot/XxteaUtils.ts';
import { DebugUtils } from './timing/DebugUtils.ts';
import { DelayOptMgr } from './timing/DelayOptMgr.ts';
import { DisplayUtils } from './DisplayUtils.ts';
import { JsonMsg } from './network/JsonMsg.ts';
import { MCMgr } from './animation/MCMgr.ts';
import { MCUtils } from './animation/MCUtils.ts';
import { MsgCenter } from './network/MsgCenter.ts';
import { ResourceMgr } from './resources/ResourceMgr.ts';
import { ResourceUtils } from './resources/ResourceUtils.ts';
import { SceneMgr } from './views/SceneMgr.ts';
import { singleton } from './singleton.ts';
import { Socket } from './network/Socket.ts';
import { SoundMgr } from './SoundMgr.ts';
import { StageUtils } from './views/StageUtils.ts';
import { TimerManager } from './timing/TimerManager.ts';
import { ViewMgr } from './views/ViewMgr.ts';

/** The framework's services, each made when it is first asked for. */
export class App {
  static get Socket() {
    return singleton(Socket);
  }

  static get ViewMgr() {
    return singleton(ViewMgr);
  }

  static get SceneMgr() {
    return singleton(SceneMgr);
  }

  static get DebugUtils() {
    return singleton(DebugUtils);
  }

  static get MsgCenter() {
    return singleton(MsgCenter);
  }

  static get TimerMgr() {
    return singleton(TimerManager);
  }

  static get XxteaUtils() {
    return singleton(XxteaUtils);
  }

  static get DisplayUtils() {
    return singleton(DisplayUtils);
  }

  static get StageUtils() {
    return singleton(StageUtils);
  }

  static get SoundMgr() {
    return singleton(SoundMgr);
  }

  static get ResourceUtils() {
    return singleton(ResourceUtils);
  }

  static get ResourceMgr() {
    return singleton(ResourceMgr);
  }

  static get MCUtils() {
    return singleton(MCUtils);
  }

  static get MCMgr() {
    return singleton(MCMgr);
  }

  static get DelayOptMgr() {
    return singleton(DelayOptMgr);
  }

  /** Installs the codec of the connection. */
  static init() {
    // The socket gets its codec here, so this has to run before messages can be encoded or
    // decoded.
    App.Socket.initServer(new JsonMsg());
  }

  static setXxteaKey(key: string) {
    // The key sits on the class and not on the codec's instance, so it can arrive after init, and
    // it replaces an earlier one.
    JsonMsg.XXTEA_KEY = key;
  }
}
