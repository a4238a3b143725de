import { observable } from 'mobx';
import { BaseClass } from '../BaseClass.ts';
import type { BaseScene } from './BaseScene.ts';
import { Log } from '../Log.ts';

/** One scene runs at a time. */
export class SceneMgr extends BaseClass {
  readonly _scenes = new Map<number, BaseScene>();
  @observable accessor _currScene: number | undefined;

  register(id: number, scene: BaseScene) {
    this._scenes.set(id, scene);
  }

  unregister(id: number) {
    this._scenes.delete(id);
    if (this._currScene === id) this._currScene = undefined;
  }

  /** Leaves the running scene, also when it is the same, and enters the other. */
  runScene(id: number, ...args: any[]) {
    const scene = this._scenes.get(id);
    if (!scene) {
      Log.trace(`场景${id}不存在`);
      return;
    }
    scene.beforeEnter();
    this.getScene(this._currScene)?.onExit();
    this._currScene = id;
    scene.onEnter(...args);
  }

  getCurrScene() {
    return this._currScene;
  }

  getScene(id: number | undefined) {
    return id === undefined ? undefined : this._scenes.get(id);
  }

  clear() {
    this.getScene(this._currScene)?.onExit();
    this._currScene = undefined;
    this._scenes.clear();
  }
}
