import { tolerate } from './faults.ts';

/** Text that outlives the page. A host that refuses is the same as an empty one. */
export const storage = {
  get(key: string): string | undefined {
    try {
      return globalThis.localStorage?.getItem(key) ?? undefined;
    } catch {
      return undefined;
    }
  },
  set(key: string, value: unknown) {
    try {
      globalThis.localStorage?.setItem(key, String(value));
    } catch (error) {
      // a full or forbidden storage loses the value, not the game
      tolerate(error);
    }
  },
  remove(key: string) {
    try {
      globalThis.localStorage?.removeItem(key);
    } catch (error) {
      tolerate(error);
    }
  },
};
