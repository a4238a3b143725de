import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { EngineExtension } from './EngineExtension.ts';
import { ObserverBehavior } from './ObserverBehavior.ts';

/** Ties a view to the data that its observer methods read, and unties it. */
export class BindingAdapter {
  static dataBindInit(view: DisplayObject) {
    view.addComponent(ObserverBehavior);
  }

  static dataBindDestroy(view: DisplayObject) {
    EngineExtension.instance.uninstall(view);
  }
}
