import 'pixi.js/filters';
import 'pixi.js/graphics';
import 'pixi.js/mesh';
import 'pixi.js/sprite-nine-slice';
import 'pixi.js/sprite-tiling';
import { WebGLRenderer } from 'pixi.js';
import './skinClasses.ts';
import { hearGestures } from './audio.ts';
import { loadFonts } from './fonts.ts';
import { frameSteps } from './frameSteps.ts';
import { redrawLabels } from './Label.ts';
import { isPaused, runFrame, setPaused } from './loop.ts';
import { own, screen } from './own.ts';
import { stage, windowResized } from './Stage.ts';
import { fingerBroken, fingerDown, fingerMoved, fingerUp } from './touches.ts';

/** More real pixels than this for one of the page cost more than anybody sees. */
const MAX_PIXEL_RATIO = 3;

/** Puts the game's canvas into the page and starts the frames. The page calls it once. */
export async function startEngine(parent: HTMLElement = document.body) {
  const canvas = document.createElement('canvas');
  canvas.style.cssText = 'display: block; position: absolute; touch-action: none; user-select: none';
  parent.append(canvas);
  const renderer = new WebGLRenderer();
  await renderer.init({ canvas, backgroundAlpha: 0, antialias: true, skipExtensionImports: true });
  screen.canvas = canvas;

  const readWindow = () => stage[windowResized](window.innerWidth, window.innerHeight);
  readWindow();
  window.addEventListener('resize', readWindow);
  canvas.addEventListener('webglcontextrestored', () => {
    // PixiJS brings its own things back, but believes that some textures are still bound
    renderer.resetState();
    screen.changed = true;
  });
  document.addEventListener('visibilitychange', () => setPaused(document.hidden));
  hearFingers(canvas);
  hearGestures();
  // texts don't wait for the font: they are measured and drawn again when it is there
  void loadFonts().then(redrawLabels);
  const fitCanvas = canvasFitter(renderer, canvas);
  frameSteps.draw = () => {
    fitCanvas();
    if (!screen.changed && !screen.moving) return;
    screen.changed = screen.moving = false;
    renderer.render({ container: stage[own].view });
  };
  runFrames();
}

/** The renderer works in stage pixels; its resolution makes them real ones. */
function canvasFitter(renderer: WebGLRenderer, { style }: HTMLCanvasElement) {
  let fitted = '';
  return () => {
    const { stageWidth, stageHeight } = stage;
    const { innerWidth, innerHeight, devicePixelRatio } = window;
    const sizes = `${stageWidth} ${stageHeight} ${innerWidth} ${innerHeight} ${devicePixelRatio}`;
    if (sizes === fitted) return;
    fitted = sizes;
    const scale = Math.min(innerWidth / stageWidth, innerHeight / stageHeight);
    screen.resolution = scale * Math.min(devicePixelRatio, MAX_PIXEL_RATIO);
    renderer.resize(stageWidth, stageHeight, screen.resolution);
    redrawLabels();
    style.left = `${(innerWidth - stageWidth * scale) / 2}px`;
    style.top = `${(innerHeight - stageHeight * scale) / 2}px`;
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
    if (isPaused() || time < due - step / 4) return;
    // a little early, so that a display of just over 60 a second never loses one
    due = Math.min(Math.max(due, time - step) + step, time + step * 0.95);
    runFrame();
  };
  requestAnimationFrame(frame);
}
