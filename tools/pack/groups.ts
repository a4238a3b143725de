import type { Faults } from './faults.ts';
import type { Output } from './Output.ts';

/** Groups by configuration file; "dl_*" stands for all keys that fit. */
export type Groups = Record<string, Record<string, string[]>>;

const START = 'start/';

/**
 * The configurations that tell the client where each key lies. The one of the login knows only the
 * files under "start/", so that the first download stays small.
 */
export function addConfigurations(output: Output, groups: Groups, file: string, faults: Faults) {
  const all = [...output.resources].sort(([a], [b]) => (a < b ? -1 : 1));
  for (const [name, members] of Object.entries(groups)) {
    const resources = all.filter(([, { url }]) => name !== 'start.res.json' || url.startsWith(START));
    const keys = resources.map(([key]) => key);
    const filled = Object.entries(members).map(([group, patterns]) => {
      const chosen = patterns.flatMap((pattern) => {
        const fits = new RegExp(`^${pattern.replaceAll('*', '.*')}$`);
        const found = keys.filter((key) => fits.test(key));
        if (!found.length) faults.add({ file, line: 1 }, `group "${group}" of ${name}: there is no ${pattern}`);
        return found;
      });
      return [group, [...new Set(chosen)]];
    });
    const configuration = { webp: true, groups: Object.fromEntries(filled), resources: Object.fromEntries(resources) };
    output.addFile(name, JSON.stringify(configuration));
  }
}
