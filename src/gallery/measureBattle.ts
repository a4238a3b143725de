import { BattleRaid } from '../battle/presentation/stage/BattleRaid.ts';
import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { frameSteps } from '../engine/animation/frameSteps.ts';
import { stage } from '../engine/display/Stage.ts';
import { runtime } from '../engine/loop.ts';
import { startIdleBattle } from './idleBattle.ts';
import { startGameData } from './items.ts';
import { holdTime } from './timeline.ts';

// What `npm run bench battle` measures, each in a page of its own.

const WARM_UP_MS = 4000;
const BATTLE_MS = 12_000;
/** Wins a wave in a few rounds. */
const STRONG = 6000;
const FAST = 3;
/** Few frames, for the sake of many waves. */
const LONG_FRAME_MS = 50;
/** One of so many is drawn. */
const DRAWN_FRAMES = 40;

/** Begins a full battle, and answers what plays on. */
export async function startBattle() {
  await openBattlefield();
  const play = holdTime();
  startIdleBattle();
  await play(WARM_UP_MS);
  return play;
}

/** What the script of each frame of a full battle takes, in ms. It is the same battle each time. */
export async function battleFrames() {
  let chance = 0;
  runtime.random = () => (chance = (chance + 0.618_034) % 1);
  const play = await startBattle();
  const times: number[] = [];
  await play(BATTLE_MS, (spent) => times.push(spent));
  return times;
}

/** Begins short waves that are seldom drawn. Answers what plays until so many are over. */
export async function startWaves() {
  await openBattlefield();
  const { draw } = frameSteps;
  let frames = 0;
  frameSteps.draw = () => {
    if (++frames % DRAWN_FRAMES === 0) draw();
  };
  const play = holdTime(LONG_FRAME_MS);
  battleSpeed.otherTimeScale = FAST;
  const waves = startIdleBattle(STRONG);
  return async (count: number) => {
    while (waves.count < count) await play(1000);
  };
}

async function openBattlefield() {
  stage.removeChildren();
  await startGameData();
  BattleRaid.addRaid(stage);
}
