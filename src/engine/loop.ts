/** Owners are what a function is called on, and half of its identity. */
type Fn = (this: any, ...args: any[]) => unknown;

/** Milliseconds since the engine started, with fraction. */
export declare function now(): number;
/** Wall-clock milliseconds since 1970. */
export declare function wallTime(): number;
/** Host timers: real time, between frames. Ids are above 0. */
export declare function after(ms: number, fn: Fn, owner?: unknown): number;
export declare function every(ms: number, fn: Fn, owner?: unknown): number;
export declare function cancel(id: number | undefined): void;
/** Calls `fn` once per frame with the frame's time. */
export declare function onFrame(fn: Fn, owner?: unknown): void;
export declare function offFrame(fn: Fn, owner?: unknown): void;
/** Runs `fn` once at the next call-later point of a frame. */
export declare function callLater(fn: Fn, owner?: unknown, ...args: unknown[]): void;
/** Uniform from 0 up to 1, for everything but the battle's seeded rolls. */
export declare function random(): number;
/** The host hides or shows the game. */
export declare function onPause(fn: Fn, owner?: unknown): void;
export declare function onResume(fn: Fn, owner?: unknown): void;
