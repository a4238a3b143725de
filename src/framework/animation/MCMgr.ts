/*
 * Answers callers with a clip factory per name, built from a json and a picture. A name waits in
 * _loadingList until both files are in, then moves to _completeList; callers that come in between
 * queue on its group. An answer with a factory counts as one use, and destroyAnim takes one use
 * back. destroyRes passes over groups that still have a use.
 */
import { ClipFactory } from '../../engine/animation/Clip.ts';
import { now } from '../../engine/loop.ts';
import { resources } from '../../engine/resources/resources.ts';
import { type AnimCallback, AnimGroup } from './AnimGroup.ts';
import { BaseClass } from '../BaseClass.ts';
import { textureOf } from '../resources/ResourceMgr.ts';
import { ResourceUtils } from '../resources/ResourceUtils.ts';
import { singleton } from '../singleton.ts';

const IDLE_TIME = 48_000;

/** Loads frame animations for those who play them by themselves. */
export class MCMgr extends BaseClass {
  readonly jsonSuffix = '_json';
  readonly pngSuffix = '_png';
  readonly _loadingList = new Map<string, AnimGroup>();
  readonly _completeList = new Map<string, AnimGroup>();

  /** Calls back with the factory, or with nothing when the animation is missing. */
  loadRes(name: string | undefined, callback: AnimCallback, owner?: unknown) {
    if (!name) {
      callback.call(owner, undefined, undefined);
      return;
    }
    const loaded = this._completeList.get(name);
    // others may have freed its picture
    if (loaded?.factory?.isWhole) {
      loaded.hit();
      callback.call(owner, loaded.factory, name);
      return;
    }
    const loading = this._loadingList.get(name);
    if (loading) loading.loading.push({ callback, owner });
    else this.createAnimGroup(name).loading.push({ callback, owner });
  }

  /** The owner no longer waits for it, or no longer plays it. */
  destroyAnim(name: string, owner?: unknown) {
    const loading = this._loadingList.get(name);
    // The load itself goes on. With nobody left waiting, the group still reaches _completeList,
    // but without a use.
    if (loading) loading.loading = loading.loading.filter((waiting) => waiting.owner !== owner);
    this._completeList.get(name)?.hit(false);
  }

  createAnimGroup(name: string) {
    const group = new AnimGroup(name, this.jsonSuffix, this.pngSuffix);
    this._loadingList.set(name, group);
    // The callback of `then` runs later, so loadRes can still push its caller onto the returned
    // group.
    void singleton(ResourceUtils).loadGroups(name, group.subkey).then(() => this.onLoadGroupComplate(name));
    return group;
  }

  onLoadGroupComplate(name: string) {
    const group = this._loadingList.get(name);
    if (!group) return;
    // Taken off before the callbacks run: one that asks for this name again gets the finished
    // group or, after a failure, starts a new load.
    this._loadingList.delete(name);
    const [json, texture] = group.subkey.map((key) => resources.get(key));
    if (json && texture) {
      group.factory = new ClipFactory(json, texture);
      this._completeList.set(name, group);
    } else console.error(`Animation "${name}" is missing`);
    const waiting = group.loading.toReversed();
    group.loading = [];
    for (const { callback, owner } of waiting) {
      // One use for each caller: two waiting callers need two destroyAnim calls before the group
      // can go.
      if (group.factory) group.hit();
      callback.call(owner, group.factory, name);
    }
  }

  /** Frees what nobody has used for a while. */
  destroyRes(idleTime = IDLE_TIME) {
    for (const [name, group] of this._completeList) {
      if (group.ref >= 1 || now() - group.last <= idleTime || textureOf(name + this.pngSuffix)?.users) continue;
      this._completeList.delete(name);
      group.destroy();
    }
  }
}
