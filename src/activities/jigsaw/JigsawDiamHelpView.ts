import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { untilEnd } from '../framework/rows.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

const Text = { spent: 8351, claim: 12, notYet: 8181 } as const;

export interface JigsawDiamHelpView extends Skins.JigsawDiamHelpSkin {}

/** Rewards for diamonds that were spent during the event. */
@UIDef(['skins.JigsawDiamHelpSkin', 'skins.CommRowSkin'])
export class JigsawDiamHelpView extends EventListPage {
  protected override readonly model = JigsawViewModel.getInst().getModel();

  protected override rows(): CommRowData[] {
    const { dimaHelpDatas, record } = JigsawViewModel.getInst();
    return dimaHelpDatas.map(({ confData: { id, c, rw }, state }) => {
      const isReady = state === RewardState.NOTGET;
      return untilEnd(this.model, {
        title: i18n(Text.spent, c), progress: [Math.min(record?.c ?? 0, c), c], awards: rw, state,
        label: i18n(Text.claim), isEarly: !isReady,
        onTap: () => (isReady ? this.model.reqReceDimaHelp(id) : ToastUtils.show(Text.notYet)),
      });
    });
  }
}
