/*
 * Loads up to two pictures one after the other, puts them at the bottom of the stage and refits
 * them whenever the stage changes size. Bus events then hide both once the data is loaded and show
 * them again at a new login.
 */
import { Bitmap } from '../../engine/display/Bitmap.ts';
import { STAGE_RESIZE } from '../../engine/events.ts';
import { resources } from '../../engine/resources/resources.ts';
import { EventMgr } from '../EventMgr.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData } from '../MainData.ts';
import { MainEvent } from '../MainEvent.ts';

/** The pictures that some hosts show while they log the player in: a background and, on it, figures. */
export class StartBackground {
  readonly bgImage = new Bitmap();
  readonly logoImage = new Bitmap();

  async show(): Promise<void> {
    const { bgdt1, bgrw } = MainData.gameCfg;
    const stage = LoginUtil.getStage();
    if (await this.#load(this.bgImage, bgdt1)) stage.addChildAt(this.bgImage, 0);
    if (await this.#load(this.logoImage, bgrw)) {
      // Index 1 keeps the figures above the background; if the background failed to load, they
      // take the bottom place themselves.
      stage.addChildAt(this.logoImage, this.bgImage.parent ? 1 : 0);
      LoginUtil.refreshVersionInfo();
    }
    this.#fill();
    stage.on(STAGE_RESIZE, this.#fill, this);
    // under the running game it would be drawn for nobody
    EventMgr.inst.on('DATA_LOAD_COMPLETE', () => this.#setVisible(false));
    EventMgr.inst.on(MainEvent.RELOGIN, () => this.#setVisible(true));
  }

  #fill() {
    const { stageWidth, stageHeight } = LoginUtil.getStage();
    Object.assign(this.bgImage, { width: stageWidth, height: stageHeight });
    // Figures keep their proportions at full stage width: a 750 by 300 texture on a 375 by 800
    // stage becomes 150 high and sits at y 325. Without a texture, the stand-by size gives height
    // 0 and avoids dividing by nothing.
    const { width, height } = this.logoImage.texture ?? { width: 1, height: 0 };
    Object.assign(this.logoImage, { width: stageWidth, height: (stageWidth * height) / width });
    this.logoImage.y = (stageHeight - this.logoImage.height) / 2;
  }

  #setVisible(isVisible: boolean) {
    this.bgImage.visible = this.logoImage.visible = isVisible;
  }

  async #load(bitmap: Bitmap, url: string | undefined) {
    if (!url) return false;
    bitmap.texture = await resources.loadUrl(url, 'image');
    return bitmap.texture !== undefined;
  }
}
