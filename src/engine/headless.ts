import { createRequire } from 'node:module';
import { createCanvas, GlobalFonts, Image } from '@napi-rs/canvas';

// What PixiJS needs of a browser to measure texts and shapes in Node. Nothing is drawn there.

const FONT = 'Noto Sans SC';
const { resolve } = createRequire(import.meta.url);

// PixiJS reads it while it is imported; Node has none before version 21
if (!globalThis.navigator) {
  Object.defineProperty(globalThis, 'navigator', { value: { userAgent: 'node' }, configurable: true, writable: true });
}

if (!GlobalFonts.has(FONT)) {
  for (const weight of [700, 900]) {
    const file = `@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified-${weight}-normal.woff2`;
    GlobalFonts.registerFromPath(resolve(file), FONT);
  }
}

const { DOMAdapter } = await import('pixi.js');
DOMAdapter.set({
  createCanvas: (width = 1, height = 1) => createCanvas(width, height) as any,
  createImage: () => new Image() as any,
  getCanvasRenderingContext2D: () => createCanvas(1, 1).getContext('2d').constructor as any,
  getWebGLRenderingContext: () => class {} as any,
  getNavigator: () => ({ userAgent: 'node', gpu: null }),
  getBaseUrl: () => 'http://localhost/',
  getFontFaceSet: () => null,
  fetch: (url, options) => fetch(url, options),
  parseXML: () => {
    throw new Error('No XML documents without a browser');
  },
});
