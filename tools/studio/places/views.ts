import { createCanvas, loadImage } from '@napi-rs/canvas';

// Pictures cut from the battlefields and the base, which are photographs already.

interface View {
  /** The battlefield's number; none: the base, or the photo of a room. */
  field?: string;
  room?: string;
  /** Or a map of the expedition. */
  front?: string;
  /** Or any photo of `resource/photos`. */
  photo?: string;
  size: [number, number];
  /** Where its upper left corner lies in the land, and how large that is drawn. */
  from: [number, number];
  scale?: number;
  blur?: number;
  /** The far half of a battlefield alone is out of focus by so much. */
  far?: number;
  /** As tall phones show the battlefield: with more of its far half. */
  isDeep?: boolean;
  /** Darkness from the top to the bottom. */
  veil?: [number, number, number];
  /** Evening light on the ground: where it falls, and how far. */
  sun?: [number, number, number];
  /** A photo of goods that they stand on: its middle, upper edge and width. */
  stage?: [string, number, number, number];
  /** Photos that lie on it: left, top and width. */
  pieces?: [string, number, number, number][];
  /** Who stands there: photo, middle, foot, width, and whether it looks to the right. */
  figures?: [string, number, number, number, boolean?][];
  /** They are the other side's. */
  areFoes?: boolean;
}

const [DESERT, STEEL, SNOW, JUNGLE, NIGHT, WASTE, PASS, RANGE] = ['10001', '10002', '10003', '10004', '10006', '10042', '10054', '10021'];
const tall = (field: string, x: number, dim = 0): View => ({ field, isDeep: true, size: [720, 1560], from: [x, 0], veil: [dim, dim, Math.min(0.8, dim + 0.35)] });
/** All of it, from its hills to the ground on which things of an event stand. */
const span = (field: string, x: number): View => ({ field, isDeep: true, size: [1795, 730], from: [x, 200], veil: [0, 0, 0.2] });
const wide = (field: string, x: number): View => ({ field, size: [720, 900], from: [x, 180] });
/** The range with machines on it, wide enough for tablets: a page of the event lies so far below the upper edge, and its ground goes on there. */
const PAGE_AT = 164;
const range = (height: number, figures: View['figures']): View => ({ field: RANGE, size: [1100, height], from: [585, 240 + PAGE_AT], sun: [406, 560 - PAGE_AT, 900], figures });
const camp = (field: string, x: number): View => ({ field, size: [640, 420], from: [x, 380], veil: [0, 0, 0.35] });
/** Where the ruler of a land lives, for the cards of chapters. */
const fronts = Object.fromEntries(['desert', 'jungle', 'city', 'snow', 'steel', 'night'].flatMap((land) => [land, `${land}2`])
  // no tanks' tops peep over the steelworks' lower edge, and one city's bell tower is seen whole: in the other it stands where the words are
  .map((front): [string, View] => [`yz_img_${front}_jpg`, { front, size: [688, 236], from: [16, (front.startsWith('steel') && 322) || (front === 'city' && 310) || (front === 'city2' && 648) || 405] }]));
/** Two pieces of the tower beside the one that is fought for. */
const TOWER: View['pieces'] = [['legion/jtfb_img_beaten', -224, 0, 491], ['legion/jtfb_img_closed', 757, 0, 491], ['legion/jtfb_img_open', 267, 0, 491]];
/** Tall phones show the cards of a hall larger. */
const CARD = 1.5;
const card = (field: string, x: number, figures: NonNullable<View['figures']>, y = 430): View => ({
  field, size: [688 * CARD, 210 * CARD], from: [x, y], scale: CARD, figures: figures.map(([name, middle, foot, wide]) => [name, middle * CARD, foot * CARD, wide * CARD]),
});
export const VIEWS: Record<string, View> = {
  ...fronts,
  fb_bg_bravetrial_jpg: card(PASS, 950, [['cutin_heavy', 575, 205, 205], ['cutin_striker', 415, 204, 140]], 395),
  fb_bg_forbid_jpg: card(WASTE, 560, [['figure_42001', 560, 330, 250]]),
  jt_img_hd1_png: { photo: 'legion/jtfb_img_open_png', size: [1024, 552], from: [0, 0], pieces: TOWER, figures: [['figure_golem', 512, 488, 379]], areFoes: true },
  jt_img_hd2_png: { photo: 'legion/jtz_bg_land_jpg', size: [1024, 552], from: [165, 96], scale: 1.06, pieces: [['legion/jtz_img_jz4', 215, 36, 594]] },
  cutin_boss_colossus_png: { photo: '../skeletons/photos/boss_colossus', size: [308, 240], from: [125, 0], scale: 0.75 },
  fb_bg_minewar_jpg: card(DESERT, 900, [['cutin_truck', 560, 200, 210], ['cutin_apc', 390, 200, 160]]),
  com_bg_dusk_jpg: tall(STEEL, 560), com_bg_desert_jpg: tall(DESERT, 0), com_bg_night_jpg: tall(NIGHT, 120),
  com_bg_dunes_jpg: span(DESERT, 100), com_bg_camp_jpg: span(NIGHT, 1750),
  yx_bg_bjt_jpg: tall(STEEL, 900, 0.35), zr_bg_qbdi_jpg: tall(STEEL, 100, 0.5),
  tj_bg_jhcgda1_jpg: wide(DESERT, 0), tj_bg_jhcgda2_jpg: wide(SNOW, 100), tj_bg_jhcgda3_jpg: wide(JUNGLE, 100), tj_bg_jhcgda4_jpg: wide(NIGHT, 100),
  com_bg_waste_jpg: tall(WASTE, 130), jm_bg_range_jpg: { ...tall(RANGE, 0), from: [775, 240], sun: [216, 560, 900] },
  // the titan's feet are behind the first row
  jm_bg_tasks_jpg: range(416, [['cutin_titan', 780, 384, 260], ['cutin_spider', 325, 300, 220], ['cutin_heavy', 535, 345, 340]]),
  jm_bg_supply_jpg: range(620, [['cutin_apc', 340, 390, 230], ['cutin_truck', 620, 530, 430]]),
  dl_bg_bjt_jpg: {
    ...tall(STEEL, 470),
    figures: [['cutin_heli', 96, 640, 186], ['cutin_jet', 634, 610, 168, true], ['cutin_rocket', 130, 980, 290], ['cutin_titan', 590, 1002, 250, true], ['cutin_heavy', 585, 1080, 330, true], ['figure_24003', 330, 1110, 480]],
  },
  zr_img_lbdt_jpg: camp(DESERT, 40), zr_img_jjdt_jpg: camp(SNOW, 160), zr_img_shdt_jpg: camp(JUNGLE, 300), zr_img_yzdt_jpg: camp(NIGHT, 525),
  zb_img_ptdcdt_png: {
    room: 'recruit', size: [720, 1000], from: [0, 0], stage: ['zb_img_jsdzc', 360, 590, 660],
    figures: [['figure_23005', 366, 716, 500], ['figure_21002', 172, 790, 310], ['figure_24001', 570, 800, 280]],
  },
  zb_img_zysldt_png: { room: 'recruit', size: [720, 1000], from: [0, 0], stage: ['zb_img_jsdzh1', 360, 590, 660] },
  bg_trials_jpg: { field: PASS, size: [720, 1100], from: [960, 110], far: 4 },
  bt_img_gate_png: { field: PASS, size: [670, 340], from: [870, 330] }, bt_img_pass_png: { field: PASS, size: [632, 148], from: [40, 440] },
  bg_base_jpg: { size: [720, 1560], from: [640, 60], blur: 5, veil: [0.3, 0.35, 0.82] },
};

/** Makes rust of the player's olive. */
const RUST = 'sepia(0.5) hue-rotate(-22deg) saturate(2.4)';

export async function cutView({ field, room, front, photo, size: [width, height], from: [x, y], scale = 1, blur = 0, far = 0, isDeep, veil, sun, stage, pieces = [], figures = [], areFoes }: View): Promise<string> {
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  if (blur) context.filter = `blur(${blur}px)`;
  const draw = async (file: string, top: number) => {
    const picture = await loadImage(`resource/photos/${file}.webp`);
    // a battlefield goes on behind its right edge as it began
    for (const turn of field ? [0, 1] : [0]) context.drawImage(picture, (turn * picture.width - x) * scale, (top - y) * scale, picture.width * scale, picture.height * scale);
  };
  if (field) {
    if (far) context.filter = `blur(${far}px)`;
    await draw(`fields/${field}_map_02_jpg`, 0);
    if (far) context.filter = 'none';
    await draw(`fields/${field}_map_01_png`, (isDeep ? 1560 : 1280) - 810);
  } else await draw(photo ?? (front ? `expedition/yz_bg_${front}_jpg` : room ? `scenes/bg_${room}_jpg` : 'home/jd_bg_map_jpg'), 0);
  context.filter = 'none';
  if (sun) {
    const [left, top, radius] = sun;
    const light = context.createRadialGradient(left, top, 0, left, top, radius);
    for (const [stop, colour] of [[0, 'rgba(255,186,96,0.95)'], [0.5, 'rgba(240,140,60,0.6)'], [1, 'rgba(190,90,50,0.2)']] as const) light.addColorStop(stop, colour);
    context.globalCompositeOperation = 'overlay';
    context.fillStyle = light;
    context.fillRect(0, 0, width, height);
    context.globalCompositeOperation = 'source-over';
  }
  if (veil) {
    const dark = context.createLinearGradient(0, 0, 0, height);
    for (const [i, alpha] of veil.entries()) dark.addColorStop([0, 0.45, 1][i], `rgba(24,12,14,${alpha})`);
    context.fillStyle = dark;
    context.fillRect(0, 0, width, height);
  }
  if (stage) {
    const [name, middle, top, wide] = stage;
    const picture = await loadImage(`resource/photos/goods/${name}_png.webp`);
    context.drawImage(picture, middle - wide / 2, top, wide, (picture.height * wide) / picture.width);
  }
  for (const [name, left, top, wide] of pieces) {
    const picture = await loadImage(`resource/photos/${name}_png.webp`);
    context.drawImage(picture, left, top, wide, (picture.height * wide) / picture.width);
  }
  for (const [name, middle, foot, wide, looksRight] of figures) {
    const picture = await loadImage(`resource/photos/figures/${name}_png.webp`);
    const high = (picture.height * wide) / picture.width;
    const flies = foot < height * 0.45;
    // cut-ins have air below their wheels; the titan's feet end at the edge
    const air = name.startsWith('cutin') && name !== 'cutin_titan' ? high * 0.14 : 0;
    context.setTransform(1, 0, 0, 0.2, middle, foot - high * 0.035);
    const shade = context.createRadialGradient(0, 0, 0, 0, 0, wide * 0.55);
    for (const [stop, alpha] of [[0, 0.75], [0.6, 0.5], [1, 0]]) shade.addColorStop(stop, `rgba(16,8,10,${flies ? 0 : alpha})`);
    context.fillStyle = shade;
    context.fillRect(-wide, -wide, wide * 2, wide * 2);
    if (areFoes) context.filter = RUST;
    context.setTransform(looksRight ? -1 : 1, 0, 0, 1, middle, 0);
    context.drawImage(picture, -wide / 2, foot - high + air, wide, high);
    context.resetTransform();
    context.filter = 'none';
  }
  return (await canvas.encode('png')).toString('base64');
}
