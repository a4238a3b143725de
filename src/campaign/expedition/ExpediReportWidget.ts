/*
 * Draws three stars in a row, the middle one larger, and lights as many as were won. The row is
 * built anew at each change of data: with getStarNum 2 the first two are lit and the third is dim.
 */
import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';

const SIZES = [[46, 43], [62, 60], [46, 43]] as const;

/** The stars of a victory, in its report: below its title, on which a hero stands. */
export class ExpediReportWidget extends ListRow<{ getStarNum: number; cusId: number }> {
  constructor() {
    super();
    // Placed 346 above the middle of its parent.
    Object.assign(this, { horizontalCenter: 0, verticalCenter: -346, height: 10, touchEnabled: false });
  }

  protected override dataChanged(): void {
    this.removeChildren();
    // Aligned at the bottom, the middle star, 60 high, rises 17 above its neighbours of 43.
    const row = Object.assign(new Group(), { horizontalCenter: 0, verticalCenter: 0, layout: new HorizontalLayout({ alignV: 'bottom' }) });
    for (const [i, [width, height]] of SIZES.entries()) {
      const source = this.data.getStarNum > i ? 'zjm_img_xx_png' : 'zjm_img_xxa_png';
      row.addChild(Object.assign(new UiImage(source), { width, height }));
    }
    this.addChild(row);
  }
}
