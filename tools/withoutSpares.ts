import type { Plugin } from 'vite';

/** PixiJS offers other renderers and whole sets of parts, to be fetched by who wants them. */
const SPARE = /\bimport\('[^']+'\)/g;

/**
 * `startEngine` has chosen its renderer and the parts of it. What PixiJS would fetch besides stands in its index, too, and
 * so would come along with the login.
 */
export function withoutSpares(): Plugin {
  return {
    name: 'without-spares',
    apply: 'build',
    transform: { filter: { id: /[\\/]pixi\.js[\\/]lib[\\/]/ }, handler: (code) => code.replace(SPARE, '{}') },
  };
}
