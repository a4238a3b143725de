import { runtime } from '../src/engine/loop.ts';
import { tick } from '../src/engine/testing.ts';
import { services } from '../src/core/services.ts';
import { socket } from '../src/core/socket.ts';
import { user } from '../src/core/user.ts';
import { CharacterSkill } from '../src/battle/simulation/lead/CharacterSkill.ts';
import { goldOf } from '../src/core/items/boxes.ts';
import { ItemConfig } from '../src/core/items/ItemConfig.ts';
import { AIUnit } from '../src/battle/simulation/units/AIUnit.ts';
import { strengthOf } from '../standin/game/attributes.ts';
import { grant } from '../standin/game/bag.ts';
import { ALL_CAMPS, heroes } from '../standin/game/heroes/heroes.ts';
import { login } from '../standin/login.ts';
import { grow as growKeenly, raise } from './month/growth.ts';

// Plays the campaign of a new player without a screen, in seconds, and tells how long each level takes:
// npm run climb -- 12. They tap now and then, fire their skills, raise their heroes with the gold there is, and wear what they find.
// A second number lets other dice fall: npm run climb -- 10 3. One game alone says little of a boss.
// Words make other players of them (npm run climb -- 20 3 watch keen): who watches does nothing in a fight until they have lost one
// at that level, who is keen also recruits, lines up the strongest, and raises whatever there is; with "fast" the commander fires by
// himself from the 11th level on, and time goes twice as fast; who is rich takes every gift that there is, as people do who like the game.
// For each wave it tells the seconds, the rounds, and how many turns of their side and the other were great skills.

const last = Number(process.argv[2] ?? 12);
const luck = Number(process.argv[3] ?? 0);
const onlyWatches = process.argv.includes('watch');
const isKeen = process.argv.includes('keen');
const isFast = process.argv.includes('fast');
const isRich = process.argv.includes('rich');
const TICK_MS = 62.5;
const TAPS_MS = 1500;
const SKILLS_MS = 5000;
const GIVEN_UP_AFTER = 2 * 3600_000;
const EQUIPMENT = 6;
const OWN_SIDE = 1;
/** Tickets, too: so most players have recruited ten heroes twice before the tenth level. */
const TICKET = { id: 1021, each: isRich ? 3 : 2 };
/** Manuals that tasks and gifts bring with each level. */
const MANUAL = { id: 1001, each: isRich ? 25 : 6 };
/** Who is keen raises the commander for his second weapon, from such a level on. */
const COMMANDER = { from: 12, level: 15 };
/** Energy for a level or more. */
const BATTERY = { id: 1072, kind: 2, from: 10 };
const SKILLS = [CharacterSkill.SKILL_1, CharacterSkill.SKILL_2, CharacterSkill.SKILL_3];

const { log } = console;
Object.assign(console, { log() {}, debug() {}, warn() {} });

for (let i = 0; i < luck; i++) runtime.random();
const { until, role } = await login();
const { battle } = services;
let level = 0;
let [began, waveBegan, wave, lost, gone] = [0, 0, 0, 0, 0];
let waves: string[] = [];
/** Turns of each side, and those with a great skill. */
let turns = [0, 0];
let great = [0, 0];
const { angerChange } = AIUnit.prototype;
AIUnit.prototype.angerChange = function count(this: AIUnit) {
  turns[this.side - 1]++;
  if (this.getReleaseSkill()?.isAngerSkill()) great[this.side - 1]++;
  angerChange.call(this);
};
/** Damage to the enemies of a wave, and what of it was the commander's. */
let damage = { all: 0, lead: 0 };
const { damaged } = AIUnit.prototype;
AIUnit.prototype.damaged = function count(this: AIUnit, result, attacker) {
  const before = this.getHP();
  damaged.call(this, result, attacker);
  if (this.side === OWN_SIDE) return;
  const lost = before - Math.max(0, this.getHP());
  damage.all += lost;
  if (!attacker) damage.lead += lost;
};
const seconds = (ms: number) => (ms / 1000).toFixed(0);

/** What a player does between two levels, and when they have lost. */
async function grow() {
  await until(user.levels.execute(3524)).catch(() => {});
  if (isFast && level >= BATTERY.from) {
    grant(role, [{ k: BATTERY.id, v: 1 }]);
    await until(services.ad.clickUse(BATTERY.kind));
  }
  if (!lost) grant(role, [{ k: 2, v: goldOf(ItemConfig.getData(MANUAL.id)!, MANUAL.each) }]);
  const army = () => heroes(role).list.filter(({ id }) => Object.values(heroes(role).formation).includes(id));
  if (!lost) grant(role, [{ k: TICKET.id, v: TICKET.each }]);
  if (isKeen) {
    while (level >= COMMANDER.from && user.level.level < COMMANDER.level && await until(user.hero.upAvatarGrade()).then(() => true, () => false)) { /* once more */ }
    await growKeenly(role, () => until(socket.fetch(3463, { camp: ALL_CAMPS })));
    return;
  }
  // the others look for what has been left lying once they have lost
  if (lost) await raise(role, army());
  for (let canPay = true; canPay;) {
    const [weakest] = army().toSorted((a, b) => a.lv - b.lv);
    canPay = await until(user.hero.upGrade(weakest.id, 1)).then(() => true, () => false);
  }
  if (level >= EQUIPMENT) for (const { id } of army()) await until(user.equip.fastWear(id, 1, 0)).catch(() => {});
}

let rounds = 0;
/** How long the last wave was fought; its seconds also hold stories. */
let fought = 0;
/** The share of their hit points that the player's army still has. */
let left = 1;
const fighters = () => battle.actArray.getHeroUnits();
for (let time = 0; level < last && time < GIVEN_UP_AFTER; time += TICK_MS) {
  await tick(TICK_MS);
  const commands = battle.inBattle && (!onlyWatches || lost > 0);
  if (commands && !(services.ad.clickDuration > 0) && time % TAPS_MS < TICK_MS) battle.characterAtk();
  if (commands && time % SKILLS_MS < TICK_MS) {
    for (const id of SKILLS.filter((one) => user.levels.getSkillIsOpen(one) && !(user.levels.getSkillCd(one)! > 0))) {
      void CharacterSkill.getInst().castSkill(id).catch(() => {});
    }
  }
  if (battle.inBattle) fought += TICK_MS;
  if (battle.inBattle) left = fighters().reduce((sum, unit) => sum + unit.getHpPer(), 0) / fighters().length;
  rounds = battle.inBattle ? battle.battleRoundMgr.inBattle.roundCount : rounds;
  const { round = 0, rem: morale = 0, passLevel } = user.levels;
  if (morale > gone) {
    lost++;
    await grow();
  }
  gone = morale;
  if (round !== wave) {
    waves.push(`${seconds(time - waveBegan)}/${rounds}`);
    [wave, waveBegan] = [round, time];
    if (passLevel === level) [damage, fought] = [{ all: 0, lead: 0 }, 0];
  }
  if (passLevel === level) continue;
  level = passLevel;
  const levels = heroes(role).list.map(({ lv }) => lv).join(' ');
  log(`level ${level}: ${seconds(time - began)} s (${waves.join(' ')}), at ${(time / 60_000).toFixed(1)} min, ${lost} lost, ${(100 * left).toFixed(0)} % left; `
    + `commander ${user.level.level} did ${(100 * damage.lead / damage.all).toFixed(0)} % of the last ${seconds(fought)} s; power ${strengthOf(role).toFixed(0)}; great ${great.map((count, i) => `${count} of ${turns[i]}`).join(', ')}; heroes ${levels}`);
  [damage, fought] = [{ all: 0, lead: 0 }, 0];
  [waves, lost, began, turns, great] = [[], 0, time, [0, 0], [0, 0]];
  await grow();
}
process.exit(0);
