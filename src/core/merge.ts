import { isObservable, set } from 'mobx';
import { Operation } from '../framework/ModelBase.ts';

type Fields = Record<string, any>;

interface Delta {
  /** What has become of it. */
  o: Operation;
  /** The fields that have changed, or the whole record. */
  v: any;
}

/** Takes over the fields that are there; null is a value. */
export function updateObject(target: object, source: object | null | undefined): void {
  for (const [name, value] of Object.entries(source ?? {})) {
    if (value !== undefined) (target as Fields)[name] = value;
  }
}

/** Takes over what a model has a field for. Null tells nothing, and the rest of the body is for others. */
export function updateModel(model: object, body: object): void {
  for (const [name, value] of Object.entries(body)) {
    const isField = name in model && typeof (model as Fields)[name] !== 'function';
    if (isField && value !== null && value !== undefined) (model as Fields)[name] = value;
  }
}

/** Fills a map from an object by its ids. The entries that it had go, unless `clear` is off. */
export function mapUpdate<K, V>(
  target: Map<K, V>, source: Record<string, V> | null | undefined, clear = true, keepTextKeys = false,
): Map<K, V> {
  if (clear) target.clear();
  for (const [name, value] of Object.entries(source ?? {})) {
    target.set((keepTextKeys ? name : Number(name)) as K, value);
  }
  return target;
}

/** As `updateObject`: new fields of an observable object are observed too. */
export function updateObservableObject(target: object, source: object, addNew = true): void {
  const isObserved = isObservable(target);
  for (const [name, value] of Object.entries(source)) {
    if (value === undefined || (!addNew && !(name in target))) continue;
    if (isObserved) set(target, name, value);
    else (target as Fields)[name] = value;
  }
}

type Match = (row: any) => (element: any) => boolean;

// ids come as numbers and as texts
const sameId: Match = (row) => (element) => element.id == row.id;

/** Changed rows change their elements, which stay the same objects; new rows are appended. */
export function updateArray<T extends object>(target: T[], rows: readonly T[], match: Match = sameId): void {
  for (const row of rows) {
    const element = target.find(match(row));
    if (element) updateObservableObject(element, row, false);
    else target.push(row);
  }
}

export function $findIndex(list: readonly any[], row: any): number {
  return list.findIndex(sameId(row));
}

/** Applies one change that the server sent: to a row of a list, or to an object's fields. */
export function optUpdate(target: any, delta: Delta): void {
  if (Array.isArray(target)) changeList(target, delta);
  else opt(target, delta);
}

export function opt(target: object, { o, v }: Delta): void {
  if (o === Operation.mod) updateObject(target, v);
  else console.warn('不支持的操作');
}

function changeList(list: any[], { o, v }: Delta) {
  if (o === Operation.add) {
    list.push(v);
    return;
  }
  const index = $findIndex(list, v);
  if (index < 0) return;
  if (o === Operation.cover) list[index] = v;
  else if (o === Operation.del) list.splice(index, 1);
  else if (o === Operation.mod) updateObject(list[index], v);
}
