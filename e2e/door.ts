// Apart from what it opens, so that the game's scripts are cut as for players.
Object.assign(globalThis, { inside: () => import('./inside.ts') });
