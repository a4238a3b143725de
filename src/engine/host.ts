type Receive = (text: string) => void;

/** What a phone app puts into the page: named calls with one text, each way. */
interface AppBridge {
  call(name: string, text: string): void;
  /** Set here; the app runs it. */
  receive?(name: string, text: string): void;
}

const receivers = new Map<string, Receive>();
const page = globalThis as typeof globalThis & { appBridge?: AppBridge };

/** The window or app around the client. */
export const host = {
  /** The window in page pixels. */
  get innerWidth(): number {
    return page.innerWidth;
  },

  get innerHeight(): number {
    return page.innerHeight;
  },

  /** A phone or tablet, not a computer. */
  get isMobile(): boolean {
    return ['iOS', 'Android'].includes(host.os) || /Mobile/.test(host.userAgent);
  },

  get os(): string {
    const agent = host.userAgent;
    // tablets pass themselves off as computers, but those have no touch screen
    if (/iPhone|iPad|iPod/.test(agent) || (/Macintosh/.test(agent) && navigator.maxTouchPoints > 1)) return 'iOS';
    if (/Android/.test(agent)) return 'Android';
    if (/Windows/.test(agent)) return 'Windows';
    return /Macintosh/.test(agent) ? 'macOS' : 'Linux';
  },

  get userAgent(): string {
    return navigator.userAgent;
  },

  /** The server has a newer version, and the player was told. */
  isOutdated: false,

  /** Hears of each file that the server was asked for, and whether it's there. */
  fileAsked: (_isThere: boolean): void => {},

  /** Fixes the page's first canvas in place. */
  pinCanvas() {
    const canvas = globalThis.document?.querySelector('canvas');
    if (canvas) canvas.style.position = 'fixed';
  },

  copyText(text: string): boolean {
    if (!globalThis.document) return false;
    const field = document.createElement('textarea');
    field.value = text;
    field.readOnly = true;
    field.style.cssText = 'position: fixed; opacity: 0';
    document.body.append(field);
    field.select();
    try {
      return document.execCommand('copy');
    } catch {
      return false;
    } finally {
      field.remove();
    }
  },

  reload() {
    globalThis.location?.reload();
  },

  /** Calls the app around the page; without one nothing happens. */
  call(name: string, text: string) {
    page.appBridge?.call(name, text);
  },

  /** Hears the app's calls of that name. */
  listen(name: string, fn: Receive) {
    receivers.set(name, fn);
    if (page.appBridge) page.appBridge.receive = (called, text) => receivers.get(called)?.(text);
  },
};

/** Something is wrong, but goes on. */
export function warn(text: string): void {
  console.warn(text);
}
