import { TOUCH_TAP } from '../engine/events.ts';
import { Group } from '../engine/components/Group.ts';
import { uiHooks } from '../engine/hooks.ts';
import { TileLayout } from '../engine/layout/layouts.ts';
import { runFrame, runtime } from '../engine/loop.ts';
import { resources } from '../engine/resources/resources.ts';
import '../engine/skins/skinClasses.ts';
import { stage } from '../engine/display/Stage.ts';
import { startEngine } from '../engine/start.ts';
import { loadFont } from '../engine/text/fonts.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { INK, label } from './parts.ts';

// For developers: every file in `pages` is a page that shows components in their states.
// gallery.html lists them, gallery.html?page=buttons opens one. A page exports `show`, which puts
// its things into the group that it gets; what it returns is waited for.

interface Page {
  show(page: Group): unknown;
}

const pages = Object.fromEntries(
  Object.entries(import.meta.glob<Page>('./pages/*.ts')).map(([file, load]) => [file.slice('./pages/'.length, -'.ts'.length), load]),
);

/** Pictures that are asked for and not there yet. */
let missing = 0;
const { fetchAsset } = uiHooks;
uiHooks.fetchAsset = (name, image, done) => {
  missing++;
  fetchAsset(name, image, (texture) => {
    missing--;
    done(texture);
  });
};

function openFrame(title: string) {
  const page = new Group();
  Object.assign(page, { left: 0, right: 0, top: 0, bottom: 0 });
  page.addChild(Object.assign(new UiImage('com_bg_dusk_jpg'), { width: '100%', height: '100%', alpha: 0.35, touchEnabled: false }));
  page.addChild(label(title, { size: 32, left: 24, top: 24 }));
  return stage.addChild(page);
}

function showList() {
  const list = new Group();
  Object.assign(list, { left: 24, right: 24, top: 100, layout: new TileLayout({ columns: 2, gapH: 16, gapV: 16 }) });
  for (const name of Object.keys(pages)) {
    const entry = Object.assign(new Group(), { width: 328, height: 72 });
    entry.addChild(Object.assign(new UiImage('com_btn_blue_png'), { width: '100%', height: '100%', touchEnabled: false }));
    entry.addChild(label(name, { size: 26, horizontalCenter: 0, verticalCenter: 0, touchEnabled: false }));
    entry.on(TOUCH_TAP, () => location.assign(`?page=${name}`));
    list.addChild(entry);
  }
  openFrame('Gallery').addChild(list);
}

async function showPage(name: string) {
  const load = pages[name];
  const frame = openFrame(name);
  if (load) await (await load()).show(frame);
  else frame.addChild(label(`There is no page "${name}".`, { textColor: INK.lack, left: 24, top: 100 }));
}

/** For the test that looks at all pages: the next one in the same document. A page that held the time can't be left so. */
async function changePage(name: string) {
  if (runtime.isHeld) return false;
  Object.assign(globalThis, { ready: false });
  stage.removeChildren();
  await showPage(name);
  reportReady();
  return true;
}

/** Tells the screenshot tool that everything has arrived and was drawn. */
function reportReady() {
  const SETTLED_FRAMES = 12;
  let quiet = 0;
  const look = () => {
    // while time is held no frames run by themselves: pictures that come late show all the same
    if (runtime.isHeld) runFrame();
    quiet = missing ? 0 : quiet + 1;
    if (quiet < SETTLED_FRAMES) requestAnimationFrame(look);
    else Object.assign(globalThis, { ready: true });
  };
  look();
}

async function openGallery() {
  await startEngine();
  await Promise.all([loadFont('text'), loadFont('bold')]);
  // a computer's window is wider than high
  if (innerWidth > innerHeight) stage.scaleMode = 'showAll';
  await resources.loadConfig('default.res.json', 'resource/');
  const name = new URLSearchParams(location.search).get('page');
  if (name) await showPage(name);
  else showList();
  reportReady();
  Object.assign(globalThis, { changePage });
}

// not awaited here: in a build the pages' files wait until this one is complete
void openGallery();
