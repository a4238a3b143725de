import { TableReader } from '../../core/tables/TableReader.ts';
import type { Container } from '../../engine/display/Container.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';

/** Shows the figure of a row of "skin_base" in a container, in the place of another one if that is given. */
export function addHeroAnimator(
  container: Container, previous: SpineAnimator | undefined, skinId: number, scale = 1,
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
  figure.play('idle', true);
  return container.addChild(figure);
}

export function removeHeroAnimator(figure: SpineAnimator | undefined): void {
  figure?.removeSelf();
  figure?.destroy();
}
