import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { type BenefitRow, CumulativeBenefitsViewModel } from './CumulativeBenefitsViewModel.ts';

const Text = { claim: 12, over: 3528, worth: 8285, notYet: 8631 } as const;

/** Awards for all that was recharged, the largest last. */
@UIDef(['skins.CumulativeBenefitsViewSkin', 'skins.CommRowSkin'])
export class CumulativeBenefitsView extends EventListPage {
  protected override readonly model = user.activity.models[10063];

  protected override rows(): CommRowData[] {
    const { dataVo, CumulativeBenefitsDatas: rows } = CumulativeBenefitsViewModel.getInst();
    return rows.map((row) => ({
      title: i18n(Text.worth, row.ds), progress: [Math.min(row.n, dataVo!.n), row.n], awards: row.award, state: row.state,
      label: i18n(Text.claim), isEarly: !row.hasFin, onTap: () => this.#claim(row),
      ...(this.model.isClose && !row.hasGet && { state: RewardState.NOTATTAIN, price: 'over' }),
    }));
  }

  #claim({ idx, hasFin }: BenefitRow): unknown {
    if (this.model.isClose) return ToastUtils.show(Text.over);
    return hasFin ? this.model.reqRece(idx) : ToastUtils.show(Text.notYet);
  }
}
