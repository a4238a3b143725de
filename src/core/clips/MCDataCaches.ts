import type { ClipFile } from '../../engine/animation/Clip.ts';
import { now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { resources } from '../../engine/resources/resources.ts';
import type { Texture } from '../../engine/display/Texture.ts';
import { MovieClipDataFactory } from '../../framework/animation/MovieClipDataFactory.ts';
import { textureOf } from '../../framework/resources/ResourceMgr.ts';

/** What a frame animation is built from. */
export interface McFiles {
  mcTexture: Texture;
  mcData: ClipFile;
  filename: string;
}

interface Use {
  /** When the clip was first asked for. */
  since: number;
  /** Below 0 when it was given back more often than taken. */
  refcount: number;
}

/** Clips that may stay without anybody using them. */
const CAPACITY = 20;
const IDLE_MS = 60_000;
/** The glow of full anger: in every fight again and again. */
const ALWAYS_KEPT = ['zjm_mc_xt121'];

/**
 * The files of frame animations, counted by use. Of those that nobody uses, the clips of the
 * running fight and of the player's own heroes stay.
 */
export class MCDataCaches {
  static readonly #uses = new Map<string, Use>();
  static readonly #fightClips = new Set<string>();
  static readonly #heroClips = new Set<string>();
  static #heroes = '';

  static {
    onReset(() => {
      MCDataCaches.#uses.clear();
      MCDataCaches.#fightClips.clear();
      MCDataCaches.#heroClips.clear();
      MCDataCaches.#heroes = '';
    });
  }

  /**
   * Counts a use, and calls back once both files are in; never when one is missing: that only the
   * promise tells, by giving nothing.
   */
  static async getMCData(
    filename: string, done?: (this: any, files: McFiles) => void, owner?: unknown,
  ): Promise<McFiles | undefined> {
    const use = MCDataCaches.#uses.get(filename);
    if (use) use.refcount++;
    else MCDataCaches.#uses.set(filename, { since: now(), refcount: 1 });
    const [mcData, mcTexture] = await Promise.all([resources.load(`${filename}_json`), resources.load(`${filename}_png`)]);
    if (!mcData || !mcTexture) return undefined;
    const files = { mcTexture, mcData, filename };
    done?.call(owner, files);
    return files;
  }

  static release(filename: string): void {
    const use = MCDataCaches.#uses.get(filename);
    if (use) use.refcount--;
  }

  /** Frees what is more than the cache holds, the clips first asked for first. */
  static clear(): void {
    const uses = MCDataCaches.#uses;
    const surplus = uses.size - CAPACITY;
    if (surplus <= 0) return;
    const idle = [...uses].filter(([name, { refcount, since }]) =>
      refcount <= 0 && now() - since >= IDLE_MS && MCDataCaches.#mayGo(name));
    for (const [name] of idle.slice(0, surplus)) {
      uses.delete(name);
      resources.destroy(`${name}_json`);
      resources.destroy(`${name}_png`);
      MovieClipDataFactory.getInstance().clearCacheByKey(name);
    }
  }

  /** Nothing has to be made ready for a fight. */
  static startRecordBattleSkill(): void {}

  static exitRecordBattleSkill(): void {
    MCDataCaches.#fightClips.clear();
  }

  /** The clips of other heroes need not stay any more. */
  static changeUserFormation(ids: number[]): void {
    const heroes = ids.map(String).sort().join();
    if (heroes === MCDataCaches.#heroes) return;
    MCDataCaches.#heroes = heroes;
    MCDataCaches.#heroClips.clear();
  }

  static recordSkill(filename: string, isOwnUnit = false): void {
    (isOwnUnit ? MCDataCaches.#heroClips : MCDataCaches.#fightClips).add(filename);
  }

  static #mayGo(name: string) {
    return !ALWAYS_KEPT.includes(name) && !MCDataCaches.#fightClips.has(name) && !MCDataCaches.#heroClips.has(name)
      && !textureOf(`${name}_png`)?.users;
  }
}
