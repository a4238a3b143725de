import { EventMgr } from '../boot/EventMgr.ts';
import { App } from './App.ts';
import { dropRoleInstances } from './singleton.ts';

/** Ends all that still calls an object which is about to be dropped. */
export function forget(owner: object) {
  EventMgr.inst.forget(owner);
  App.TimerMgr.removeAll(owner);
  App.MsgCenter.removeAll(owner);
}

/** Another role has logged in: views and instances of the last one go, and are made anew when asked for. */
export function startNewRole() {
  App.ViewMgr.clear();
  for (const instance of dropRoleInstances()) forget(instance);
}
