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

/** Makes a button do something for all that waits at once. When nothing does, it is grey, and asks the server for nothing. */
export function claimsAll(button: Button, { waits, claim, otherwise }: Claims) {
  button.onclick = () => (waits() ? claim() : otherwise?.());
  button.addComponent(ObserverBehavior).reaction(waits, (some) => UIUtils.setGrayFilter(button, !some));
}
