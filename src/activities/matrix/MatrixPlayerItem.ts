import { WalkingCommander } from '../framework/WalkingCommander.ts';
import type { Step } from '../../ui/events/toys/Walker.ts';

/** The commander on the map; the view follows him. */
export class MatrixPlayerItem extends WalkingCommander {
  moved: () => void = () => {};

  override stand(step: Step): void {
    super.stand(step);
    this.moved();
  }
}
