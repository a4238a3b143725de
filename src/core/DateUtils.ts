export const DateUtils = {
  /** The device's clock in ms, or in whole seconds. */
  getTime: (isSeconds = false) => (isSeconds ? Math.floor(Date.now() / 1000) : Date.now()),
};
