/*
 * Shows effects that move a picture, clips that play, and reward boxes in three states. The kit is
 * started first. Each picture is put into its row before an effect is created on it, and the
 * effect does its work from the call of start.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { HorizontalScroll, Scroll, SpecialEffects, WaterEffect } from '../../ui/SpecialEffects.ts';
import { CommonBoxItem } from '../../ui/widgets/CommonBoxItem.ts';
import { startKit } from '../kit.ts';
import { column, section } from '../parts.ts';

/**
 * All three effects use the same picture, so the differences between the rows come from the
 * effects.
 */
const GROUND = '10001_map_01_png';

function ground() {
  return Object.assign(new UiImage(GROUND), { width: 672, height: 160 });
}

function clip(name: string) {
  const { movieClip } = MCComponent.obtain(name, -1);
  const place = Object.assign(new Group(), { width: 160, height: 160 });
  // Puts the clip's origin in the middle of its place. The fixed size of the place gives the
  // layout something to go by, whatever the clip draws.
  place.addChild(Object.assign(movieClip, { x: 80, y: 80 }));
  return place;
}

function box(state: number) {
  const item = new CommonBoxItem();
  // Apart from state, the boxes get the same data, so the state alone makes them look different.
  item.setData({ state, boxSource: 'i80001_png', openBoxSource: 'i80002_png', openShine: true });
  return item;
}

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  const [across, slanting, water] = [ground(), ground(), ground()];
  section(rows, 'Runs past', 160, across);
  section(rows, 'In any direction', 160, slanting);
  section(rows, 'Shimmers', 160, water);
  SpecialEffects.createEffects(across, HorizontalScroll).start(20);
  const scroll = SpecialEffects.createEffects(slanting, Scroll);
  // Set before start, so that the movement has its direction from the beginning; equal values give
  // both directions the same share.
  Object.assign(scroll.uniform!, { sinA: 0.5, cosA: 0.5 });
  scroll.start(20);
  SpecialEffects.createEffects(water, WaterEffect).start(20);

  section(rows, 'Clips', 170, clip('com_mc_pulse'), clip('com_mc_burst'), clip('zd_mc_blast')).layout = new HorizontalLayout({ gap: 40 });
  const { NOTATTAIN, NOTGET, HASGET } = RewardState;
  section(rows, 'Boxes: not yet, now, claimed', 100, box(NOTATTAIN), box(NOTGET), box(HASGET)).layout = new HorizontalLayout({ gap: 60 });
}
