import { i18n } from '../../core/i18n.ts';
import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Label } from '../../engine/text/Label.ts';

const Text = { nobodyLost: 1699, place: 179 } as const;
const LINE = { textColor: 0xf3e3ab, stroke: 2, strokeColor: 0 };
const GAINED = 0x8dd561;

/** The place that a victory in the arena has brought, in its report. */
export class AreaWarReportWidget extends ListRow<{ isDead: boolean; frontRank: number; afterRank?: number }> {
  readonly isLine = true;

  constructor() {
    super();
    Object.assign(this, { horizontalCenter: 0, verticalCenter: -355, height: 10, touchEnabled: false });
  }

  protected override dataChanged(): void {
    this.removeChildren();
    const { isDead, frontRank, afterRank = frontRank } = this.data;
    const place = (rank: number, textColor: number) => Object.assign(new Label(i18n(Text.place, rank)), LINE, { size: 22, textColor });
    const row = Object.assign(new Group(), {
      horizontalCenter: 0, verticalCenter: 320, layout: new HorizontalLayout({ gap: 15, alignV: 'middle' }),
    });
    for (const part of [place(frontRank, LINE.textColor), new UiImage('zjm_img_jt_png'), place(afterRank, GAINED)]) row.addChild(part);
    this.addChild(Object.assign(new Label(isDead ? '' : i18n(Text.nobodyLost)), LINE, { size: 24, horizontalCenter: 0 }));
    this.addChild(row);
  }
}
