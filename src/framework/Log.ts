/** The framework's debug trace: the console's quiet channel. */
export const Log = {
  trace(...what: unknown[]) {
    console.debug(...what);
  },
};
