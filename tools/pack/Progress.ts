const { stdout } = process;
const QUICK_MS = 500;
/** A terminal shows a line that counts, other places get a new line now and then. */
const [PAUSE_MS, END] = stdout.isTTY ? [100, '\r'] : [5000, '\n'];

/** Tells how far a long work is; a quick one says nothing. */
export class Progress {
  #done = 0;
  #nextAt = performance.now() + QUICK_MS;

  constructor(private readonly what: string, private readonly all: number) {}

  step() {
    this.#done++;
    if (performance.now() < this.#nextAt) return;
    this.#nextAt = performance.now() + PAUSE_MS;
    stdout.write(`${this.what}: ${this.#done} of ${this.all}${END}`);
  }
}
