import { beginDraw, endDraw, isDrawing } from '../../core/attention.ts';
import type { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { shade } from '../../engine/display/shade.ts';
import { standsIn } from '../../engine/display/taps.ts';
import { ENTER_STAGE, LEAVE_STAGE } from '../../engine/events.ts';
import { offFrame, onFrame } from '../../engine/loop.ts';
import { Click } from '../../framework/behaviors/Click.ts';

/** So much darker they are during a draw. */
const SHADE = 0.4;

/** What a tap on a button draws, perhaps after a question. During a draw, until it has been played, none of these buttons takes taps, and all look so. */
export function drawsBy(button: Container, draw: () => unknown, face: DisplayObject = button, ask = (act: () => unknown) => act()): Click {
  button.touchChildren = false;
  const click = button.addComponent(Click);
  click.trigger = () => ask(async () => {
    beginDraw(click);
    try {
      await draw();
    } finally {
      endDraw(click);
    }
  });
  let isDark = false;
  const show = () => {
    if (!isDark && !isDrawing()) return;
    isDark = isDrawing();
    shade(face, isDark ? SHADE : 0);
    button.touchEnabled = !isDark;
    // a finger that comes as it lights again was on its way to a dark one
    if (!isDark) standsIn(button, 0);
  };
  face.on(ENTER_STAGE, () => onFrame(show));
  face.on(LEAVE_STAGE, () => offFrame(show));
  if (face.stage) onFrame(show);
  return click;
}
