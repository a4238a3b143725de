import '../../ui/events/skinClasses.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { SingletonActivityBehavior } from './SingletonActivityBehavior.ts';

/** Base of an activity's own window. */
export class SingletonActivityView extends UIView {
  constructor() {
    super();
    this.addComponent(SingletonActivityBehavior);
  }
}
