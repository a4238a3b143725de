/*
 * Returns animators at once and fills them later: #install waits for pushDBtoFactory, builds an
 * armature and passes it to the animator's init. loadedMap keeps, by skeleton name, the load state
 * and the suids that show it, which the hooks at the end of the module report. Removing a skeleton
 * from an animator starts a delayed sweep, unless one is pending, and the sweep frees what has
 * been idle for long.
 */
import { callLater, now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { skeletons } from '../../engine/animation/skeletons.ts';
import { singleton } from '../singleton.ts';
import { SpineAnimator } from './SpineAnimator.ts';
import { bonesOf, loadBones, type SkeletonUse, skeletonUses } from './skeletonUses.ts';
import { TimerManager } from '../timing/TimerManager.ts';

const TAG = 'Rorizedova';
const LOADING = 0;
const LOADED = 1;
const RELEASED = -1;
const RETRIES = 2;
/** The skeletons released last stay: players go back and forth between screens. */
const KEPT = 2;

/** Loads skeletons when they are first shown, shares them, and frees those that nobody shows. */
export class Rorizedova {
  static readonly TAG = TAG;
  static readonly loadedMap = new Map<string, SkeletonUse>();
  static readonly subscribes = new Map<string, (() => void)[]>();
  static callLaterTime = -1;
  static readonly clearTimerDelay = 15_000;
  static readonly clearLimitTime = 20_000;

  /** Answers the animator at once; it shows the skeleton when that is loaded. */
  static createArmature(name: string, animator?: SpineAnimator): SpineAnimator {
    if (typeof name !== 'string') throw new Error(`Rorizedova createArmature failed. Illegal source: ${name}`);
    if (animator?.name === name && animator.isloaded) return animator;
    const shown = animator ?? new SpineAnimator();
    // Set before the load, because #install compares it afterwards to tell whether this skeleton
    // is still wanted. A skeleton already on show stays until init replaces it.
    shown.name = name;
    shown.setLoading();
    void Rorizedova.#install(name, shown, 0);
    return shown;
  }

  static getBonesLoad(name: string): string[] {
    return bonesOf(name);
  }

  static isLoading(name: string) {
    return Rorizedova.loadedMap.get(name)?.state === LOADING;
  }

  static isLoaded(name: string) {
    return Rorizedova.loadedMap.get(name)?.state === LOADED;
  }

  /** Done when the data is there, or could not be had. */
  static async pushDBtoFactory(name: string): Promise<void> {
    if (Rorizedova.isLoaded(name)) return;
    if (Rorizedova.isLoading(name)) {
      // Waits for the load under way instead of starting a second. It ends after a failure too, so
      // the caller has to check what it got, as #install does by building.
      await Rorizedova.doSubscribe(name);
      return;
    }
    const use = useOf(name);
    // Must precede the first await, or a second call in the meantime would load the files again.
    use.state = LOADING;
    try {
      await loadBones(name);
      use.state = LOADED;
    } catch (error) {
      // the next request tries again
      use.state = RELEASED;
      console.warn(TAG, `skeleton data of "${name}" could not be parsed`, error);
    }
    Rorizedova.loadedComplete(name);
  }

  static doSubscribe(name: string) {
    return new Promise<void>((done) => {
      const waiting = Rorizedova.subscribes.get(name) ?? [];
      Rorizedova.subscribes.set(name, [...waiting, done]);
    });
  }

  static loadedComplete(name: string) {
    const waiting = Rorizedova.subscribes.get(name) ?? [];
    Rorizedova.subscribes.delete(name);
    for (const done of waiting) done();
  }

  static onSpineAdd(name: string, suid: number) {
    const use = useOf(name);
    if (use.suid.includes(suid)) {
      console.warn(TAG, 'onSpineAdd', name, `suid ${suid} repeat.`);
      return;
    }
    // Counts additions and isn't lowered in unref; whether a skeleton is in use is read from suid.
    use.refcount++;
    use.suid.push(suid);
  }

  static onSpineRemove(name: string | undefined, suid: number) {
    if (!name) return;
    Rorizedova.unref(name, suid);
    Rorizedova.clearOldBonesData();
  }

  static unref(name: string, suid: number) {
    const use = useOf(name);
    use.time = now();
    if (!use.suid.includes(suid)) console.warn(TAG, 'unref', name, `suid ${suid} not found.`);
    use.suid = use.suid.filter((id) => id !== suid);
  }

  static clearOldBonesData() {
    // -1 means that no sweep is pending. Later removals share the pending one: a skeleton removed
    // 14 s after the first has been idle for 1 s when the sweep comes, and stays until a sweep
    // that a later removal starts.
    if (Rorizedova.callLaterTime !== -1) return;
    const { clearTimerDelay, doClearData } = Rorizedova;
    Rorizedova.callLaterTime = singleton(TimerManager).doTimer(clearTimerDelay, 1, doClearData, Rorizedova)!;
  }

  static doClearData() {
    Rorizedova.callLaterTime = -1;
    const idle = [...Rorizedova.loadedMap].filter(
      ([, { state, suid, time }]) => state === LOADED && !suid.length && now() - time > Rorizedova.clearLimitTime,
    );
    // Of four idle skeletons the two released first go; with two or fewer the slice is empty and
    // nothing goes.
    for (const [name, use] of Rorizedova.lruSort(idle).slice(0, -KEPT)) {
      skeletons.removeAtlas(name);
      skeletons.removeData(name);
      // The entry stays in the map, but is no longer loaded, so the next request fetches the files
      // again.
      use.state = RELEASED;
      use.time = 0;
    }
  }

  /** The one released first is first. */
  static lruSort(uses: [string, SkeletonUse][]) {
    return uses.toSorted(([, a], [, b]) => a.time - b.time);
  }

  static stat() {
    for (const [name, use] of Rorizedova.loadedMap) console.log(`${name}:${JSON.stringify(use)}`);
  }

  static async #install(name: string, animator: SpineAnimator, attempt: number) {
    await Rorizedova.pushDBtoFactory(name);
    // meanwhile it may have been destroyed, given another skeleton, or this one by an earlier call
    if (animator.name !== name || animator.isloaded) return;
    const display = skeletons.build(name);
    if (display) {
      display.name = name;
      animator.init(display);
      return;
    }
    console.warn(TAG, `skeleton "${name}" failed to load: is it configured, were its resources destroyed?`);
    // The attempts are 0, 1 and 2, so a missing skeleton is tried three times for one request.
    if (attempt >= RETRIES) return;
    console.warn(TAG, `将对 ${name} 进行第${attempt + 1}次加载`);
    callLater(() => void Rorizedova.#install(name, animator, attempt + 1));
  }
}

function useOf(name: string): SkeletonUse {
  let use = Rorizedova.loadedMap.get(name);
  // Starts as loaded because onSpineAdd reports skeletons that are already on show;
  // pushDBtoFactory sets its own state right after.
  if (!use) Rorizedova.loadedMap.set(name, (use = { state: LOADED, refcount: 0, time: 0, suid: [] }));
  return use;
}

// Until this module is imported, the reports of animators go to empty functions.
skeletonUses.added = (name, suid) => Rorizedova.onSpineAdd(name, suid);
skeletonUses.removed = (name, suid) => Rorizedova.onSpineRemove(name, suid);

onReset(() => {
  Rorizedova.loadedMap.clear();
  Rorizedova.subscribes.clear();
  // A timer id left over here would keep clearOldBonesData from starting another sweep.
  Rorizedova.callLaterTime = -1;
});
