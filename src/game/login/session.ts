import { EventMgr } from '../../boot/EventMgr.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { onReset } from '../../engine/reset.ts';

/** Texts of the login side. Confirming any of them leads back to the login screen. */
export const LoginText = { FAILED: 2, ELSEWHERE: 3, LOST: 4 } as const;

const initial = {
  /** From the login tap until the way back to the login screen. */
  isOpen: false,
  /** Since that tap a scene was entered: a lost connection is restored behind it. */
  hasScene: false,
};

/** The player's visit to the game. */
export const session = { ...initial };

/** Tells the player that it can't go on, unless the session is over anyway. */
export function breakOff(text: number): void {
  if (session.isOpen) EventMgr.inst.event(MainEvent.LOGIN_TIPS, LoginUtil.tr(text));
}

onReset(() => Object.assign(session, initial));
