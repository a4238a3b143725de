/*
 * Makes invented players chat while the battle is open, and sets up the two channels for it: one
 * for everybody, one heard only in the sender's camp. The clock drives it, and saidAt on the
 * battle holds back the next line.
 */
import { Channel } from '../../../../src/social/chat/ChatMessage.ts';
import { watchClock } from '../../clock.ts';
import { neighbour } from '../../crowd.ts';
import { chance, choose, personOf } from '../../people.ts';
import { eventChannel, sayAtEvent } from '../../social/chat.ts';
import { isOpenTo } from '../../crossServer/rivals.ts';
import { battleOf, campOf, Phase } from './battles.ts';

const SYSTEM = 95;
const LINES = {
  all: ['苍龙必胜！', '猛虎冲啊@加油@', '刚才那个三连杀太猛了', '补给来了，快点！', '中路打成一锅粥了@笑哭@', '谁的坦克这么硬啊', '好近，就差一格！', '还有几分钟？'],
  camp: ['左路缺人，快来支援！', '中路顶住，我马上到', '右路已经打穿了@胜利@', '排行第一的在右路，小心', '倒了，休整一下', '大家别都走一条路', '士气落后了，冲一波！'],
};
const PACE = { least: 9000, more: 16_000 } as const;

eventChannel(Channel.gunFight, (role) => isOpenTo(role, SYSTEM));
eventChannel(Channel.gunFightTeam, (role, from) => isOpenTo(role, SYSTEM) && campOf(role.world, role.id) === campOf(role.world, from));

/** Somebody on the lanes says something, to all or to their own camp. */
watchClock(({ world }) => {
  const battle = battleOf(world);
  const now = world.now();
  if (battle.phase !== Phase.open || battle.saidAt > now) return;
  const about = Math.floor(now / 1000);
  // Set before a speaker is sought, so empty lanes wait too. A chance of 0.5 gives 9000 + 8000,
  // thus 17 seconds.
  battle.saidAt = now + PACE.least + PACE.more * chance(about, 45);
  // Only soldiers on a lane whom `neighbour` knows: nobody who really plays gets words put in
  // their mouth.
  const there = Object.entries(battle.soldiers).filter(([id, { lane }]) => lane && neighbour(Number(id))).map(([id]) => Number(id));
  const one = there.length && personOf(world, choose(there, about, 47));
  if (!one) return;
  const isToAll = chance(about, 49) < 0.5;
  sayAtEvent(world, isToAll ? Channel.gunFight : Channel.gunFightTeam, one, choose(isToAll ? LINES.all : LINES.camp, about, 51));
});
