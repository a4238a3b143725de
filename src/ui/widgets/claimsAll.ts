import type { Taps } from '../../engine/display/taps.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import { UIUtils } from '../UIUtils.ts';

interface Claims {
  /** Whether anything does. */
  waits(): boolean;
  claim(): unknown;
  /** What a tap does when nothing waits, such as saying why. */
  otherwise?(): unknown;
}

/** Makes a button claim all that waits at once, or do something else for it. When nothing does, it is grey, and asks the server for nothing. */
export function claimsAll(button: Button, { waits, claim, otherwise }: Claims, taps: Taps = 'claim') {
  button.onclick = () => (waits() ? claim() : otherwise?.());
  button.addComponent(ObserverBehavior).reaction(waits, (some) => {
    button.taps = some ? taps : 'once';
    UIUtils.setGrayFilter(button, !some);
  });
}
