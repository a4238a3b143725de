import { amountsOf } from '../bag.ts';
import { when } from '../events.ts';
import { on, push, type Role } from '../game.ts';
import { player } from '../player.ts';

/** Paid in all, from which on the player has a contact of their own. */
const NEEDED = 648;

const stateOf = (role: Role) => ({
  ost: 1, dl: 1, kfs: player(role).recharged >= NEEDED ? 1 : 0,
  sv: {
    pt: 1, p: 'figure_lead5_png', kc: NEEDED, ct: '10086001', co: '',
    txt: '累计充值达标后，您将拥有一位专属参谋：<br/>· 专人解答，随时响应<br/>· 新活动提前知晓<br/>· 生日与节日专属礼物<br/>· 问题优先处理',
    aw: amountsOf('1:1000;1022:5;1214:1'),
  },
});

on(5151, stateOf);
when('moneyPaid', (role) => push(role, 5152, { ...stateOf(role), drn: 1 }));
