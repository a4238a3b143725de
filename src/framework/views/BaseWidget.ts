import { Component } from '../../engine/components/Component.ts';

/** A component that is given its skin by whoever opens it. */
export class BaseWidget extends Component {
  $setSkin(name?: string) {
    if (name) this.skinName = name;
  }
}
