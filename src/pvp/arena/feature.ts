import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class ArenaModel extends Unbuilt {
  selfRank = 0;
  challengeCount = 0;
  update(_ms: number) {}
}

export const stores = {
  arena: ArenaModel,
};
export const tick = (ms: number) => user.arena.update(ms);
export const views = {
  ArenaView: notBuilt,
};
export const atOpening = {
  5: () => user.arena,
};
export const routes: Routes = {
  3701: 'ArenaView',
};
