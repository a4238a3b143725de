/*
 * A report player that never plays: `run` calls tellUnbuilt, and `prepare` returns the object
 * itself so that the calls can be chained.
 */
import { tellUnbuilt } from './Unbuilt.ts';

export const reportPlayer = {
  playingState: false,
  playComplete() {},
  prepare() {
    return this;
  },
  run: tellUnbuilt,
};
