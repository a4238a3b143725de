import { adapterSettings } from './AdapterSettings.ts';

interface FrameWindow {
  parent?: { postMessage(message: string, origin: string): void };
  addEventListener?(type: 'message', fn: (event: { source: unknown; origin: string; data: any }) => void): void;
}

const page = globalThis as unknown as FrameWindow;

/** The publisher's page, when it holds the client in a frame. Both ways only its own origin counts. */
export const enclosingFrame = {
  post(message: object) {
    const { frameOrigin } = adapterSettings();
    if (frameOrigin && page.parent !== page) page.parent?.postMessage(JSON.stringify(message), frameOrigin);
  },

  listen(fn: (message: any) => void) {
    const { frameOrigin } = adapterSettings();
    page.addEventListener?.('message', ({ source, origin, data }) => {
      if (page.parent !== page && source === page.parent && origin === frameOrigin) fn(data);
    });
  },
};
