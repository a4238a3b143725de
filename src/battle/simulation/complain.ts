import { onReset } from '../../engine/reset.ts';

const told = new Set<string>();

/** Whether something is told for the first time: the battle meets a faulty row again in every wave. */
export function isNews(text: string, id: unknown) {
  const key = `${text}${id}`;
  if (told.has(key)) return false;
  told.add(key);
  return true;
}

/** Reports a row of the tables that is missing or broken: once, however often the battle meets it. */
export function complain(text: string, id: unknown, error?: unknown) {
  if (!isNews(text, id)) return;
  if (error === undefined) console.error(text, id);
  else console.error(text, id, error);
}

onReset(() => told.clear());
