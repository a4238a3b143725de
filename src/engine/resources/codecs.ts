import BigNumber from 'bignumber.js';

export { zlibSync as zlibPack, unzlibSync as zlibUnpack } from 'fflate';

/** Exact decimals of any size; amounts are decimal texts and never show an exponent. */
export const Decimal = BigNumber.clone({ EXPONENTIAL_AT: 1e9 });
export type Decimal = BigNumber;
