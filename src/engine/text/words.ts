import { DOMAdapter } from 'pixi.js';
import { screen } from '../display/own.ts';
import { Texture } from '../display/Texture.ts';
import type { Words } from '../resources/resources.ts';
import { loadFont } from './fonts.ts';
import { fontOf } from './textLayout.ts';

/** The gradient reaches so far above the letters' feet and below them, against their size. */
const ABOVE = 1.16;
const BELOW = 0.288;

/** Writes a picture of words, as fine as the screen is. */
export async function drawWords({ width, height, size, colours, outline, thick, lines }: Words): Promise<Texture> {
  await Promise.all([loadFont('start'), loadFont('text')]);
  const scale = Math.max(1, screen.resolution);
  const canvas = DOMAdapter.get().createCanvas(Math.ceil(width * scale), Math.ceil(height * scale)) as HTMLCanvasElement;
  const context = canvas.getContext('2d')!;
  context.scale(canvas.width / width, canvas.height / height);
  context.font = fontOf({ bold: false, fontFamily: undefined }, size);
  context.textAlign = 'center';
  context.lineJoin = 'round';
  context.strokeStyle = outline;
  context.lineWidth = 2 * thick;
  for (const [text, x, y] of lines) {
    const fill = context.createLinearGradient(0, y - ABOVE * size, 0, y + BELOW * size);
    for (const [i, colour] of colours.entries()) fill.addColorStop(i / Math.max(1, colours.length - 1), colour);
    context.fillStyle = fill;
    context.strokeText(text, x, y);
    context.fillText(text, x, y);
  }
  return Texture.from(canvas, width);
}
