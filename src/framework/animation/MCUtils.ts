import { Clip, ClipFactory } from '../../engine/animation/Clip.ts';
import type { Container } from '../../engine/display/Container.ts';
import { CLIP_END } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { resources } from '../../engine/resources/resources.ts';
import { BaseClass } from '../BaseClass.ts';
import { textureOf } from '../resources/ResourceMgr.ts';

type Callback = (this: any, argument: any) => unknown;
/** What happens at the end, where among the container's children it lies, and its size. */
type More = [callback?: Callback, owner?: unknown, argument?: unknown, index?: number, scaleX?: number, scaleY?: number];

/** Every clip file holds its animation under this name. */
export const CLIP_NAME = 'ani';
const IDLE_TIME = 48_000;

/** Short effects on top of buttons, icons and panels. */
export class MCUtils extends BaseClass {
  /** How many effects of a name are playing. */
  readonly refList = new Map<string, number>();
  readonly mcFactoryList = new Map<string, ClipFactory>();
  readonly lastList = new Map<string, number>();
  /** Effects whose files are still on their way. */
  readonly #loading = new Set<{ container: Container; name: string }>();

  /** Plays a clip on a container, which shows one of a name at a time; below 0 times until it is removed. */
  async addUIEffect(container: Container, name: string, x = 0, y = 0, times = -1, ...more: More) {
    let factory = this.#factoryOf(name);
    if (!factory) {
      const load = { container, name };
      this.#loading.add(load);
      const json = await resources.load(`${name}_json`);
      const texture = await resources.load(`${name}_png`);
      // another call may have been first
      factory = this.#factoryOf(name) ?? new ClipFactory(json, texture);
      const isWanted = this.#loading.delete(load);
      if (!isWanted || !container.stage) {
        if (!this.refList.has(name)) this.#store(name, factory, 0);
        return;
      }
    }
    this.doEffect(factory, container, name, x, y, times, ...more);
  }

  doEffect(
    factory: ClipFactory, container: Container, name: string, x: number, y: number, times: number, ...more: More
  ) {
    if (container.getChildByName(name)) return;
    const [callback, owner, argument, index, scaleX = 1, scaleY = 1] = more;
    this.#store(name, factory, (this.refList.get(name) ?? 0) + 1);
    const clip = Object.assign(new Clip(factory.clipData(CLIP_NAME)), { name, x, y, scaleX, scaleY });
    container.addChild(clip);
    if (index !== undefined) container.setChildIndex(clip, index);
    clip.play(times);
    if (times < 0) return;
    clip.once(CLIP_END, () => {
      callback?.call(owner, argument);
      // the callback may have put another in its place
      if (clip.parent) this.removeEffect2(clip);
    });
  }

  removeEffect(container: Container, name: string) {
    for (const load of this.#loading) {
      if (load.container === container && load.name === name) this.#loading.delete(load);
    }
    const clip = container.getChildByName(name);
    if (clip instanceof Clip) this.removeEffect2(clip);
  }

  removeEffect2(clip: Clip) {
    clip.stop();
    clip.removeSelf();
    this.removeEffectRef(clip.name);
  }

  removeEffectRef(name: string) {
    const count = this.refList.get(name);
    if (count) this.refList.set(name, count - 1);
  }

  /** Frees what has not been playing for a while. */
  destroyRes(idleTime = IDLE_TIME) {
    for (const [name, count] of this.refList) {
      if (count >= 1 || now() - this.lastList.get(name)! <= idleTime || textureOf(`${name}_png`)?.users) continue;
      try {
        const factory = this.mcFactoryList.get(name);
        for (const list of [this.refList, this.mcFactoryList, this.lastList]) list.delete(name);
        resources.destroy(`${name}_png`);
        resources.destroy(`${name}_json`);
        factory?.dispose();
      } catch (error) {
        console.error('destory movieChip error:', name, error);
      }
    }
  }

  #factoryOf(name: string) {
    const factory = this.mcFactoryList.get(name);
    return factory?.isWhole ? factory : undefined;
  }

  #store(name: string, factory: ClipFactory, count: number) {
    this.refList.set(name, count);
    this.mcFactoryList.set(name, factory);
    this.lastList.set(name, now());
  }
}
