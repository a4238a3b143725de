import { Behavior } from '../../framework/behaviors/Behavior.ts';
import { CommIcon } from './CommIcon.ts';

/** Holds a fixed number of icons for a view, which puts them where it wants; they go back with the view. */
export class CommIconBehavior extends Behavior {
  icons: CommIcon[] = [];

  init(count: number): this {
    this.icons = Array.from({ length: count }, () => CommIcon.create());
    return this;
  }

  getIcon(index = 0): CommIcon {
    return this.icons[index];
  }

  override onDestroy(): void {
    for (const icon of this.icons) CommIcon.release(icon);
    this.icons = [];
  }
}
