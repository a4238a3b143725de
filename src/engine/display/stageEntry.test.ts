import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Component } from '../components/Component.ts';
import { Container } from './Container.ts';
import { ENTER_STAGE, LEAVE_STAGE } from '../events.ts';
import { Group } from '../components/Group.ts';
import { stageHooks } from '../hooks.ts';
import { stage } from './Stage.ts';
import { tick } from '../testing.ts';

let seen: string[] = [];
const hooks = { ...stageHooks };

class Noted extends Group {
  constructor(name: string, ...children: Noted[]) {
    super();
    this.name = name;
    for (const child of children) this.addChild(child);
    this.on(ENTER_STAGE, () => this.note('event'));
    this.on(LEAVE_STAGE, () => this.note('left event'));
  }
  note(step: string) {
    seen.push(`${this.name} ${step}`);
  }
  protected override childrenCreated() {
    this.note('created');
  }
  protected override enteredStage() {
    this.note('entered');
  }
  protected override leftStage() {
    this.note(this.stage ? 'left too late' : 'left');
  }
}

beforeEach(() => {
  seen = [];
});
afterEach(() => {
  Object.assign(stageHooks, hooks);
});

test('each object enters after its children, step by step, and is created once', () => {
  stageHooks.entered = (object) => (object as Noted).note?.('hook');
  const outer = new Noted('outer', new Noted('inner'));
  stage.addChild(outer);
  const steps = ['created', 'entered', 'hook', 'event'];
  expect(seen).toEqual([...steps.map((step) => `inner ${step}`), ...steps.map((step) => `outer ${step}`)]);
  outer.removeSelf();
  seen = [];
  new Container().addChild(outer);
  stage.addChild(outer.parent!);
  expect(seen).toEqual(['inner entered', 'inner hook', 'inner event', 'outer entered', 'outer hook', 'outer event']);
});

test('leaving: parent and stage are gone first; moving within one parent is no leaving', () => {
  stageHooks.left = (object) => (object as Noted).note?.('hook');
  const view = stage.addChild(new Noted('view'));
  const other = stage.addChild(new Container());
  seen = [];
  stage.addChild(view);
  expect(stage.getChildIndex(view)).toBe(1);
  expect(seen).toEqual([]);
  other.addChild(view);
  expect(seen).toEqual(['view left', 'view hook', 'view left event', 'view entered', 'view event']);
});

test('an object taken out while it enters skips the rest; one that fails does not hold up the others', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  class Shy extends Noted {
    protected override childrenCreated() {
      this.removeSelf();
    }
  }
  class Broken extends Component {
    protected override childrenCreated() {
      throw new Error('broken');
    }
  }
  const parent = new Noted('parent', new Shy('shy'));
  parent.addChild(new Broken());
  stage.addChild(parent);
  expect(seen).toEqual(['shy left', 'shy left event', 'parent created', 'parent entered', 'parent event']);
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});

test('children are sorted before drawing where that is asked for, equal ones keep their order', async () => {
  const group = stage.addChild(new Container());
  const [a, b, c] = [3, 1, 1].map((zIndex) => group.addChild(Object.assign(new Container(), { zIndex })));
  const order = () => [0, 1, 2].map((i) => group.getChildAt(i));
  await tick();
  expect(order()).toEqual([a, b, c]);
  group.autoSort = true;
  await tick();
  expect(order()).toEqual([b, c, a]);
  a.zIndex = -1;
  await tick();
  expect(order()).toEqual([a, b, c]);
});
