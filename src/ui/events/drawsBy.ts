import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { beginDraw, endDraw, isDrawing } from '../../core/attention.ts';
import type { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { shade } from '../../engine/display/shade.ts';
import { standsIn } from '../../engine/display/taps.ts';
import { ENTER_STAGE, LEAVE_STAGE } from '../../engine/events.ts';
import { offFrame, onFrame } from '../../engine/loop.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { CommonUtils } from '../popups/CommonUtils.ts';

const Text = { spend: 2310, goOn: 7340 } as const;

/** So much darker they are during a draw. */
const SHADE = 0.4;

/**
 * What a tap on a button draws. During a draw, until it has been played, none of these buttons takes taps, and all look so.
 *
 * `costOf`: where diamonds take the place of coins that are used up. Whoever has drawn with these, one time after the other, is asked first.
 */
export function drawsBy(button: Container, draw: () => unknown, costOf?: () => AwardEntry | undefined, face: DisplayObject = button): Click {
  button.touchChildren = false;
  const click = button.addComponent(Click);
  let taken: AwardEntry['k'] | undefined;
  const run = async () => {
    taken = costOf?.()?.k;
    beginDraw(click);
    try {
      await draw();
    } finally {
      endDraw(click);
    }
  };
  click.trigger = () => {
    const cost = costOf?.();
    const isOther = cost !== undefined && taken !== undefined && cost.k !== taken && ItemUtils.isEnough(cost.k, cost.v);
    return isOther ? ask(cost, run) : run();
  };
  let isDark = false;
  const show = () => {
    if (!isDark && !isDrawing()) return;
    isDark = isDrawing();
    shade(face, isDark ? SHADE : 0);
    button.touchEnabled = !isDark;
    // a finger that comes as it lights again was on its way to a dark one
    if (!isDark) standsIn(button, 0);
  };
  face.on(ENTER_STAGE, () => {
    taken = undefined;
    onFrame(show);
  });
  face.on(LEAVE_STAGE, () => offFrame(show));
  if (face.stage) onFrame(show);
  return click;
}

function ask({ k, v }: AwardEntry, okCallBack: () => unknown) {
  const itemSource = ItemConfig.getData(k)?.icon ?? '';
  CommonUtils.showCommonTipView({ itemLabData: { leftLab: i18n(Text.spend), itemSource, rightLab: i18n(Text.goOn, BigNumUtils.format(v)) }, okCallBack });
}
