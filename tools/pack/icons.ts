import { readFileSync } from 'node:fs';

interface IconSet {
  icons: Record<string, { body: string }>;
}

const sets = new Map<string, IconSet>();
function setOf(name: string) {
  let set = sets.get(name);
  if (!set) {
    set = JSON.parse(readFileSync(`node_modules/@iconify-json/${name}/icons.json`, 'utf8')) as IconSet;
    sets.set(name, set);
  }
  return set;
}

const COLOURED = 'noto:';

export function hasIcon(name: string) {
  return name.startsWith(COLOURED) ? pictureBody(name) !== undefined : name in setOf('game-icons').icons;
}

export function iconNames(part: string) {
  const prefix = part.startsWith(COLOURED) ? COLOURED : '';
  const names = Object.keys(setOf(prefix ? 'noto' : 'game-icons').icons);
  return names.filter((name) => name.includes(part.slice(prefix.length))).map((name) => prefix + name);
}

/** The outline of an icon on a field of 512 × 512. */
export function iconPath(name: string): string {
  const body = setOf('game-icons').icons[name]?.body ?? '';
  return [...body.matchAll(/ d="([^"]+)"/g)].map(([, path]) => path).join('');
}

/** The drawing of a coloured picture, "noto:key", on a field of 128 × 128; nothing for a plain icon. */
export function pictureBody(name: string): string | undefined {
  return name.startsWith(COLOURED) ? setOf('noto').icons[name.slice(COLOURED.length)]?.body : undefined;
}
