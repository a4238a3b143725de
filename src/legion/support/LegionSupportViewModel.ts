/*
 * Turns the state of the support model into rows for the gift list, records for the boxes and
 * flags for the red dots. The getters hold nothing themselves and derive all of it from
 * user.legionSupport, so a reply or push parsed there shows up here. The two jump methods run in
 * order: the first loads and routes to the main view, the second opens the support window over it.
 */
import { computed } from 'mobx';
import { checkSystemOpen } from '../../core/gates/gates.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { loadView, openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionSupportKind } from '../LegionDefine.ts';
import { LEGION_SYSTEM } from '../LegionViewModel.ts';
import type { LegionSupportBoxRecord } from './LegionSupportModel.ts';

export interface SupportRow {
  confData: Tables['legion_worship'];
  isCanSupp: boolean;
  imgId: number;
}

const LEGION = 1701;

/** What the window of the daily support shows, and its red dots. */
export class LegionSupportViewModel extends ViewModel {
  static getInst(): LegionSupportViewModel {
    return singleton(LegionSupportViewModel);
  }

  @computed get supTabData(): SupportRow[] {
    // The limit is one gift a day over all kinds, so every row carries the same flag.
    const isCanSupp = this.judeCanSupportRed;
    return LegionConfig.getLegionWorshipConf().map((confData, imgId) => ({ confData, isCanSupp, imgId }));
  }

  @computed get boxAwardData(): LegionSupportBoxRecord[] {
    return [...user.legionSupport.boxAwardDatas];
  }

  get judeCanSupportRed(): boolean {
    // A kind of 0 counts as no gift too, as it does after the day has changed.
    return (user.legionSupport.hadSupType || LegionSupportKind.NONE) === LegionSupportKind.NONE;
  }

  get judeCanReceBoxAwardRed(): boolean {
    return this.boxAwardData.some(({ receState }) => receState === RewardState.NOTGET);
  }

  @computed get allSuppotRed(): boolean {
    return this.judeCanReceBoxAwardRed || this.judeCanSupportRed;
  }

  /** Headquarters open below the support: their code has to be there first. */
  async jumpLegionSupportViewFirst(): Promise<void> {
    await loadView('LegionMainView');
    route(LEGION);
    this.jumpLegionSupportViewSecond();
  }

  @checkSystemOpen(LEGION_SYSTEM)
  jumpLegionSupportViewSecond(): void {
    // Without a legion the window stays closed, and the player is left where the route led.
    if (user.legion.lvo) void openView('LegionSupportView');
  }
}
