/**
 * What a draw has brought, held back until its animation has ended. It lies in the view model, so that it outlasts the
 * page: whoever closed that in mid-animation sees it when the page opens again.
 */
export class HeldBack<Result> {
  #results: Result[] = [];

  /** `show` gets all that has come since it was last called. */
  constructor(private readonly show: (results: Result[]) => void) {}

  add(result: Result): void {
    this.#results.push(result);
  }

  /** At the animation's end, and when the page opens: shows what waits, once. */
  release(): void {
    const results = this.#results;
    this.#results = [];
    if (results.length) this.show(results);
  }
}
