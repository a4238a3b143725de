// a Content-Security-Policy may forbid code that is made while it runs
import 'pixi.js/unsafe-eval';
import {
  DOMAdapter, extensions, FilterPipe, FilterSystem, getTestContext, GraphicsContextSystem, GraphicsPipe, NineSliceSpritePipe, Rectangle, Sprite, Texture,
  WebGLRenderer,
} from 'pixi.js';
import { hearGestures } from './sound/audio.ts';
import { files } from './resources/files.ts';
import { loadFont } from './text/fonts.ts';
import { drawWords } from './text/words.ts';
import { frameSteps } from './animation/frameSteps.ts';
import { redrawLabels } from './text/Label.ts';
import { after, isPaused, runFrame, runtime, setPaused } from './loop.ts';
import { forgetDrawnTextures } from './display/batchTextures.ts';
import { drawTheRest } from './display/drawTheRest.ts';
import { own, screen } from './display/own.ts';
import { stage, windowResized } from './display/Stage.ts';
import { fingerBroken, fingerDown, fingerMoved, fingerUp } from './display/touches.ts';

// by name: PixiJS's own lists bring the same for other ways to draw
extensions.add(FilterSystem, FilterPipe, GraphicsPipe, GraphicsContextSystem, NineSliceSpritePipe);

/** More real pixels than this for one of the page cost more than anybody sees. */
const MAX_PIXEL_RATIO = 3;
const KEYBOARD_GOES_MS = 500;
/** Who draws a picture at half its size and back again, a few times, sees it out of focus. */
const BLUR = [1 / 4, 1 / 8, 1 / 16, 1 / 8, 1 / 4];

/**
 * Puts the game's canvas into the page and starts the frames. The page calls it once. What is put on the stage right
 * after the call asks for its files while the renderer, which takes the longest, gets ready.
 */
export async function startEngine(parent: HTMLElement = document.body) {
  const canvas = document.createElement('canvas');
  canvas.style.cssText = 'display: block; position: absolute; touch-action: none; user-select: none';
  parent.append(canvas);
  const size = followWindow();
  await undefined;
  forgetDrawnTextures();
  const renderer = new WebGLRenderer();
  const fitCanvas = canvasFitter(canvas, size);
  // a canvas that has its size before its context is made isn't made twice
  fitCanvas((width, height, resolution) => {
    canvas.width = Math.round(width * resolution);
    canvas.height = Math.round(height * resolution);
  });
  const { stageWidth: width, stageHeight: height } = stage;
  const context = contextOf(canvas);
  await renderer.init({
    canvas, context, width, height, resolution: screen.resolution, backgroundAlpha: 0, antialias: true, skipExtensionImports: true,
  });
  drawTheRest(renderer);
  screen.canvas = canvas;
  screen.photograph = (target, width, height, x) => {
    const { isRenderGroup } = target;
    const { source } = renderer.textureGenerator.generateTexture({ target, frame: new Rectangle(x, 0, width, height) });
    // PixiJS makes it a group of its own, whose renderer would never let go of what was in it
    target.isRenderGroup = isRenderGroup;
    return source;
  };

  screen.blur = (target, width, height) => {
    const frame = new Rectangle(0, 0, width, height);
    const { isRenderGroup } = target;
    let { source } = renderer.textureGenerator.generateTexture({ target, frame, resolution: BLUR[0] });
    target.isRenderGroup = isRenderGroup;
    for (const resolution of BLUR.slice(1)) {
      const sharper = Object.assign(new Sprite(new Texture({ source })), { width, height });
      source = renderer.textureGenerator.generateTexture({ target: sharper, frame, resolution }).source;
      sharper.destroy({ texture: true, textureSource: true });
    }
    return source;
  };

  canvas.addEventListener('webglcontextrestored', () => {
    // PixiJS brings its own things back, but believes that some textures are still bound
    renderer.resetState();
    screen.changed = true;
  });
  document.addEventListener('visibilitychange', () => setPaused(document.hidden));
  hearFingers(canvas);
  hearGestures();
  void loadFont('start');
  files.words = drawWords;
  const resize = renderer.resize.bind(renderer);
  frameSteps.draw = () => {
    fitCanvas(resize);
    if (!screen.changed && !screen.moving) return;
    screen.changed = screen.moving = false;
    renderer.render({ container: stage[own].view });
  };
  runFrames();
}

/** PixiJS would make a second context to ask how exactly shaders count, which costs a phone as much as the first. */
function contextOf(canvas: HTMLCanvasElement): WebGL2RenderingContext | null {
  const context = canvas.getContext('webgl2', { alpha: true, antialias: true, stencil: true });
  if (!context) return null;
  const adapter = DOMAdapter.get();
  DOMAdapter.set({ ...adapter, createCanvas: () => ({ getContext: () => context }) as never });
  getTestContext();
  DOMAdapter.set(adapter);
  return context;
}

interface Size { width: number; height: number }

/** The room that the game has in the page. A phone's keyboard lies over the game, it doesn't make it smaller. */
function followWindow(): Readonly<Size> {
  const size = { width: 0, height: 0 };
  const read = () => {
    const { innerWidth: width, innerHeight: height } = window;
    const field = document.activeElement?.matches('input, textarea') ? document.activeElement : undefined;
    showField(field);
    if (field && width === size.width && height < size.height) return;
    Object.assign(size, { width, height });
    stage[windowResized](width, height);
  };
  read();
  window.addEventListener('resize', read);
  // the keyboard takes a moment to go; captured, since the field leaves the page when it hears of it
  document.addEventListener('blur', () => after(KEYBOARD_GOES_MS, read), true);
  return size;
}

/** A phone's keyboard may lie over the field that the player writes in: the whole page then moves up. */
function showField(field?: Element) {
  const { style } = document.documentElement;
  style.translate = '';
  const hidden = field ? field.getBoundingClientRect().bottom - window.innerHeight : 0;
  if (hidden > 0) style.translate = `0 ${-hidden}px`;
}

/** The renderer works in stage pixels; its resolution makes them real ones. */
function canvasFitter({ style }: HTMLCanvasElement, size: Readonly<Size>) {
  let fitted = '';
  return (resize: (width: number, height: number, resolution: number) => void) => {
    const { stageWidth, stageHeight } = stage;
    const { devicePixelRatio } = window;
    const { width, height } = size;
    const sizes = `${stageWidth} ${stageHeight} ${width} ${height} ${devicePixelRatio}`;
    if (sizes === fitted) return;
    fitted = sizes;
    const scale = Math.min(width / stageWidth, height / stageHeight);
    screen.resolution = scale * Math.min(devicePixelRatio, MAX_PIXEL_RATIO);
    resize(stageWidth, stageHeight, screen.resolution);
    redrawLabels();
    style.left = `${(width - stageWidth * scale) / 2}px`;
    style.top = `${(height - stageHeight * scale) / 2}px`;
    style.width = `${stageWidth * scale}px`;
    style.height = `${stageHeight * scale}px`;
    screen.changed = true;
  };
}

function hearFingers(canvas: HTMLCanvasElement) {
  const point = ({ clientX, clientY }: PointerEvent): [number, number] => {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    return [((clientX - left) / width) * stage.stageWidth, ((clientY - top) / height) * stage.stageHeight];
  };
  const hear = (type: string, fn: (event: PointerEvent) => void) =>
    canvas.addEventListener(type, (event) => fn(event as PointerEvent));
  hear('pointerdown', (event) => {
    if (event.button !== 0) return;
    // moves and the end are ours, wherever the finger is by then
    canvas.setPointerCapture(event.pointerId);
    fingerDown(stage, event.pointerId, ...point(event));
  });
  hear('pointermove', (event) => fingerMoved(event.pointerId, ...point(event)));
  hear('pointerup', (event) => {
    fingerMoved(event.pointerId, ...point(event));
    fingerUp(stage, event.pointerId);
  });
  hear('pointercancel', ({ pointerId }) => fingerBroken(pointerId));
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
}

/** One frame for each picture of the display, or fewer when it is faster than the stage wants: of 90 a second, 60. */
function runFrames() {
  let due = 0;
  const frame = (time: number) => {
    requestAnimationFrame(frame);
    const step = 1000 / stage.frameRate;
    // displays are never quite on time
    if (isPaused() || runtime.isHeld || time < due - step / 4) return;
    // a little early, so that a display of just over 60 a second never loses one
    due = Math.min(Math.max(due, time - step) + step, time + step * 0.95);
    runFrame();
  };
  requestAnimationFrame(frame);
}
