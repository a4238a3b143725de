/**
 * Describes the parts of the host interfaces that the platform classes call, with no code at run
 * time. Requests mix in these optional callbacks, so results arrive through success or fail.
 * Methods marked optional may be absent on a host, so callers have to test for them or use
 * optional chaining.
 */
interface Done {
  success?(reply?: any): void;
  fail?(error?: unknown): void;
}

export interface UserInfoButton {
  /**
   * A result without userInfo is treated by MiniGamePlatform as a refusal.
   */
  onTap(fn: (result: { userInfo?: unknown }) => void): void;
  destroy(): void;
  hide(): void;
  show(): void;
}

/** The interface that mini-game hosts give to their games, as far as it is used. */
export interface MiniGameHost {
  /**
   * MiniGamePlatform.clearCache appends /resource to this path to find the directory it deletes.
   */
  readonly env: { USER_DATA_PATH: string };
  setClipboardData(request: { data: string } & Done): void;
  showModal(request: { title: string; content: string; showCancel?: boolean } & Done): void;
  showLoading(request: { title: string }): void;
  hideLoading(): void;
  setStorageSync(key: string, value: unknown): void;
  getSetting(request: Done): void;
  getSystemInfoSync?(): { windowWidth: number; windowHeight: number; screenWidth?: number; screenHeight?: number };
  getMenuButtonBoundingClientRect?(): { top: number; left: number };
  createUserInfoButton(request: object): UserInfoButton;
  openCustomerServiceConversation?(request: object): void;
  onShow(fn: () => void): void;
  onKeyboardConfirm?(fn: () => void): void;
  setMessageToFriendQuery?(query: { shareMessageToFriendScene: number }): void;
  getFileSystemManager(): { rmdir(request: { dirPath: string; recursive: boolean } & Done): void };
  exitMiniProgram(request?: object): void;
  /** Newer hosts have it. */
  restartMiniProgram?(request?: object): void;
}

/** The clipboard of the video site. */
export interface VideoSiteHost {
  setClipboardData(request: { data: string } & Done): void;
  getClipboardData(request: Done): void;
}
