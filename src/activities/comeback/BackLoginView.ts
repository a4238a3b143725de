import { i18n } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ListPage } from '../framework/ListPage.ts';
import { claimState } from '../framework/rewards.ts';
import { BackViewModel } from './BackViewModel.ts';

const Text = { notYet: 9, claim: 12, day: 1605 } as const;

export interface BackLoginView extends Skins.BackLoginViewSkin {}

/** A reward for each day on which the player logs in again. */
@UIDef(['skins.BackLoginViewSkin', 'skins.CommRowSkin'])
export class BackLoginView extends ListPage {
  readonly #model = BackViewModel.getInst();

  protected override rows(): CommRowData[] {
    const model = this.#model;
    return model.getLoginShowList(true).map(({ day, reward }) => {
      const isReached = day <= model.loginDay;
      // the next day looks forward to its reward, those after it recede
      const isFar = day > model.loginDay + 1;
      return {
        title: StringUtils.withNumeral(Text.day, day), awards: keyValues.str2kv(reward),
        state: claimState(isReached, model.getLoginHasGet(day), model.isActiveOldAct), label: i18n(Text.claim),
        isEarly: !isReached, condition: isFar ? i18n(Text.notYet) : undefined, onTap: () => model.getDayReward(day),
      };
    });
  }
}
