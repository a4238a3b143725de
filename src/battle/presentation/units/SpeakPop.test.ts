import { expect, test, vi } from 'vitest';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { Container } from '../../../engine/display/Container.ts';
import { stage } from '../../../engine/display/Stage.ts';
import type { Figure } from '../Figure.ts';
import { CutinBand } from '../skills/CutinBand.ts';
import { SpeakPop } from './SpeakPop.ts';

test('one speaks at a time: remarks give way, and a skill takes the word', () => {
  vi.spyOn(TableReader, 'getInit').mockReturnValue({ duration: 1000, width: 200, rdis: '0,0', ldis: '0,0', maindis: '0,0', hitpro: 1, pro: 1 } as never);
  vi.spyOn(TableReader, 'getConfig').mockReturnValue({ bubblebox_base: { get: () => ({ desc: '冲啊！' }) } } as never);
  const layer = stage.addChild(new Container());
  const figure = { getCenterCoord: () => ({ x: 0, y: 0 }) } as Figure;
  const [enemy, other, hero] = [0, 1, 2].map(() => SpeakPop.create(layer, figure));
  const talking = () => [enemy, other, hero].map((bubble) => bubble.isTalking());
  enemy.showEnemyTalk();
  other.showCharacterTalk();
  expect(talking()).toEqual([true, false, false]);
  hero.showHeroTalk(1);
  expect(talking()).toEqual([false, false, true]);
  hero.updateFrame(1000);
  other.showCharacterTalk();
  expect(talking()).toEqual([false, true, false]);
  // while the player is in the base
  other.close();
  layer.removeSelf();
  enemy.showEnemyTalk();
  hero.showHeroTalk(1);
  expect(talking()).toEqual([false, false, false]);
  vi.restoreAllMocks();
});

test('a line waits until a cut-in is over, and stays as long as any', () => {
  vi.spyOn(TableReader, 'getInit').mockReturnValue({ duration: 1000, width: 200, ldis: '0,0' } as never);
  const band = stage.addChild(new CutinBand(false, 720));
  const bubble = SpeakPop.create(stage.addChild(new Container()), { getCenterCoord: () => ({ x: 0, y: 0 }) } as Figure);
  const isSeen = () => bubble.isTalking() && bubble.display.visible;
  bubble.talk('全弹发射！', 1);
  bubble.updateFrame(1500);
  expect(isSeen()).toBe(false);
  band.removeSelf();
  bubble.updateFrame(900);
  expect(isSeen()).toBe(true);
  bubble.updateFrame(200);
  expect(isSeen()).toBe(false);
  vi.restoreAllMocks();
});
