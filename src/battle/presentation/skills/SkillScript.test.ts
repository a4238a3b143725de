import { beforeEach, expect, test, vi } from 'vitest';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { Group } from '../../../engine/components/Group.ts';
import type { Point } from '../../../engine/display/space.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { tick } from '../../../engine/testing.ts';
import { startKit } from '../../../ui/testing.ts';
import type { SkillContext } from '../../simulation/BattleDrawing.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { SkillTemplate } from '../../simulation/skills/SkillTemplate.ts';
import { SkillRenderManager } from './SkillRenderManager.ts';
import { SkillScript } from './SkillScript.ts';

const PLACES: Record<string, Point> = { me: { x: 100, y: 500 }, a: { x: 500, y: 500 }, b: { x: 500, y: 600 } };
const SHOT = { state: 1, name: 'zd_mc_shell', speed: 1000 };
const HIT = 'zd_mc_hit;1';
const FRAME = 20;

const layer = Object.assign(new Group(), { name: 'effects' });
const context = {
  getRoleEntity: (uid: string) => ({ getCenterCoord: () => PLACES[uid] }),
  getSkillLayer: () => layer,
} as unknown as SkillContext;
const fighter = (uid: string, side: number) => ({ uid, side, scale: 1 });

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await startKit();
  stage.addChild(layer);
  const shots = [SHOT, { ...SHOT, time: 300 }, { ...SHOT, name: '' }];
  TableReader.setData({ skill_ballistic: new Map(shots.map((shot, i) => [i + 1, shot])) });
  Object.assign(FightInit, { size: 1, bloodTime: 350, COORD_RIGHT: { 101: { x: 500, y: 550 } } });
  return () => vi.restoreAllMocks();
});

/** What is struck, and in which frame; the last entry is when the script has ended. */
async function play(row: Partial<SkillTemplate>, isHidden = false) {
  const template = Object.assign(new SkillTemplate({}), { range: 1, ...row });
  const script = SkillScript.create(context, template, fighter('me', 1), [fighter('a', 2), fighter('b', 2)]);
  script.enableVirtualPlayer = isHidden;
  const heard: [string, number][] = [];
  let time = 0;
  const scripts = SkillRenderManager.getInst();
  scripts.push(script);
  script.start();
  script.setOnStrikeEvent((target) => heard.push([target, time]));
  while (scripts.skillScripts.length && time < 5000) {
    time += FRAME;
    scripts.render(FRAME);
    await tick(FRAME);
  }
  return { struck: heard.map(([target]) => target), at: heard[0]?.[1], end: time };
}

test('without effects on the targets the strikes come by themselves', async () => {
  expect(await play({})).toMatchObject({ struck: ['a', 'b'], at: 360 });
  expect(await play({ hittime: 200 })).toMatchObject({ struck: ['a', 'b'], at: 200 });
  expect(await play({ range: 2, hittime: 200 })).toMatchObject({ struck: ['AOE'], at: 200 });
});

test('shots bring the strikes, also to an area: each target its own', async () => {
  const single = await play({ hit: HIT, ballistic: 1 });
  expect(single.struck).toEqual(['a', 'b']);
  // 400 pixels at 1000 in half a second
  expect(single.at).toBeGreaterThanOrEqual(220);
  expect(single.at).toBeLessThanOrEqual(300);
  expect((await play({ hit: HIT, ballistic: '1;2', range: 3 })).struck).toEqual(['a', 'b']);
  expect(await play({ hit: HIT, ballistic: 1, hitanitime: 100 })).toMatchObject({ struck: ['a', 'b'], at: 120 });
  expect((await play({ hit: HIT, ballistic: 3 })).at, 'a shot that nobody sees').toBe(single.at);
});

test('what is missing is skipped, and every skill ends', async () => {
  const broken = await play({ attack: 'no_such_clip;1', hit: 'no_such_clip;1', ballistic: '77', hittime: 200 });
  expect(broken).toMatchObject({ struck: ['a', 'b'], at: 220 });
  const bones = await play({ attack: 'no_such_bones;2', hit: 'no_such_bones;2' });
  const nameless = await play({ attack: ';1', hit: ';1' });
  for (const { struck } of [bones, nameless]) expect(struck).toEqual(['a', 'b']);
  const aimless = await play({ hit: HIT, ballistic: 1, range: 9 });
  for (const { end } of [broken, bones, nameless, aimless]) expect(end).toBeLessThan(5000);
  expect(layer.numChildren).toBe(0);
});

test('out of sight nothing is drawn', async () => {
  const addChild = vi.spyOn(layer, 'addChild');
  expect(await play({ attack: HIT, hit: HIT, hittime: 200 }, true)).toMatchObject({ struck: ['a', 'b'], end: 1000 });
  expect(addChild).not.toHaveBeenCalled();
});

test('what helps walks on with a unit, a blow stays where it has struck', () => {
  const unit = { display: layer, getCenterCoord: () => ({ x: 100, y: 500 }) };
  vi.spyOn(context, 'getRoleEntity').mockReturnValue(unit as never);
  const template = Object.assign(new SkillTemplate({}), { range: 1, hit: HIT });
  const script = SkillScript.create(context, template, fighter('me', 1), [fighter('a', 1), fighter('b', 2)]);
  SkillRenderManager.getInst().push(script);
  script.start();
  script.render(FRAME);
  unit.getCenterCoord = () => ({ x: 300, y: 500 });
  script.render(FRAME);
  expect(layer.children.map((effect) => effect.x)).toEqual([300, 100]);
});
