/*
 * Answers platform requests on the spot, so that game flows can run without a real host. Setting
 * up registers bus listeners and switches on a few functions; afterwards the bus drives the
 * handlers. Word filtering still goes to the service, while saving to the desktop and subscribing
 * count as successful at once.
 */
import { EventMgr } from '../EventMgr.ts';
import { FunctionID } from '../FunctionID.ts';
import { MainEvent } from '../MainEvent.ts';
import type { RoleReport, WordFilterRequest } from '../Platform.ts';
import { PlatformAdapter } from '../PlatformAdapter.ts';
import { digest, filterByService } from './wordFilter.ts';

/** For development, and for every host that nobody knows. */
export class DebugPlatform extends PlatformAdapter {
  readonly wxActivityData: { isSubscribe?: boolean } = {};

  override init(): boolean {
    super.init();
    EventMgr.inst.on(MainEvent.SHIELDLIBRARY, this.shieldLibrary, this);
    EventMgr.inst.on(MainEvent.SAVEAPPTODESKTOP, this.saveAppToDesktop, this);
    this.enableFunc(FunctionID.FIGHT_TEST);
    this.enableFunc(FunctionID.SUBSCRIBE_MESSAGE);
    EventMgr.inst.on(MainEvent.SUBSCRIBE, this.subscribe, this);
    this.enableFunc(FunctionID.FOLLOW);
    return true;
  }

  override updateRole(report: RoleReport): void {
    console.log('角色上报：', report);
  }

  hex_md5(record: Record<string, string>): string {
    return digest(record);
  }

  shieldLibrary({ data }: { data: WordFilterRequest }): void {
    filterByService(data);
  }

  saveAppToDesktop({ data }: { data: { callback(): void; callbackTarget?: unknown } }): void {
    data.callback.call(data.callbackTarget);
  }

  /**
   * The flag is set before the event goes out, so a listener that reads wxActivityData while
   * handling SUBSCRIBE_CALLBACK already finds true.
   */
  subscribe(): void {
    this.wxActivityData.isSubscribe = true;
    EventMgr.inst.event(MainEvent.SUBSCRIBE_CALLBACK);
  }
}
