import { readFileSync } from 'node:fs';

interface IconSet {
  width: number;
  height: number;
  icons: Record<string, { body: string }>;
}

let set: IconSet | undefined;
function icons() {
  return (set ??= JSON.parse(readFileSync('node_modules/@iconify-json/game-icons/icons.json', 'utf8')) as IconSet);
}

export function hasIcon(name: string) {
  return name in icons().icons;
}

export function iconNames(part: string) {
  return Object.keys(icons().icons).filter((name) => name.includes(part));
}

/** The outline of an icon on a field of 512 × 512. */
export function iconPath(name: string): string {
  const body = icons().icons[name]?.body ?? '';
  return [...body.matchAll(/ d="([^"]+)"/g)].map(([, path]) => path).join('');
}
