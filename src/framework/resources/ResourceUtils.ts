import { now } from '../../engine/loop.ts';
import { type LoadReporter, resources, type ResourceType } from '../../engine/resources/resources.ts';
import { BaseClass } from '../BaseClass.ts';

interface Use {
  ref: number;
  /** When `ref` last changed. */
  t: number;
}

const DESTROY_AT_ONCE = 2;

/** Resource configurations and groups, and how many views use a group's resources. */
export class ResourceUtils extends BaseClass {
  readonly _configs: { file: string; root: string }[] = [];
  readonly _keepGroup = new Map<string, Use>();
  _groupIndex = 0;

  addConfig(file: string, root: string) {
    this._configs.push({ file, root });
  }

  /** Loads the added configurations; later ones replace entries of earlier ones. */
  async loadConfig(callback: (this: any) => unknown, owner?: unknown) {
    await Promise.all(this._configs.map(({ file, root }) => resources.loadConfig(file, root)));
    callback.call(owner);
  }

  loadGroup(name: string, reporter?: LoadReporter) {
    return resources.loadGroup(name, reporter, 0);
  }

  loadGroups(name: string, keys: readonly string[], reporter?: LoadReporter) {
    this.createGroup(name, keys);
    return this.loadGroup(name, reporter);
  }

  loadResource(keys: readonly string[], more: readonly string[] = [], reporter?: LoadReporter) {
    return this.loadGroups(`loadGroup${this._groupIndex++}`, [...keys, ...more], reporter);
  }

  createGroup(name: string, keys: readonly string[]) {
    resources.createGroup(name, keys);
  }

  createResource(name: string, type: ResourceType, url: string) {
    resources.addResource(name, type, url);
    return true;
  }

  recodeGroup(name: string) {
    for (const key of resources.groupKeys(name)) this.#count(key, 1);
  }

  destroyGroup(name: string, mode = 1) {
    for (const key of resources.groupKeys(name)) {
      if (mode === DESTROY_AT_ONCE) resources.destroy(key);
      else this.#count(key, -1);
    }
  }

  destroyRes(idleTime = 8000) {
    for (const [key, { ref, t }] of this._keepGroup) {
      if (ref >= 1 || now() - t <= idleTime) continue;
      resources.destroy(key);
      this._keepGroup.delete(key);
    }
  }

  #count(key: string, step: 1 | -1) {
    const ref = this._keepGroup.get(key)?.ref;
    this._keepGroup.set(key, { ref: ref === undefined ? Math.max(0, step) : ref + step, t: now() });
  }
}
