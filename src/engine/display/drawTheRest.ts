import type { WebGLRenderer } from 'pixi.js';

type Step = (first: unknown, second: unknown, third: unknown) => unknown;

/** What PixiJS does with one object after the other. */
const STEPS = ['addRenderable', 'addRenderGroup', 'validateRenderable', 'updateRenderable', 'push', 'pop', 'buildEnd', 'execute'];

/**
 * Where one object fails, PixiJS leaves the whole picture half done, and goes on with that half in all frames that follow.
 * Here the object is reported and left out, and all others are drawn.
 */
export function drawTheRest({ renderPipes }: WebGLRenderer) {
  const reported = new WeakSet<object>();
  for (const pipe of Object.values(renderPipes) as Record<string, Step | undefined>[]) {
    for (const name of STEPS) {
      const step = pipe[name];
      if (!step) continue;
      pipe[name] = (first, second, third) => {
        try {
          return step.call(pipe, first, second, third);
        } catch (error) {
          // it fails in each frame
          if (!reported.has(first as object)) console.error(error);
          reported.add(first as object);
          // to `validateRenderable`: it has changed, and wants another try
          return true;
        }
      };
    }
  }
}
