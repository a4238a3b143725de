import { Box3, type Group } from 'three';
import { Part } from '../Part.ts';
import { seamWidth, type Side, type Skin, wearSkin } from '../paints.ts';
import { MARGIN, photograph, type Photo, type Piece, type Shot } from '../studio.ts';
import { CHAMPIONS, implantBody } from './champions.ts';
import { COMMANDERS } from './commanders.ts';
import { FACES } from './faces.ts';
import type { Mood } from './people.ts';
import { STAGES } from './stages.ts';
import { UNITS } from './units.ts';

const MODELS: Record<string, () => Group> = { ...UNITS, ...CHAMPIONS, ...COMMANDERS, body: implantBody };

// Runs in the browser.

/** A machine as the pack needs it for its skeleton: all parts in one picture, and where each belongs. */
export interface Rig {
  sheet: string;
  /** "sharp": the sheet shows it so many times larger. */
  pieces: (Omit<Piece, 'png'> & { at: number; sharp?: number })[];
  joints: Photo['joints'];
  /** The whole picture, from which places are counted. */
  width: number;
  height: number;
  flies: boolean;
}

const GAP = 2;
const pictureOf = async ({ png }: Piece) => {
  const image = Object.assign(new Image(), { src: `data:image/png;base64,${png}` });
  await image.decode();
  return image;
};
const send = (canvas: HTMLCanvasElement, quality: number) => canvas.toDataURL('image/webp', quality).split(',')[1];

/** Pictures of a wheel until it looks as at first: the resting one, and those that only the turned pieces show. */
const TURNS = 3;
/** The parts with wheels or tracks, turned further and further: "low+1", "low+2". */
function turnedParts(name: string) {
  const turned: Part[] = [];
  for (let turn = 1; turn < TURNS; turn++) {
    Part.turned = turn / TURNS;
    for (const part of MODELS[name]().children) {
      if (part instanceof Part && part.rolls) turned.push(Object.assign(part, { name: `${part.name}+${turn}` }));
    }
  }
  Part.turned = 0;
  return turned;
}

/** Of 255; and how many pixels about such a one are taken along, so that the piece is whole. */
const [DIFFERS, ABOUT] = [24, 2];
/** What is other on a picture than on the resting one, to lie over that. */
async function patch(piece: Piece, resting: Piece, { width, height }: Photo): Promise<Piece> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  const pixelsOf = async (one: Piece) => {
    context.clearRect(0, 0, width, height);
    context.drawImage(await pictureOf(one), one.x, one.y);
    return context.getImageData(0, 0, width, height);
  };
  const before = (await pixelsOf(resting)).data;
  const picture = await pixelsOf(piece);
  const { data } = picture;
  const differs = (x: number, y: number) => [0, 1, 2].some((i) => {
    const at = (y * width + x) * 4;
    return Math.abs(data[at + i] * data[at + 3] - before[at + i] * before[at + 3]) > DIFFERS * 255;
  });
  const kept = new Uint8Array(width * height);
  const box = [width, height, 0, 0];
  for (let y = ABOUT; y < height - ABOUT; y++) {
    for (let x = ABOUT; x < width - ABOUT; x++) {
      if (!differs(x, y)) continue;
      for (let row = y - ABOUT; row <= y + ABOUT; row++) kept.fill(1, row * width + x - ABOUT, row * width + x + ABOUT + 1);
      box[0] = Math.min(box[0], x - ABOUT);
      box[1] = Math.min(box[1], y - ABOUT);
      box[2] = Math.max(box[2], x + ABOUT + 1);
      box[3] = Math.max(box[3], y + ABOUT + 1);
    }
  }
  kept.forEach((keeps, i) => {
    if (!keeps) data[i * 4 + 3] = 0;
  });
  const [x, y] = box;
  const cut = { x, y, width: Math.max(1, box[2] - x), height: Math.max(1, box[3] - y) };
  Object.assign(canvas, { width: cut.width, height: cut.height });
  context.putImageData(picture, -x, -y);
  return { ...cut, name: piece.name, png: canvas.toDataURL('image/png').slice(22) };
}

/** `sharp` is for those who also stand on screens, larger than on the battlefield; their shadows stay as they are. */
async function rig(name: string, side: Side, skin: Skin, { only, sharp = 1 }: { only?: string; sharp?: number } = {}): Promise<Rig> {
  wearSkin(skin);
  const model = MODELS[name]();
  const shot = { width: 180, height: 180, samples: 20, bright: 1.12 };
  const photo = photograph(model, side, shot, only ? [] : turnedParts(name));
  const large = sharp > 1 ? photograph(model, side, { ...shot, times: sharp }).pieces : [];
  wearSkin({});
  const parts = await Promise.all(photo.pieces.filter((piece) => (only ? piece.name === only : piece.name !== 'whole')).map((piece) => {
    const [resting, turn] = piece.name.split('+');
    if (turn) return patch(piece, photo.pieces.find((one) => one.name === resting)!, photo);
    return (piece.name !== 'shade' && large.find((one) => one.name === piece.name)) || piece;
  }));
  const canvas = document.createElement('canvas');
  canvas.width = parts.reduce((sum, { width }) => sum + width + GAP, 0);
  canvas.height = Math.max(...parts.map(({ height }) => height));
  const context = canvas.getContext('2d')!;
  let at = 0;
  const pieces: Rig['pieces'] = [];
  for (const part of parts) {
    context.drawImage(await pictureOf(part), at, 0);
    const { png: _, ...place } = part;
    pieces.push(large.includes(part) ? { ...inRoom(place, sharp), at, sharp } : { ...place, at });
    at += part.width + GAP;
  }
  const { joints, width, height, flies } = photo;
  return { sheet: send(canvas, 0.92), pieces, joints, width, height, flies };
}

/** Where a piece of a larger picture lies in the usual one. */
const inRoom = ({ name, x, y, width, height }: Omit<Piece, 'png'>, times: number) =>
  ({ name, x: (x - MARGIN) / times + MARGIN, y: (y - MARGIN) / times + MARGIN, width: width / times, height: height / times });

interface Framed extends Omit<Shot, 'width' | 'height'> { box: [number, number]; room?: number; side?: Side }
const blank = ([width, height]: [number, number]) => Object.assign(document.createElement('canvas'), { width, height });

/** A model in its paint, and its picture. Large ones have finer seams. */
async function portray(make: () => Group, skin: Skin, isLarge: boolean, shotOf: (model: Group) => Shot, side: Side = 'own') {
  wearSkin(skin);
  const model = make();
  if (isLarge) seamWidth.value = 0.55;
  const { pieces: [whole], joints, flies } = photograph(model, side, { parts: false, ...shotOf(model) });
  wearSkin({});
  seamWidth.value = 1;
  return { whole, joints, flies, image: await pictureOf(whole) };
}
const heightOf = (model: Group) => {
  const { min, max } = new Box3().setFromObject(model);
  return max.y - min.y;
};

/** One picture of a machine as large as the box allows. Of those that are higher than wide, small ones show head and chest. */
async function figure(name: string, skin: Skin, { box, room = 0, side, ...shot }: Framed, stage = '') {
  const isLarge = box[1] > 400;
  if (!isLarge && (name in CHAMPIONS || name in COMMANDERS)) return card(name, skin, { box, ...shot });
  const { whole, joints, flies, image } = await portray(MODELS[name], skin, isLarge, (model) => {
    if (stage) model.children.unshift(Object.assign(STAGES[stage](2.7, 1), { parent: model }));
    const size = { width: box[0] - room * 2, height: isLarge ? box[1] - room * 2 : box[1] * 3 };
    return { samples: isLarge ? 28 : 20, outline: isLarge ? 1.6 : 1.1, ...size, ...shot };
  }, side);
  const spare = box[1] - image.height;
  const [left, top] = [(box[0] - image.width) / 2, isLarge ? (spare - room) * (flies ? 0.7 : 1) : Math.max(room, spare / 2)];
  const canvas = blank(box);
  const context = canvas.getContext('2d')!;
  if (name in COMMANDERS) shadeBelow(context, left + joints.ground[0] - whole.x, top + joints.ground[1] - whole.y);
  context.drawImage(image, Math.round(left), Math.round(top));
  return send(canvas, isLarge ? 0.82 : 0.9);
}

/** Feet stand on something. */
function shadeBelow(context: CanvasRenderingContext2D, x: number, y: number) {
  const shade = context.createRadialGradient(0, 0, 0, 0, 0, 170);
  for (const [at, alpha] of [[0, 0.6], [0.5, 0.42], [1, 0]]) shade.addColorStop(at, `rgba(18, 12, 8, ${alpha})`);
  context.setTransform(1, 0, 0, 0.24, x, y - 4);
  context.fillStyle = shade;
  context.fillRect(-200, -200, 400, 400);
  context.resetTransform();
}

/** How high a head is; how much of a card it takes, and where its middle lies. */
const HEAD = { high: 1.2, takes: 0.62, middle: 0.54 };
/** Champions and commanders on their cards: head and shoulders. */
async function card(name: string, skin: Skin, { box, bright = 1, ...shot }: Framed) {
  const make = name in CHAMPIONS ? () => CHAMPIONS[name](true) : MODELS[name];
  const { whole, joints, image } = await portray(make, skin, false, (model) => {
    const larger = model.getObjectByName('crown')?.scale.y ?? 1;
    const height = (heightOf(model) * box[1] * HEAD.takes) / HEAD.high / larger;
    return { samples: 20, outline: 1.1, width: height * 4, height, ...shot, bright: bright * 0.86 };
  });
  const [x, y] = joints.crown ?? joints.face;
  const canvas = blank(box);
  canvas.getContext('2d')!.drawImage(image, Math.round(box[0] / 2 - x + whole.x), Math.round(box[1] * HEAD.middle - y + whole.y));
  return send(canvas, 0.9);
}

/** What somebody carries, alone: so many times larger than on the battlefield. */
async function carried(name: string, part: string, times: number) {
  const { pieces } = photograph(MODELS[name](), 'own', { width: 180, height: 180, samples: 28, outline: 0.8, bright: 1.2, times });
  const image = await pictureOf(pieces.find((piece) => piece.name === part)!);
  const canvas = blank([image.width, image.height]);
  canvas.getContext('2d')!.drawImage(image, 0, 0);
  return send(canvas, 0.86);
}

/** Pixels a metre, of those who speak. */
const NEAR = 246;
/** Somebody who speaks, from the breast up. */
async function face(who: string, mood: Mood, skin: Skin, box: [number, number]) {
  const { make, below, size = 1, aside = 0 } = FACES[who];
  const near = NEAR * size;
  const { whole, joints: { face: [x, y] }, image } = await portray(() => make(mood), skin, true, (model) => {
    const height = heightOf(model) * near;
    return { width: height * 2, height, samples: 28, outline: 1.6, yaw: 56, pitch: 4, bright: 1.05, mine: true };
  });
  const canvas = blank(box);
  canvas.getContext('2d')!.drawImage(image, Math.round(box[0] / 2 - aside - x + whole.x), Math.round(box[1] - below * near - y + whole.y));
  return send(canvas, 0.86);
}

/** The parts of the body that modules go into, each on a picture of the same size: lit, and dark. */
async function body(skin: Skin, [width, height]: [number, number]) {
  wearSkin(skin);
  const { pieces } = photograph(implantBody(), 'own', { width, height, samples: 20, outline: 1.2, bright: 1.25 });
  wearSkin({});
  const pictures: Record<string, [lit: string, dark: string]> = {};
  for (const piece of pieces.filter(({ name }) => name !== 'whole')) {
    const image = await pictureOf(piece);
    const draw = (filter: string) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      const context = canvas.getContext('2d')!;
      context.filter = filter;
      context.drawImage(image, piece.x, piece.y);
      return send(canvas, 0.88);
    };
    pictures[piece.name] = [draw('none'), draw('grayscale(0.85) brightness(0.4)')];
  }
  return pictures;
}

Object.assign(globalThis, { figures: { units: Object.keys(UNITS), rig, figure, carried, face, body } });
