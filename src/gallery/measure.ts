import { ArrayCollection } from '../engine/components/ArrayCollection.ts';
import { Group } from '../engine/components/Group.ts';
import { Label } from '../engine/text/Label.ts';
import { TileLayout } from '../engine/layout/layouts.ts';
import { List } from '../engine/components/List.ts';
import { ListRow } from '../engine/components/ListRow.ts';
import { runFrame } from '../engine/loop.ts';
import { PushButton } from '../engine/components/PushButton.ts';
import { Scroller } from '../engine/scrolling/Scroller.ts';
import { stage } from '../engine/display/Stage.ts';

// What `npm run bench` measures of the engine, in a page of the gallery.

const BUTTON = `<Skin width="64" height="30">
  <UiImage source="com_btn_blue_png" width="100%" height="100%"/>
  <Label id="labelDisplay" horizontalCenter="0" verticalCenter="0" size="16"/>
</Skin>`;
const ROW = `<Skin width="640" height="72">
  <UiImage source="com_bg_panel_png" scale9Grid="24,24,16,16" left="0" right="0" top="0" bottom="0"/>
  <Label id="labName" left="24" verticalCenter="0"/>
  <Label id="labPower" right="24" verticalCenter="0" textColor="#f7c65a"/>
</Skin>`;

class Row extends ListRow<number> {
  declare labName: Label;
  declare labPower: Label;

  protected override dataChanged() {
    this.labName.text = `第 ${this.data} 名`;
    this.labPower.text = this.data * 37;
  }
}

const nextFrame = () => new Promise(requestAnimationFrame);

/** Script time of a frame, in ms, after a few to get used to it. */
async function timeFrames(count: number, change: (frame: number) => void) {
  for (let i = 0; i < 30; i++) {
    change(i);
    await nextFrame();
  }
  let spent = 0;
  for (let i = 0; i < count; i++) {
    change(i);
    const start = performance.now();
    runFrame();
    spent += performance.now() - start;
    // the graphics process catches up meanwhile
    if (i % 10 === 0) await nextFrame();
  }
  return spent / count;
}

/** A frame in which nothing happens, on a screen of 500 buttons. */
export function idleFrame() {
  stage.removeChildren();
  const screen = Object.assign(new Group(), { layout: new TileLayout({ columns: 10 }) });
  for (let i = 0; i < 500; i++) screen.addChild(Object.assign(new PushButton(), { skinName: BUTTON, label: String(i % 10) }));
  stage.addChild(screen);
  return timeFrames(1000, () => {});
}

/** A frame of scrolling through 10,000 rows. */
export function scrollFrame() {
  stage.removeChildren();
  const source = new ArrayCollection(Array.from({ length: 10_000 }, (_, i) => i));
  const list = Object.assign(new List(), { rendererClass: Row, rendererSkin: ROW, source });
  stage.addChild(Object.assign(new Scroller(), { viewport: list, width: 640, height: 1000 }));
  return timeFrames(500, (frame) => (list.scrollV = frame * 40));
}

/** Labels' canvases are kept for a moment after they have left the stage. */
function forgetCanvases() {
  for (let i = 0; i < 100; i++) runFrame();
}

/** Textures that are left when a text has changed 2000 times and its label is gone. */
export async function textTextures() {
  stage.removeChildren();
  forgetCanvases();
  const context = document.querySelector('canvas')!.getContext('webgl2')!;
  const { createTexture, deleteTexture } = context;
  let left = 0;
  context.createTexture = () => (left++, createTexture.call(context));
  context.deleteTexture = (texture) => (left--, deleteTexture.call(context, texture));
  const label = stage.addChild(new Label());
  for (let i = 0; i < 2000; i++) {
    label.text = 'x'.repeat(i % 50) + i;
    runFrame();
  }
  label.removeSelf();
  forgetCanvases();
  await nextFrame();
  return left;
}
