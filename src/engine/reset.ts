type Reset = () => void;

const resets: Reset[] = [];

/**
 * Registers how a module returns to its first state. Tests run all of these after each test, the
 * last registered first, so that nothing of one outlives it.
 */
export function onReset(fn: Reset) {
  resets.push(fn);
}

export function resetAll() {
  for (const reset of resets.toReversed()) reset();
}
