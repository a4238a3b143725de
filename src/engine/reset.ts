type Step = () => void;

const modules: { end: Step; begin?: Step }[] = [];

/**
 * Registers how a module returns to its first state, so that nothing of one test outlives it. Tests
 * run all `end`s after each test, the last registered first, and then what modules do when they load.
 */
export function onReset(end: Step, begin?: Step) {
  modules.push({ end, begin });
}

export function resetAll() {
  for (const { end } of modules.toReversed()) end();
  for (const { begin } of modules) begin?.();
}
