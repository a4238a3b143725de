/*
 * Drives a quantity picker, a pop-up frame, a button and a record base class the way a player or a
 * server would. The first three tests put real objects on the shared stage, tap them and then look
 * at texts, filters and handler calls, letting time pass where the object needs it. The last one
 * needs no stage: it feeds updates to models and compares their data.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { CHANGE } from '../../engine/events.ts';
import { resources } from '../../engine/resources/resources.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, setFiles, tap, tick, until } from '../../engine/testing.ts';
import { loadAllSkins } from '../../engine/skins/loadSkins.ts';
import { Button } from './Button.ts';
import { CommonPopView } from './CommonPopView.ts';
import { MaxMinWidget } from './MaxMinWidget.ts';
import { ModelBase, Operation } from '../ModelBase.ts';
import { startFramework } from '../testing.ts';

beforeEach(async () => {
  startFramework();
  setFiles('.cache/pack');
  await until(resources.loadConfig('default.res.json', 'resource/'));
  await until(loadAllSkins());
});

test('the quantity stays between its bounds, and at none where none is left', async () => {
  const widget = new MaxMinWidget();
  widget.max = 10;
  widget.$setSkin('skins.MaxMinWidgetSkin');
  stage.addChild(widget);
  await advance(100);
  widget.onChange = vi.fn();
  // The first entry is the text before a tap. Minus then stays at 1, max gives 10, plus stays at
  // 10 and minus gives 9. Of the typed texts, 25 is cut to 10, while an empty one and a letter
  // both count as 1.
  const shown: string[] = [widget.input.text];
  for (const button of [widget.btnMinus, widget.btnMax, widget.btnPlus, widget.btnMinus]) {
    tap(button);
    shown.push(widget.input.text);
  }
  for (const typed of ['25', '', 'x']) {
    widget.input.text = typed;
    widget.input.dispatchEventWith(CHANGE);
    shown.push(String(widget.getInput()));
  }
  expect(shown).toEqual(['1', '1', '10', '10', '9', '10', '1', '1']);
  // An end counts as grey when its button has at least one filter. At 1 of 10 only the lower end
  // is grey; with a maximum of 1 both are.
  const greyEnds = () => [widget.btnMin, widget.btnMax].map(({ filters }) => Boolean(filters?.length));
  expect(greyEnds()).toEqual([true, false]);
  widget.max = 1;
  expect(greyEnds()).toEqual([true, true]);
  // With a maximum of 0 the lower bound of 1 gives way, and a tap on minus must not bring it back.
  widget.max = 0;
  tap(widget.btnMinus);
  expect(widget.getInput()).toBe(0);
});

test('the back button of a pop-up closes it unless it has a way of its own', async () => {
  const frame = stage.addChild(new CommonPopView());
  frame.open('标题');
  await advance(100);
  const [close, back] = [vi.fn(), vi.fn()];
  frame.setCloseHandler(close);
  tap(frame.btnBack);
  await tick();
  frame.setBackHandler(back);
  tap(frame.btnBack);
  expect([close.mock.calls.length, back.mock.calls.length, frame.labTitle.text]).toEqual([1, 1, '标题']);
  // Leaving the stage and coming back must not hand the back button to the close handler again:
  // its count stays at one.
  frame.removeSelf();
  stage.addChild(frame);
  await tick();
  tap(frame.btnBack);
  expect(close).toHaveBeenCalledOnce();
});

test('a button takes its outline and its action', () => {
  const button = Object.assign(new Button(), { label: '确定', sk: 2, skColor: 0 });
  const action = vi.fn();
  button.onclick = action;
  stage.addChild(button);
  tap(button);
  expect(action).toHaveBeenCalledOnce();
  expect(button.labelDisplay).toMatchObject({ text: '确定', stroke: 2, strokeColor: 0 });
});

test('a record is covered, merged, and falls back on its default', () => {
  class Level extends ModelBase<{ level: number; exp?: number | null }> {
    static override defaultValue = { level: 1, exp: 0 };
  }
  const model = new Level();
  // An undefined field doesn't overwrite, so exp keeps its default of 0.
  model.updateFromServer(Operation.mod, { level: 2, exp: undefined });
  expect(model.serverData).toEqual({ level: 2, exp: 0 });
  // A fresh model still has the defaults, so the merge above did not write into the shared static
  // object.
  expect(new Level().serverData).toEqual({ level: 1, exp: 0 });
  model.updateFromServer(Operation.cover, { level: 5 });
  expect(model.useDefault).toBe(false);
  model.updateFromServer(Operation.mod, { exp: null });
  // A cover without data keeps the record but turns useDefault on again. The null in exp stays,
  // because null is merged as a value.
  model.updateFromServer(Operation.cover);
  expect([model.serverData, model.useDefault]).toEqual([{ level: 5, exp: null }, true]);
});
