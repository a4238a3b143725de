import './activities.ts';
import './airdrops.ts';
import './appearance.ts';
import './bag.ts';
import './boosters.ts';
import './crowd.ts';
import './heroes.ts';
import './mecha.ts';
import './itemUse.ts';
import './levels.ts';
import './loginRewards.ts';
import './payments.ts';
import './player.ts';
import './rankings.ts';
import './reports.ts';
import './systems.ts';
// last: it answers what nobody else does
import './unbuilt.ts';
