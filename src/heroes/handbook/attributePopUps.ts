/*
 * Fills two scrolling pop-ups with attribute totals each time they open. Both take the player's
 * state from user.illustrate, turn it into attribute lists through the config tables or the
 * illustrate service, and hand these to a shared helper that writes them into a left and a right
 * label. Nothing is kept between openings, so the figures are those of the moment of opening.
 */
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { Scroller } from '../../engine/scrolling/Scroller.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommonRectRollerView } from '../../ui/lists/CommonRectRollerView.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { IllustrateConfig } from './IllustrateConfig.ts';
import { IllustrateUtils } from './IllustrateUtils.ts';

const Text = { none: 277, value: 706, current: 723, progress: 725, line: 726, ofCombination: 728, allReached: 746 } as const;

type Attributes = Parameters<typeof IllustrateUtils.setLabAttrs>[0];

/** Its content scrolls in a frame with arrows. */
abstract class RollingView extends PopupView {
  declare rect: CommonRectRollerView;
  declare scroller: Scroller;

  override open(): void {
    super.open();
    // The roller needs an open popup, so it starts after super.open() and stops before
    // super.close().
    this.rect.open(this.scroller);
  }

  override close(): void {
    this.rect.close();
    super.close();
  }

  protected showAttributes(attrs: Attributes, left: Label, right: Label, line: number = Text.line): void {
    IllustrateUtils.setLabAttrs(attrs, left, right, line);
    // Runs after setLabAttrs, since it replaces whatever that wrote on the left when the list is
    // empty.
    if (!attrs.length) left.text = i18n(Text.none);
  }
}

export interface IllustrateAttrPopView extends Skins.IllustrateAttrPopSkin {}

/** What the handbook's value has brought so far, what comes next, and what its pages add. */
@UIDef('skins.IllustrateAttrPopSkin', 'UI_Popup_Top')
export class IllustrateAttrPopView extends RollingView {
  override open(): void {
    super.open();
    const { rv, hb } = user.illustrate;
    const { targetPlusDataMap, heroGradeAttrMap } = IllustrateConfig;
    const tier = IllustrateUtils.getTargetIndexByValue(rv);
    const { attrs } = targetPlusDataMap.get(tier)!;
    // Undefined on the last tier, which hides the next block and shows the text for all reached.
    const next = targetPlusDataMap.get(tier + 1);
    this.labTotal.text = i18n(Text.value, rv);
    // Below the first tier with attributes the heading stays blank, as the list itself then says
    // that there are none.
    this.labCur.text = next ? (attrs.length ? i18n(Text.current) : '') : i18n(Text.allReached);
    this.showAttributes(attrs, this.labCur1, this.labCur2);
    this.grpNext.visible = this.grpNext.inLayout = next !== undefined;
    this.labProgress.text = next ? i18n(Text.progress, rv, next.data.valuetarget) : '';
    if (next) this.showAttributes(next.attrs, this.labNext1, this.labNext2);
    // hb holds grade ids such as 301, while heroGradeAttrMap is keyed by level, so the id goes
    // through its row first. A hero without an entry adds nothing.
    const ofHeroes = [...hb].flatMap(([id, grade]) => heroGradeAttrMap.get(id)?.get(IllustrateConfig.getGradeConfig(grade)?.level ?? 0) ?? []);
    this.showAttributes(keyValues.mergekvs(ofHeroes, []), this.labAll1, this.labAll2);
  }
}

export interface IllustrateCombineAttrPopView extends Skins.IllustrateCombineAttrPopSkin {}

/** What all combinations add together. */
@UIDef('skins.IllustrateCombineAttrPopSkin', 'UI_Popup_Top')
export class IllustrateCombineAttrPopView extends RollingView {
  override open(): void {
    super.open();
    // A level that cannot be found adds an empty list instead of stopping the sum.
    const attrs = [...user.illustrate.gs].flatMap(([id, level]) => services.illustrate.levelOf(id, level)?.attrs ?? []);
    this.showAttributes(keyValues.mergekvs(attrs, []), this.labAttr1, this.labAttr2, Text.ofCombination);
  }
}
