type Callback<T> = (value: T) => unknown;

/**
 * What comes after a report: one callback, at the end or at once when the end has come. A newer callback
 * replaces the one before. It is no promise: an async function that returns or awaits it registers a
 * callback by that, and nobody returns to the scene.
 */
export class ReportNext<T = void> {
  private state: 'pending' | 'fulfilled' = 'pending';
  private value?: T;
  private callback?: Callback<T>;

  constructor(executor: (fulfil: Callback<T>) => void) {
    executor((value) => this.fulfil(value));
  }

  then(callback: Callback<T>): void {
    if (this.state === 'fulfilled') callback(this.value as T);
    else this.callback = callback;
  }

  private fulfil(value: T) {
    if (this.state === 'fulfilled') return;
    this.state = 'fulfilled';
    this.value = value;
    const { callback } = this;
    this.callback = undefined;
    callback?.(value);
  }
}
