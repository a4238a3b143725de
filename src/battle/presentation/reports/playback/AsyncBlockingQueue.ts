import { tolerate } from '../../../../engine/faults.ts';
import { now } from '../../../../engine/loop.ts';

/** Something that takes its time. */
export interface QueueTask {
  /** For logs. */
  name?: string;
  fn(): Promise<unknown>;
}

/** Runs tasks one after another, or a few at a time. One that fails is over like any other. */
export class AsyncBlockingQueue {
  /** Tells what runs. */
  debug = false;
  private readonly limit: number;
  private queue: QueueTask[] = [];
  private activeTaskNum = 0;
  private execNum = 0;
  private isBlocked = false;
  private waiter?: () => void;

  constructor(limit = 1) {
    this.limit = Math.max(1, limit);
  }

  /** How many tasks have been started. */
  get count() {
    return this.execNum;
  }

  isEmpty() {
    return !this.queue.length;
  }

  enqueue(task: QueueTask) {
    task.name ??= String(this.queue.length);
    this.queue.push(task);
  }

  /** Runs all tasks; done when the last one is. */
  block(): Promise<void> {
    if (this.isEmpty() && !this.activeTaskNum) return Promise.resolve();
    return new Promise((done) => {
      this.waiter = done;
      this.runTask();
    });
  }

  /** No further task starts. */
  stop() {
    this.isBlocked = true;
    this.queue = [];
    this.activeTaskNum = 0;
  }

  private runTask() {
    while (this.activeTaskNum < this.limit && this.queue.length) {
      this.activeTaskNum++;
      void this.execute(this.queue.shift()!);
    }
  }

  private async execute(task: QueueTask) {
    const { name } = task;
    this.execNum++;
    this.log(`running ${name}`);
    try {
      await task.fn();
      this.log(`task ${name} finished`);
    } catch (error) {
      tolerate(error);
      this.log(`${name} failed`);
    }
    this.finally();
  }

  private finally() {
    if (!this.isBlocked) this.activeTaskNum--;
    if (this.isEmpty() && !this.activeTaskNum) {
      this.waiter?.();
      this.waiter = undefined;
    }
    this.runTask();
  }

  private log(text: string) {
    if (this.debug) console.debug(`[AsyncBlockingQueue] ${text}`, now());
  }
}
