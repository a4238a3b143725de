/*
 * Hands out clip data by key and, while enableCache is on, gives the same object to all who ask
 * for that key. A texture passed for a cached key is put into that shared object, so its holders
 * needn't fetch it again.
 */
import { ClipData, type ClipFile, SpriteSheet } from '../../engine/animation/Clip.ts';
import { Dispatcher } from '../../engine/Dispatcher.ts';
import type { Texture } from '../../engine/display/Texture.ts';
import { CLIP_NAME } from './MCUtils.ts';
import { singleton } from '../singleton.ts';

/** Clip data by file name, shared by all who play it. */
export class MovieClipDataFactory extends Dispatcher {
  static readonly keep = true;
  static readonly $cacheAniName = CLIP_NAME;
  enableCache = true;
  readonly $mcDataCache = new Map<string, ClipData>();

  static getInstance() {
    return singleton(MovieClipDataFactory);
  }

  /** What is cached plays on with the new picture. */
  generateMovieClipData(key: string, texture?: Texture, file?: ClipFile): ClipData {
    const sheet = texture && new SpriteSheet(texture);
    const cached = this.findFromCache(key, this.$mcDataCache);
    if (cached) {
      if (sheet) cached.sheet = sheet;
      // A file passed for a cached key is ignored until the entry is cleared.
      return cached;
    }
    const clip = file?.mc[CLIP_NAME];
    const data = new ClipData(clip, file?.res, sheet);
    // Data without a clip isn't kept, so a later call with the full file can still fill the key.
    if (clip && this.enableCache) this.$mcDataCache.set(key, data);
    return data;
  }

  findFromCache(key: string, cache: Map<string, ClipData>) {
    return this.enableCache ? cache.get(key) : undefined;
  }

  clearCache() {
    this.$mcDataCache.clear();
  }

  clearCacheByKey(key: string) {
    this.$mcDataCache.delete(key);
  }
}
