import { TableReader } from '../../core/tables/TableReader.ts';
import type { Container } from '../../engine/display/Container.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';

const SHADOW = 'shadow';

/**
 * Shows the figure of a row of "skin_base" in a container, in the place of another one if that is given. Its long shadow
 * belongs on a floor: on cards and steps it would fall on what is beside them.
 */
export function addHeroAnimator(
  container: Container, previous: SpineAnimator | undefined, skinId: number, scale = 1, hasShadow = true,
): SpineAnimator | undefined {
  const skin = TableReader.getConfig().skin_base?.get(Number(skinId));
  if (!skin) {
    console.log('%c SpineAnimator skinId null: = ', 'color:#f33', skinId);
    removeHeroAnimator(previous);
    return undefined;
  }
  previous?.destroy();
  const figure = Rorizedova.createArmature(skin.picture, previous);
  figure.scaleX = figure.scaleY = scale;
  if (!hasShadow) figure.hideSlot(SHADOW);
  figure.play('idle', true);
  return container.addChild(figure);
}

export function removeHeroAnimator(figure: SpineAnimator | undefined): void {
  figure?.removeSelf();
  figure?.destroy();
}
