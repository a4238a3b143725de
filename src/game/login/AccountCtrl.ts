import { EventMgr } from '../../boot/EventMgr.ts';
import { MainData } from '../../boot/MainData.ts';
import { i18n } from '../../core/i18n.ts';
import { isPaused, onResume } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AccountProxy } from './AccountProxy.ts';
import { breakOff, LoginText, session } from './session.ts';

const RECONNECTING = 9101;

/** Restores a lost connection while the player is in a scene, and says so when it can't. */
export class AccountCtrl {
  static readonly keep = true;
  /** The line was lost while nobody looked. */
  #isHeldBack = false;

  static getInst() {
    return singleton(AccountCtrl);
  }

  init() {
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.disconnect, this);
    EventMgr.inst.on('LOGIN_COMPLETE', () => ToastUtils.take(i18n(RECONNECTING)));
    onResume(this.comeBack, this);
  }

  disconnect() {
    // what the login screen's visitor left running may still try to send
    if (!session.isOpen) return;
    const { accountData: account } = MainData;
    if (!session.hasScene) {
      breakOff(LoginText.FAILED);
    } else if (isPaused()) {
      // phones give hidden games no line: all tries would be used up when the player comes back
      this.#isHeldBack = true;
    } else if (account.reconnectNum < account.reconnectMax) {
      account.reconnect = true;
      account.reconnectNum++;
      console.warn(`网络连接已断开~,正在为你尝试第${account.reconnectNum}次重连...`);
      // the army leaves the field meanwhile: nobody should take that for a fault of the game
      if (account.reconnectNum === 1) ToastUtils.show(RECONNECTING);
      void AccountProxy.getInst().accloginReq();
    } else {
      breakOff(LoginText.LOST);
    }
  }

  comeBack() {
    if (!this.#isHeldBack) return;
    this.#isHeldBack = false;
    this.disconnect();
  }
}
