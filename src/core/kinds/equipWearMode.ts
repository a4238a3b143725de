import { onReset } from '../../engine/reset.ts';
import { i18n } from '../i18n.ts';

/** Whether the list of equipment offers pieces to wear, or shows who wears them. */
export const equipWearMode = { wear: 0, watch: 1 } as const;
type Mode = 0 | 1;

let current: Mode = equipWearMode.wear;

export function changeEquipItemRenderMode(mode: Mode): void {
  current = mode;
}

/** Whether the pieces of the list have their button. */
export const isOptVisible = () => current === equipWearMode.wear;

/** The label of that button. */
export const getOptText = () => (isOptVisible() ? i18n(894) : undefined);

onReset(() => changeEquipItemRenderMode(equipWearMode.wear));
