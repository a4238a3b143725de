import { ToastUtils } from './tips/ToastUtils.ts';

const NOT_OPEN_YET = 45;

/** A system that isn't built yet: nothing to load, nothing goes on. */
export class Unbuilt {
  getReddot(): boolean {
    return false;
  }

  loadData(): Promise<unknown> {
    return Promise.resolve();
  }
}

/** What a player reads who finds the way to such a system all the same. */
export function tellUnbuilt(..._args: unknown[]): void {
  ToastUtils.show(NOT_OPEN_YET);
}

/** A screen that isn't built yet and that nobody misses: part of a scene, or a sight on the way. */
export const missing = async () => ({});

/** A screen that isn't built yet: the player who asked for it reads so. */
export const notBuilt = async () => {
  tellUnbuilt();
  return {};
};
