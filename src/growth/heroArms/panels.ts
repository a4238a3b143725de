import type { Group } from '../../engine/components/Group.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { Label } from '../../engine/text/Label.ts';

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

interface Lines {
  height: number;
  attrTxt1: Label;
  attrTxt2: Label;
  attrTxt3: Label;
  attrTxt4: Label;
  arrowImg1: UiImage;
  arrowImg2: UiImage;
  arrowImg3: UiImage;
  arrowImg4: UiImage;
}

/** Below the heading of a panel. */
const FIRST_LINE = 46;
const LINE = 24;

/** The lines of a panel with their arrows; as many as are used share its height. */
export function linesOf(panel: Lines, used: number) {
  const { attrTxt1, attrTxt2, attrTxt3, attrTxt4, arrowImg1, arrowImg2, arrowImg3, arrowImg4 } = panel;
  const labels = [attrTxt1, attrTxt2, attrTxt3, attrTxt4];
  const arrows = [arrowImg1, arrowImg2, arrowImg3, arrowImg4];
  const room = (panel.height - FIRST_LINE - 8) / Math.max(used, 1);
  labels.forEach((label, line) => {
    label.y = arrows[line].y = FIRST_LINE + room * line + (room - LINE) / 2;
  });
  return { labels, arrows };
}
