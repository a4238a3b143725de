/*
 * Gives each button of a row a click that reports the button's place, first to its own handler,
 * then to a listener for the whole row.
 */
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { Behavior } from '../../framework/behaviors/Behavior.ts';
import { Click } from '../../framework/behaviors/Click.ts';

interface Tab {
  btn: DisplayObject;
  onClick: (index: number) => void;
}

/** Turns taps on a row of buttons into their indexes. */
export class TabBehavior extends Behavior {
  tabs: Tab[] = [];
  onSelected: ((index: number) => void) | undefined;

  init(tabs: Tab[]): void {
    this.tabs = tabs;
    tabs.forEach(({ btn, onClick }, index) => {
      // Filling again reuses a button's Click and replaces its trigger, so one tap reports once.
      (btn.getComponent(Click) ?? btn.addComponent(Click)).trigger = () => {
        onClick(index);
        this.onSelected?.(index);
      };
    });
  }

  override onDestroy(): void {
    for (const { btn } of this.tabs) if (btn.getComponent(Click)) btn.removeComponent(Click);
    this.tabs = [];
    this.onSelected = undefined;
  }
}
