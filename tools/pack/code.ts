import { gzipSync } from 'node:zlib';
import { relative } from 'node:path';
import { buildClient } from '../client.ts';

/** A file of the built client. */
interface Chunk {
  size: number;
  sources: string[];
  imports: string[];
}

/** The client's code as players get it, in files. */
export class Code {
  readonly #chunks: ReadonlyMap<string, Chunk>;
  readonly #home = new Map<string, string>();

  private constructor(chunks: Map<string, Chunk>) {
    this.#chunks = chunks;
    for (const [name, { sources }] of chunks) for (const source of sources) this.#home.set(source, name);
  }

  static async build(): Promise<Code> {
    const { output } = await buildClient({ write: false, reportCompressedSize: false, chunkImportMap: false });
    return new Code(new Map(output.flatMap((file) => (file.type === 'chunk' ? [[file.fileName, {
      size: gzipSync(file.code).length,
      sources: Object.keys(file.modules).map((source) => relative('.', source)),
      imports: file.imports,
    }]] : []))));
  }

  /** The files that must be there before a source can run. */
  neededBy(source: string): Set<string> {
    const needed = new Set<string>();
    const add = (chunk: string | undefined) => {
      if (chunk === undefined || needed.has(chunk)) return;
      needed.add(chunk);
      this.#chunks.get(chunk)?.imports.forEach(add);
    };
    add(this.#home.get(source));
    return needed;
  }

  sizeOf(chunk: string): number {
    return this.#chunks.get(chunk)!.size;
  }
}
