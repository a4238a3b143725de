/** Where something stands in a source file, for messages. */
export interface Place {
  file: string;
  line: number;
}

export function written({ file, line }: Place) {
  return `${file}:${line}`;
}

/** Faults of the sources. All are gathered, so that one run names them all. */
export class Faults {
  readonly lines: string[] = [];

  add(place: Place, text: string) {
    this.lines.push(`${written(place)}: ${text}`);
  }
}
