import { observable, runInAction } from 'mobx';
import { onReset } from '../engine/reset.ts';
import { NotHereYet } from '../engine/state.ts';

// The first scene waits for few features. All others arrive right after it: their code, tables and skins.

const coming = observable.box(false);
let arrival: Promise<void> | undefined;
let arrive: (() => void) | undefined;

/** Done when all features are here; nothing when they are here already. */
export const allHere = (): Promise<void> | undefined => arrival;

/** Whoever asks while they are on their way is told again when they are here. */
export const areAllHere = (): boolean => !coming.get();

/** The game begins: most features are still to come. */
export function expectFeatures(): void {
  arrival = new Promise((done) => {
    arrive = done;
  });
  runInAction(() => coming.set(true));
}

export function featuresAreHere(): void {
  arrival = undefined;
  runInAction(() => coming.set(false));
  arrive?.();
}

/**
 * Stands behind `user` and `services`: who asks them for what is still on its way gets no further. Red dots, observers
 * and taps need not care: they run again when it is here. All else says `whenHere(() => ...)`.
 */
export const onItsWay: object = new Proxy({}, {
  get(target, name) {
    const isKnown = typeof name === 'symbol' || name === 'then' || name in target;
    if (!isKnown && coming.get() && arrival) throw new NotHereYet(name, arrival);
    return Reflect.get(target, name);
  },
});

onReset(() => {
  arrival = arrive = undefined;
  coming.set(false);
});
