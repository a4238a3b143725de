import type { Component } from '../components/Component.ts';
import type { Length } from '../display/DisplayObject.ts';
import { FieldWatch } from './bindings.ts';
import { Container } from '../display/Container.ts';
import { DisplayObject } from '../display/DisplayObject.ts';
import { Layout } from '../layout/Layout.ts';
import { SkinAnimation } from './SkinAnimation.ts';
import { skinClass } from './theme.ts';
import type { XmlElement } from './xml.ts';

type Fields = Record<string, unknown>;

/** An attribute that changes with the component's state, or with one of its fields. */
interface LiveAttribute {
  part: Fields;
  name: string;
  /** The value while nothing else is said. */
  initial: unknown;
  /** By state; "" holds in all others. A text such as "{field}" stands for the field's value. */
  values: Map<string, string>;
}

const FIELD = /^\{\s*([\w$]+)\s*\}$/;
/** They read as numbers, also while they are not set. */
const AUTOMATIC = new Set(['width', 'height']);

/** The parts that one skin made for one component, and what keeps them up to date. */
export class Skin {
  readonly width: Length;
  readonly height: Length;
  /** The outermost parts, in the order in which they lie. */
  readonly objects: DisplayObject[] = [];
  readonly parts = new Map<string, unknown>();
  readonly #live: LiveAttribute[] = [];
  readonly #watches: FieldWatch[] = [];
  #state: string;

  constructor(private readonly component: Component, { attributes, children }: XmlElement) {
    const { width, height } = Object.fromEntries(attributes);
    this.width = lengthFrom(width);
    this.height = lengthFrom(height);
    this.#state = component.skinState;
    for (const child of children) {
      const part = this.#build(child);
      if (part instanceof DisplayObject) this.objects.push(part);
    }
    this.#watchFields();
  }

  set state(value: string) {
    if (this.#state === value) return;
    this.#state = value;
    for (const attribute of this.#live) if (attribute.values.size > 1 || !attribute.values.has('')) this.#apply(attribute);
  }

  /** Whether it looks different in that state. */
  shows(state: string) {
    return this.#live.some(({ values }) => values.has(state));
  }

  /** The component has left the stage, perhaps for good. */
  rest() {
    for (const watch of this.#watches) watch.rest();
  }

  /** The component is complete, or back: what its fields have become since counts now. */
  renew() {
    for (const watch of this.#watches) watch.renew();
  }

  /** The parts stay as they are from here on. */
  stop() {
    for (const watch of this.#watches) watch.stop();
    for (const part of this.parts.values()) if (part instanceof SkinAnimation) part.stop();
  }

  #build(element: XmlElement): object | undefined {
    const { name: tag, attributes, children } = element;
    const id = attributes.find(([name]) => name === 'id')?.[1];
    if (tag === 'animation') {
      const animation = new SkinAnimation(element, (part) => this.parts.get(part));
      if (id) this.parts.set(id, animation);
      return animation;
    }
    const type = skinClass(tag);
    if (!type) {
      console.error(`A skin names an unknown component <${tag}>`);
      return undefined;
    }
    const part = new type() as Fields;
    if (id) this.parts.set(id, part);
    this.#setAttributes(part, element);
    for (const child of children) {
      const inner = this.#build(child);
      if (inner instanceof Layout) part.layout = inner;
      else if (!(inner instanceof DisplayObject)) continue;
      else if ('viewport' in part) part.viewport = inner;
      else if (part instanceof Container) part.addChild(inner);
      else console.error(`<${tag}> can't hold <${child.name}>`);
    }
    return part;
  }

  #setAttributes(part: Fields, { name: tag, attributes }: XmlElement) {
    const live = new Map<string, LiveAttribute>();
    for (const [key, value] of attributes) {
      const [name, state = ''] = key.split('.') as [string, string?];
      if (name === 'id') continue;
      if (!(name in part)) {
        // perhaps a field that has no value yet
        console.error(`<${tag}> has no attribute "${name}"`);
      }
      const changes = state !== '' || FIELD.test(value) || live.has(name);
      if (!changes && !attributes.some(([other]) => other.startsWith(`${name}.`))) {
        part[name] = valueOf(value, part[name]);
        continue;
      }
      const attribute = live.get(name)
        ?? { part, name, initial: AUTOMATIC.has(name) ? undefined : part[name], values: new Map() };
      attribute.values.set(state, value);
      live.set(name, attribute);
    }
    for (const attribute of live.values()) {
      this.#live.push(attribute);
      this.#apply(attribute);
    }
  }

  /** Gives the part what holds in the present state. */
  #apply({ part, name, initial, values }: LiveAttribute) {
    const text = values.get(this.#state) ?? values.get('');
    const field = text === undefined ? undefined : FIELD.exec(text)?.[1];
    if (text === undefined) part[name] = initial;
    else part[name] = (field === undefined ? valueOf(text, part[name]) : this.#read(field)) ?? initial;
  }

  #read(field: string): unknown {
    try {
      return (this.component as unknown as Fields)[field];
    } catch {
      // an observable field does not exist before its class's own constructor has run
      return undefined;
    }
  }

  #watchFields() {
    const followers = new Map<string, LiveAttribute[]>();
    for (const attribute of this.#live) {
      for (const value of attribute.values.values()) {
        const field = FIELD.exec(value)?.[1];
        if (field) followers.set(field, [...(followers.get(field) ?? []), attribute]);
      }
    }
    for (const [field, attributes] of followers) {
      this.#watches.push(new FieldWatch(this.component, field, () => attributes.forEach((a) => this.#apply(a))));
    }
  }
}

/** Pixels, or a share of the container such as "100%". */
function lengthFrom(text: string | undefined): Length {
  return text === undefined || text.endsWith('%') ? text as Length : Number(text);
}

/** The text of an attribute as the property wants it, going by the value that it has. */
function valueOf(text: string, present: unknown): unknown {
  if (typeof present === 'string') return text;
  if (text === 'true' || text === 'false') return text === 'true';
  const number = Number(text.replace(/^#/, '0x'));
  // a property without a value may want a text: "007" is one
  const isNumber = typeof present === 'number' ? text.trim() !== '' && !Number.isNaN(number) : String(number) === text;
  return isNumber ? number : text;
}
