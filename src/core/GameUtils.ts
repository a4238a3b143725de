import { Decimal } from '../engine/resources/codecs.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { host } from '../engine/host.ts';
import { random } from '../engine/loop.ts';
import type { Point } from '../engine/display/space.ts';
import { CombineCommonItemDrawCall } from './itemRows.ts';
import { keyValues } from './tables/keyValues.ts';
import { layerViews } from './layerViews.ts';
import { DESIGN_HEIGHT, DESIGN_WIDTH, screenBorders } from './screenBorders.ts';
import { addClickEffect } from './sound/soundUnlock.ts';
import { closeView, openView } from './views.ts';

type Fields = Record<string, any>;

const isObject = (value: unknown) => typeof value === 'object' && value !== null;
const GUID = 'xxx-xxxx-4xxx-yxxx-xxxx';

/** What every feature uses, in one place. */
export const GameUtils = {
  ...keyValues,
  ...layerViews,
  ...screenBorders,
  CombineCommonItemDrawCall,
  addClickEffect,

  stageWidth: DESIGN_WIDTH,
  stageHeight: DESIGN_HEIGHT,

  // exact on the decimal digits: 0.1 and 0.2 make 0.3
  accMult: (a: number, b: number) => new Decimal(a).times(b).toNumber(),
  accPlus: (a: number, b: number) => new Decimal(a).plus(b).toNumber(),

  /** Cuts to three decimals. */
  clearDecimal: (value: number) => Math.floor(GameUtils.accMult(value, 1000)) / 1000,

  rangeNum: (value: number, max: number, min = 0) => Math.min(Math.max(value, Math.min(min, max)), max),

  /** "Object" for a plain object, "Array", "Date", ... */
  isClass: (value: unknown) => Object.prototype.toString.call(value).slice(8, -1),

  isNull: (value: unknown) => value === undefined || value === null,

  /** A deep copy. */
  copyTab<T>(value: T): T {
    if (GameUtils.isNull(value)) return null as T;
    if (value instanceof Date) return new Date(value) as T;
    if (Array.isArray(value)) return value.map((element) => GameUtils.copyTab(element)) as T;
    if (GameUtils.isClass(value) !== 'Object') return value;
    const fields = Object.entries(value as Fields).map(([name, field]) => [name, GameUtils.copyTab(field)]);
    return Object.fromEntries(fields) as T;
  },

  /** Copies the source into the target, level by level. */
  ObjectSet<T extends object>(target: T, source: object, isDeep = true): T {
    const fields = target as Fields;
    for (const [name, value] of Object.entries(source)) {
      if (typeof value !== 'object' || (!isDeep && !isObject(fields[name]))) {
        fields[name] = value;
        continue;
      }
      if (!isObject(fields[name])) fields[name] = Array.isArray(value) ? [] : {};
      // a null leaves an object as it is
      GameUtils.ObjectSet(fields[name], value ?? {}, isDeep);
    }
    return target;
  },

  /** A point beside an object, in another object's own space. */
  localToLocal(point: Point | undefined, from: DisplayObject | undefined, to: DisplayObject | undefined) {
    if (!point || !from || !to) return undefined;
    const { x, y } = GameUtils.glocalToGlobal(point, from)!;
    return to.fromStage(x, y);
  },

  /** A point beside an object, on the stage. */
  glocalToGlobal(point: Point | undefined, object: DisplayObject | undefined): Point | undefined {
    if (!point || !object) return undefined;
    return object.parent ? object.parent.toStage(point.x, point.y) : point;
  },

  /** Shows how the fight score changes. */
  doFlyScore() {
    closeView('AvatarScoreView');
    void openView('AvatarScoreView');
  },

  headTopDistance: () => 0,

  isWeiXin: () => /micromessenger/i.test(host.userAgent),

  guid(): string {
    const digit = (pattern: string) => {
      const value = Math.floor(random() * 16);
      return (pattern === 'x' ? value : (value & 3) | 8).toString(16);
    };
    return GUID.replace(/[xy]/g, digit);
  },
};
