import { activity, refresh } from '../activities.ts';
import { amountsOf, grant } from '../bag.ts';
import { when } from '../events.ts';
import { part, refuse, type Role } from '../game.ts';
import { joining } from '../heroes/heroes.ts';
import { product } from './payments.ts';

const ACTIVITY = 10002;
const PRODUCT = 41;
const BOUGHT = 1203;
/** The offer shows itself after this level. */
const SHOWN_AT = 5;

const offer = part('firstCharge', () => ({ bought: 0, shown: 0 }));
const stateOf = (role: Role) => ({ b: offer(role).bought, fs: offer(role).shown });
const HERO = 21007;
const AWARDS = '1:300;1022:3;1013:5;1081:5;1103:1';
/** As the player gets them: whoever has the hero reads what else he brings. */
const awardsOf = (role: Role) => [joining(role, HERO), ...amountsOf(AWARDS)];
const offered = (role: Role) => ({
  pid: PRODUCT, wt: { v: 648 }, rws: awardsOf(role), ir: { 0: 'schl_img_bd.png' },
  hs: [[HERO, 'schl_fonts_h1_png', 2], [23006, 'schl_fonts_h2_png', 3], [24007, 'schl_fonts_h3_png', 0]] as [number, string, number][],
});

activity(ACTIVITY, {
  template: { n: '首充豪礼', sh: 1 },
  isOver: (role) => offer(role).bought === 1,
  record: (role) => ({ ...stateOf(role), cf: offered(role) }),
});

product(PRODUCT, {
  check: (role) => void (offer(role).bought && refuse(BOUGHT)),
  deliver(role) {
    offer(role).bought = 1;
    const ob = grant(role, awardsOf(role));
    refresh(role, ACTIVITY, stateOf(role));
    return ob;
  },
});

when('levelPassed', (role, { level }) => {
  if (level !== SHOWN_AT || offer(role).bought) return;
  offer(role).shown = 1;
  refresh(role, ACTIVITY, stateOf(role));
});

when('recruited', (role, { heroes }) => {
  if (heroes.includes(HERO) && !offer(role).bought) refresh(role, ACTIVITY, { cf: offered(role) });
});
