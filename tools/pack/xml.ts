/*
 * Turns markup into a tree of elements and writes such a tree back. `parseXml` cuts the text into
 * tokens and keeps a stack of open elements, the last of which receives the next child. A fault in
 * the structure ends the reading with undefined, while a doubled attribute is reported and reading
 * goes on.
 */
import { escapeMarkup, readEntities } from '../../src/engine/text/markup.ts';
import type { Faults, Place } from './faults.ts';

export interface XmlElement {
  name: string;
  attributes: Map<string, string>;
  children: XmlElement[];
  place: Place;
}

const COMMENT = /<!--[\s\S]*?-->|<\?[\s\S]*?\?>/.source;
const END = /<\/\s*([\w.:-]+)\s*>/.source;
const START = /<([\w.:-]+)((?:\s+[\w.:-]+\s*=\s*(?:"[^"]*"|'[^']*'))*)\s*(\/?)>/.source;
/**
 * The order matters: a lone `<` comes last and catches any tag that the others can't read, such as
 * `<a b=1>`, so that it is reported instead of skipped.
 */
const TOKEN = new RegExp([COMMENT, END, START, '[^<]+', '<'].join('|'), 'g');
const ATTRIBUTE = /([\w.:-]+)\s*=\s*(?:"([^"]*)"|'([^']*)')/g;

/** Reads the part of XML that skins use: elements and attributes, no text between tags. */
export function parseXml(text: string, file: string, faults: Faults): XmlElement | undefined {
  const open: XmlElement[] = [];
  let root: XmlElement | undefined;
  let line = 1;
  for (const match of text.matchAll(TOKEN)) {
    const [token, closed, opened, attributes = '', empty] = match;
    const place = { file, line };
    // Moves on after `place` is taken, so a tag of several lines is reported where it begins.
    line += token.split('\n').length - 1;
    const parent = open.at(-1);
    if (opened) {
      const element = { name: opened, attributes: readAttributes(attributes, place, faults), children: [], place };
      if (parent) parent.children.push(element);
      else if (root) return void faults.add(place, 'a second outermost element');
      else root = element;
      if (!empty) open.push(element);
    } else if (closed) {
      if (parent?.name !== closed) return void faults.add(place, `</${closed}> closes nothing`);
      open.pop();
    } else if (!token.startsWith('<!--') && !token.startsWith('<?') && token.trim()) {
      const rest = text.slice(match.index).trim();
      return void faults.add(place, `can't be read: ${rest.split('\n', 1)[0].slice(0, 60)}`);
    }
  }
  const left = open.at(-1);
  // Names the innermost element still open, at its start tag.
  if (left) return void faults.add(left.place, `<${left.name}> is never closed`);
  if (!root) faults.add({ file, line: 1 }, 'no element');
  return root;
}

function readAttributes(text: string, place: Place, faults: Faults) {
  const attributes = new Map<string, string>();
  for (const [, name, double, single] of text.matchAll(ATTRIBUTE)) {
    if (attributes.has(name)) faults.add(place, `attribute "${name}" comes twice`);
    // The last value wins. `??` keeps an empty value in double quotes, which `||` would drop.
    attributes.set(name, readEntities(double ?? single));
  }
  return attributes;
}

/** The same element without comments, blanks and line breaks between tags. */
export function writeXml({ name, attributes, children }: XmlElement): string {
  const start = [name, ...[...attributes].map(([key, value]) => `${key}="${escapeMarkup(value)}"`)].join(' ');
  return children.length ? `<${start}>${children.map(writeXml).join('')}</${name}>` : `<${start}/>`;
}
