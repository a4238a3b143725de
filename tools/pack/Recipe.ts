import type { Faults, Place } from './faults.ts';
import { hasIcon, PHOTO, pictureBody } from './icons.ts';
import { COLOURS, QUALITIES } from './svg.ts';

const made = new Map<string, { thing: unknown; photos: (string | undefined)[] }>();

/** What a line of a recipe file asks for: a template with its size, icon and options. */
export class Recipe {
  readonly #options = new Map<string, string>();
  readonly #used = new Set<string>();
  readonly #wording: string;

  constructor(
    readonly name: string,
    readonly template: string,
    readonly width: number,
    readonly height: number,
    readonly icon: string,
    options: string,
    readonly place: Place,
    private readonly faults: Faults,
  ) {
    this.#wording = [name, template, width, height, icon, options].join();
    for (const option of options.split(';').filter((part) => part.trim())) {
      const at = option.indexOf('=');
      if (at < 0) this.fault(`option "${option.trim()}" has no value: write name=value; name=value`);
      else this.#options.set(option.slice(0, at).trim(), option.slice(at + 1).trim());
    }
    if (icon && !hasIcon(icon)) this.fault(`there is no icon "${icon}"`);
  }

  /** The same wishes for a part of the picture. */
  resized(width: number, height: number, changes: Record<string, string> = {}) {
    const recipe = new Recipe(this.name, this.template, width, height, this.icon, '', this.place, this.faults);
    for (const [name, value] of [...this.#options, ...Object.entries(changes)]) {
      recipe.#options.set(name, value);
      this.#used.add(name);
    }
    return recipe;
  }

  /** What was made of the same words and photos before serves again, unless it had faults. */
  once<T>(make: () => T): T {
    const photos = this.#wording.match(PHOTO)?.map(pictureBody) ?? [];
    const known = made.get(this.#wording);
    if (known?.photos.every((photo, index) => photo === photos[index])) return known.thing as T;
    const { length } = this.faults.lines;
    const thing = make();
    if (length === this.faults.lines.length) made.set(this.#wording, { thing, photos });
    return thing;
  }

  fault(text: string) {
    this.faults.add(this.place, `${this.name}: ${text}`);
  }

  text(name: string, otherwise = '') {
    this.#used.add(name);
    return this.#options.get(name) ?? otherwise;
  }

  number(name: string, otherwise: number) {
    const value = this.text(name);
    if (value && Number.isNaN(Number(value))) this.fault(`${name}=${value} is no number`);
    return value ? Number(value) : otherwise;
  }

  flag(name: string, otherwise = false) {
    return ['yes', 'true', '1'].includes(this.text(name, otherwise ? 'yes' : 'no'));
  }

  /** "#rrggbb", a colour's name, or "q3" for that of a quality. */
  colour(name: string, otherwise: string) {
    const value = this.text(name, otherwise);
    const known = COLOURS[value] ?? (/^q\d$/.test(value) ? QUALITIES[Math.min(7, Number(value[1])) - 1] : undefined);
    if (known) return known;
    if (!/^#[\da-f]{6}$/i.test(value)) this.fault(`${name}=${value} is no colour`);
    return value;
  }

  /** The colour of `quality=1` to 9; 8 and 9 look like 7. */
  quality() {
    const quality = this.number('quality', 1);
    return QUALITIES[Math.min(7, Math.max(1, quality)) - 1] ?? QUALITIES[0];
  }

  /** To be called after the drawing: options that no template asked for are slips of the pen. */
  checkOptions() {
    for (const name of this.#options.keys()) {
      if (!this.#used.has(name)) this.fault(`the template "${this.template}" has no option "${name}"`);
    }
  }
}
