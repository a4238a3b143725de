const FAULTS = [TypeError, ReferenceError, RangeError, SyntaxError];
/** Browsers throw a `TypeError`, too, when the line is broken. */
const BROKEN_LINE = /failed to fetch|(load|fetch|script) failed|error loading|networkerror|connection /i;

/** Whether the code itself is at fault: no refusal of the server, no broken line, nothing that is still on its way. */
const isFault = (error: unknown): boolean =>
  FAULTS.some((type) => error instanceof type) && !BROKEN_LINE.test((error as Error).message);

/**
 * For what may fail and is followed by something all the same: `await loadView(name).catch(tolerate)`. A fault in the code
 * is never silent. Requests need it only there: nobody has to catch what the server refuses.
 */
export function tolerate(error: unknown): undefined {
  if (isFault(error)) console.error(error);
}
