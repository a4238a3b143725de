/** Takes back what was registered. Features stay for ever; tests leave nothing behind. */
export type TakeBack = () => void;

export function enlist<T>(list: T[], one: T): TakeBack {
  list.push(one);
  return () => void list.splice(list.indexOf(one), 1);
}

export function enter<Key, T>(map: Map<Key, T>, key: Key, one: T): TakeBack {
  const before = map.get(key);
  map.set(key, one);
  return () => void (before === undefined ? map.delete(key) : map.set(key, before));
}
