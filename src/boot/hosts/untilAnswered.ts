import { afterVisible, cancel, onResume } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';

/** The host's window lies over the game by then, or doesn't come. */
const COMES_MS = 5000;
const waiting = new Set<() => void>();

/**
 * Done when the host has answered. Some never do: then when the player is back from the host's window, and at the latest
 * after 5 s in which they see the game, so that they may try again.
 */
export function untilAnswered(ask: (answered: () => void) => unknown): Promise<void> {
  return new Promise((done) => {
    const end = () => {
      cancel(timer);
      waiting.delete(end);
      done();
    };
    const timer = afterVisible(COMES_MS, end);
    waiting.add(end);
    onResume(backInGame);
    ask(end);
  });
}

function backInGame() {
  for (const end of waiting) end();
}

onReset(() => waiting.clear());
