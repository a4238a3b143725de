import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class MedalModel extends Unbuilt {
  l = 0;
  pv = 0;
  hs: string[] = [];
  baceBuy = 0;

  showSet(_key: string) {
    return Promise.resolve();
  }
}

const medalConfig = {
  warpassInitMap: (_version: number): { id: number; level: number; tipscond?: number; supreward?: string }[] => [],
};

const medalViewModel = { isShowMedalRed: false, jumpToView: tellUnbuilt };

export const stores = {
  medal: MedalModel,
};
export const offers = {
  medal: () => medalViewModel,
  medalConfig: () => medalConfig,
};
export const atOpening = {
  8: () => user.medal,
};
export const routes: Routes = {
  3001: () => services.medal.jumpToView(),
};
