import { readEntities } from '../text/markup.ts';

/** The part of XML that skins use: elements and attributes, no text between tags. */
export interface XmlElement {
  name: string;
  attributes: [name: string, value: string][];
  children: XmlElement[];
}

const TOKEN = /<!--[\s\S]*?-->|<\/([\w.:-]+)\s*>|<([\w.:-]+)((?:[^>"']|"[^"]*"|'[^']*')*?)(\/?)>|\S/g;
const ATTRIBUTE = /([\w.:-]+)\s*=\s*(?:"([^"]*)"|'([^']*)')/g;

/** Throws when the text is no single well-formed element. */
export function parseXml(text: string): XmlElement {
  const outside: XmlElement = { name: '', attributes: [], children: [] };
  const open = [outside];
  for (const [token, closed, opened, attributes = '', empty] of text.matchAll(TOKEN)) {
    const parent = open.at(-1)!;
    if (opened) {
      const element = { name: opened, attributes: readAttributes(attributes), children: [] };
      parent.children.push(element);
      if (!empty) open.push(element);
    } else if (closed) {
      if (parent.name !== closed) throw new Error(`</${closed}> closes nothing`);
      open.pop();
    } else if (!token.startsWith('<!--')) throw new Error(`"${token}" has no place between tags`);
  }
  if (open.length > 1) throw new Error(`<${open.at(-1)!.name}> is never closed`);
  const [root, second] = outside.children;
  if (!root || second) throw new Error('There has to be one outermost element');
  return root;
}

function readAttributes(text: string): XmlElement['attributes'] {
  return Array.from(text.matchAll(ATTRIBUTE), ([, name, double, single]) => [
    name,
    readEntities(double ?? single ?? ''),
  ]);
}
