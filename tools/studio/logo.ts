import { createCanvas, GlobalFonts, type SKRSContext2D } from '@napi-rs/canvas';
import { fontFiles } from '../pack/fontFiles.ts';

// The game's name, cast in steel with a golden edge. Each pixel knows how far it is from the letters' edge:
// that gives it a height, the heights give it a slope, and the slope tells what it mirrors.

const [WIDTH, HEIGHT] = [560, 196];
/** So many times finer than it is shown. */
const FINE = 3;
/** Letter, middle, foot and size: the outer ones are larger, and the row bends. */
const LETTERS = [['策', 98, 166, 142], ['略', 219, 160, 120], ['游', 335, 160, 120], ['戏', 457, 166, 142]] as const;
type Colour = [number, number, number];
/** What metal mirrors, from the ground below to the sky above. */
const STEEL: Colour[] = [[44, 52, 68], [98, 112, 132], [158, 174, 192], [214, 226, 236], [255, 255, 255]];
const GOLD: Colour[] = [[112, 52, 12], [196, 108, 24], [242, 170, 48], [255, 218, 108], [255, 250, 214]];

type Draw = (context: SKRSContext2D) => void;
const letters: Draw = (context) => {
  context.textAlign = 'center';
  for (const [letter, x, y, size] of LETTERS) {
    context.font = `900 ${size}px "Noto Sans SC"`;
    context.fillText(letter, x, y);
  }
};
/** Wings and a star behind them. */
const badge: Draw = (context) => {
  for (const side of [-1, 1]) {
    for (let i = 0; i < 4; i++) {
      context.beginPath();
      for (const [x, y] of [[26, 0], [176 - i * 30, -8], [204 - i * 34, -22], [60, -14], [26, -14]]) context.lineTo(WIDTH / 2 + side * x, 24 + i * 13 + y);
      context.fill();
    }
  }
  context.beginPath();
  for (let i = 0; i < 10; i++) {
    const [angle, far] = [(i * Math.PI) / 5 - Math.PI / 2, i % 2 ? 17 : 39];
    context.lineTo(WIDTH / 2 + Math.cos(angle) * far, 42 + Math.sin(angle) * far);
  }
  context.fill();
};

/** Of each pixel: how far inside the shape it is, or outside of it (below zero). */
function depths(draw: Draw, width: number, height: number) {
  const context = createCanvas(width, height).getContext('2d');
  context.scale(FINE, FINE);
  draw(context);
  const { data } = context.getImageData(0, 0, width, height);
  const far = (isIn: boolean) => {
    // squares of distances, first along columns, then along rows
    const field = Float32Array.from({ length: width * height }, (_, i) => ((data[i * 4 + 3] > 127) === isIn ? 1e9 : 0));
    const line = (at: number, step: number, count: number) => {
      const before = Float32Array.from({ length: count }, (_, i) => field[at + i * step]);
      const reach = 16 * FINE;
      for (let i = 0; i < count; i++) {
        let least = before[i];
        for (let j = Math.max(0, i - reach); j < Math.min(count, i + reach); j++) least = Math.min(least, before[j] + (i - j) ** 2);
        field[at + i * step] = least;
      }
    };
    for (let x = 0; x < width; x++) line(x, width, height);
    for (let y = 0; y < height; y++) line(y * width, 1, width);
    return field;
  };
  const [within, without] = [far(true), far(false)];
  return within.map((value, i) => (Math.sqrt(value) - Math.sqrt(without[i])) / FINE);
}

const mirrored = (metal: Colour[], share: number): Colour => {
  const at = Math.min(0.999, Math.max(0, share)) * (metal.length - 1);
  const [from, to] = [metal[Math.floor(at)], metal[Math.floor(at) + 1]];
  return [0, 1, 2].map((i) => from[i] + (to[i] - from[i]) * (at % 1)) as Colour;
};

export function drawLogo(): string {
  for (const file of fontFiles()) GlobalFonts.registerFromPath(file, 'Noto Sans SC');
  const [width, height] = [WIDTH * FINE, HEIGHT * FINE];
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  /** `edge`: how wide gold lies around the steel; without steel all of it is gold. */
  const cast = (draw: Draw, edge: number, hasSteel: boolean, dim = 1) => {
    const depth = depths(draw, width, height);
    const high = depth.map((d) => {
      // a round edge, a groove, and letters that rise to a ridge
      if (d < 0.8 && hasSteel) return Math.sqrt(Math.max(0, 1 - ((d + edge / 2 - 0.4) / (edge / 2 + 0.4)) ** 2)) * 2.4;
      return Math.min(d, 4.6) * 0.62;
    });
    const picture = context.createImageData(width, height);
    const thick = 5 * FINE;
    for (let y = 1; y < height - 1; y++) {
      for (let x = 1; x < width - 1; x++) {
        const i = y * width + x;
        const d = depth[i];
        let colour: Colour | undefined;
        if (d > -edge) {
          const [slopeX, slopeY] = [(high[i + 1] - high[i - 1]) * FINE * 0.5, (high[i + width] - high[i - width]) * FINE * 0.5];
          const isSteel = hasSteel && d > 0.8;
          // light comes from the upper left; flat steel is lighter above
          const flat = isSteel ? 0.93 - Math.max(0, y / height - 0.2) * 0.72 : 0.56;
          colour = mirrored(isSteel ? STEEL : GOLD, flat + slopeX * 0.2 + slopeY * 0.5).map((value) => value * dim) as Colour;
          if (hasSteel && d > 0 && d < 1.4) colour = colour.map((value) => value * 0.5) as Colour;
        } else {
          // what stands out below is its side, in the dark
          for (let down = 1; down <= thick && !colour; down += 2) {
            if (y > down && depth[i - down * width] > -edge) colour = mirrored(GOLD, 0.2 - (down / thick) * 0.16).map((value) => value * 0.7) as Colour;
          }
          if (!colour && (d > -edge - 2.6 || (y > thick && depth[i - thick * width] > -edge - 2.6))) colour = [30, 14, 8];
        }
        if (colour) picture.data.set([...colour, 255], i * 4);
      }
    }
    const layer = createCanvas(width, height);
    layer.getContext('2d').putImageData(picture, 0, 0);
    context.drawImage(layer, 0, 0);
  };
  cast(badge, 0.5, false, 0.9);
  cast(letters, 4.4, true);
  const shown = createCanvas(WIDTH, HEIGHT);
  const paper = shown.getContext('2d');
  paper.imageSmoothingQuality = 'high';
  paper.drawImage(canvas, 0, 0, WIDTH, HEIGHT);
  return shown.toBuffer('image/png').toString('base64');
}
