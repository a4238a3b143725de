// Every feature of the game, a line each; their order means nothing. `src/game/README.md` tells how one is written.
export * as core from '../core/player/feature.ts';
export * as ui from '../ui/feature.ts';
export * as scenes from './feature.ts';
export * as battle from '../battle/feature.ts';
export * as campaign from '../campaign/feature.ts';
export * as heroes from '../heroes/feature.ts';
export * as inventory from '../inventory/feature.ts';
export * as growth from '../growth/feature.ts';
export * as home from '../home/feature.ts';

// What isn't built yet, room by room: who builds a system takes its lines out of there.
export * as unbuiltActivities from '../activities/unbuilt.ts';
export * as unbuiltCampaign from '../campaign/unbuilt.ts';
export * as unbuiltFort from '../fort/unbuilt.ts';
export * as unbuiltGrowth from '../growth/unbuilt.ts';
export * as unbuiltGuide from '../guide/unbuilt.ts';
export * as unbuiltHeroes from '../heroes/unbuilt.ts';
export * as unbuiltHome from '../home/unbuilt.ts';
export * as unbuiltInventory from '../inventory/unbuilt.ts';
export * as unbuiltLegion from '../legion/unbuilt.ts';
export * as unbuiltPay from '../pay/unbuilt.ts';
export * as unbuiltPvp from '../pvp/unbuilt.ts';
export * as unbuiltSocial from '../social/unbuilt.ts';
export * as unbuiltTasks from '../tasks/unbuilt.ts';
