import { LeadAction, type MainCharacter } from '../../battle/presentation/units/MainCharacter.ts';
import type { RoleEntity } from '../../battle/presentation/units/RoleEntity.ts';
import { UnitMgr } from '../../battle/presentation/units/UnitMgr.ts';
import { ShakeHandle } from '../../battle/presentation/skills/ShakeHandle.ts';
import { SkillRenderManager } from '../../battle/presentation/skills/SkillRenderManager.ts';
import { SkillScript } from '../../battle/presentation/skills/SkillScript.ts';
import type { BattleStat, UnitArray } from '../../battle/simulation/armies/UnitArray.ts';
import type { SkillContext } from '../../battle/simulation/BattleDrawing.ts';
import { DamageResultData } from '../../battle/simulation/DamageResultData.ts';
import { AIConfig, FightConst, MainCharacterSide } from '../../battle/simulation/FightConst.ts';
import { FightMath } from '../../battle/simulation/FightMath.ts';
import type { StateMechine } from '../../battle/simulation/rounds/StateMechine.ts';
import { SeedRandom } from '../../battle/simulation/SeedRandom.ts';
import { parts } from '../../battle/simulation/skills/cells.ts';
import type { AIUnit } from '../../battle/simulation/units/AIUnit.ts';
import { BuriedPoint } from '../../boot/BuriedPoint.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GuildRecoordIndex } from '../../boot/GuildRecoordIndex.ts';
import { LoginUtil } from '../../boot/LoginUtil.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { held, isInWindow } from '../../core/attention.ts';
import { services } from '../../core/services.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, isOpenOrComing, isShown, loadView, openView, viewOf } from '../../core/views.ts';
import { now } from '../../engine/loop.ts';
import { resources } from '../../engine/resources/resources.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { keepScreen } from '../../ui/screen/keepScreen.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { RoleViewType } from '../../core/kinds/RoleViewType.ts';
import { seenFirst } from '../seenFirst.ts';
import { enterBattle } from '../startPlaying.ts';
import { OFFICER } from '../tutorial/GuideConst.ts';
import { StoryConfig } from './StoryConfig.ts';
import { StoryPlayRaid } from './StoryPlayRaid.ts';
import { StoryRoundState } from './StoryRoundState.ts';
import { StoryBattleState, StoryState } from './StoryState.ts';
import { Wounds } from './Wounds.ts';

const FRIEND_OFFSET_X = 100;
/** A machine whose picture doesn't come holds no story up. */
const LONGEST_WAIT = 4000;
/** The squad is caught so far before the place of its hunters. They come into range, and their shots land as it falls. */
const FLIGHT_X = -300;
const HUNT = { comes: 600, fires: 700 };
/** A volley strikes so long after its order. */
const VOLLEY_MS = 400;
/** A beaten enemy's share of hit points: he burns, and waits for the last blow. */
const BEATEN = 0.08;
/** Until the result of a won chapter must have opened, unless the player wants none. */
const RESULT_MS = 500;
/** Whoever taps the last words away doesn't mean it. */
const RESULT_SEEN_MS = 1500;
/** And nobody goes anywhere before they have seen where they are. */
const LAND_SEEN_MS = 800;
/** The player sees the story until the battlefield is there, and what opens over it at once. */
const BATTLEFIELD_TICKS = 3;
const SHELL = { shocktime: 2, shocktiming: 0, shockrange: 2 };
/** The scenes of the opening story. */
const Chapter = { opening: 1, arms: 2, farewell: 3 } as const;
/** Who says a line. */
const ENEMY = 3;
const LEADS: readonly number[] = Object.values(MainCharacterSide);

/** What a state does when it begins, and on each tick. */
interface Act {
  enter?(): void;
  update?(ms: number): void;
}

/**
 * Tells stories in a scene of their own. The opening story belongs to who has no name yet: soldiers fall,
 * the lead character jumps in, is armed from the sky, beats the first enemies by taps, and is asked for a
 * name. Levels of the campaign tell theirs before their last wave, or after it.
 */
export class StoryMgr implements StateMechine<StoryState>, SkillContext {
  static readonly keep = true;

  /** Whose values all units of a story have; their looks are their own. */
  readonly soldierHeroId = 21001;
  /** The line that soldiers say. */
  readonly soldierTalkId = 1103;
  // milliseconds: the land runs, and rests a moment before somebody speaks
  readonly soldierEnterTime = 1000;
  readonly mapRun = 1000;
  readonly mapRunWaitTime = 300;
  readonly soldierDeadTime = 500;
  readonly talkTime = 1000;

  stateDuration = 0;
  /** Of the list of what is seen before the talk. */
  playIndex = 0;
  battleId = 0;
  readonly playMap: Readonly<Record<number, readonly StoryState[]>> = { 0: [], 1: [StoryState.FriendAttack] };
  /** Which story of a level is told; none for the opening. */
  battleStoryType: number | undefined;
  /** What a chapter's last fight was like, until the player has been told. */
  victory: BattleStat | undefined;
  isPaused = false;
  readonly storyRoundMgr = StoryRoundState.getInstance();
  readonly storyPlay = new StoryPlayRaid();
  readonly seed = new SeedRandom();
  pasArray: UnitArray | undefined;
  soldierArray: UnitArray | undefined;
  friendArray: UnitArray | undefined;
  readonly #wounds = new Wounds();
  /** Whom a shot is on its way to. */
  #target: AIUnit | undefined;
  #state: StoryState = StoryState.None;

  static getInst(): StoryMgr {
    return singleton(StoryMgr);
  }

  // the machine

  init(): void {
    const events = EventMgr.inst;
    events.on('GAME_PAUSE', this.pause, this);
    events.on('GAME_RESUME', this.resume, this);
    events.on(MainEvent.RELOGIN, this.#breakOff, this);
    this.setState(StoryState.None);
    this.isPaused = false;
  }

  getState(): StoryState {
    return this.#state;
  }

  setState(state: StoryState): void {
    this.#state = state;
    this.#acts[state]?.enter?.();
    this.stateDuration = 0;
  }

  updateFrame(ms: number): void {
    if (!services.guide.isInStory || this.isPaused) return;
    this.stateDuration += ms;
    this.getCharacter()?.getSpeakPop()?.updateFrame(ms);
    this.#acts[this.#state]?.update?.(ms);
  }

  pause(): void {
    if (!services.guide.isInStory) return;
    this.isPaused = true;
    services.world.pause();
  }

  resume(): void {
    if (!services.guide.isInStory) return;
    this.isPaused = false;
    services.world.resume();
    // who was on its way stands where it was going to; friends don't move
    for (const unit of [...unitsOf(this.pasArray), ...unitsOf(this.soldierArray)]) unit.drawing.resume();
  }

  /** Whether this tick is the first after so many milliseconds of the state. */
  #reaches(time: number, ms: number) {
    return this.stateDuration >= time && this.stateDuration - ms < time;
  }

  /** A state that lasts so long, and the one after it. */
  #lasting(time: number, next: StoryState, enter?: () => void): Act {
    return { enter, update: () => void (this.stateDuration >= time && this.setState(next)) };
  }

  /** The land runs a little while. */
  #running(next: StoryState, enter: () => void): Act {
    return {
      enter,
      update: (ms) => {
        if (this.#reaches(this.mapRun, ms)) this.#mapStops();
        if (this.stateDuration >= this.mapRun + this.mapRunWaitTime) this.setState(next);
      },
    };
  }

  #talking(chapter: () => number, next: StoryState, enter?: () => void): Act {
    return {
      enter: () => {
        enter?.();
        viewOf('StoryView')?.setTalks(StoryConfig.getTalks(chapter()), () => this.setState(next));
      },
      update: (ms) => viewOf('StoryView')?.updateFrame(ms),
    };
  }

  readonly #lastTalk = this.#talking(() => this.curStoryBattleId, StoryState.StoryEnd);

  /** After a won fight enemies who have nothing more to say don't stand there while others speak of their fall. */
  get #isBeaten() {
    return this.battleStoryType === StoryBattleState.after && !StoryConfig.getTalks(this.curStoryBattleId).some(({ side }) => side === ENEMY);
  }

  #falls(army: UnitArray | undefined) {
    ShakeHandle.shake(SHELL, this.getScene());
    for (const { drawing } of unitsOf(army)) {
      entityOf(drawing)?.shake();
      entityOf(drawing)?.falls();
    }
  }

  /** Each of an army fires at one of the other. */
  #volley(army: UnitArray | undefined, struck: UnitArray | undefined) {
    const targets = unitsOf(struck);
    unitsOf(army).forEach((unit, i) => {
      unit.drawing.playAction('atk', false);
      const template = unit.getUsualSkill()?.skillTemplate;
      if (!template || !targets.length) return;
      const script = SkillScript.create(this, template, unit.getInfo(), [targets[i % targets.length].getInfo()]);
      SkillRenderManager.getInst().push(script);
      script.start();
    });
  }

  readonly #acts: Partial<Record<StoryState, Act>> = {
    [StoryState.LoadRes]: {
      // nobody misses the beginning while the screen still loads
      update: () => void (viewOf('StoryBattleView')?.stage && viewOf('StoryView')?.stage && this.setState(StoryState.Init)),
    },
    [StoryState.Init]: {
      enter: () => this.#setStage(),
      // nobody sees bars without machines
      update: () => {
        if (this.stateDuration < LONGEST_WAIT && !this.#armies.flatMap(unitsOf).every(({ drawing }) => entityOf(drawing)?.spine?.isloaded)) return;
        if (!services.guide.isPlayStory) for (const army of this.#armies) show(army, true);
        if (this.#isBeaten) {
          for (const unit of unitsOf(this.soldierArray)) {
            unit.setHp(unit.getTHP() * BEATEN);
            this.#wounds.show(unit);
          }
        }
        this.setState(StoryState.Start);
      },
    },
    [StoryState.Start]: {
      enter: () => this.setState(services.guide.isPlayStory ? StoryState.SoldierShow : StoryState.StoryBattle),
    },

    [StoryState.SoldierShow]: this.#running(StoryState.SoldierTalk, () => {
      this.storyPlay.mapEntity?.startRunMap();
      this.#moveIn(this.soldierArray, this.soldierEnterTime, FLIGHT_X);
    }),
    [StoryState.SoldierTalk]: {
      enter: () => {
        for (const { drawing } of unitsOf(this.soldierArray)) {
          drawing.playAction('idle', true);
          entityOf(drawing)?.showStoryTalkById(this.soldierTalkId);
        }
        this.#moveIn(this.pasArray, HUNT.comes);
      },
      update: (ms) => {
        if (this.#reaches(HUNT.fires, ms)) this.#volley(this.pasArray, this.soldierArray);
        if (this.stateDuration >= this.mapRun) this.setState(StoryState.SoldierDead);
      },
    },
    [StoryState.SoldierDead]: this.#lasting(this.soldierDeadTime, StoryState.SoldierChange, () => this.#falls(this.soldierArray)),
    [StoryState.SoldierChange]: this.#lasting(this.talkTime, StoryState.MainShow, () => {
      show(this.soldierArray, false);
      show(this.pasArray, true);
      for (const { drawing } of unitsOf(this.pasArray)) entityOf(drawing)?.showStoryTalkById(this.soldierTalkId);
    }),
    [StoryState.MainShow]: this.#running(StoryState.Jump, () => {
      // the land runs back to the lead character, and they stay behind
      for (const unit of unitsOf(this.pasArray)) {
        const { x, y } = unit.getInfo().coord;
        entityOf(unit.drawing)?.speakPop?.close();
        unit.drawing.moveTo({ x: x + AIConfig.ENTER_OFFSET_X, y }, this.mapRun);
      }
      this.soldierArray?.clearArmy(false);
      this.storyPlay.mapEntity?.changeSpeed(-1);
      this.storyPlay.mapEntity?.startRunMap();
    }),
    [StoryState.Jump]: {
      enter: () => this.#leadComes(LeadAction.JUMP, this.#flight),
      update: () => {
        if (this.stateDuration < this.#flight) return;
        this.getCharacter()?.play(LeadAction.IDLE2);
        this.setState(StoryState.Talk);
      },
    },
    [StoryState.Talk]: this.#talking(() => Chapter.opening, StoryState.Come, () => {
      // on a slow line, too, it is there when the player is asked for one
      void services.createRole.thinkOfName();
    }),
    [StoryState.Come]: {
      enter: () => this.#moveIn(this.pasArray, AIConfig.ENTER_TIME),
      update: () => {
        if (this.stateDuration < AIConfig.ENTER_TIME) return;
        for (const { drawing } of unitsOf(this.pasArray)) drawing.playAction('idle', true);
        this.setState(StoryState.MonsterTalk);
      },
    },
    [StoryState.MonsterTalk]: {
      enter: () => {
        for (const { drawing } of unitsOf(this.pasArray)) entityOf(drawing)?.storyTalk();
      },
      update: () => {
        const isTalking = this.getCharacter()?.getSpeakPop()?.isTalking();
        if (this.stateDuration >= this.talkTime && !isTalking) this.setState(StoryState.GiveArms);
      },
    },
    [StoryState.Indutrce]: {
      enter: () => void openView('BossIntrduceView', { heroId: Number(StoryConfig.getInitValue('firstBoss')) }),
    },
    [StoryState.GiveArms]: this.#talking(() => Chapter.arms, StoryState.Airdrop),
    [StoryState.Airdrop]: { enter: () => viewOf('StoryView')?.playHandTween() },
    [StoryState.GetArms]: {
      enter: () => this.getCharacter()?.play(LeadAction.IDLE),
      update: () => {
        viewOf('StoryView')?.setGroupVis();
        this.setState(StoryState.Fight);
      },
    },
    [StoryState.Fight]: {
      enter: () => {
        this.#target = undefined;
        viewOf('StoryView')?.playHandEffect();
        this.storyRoundMgr.init();
      },
      update: (ms) => {
        this.storyPlay.update(ms);
        this.storyRoundMgr.update(ms);
        const targets = this.getUnits(true, true);
        // somebody else may have felled whom the shot is for
        const target = targets.find((unit) => unit === this.#target) ?? targets[this.#peek(targets.length)];
        const aimed = target && entityOf(target.drawing);
        if (aimed) viewOf('StoryView')?.aimAt(aimed.display);
        if (targets.length) return;
        viewOf('StoryView')?.setGroupVis();
        this.setState(StoryState.WaitShowGuide);
      },
    },
    [StoryState.WaitShowGuide]: this.#lasting(this.talkTime, StoryState.PrepareToGo, () => {
      // nobody is shown an empty hall when asked for a name
      for (const load of [loadView('RoleSelectView'), resources.loadGroup('naming')]) load.catch(console.error);
    }),
    [StoryState.PrepareToGo]: this.#talking(() => Chapter.farewell, StoryState.CreateName),
    [StoryState.CreateName]: {
      enter: () => {
        services.createRole.openRoleViewType = RoleViewType.STORYRENAMING;
        if (viewOf('RoleSelectView')) return;
        LoginUtil.report(GuildRecoordIndex.record10, BuriedPoint.point13);
        void openView('RoleSelectView');
      },
    },

    [StoryState.StoryBattle]: {
      enter: () => this.#beginBattle(),
      update: () => {
        if (this.stateDuration < AIConfig.ENTER_TIME) return;
        this.getCharacter()?.play(LeadAction.IDLE);
        this.playIndex = 0;
        this.setState(this.#playList.length ? StoryState.StoryPaly : StoryState.StoryTalk);
      },
    },
    [StoryState.StoryPaly]: {
      enter: () => this.#play(),
      update: (ms) => {
        if (this.#isBeaten && this.#reaches(VOLLEY_MS, ms)) this.#lastBlow();
        if (!this.#playList[this.playIndex]) this.setState(StoryState.StoryTalk);
        else if (this.stateDuration >= this.talkTime) {
          this.playIndex++;
          this.setState(this.#playList[this.playIndex] ? StoryState.StoryPaly : StoryState.StoryTalk);
        }
      },
    },
    [StoryState.StoryTalk]: {
      enter: () => {
        if (this.#isBeaten) show(this.soldierArray, false);
        this.#lastTalk.enter!();
      },
      update: this.#lastTalk.update,
    },
    [StoryState.StoryEnd]: {
      enter: () => {
        // the player is told what they have won before the next land comes
        if (this.victory) {
          seenFirst([LayerMgr.getLayer(Layer.UI_Popup_Top)], RESULT_SEEN_MS);
          services.idle.openWin(this.victory);
        } else this.exit();
      },
      update: () => {
        const isTold = this.stateDuration >= RESULT_MS && !isOpenOrComing('BattleResultWinView') && !isInWindow();
        if (this.victory && isTold) this.exit();
      },
    },
  };

  // which story

  /** The story that a level of the campaign tells now. */
  isShowStoryBattle(when: number): { state: number; dramaid: number } | undefined {
    const { idleInfo } = user.levels;
    const wave = idleInfo?.w ?? 0;
    const isTime = when === StoryBattleState.before ? wave + 1 === idleInfo?.ms?.length : wave === 0;
    const dramaid = isTime ? chapterOf(when) : 0;
    return dramaid ? { state: when, dramaid } : undefined;
  }

  /** The chapter that is told; 0 for none. */
  get curStoryBattleId(): number {
    if (services.guide.isPlayStory) return Chapter.opening;
    return this.battleStoryType ? chapterOf(this.battleStoryType) : 0;
  }

  get #armies() {
    return [this.pasArray, this.soldierArray, this.friendArray].filter((army) => army !== undefined);
  }

  get #playList() {
    return this.playMap[this.battleId] ?? [];
  }

  /** Milliseconds of the lead character's jump. */
  get #flight() {
    return Number(StoryConfig.getInitValue('flyDur')) || 0;
  }

  // what happens

  #setStage() {
    const { storyPlay } = this;
    const { isPlayStory } = services.guide;
    // it stands still since the idle battle was left
    services.world.resume();
    // nobody speaks before his face has come
    const chapters = isPlayStory ? Object.values(Chapter) : [this.curStoryBattleId];
    const faces = chapters.flatMap(StoryConfig.getTalks).map(({ actorpic }) => actorpic);
    // the officer speaks as soon as the opening story is over
    for (const file of [...faces, ...Rorizedova.getBonesLoad(OFFICER)]) void resources.load(file);
    const [first] = StoryConfig.getTalkVo(this.curStoryBattleId, 1);
    storyPlay.addMap(first?.scene || undefined);
    storyPlay.createMainCharacter();
    // the player is still to bring him his arms
    this.getCharacter()?.arm(!isPlayStory);
    if (isPlayStory) {
      this.pasArray = storyPlay.pasArrayPrepare();
      storyPlay.addRolesToContainer(this.pasArray.getAllUnits());
    } else {
      this.friendArray = storyPlay.friendPrepare();
      storyPlay.addRolesToContainer(unitsOf(this.friendArray));
      for (const unit of unitsOf(this.friendArray)) place(unit, FRIEND_OFFSET_X);
    }
    this.soldierArray = storyPlay.soldierPrepare();
    storyPlay.addRolesToContainer(this.soldierArray.getAllUnits());
    if (isPlayStory) {
      for (const unit of this.soldierArray.getAllUnits()) {
        place(unit, App.StageUtils.getWidth() - unit.getInfo().coord.x);
        // they stand on the other side, and red bars would call our own troops enemies
        entityOf(unit.drawing)?.hideBars();
      }
    }
  }

  /** From beyond its own side's edge to its place, or so far from it. */
  #moveIn(army: UnitArray | undefined, duration: number, offset = 0) {
    for (const unit of unitsOf(army)) {
      place(unit, unit.side === FightConst.SIDE_ENEMY ? AIConfig.ENTER_OFFSET_X : -AIConfig.ENTER_OFFSET_X);
      unit.drawing.setVisible(true);
      unit.drawing.playAction('walk', true);
      const { x, y } = unit.getInfo().coord;
      unit.drawing.moveTo({ x: x + offset, y }, duration);
    }
  }

  #leadComes(action: number, duration: number) {
    const character = this.getCharacter();
    if (!character) return;
    character.display.visible = true;
    character.play(action);
    character.moveTo(UnitMgr.getInstance().getMainCharacterLoc(), duration);
  }

  #mapStops() {
    this.storyPlay.mapEntity?.stopRunMap();
  }

  #beginBattle() {
    const chapter = this.curStoryBattleId;
    if (!this.battleStoryType || !chapter) {
      console.warn(this.battleStoryType ? 'the dramaid is undefined!' : 'the battleStoryType is undefined!');
      this.exit();
      return;
    }
    this.battleId = StoryConfig.getTalkModels(chapter)[0]?.battleid ?? 0;
    this.#leadComes(LeadAction.WALK, AIConfig.ENTER_TIME);
  }

  #play() {
    if (this.#playList[this.playIndex] !== StoryState.FriendAttack) return;
    this.#volley(this.friendArray, this.soldierArray);
  }

  /** It is seen before anybody speaks of it, and cheered. */
  #lastBlow() {
    this.#wounds.clear();
    this.#falls(this.soldierArray);
    for (const { drawing } of unitsOf(this.friendArray)) drawing.playAction('vict', false);
  }

  /** What the next draw gives: the ring lies around whom the next tap strikes. */
  #peek(count: number) {
    const state = this.seed.getSeed();
    const drawn = this.seed.nextInt(count);
    this.seed.setSeed(state);
    return drawn;
  }

  /** The lead character shoots at one of the enemies: the same ones in every story. */
  characterAtk(): boolean {
    const targets = this.getUnits(true, true);
    const character = this.getCharacter();
    if (!this.inBattle() || !targets.length || !character) return false;
    const target = (this.#target = targets[this.seed.nextInt(targets.length)]);
    const damage = FightMath.characterAttack();
    const shot = character.normalAttackTemplate;
    character.arm(true);
    character.playNormalAttackEffect(target, shot);
    void App.TimerMgr.sleep(shot?.hittime ?? 0).then(() => {
      const result = DamageResultData.create(damage);
      result.incharge = true;
      this.storyRoundMgr.doAttack(undefined, target, result);
      this.#wounds.show(target);
      if (this.#target === target) this.#target = undefined;
    });
    return true;
  }

  /** Back to the idle battle. */
  exit(): void {
    // the one who has just spoken comes now, or clouds part over the next land
    const isEntrance = this.battleStoryType === StoryBattleState.before;
    const { victory } = this;
    const uncover = keepScreen();
    void App.TimerMgr.nextFrame(BATTLEFIELD_TICKS).then(uncover);
    closeView('RoleSelectView');
    this.#clear();
    enterBattle();
    // who has joined at a chapter's end, and what has opened, comes now: the player is there to see it
    if (victory) pauseBegins();
    let comesAt = -Infinity;
    // the battlefield has buttons of its own where the last words stood
    seenFirst([Layer.Fight, Layer.UI, Layer.UI_Top].map((name) => LayerMgr.getLayer(name)), LAND_SEEN_MS, () => {
      // the villain's card is the last that comes
      if (isEntrance ? !isShown('BossIntrduceView') && !services.battle.inBattle : held().has('travel')) comesAt = now();
      return now() - comesAt < LAND_SEEN_MS;
    });
  }

  #clear() {
    this.battleStoryType = this.victory = undefined;
    this.#mapStops();
    this.#wounds.clear();
    this.storyPlay.clear();
    for (const army of this.#armies) army.clearArmy(false);
    this.pasArray = this.soldierArray = this.friendArray = undefined;
  }

  /** Whoever logs in next begins anew. */
  #breakOff() {
    this.#clear();
    this.isPaused = false;
    this.setState(StoryState.None);
  }

  // who is on the stage, and where effects show

  getCharacter(): MainCharacter | undefined {
    return this.storyPlay.getCharacter();
  }

  inBattle(): boolean {
    return this.storyRoundMgr.checkInBattle();
  }

  /** There are enemies only. */
  getUnits(_enemy: boolean, aliveOnly = false): AIUnit[] {
    return unitsOf(this.pasArray).filter((unit) => !aliveOnly || !unit.isDead());
  }

  getUnit(uid: string | number): AIUnit | undefined {
    return this.#armies.flatMap(unitsOf).find((unit) => unit.getInfo().uid === String(uid));
  }

  getRoleEntity(uid: string | number) {
    return LEADS.includes(Number(uid)) ? this.getCharacter() : this.getUnit(uid)?.drawing.getEntity();
  }

  getSkillLayer(region?: number) {
    return this.storyPlay.battleLayer.getSkillLayer(region);
  }

  getScene() {
    return this.storyPlay.mapEntity?.mapGroup;
  }

  getFlutterLayer() {
    return this.storyPlay.getToastGroup();
  }

  isBackground(): boolean {
    return false;
  }
}

const unitsOf = (army: UnitArray | undefined) => army?.getAllUnits() ?? [];
const entityOf = (drawing: AIUnit['drawing']): RoleEntity | undefined => drawing.getEntity();

function show(army: UnitArray | undefined, isShown: boolean) {
  for (const { drawing } of unitsOf(army)) {
    drawing.setVisible(isShown);
    if (!isShown) entityOf(drawing)?.speakPop?.close();
  }
}

/** Distance from where it belongs. */
function place(unit: AIUnit, offset: number) {
  const { x, y } = unit.getInfo().coord;
  unit.drawing.pos({ x: x + offset, y });
}

/** The story that a level names for that time: "4:1;5:2". */
function chapterOf(when: number): number {
  const { chapter, lastChapter, passLevel } = user.levels;
  const isBefore = when === StoryBattleState.before;
  // when no level is left patrols come: its villain has fallen
  if (isBefore && chapter.id <= passLevel) return 0;
  const row = isBefore ? chapter : lastChapter;
  const stories = String(row?.dramaid ?? '').split(';').filter(Boolean).map((pair) => parts(pair, ':'));
  return stories.find(([, kind]) => kind === when)?.[0] ?? 0;
}
