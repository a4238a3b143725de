import type { MiniGameHost, UserInfoButton } from '../../src/boot/hosts/MiniGameHost.ts';

interface Answers {
  success?(reply?: any): void;
  fail?(error?: unknown): void;
}

/** The interface of a mini-game host: the same for QQ and WeChat, as far as the client uses it. */
export class MiniGame implements MiniGameHost {
  readonly env = { USER_DATA_PATH: 'user-data' };
  readonly calls: [operation: string, request?: unknown][] = [];
  readonly buttons: { tap(result: object): void }[] = [];
  menuTop = 40;
  isAuthorised = false;
  canRemoveFiles = true;
  #returns: (() => void)[] = [];

  /** The player comes back into the game. */
  show() {
    for (const fn of this.#returns) fn();
  }

  setClipboardData({ data }: { data: string }) {
    this.calls.push(['setClipboardData', data]);
    void globalThis.navigator?.clipboard?.writeText(data).catch(() => {});
  }

  showModal({ title, content, success }: { title: string; content: string } & Answers) {
    this.calls.push(['showModal', { title, content }]);
    success?.({ confirm: true });
  }

  showLoading({ title }: { title: string }) {
    this.calls.push(['showLoading', title]);
  }

  hideLoading() {
    this.calls.push(['hideLoading']);
  }

  setStorageSync(key: string, value: unknown) {
    this.calls.push(['setStorageSync', { key, value }]);
  }

  getSetting({ success }: Answers) {
    queueMicrotask(() => success?.({ authSetting: { 'scope.userInfo': this.isAuthorised } }));
  }

  getSystemInfoSync() {
    const { innerWidth: width, innerHeight: height } = globalThis;
    return { windowWidth: width, windowHeight: height, screenWidth: width, screenHeight: height };
  }

  getMenuButtonBoundingClientRect() {
    return { top: this.menuTop, left: 270 };
  }

  createUserInfoButton(request: object): UserInfoButton {
    this.calls.push(['createUserInfoButton', request]);
    const button = { tap: (_result: object) => {} };
    this.buttons.push(button);
    return {
      onTap: (fn) => (button.tap = fn),
      destroy: () => void this.buttons.splice(this.buttons.indexOf(button), 1),
      hide: () => this.calls.push(['hide']),
      show: () => this.calls.push(['show']),
    };
  }

  openCustomerServiceConversation() {
    this.calls.push(['openCustomerServiceConversation']);
  }

  onShow(fn: () => void) {
    this.#returns.push(fn);
  }

  onKeyboardConfirm(fn: () => void) {
    globalThis.addEventListener?.('keydown', ({ key }) => key === 'Enter' && fn());
  }

  setMessageToFriendQuery(query: object) {
    this.calls.push(['setMessageToFriendQuery', query]);
  }

  getFileSystemManager() {
    return {
      rmdir: ({ dirPath, success, fail }: { dirPath: string } & Answers) => {
        this.calls.push(['rmdir', dirPath]);
        if (this.canRemoveFiles) success?.();
        else fail?.();
      },
    };
  }

  exitMiniProgram() {
    this.calls.push(['exitMiniProgram']);
    globalThis.location?.reload();
  }
}
