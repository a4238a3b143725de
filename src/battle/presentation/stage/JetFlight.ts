import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Group } from '../../../engine/components/Group.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';

/** Places in the flight, sizes, and how much later each comes. */
const JETS = [
  { x: 0, y: 0, scale: 1.15, after: 0 }, { x: 230, y: -190, scale: 0.8, after: 50 }, { x: 290, y: 170, scale: 0.9, after: 90 },
] as const;
const JET = { anchorOffsetX: 154, anchorOffsetY: 190 };
const TRAIL = { width: 620, height: 26, scaleX: -1, x: 680, alpha: 0.8 };
const WINGS = [-19, 9];
/** Until the last trail has left the screen. */
const BEYOND = 1600;
const WAY = { ms: 980, height: 0.56, rise: 0.3 };

/** Three jets cross the screen to the left, with trails behind them. */
export class JetFlight extends Group {
  readonly #jets = JETS.map(({ scale }) => this.addChild(Object.assign(makeJet(), { scaleX: scale, scaleY: scale })));

  start(width: number, height: number, delayMs: number): void {
    this.#jets.forEach((jet, i) => {
      const { x, y, after } = JETS[i];
      Object.assign(jet, { x: width + 200 + x, y: height * WAY.height + y });
      tween(jet).wait(delayMs + after).to({ x: jet.x - width - BEYOND, y: jet.y - (width + BEYOND) * WAY.rise }, WAY.ms);
    });
  }

  stop(): void {
    for (const jet of this.#jets) stopTweens(jet);
  }
}

function makeJet() {
  const jet = Object.assign(new Group(), { width: 0, height: 0, rotation: 8 });
  for (const y of WINGS) jet.addChild(Object.assign(new UiImage('kit_img_spark_png'), TRAIL, { y }));
  jet.addChild(Object.assign(new UiImage('cutin_jet_png'), JET));
  return jet;
}
