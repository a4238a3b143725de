import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

const COLOURS = [0xf58069, 0x74b4dc, 0x9bd46f, 0xffd45f, 0xfff3d6];
const PIECES = 36;
const FALL = { height: 1400, ms: 3600 };
const TURN = 540;

/** Scraps of paper that rain over somebody who arrives. */
export class Confetti extends Group {
  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    for (let i = 0; i < PIECES; i++) {
      const [width, height] = [10 + (i % 4) * 3, 6 + (i % 3) * 3];
      this.addChild(Object.assign(new Rect(), { width, height, fillColor: COLOURS[i % COLOURS.length], anchorOffsetX: width / 2, anchorOffsetY: height / 2 }));
    }
  }

  play(): void {
    this.children.forEach((piece, i) => {
      // spread without dice: each has its place and its moment
      const x = ((i * 137) % 720) + (i % 2) * 9;
      Object.assign(piece, { x, y: -30, rotation: (i * 47) % 180, visible: false });
      tween(piece, { loop: true }).wait((i * 389) % FALL.ms).set({ visible: true })
        .to({ x: x + (i % 2 ? 70 : -70), y: FALL.height, rotation: piece.rotation + TURN }, FALL.ms + (i % 5) * 260);
    });
  }

  stop(): void {
    for (const piece of this.children) stopTweens(piece);
  }
}

registerSkinClass('Confetti', Confetti);
