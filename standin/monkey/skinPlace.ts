import { Component } from '../../src/engine/components/Component.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { Label } from '../../src/engine/text/Label.ts';
import { nameOf } from '../../src/engine/testing.ts';
import { Faults, written } from '../../tools/pack/faults.ts';
import { listFiles, perFile, textOf } from '../../tools/pack/files.ts';
import { readSkins } from '../../tools/pack/skins.ts';
import type { XmlElement } from '../../tools/pack/xml.ts';
import { table } from '../tables.ts';

// Where a skin's author finds what shows on the screen, and may say why it is as it is.

const texts = Object.fromEntries(Object.values(table('i18n_local')).map((row) => [row.id, Object.values(row)]));
const skins = readSkins(listFiles('resource/skins', '.xml'), new Faults(), texts as never);

function* elements(element: XmlElement): Generator<XmlElement> {
  yield element;
  for (const child of element.children) yield* elements(child);
}

const skinOf = (object: DisplayObject) => (object instanceof Component ? skins.get(object.skinName ?? '') : undefined);

/** The element of a skin that made the object, or the nearest one around it. */
function elementOf(object: DisplayObject): XmlElement | undefined {
  const { parent } = object;
  // a skin's parts may lie in other components, which have skins too
  for (let wearer = parent; wearer; wearer = wearer.parent) {
    const id = Object.entries(wearer).find(([, part]) => part === object)?.[0];
    const isIt = ({ attributes }: XmlElement) =>
      (id ? attributes.get('id') === id : object instanceof Label && attributes.get('text') === object.text);
    const skin = skinOf(wearer);
    const found = skin && [...elements(skin.root)].find(isIt);
    if (found) return found;
  }
  return parent && (skinOf(parent)?.root ?? elementOf(parent));
}

export const placeOf = (object: DisplayObject) => {
  const element = elementOf(object);
  return `${element ? written(element.place) : 'code'} ${nameOf(object)}`;
};

const linesOf = perFile((file) => textOf(file).split('\n'));

/** A skin says `<!-- meant: a stamp lies across the price -->` in the line above what is to be left alone, with all inside it. */
export function isMeant(object: DisplayObject): boolean {
  const place = elementOf(object)?.place;
  if (place && linesOf(place.file)[place.line - 2]?.includes('<!-- meant: ')) return true;
  return Boolean(object.parent && isMeant(object.parent));
}
