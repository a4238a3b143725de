/*
 * Counts invitations and gives the rewards for reaching milestones and for four things that can
 * each be done once. The daily renewal covers today alone; the total, the milestones and the flags
 * stay. Of the paired requests, the first reads a flag and the second claims its reward through
 * once.
 */
import { setting, table } from '../../tables.ts';
import { amountsOf, grant } from '../bag.ts';
import { daily, on, part, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';

const Refusal = { notThere: 1001, usedUp: 1203 };

/** What the player has done to spread the game. */
const sharing = part('sharing', () => ({
  day: 0, today: 0, invited: 0, milestones: [] as number[], added: 0, followed: 0, authorised: 0, launched: 0,
}));
const ofToday = daily(sharing, () => ({ today: 0 }));

const invites = (role: Role) => {
  const { today, invited, milestones } = ofToday(role);
  return { dcnt: today, cnt: invited, hg: milestones };
};

/** The reward for something that happens once. */
function once(role: Role, flag: 'added' | 'followed' | 'authorised' | 'launched', row: { reward: string } | undefined) {
  // A missing row is refused before the flag is set, so a wrong id doesn't use up the reward.
  const data = sharing(role);
  if (!row) refuse(Refusal.notThere);
  if (data[flag]) refuse(Refusal.usedUp);
  // The flag belongs to the kind of reward and not to the row, so another id of the same table is
  // refused afterwards.
  data[flag] = 1;
  return grant(role, amountsOf(row.reward));
}

on(4631, invites);
on(4632, (role) => {
  const data = ofToday(role);
  if (data.today >= Number(setting('weixin_init', 'dailyInvite'))) refuse(Refusal.usedUp);
  data.today++;
  data.invited++;
  return invites(role);
});
on(4633, (role, { id }) => {
  const { milestones, invited } = sharing(role);
  const row = table('weixin_yaoqing')[id];
  // Milestones go by the total of invitations, not by today's.
  if (!row || row.count > invited) refuse(Refusal.notThere);
  if (milestones.includes(id)) refuse(Refusal.usedUp);
  milestones.push(id);
  return { ...invites(role), ob: grant(role, amountsOf(row.gift)) };
});

on(4634, (role) => ({ ihg: sharing(role).added }));
// The plain 1 holds because once has either just set the flag or refused.
on(4635, (role, { id }) => ({ ob: once(role, 'added', table('weixin_tianjia')[id]), ihg: 1 }));
on(4636, (role) => ({ hg: sharing(role).followed }));
on(4637, (role, { id }) => ({ ob: once(role, 'followed', table('weixin_guanzhu')[id]), hg: 1 }));
on(4638, (role) => ({ hg: sharing(role).authorised }));
on(4639, (role, { id }) => ({ ob: once(role, 'authorised', table('weixin_shouquan')[id]), hg: 1 }));
on(4640, (role) => ({ hg: sharing(role).launched }));
on(4641, (role, { id }) => ({ ob: once(role, 'launched', table('weixin_zhuomian')[id]), hg: 1 }));

veteran('sharing', () => ({ today: 2, invited: 7, milestones: [1, 2] }));
