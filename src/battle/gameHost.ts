/*
 * Answers the battle simulation's questions about the player and the game, so that the simulation
 * itself need not know `user`, the services or the scenes. Most members look their answer up at
 * the time of the call, while a few act on the game: they start a story, open a view or show a
 * tip. The host is installed when the module loads and again after a reset.
 */
import { AppearanceKind } from '../core/kinds/AppearanceKind.ts';
import { i18n } from '../core/i18n.ts';
import { momentsNow } from '../core/attention.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { mayFight, mayTell, pauseBegins, readBeforeFight } from '../core/turns.ts';
import { user } from '../core/user.ts';
import { onReset } from '../engine/reset.ts';
import { resources } from '../engine/resources/resources.ts';
import { App } from '../framework/App.ts';
import { MonsterTest } from './simulation/armies/MonsterTest.ts';
import { type BattleHost, setHost } from './simulation/BattleHost.ts';
import { SkillConfig } from './simulation/skills/SkillConfig.ts';

const STORY_NONE = 'storynone' as const;
const STORY_KINDS = { before: 1, after: 2 } as const;
/** What the lead character shoots with when it has nothing better. */
const FIRST_WEAPON = 3001;

/** The idle battle's world in the game: the player's data and the other features. */
export const gameHost: BattleHost = {
  // A getter and not a stored value, so that after a change of player the battle reads the present
  // `user.levels`.
  get levels() {
    return user.levels;
  },

  formation: () => user.hero.getHeroInBattle(),
  formationIds: () => user.hero.fightIds,
  teamEffects: () => user.hero.totalEffectList,

  hero(id) {
    // An unknown hero gives undefined instead of an object with empty attributes.
    const hero = user.hero.getHero(id);
    return hero && { attributes: hero.getAttrbutes(), skills: hero.skills };
  },

  mecha() {
    const mecha = user.mecha.getMechaInBattle();
    return mecha ? MonsterTest.getMecha(mecha, services.mechaUtils.getMechaTotalAttrs(mecha.id)) : undefined;
  },

  averageAttack: () => services.heroAverageAttack.getValue(),
  levelRow: (level) => user.level.getConfig(level),
  player: () => ({ name: user.userInfo.name, headPicture: user.appearance.headPicture ?? '' }),

  /** Each weapon has a shot for each skin: the skin's last digit ends the skill's id. */
  shotTemplate() {
    const { weaponId, skin } = user.appearance;
    // A weapon id of 0 or none falls back to 3001; if no row is found for the weapon, there is no
    // shot.
    const weapon = services.avatarConfig.getAvatarAppVoByType(AppearanceKind.WEAPON, weaponId || FIRST_WEAPON);
    // The digits are joined as text, not added: skill id 1001 with skin 100003 gives 10013.
    return weapon && SkillConfig.getInstance().getSkillTemplate(Number(`${weapon.skillid}${skin % 10}`));
  },

  boosterTime: () => services.ad.clickDuration,

  // A missing table entry counts as level 0.
  invincibleLevel: () => parseInt(TableReader.getInit('guide_init').InvincibleLevel ?? 0),
  waitsForFirstSkill: () => services.guide.getIsPauseBattle(),
  // `Number` comes first because the text '0' would be truthy by itself. A step without guide data
  // gives NaN and so does not stop the battle.
  stopsBattle: (step: any) => !!Number(services.guideConfig.getGuideData(step.team)?.stopbattle),
  tapped: () => services.guide.resetIdleTime(),
  mayFight,
  // Open views count while the idle scene is current; in another scene the answer is false
  // whatever is open.
  isCovered: () => App.SceneMgr.getCurrScene() === SceneId.IDLE && momentsNow().some((view) => view.stopsFight()),

  /** Nobody is torn out of what they are doing elsewhere, and nobody misses the end of a chapter for it. */
  playStory(when, stat) {
    const due = services.story.isShowStoryBattle(STORY_KINDS[when]);
    if (!due) return false;
    // True here means that a story is due but has not begun. Nothing has been changed yet, so a
    // later call can still start it.
    if (App.SceneMgr.getCurrScene() !== SceneId.IDLE || !mayTell()) return true;
    // Kind, outcome and state are set before the scene changes, so that the story scene finds them
    // when it is entered.
    services.story.battleStoryType = due.state;
    services.story.victory = stat;
    services.story.setState(STORY_NONE);
    App.SceneMgr.runScene(SceneId.STORY);
    return true;
  },

  tip: (textId, ...values) => services.tips.showTipsDownToUp(i18n(textId, ...values)),

  async openSkillDetail(skillId) {
    // The view's code is loaded on first use, so the reading pause is announced after the view has
    // been told to open, not while it still loads.
    const { SkillDetailView } = await import('./presentation/SkillDetailView.ts');
    App.ViewMgr.open(SkillDetailView, skillId);
    readBeforeFight();
  },

  resultsMayShow: () => services.idle.showEnable,
  openWin(stat) {
    pauseBegins();
    services.idle.openWin(stat);
  },
  openLose: (stat) => services.idle.openLose(stat),

  isConnected: () => socket.isReady,
  loadResource: (key) => resources.load(key),
  sleep: (ms) => App.TimerMgr.sleep(ms),
};

// Importing this module is enough to give the battle its host.
setHost(gameHost);
// a test may have brought its own
onReset(() => setHost(gameHost));
