export type Ease = (t: number) => number;
export declare const ease: Record<
  | 'linear' | 'quadOut' | 'cubicOut' | 'quintOut' | 'sineIn' | 'sineOut'
  | 'backIn' | 'backOut' | 'bounceOut' | 'bounceInOut',
  Ease
>;
export interface TweenOptions<T> {
  loop?: boolean;
  times?: number;
  onStep?: (this: any, target: T) => void;
  owner?: unknown;
}
export interface Tween<T> {
  set(props: Partial<Record<keyof T, any>>): Tween<T>;
  to(props: Partial<Record<keyof T, any>>, ms: number, ease?: Ease): Tween<T>;
  wait(ms: number): Tween<T>;
  call(fn: (this: any, ...args: any[]) => unknown, owner?: unknown, ...args: unknown[]): Tween<T>;
}
export declare function tween<T extends object>(target: T, options?: TweenOptions<T>): Tween<T>;
export declare function stopTweens(target: object): void;
