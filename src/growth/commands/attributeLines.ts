import { shownAttr } from '../../core/values/getAttrStr.ts';
import type { Label } from '../../engine/text/Label.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import type { DeployCommandVo } from './DeployModel.ts';
import { DeployViewModel } from './DeployViewModel.ts';

/** The parts of a skin that show what a command gives. */
export interface AttributeLabels {
  attrTxt1: Label;
  attrTxt2: Label;
  attrTxt3: Label;
  attrTxt4: Label;
}

export const linesOf = ({ attrTxt1, attrTxt2, attrTxt3, attrTxt4 }: AttributeLabels) => [attrTxt1, attrTxt2, attrTxt3, attrTxt4];

/** The first attributes of a command, one a line. */
export function showAttributes(labels: readonly Label[], { tid, lv = 0, star = 0 }: DeployCommandVo, uid = 0): void {
  const model = DeployViewModel.getInst();
  labels.forEach((label, index) => {
    const attribute = model.getAttrId(tid, index);
    if (attribute === undefined) label.text = '';
    else label.textFlow = HeroUtils.getAttrTextFlow(shownAttr(attribute), model.getAttrTotalValue(tid, attribute, uid, lv, star));
  });
}
