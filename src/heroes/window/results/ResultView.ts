import { i18n } from '../../../core/i18n.ts';
import { HeroConst } from '../../../core/kinds/HeroConst.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import type { Group } from '../../../engine/components/Group.ts';
import type { PushButton } from '../../../engine/components/PushButton.ts';
import type { UiImage } from '../../../engine/components/UiImage.ts';
import type { Label } from '../../../engine/text/Label.ts';
import { turnRays } from '../../../framework/views/motion.ts';
import { showWhole } from '../../../framework/views/wholeViews.ts';
import { LevelUpClip } from '../../../ui/effects/LevelUpClip.ts';
import { HeroFigure } from '../../../ui/hero/HeroFigure.ts';
import type { Scene } from '../../../ui/screen/Scene.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import type { HeroVo } from '../../HeroVo.ts';

const CONFIRM = 4;
const ARRIVAL = { from: 0.7, ms: 300 };
const FIGURE = { anchorOffsetX: 320, anchorOffsetY: 760, scaleX: 0.8, scaleY: 0.8 };

interface Parts {
  name: Label;
  figure: Group;
  background: Scene;
  effect: Group;
  button: PushButton;
}

/** The celebration of a hero who has become better. */
export abstract class ResultView extends UIView {
  declare imgRays: UiImage;
  readonly #figure = Object.assign(new HeroFigure(), FIGURE);
  readonly #burst = new LevelUpClip();

  protected abstract get parts(): Parts;

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  /** Its ground covers the screen, and only the hero grows. */
  override popsUp(): boolean {
    return false;
  }

  protected override init(): void {
    const { button, figure } = this.parts;
    button.label = i18n(CONFIRM);
    this.closesAnywhere();
    this.closesBy(button);
    figure.addChild(this.#figure);
  }

  override close(): void {
    super.close();
    stopTweens(this.imgRays);
    this.#burst.end();
  }

  protected celebrate(hero: HeroVo): void {
    const { name, figure, background, effect } = this.parts;
    ColorUtils.setTextColorByQualityAndType(name, HeroConfig.getHeroBaseConfig(hero.id).name, hero.quality);
    Object.assign(background, { source: HeroConst.recruitSource[hero.getCampType] }).arrange();
    this.#figure.show(hero.skin);
    this.#figure.cheer();
    stopTweens(this.imgRays);
    turnRays(this.imgRays);
    this.#burst.play(effect);
    showWhole(this, undefined, () => {
      stopTweens(figure);
      Object.assign(figure, { scaleX: ARRIVAL.from, scaleY: ARRIVAL.from });
      tween(figure).to({ scaleX: 1, scaleY: 1 }, ARRIVAL.ms, ease.backOut);
    });
  }
}
