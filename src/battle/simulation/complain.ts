import { onReset } from '../../engine/reset.ts';

const told = new Set<string>();

/** Reports a row of the tables that is missing or broken: once, however often the battle meets it. */
export function complain(text: string, id: unknown, error?: unknown) {
  const key = `${text}${id}`;
  if (told.has(key)) return;
  told.add(key);
  if (error === undefined) console.error(text, id);
  else console.error(text, id, error);
}

onReset(() => told.clear());
