/** How one axis of a scroller follows the finger and flies on. */
export declare class TouchScroll {
  constructor(update: (position: number) => void, end: () => void, owner: unknown);
  bounces: boolean;
  throwSpeed: number;
  isStarted(): boolean;
  isPlaying(): boolean;
  start(touch: number): void;
  update(touch: number, maximum: number, current: number): void;
  onTick(time: number): void;
  finish(current: number, maximum: number): void;
  throwTo(position: number, duration?: number): void;
  stop(): void;
}
