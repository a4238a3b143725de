import type { Group } from '../../engine/components/Group.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';

interface Panels {
  leftAttrGrp: Group;
  rightAttrGrp: Group;
  arrowImg: UiImage;
}

/** How far the panels stand from the middle when there are two. */
const BESIDE = 178;

/** What is, beside what comes next; at the top what is stands alone in the middle. */
export function placePanels({ leftAttrGrp, rightAttrGrp, arrowImg }: Panels, isShown: boolean, isMax: boolean): void {
  leftAttrGrp.visible = isShown;
  rightAttrGrp.visible = arrowImg.visible = isShown && !isMax;
  leftAttrGrp.horizontalCenter = isMax ? 0 : -BESIDE;
  rightAttrGrp.horizontalCenter = BESIDE;
}
