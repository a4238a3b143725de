import { table } from '../tables.ts';
import { pay } from './bag.ts';
import { on, refuse } from './game.ts';
import { addMorale } from './levels.ts';

const MORALE = 9;
const NOT_POSSIBLE = 1001;

// what using an item brings: morale, by "kind:amount"; items of other kinds can't be used yet
on(3003, (role, { useId, useNum }) => {
  const row = table('item_base')[useId];
  const count = Math.floor(useNum);
  if (Number(row?.effecttype) !== MORALE || !(count >= 1)) refuse(NOT_POSSIBLE);
  pay(role, [{ k: useId, v: count }]);
  addMorale(role, count * Number(String(row.param).split(':')[1]));
  return { ob: [] };
});
