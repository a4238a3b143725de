/*
 * Checks how frames reach what battles show: the world's entities and lead character, and the
 * scripts of skills. Counters note the time each render hands them, and scripts note their names
 * on leaving. World is a singleton, so whatever a test sets on it has to be undone before the next
 * one.
 */
import { expect, test, vi } from 'vitest';
import { Entity } from './Entity.ts';
import { type ISkillScript, SCRIPT_ENDED, SkillRenderManager } from './skills/SkillRenderManager.ts';
import { World } from './World.ts';

class Counter extends Entity {
  override renderDirty = true;
  rendered: number[] = [];

  constructor(private readonly then = () => {}) {
    super();
  }

  render(dt: number) {
    this.rendered.push(dt);
    this.then();
  }
}

test('a paused world moves on for a fight report alone', () => {
  const world = World.instance;
  world.begin();
  const [entity, lead] = [new Counter(), new Counter()];
  world.addEntity(entity);
  world.addCharacter(lead);
  world.pause();
  world.render(16);
  expect([entity.rendered, lead.rendered]).toEqual([[], []]);
  // Report mode outweighs the pause, which is still on. The 16 real milliseconds arrive as 16, so
  // the time scale is 1 here.
  world.reportMode = true;
  world.render(16);
  expect([entity.rendered, lead.rendered]).toEqual([[16], [16]]);
  Object.assign(world, { reportMode: false });
  world.resume();
  // begin() clears the entities but not the character, so the lead would otherwise be rendered in
  // the next test too.
  world.removeCharacter();
});

test('who leaves during a frame makes nobody miss it, and who comes is in it', () => {
  const world = World.instance;
  world.begin();
  const late = new Counter();
  // A Set's forEach goes on correctly when the current entry is deleted, and still visits entries
  // added meanwhile. So second is not skipped, and late gets its first frame in this very pass.
  const first = new Counter(() => {
    world.removeEntity(first);
    world.addEntity(late);
  });
  const second = new Counter();
  world.addEntity(first);
  world.addEntity(second);
  world.render(10);
  expect([first, second, late].map(({ rendered }) => rendered.length)).toEqual([1, 1, 1]);
});

test('a script that ends or fails is gone in the same frame', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const left: string[] = [];
  const script = (name: string, render: (this: ISkillScript) => void): ISkillScript =>
    ({ state: 0, render, onEnter() {}, onExit: () => left.push(name) });
  const scripts = SkillRenderManager.getInst();
  scripts.push(script('ends', function () {
    this.state = SCRIPT_ENDED;
  }));
  scripts.push(script('fails', () => {
    throw new Error('no such skill');
  }));
  scripts.push(script('stays', () => {}));
  scripts.render(16);
  // Both have had their onExit within the one render, in the order they were pushed, and the error
  // did not come out of render.
  expect(left).toEqual(['ends', 'fails']);
  scripts.removeAll();
  vi.restoreAllMocks();
});
