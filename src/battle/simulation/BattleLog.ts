/*
 * Turns numbered text templates into debug lines on the console. `load()` reads the data file and
 * sorts its entries by key into static maps; the print methods look a text up there, fill in or
 * append the values and hand the line to one writer. Nothing waits for the load: a print before it
 * finds no text and still writes its values.
 */
import { host } from './BattleHost.ts';

type Texts = Record<string, string>;

/**
 * Debug lines of the battle, in the designers' language: their texts come from a data file. Callers
 * write only while `FightInit.isLog()`, which nothing in the game switches on.
 */
export class BattleLog {
  static readonly TAG = '[BattleLog]';

  // numbers of the line templates
  static readonly LOG2 = 2;
  static readonly LOG3 = 3;
  static readonly LOG4 = 4;
  static readonly LOG5 = 5;
  static readonly LOG6 = 6;
  static readonly LOG7 = 7;
  static readonly LOG8 = 8;
  static readonly LOG9 = 9;
  static readonly LOG10 = 10;
  static readonly LOG11 = 11;
  static readonly LOG12 = 12;
  static readonly LOG13 = 13;
  static readonly LOG14 = 14;
  static readonly LOG15 = 15;
  static readonly LOG16 = 16;
  static readonly LOG17 = 17;
  static readonly LOG18 = 18;
  /**
   * The value has to match the digits in the data file's key: 21 finds the text of
   * `BattleLogLOG21`.
   */
  static readonly LOG21 = 21;
  static readonly LOG22 = 22;
  static readonly LOG23 = 23;
  static readonly LOG24 = 24;
  static readonly LOG25 = 25;

  static battleLogStr: Texts = {};
  static readonly templates = new Map<number | string, string>();
  static readonly effectTriggerMap = new Map<number, string>();
  static readonly buffMap = new Map<number, string>();
  static readonly effectMap = new Map<number, string>();

  /** Without the file the lines lack their texts, and the battle runs as ever. */
  static async load() {
    const texts = (await host.loadResource('battle_log_str_json')) as Texts | undefined;
    if (!texts) return;
    this.battleLogStr = texts;
    for (const [key, text] of Object.entries(texts)) {
      // A key splits into a name and a trailing number: `buffMap12` puts its text under 12 in
      // `buffMap`. Without digits the number is 0, and a key of another shape leaves `name`
      // undefined and is skipped.
      const [, name, number] = /^(\D+)(\d*)$/.exec(key) ?? [];
      this.mapOf(name)?.set(Number(number), text);
    }
    // `mapOf` does not know this name, so the loop passes it over; it is stored under the name
    // itself.
    this.templates.set('TargetFilterFactory', texts.TargetFilterFactory);
  }

  static println(template: number | string, ...values: unknown[]) {
    const pieces = (this.templates.get(template) ?? '').split('%s');
    let line = pieces[0];
    // Shifting leaves the surplus values for `write` to append: `a %s b` with 1 and 2 gives `a 1 b
    // 2`.
    for (const piece of pieces.slice(1)) line += text(values.shift()) + piece;
    this.write(line, values);
  }

  static printlnBuffEffect(kind: number, ...values: unknown[]) {
    this.write(this.buffMap.get(kind) ?? '', values);
  }

  static printlnEffect(kind: number, ...values: unknown[]) {
    this.write(this.effectMap.get(kind) ?? '', values);
  }

  private static write(line: string, values: unknown[]) {
    console.debug([this.TAG + line, ...values.map(text)].join(' '));
  }

  private static mapOf(name?: string): Map<number | string, string> | undefined {
    switch (name) {
      case 'effectTriggerMap': return this.effectTriggerMap as Map<number | string, string>;
      case 'buffMap': return this.buffMap as Map<number | string, string>;
      case 'effectMap':
      case 'effect': return this.effectMap as Map<number | string, string>;
      case 'BattleLogLOG': return this.templates;
      default: return undefined;
    }
  }
}

function text(value: unknown) {
  return value === undefined ? '' : String(value);
}
