import type { Faults } from './faults.ts';
import type { Output } from './Output.ts';

/** Groups by configuration file; "dl_*" stands for all keys that fit. */
export type Groups = Record<string, Record<string, string[]>>;

const START = 'start/';
/** In bytes: a request costs a phone more than as much text. */
const SMALL = 8000;
const JSON_TYPES = ['sheet', 'font', 'json'];

/**
 * The configurations that tell the client where each key lies. The one of the login knows only the
 * files under "start/", so that the first download stays small. What small files say that a group loads stands in it.
 */
export function addConfigurations(output: Output, groups: Groups, file: string, faults: Faults) {
  const all = [...output.resources].sort(([a], [b]) => (a < b ? -1 : 1));
  for (const [name, members] of Object.entries(groups)) {
    const resources = all.filter(([, { url }]) => name !== 'start.res.json' || url.startsWith(START));
    const keys = resources.map(([key]) => key);
    const filled = Object.entries(members).map(([group, patterns]): [string, string[]] => {
      const chosen = patterns.flatMap((pattern) => {
        const fits = new RegExp(`^${pattern.replaceAll('*', '.*')}$`);
        const found = keys.filter((key) => fits.test(key));
        if (!found.length) faults.add({ file, line: 1 }, `group "${group}" of ${name}: there is no ${pattern}`);
        return found;
      });
      return [group, [...new Set(chosen)]];
    });
    const loaded = new Set(filled.flatMap(([, chosen]) => chosen));
    const entries = resources.map(([key, resource]) => {
      const text = loaded.has(key) && JSON_TYPES.includes(resource.type) ? output.textOf(resource.url) : '';
      return [key, text && text.length < SMALL ? { ...resource, content: JSON.parse(text) } : resource];
    });
    const configuration = { webp: true, groups: Object.fromEntries(filled), resources: Object.fromEntries(entries) };
    output.addFile(name, JSON.stringify(configuration));
  }
}
