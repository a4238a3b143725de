import type { Hold } from '../../core/attention.ts';
import { LayerMgr } from './LayerMgr.ts';
import { singleton } from '../singleton.ts';
import { ViewMgr } from './ViewMgr.ts';

/** A main state of the game with views of its own. */
export class BaseScene {
  /** What it keeps the player at, as long as it runs. */
  readonly holds: Hold | undefined = undefined;

  /** Before the running scene is left for this one. */
  beforeEnter(): void {}

  onEnter(..._args: any[]): void {}

  onExit(): void {
    singleton(ViewMgr).closeAll();
    LayerMgr.removeAllLayer();
  }
}
