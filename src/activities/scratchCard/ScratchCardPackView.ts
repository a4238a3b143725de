import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { offerRow } from '../framework/rows.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

export interface ScratchCardPackView extends Skins.ScratchCardPackViewSkin {}

/** Packs with cards. */
@UIDef(['skins.ScratchCardPackViewSkin', 'skins.PackRowSkin'])
export class ScratchCardPackView extends EventListPage {
  protected override readonly row = PackRow;
  protected override readonly model = user.activity.models[10035];

  protected override rows(): CommRowData[] {
    const { packShowList, getPackHasBuyCount } = ScratchCardViewModel.getInst();
    return packShowList.map(({ id, n, lt, p, rw }) => (
      { title: n, awards: rw, ...offerRow(this.model, { pid: p, had: getPackHasBuyCount(id), limit: lt }) }
    ));
  }
}
