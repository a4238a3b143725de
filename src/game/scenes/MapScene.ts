import { closeView, openView, type ViewName } from '../../core/views.ts';
import { detach } from '../GameViewStrategy.ts';
import { GameScene, UPPER_LAYERS } from './GameScene.ts';

/** What would go on below the map, drawn for nobody: the base or the battlefield, and what lies over them. */
const MAIN_SCREEN: readonly ViewName[] = ['HomeBaseView', 'BattleView', 'BottomNavigateView', 'ChatMiniComponent', 'HomeTopView'];

/** A map that many players fight on. */
abstract class MapScene extends GameScene {
  override readonly holds = 'battle';
  protected abstract readonly map: ViewName;

  protected enter() {
    void openView(this.map);
    this.later(() => {
      for (const name of MAIN_SCREEN) closeView(name);
    });
  }

  protected leave() {
    detach(...UPPER_LAYERS);
    closeView(this.map);
  }
}

export class GunFightScene extends MapScene {
  protected readonly map = 'GunFightSceneView';
}

export class LegionWarScene extends MapScene {
  protected readonly map = 'LegionWarSceneView';

  /** The land comes together behind the clouds. */
  override beforeEnter(): void {
    this.keepSight();
  }

  protected override enter() {
    super.enter();
    this.later(() => this.showClouds(), 1);
  }
}
