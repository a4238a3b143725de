import { BuriedPoint } from '../../boot/BuriedPoint.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GuildRecoordIndex } from '../../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { MainData } from '../../boot/MainData.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { socket } from '../../core/socket.ts';
import { tolerate } from '../../engine/faults.ts';
import { after, cancel } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { Log } from '../../framework/Log.ts';
import type { Message } from '../../framework/network/Message.ts';
import { LOGIN } from '../../framework/network/SocketClient.ts';
import { singleton } from '../../framework/singleton.ts';
import { SocketConst } from '../../framework/network/SocketConst.ts';
import { breakOff, LoginText, session } from './session.ts';

declare global {
  interface Protocol {
    /** The account's role on a server begins to play. */
    102: (asked: Login) => { key: string };
  }
}

interface Login {
  uid: string | number;
  token: string;
  sid: string | number;
  channel?: string | number;
  /** The phone's system, as the host tells it. */
  os?: number;
  ver?: number;
  /** The game logs in by itself, to go on after the login with this key: it must not end one that has come since. */
  goOn?: string;
}

const LOGGED_IN_ELSEWHERE = 101;
const CONNECT_TIME_OUT = 5000;
const SUCCESS = 200;
/** What the server ends a login with that another device has replaced. */
const REPLACED = [204, 205];

/** The login at the game server: connects, names the account, and hears when the line ends. */
export class AccountProxy {
  static readonly keep = true;
  /** What the server called the last login. */
  #lastKey = '';
  /** Ends the attempt that is under way. */
  #abandon = () => {};

  static getInst() {
    return singleton(AccountProxy);
  }

  /** Connects to the chosen server. Done when the line is open, or after 5 s; the login itself goes on. */
  accloginReq(): Promise<void> {
    LoginUtil.report(GuildRecoordIndex.record16, BuriedPoint.point19);
    this.#abandon();
    return new Promise((done) => {
      const connected = socket.receiveServerMsgOnce(SocketConst.SOCKET_CONNECT, () => {
        done();
        void this.#login();
      }, this);
      // not a timer of the game: those stand still while data loads
      const check = after(CONNECT_TIME_OUT, () => {
        const isConnected = App.Socket.isConnecting();
        console.log('是否连接成功?:', isConnected);
        done();
        if (!isConnected) EventMgr.inst.event('DO_SOCKET_CLOSE');
      });
      this.#abandon = () => {
        cancel(check);
        App.MsgCenter.removeListener(SocketConst.SOCKET_CONNECT, connected, socket);
        done();
      };
      App.Socket.connect(MainData.accountData.lastServer!.ad);
    });
  }

  /** Back to the login screen: nothing of the connection is of interest any more. */
  leave() {
    this.#abandon();
    this.socketClose();
    socket.socketClose();
    App.Socket.close();
  }

  accLoginRes({ head: { state }, body }: Message<{ key: string }>) {
    const { accountData: account } = MainData;
    if (state !== SUCCESS) {
      console.error('错误', state, '请重新登录。');
      if (account.reconnect && REPLACED.includes(state)) this.#leaveToOther();
      else breakOff(LoginText.FAILED);
      return;
    }
    this.#lastKey = body.key;
    App.setXxteaKey(`${body.key}${account.uid}`);
    account.reconnectNum = 0;
    // what it said of the lost line is over
    MainData.loginTips?.removeSelf();
    EventMgr.inst.event('LOGIN_COMPLETE');
  }

  roleLoginOut({ head: { state } }: Message) {
    if (MainData.loginTips?.stage || !REPLACED.includes(state)) return;
    this.#leaveToOther();
  }

  /** Two devices would throw each other out for ever. */
  #leaveToOther() {
    const { accountData: account } = MainData;
    account.reconnectNum = account.reconnectMax;
    breakOff(LoginText.ELSEWHERE);
  }

  onDisconn() {
    Log.trace('socket close 全局广播');
    EventMgr.inst.event('DO_SOCKET_CLOSE');
  }

  socketClose() {
    socket.removeServerMsg(SocketConst.SOCKET_CLOSE, this.onDisconn, this);
    socket.removeServerMsg(LOGGED_IN_ELSEWHERE, this.roleLoginOut, this);
    EventMgr.inst.remove('DO_SOCKET_CLOSE', this.socketClose, this);
    this.#abandon();
    this.#abandon = () => {};
  }

  async #login() {
    console.log('连接成功');
    LoginUtil.report(GuildRecoordIndex.record17, BuriedPoint.point20);
    socket.receiveServerMsg(SocketConst.SOCKET_CLOSE, this.onDisconn, this);
    socket.receiveServerMsg(LOGGED_IN_ELSEWHERE, this.roleLoginOut, this);
    // before `AccountCtrl`, which starts the next attempt
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.socketClose, this, false, 1);
    const attempt = this.#abandon;
    const { uid, token, channel, lastServer, reconnect } = MainData.accountData;
    const request = {
      uid, token, channel, os: platform.getOs(), sid: lastServer!.id, ver: 0,
      ...(reconnect && { goOn: this.#lastKey }),
    };
    const reply = await socket.byItself(() => socket.request(LOGIN, request, false)).catch(tolerate);
    if (attempt !== this.#abandon || !session.isOpen) return;
    if (reply) {
      this.accLoginRes(reply);
      return;
    }
    // a line on which nobody answers is a lost one
    console.warn('错误', LOGIN, '没有回复');
    App.Socket.close();
    EventMgr.inst.event('DO_SOCKET_CLOSE');
  }
}
