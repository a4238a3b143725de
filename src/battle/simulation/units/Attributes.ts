import { Attrib } from './Attrib.ts';

/** An attribute as the server and the tables write it. */
export interface AttribRecord {
  /** Row of "fight_attribute". */
  k: number;
  /** Its value. */
  v: number;
}

/**
 * The attributes of a fighter, summed by id. A first value is kept as it is, also below 0; a sum
 * stays at 0 or above. So the order in which sources are added counts.
 */
export class Attributes {
  readonly attribMap = new Map<number, Attrib>();

  static from(list: readonly AttribRecord[] = []) {
    const attributes = new Attributes();
    for (const { k, v } of list) attributes.addAttrib(new Attrib(Number(k), Number(v)));
    return attributes;
  }

  getAttribValue(id: number) {
    return this.attribMap.get(id)?.v ?? 0;
  }

  getAttrib(id: number) {
    return this.attribMap.get(id);
  }

  /** Stores the pair itself in place of any other of its id. */
  putAttrib(attrib: Attrib) {
    this.attribMap.set(attrib.k, attrib);
  }

  addAttrib(attrib: Attrib) {
    let stored = this.attribMap.get(attrib.k);
    if (stored) stored.addProp(attrib);
    else this.attribMap.set(attrib.k, (stored = attrib.clone()));
    return stored;
  }

  add(other?: Iterable<Attrib> | Attributes) {
    if (!other) return;
    for (const attrib of other instanceof Attributes ? other.attribMap.values() : other) this.addAttrib(attrib);
  }

  /** Adds what buffs give and take, until nothing is left. */
  change(pairs: Iterable<Attrib> = []) {
    for (const { k, v } of pairs) {
      this.putAttrib(new Attrib(k, Math.max(Attrib.leastOf(k), this.getAttribValue(k) + v)));
    }
  }

  removeAttrib(id: number) {
    this.attribMap.delete(id);
  }

  clear() {
    this.attribMap.clear();
  }

  isEmpty() {
    return this.attribMap.size === 0;
  }

  clone() {
    const copy = new Attributes();
    copy.add(this);
    return copy;
  }

  toString() {
    return [...this.attribMap.values()].join(',');
  }
}
