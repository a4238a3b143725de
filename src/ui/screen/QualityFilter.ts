/*
 * Draws a row of tab buttons, one for each quality offered, and reports the one that is tapped.
 * The row is built anew whenever the choice changes, and each button's tap handler holds the list
 * and callback it was built with, so a tap can redraw the row by itself.
 */
import { Component } from '../../engine/components/Component.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Group } from '../../engine/components/Group.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TabButton } from '../tabs/TabButton.ts';
import { Click } from '../../framework/behaviors/Click.ts';

interface Choice {
  /** 0 stands for all. */
  quality: number;
  name: string;
}

const LOOK = { width: 92, height: 64, labSize: 20, labSelectColor: 0xfff3d6 };
const ALL = 0xc3b9a5;

/** Narrows a list to one quality. */
export class QualityFilter extends Component {
  quality = 0;
  readonly #row = this.addChild(Object.assign(new Group(), { layout: new HorizontalLayout({ gap: 6 }) }));

  showChoices(choices: readonly Choice[], quality: number, onChange: (quality: number) => unknown): void {
    this.quality = quality;
    this.#row.removeChildren();
    for (const choice of choices) {
      // Quality 0 is falsy, so the choice for all gets the plain colour and no quality is looked
      // up for it.
      const labColor = choice.quality ? ColorUtils.getHexColorByQuality(choice.quality) : ALL;
      const button = this.#row.addChild(Object.assign(new TabButton({ ...LOOK, labColor }), { label: choice.name }));
      button.updateState(choice.quality === quality);
      button.addComponent(Click).trigger = () => {
        // once more on the same one: the list can go back to its top
        if (choice.quality !== this.quality) this.showChoices(choices, choice.quality, onChange);
        // Comes after the redraw, so a callback that reads `quality` finds the new choice there.
        onChange(choice.quality);
      };
    }
  }
}

registerSkinClass('QualityFilter', QualityFilter);
