/*
 * Builds the rows of a recharge reward page: each entry from the view model becomes a task row
 * with its progress and its claim request, tied to the event's end by untilEnd.
 */
import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { taskRow, untilEnd } from '../framework/rows.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

const RECHARGED = 8352;
const RECHARGE = 105;

export interface JigsawSupriseView extends Skins.JigsawSupriseViewSkin {}

/** Rewards for what was recharged during the event. */
@UIDef(['skins.JigsawSupriseViewSkin', 'skins.CommRowSkin'])
export class JigsawSupriseView extends EventListPage {
  protected override readonly model = JigsawViewModel.getInst().getModel();

  protected override rows(): CommRowData[] {
    const { supriseDatas, record } = JigsawViewModel.getInst();
    // Progress is capped at the target: with m = 100 and r = 250 the row counts 100 of 100, and
    // without a record 0.
    return supriseDatas.map(({ confData: { id, m, rw }, state }) => untilEnd(this.model, taskRow(
      { id, des: i18n(RECHARGED, m), award: rw, state, curPro: Math.min(record?.r ?? 0, m), sumPro: m, linkId: RECHARGE },
      () => this.model.reqRecejigsawSuprise(id),
    )));
  }
}
