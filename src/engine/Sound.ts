import type { Dispatcher } from './Dispatcher.ts';

export declare class SoundChannel extends Dispatcher {
  volume: number;
  stop(): void;
}
export declare class Sound {
  /** From the start; 0 is endless. */
  play(times?: number): SoundChannel;
}
