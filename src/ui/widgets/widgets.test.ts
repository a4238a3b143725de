/*
 * Puts the small shared widgets on the stage one by one, feeds them data or simulated touches, and
 * checks what their skin parts show. Where a widget takes a handler or borrows parts, the test
 * also removes it from the stage and adds it again, to see what it lets go of and what it
 * restores.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, move, press, tap, tick } from '../../engine/testing.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { startKit } from '../testing.ts';
import { CommHSlider } from './CommHSlider.ts';
import { CommonBoxItem } from './CommonBoxItem.ts';
import { CostButton } from './CostButton.ts';
import { HeadPortrait } from './HeadPortrait.ts';
import { WorkSelectItem } from './WorkSelectItem.ts';

beforeEach(startKit);

test('a button without costs has no room for their icon', async () => {
  const [priced, free] = ['i00001_png', ''].map((icon) => {
    const button = stage.addChild(Object.assign(new CostButton(), { label: '100' }));
    button.setCostImg(icon);
    return button;
  });
  await tick();
  const middle = (button: CostButton) => button.labelDisplay!.toStage(button.labelDisplay!.width / 2, 0).x;
  expect(middle(free)).toBe(145 / 2);
  // Icon and gap take 33, and the label moves by half of that to keep both centred together: 72.5
  // + 16.5 = 89.
  expect(middle(priced)).toBe(145 / 2 + (30 + 3) / 2);
});

test('a price that the player can\'t pay is red, and what the button says after it isn\'t', () => {
  vi.spyOn(ItemConfig, 'getData').mockReturnValue(undefined);
  // Sets the player's means to 50, so that the prices 50 and 51 fall on either side of the limit.
  vi.spyOn(ItemUtils, 'isEnough').mockImplementation((_, need) => Number(need) <= 50);
  const button = stage.addChild(new CostButton());
  const colours = [50, 51].map((v) => {
    button.showPrice({ k: 2, v });
    return button.labelDisplay!.textColor;
  });
  button.showDone('已购买');
  // The red of the price 51 must not stay on the words that replace it.
  expect([...colours, button.labelDisplay!.textColor]).toEqual([0xfff3d6, 0xff9c8c, 0xfff3d6]);
  button.showPrice({ k: 2, v: 1e9 });
  // Being off outweighs a price out of reach: the red goes.
  button.isOff = true;
  expect(button.labelDisplay!.textColor).toBe(0xfff3d6);
  vi.restoreAllMocks();
});

test('a head shows what it is given', () => {
  const head = stage.addChild(Object.assign(new HeadPortrait(), { skinName: 'skins.HeadPortraitSkin' }));
  const shown = () => [head.avatar.source, head.grpLv.visible, head.lbadv.visible, head.imgTitle.visible];
  head.setTitle('cj_fonts_new_png');
  head.init(1005, 12, 3);
  // A number is turned into a picture's name, and this `init` hides the title set before it.
  expect(shown()).toEqual(['1005_png', true, true, false]);
  expect([head.labLv.text, head.lbadv.text]).toEqual(['12', '+3']);
  head.init('head_lead1_png');
  // A string is taken as the picture's name itself, and without level and grade their parts are
  // hidden, though the earlier call had shown them.
  expect(shown()).toEqual(['head_lead1_png', false, false, false]);
  const open = vi.fn();
  head.setInfoEnabled(open);
  tap(head);
  head.setInfoEnabled(open, false);
  // Switching off twice must do no harm; the tap after it adds no call.
  head.setInfoEnabled(open, false);
  tap(head);
  expect(open).toHaveBeenCalledOnce();
});

test('a slider is filled up to its value, and tells what the player does until it leaves', () => {
  const skinName = '<Skin width="200" height="40"><Rect id="track" width="200" height="40"/><Rect id="rectMask" height="40"/></Skin>';
  const slider = stage.addChild(Object.assign(new CommHSlider(), { skinName, value: 40 }));
  const changed = vi.fn();
  slider.setHSliderChangeHandler(changed);
  // The mask's width follows the value, 40% of 200 = 80, and the track is cut to it.
  expect([slider.rectMask!.width, slider.track!.mask]).toEqual([80, slider.rectMask]);
  press({ x: 100, y: 20 });
  move({ x: 150, y: 20 });
  // On a track 200 wide, x 100 gives 50 and x 150 gives 75. The press reports a value already,
  // before any move.
  expect([slider.rectMask!.width, changed.mock.calls]).toEqual([150, [[50], [75]]]);
  slider.removeSelf();
  stage.addChild(slider);
  press({ x: 20, y: 20 });
  // Leaving the stage drops the handler, so the press after coming back is not reported.
  expect(changed).toHaveBeenCalledTimes(2);
});

test('a box shakes and shines while it can be claimed, and gives its parts back until it is seen again', async () => {
  const box = stage.addChild(new CommonBoxItem());
  const data = { boxSource: 'i80001_png', openBoxSource: 'i80002_png', openShine: true };
  const { NOTATTAIN, NOTGET, HASGET } = RewardState;
  const look = async (state: number, openShine = true) => {
    box.setData({ ...data, state, openShine });
    await advance(100);
    return [box.imgBox!.source, box.imgBox!.rotation !== 0, box.grpEffect!.numChildren, box.imgRece?.visible ?? false];
  };
  expect(await look(NOTATTAIN)).toEqual(['i80001_png', false, 0, false]);
  expect(await look(NOTGET)).toEqual(['i80001_png', true, 1, false]);
  // The same state again must not add a second shine.
  expect(await look(NOTGET)).toEqual(['i80001_png', true, 1, false]);
  expect(await look(HASGET)).toEqual(['i80002_png', false, 0, true]);
  // Without `openShine` the box still shakes, but its effect group stays empty.
  expect(await look(NOTGET, false)).toEqual(['i80001_png', true, 0, false]);
  const { imgBox } = box;
  box.removeSelf();
  // The pool hands out the very picture that the box gave back, so it must come without the tilt
  // that shaking left on it.
  expect(ComponentPool.getImage('i80003_png')).toBe(imgBox);
  expect(imgBox!.rotation).toBe(0);
  stage.addChild(box);
  // The box remembers its data and takes a picture anew when it enters the stage.
  expect(box.imgBox!.source).toBe('i80001_png');
});

test('a box to tick takes taps on its words too', async () => {
  const box = stage.addChild(new WorkSelectItem());
  box.updateName('<font color="#54C06E">跳过动画</font>');
  box.addComponent(Click).trigger = () => box.updateSelect(!box.selected);
  await advance(400);
  // The point lies within the words, not on the tick mark; the tap must still reach the `Click` of
  // the whole box.
  tap(box.txt.toStage(70, 10));
  expect([box.selected, box.selectImg.visible, box.redImg.visible, box.txt.text]).toEqual([true, true, false, '跳过动画']);
});
