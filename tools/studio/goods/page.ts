import { wearSkin } from '../paints.ts';
import { photograph } from '../studio.ts';
import { solidIcon } from './icons.ts';
import { good, GOODS } from './models.ts';

// Runs in the browser.

export interface Order {
  /** A model of goods or a machine, or the outline of an icon. */
  thing?: string;
  outline?: string;
  /** Pieces of an outline up to this share of the largest are trim. */
  trim?: number;
  /** Of the picture; the thing stands in its middle with some room around it. */
  size: number;
  /** Of a flat thing's picture, which is square otherwise. */
  height?: number;
  room: number;
  colours: Record<'coat' | 'coatDark' | 'metal' | 'metalDark' | 'gemstone', string>;
}

async function take({ thing, outline = '', trim, size, height = size, room, colours }: Order) {
  const { coat, metal } = colours;
  // machines name their paints otherwise
  wearSkin({ ...colours, main: coat, camo: coat, second: metal, dark: '#3c444b' });
  const inner = size - room * 2;
  const model = thing ? good(thing) : solidIcon(outline, trim);
  const { pieces } = photograph(model, 'own', { width: inner + 8, height: inner + 8, samples: 32, parts: false, outline: 1.3, bright: 1.06 });
  wearSkin({});
  const image = Object.assign(new Image(), { src: `data:image/png;base64,${pieces[0].png}` });
  await image.decode();
  const canvas = Object.assign(document.createElement('canvas'), { width: size, height });
  canvas.getContext('2d')!.drawImage(image, Math.round((size - image.width) / 2), Math.round((height - image.height) / 2));
  return canvas.toDataURL('image/webp', 0.95).split(',')[1];
}

Object.assign(globalThis, { goods: { names: GOODS, take } });
