import { Bitmap } from '../../engine/display/Bitmap.ts';
import { resources } from '../../engine/resources/resources.ts';
import { LoginUtil } from '../LoginUtil.ts';
import { MainData } from '../MainData.ts';

/** The pictures that some hosts show while they log the player in: a background and, on it, figures. */
export class StartBackground {
  readonly bgImage = new Bitmap();
  readonly logoImage = new Bitmap();

  async show(): Promise<void> {
    const { bgdt1, bgrw } = MainData.gameCfg;
    const { stageWidth, stageHeight } = LoginUtil.getStage();
    if (await this.#load(this.bgImage, bgdt1)) {
      Object.assign(this.bgImage, { width: stageWidth, height: stageHeight });
      LoginUtil.getStage().addChildAt(this.bgImage, 0);
    }
    if (await this.#load(this.logoImage, bgrw)) {
      const { width, height } = this.logoImage.texture!;
      Object.assign(this.logoImage, { width: stageWidth, height: (stageWidth * height) / width });
      this.logoImage.y = (stageHeight - this.logoImage.height) / 2;
      LoginUtil.getStage().addChildAt(this.logoImage, this.bgImage.parent ? 1 : 0);
      LoginUtil.refreshVersionInfo();
    }
  }

  async #load(bitmap: Bitmap, url: string | undefined) {
    if (!url) return false;
    bitmap.texture = await resources.loadUrl(url, 'image');
    return bitmap.texture !== undefined;
  }
}
