import { beforeEach, expect, test } from 'vitest';
import { Group } from '../components/Group.ts';
import { Container } from './Container.ts';
import { DisplayObject } from './DisplayObject.ts';
import { hitTest } from './hits.ts';
import { own } from './own.ts';
import { stage } from './Stage.ts';
import { square, twoSquares } from './testing.ts';

class Dot extends DisplayObject {}

let panel: Group;
let a: Group;

beforeEach(() => {
  ({ panel, a } = twoSquares());
});

test.each<[string, (top: Group) => unknown, 'top' | 'a']>([
  ['as it is', () => {}, 'top'],
  ['hidden', (top) => (top.visible = false), 'a'],
  ['transparent', (top) => (top.alpha = 0), 'top'],
  ['without touches', (top) => (top.touchEnabled = false), 'a'],
  ['hollow', (top) => (top.hollow = true), 'a'],
  ['hollow, one target, drawn there', (top) => {
    Object.assign(top, { hollow: true, touchChildren: false });
    top.addChild(leaf());
  }, 'top'],
  ['hollow, one target, drawn there but for a mask', (top) => {
    Object.assign(top, { hollow: true, touchChildren: false });
    top.addChild(leaf()).mask = top.addChild(leaf({ x: 0 }));
  }, 'a'],
  ['turned away', (top) => (top.rotation = 90), 'a'],
  ['masked beside the point', (top) => (top.mask = panel.addChild(leaf({ x: 60 }))), 'a'],
  ['masked by a group whose children cover it', (top) => {
    const mask = panel.addChild(new Container());
    mask.addChild(leaf({ x: 60 }));
    mask.addChild(leaf({ x: 45 }));
    top.mask = mask;
  }, 'top'],
  ['the mask of what lies below', (top) => {
    top.addChild(leaf());
    a.mask = top;
  }, 'a'],
  ['cut at its parent\'s box', (top) => {
    const frame = panel.addChild(Object.assign(new Group(), { width: 40, height: 40 }));
    frame[own].clipped = true;
    frame.addChild(top);
  }, 'a'],
])('what lies on top and is %s', (_name, change, expected) => {
  const top = square('top', panel);
  change(top);
  expect(hitTest(stage, 50, 50)?.name).toBe(expected);
});

/** Something drawn, that takes no touches itself. */
function leaf(place: Partial<DisplayObject> = {}) {
  return Object.assign(new Dot(), { width: 20, height: 100, x: 45 }, place);
}

test('a container that is cut or scrolled draws its children in their order', () => {
  const group = new Group();
  const views = [1, 2, 3].map(() => group.addChild(new Group())[own].view);
  group[own].clipped = true;
  expect(group[own].content.children).toEqual(views);
});
