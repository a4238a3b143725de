import { openStudio } from './openStudio.ts';
import { setting, table } from '../standin/tables.ts';
import { type Look, savePhoto } from './pack/webp.ts';
import { drawLogo } from './studio/logo.ts';
import { cutView, VIEWS } from './studio/places/views.ts';

/** npm run places -- near:desert room:shop: photographs places. `tools/README.md` names all of them. */
const FIELDS: Record<string, string> = {
  desert: '10001', steel: '10002', snow: '10003', jungle: '10004', city: '10005', night: '10006', waste: '10042', pass: '10054', range: '10021', crater: '10055',
  jungleNight: '10007', desertNight: '10008', steelNight: '10009', snowStorm: '10010', cityNight: '10011', jungleDawn: '10012',
  snowDusk: '10013', desertStorm: '10014', passSnow: '10015', wasteRed: '10016', citySnow: '10017', craterNight: '10018',
};
const BUILDINGS: Record<string, string> = { arena: '', signals: '1', caves: '2', camp: '3', fort: '4', airfield: '5', hall: '6' };
const NAMES: Record<string, (kind: string) => string> = {
  near: (kind) => `fields/${FIELDS[kind]}_map_01_png`,
  far: (kind) => `fields/${FIELDS[kind]}_map_02_jpg`,
  base: () => 'home/jd_bg_map_jpg',
  building: (kind) => `home/zjm_img_jz${BUILDINGS[kind]}_png`,
  traffic: (kind) => `home/jd_img_${kind}_png`,
  parcel: () => 'campaign/xykt_img_kttb_png',
  room: (kind) => `scenes/bg_${kind}_jpg`,
  fort: () => 'fort/ys_bg_ground_jpg',
  stronghold: (kind) => (kind.startsWith('lode') ? `mineWar/kz_img_${kind}_png` : `fort/ys_img_${kind}_png`),
  giant: (kind) => (kind === 'pit' ? 'worldBoss/skjd_bg_pit_jpg' : '../skeletons/photos/boss_colossus'),
  post: () => 'defense/slds_bg_post_jpg',
  valley: () => 'mineWar/kz_bg_valley_jpg',
  front: (kind) => `expedition/yz_bg_${kind}_jpg`,
  cloud: () => 'battle/zd_img_yun_png',
  war: () => 'legion/jtz_bg_land_jpg',
  tower: (kind) => `legion/jtfb_img_${kind}_png`,
  lanes: () => 'gunFight/qhjz_bg_lanes_jpg',
  warThing: (kind) => kind.startsWith('own') ? `gunFight/qhjz_img_${kind}_png` : `legion/${kind === 'treasure' ? 'jtzb_img_cj' : `jtz_img_${kind}`}_png`,
};
const TOWER = ['beaten', 'open', 'closed', 'crown', 'foot'];
const WAR_THINGS = ['jz1', 'jz2', 'jz3', 'jz4', 'own1', 'own2', 'own3', 'box', 'treasure'];
const STRONGHOLDS = [...['mine', 'mint', 'trade', 'pool', 'yard'].flatMap((name) => [1, 2, 3].map((stage) => name + stage)), 'radio', 'camp', 'neighbour', 'lair'];
const SAMPLES: Record<string, number> = { building: 40, warThing: 40, stronghold: 40, traffic: 40, parcel: 40, room: 16, front: 16 };
const LOOKS: Record<string, Look> = { near: 'land', far: 'land', front: 'land', war: 'land', valley: 'land', warThing: 'building', stronghold: 'building' };
/** Places on a front's map are those of a phone of 1280; its picture begins so much higher. */
const ABOVE = 280;

/** Where the camps of a front lie, as the first chapter that shows it has them. */
function campsOf(kind: string) {
  const picture = `yz_bg_${kind}_jpg`;
  const row = Object.values(table('firejourney_chapter')).find(({ background }) => background === picture);
  if (!row) throw new Error(`No chapter shows ${picture}`);
  return String(row.pos).split(';').map((entry) => entry.split(',')[1].split(':').map(Number)).map(([x, y]) => ({ x, y: y + ABOVE }));
}

/** Distance from the point where the tables put a thing, the lower edge of its name, up to the middle of its foot. */
const FOOT = { coin: 86, pool: 92, camp: 92, neighbour: 82, keep: 128, boss: 94 };
/** From the keep to the yard beside it. */
const YARD = [204, 18] as const;

/** The ground of the fort is made for what "fort_init" puts there. */
function fortPlaces() {
  const places = (name: string, foot: number) => String(setting('fort_init', name)).split(';').map((place) => {
    const [x, y] = place.split(',').map(Number);
    return [x, y - foot] as const;
  });
  const [keep] = places('myFortPosition', FOOT.keep);
  return {
    keep, yard: [keep[0] + YARD[0], keep[1] + YARD[1]], pool: places('prayPoolPosition', FOOT.pool)[0], lair: places('BOSSPosition', FOOT.boss)[0],
    coins: places('buildPosition', FOOT.coin), camps: places('enemyPosition', FOOT.camp), neighbours: places('enemyFortPosition', FOOT.neighbour),
  };
}

/** The middles of the mines' feet, by site, where their screen lays them over the valley. */
const SITES = [[156, 506], [563, 507], [351, 700], [156, 883], [563, 883]];

/** The upper left corners of the war's buildings, as the game puts them. */
const warPlaces = () => Object.values(table('legwar_build')).map(({ pos }) => pos.split(',').map(Number));

/** The cells of each lane of the gunfight, and the feet of the buildings at their ends. */
function lanePlaces() {
  const pair = (text: string) => text.split(',').map(Number);
  const ways = [1, 2, 3].map((lane) => Object.values(table('qhjd_map')).filter(({ pathid }) => pathid === lane).map(({ pos }) => pair(pos)));
  return [ways, String(setting('qhjd_init', 'buildPos')).split(';').map(pair)];
}

/** What the ground of a map is made for: the places where the game puts things. */
const LAID_OUT: Record<string, (kind: string) => unknown[]> = {
  front: (kind) => [campsOf(kind)],
  fort: () => [fortPlaces()],
  war: () => [warPlaces()],
  valley: () => [SITES],
  lanes: lanePlaces,
};

const ALL: Record<string, readonly string[]> = { stronghold: STRONGHOLDS, tower: TOWER, warThing: WAR_THINGS };
const orders = process.argv.slice(2).flatMap((order) => {
  const [what, kind] = order.split(':');
  return kind === 'all' ? ALL[what].map((name) => `${what}:${name}`) : order;
});
if (orders[0] === 'views') {
  const keys = orders.length > 1 ? orders.slice(1) : Object.keys(VIEWS);
  for (const key of keys) await savePhoto(`resource/photos/${key.startsWith('dl_') ? 'start' : 'scenes'}/${key}.webp`, await cutView(VIEWS[key]), 'place');
  process.exit();
}
if (orders[0] === 'logo') {
  await savePhoto('resource/photos/start/dl_fonts_title_png.webp', drawLogo(), 'still');
  process.exit();
}
const isDraft = orders[0] === 'draft';
const [samples, draft] = isDraft ? [6, 0.4] : [24, 1];
const studio = await openStudio('places');
for (const order of isDraft ? orders.slice(1) : orders) {
  const [what, kind] = order.split(':');
  await studio.clear();
  const picture = await studio.call(what, ...(kind ? [kind] : []), ...(LAID_OUT[what]?.(kind) ?? []), isDraft ? samples : SAMPLES[what] ?? samples, draft);
  const file = isDraft ? `shots/places/${order.replace(':', '-')}.webp` : `resource/photos/${NAMES[what](kind)}.webp`;
  await savePhoto(file, picture, LOOKS[what] ?? 'place');
}
await studio.close();
