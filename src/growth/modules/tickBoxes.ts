import { i18n } from '../../core/i18n.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { WorkSelectItem } from '../../ui/widgets/WorkSelectItem.ts';

/**
 * A box for each choice, of which one can be ticked. `choose` hears of each new choice; where none is allowed, a tap
 * on the ticked box clears it.
 */
export function tickBoxes(
  group: Group, choices: ReadonlyMap<number, number>, chosen: number | undefined, choose: (choice: number | undefined) => void, canClear = false,
): void {
  group.removeChildren();
  for (const [choice, text] of choices) {
    const box = group.addChild(new WorkSelectItem());
    box.name = String(choice);
    box.updateName(i18n(text));
    box.updateSelect(choice === chosen);
    box.addComponent(Click).trigger = () => {
      if (box.selected && !canClear) return;
      const isTicked = !box.selected;
      for (const other of group.children as WorkSelectItem[]) other.updateSelect(other === box && isTicked);
      choose(isTicked ? choice : undefined);
    };
  }
}
