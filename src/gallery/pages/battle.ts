import { BattleMgr } from '../../battle/simulation/BattleMgr.ts';
import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import type { Group } from '../../engine/components/Group.ts';
import { startIdleBattle } from '../idleBattle.ts';
import { startGameData } from '../items.ts';
import { holdTime, wantedMoment } from '../timeline.ts';

/** Fewer frames than usual: drawn in software they take a while. */
const FRAME_MS = 40;

/** The idle battle on its stage; a tap fires. `at=6000` holds it at that moment. */
export async function show(page: Group) {
  await startGameData();
  BattleRaid.addRaid(page);
  const moment = wantedMoment();
  const play = moment === undefined ? undefined : holdTime(FRAME_MS);
  startIdleBattle();
  // for whoever looks at several moments
  Object.assign(globalThis, { play, battle: BattleMgr.getInst() });
  await play?.(moment!);
}
