/*
 * Starts the kit, puts both map distances back to 0 and only then creates the map, adds it and
 * sets it running.
 */
import { MapEntity } from '../../battle/presentation/stage/MapEntity.ts';
import { FightInit } from '../../battle/simulation/FightInit.ts';
import type { Group } from '../../engine/components/Group.ts';
import { startKit } from '../kit.ts';

/** The land under a battle, running past. */
export async function show(page: Group) {
  await startKit();
  FightInit.mapdis1 = FightInit.mapdis2 = 0;
  const map = new MapEntity();
  page.addChild(map);
  map.init();
  map.startRunMap();
}
