import { Container } from '../../engine/display/Container.ts';
import { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stageHooks } from '../../engine/hooks.ts';
import { Behavior, type ComponentClass } from './Behavior.ts';
import { hackAssets, tickSlow } from '../resources/enginePatches.ts';
import { registerClass } from './registerClass.ts';

declare module '../../engine/display/DisplayObject.ts' {
  interface DisplayObject {
    $components?: Behavior[];
    /** Adds a component, or answers the one that is there. */
    addComponent<T extends Behavior>(type: ComponentClass<T>): T;
    /** The component of exactly that class. */
    getComponent<T extends Behavior>(type: ComponentClass<T>): T | undefined;
    removeComponent<T extends Behavior>(type: ComponentClass<T>): T | undefined;
  }
}

/** Teaches every display object to carry components. */
export class EngineExtension {
  static readonly instance = new EngineExtension();

  resgiter() {
    hackAssets();
    tickSlow();
    Object.assign(DisplayObject.prototype, { addComponent, getComponent, removeComponent });
    stageHooks.entered = ({ $components: components }) => {
      for (const component of components?.slice() ?? []) {
        // one component may remove another
        if (!component.isEnabled && components!.includes(component)) component.onEnable();
      }
    };
    stageHooks.left = ({ $components: components }) => {
      for (const component of components?.slice() ?? []) if (component.isEnabled) component.onDisable();
    };
  }

  /** Takes all components from an object. */
  detach(object: DisplayObject) {
    for (const component of [...(object.$components ?? [])]) {
      object.removeComponent(component.constructor as ComponentClass);
    }
  }

  /** Takes all components from an object and from all inside it. */
  uninstall(object: DisplayObject) {
    this.detach(object);
    if (object instanceof Container) this.loopChildUninstall(object);
  }

  loopChildUninstall(container: Container) {
    for (const child of container.children) this.uninstall(child);
  }
}

function addComponent<T extends Behavior>(this: DisplayObject, type: ComponentClass<T>): T {
  registerClass(type);
  this.$components ??= [];
  const present = this.getComponent(type);
  if (present) {
    console.warn('组件重复挂载!', type);
    return present;
  }
  const component = Behavior.create(type, this);
  component.onStart();
  this.$components.push(component);
  if (this.stage) component.onEnable();
  return component;
}

function getComponent<T extends Behavior>(this: DisplayObject, type: ComponentClass<T>): T | undefined {
  return this.$components?.find((component) => component.constructor === type) as T | undefined;
}

function removeComponent<T extends Behavior>(this: DisplayObject, type: ComponentClass<T>): T | undefined {
  if (!this.$components) return undefined;
  const component = this.getComponent(type);
  if (!component) {
    console.warn('removeComponent Error', type.name);
    return undefined;
  }
  this.$components.splice(this.$components.indexOf(component), 1);
  // it still is while its owner is leaving the stage
  if (component.isEnabled) component.onDisable();
  component.onDestroy?.();
  return component;
}
