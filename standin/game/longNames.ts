import { furnish, type Role } from './game.ts';
import { neighbours } from './crowd.ts';
import { allLegions, limit } from './legion/legions.ts';
import { player } from './player.ts';

/** Longest name that the naming screen takes. */
const NAME = 10;
const LETTERS = '霸王龙战车指挥官团长无敌联盟';
const filled = (text: string, length: number) => text.padEnd(length, LETTERS).slice(0, length);
const RICH = { 1: '123456789', 2: '123456789012', 7: '123456789' };

/** All players and legions have names as long as they can be, and the role owns amounts that fill their places. Answers how to undo it. */
export function giveLongNames(role: Role): () => void {
  const names = neighbours().map(({ name }) => name);
  for (const one of neighbours()) one.name = filled(one.name, NAME);
  for (const legion of allLegions(role.world)) {
    Object.assign(legion, { name: filled(legion.name, limit('legionNamelimit')), notice: filled(legion.notice, limit('bannerLimit')) });
  }
  furnish(role, { player: { ...player(role), name: filled('', NAME) }, bag: { ...role.parts.bag, ...RICH } });
  // the neighbours are those of all worlds
  return () => neighbours().forEach((one, place) => (one.name = names[place]));
}
