import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { offerRow, packTag } from '../framework/rows.ts';
import { DailyGiftPackViewModel } from './DailyGiftPackViewModel.ts';

const RENEWAL = 1712;
const DAYS = 7;

export interface DailyGiftPackView extends Skins.DailyGiftPackViewSkin {}

/** The packs of the day, one below the other. */
@UIDef(['skins.DailyGiftPackViewSkin', 'skins.PackRowSkin'])
export class DailyGiftPackView extends EventListPage {
  protected override readonly row = PackRow;
  protected override readonly model = user.activity.models[10001];

  protected override rows(): CommRowData[] {
    return DailyGiftPackViewModel.getInst().giftPackListData.map(({ id, pid, n, vd, t, rwList, buyCount, isFree }) => ({
      title: n, tag: packTag(isFree, vd), awards: rwList,
      ...offerRow(this.model, { pid, had: buyCount, limit: t, claim: () => this.model.reqReceiveGiftPack(id) }),
    }));
  }

  /** New packs come each day, which `labUpdateTime` counts down to: the event's own end matters once it is over. */
  protected override drawTime(): void {
    if (this.model.isClose) super.drawTime();
    else this.page.showTime(undefined);
  }

  @observer protected drawRenewal(): void {
    this.labUpdateTime.text = i18n(RENEWAL, DateUtils.formatByType(this.model.updateCd, DAYS));
  }
}
