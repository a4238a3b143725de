/*
 * Plugs the arena into the game: its model as the store `arena`, a tick that hands the elapsed
 * milliseconds to that model, views imported on demand, and route 3701, which leads to
 * `ArenaView`.
 */
import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { ArenaModel } from './ArenaModel.ts';

export const stores = { arena: ArenaModel };
export const tick = (ms: number) => user.arena.update(ms);
export const views = {
  ArenaView: () => import('./ArenaView.ts'),
  ArenaRecordView: () => import('./ArenaRecordView.ts'),
  ArenaRankAwardView: () => import('./ArenaRankAwardView.ts'),
  ArenaPurchaseView: () => import('./ArenaPurchaseView.ts'),
  ArenaChallengeView: () => import('./ArenaChallengeView.ts'),
  ArenaSweepView: () => import('./ArenaSweepView.ts'),
};
export const atOpening = { 5: () => user.arena };
export const routes: Routes = { 3701: 'ArenaView' };
