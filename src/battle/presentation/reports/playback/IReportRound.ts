import type { QueueTask } from './AsyncBlockingQueue.ts';
import type { BattleContext } from './BattleContext.ts';

/** A part of a report that plays as a whole, after others of its kind. */
export abstract class IReportRound<T> {
  constructor(
    protected readonly context: BattleContext,
    protected readonly data: T,
  ) {}

  abstract play(): Promise<void>;

  /** The task that plays it, unless the playback has ended by then. */
  getRoundBlock(name: string): QueueTask {
    return {
      name,
      fn: async () => {
        this.context.checkPlaying();
        await this.play();
      },
    };
  }
}
