/** Where something stands in a source file, for messages. */
export interface Place {
  file: string;
  line: number;
}

/** Faults of the sources. All are gathered, so that one run names them all. */
export class Faults {
  readonly lines: string[] = [];

  add({ file, line }: Place, text: string) {
    this.lines.push(`${file}:${line}: ${text}`);
  }
}
