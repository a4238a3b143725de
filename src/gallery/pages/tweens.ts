/*
 * Shows the engine's tweens and the framework's ready-made motions side by side on one gallery
 * page. The first section races one dot per easing along a line; the next loops hand-made tweens
 * on three frames. The last three hand their images to showAwards, reveal, turnRays and breathe,
 * after section has put them on the page.
 */
import type { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { type Ease, ease, tween } from '../../engine/animation/tweens.ts';
import { breathe, reveal, showAwards, turnRays } from '../../framework/views/motion.ts';
import { column, label, section } from '../parts.ts';

/**
 * How far a dot's left edge travels. The line is 24 longer, the width of the dot, so both end at x
 * 614.
 */
const WAY = 420;

function runner(move: Ease) {
  const dot = Object.assign(new Rect(), { x: 170, y: 4, width: 24, height: 24, corner: 12, fillColor: 0xf7c65a });
  // One round takes 1600 ms: 1200 of movement and 400 at rest, in which the end position can be
  // seen. Only x is tweened, so show may still move the dot down to its row.
  tween(dot, { loop: true }).to({ x: 170 + WAY }, 1200, move).wait(400);
  return dot;
}

export function show(page: Group) {
  const rows = column(page);
  const track = section(rows, 'Easings', Object.keys(ease).length * 40);
  Object.entries(ease).forEach(([name, move], i) => {
    const line = Object.assign(new Rect(), { x: 170, y: 15, width: WAY + 24, height: 2, fillColor: 0x6f8ea3, fillAlpha: 0.4 });
    for (const part of [label(name, { size: 20, y: 5 }), line, runner(move)]) {
      // The y values given so far are offsets within a row of 40 pixels. In the third row, i = 2,
      // the dot moves from 4 to 84.
      part.y += i * 40;
      track.addChild(part);
    }
  });

  // The anchor is half of the size, so the frame turns about its middle, and x and y name that
  // middle.
  const box = Object.assign(new UiImage('zjm_img_pzk5_png'), { x: 60, y: 60, width: 96, height: 96, anchorOffsetX: 48, anchorOffsetY: 48 });
  tween(box, { loop: true }).to({ rotation: -5 }, 160).to({ rotation: 5 }, 300);
  const wheel = Object.assign(new UiImage('zjm_img_pzk3_png'), { x: 220, y: 60, width: 96, height: 96, anchorOffsetX: 48, anchorOffsetY: 48 });
  // The second half overshoots 360 and settles there. That looks the same as 0, so the next round
  // begins without a jump.
  tween(wheel, { loop: true }).to({ rotation: 180 }, 600).to({ rotation: 360 }, 600, ease.backOut);
  const pulse = Object.assign(new UiImage('zjm_img_pzk6_png'), { x: 330, y: 12, width: 96, height: 96 });
  // Alpha is set to 0.25 first because each round ends there; from the default of 1 the first rise
  // would not show.
  tween(pulse, { loop: true }).set({ alpha: 0.25 }).to({ alpha: 1 }, 700).to({ alpha: 0.25 }, 700);
  section(rows, 'Shake, turn, pulse', 130, box, wheel, pulse);

  const part = (source: string, x: number, size: number) =>
    Object.assign(new UiImage(source), { x, y: 80, width: size, height: size, anchorOffsetX: size / 2, anchorOffsetY: size / 2 });
  const awards = [1, 2, 3, 4].map((quality) => part(`zjm_img_pzk${quality}_png`, 50 + quality * 80, 76));
  section(rows, 'Awards', 130, ...awards);
  showAwards(awards);
  // The list has the order in which section adds them, so the flash lies above the figure. reveal
  // takes the flash before the figure.
  const [rays, figure, flash] = [part('com_img_rays_png', 330, 220), part('i00001_png', 330, 100), part('com_img_light_png', 330, 220)];
  const stars = [1, 2, 3].map((place) => part('zr_img_xxx_png', 250 + place * 40, 34));
  for (const star of stars) star.y = 140;
  section(rows, 'Reveal: rays, flash, figure, stars', 190, rays, figure, flash, ...stars);
  reveal(rays, flash, figure, stars);
  turnRays(rays);
  // Overrides the centred anchor of part with the bottom edge, so the figure stands at y 130 while
  // it changes about that point.
  const idle = Object.assign(part('i00002_png', 80, 100), { anchorOffsetY: 100, y: 130 });
  section(rows, 'Breathing', 140, idle);
  breathe(idle);
}
