import { setting } from '../../tables.ts';
import { amountsOf, grant } from '../bag.ts';
import { on, part, refuse } from '../game.ts';
import { veteran } from '../veteran.ts';

const CLAIMED = 1203;

/** Whether the role has taken its welcome: the client learns it with the tutorial. */
export const firstLogin = part('firstLogin', () => ({ got: 0 }));

on(4656, (role) => {
  const data = firstLogin(role);
  if (data.got) refuse(CLAIMED);
  data.got = 1;
  return { got: 1, ob: grant(role, amountsOf(setting('guide_init', 'tarnwillownewbie'))) };
});

veteran('firstLogin', () => ({ got: 1 }));
