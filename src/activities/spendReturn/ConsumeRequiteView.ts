import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { ConsumeRequiteViewModel } from './ConsumeRequiteViewModel.ts';

const Text = { claim: 12, notYet: 8181 } as const;

/** What spending gives back, step by step. */
@UIDef(['skins.ConsumeRequiteViewSkin', 'skins.CommRowSkin'])
export class ConsumeRequiteView extends EventListPage {
  protected override readonly model = user.activity.models[10031];

  protected override rows(): CommRowData[] {
    const shown = ConsumeRequiteViewModel.getInst();
    const { hadConsume } = shown.getModel();
    return shown.consumeRequiteDatas.map(({ confData: { index, num, desc, rewards }, state }) => {
      const isReady = state === RewardState.NOTGET;
      return {
        title: desc, progress: [Math.min(hadConsume, num), num], awards: rewards, state,
        label: i18n(Text.claim), isEarly: !isReady,
        onTap: () => (isReady ? shown.reqRece(index) : ToastUtils.show(Text.notYet)),
      };
    });
  }
}
