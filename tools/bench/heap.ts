import type { Page } from 'playwright-core';

/** Nodes are runs of numbers in one list; a type is a number of the first list of types. */
interface HeapSnapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
  strings: string[];
}

/** Kinds of nodes that are the browser's own: its objects, and machine code, of which it makes more as long as a page runs. */
const FOREIGN = ['code', 'native'];

/** How much of each class there is on the heap, in MB. */
export async function dataOf(page: Page): Promise<Map<string, number>> {
  const session = await page.context().newCDPSession(page);
  const chunks: string[] = [];
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  await session.detach();
  const { snapshot: { meta }, nodes, strings } = JSON.parse(chunks.join('')) as HeapSnapshot;
  const [types] = meta.node_types;
  const [type, name, size] = ['type', 'name', 'self_size'].map((field) => meta.node_fields.indexOf(field));
  const sizes = new Map<string, number>();
  for (let i = 0; i < nodes.length; i += meta.node_fields.length) {
    const kind = types[nodes[i + type]];
    if (FOREIGN.includes(kind)) continue;
    const called = kind === 'object' ? strings[nodes[i + name]] : kind;
    sizes.set(called, (sizes.get(called) ?? 0) + nodes[i + size] / 2 ** 20);
  }
  return sizes;
}

export const sumOf = (sizes: ReadonlyMap<string, number>): number => [...sizes.values()].reduce((sum, size) => sum + size, 0);
