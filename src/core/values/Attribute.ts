/*
 * Turns fight attributes, given as id and value pairs or as the text of a table cell, into name
 * and value texts for display. A cell is first split into pairs; each pair is then looked up in
 * the `fight_attribute` table, whose row supplies the name and decides between a percentage and a
 * short number. The static methods keep no state, while an instance gathers descriptions in `text`
 * over chained `attribute` calls, for `combineAttr` to turn into styled runs.
 */
import type { TextRun, TextStyle } from '../../engine/text/markup.ts';
import { GameUtils } from '../GameUtils.ts';
import type { KeyValue } from '../tables/keyValues.ts';
import { StringUtils } from './StringUtils.ts';
import { TableReader } from '../tables/TableReader.ts';
import { TextColor } from './TextColor.ts';

/** An attribute's name and its value as text. */
type Description = [name: string, value: string];
type Attributes = readonly KeyValue[] | string;

/** A share of something: shown in percent. */
const RATIO = 2;

const { accMult, accPlus } = GameUtils;

/** Fight attributes as texts. */
export class Attribute {
  /** For the names of attributes. */
  static readonly STYLE_ATTR: TextStyle = { textColor: TextColor.GRAY };

  constructor(readonly text: Description[] = []) {}

  /** The descriptions of a list or of a cell. */
  static attribute(attributes: Attributes | undefined, factor = 1): Description[] {
    if (!attributes) return [];
    // The cell is split without the factor, because `getAttrDesc2` applies it to each value;
    // passing it here too would count it twice.
    const list = typeof attributes === 'string' ? Attribute.transformAttr(attributes) : attributes;
    return list.map((attribute) => Attribute.getAttrDesc2(attribute, factor));
  }

  static getAttrDesc([k, v]: readonly [id: number, value: number], factor = 1) {
    return Attribute.getAttrDesc2({ k, v }, factor);
  }

  static getAttrDesc2({ k, v }: KeyValue, factor = 1): Description {
    const row = TableReader.row('fight_attribute', Number(k));
    if (!row) throw new Error(`The Attrib ${k} is not exist!`);
    const value = accMult(v, factor);
    // A ratio keeps one decimal of its percentage: 0.1234 becomes 123.4, rounds to 123 and shows
    // as 12.3%.
    if (row.type === RATIO) return [row.name, `${Math.round(accMult(value, 1000)) / 10}%`];
    return [row.name, StringUtils.getScoreStr(Math.round(value))];
  }

  /** The attributes of a cell. */
  static transformAttr(text: string, factor = 1): KeyValue[] {
    return StringUtils.splitMuilt(text, ';', ':').map(([k, v]) => ({ k: Number(k), v: accMult(v, factor) }));
  }

  /** The sums of several lists. */
  static mixinAttr(factor = 1, ...lists: (readonly KeyValue[])[]): KeyValue[] {
    const sums = new Map<number, number>();
    for (const { k, v } of lists.flat()) sums.set(k, accPlus(sums.get(k) ?? 0, v));
    // The factor applies once to each finished sum, and ids come out in the order in which they
    // first appeared.
    return [...sums].map(([k, v]) => ({ k, v: v * factor }));
  }

  /** Names and values in their styles: "name+value", or with another sign "name:value". */
  static combineAttr(
    descriptions: readonly Description[], nameStyle: TextStyle, valueStyle: TextStyle, separator = '', sign = '+',
  ): TextRun[] {
    const [suffix, prefix] = sign === '+' ? ['', '+'] : [sign, ''];
    return descriptions.flatMap(([name, value], index) => [
      { text: name + suffix, style: nameStyle },
      { text: prefix + value + (index < descriptions.length - 1 ? separator : ''), style: valueStyle },
    ]);
  }

  attribute(attributes: Attributes | undefined, factor = 1): this {
    // Appends to the very array given to the constructor, so a caller who still holds it sees it
    // grow.
    this.text.push(...Attribute.attribute(attributes, factor));
    return this;
  }

  combineAttr(nameStyle: TextStyle, valueStyle: TextStyle, separator = '', sign = '+') {
    return Attribute.combineAttr(this.text, nameStyle, valueStyle, separator, sign);
  }
}
