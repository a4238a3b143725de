import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { viewOf } from '../../core/views.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import type { Container } from '../../engine/display/Container.ts';
import { stage } from '../../engine/display/Stage.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { advance } from '../../engine/testing.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { footOfSky } from '../../ui/items/boxesRead.ts';
import { GuideConfig } from './GuideConfig.ts';
import type { GuideHandItemRenderer } from './GuideHandItemRenderer.ts';
import { GuideTalkItemRenderer } from './GuideTalkItemRenderer.ts';

test('lines end where the voice rests, and no word is left alone', async () => {
  await login();
  const talk = new GuideTalkItemRenderer('skins.GuideTalkItemRendererSkin');
  const said = {
    "首次选<font color='#ffd45f'>阵营</font>免费，招募要用高级招募令。": ['首次选阵营免费，', '招募要用高级招募令。'],
    "每过一关，<font color='#ffd45f'>挂机收益</font>就高一截。": ['每过一关，', '挂机收益就高一截。'],
    "一键穿戴最好的装备。": ['一键穿戴最好的装备。'],
    "阵容就位，挑战！": ['阵容就位，挑战！'],
    "四个<font color='#ffd45f'>阵营</font>都想派人加入你的部队。": ['四个阵营都想派人', '加入你的部队。'],
  };
  const lines = Object.keys(said).map((text) => {
    talk.show({ ...GuideConfig.getGuideData(1)!, talk: text });
    return talk.labDesc.lines.map(({ elements }) => elements.map((one) => one.text).join(''));
  });
  expect(lines).toEqual(Object.values(said));
});

test('the words come without the face where the whole card would hide something', async () => {
  await login();
  const page = stage.addChild(new Group());
  const talk = stage.addChild(new GuideTalkItemRenderer('skins.GuideTalkItemRendererSkin'));
  const hand = { x: 660, y: 40, room: { left: 600, top: 0, right: 720, bottom: 100 } } as GuideHandItemRenderer;
  const isWholeAbove = async (top: number) => {
    page.removeChildren();
    page.addChild(Object.assign(new Rect(), { width: 720, height: 1280 }));
    for (let y = top; y < 1280; y += 100) {
      const button = Object.assign(new Group(), { y, width: 720, height: 100 });
      button.on(TOUCH_TAP, () => undefined);
      page.addChild(button);
    }
    talk.show({ ...GuideConfig.getGuideData(1)!, talk: '出发，敌人在等着我们。', finger: 6 }, hand);
    for (let look = 0; look < 10; look++) {
      await advance(100);
      talk.place(hand);
    }
    expect([talk.alpha, talk.y + talk.height <= top]).toEqual([1, true]);
    return talk.grpFace.visible;
  };
  expect([await isWholeAbove(130), await isWholeAbove(70)]).toEqual([true, false]);
  for (const part of [talk, page]) part.removeSelf();
});

test('words that keep off a battle in its sky stand near their hand on the base', async () => {
  await login();
  const talk = stage.addChild(new GuideTalkItemRenderer('skins.GuideTalkItemRendererSkin'));
  const room = { left: 620, top: 1180, right: 720, bottom: 1280 };
  const hand = { x: 672, y: 1235, room } as GuideHandItemRenderer;
  talk.show({ ...GuideConfig.getGuideData(1)!, location: 10 }, hand);
  const foot = async (scene: number) => {
    App.SceneMgr.runScene(scene);
    for (let look = 0; look < 10; look++) {
      await advance(300);
      talk.place(hand);
    }
    return talk.y + talk.height;
  };
  expect(await foot(SceneId.IDLE)).toBeLessThanOrEqual(footOfSky());
  expect(await foot(SceneId.HOME)).toBeGreaterThan(stage.height / 2);
  talk.removeSelf();
});

test('words that are being read stand still when a machine leaps behind them, and make way for what is to be read', async () => {
  await login();
  await advance(3000);
  const talk = stage.addChild(new GuideTalkItemRenderer('skins.GuideTalkItemRendererSkin'));
  const hand = { x: 672, y: 1235, room: { left: 620, top: 1180, right: 720, bottom: 1280 } } as GuideHandItemRenderer;
  talk.show({ ...GuideConfig.getGuideData(1)!, location: 10 }, hand);
  const look = async () => {
    for (let looks = 0; looks < 10; looks++) {
      await advance(100);
      talk.place(hand);
    }
    return [talk.x, talk.y];
  };
  const place = await look();
  const { grpRole } = viewOf('BattleView')!.raid!;
  const { x, y } = talk.toStage(0, 0);
  const isKeptIn = async (holder: Container) => {
    const thing = holder.addChild(Object.assign(new Label(), { ...holder.fromStage(x, y), width: talk.width, size: 60, text: '巨型机甲' }));
    const now = await look();
    thing.removeSelf();
    return now[0] === place[0] && now[1] === place[1];
  };
  expect([await isKeptIn(grpRole), await isKeptIn(viewOf('BattleView')!)]).toEqual([true, false]);
  talk.removeSelf();
});
