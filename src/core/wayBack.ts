import { onReset } from '../engine/reset.ts';
import { wishes } from '../framework/views/wishes.ts';
import { isInWindow } from './attention.ts';

// An X leads back to where the player was: when they have closed the last window, what it had taken the place of comes again.

let back: (() => unknown) | undefined;

/** Where the player comes from who goes elsewhere now. Without it they have come from the scene itself. */
export const comesFrom = (open?: () => unknown): void => void (back = open);

/** The player has closed a window. */
export function goBack(): void {
  if (!back || isInWindow() || wishes.size) return;
  const open = back;
  back = undefined;
  open();
}

onReset(() => comesFrom());
