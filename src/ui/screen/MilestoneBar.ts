import { Component } from '../../engine/components/Component.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Label } from '../../engine/text/Label.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { AwardRow } from './AwardRow.ts';
import './StatePanel.ts';

export interface Milestone {
  at: number;
  /** A `RewardState`. */
  state: number;
  /** What stands there: an award, or a picture such as a chest's. */
  award?: AwardEntry;
  icon?: string;
}

const THING = 70;
const CELL = { width: 100, height: 118, top: 6 };
const COLOUR = { ready: 0xffd45f, open: 0xfff3d6, done: 0xc3b9a5 };
const NUMBER = { size: 20, bold: true, horizontalCenter: 0, top: 92, touchEnabled: false };
const HALO = { width: 130, height: 130, horizontalCenter: 0, top: -30, touchEnabled: false, blendMode: 'add' as const };
const DOT = { right: 8, top: -4, width: 28, height: 28, touchEnabled: false };
const TICK = { width: 44, height: 44, horizontalCenter: 0, top: 14, touchEnabled: false };

export interface MilestoneBar extends Skins.MilestoneBarSkin {}

/** Rewards on a track, at even steps whatever their numbers. `icon` is the unit's. */
export class MilestoneBar extends Component {
  icon = '';

  constructor() {
    super();
    this.skinName = 'skins.MilestoneBarSkin';
  }

  /** A tap on any of them calls back, also on closed ones: those tell what they hold. */
  showSteps(value: number, steps: readonly Milestone[], onTap: (step: Milestone, index: number) => unknown): void {
    const { bar, grpSteps } = this;
    const part = bar.width / Math.max(1, steps.length);
    bar.setProgressValue(Math.round(reached(value, steps) * part), Math.round(bar.width));
    grpSteps.removeChildren();
    for (const [index, step] of steps.entries()) {
      const cell = grpSteps.addChild(Object.assign(stepCell(step), { x: bar.x + (index + 1) * part - CELL.width / 2 }));
      cell.addComponent(Click).trigger = () => onTap(step, index);
    }
  }
}

/** How many steps are behind, with the share of the present one. */
function reached(value: number, steps: readonly Milestone[]) {
  const next = steps.findIndex(({ at }) => value < at);
  if (next < 0) return steps.length;
  const from = steps[next - 1]?.at ?? 0;
  return next + Math.max(0, value - from) / (steps[next].at - from);
}

function stepCell({ at, state, award, icon }: Milestone) {
  const cell = Object.assign(new Group(), CELL);
  const isReady = state === RewardState.NOTGET;
  const isDone = state === RewardState.HASGET;
  if (isReady) cell.addChild(Object.assign(new UiImage('com_img_light_png'), HALO));
  const thing = award ? Object.assign(new AwardRow(), { size: THING }) : new UiImage(icon);
  if (thing instanceof AwardRow) thing.showAwards([award!]);
  else Object.assign(thing, { width: THING, height: THING });
  // the step as a whole takes the tap
  Object.assign(thing, { horizontalCenter: 0, top: 0, alpha: isDone ? 0.5 : 1, touchEnabled: false, touchChildren: false });
  cell.addChild(thing);
  if (isDone) cell.addChild(Object.assign(new UiImage('com_img_tick_png'), TICK));
  if (isReady) cell.addChild(Object.assign(new UiImage('zr_img_hd_png'), DOT));
  const textColor = isReady ? COLOUR.ready : isDone ? COLOUR.done : COLOUR.open;
  cell.addChild(Object.assign(new Label(String(at)), NUMBER, { textColor }));
  return cell;
}

registerSkinClass('MilestoneBar', MilestoneBar);
