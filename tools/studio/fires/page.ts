import * as THREE from 'three';
import { Part } from '../Part.ts';
import { dress, dust } from '../paints.ts';
import { develop, film, outlined } from '../places/landStudio.ts';
import { burn, type Burning, type Fire } from './fire.ts';

// Runs in the browser.

/** The body of a missile that flies to the right. */
function missile(width: number, height: number) {
  const part = new Part('missile').lathe([[0, -1.9], [0.34, -1.9], [0.4, -1.7], [0.4, 1.1], [0.28, 1.6], [0, 2.1]], 'x', 'white', [0, 0, 0])
    .lathe([[0.41, 0.9], [0.41, 1.1], [0.29, 1.6], [0, 2.14]], 'x', 'red', [0, 0, 0]).ring(0.4, 0.05, 'x', 'dark', [0.4, 0, 0]).ring(0.4, 0.05, 'x', 'accent', [-0.8, 0, 0]);
  for (const turn of [45, 135, 225, 315]) part.put(new THREE.BoxGeometry(0.8, 0.75, 0.07).translate(-1.45, 0.6, 0), 'red', [0, 0, 0], { turn: [turn, 0, 0] });
  part.merge();
  dress('own');
  dust.value.set('#94805a');
  const light = film(new THREE.Group().add(part), {
    width, height, scale: height * 0.28, pitch: 14, origin: [width * 0.7, height / 2], samples: 24, reach: 6, sun: [-0.8, 0.52, 0.34], sunColour: '#ffd096', skyColour: '#a9bee6', sunPower: 5.4, skyPower: 1.7,
  });
  return outlined(develop(light, width, height, { bright: 1.25 }));
}

/** All moments beside and below each other; a clip that is shown mirrored looks to the left. */
function strip(name: Fire, burning: Burning, columns: number, isMirrored: boolean) {
  const { width, height, frames } = burning;
  const body = name === 'missile' ? missile(width, height) : undefined;
  const canvas = Object.assign(document.createElement('canvas'), { width: width * columns, height: height * Math.ceil(frames / columns) });
  const context = canvas.getContext('2d')!;
  for (const [i, picture] of burn(name, burning).entries()) {
    const [x, y] = [(i % columns) * width, Math.floor(i / columns) * height];
    context.setTransform(isMirrored ? -1 : 1, 0, 0, 1, isMirrored ? x + width : x, y);
    context.save();
    context.beginPath();
    context.rect(0, 0, width, height);
    context.clip();
    // the flame comes out of the missile's end
    context.drawImage(picture, body ? -width * 0.25 : 0, 0);
    if (body) context.drawImage(body, 0, 0);
    context.restore();
  }
  return canvas.toDataURL('image/webp', 0.95).split(',')[1];
}

Object.assign(globalThis, { fires: { strip } });
