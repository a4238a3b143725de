import { readFileSync } from 'node:fs';
import { relative } from 'node:path';
import { build, type BuildOptions } from 'vite';

/** An error of a failed build. What esbuild finds in a file lies within that of the plugin that has asked it. */
interface Fault {
  message: string;
  id?: string;
  errors?: { text: string; location: { line: number } | null }[];
}

/** Builds the client. A fault of its sources is an error whose message tells file and line; `run.mjs` shows nothing else of it. */
export async function buildClient(options: BuildOptions) {
  try {
    const built = await build({ logLevel: 'silent', build: options });
    return built as Extract<typeof built, { output: unknown }>;
  } catch (error) {
    const { errors } = error as { errors?: Fault[] };
    if (!errors) throw error;
    throw Object.assign(new Error(errors.flatMap(linesOf).join('\n')), { code: 'ERR_SOURCES' });
  }
}

function linesOf({ message, id, errors }: Fault): string[] {
  if (!id) return [message];
  const at = (line: number | undefined, what: string) => `${relative('.', id)}:${line ?? 1}: ${what}`;
  if (errors?.length) return errors.map(({ text, location }) => at(location?.line, text));
  // the first line says what, the others draw it
  const [what] = message.replace(/^\[\w+\] /, '').split('\n');
  return [at(lineNaming(id, /["'](.+?)["']/.exec(what)?.[1] ?? ''), what)];
}

/** The bundler counts lines without types and comments: what it names is looked up in the file itself. */
const lineNaming = (file: string, name: string) => readFileSync(file, 'utf8').split('\n').findIndex((line) => line.includes(name)) + 1;
