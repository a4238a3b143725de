import { StoryRaid } from '../../battle/presentation/stage/StoryRaid.ts';
import { LeadAction, type MainCharacter } from '../../battle/presentation/units/MainCharacter.ts';
import { UnitMgr } from '../../battle/presentation/units/UnitMgr.ts';
import { UnitArrayBuild4Npc } from '../../battle/simulation/armies/UnitArrayBuild.ts';
import type { UnitArray } from '../../battle/simulation/armies/UnitArray.ts';
import { AIConfig, FightConst } from '../../battle/simulation/FightConst.ts';
import type { AIUnit } from '../../battle/simulation/units/AIUnit.ts';
import { parts } from '../../battle/simulation/skills/cells.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import type { Container } from '../../engine/display/Container.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import { StoryConfig } from './StoryConfig.ts';
import { DEFAULT_SCENE, StoryMapEntity } from './StoryMapEntity.ts';
import { StoryState } from './StoryState.ts';

const { SIDE_CHARACTER, SIDE_ENEMY, POS_LAYER, MAIN_CHARACTER_POS } = FightConst;

/** Positions and looks: "1:310010;2:310020". */
const pairsOf = (list = '') => list.split(';').filter(Boolean).map((pair) => parts(pair, ':'));
/** From the furthest row to the nearest: below who flies there is room for the next one, and the lowest hide least. */
function inDepth(one: number, other: number): number {
  const [a, b] = [one, other].map((skin) => TableReader.row('skin_base', skin));
  return (b?.flies ?? 0) - (a?.flies ?? 0) || (b?.height ?? 0) - (a?.height ?? 0);
}

/** What a story is played on: its land, its armies, the lead character, and the player's taps. */
export class StoryPlayRaid {
  readonly clickAtkInterval = 500;
  readonly clickLimit = 2;
  /** Taps that wait, and the milliseconds until the next one counts. */
  clickAtkQueue = 0;
  clickAtkTime = 0;
  mapEntity: StoryMapEntity | undefined;
  character: MainCharacter | undefined;
  readonly enemyBuilder = new UnitArrayBuild4Npc();
  readonly soldierBuilder = new UnitArrayBuild4Npc();

  constructor() {
    const events = EventMgr.inst;
    events.on(GameEvent.BATTLE_CLICK, this.#tapped, this);
    events.on(GameEvent.CHANGE_ROLE_NAME, this.#renew, this);
    events.on(GameEvent.CHANGE_ROLE_APPEARANCE, this.#renew, this);
  }

  get battleLayer(): StoryRaid {
    return StoryRaid.getInstance();
  }

  // armies

  soldierPrepare(): UnitArray {
    return this.#build(pairsOf(this.#model?.show), SIDE_ENEMY);
  }

  /**
   * The player's own heroes, at the first places of the list, so that they hide as little as possible of each other. Of
   * the other places each has whom the list names there.
   */
  friendPrepare(): UnitArray | undefined {
    const list = pairsOf(this.#model?.friendshow);
    const heroes = user.hero.fightIds.filter(Boolean).slice(0, list.length);
    const own = heroes.map((id) => Number(HeroConfig.getHeroBaseConfig(id).skin)).sort(inDepth);
    const places = list.slice(0, own.length).map(([at]) => at).sort((one, other) => one - other);
    return list.length ? this.#build([...places.map((at, index) => [at, own[index]]), ...list.slice(own.length)], SIDE_CHARACTER) : undefined;
  }

  /** The first wave of the campaign. */
  pasArrayPrepare(): UnitArray {
    const army = this.enemyBuilder.create();
    army.setSide(SIDE_ENEMY);
    return army;
  }

  /** They stand there unseen until their moment comes. */
  addRolesToContainer(units: readonly AIUnit[]): void {
    this.battleLayer.addUnits(units, false);
  }

  get #model() {
    return StoryConfig.getTalkModels(services.story.curStoryBattleId)[0];
  }

  #build(list: readonly (readonly number[])[], side: number) {
    const army = this.soldierBuilder.createStoryUnits(services.story.soldierHeroId, list.map(([at]) => at), list.map(([, skin]) => skin), side);
    army.setSide(side);
    return army;
  }

  // the lead character

  createMainCharacter(): void {
    this.removeCharacter();
    this.addCharacter();
  }

  /** Hidden, where it comes from: the sky in the opening story, else the left. */
  addCharacter(): void {
    const picture = user.appearance.skinModel?.picture;
    if (!picture) return;
    const character = (this.character = UnitMgr.getInstance().createCharacter(picture));
    const { x, y } = UnitMgr.getInstance().getMainCharacterLoc();
    const [skyX, skyY] = parts(StoryConfig.getInitValue('skyPos'));
    if (services.guide.isPlayStory) character.pos(skyX, skyY);
    else character.pos(x - AIConfig.ENTER_OFFSET_X, y);
    character.display.visible = false;
    this.battleLayer.addRole(character.display, POS_LAYER[MAIN_CHARACTER_POS]);
    this.battleLayer.sortRole();
    services.world.addCharacter(character);
  }

  removeCharacter(): void {
    services.world.removeCharacter();
    this.character?.destroy();
    this.character = undefined;
  }

  getCharacter(isEnemy = false): MainCharacter | undefined {
    return isEnemy ? undefined : this.character;
  }

  #renew() {
    if (services.guide.isInStory) this.createMainCharacter();
  }

  // taps

  #tapped() {
    const { story, guide } = services;
    const counts = guide.isPlayStory && !story.isPaused && story.getState() === StoryState.Fight;
    if (counts && this.clickAtkQueue < this.clickLimit) this.clickAtkQueue++;
  }

  update(ms: number): void {
    this.clickAtkTime = Math.max(0, this.clickAtkTime - ms);
    if (!this.clickAtkQueue || this.clickAtkTime) return;
    this.clickAtkTime = this.clickAtkInterval;
    this.clickAtkQueue--;
    if (services.story.characterAtk()) this.character?.play(LeadAction.SHOT);
  }

  // the land

  /** Stories choose their land: a commander falls in his own, though the campaign has gone on to the next. */
  addMap(scene?: number): void {
    if (this.mapEntity) {
      this.mapEntity.setMapId(scene ?? DEFAULT_SCENE);
      return;
    }
    this.mapEntity = new StoryMapEntity();
    this.mapEntity.init(scene ?? user.levels.chapter?.scene);
    this.battleLayer.grpBackground.addChild(this.mapEntity);
  }

  getToastGroup(): Container {
    return this.battleLayer.grpToast;
  }

  clear(): void {
    Object.assign(this, { clickAtkQueue: 0, clickAtkTime: 0 });
    this.battleLayer.clearRaid(true);
    this.removeCharacter();
  }
}
