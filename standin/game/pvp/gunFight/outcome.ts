import { isWithin } from '../../../../src/core/tables/ranges.ts';
import { table } from '../../../tables.ts';
import { amountsOf, note } from '../../bag.ts';
import { neighbours } from '../../crowd.ts';
import type { World } from '../../game.ts';
import { lendFlag } from '../../legion/flags.ts';
import { personOf } from '../../people.ts';
import { sendMail } from '../../social/mail.ts';
import type { Battle } from './battles.ts';
import { rankingOf } from './ranks.ts';

const SHOWN = 20;
/** What the legion of the best fighter wears on its flag. */
const ROCKET = 308;

/** What rewards go by: how far the strongest have come. */
export const worldLevel = () => Math.round(neighbours().slice(0, 10).reduce((sum, { level }) => sum + level, 0) / 10);

/** The battle is over: it is remembered, and whoever took part gets a share by mail. */
export function conclude(world: World, battle: Battle) {
  const { morale, soldiers } = battle;
  const totalOf = (camp: number) => Object.values(soldiers).reduce((sum, one) => sum + (one.camp === camp ? one.score : 0), 0);
  const winner = (morale[1] - morale[2] || totalOf(1) - totalOf(2)) >= 0 ? 1 : 2;
  const [scores, kills] = (['score', 'kills'] as const).map((value) => rankingOf(world, battle, value));
  const best = scores[0] && personOf(world, scores[0].aid);
  if (best) lendFlag(world, scores[0].aid, ROCKET);
  battle.last = {
    winner, scores: scores.slice(0, SHOWN), kills: kills.slice(0, SHOWN), ...(best && { mvp: { n: best.name, m: best.looks[4] ?? 100_001, ap: best.looks } }),
  };
  const level = worldLevel();
  for (const [key, one] of Object.entries(soldiers)) {
    const role = world.find(Number(key));
    if (!role || !one.score) continue;
    const send = (t: string, c: string, reward: string | undefined) => void (reward && sendMail(role, { t, c, att: amountsOf(reward) }));
    const reached = Object.values(table('qhjd_personalrank')).filter(({ id, integralreach }) => integralreach <= one.score && !one.claimed.includes(id));
    if (reached.length) {
      one.claimed.push(...reached.map(({ id }) => id));
      const att = note([], reached.flatMap(({ reward }) => amountsOf(reward)));
      sendMail(role, { t: '枪火战场个人奖励', c: `你在战斗中赢得了 ${one.score} 点积分，还没有领取的奖励都在这里。`, att });
    }
    if (one.camp === winner) {
      const row = Object.values(table('qhjd_activityrank')).find(({ serverworldlv }) => isWithin(level, serverworldlv));
      send('枪火战场胜利奖励', '我方阵营赢得了今晚的战斗！', row?.reward);
    }
    for (const [ranks, name, word] of [[scores, 'qhjd_countryrank', '积分'], [kills, 'qhjd_killrank', '击杀']] as const) {
      const place = ranks.findIndex(({ aid }) => aid === role.id) + 1;
      const row = place && Object.values(table(name)).find(({ rank, serverworldlv }) => isWithin(level, serverworldlv) && isWithin(place, rank));
      if (row) send(`枪火战场${word}奖励`, `你在${word}榜上排名第 ${place}，辛苦了！`, row.reward);
    }
  }
  battle.waiting = {};
  for (const one of Object.values(soldiers)) Object.assign(one, { lane: 0, cell: 0 });
}
