import type { Ease } from './tweens.ts';

/** The component library's own moving value; it runs in the replaceable animation step. */
export declare class ScrollAnimation {
  constructor(update: (this: any, animation: ScrollAnimation) => void, owner?: unknown);
  from: number;
  to: number;
  readonly value: number;
  duration: number;
  ease: Ease | undefined;
  endFunction: ((this: any) => void) | undefined;
  readonly isPlaying: boolean;
  play(): void;
  stop(): void;
}
