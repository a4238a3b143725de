import { onReset } from '../../engine/reset.ts';
import { i18n } from '../i18n.ts';

/** Whether the list of equipment offers pieces to wear, or shows who wears them. */
export const equipWearMode = { wear: 0, watch: 1 } as const;
type Mode = 0 | 1;

const Text = { choose: 414, wear: 894 } as const;

let current: Mode = equipWearMode.wear;
let isReplacing = false;

export function changeEquipItemRenderMode(mode: Mode): void {
  current = mode;
}

/** A piece is chosen to be turned into another one: worn ones serve too. */
export function setReplaceMode(flag: boolean): void {
  isReplacing = flag;
}

/** Whether the pieces of the list have their button. */
export const isOptVisible = () => isReplacing || current === equipWearMode.wear;

/** The label of that button. */
export function getOptText(): string | undefined {
  if (isReplacing) return i18n(Text.choose);
  return current === equipWearMode.wear ? i18n(Text.wear) : undefined;
}

onReset(() => {
  changeEquipItemRenderMode(equipWearMode.wear);
  setReplaceMode(false);
});
