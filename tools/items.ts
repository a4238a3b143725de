import { itemFlow } from '../standin/itemFlow.ts';
import { table } from '../standin/tables.ts';

// Tells of items where they come from and what takes them: npm run items -- 1332 徽章; without a word, of all that lack either.

const words = process.argv.slice(2);
for (const [id, { from, to }] of itemFlow()) {
  const name = String(table('item_base')[id].name);
  const isMeant = words.length ? words.some((word) => word === String(id) || name.includes(word)) : !from.size || !to.size;
  if (isMeant) console.log(`${id} ${name}\n  from ${[...from].join(', ') || 'nowhere'}\n  to ${[...to].join(', ') || 'nothing'}`);
}
process.exit(0);
