import { gameHost } from '../../src/battle/gameHost.ts';
import { BattleState } from '../../src/battle/simulation/BattleMgr.ts';
import { SceneId } from '../../src/core/kinds/SceneId.ts';
import { services } from '../../src/core/services.ts';
import { advance, spend, tick } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';

const TICK_MS = 62.5;
const TAPS_MS = 1500;
const MINUTE = 60_000;
/** Average time for which an attack is shown. */
const ATTACK_MS = 850;

/** Waves lost so far. Morale doesn't tell: at its lowest it stays. */
let losses = 0;

/** From now on nobody looks at the battle: it is quicker so, and comes out the same. */
export function fightUnseen() {
  services.battle.drawing = { createUnit: () => ({ attack: (action) => void (action.totalTime = ATTACK_MS) }) };
  Object.assign(gameHost, { playStory: () => false, openWin() {}, openLose: () => void losses++ });
}

/**
 * The army fights on for so many minutes, and only then, and its commander taps now and then. Frames run only while the battle waits
 * for the server. Whoever has lost a wave can do something about it before the next one.
 */
export async function fightFor(minutes: number, lost: () => Promise<unknown>) {
  const { battle } = services;
  App.SceneMgr.runScene(SceneId.IDLE);
  await advance(TICK_MS);
  battle.stopBattle(false);
  let known = losses;
  for (let time = 0; time < minutes * MINUTE; time += TICK_MS) {
    const waits = battle.getState() !== BattleState.Battle || battle.battleRoundMgr.getState() === 'WaitForDead';
    if (waits) await tick(TICK_MS);
    else {
      battle.updateFrame(TICK_MS);
      spend(TICK_MS);
      if (time % TAPS_MS < TICK_MS) battle.characterAtk();
    }
    if (losses > known) await lost();
    known = losses;
  }
  battle.stopBattle();
}
