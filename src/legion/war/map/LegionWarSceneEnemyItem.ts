/*
 * Puts a defender on the land, dressed from his record, and keeps him busy with random actions.
 * Figures are recycled: create() dresses one and places it, and release() stops and undresses it
 * before the pool takes it back. The restless play begins with playTween(), which create() does
 * not call; from then on each round starts the next. The walking moves the inner group, so the
 * figure's own x and y stay at its post.
 */
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import type { Container } from '../../../engine/display/Container.ts';
import { random } from '../../../engine/loop.ts';
import { onReset } from '../../../engine/reset.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { MapFigure } from '../../../heroes/commander/MapFigure.ts';
import { inUniform } from '../../../heroes/commander/uniforms.ts';
import { LegionWarBuildType } from '../LegionWarDefine.ts';
import type { LegionWarEnemyRecord } from '../LegionWarRecord.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarUtils, type Obstacle } from './LegionWarUtils.ts';

const { scale, anchorOffsetX, anchorOffsetY } = LegionWarUtils.playerConfig;
/** One round of what he does, and how far he goes in it. */
const speed = 1000;
/**
 * He is turned back only when already more than this far out, so a step from 20 may still reach
 * 40, and the one after leads back to 20.
 */
const distance = 20;
const actions = ['idle', 'atksus', 'walk', 'vict'] as const;
type Action = (typeof actions)[number];
const scaleXs = [1, -1] as const;
/** Rounds of each action, before he thinks of something else. */
const ROUNDS: Readonly<Record<Action, number>> = { idle: 2, vict: 2, atksus: 3, walk: 3 };
const KEPT = 6;
let pool = new Pool<LegionWarSceneEnemyItem>(KEPT);

const choose = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];

export interface LegionWarSceneEnemyItem extends Skins.LegionWarSceneEnemyItemSkin {}

/** A defender before the building that is fought for. While he waits, he walks up and down and threatens. */
export class LegionWarSceneEnemyItem extends MapFigure implements Obstacle {
  readonly isFigure = true;
  playCount = 0;

  constructor() {
    super();
    this.skinName = 'skins.LegionWarSceneEnemyItemSkin';
    Object.assign(this, { anchorOffsetX, anchorOffsetY });
    this.heroGrp.addComponent(Click).trigger = () => this.clickFunc();
  }

  static create(land: Container, { n = '', ap }: LegionWarEnemyRecord, x: number, y: number): LegionWarSceneEnemyItem {
    const figure = pool.get() ?? new LegionWarSceneEnemyItem();
    figure.nameTxt.text = n;
    // A recycled figure may still show the name from when it was chosen.
    figure.showName(false);
    figure.dress(inUniform(ap, x, false), scale);
    Object.assign(figure, { x, y });
    return land.addChild(figure);
  }

  static release(figure: LegionWarSceneEnemyItem): void {
    // Stopped first, or the running round would go on moving a figure that lies in the pool and
    // would start further rounds.
    stopTweens(figure.mainGrp);
    figure.mainGrp.x = 0;
    figure.playCount = 0;
    figure.undress();
    figure.removeSelf();
    pool.put(figure);
  }

  showName(isChosen: boolean): void {
    this.nameTxt.visible = this.nameImg.visible = isChosen;
  }

  clickFunc(): void {
    const war = LegionWarViewModel.getInst();
    // Marks this defender as the chosen one before the list of defenders opens.
    war.choose(this);
    war.openDefenders(LegionWarBuildType.BUILD_1);
  }

  playTween(): void {
    this.playCount = 0;
    this.#play(choose(actions), choose(scaleXs));
  }

  /** One round: who attacks or walks turns round after it. */
  #play(action: Action, side: number) {
    const { mainGrp, animator } = this;
    const moves = action === 'walk';
    // never far from his post
    const to = moves && side * mainGrp.x < -distance ? -side : side;
    stopTweens(mainGrp);
    this.act(action);
    // The sign gives the side he faces, and the size stays that of the configuration.
    if (animator && (moves || action === 'atksus')) animator.scaleX = to * scale;
    // Who does not walk is moved to where he already is: the tween then only serves as a clock of
    // one second.
    tween(mainGrp).to({ x: mainGrp.x - (moves ? to * distance : 0) }, speed).call(() => {
      this.playCount++;
      // A walk from 0 that begins with side 1 goes to -20, back to 0 and to -20 again; after these
      // three rounds a new action is drawn from there. Idling lasts two rounds.
      if (this.playCount >= ROUNDS[action]) this.playTween();
      else this.#play(action, moves || action === 'atksus' ? -to : to);
    });
  }
}

onReset(() => (pool = new Pool(KEPT)));
