import { Box3, type Group } from 'three';
import { Part } from '../Part.ts';
import { seamWidth, type Side, type Skin, wearSkin } from '../paints.ts';
import { photograph, type Photo, type Piece, type Shot } from '../studio.ts';
import { CHAMPIONS, implantBody } from './champions.ts';
import { FACES, type Mood } from './faces.ts';
import { STAGES } from './stages.ts';
import { UNITS } from './units.ts';

const MODELS: Record<string, () => Group> = { ...UNITS, ...CHAMPIONS, body: implantBody };

// Runs in the browser.

/** A machine as the pack needs it for its skeleton: all parts in one picture, and where each belongs. */
export interface Rig {
  sheet: string;
  pieces: (Omit<Piece, 'png'> & { at: number })[];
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

async function rig(name: string, side: Side, skin: Skin, only?: string): Promise<Rig> {
  wearSkin(skin);
  const photo = photograph(MODELS[name](), side, { width: 180, height: 180, samples: 20, bright: 1.12 }, only ? [] : turnedParts(name));
  wearSkin({});
  const parts = await Promise.all(photo.pieces.filter((piece) => (only ? piece.name === only : piece.name !== 'whole')).map((piece) => {
    const [resting, turn] = piece.name.split('+');
    return turn ? patch(piece, photo.pieces.find((one) => one.name === resting)!, photo) : piece;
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
    pieces.push({ ...place, at });
    at += part.width + GAP;
  }
  const { joints, width, height, flies } = photo;
  return { sheet: send(canvas, 0.92), pieces, joints, width, height, flies };
}

/** How much nearer a champion's card shows him, and how far his crest is above his waist, in hips' heights. */
const CLOSE = 1.5;
const CREST = 1.24;

/** One picture of a machine as large as the box allows. Of those that are higher than wide, small ones show head and chest. */
async function figure(name: string, skin: Skin, { box, room = 0, ...shot }: Shot & { box: [number, number]; room?: number }, stage = '') {
  wearSkin(skin);
  const isLarge = box[1] > 400;
  if (isLarge) seamWidth.value = 0.55;
  const model = MODELS[name]();
  if (stage) model.children.unshift(Object.assign(STAGES[stage](2.7, 1), { parent: model }));
  const isClose = name in CHAMPIONS && !isLarge;
  const inner = { width: (box[0] - room * 2) * (isClose ? CLOSE : 1), height: isLarge ? box[1] - room * 2 : box[1] * 3 };
  const { pieces, flies, joints } = photograph(model, 'own', { samples: isLarge ? 28 : 20, parts: false, outline: isLarge ? 1.6 : 1.1, ...inner, ...shot });
  wearSkin({});
  seamWidth.value = 1;
  const image = await pictureOf(pieces[0]);
  const canvas = Object.assign(document.createElement('canvas'), { width: box[0], height: box[1] });
  const spare = box[1] - image.height;
  const y = isLarge ? (spare - room) * (flies ? 0.7 : 1) : Math.max(room, spare / 2);
  const [waist, ground] = [joints.top, joints.ground];
  const [left, top] = isClose
    ? [box[0] / 2 - waist[0] + pieces[0].x, room - waist[1] + (ground[1] - waist[1]) * CREST + pieces[0].y]
    : [(box[0] - image.width) / 2, y];
  canvas.getContext('2d')!.drawImage(image, Math.round(left), Math.round(top));
  return send(canvas, isLarge ? 0.82 : 0.9);
}

/** Somebody who speaks, from the breast up: a person in a mood, or a machine. */
async function face(who: string, mood: Mood, skin: Skin, box: [number, number]) {
  wearSkin(skin);
  seamWidth.value = 0.55;
  const { make, joint, near, below } = FACES[who];
  const model = make(mood);
  const tall = new Box3().setFromObject(model);
  const height = (tall.max.y - tall.min.y) * near;
  const { pieces: [whole], joints } = photograph(model, 'own', { width: height * 2, height, samples: 28, parts: false, outline: 1.6, yaw: 56, pitch: 4, bright: 1.3, mine: true });
  wearSkin({});
  seamWidth.value = 1;
  const canvas = Object.assign(document.createElement('canvas'), { width: box[0], height: box[1] });
  const [x, y] = joints[joint];
  const context = canvas.getContext('2d')!;
  context.drawImage(await pictureOf(whole), Math.round(box[0] / 2 - x + whole.x), Math.round(box[1] - below * near - y + whole.y));
  // what is broader than the picture fades out
  const sides = context.createLinearGradient(0, 0, box[0], 0);
  for (const [at, alpha] of [[0, 1], [0.16, 0], [0.84, 0], [1, 1]]) sides.addColorStop(at, `rgba(0, 0, 0, ${alpha})`);
  context.globalCompositeOperation = 'destination-out';
  context.fillStyle = sides;
  if (joint === 'top') context.fillRect(0, 0, ...box);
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

Object.assign(globalThis, { figures: { units: Object.keys(UNITS), rig, figure, face, body } });
