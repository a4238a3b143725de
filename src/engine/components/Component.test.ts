/*
 * Tests how a component takes on a skin: parts become fields, bindings in braces follow the view's
 * own fields, and states, animations and theme files do their work. Most tests build a card from
 * inline markup and compare the geometry of its parts. Those about entering, leaving and animating
 * put the view on the stage first, since bindings are renewed on entry and rest after leaving.
 */
import { computed, getObserverTree, observable } from 'mobx';
import { expect, test, vi } from 'vitest';
import { Component } from './Component.ts';
import { Group } from './Group.ts';
import { uiHooks } from '../hooks.ts';
import { stage } from '../display/Stage.ts';
import { advance, setFiles, tick, until } from '../testing.ts';
import { loadSkins } from '../skins/loadSkins.ts';
import { theme } from '../skins/theme.ts';

/**
 * Has one field of each sort that a binding may read: plain, observable and computed. The parts
 * use `declare`, so no field initialiser runs after the base constructor and wipes them.
 */
class Card extends Component {
  declare box: Group;
  declare inner: Group;
  declare pulse: { play(): void; stop(): void };
  room: number | undefined = 10;
  added: string[] = [];
  @observable accessor level = 1;
  @computed get breadth() {
    return this.level * 10;
  }
  protected override partAdded(id: string) {
    this.added.push(id);
  }
}

/**
 * Assigning the skin name runs its setter, so the parts exist when this returns, without a stage
 * or a tick.
 */
const card = (skin: string) => Object.assign(new Card(), { skinName: skin });

test('parts are fields at once, laid out as the skin says', () => {
  const { box, inner, width, height, added } = card(`
    <Skin width="145" height="66">
      <!-- a frame -->
      <Group id="box" left="5" right="5" height="50%" name="12" visible="false">
        <VerticalLayout gap="8"/>
        <Group id="inner" width="20"/>
      </Group>
    </Skin>`);
  // The box is 145 - 5 - 5 = 135 wide, and half of 66, so 33, high.
  expect([width, height, box.width, box.height]).toEqual([145, 66, 135, 33]);
  expect(box).toMatchObject({ name: '12', visible: false, layout: { gap: 8 } });
  expect(inner.parent).toBe(box);
  expect(added).toEqual(['box', 'inner']);
});

test('fields are followed: plain, observable, computed and set by a subclass', () => {
  const view = card('<Skin><Group id="box" x="{room}" width="{breadth}" height="{level}"/></Skin>');
  const place = () => [view.box.x, view.box.width, view.box.height];
  expect(place()).toEqual([10, 10, 1]);
  view.room = 20;
  view.level = 3;
  // The breadth is computed from the level, so one change to 3 moves both the width, to 30, and
  // the height.
  expect(place()).toEqual([20, 30, 3]);
  view.skinName = '<Skin><Group id="box"/></Skin>';
  // The old skin was bound to this field. After the change of skin it must still work as a plain
  // field and move nothing in the new box.
  view.room = 5;
  expect(view.room).toBe(5);
  expect(view.box.x).toBe(0);
});

// Subclass fields are initialised only after the base constructor returns, so the skin is put on
// before `place` and `size` exist. By the time the view is on the stage, the bindings must have
// found them.
test('a skin given in a base constructor sees the fields that come after it', () => {
  class Base extends Component {
    constructor() {
      super();
      this.skinName = '<Skin><Group id="box" x="{place}" width="{size}"/></Skin>';
    }
  }
  class Late extends Base {
    declare box: Group;
    place = 4;
    @observable accessor size = 7;
  }
  const late = stage.addChild(new Late());
  expect([late.box.x, late.box.width]).toEqual([4, 7]);
  late.place = 5;
  late.size = 8;
  expect([late.box.x, late.box.width]).toEqual([5, 8]);
});

test('a view that was closed is held by nothing that it shows, and catches up when it comes back', () => {
  const purse = observable({ gold: 1 });
  class PurseView extends Component {
    declare box: Group;
    @computed get gold() {
      return purse.gold;
    }
  }
  const view = stage.addChild(Object.assign(new PurseView(), { skinName: '<Skin><Group id="box" x="{gold}"/></Skin>' }));
  purse.gold = 2;
  expect(view.box.x).toBe(2);
  view.removeSelf();
  // No observers left means that the long-lived purse does not keep the closed view in memory.
  expect(getObserverTree(purse, 'gold').observers).toBeUndefined();
  purse.gold = 3;
  stage.addChild(view);
  expect(view.box.x).toBe(3);
});

test('states change what they name, and give it back', () => {
  const view = card(`
    <Skin width="100" height="100" states="up,down,disabled">
      <Group id="box" width="100%" width.down="90%" alpha.disabled="0.5" x.down="{room}"/>
    </Skin>`);
  const look = () => [view.box.width, view.box.alpha, view.box.x];
  expect(look()).toEqual([100, 1, 0]);
  view.skinState = 'down';
  expect(look()).toEqual([90, 1, 10]);
  view.skinState = 'disabled';
  // Leaving a state undoes what it set: width and x return to 100 and 0 while the next state
  // changes only the alpha.
  expect(look()).toEqual([100, 0.5, 0]);
  view.skinState = 'up';
  expect(look()).toEqual([100, 1, 0]);
});

test('another skin brings other parts; what code has added stays on top', () => {
  const view = stage.addChild(card('<Skin><Group id="box"/><Group id="inner"/></Skin>'));
  const { box } = view;
  const extra = view.addChild(new Group());
  view.skinName = '<Skin><Group id="box"/></Skin>';
  expect(view.box).not.toBe(box);
  expect(box.stage).toBeUndefined();
  expect(view.inner).toBeUndefined();
  // The new box takes index 0, below the child that code added, and nothing of the old skin
  // remains at index 2.
  expect([0, 1, 2].map((i) => view.getChildAt(i))).toEqual([view.box, extra, undefined]);
});

test('what a skin names wrongly is reported and left out', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { box } = card('<Skin><Nothing/><Group id="box" colour="1" x="3"/></Skin>');
  expect(box.x).toBe(3);
  card('skins.MissingSkin');
  card('<Skin><Group></Skin>');
  // Four mistakes are expected to give four reports: an unknown element, an unknown attribute, a
  // missing skin and markup that is not closed.
  expect(report).toHaveBeenCalledTimes(4);
  report.mockRestore();
});

test('an animation of the skin moves a part from the start, until it is stopped', async () => {
  const view = stage.addChild(card(`
    <Skin>
      <Group id="box"/>
      <animation id="pulse" target="box" loop="true"><set x="0"/><to x="100" ms="100"/></animation>
    </Skin>`));
  view.pulse.play();
  await advance(60);
  expect(view.box.x).toBeGreaterThan(30);
  // Playing again starts over from the `set` step, so x drops back instead of running on from its
  // place.
  view.pulse.play();
  await tick();
  expect(view.box.x).toBeLessThan(30);
  view.pulse.stop();
  const { x } = view.box;
  await advance(100);
  expect(view.box.x).toBe(x);
});

test('a damaged theme file is a failure, not an endless wait', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  setFiles({ 'default.thm.json': '<html>busy</html>' });
  await expect(until(loadSkins('default.thm.json'))).rejects.toThrow('default.thm.json');
});

test('a theme makes all its skins known; a single file is known by its own name or the file\'s', () => {
  const { fetchTheme } = uiHooks;
  const files: Record<string, unknown> = {
    'default.thm.json': { skins: { 'skins.ASkin': '<Skin width="1"/>', 'skins.BSkin': 'b.xml' } },
    'b.xml': '<Skin width="2"/>',
    'skins/CSkin.xml': '<Skin width="3"/>',
    'd.xml': '<Skin name="DSkin" width="4"/>',
  };
  // Answers at once from the table above, so the callbacks have run by the time each load returns.
  uiHooks.fetchTheme = (path, done) => done(files[path]);
  const done = vi.fn();
  theme.load('default.thm.json', done);
  theme.loadSkin('skins/CSkin.xml', done);
  theme.loadSkin('d.xml', done);
  theme.loadSkin('missing.xml', done);
  // Put back before the assertions, so that a failing one cannot leave the stub in place for other
  // tests.
  uiHooks.fetchTheme = fetchTheme;
  // The theme calls back without a name, a file without a name of its own gets one from its path,
  // and a missing file gives undefined.
  expect(done.mock.calls).toEqual([[], ['skins.CSkin'], ['DSkin'], [undefined]]);
  expect(['skins.ASkin', 'skins.BSkin', 'skins.CSkin', 'DSkin'].map((name) => card(name).width)).toEqual([1, 2, 3, 4]);
});
