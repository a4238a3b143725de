import { readFileSync } from 'node:fs';
import sharp from 'sharp';
import { beforeEach, expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { listFiles } from '../../../tools/pack/files.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { loadView, viewOf } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stage } from '../../engine/display/Stage.ts';
import { Group } from '../../engine/components/Group.ts';
import { advance, resizeWindow, tap, tick } from '../../engine/testing.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { StatePanel } from '../screen/StatePanel.ts';
import { DrawButton } from './DrawButton.ts';
import { EventPage } from './EventPage.ts';
import { OfferCards } from './OfferCards.ts';

beforeEach(() => login());

test('what lies in an event takes the tone of its land, and the room that milestones and foot leave', async () => {
  const page = Object.assign(new EventPage(), { width: 720, height: 1068, land: 'winter' });
  const panel = page.addChild(Object.assign(new StatePanel(), { width: '100%', height: '100%' }));
  stage.addChild(page);
  await tick();
  expect([panel.imgGround.source, panel.width]).toEqual(['ev_panel_winter_png', 688]);
  const whole = panel.height;
  Object.assign(page, { stepsIcon: 'good_star_png', footIcon: 'good_star_png' }).arrange();
  await tick();
  expect(panel.height).toBeLessThan(whole - 150);
  const { y } = panel.toStage(0, 0) as { y: number };
  expect(y).toBeGreaterThanOrEqual(page.steps.y + page.steps.height);
  // elsewhere it is of steel
  stage.addChild(new Group()).addChild(panel);
  expect(panel.imgGround.source).toBe('com_bg_panel_png');
});

test('what stands in a scene is as large as the window has room for, also when that changes', async () => {
  const page = stage.addChild(Object.assign(new EventPage(), { width: 720, height: 1068, thing: 'figure_21001_png' }));
  const sizes: number[] = [];
  for (const height of [1560, 1280, 1560]) {
    resizeWindow(720, height);
    await tick();
    sizes.push(page.imgThing.height);
  }
  expect(sizes[1]).toBeLessThan(sizes[0]);
  expect(sizes[2]).toBe(sizes[0]);
});

test('a pack can be bought while there is one', async () => {
  let bought = 0;
  const offers = stage.addChild(Object.assign(new OfferCards(), { width: 688 }));
  const pack = { title: '统帅礼包', awards: [{ k: 1, v: 5 }], price: { money: 30 }, onTap: () => bought++ };
  offers.showOffers([{ ...pack, state: RewardState.NOTATTAIN, isBest: true }, { ...pack, state: RewardState.NOGOODS }]);
  await tick();
  const [first, second] = offers.children as unknown as Skins.OfferCardSkin[];
  tap(first.btn);
  expect([bought, second.btn.visible]).toEqual([1, false]);
});

/** The share of a photo's height that is free above the thing in it. */
async function airAbove(picture: string) {
  const file = listFiles('resource/photos', '.webp').find((photo) => photo.endsWith(`/${picture}.webp`));
  const { data, info } = await sharp(file).extractChannel('alpha').raw().toBuffer({ resolveWithObject: true });
  return Math.floor(data.findIndex((alpha) => alpha > 128) / info.width) / info.height;
}

test('on a low phone, what stands in a scene is whole below the tabs', async () => {
  const cut: string[] = [];
  for (const skin of listFiles('resource/skins', '.xml')) {
    for (const [, attributes] of readFileSync(skin, 'utf8').matchAll(/<EventPage ([^>]*)>/g)) {
      const { form = 'page', thing, thingWidth, sceneBottom, sceneHeight, height } = Object.fromEntries(
        [...attributes.matchAll(/(\w+)="([^"]*)"/g)].map(([, name, value]) => [name, value]),
      ) as Record<string, string | undefined>;
      if (!thing) continue;
      const page = stage.addChild(Object.assign(new EventPage(), {
        form, thing, thingWidth: Number(thingWidth ?? 0), sceneBottom: Number(sceneBottom ?? 0), sceneHeight: Number(sceneHeight ?? 0),
        width: 720, height: Number(height) || (form === 'page' ? 1068 : 1280),
      }));
      page.arrange();
      await tick();
      const { y } = page.imgThing.toStage(0, page.imgThing.height * await airAbove(thing)) as { y: number };
      if (y < page.grpHead.y) cut.push(`${skin}: ${Math.ceil(page.grpHead.y - y)}`);
      page.removeSelf();
    }
  }
  expect(cut).toEqual([]);
});

test('who has drawn until the coins are used up is asked once before diamonds are taken', async () => {
  vi.spyOn(ItemUtils, 'isEnough').mockReturnValue(true);
  await loadView('CommonTipView');
  const draw = vi.fn();
  const button = stage.addChild(Object.assign(new DrawButton(), { onTap: draw }));
  const drawn = async (part: DisplayObject) => {
    await advance(1500);
    tap(part);
    await advance(1500);
    return [draw.mock.calls.length, viewOf('CommonTipView')?.stage !== undefined];
  };
  button.showPrice({ cost: { k: 1332, v: 10 } });
  expect(await drawn(button.grpButton)).toEqual([1, false]);
  button.showPrice({ cost: { k: 1, v: 1200 }, lower: { k: 1, v: 880 } });
  expect(await drawn(button.grpButton)).toEqual([1, true]);
  expect(await drawn(viewOf('CommonTipView')!.noBtn)).toEqual([1, false]);
  expect(await drawn(button.grpButton)).toEqual([1, true]);
  expect(await drawn(viewOf('CommonTipView')!.yesBtn)).toEqual([2, false]);
  expect(await drawn(button.grpButton)).toEqual([3, false]);
});
