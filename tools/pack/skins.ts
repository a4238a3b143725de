import { basename } from 'node:path';
import type { SkinClass } from './classes.ts';
import type { Faults, Place } from './faults.ts';
import type { NamedKey } from './files.ts';
import { parseXml, writeXml, type XmlElement } from './xml.ts';
import { textOf } from './files.ts';

export interface Skin {
  name: string;
  root: XmlElement;
  markup: string;
}

const ROOT_ATTRIBUTES = new Set(['name', 'states', 'width', 'height']);
/** A fixed text of the game, by its id. */
const TEXT = /^@(\d+)$/;
const KEY = /^\w+_(png|jpg|fnt)$/;

export function readSkins(files: string[], faults: Faults, texts: Record<string, (string | number)[]> = {}): Map<string, Skin> {
  const skins = new Map<string, Skin>();
  for (const file of files) {
    const root = parseXml(textOf(file), file, faults);
    if (!root) continue;
    fillIn(root, texts, faults);
    const name = root.attributes.get('name') ?? `skins.${basename(file, '.xml')}`;
    const other = skins.get(name);
    if (other) faults.add(root.place, `the skin ${name} is there twice: ${other.root.place.file}`);
    else skins.set(name, { name, root, markup: writeXml(root) });
  }
  return skins;
}

function fillIn({ attributes, children, place }: XmlElement, texts: Record<string, (string | number)[]>, faults: Faults) {
  for (const [name, value] of attributes) {
    const id = TEXT.exec(value)?.[1];
    if (!id) continue;
    if (texts[id]) attributes.set(name, String(texts[id][1]));
    else faults.add(place, `there is no text ${id}`);
  }
  for (const child of children) fillIn(child, texts, faults);
}

/** Checks tags, attributes, states, ids and names of skins. Gives the pictures and fonts that the skins name. */
export function checkSkins(skins: Map<string, Skin>, classes: Map<string, SkinClass>, faults: Faults): NamedKey[] {
  const keys: NamedKey[] = [];
  for (const { root } of skins.values()) {
    const states = (root.attributes.get('states') ?? '').split(',').map((state) => state.trim());
    const ids = new Set<string>();
    if (root.name !== 'Skin') faults.add(root.place, `the outermost element is <${root.name}>, not <Skin>`);
    for (const name of root.attributes.keys()) {
      if (!ROOT_ATTRIBUTES.has(name)) faults.add(root.place, `<Skin> has no attribute "${name}"`);
    }
    const check = (element: XmlElement) => {
      checkElement(element);
      if (element.name !== 'animation') element.children.forEach(check);
    };
    const checkElement = ({ name: tag, attributes, place }: XmlElement) => {
      const type = classes.get(tag);
      if (!type && tag !== 'animation') return faults.add(place, `unknown component <${tag}>`);
      // its view finds it among its parts, to give it a title and its way out
      if (type?.bases.includes('PopFrame') && !attributes.has('id')) faults.add(place, `<${tag}> needs an id`);
      for (const [name, value] of attributes) {
        const [property, state] = name.split('.', 2) as [string, string?];
        if (property === 'id') checkId(value, place);
        else if (type?.properties && !type.properties.has(property)) {
          faults.add(place, `<${tag}> has no attribute "${property}"`);
        }
        const words = type?.properties?.get(property);
        if (words && !value.startsWith('{') && !words.includes(value)) {
          faults.add(place, `<${tag}> has no ${property} "${value}", but ${words.filter(Boolean).join(', ')}`);
        }
        if (state && !states.includes(state)) faults.add(place, `unknown state "${state}": the skin has no such one`);
        if (property === 'skinName' && !value.startsWith('{') && !skins.has(value)) {
          faults.add(place, `unknown skin "${value}"`);
        }
        const isSource = property === 'source' && value && !value.startsWith('{');
        if (isSource || KEY.test(value)) keys.push({ key: value.split('#', 1)[0], place });
      }
    };
    const checkId = (id: string, place: Place) => {
      if (!/^[A-Za-z_]\w*$/.test(id)) faults.add(place, `"${id}" can't be a field's name`);
      if (ids.has(id)) faults.add(place, `id "${id}" comes twice`);
      ids.add(id);
    };
    root.children.forEach(check);
  }
  return keys;
}

/** The declaration file with an interface for each skin: its parts with their classes. */
export function writeSkinTypes(skins: Map<string, Skin>, classes: Map<string, SkinClass>) {
  const lines = ['// Made from resource/skins by the resource pack.', 'declare namespace Skins {'];
  for (const { name, root } of [...skins.values()].sort((a, b) => (a.name < b.name ? -1 : 1))) {
    lines.push(`  interface ${name.split('.').at(-1)} {`);
    const list = (element: XmlElement) => {
      const id = element.attributes.get('id');
      const type = classes.get(element.name);
      if (id && type) lines.push(`    ${id}: import('../${type.file}').${type.name};`);
      else if (id) lines.push(`    ${id}: { play(): void; stop(): void };`);
      element.children.forEach(list);
    };
    root.children.forEach(list);
    lines.push('  }');
  }
  lines.push('}', '/** The parts of each skin, by its name. */', 'interface SkinParts {');
  for (const name of skins.keys()) lines.push(`  '${name}': Skins.${name.split('.').at(-1)};`);
  return [...lines, '}', ''].join('\n');
}
