import type { Routes } from '../../core/Feature.ts';
import { notBuilt } from '../../ui/Unbuilt.ts';

export const views = {
  PromoteDrawView: notBuilt,
  PromoteRechargeView: notBuilt,
  PromoteSignView: notBuilt,
  PromoteSingleView: notBuilt,
};
export const routes: Routes = {
  8001: 'PromoteSignView',
  8002: 'PromoteRechargeView',
  8003: 'PromoteSingleView',
  8004: 'PromoteDrawView',
};
