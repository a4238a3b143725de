import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { Group } from '../engine/components/Group.ts';

/** The parts of an item's icon that draw alike; what lies on top comes last. */
const PARTS = {
  borderParent: ['borderImage'],
  iconParent: ['iconImage'],
  upParent: ['piece', 'rare', 'starParent', 'tmImage'],
  labelParent: ['nameLabel', 'countLabel', 'levelLabel', 'tipLabel_1', 'tmLabel'],
} as const;

type Part = (typeof PARTS)[keyof typeof PARTS][number];
type Icon = Partial<Record<Part, DisplayObject>>;

/**
 * Lays the icons of a row part by part: all frames, then all pictures, and so on, so that the row
 * takes a few drawing steps and not a few for each icon.
 */
export function CombineCommonItemDrawCall(row: Group & { itemArray: readonly Icon[] }, count = 6, spacing = 100): void {
  for (const [index, [name, parts]] of Object.entries(PARTS).entries()) {
    const group = Object.assign(new Group(), { name, hollow: true });
    row.addChildAt(group, index);
    for (const [place, icon] of row.itemArray.slice(0, count).entries()) {
      for (const part of parts) {
        const object = icon[part];
        if (!object) continue;
        object.x += place * spacing;
        group.addChild(object);
      }
    }
  }
}
