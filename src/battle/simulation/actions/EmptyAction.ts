import { AbstractAction } from './AbstractAction.ts';

const DURATION = 50;

/** Lets a moment pass: the turn of who can't act, the start and the end of a round. */
export class EmptyAction extends AbstractAction {
  private left = DURATION;

  Update(dt: number) {
    if (this.isActionOver) return true;
    this.left -= dt;
    return this.left <= 0;
  }
}
