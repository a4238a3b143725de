import { burst } from '../../battle/presentation/effects/Sparks.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { MathUtils } from '../../core/values/MathUtils.ts';
import { ease, tween } from '../../engine/animation/tweens.ts';
import type { Group } from '../../engine/components/Group.ts';
import { now } from '../../engine/loop.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { singleton } from '../../framework/singleton.ts';
import { BravePlayerCharacter, CharacterState } from './BravePlayerCharacter.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';

/** An enemy, and whether it came in from the right. */
type Enemy = SpineAnimator & { currDir: boolean; isSeen: boolean };

const RIGHT = 1;
/** Height of the fight above the lower edge of its group. */
export const GROUND = 100;
/** How far from the fight's ground enemies begin to show: beyond it phones end, but wide screens don't. */
const FADE = { from: 30, ms: 400 };
/** New enemies come in so near to an edge, and those after them so far behind each other. */
const EDGE = 50;
const SPACING = [70, 100] as const;
/** Machines are wider than the gaps between them: every second one walks further back. */
const BEHIND = { up: 34, scale: 0.8 } as const;
const DROP_SCALE = 0.4;
/** How long an icon flies to the chest for each 100 pixels. */
const FLIGHT = 130;

const { randomNum, getNumberInNormalDistribution } = MathUtils;

/** An endless skirmish that stands for the idle income: whoever comes near the commander falls, and leaves something behind. */
export class BraveTrialsFight {
  static readonly SCALE = 0.85;
  leftEnemy: Enemy[] = [];
  rightEnemy: Enemy[] = [];
  /** The fallen: their figures are used again. */
  poolEnemy: Enemy[] = [];
  enemyIdList: number[] = [];
  lastTime = 0;
  intervalTime = 4000;
  attackDistance = 90;
  updateEnemyNum = [2, 3];
  igmStr = '';
  /** Where the income gathers. */
  chest = { x: 424, y: 156 };
  /** The side that the next group comes from: 1 is the right. */
  currDirection = 0;
  player: BravePlayerCharacter | undefined;
  grpRole: Group | undefined;

  static getInstance(): BraveTrialsFight {
    return singleton(BraveTrialsFight);
  }

  /** Reads the settings; empty ones leave things as they are. */
  init(): void {
    const barrier = BraveTrialsConfig.getBarrierLevelData(BraveTrialsModel.getInstance().data.o);
    this.igmStr = (barrier && ItemConfig.getData(barrier.baserewards.split(':')[0])?.icon) ?? '';
    this.currDirection = randomNum(0, 1);
    const [distance, , count, seconds] = String(BraveTrialsConfig.getInit().fightShow ?? '').split(';');
    if (distance) this.attackDistance = Number.parseInt(distance, 10);
    if (count) this.updateEnemyNum = count.split(',').map((bound) => Number.parseInt(bound, 10));
    if (seconds) this.intervalTime = Number.parseInt(seconds, 10) * 1000;
  }

  start(group: Group, enemies: number[]): void {
    Object.assign(this, { grpRole: group, enemyIdList: enemies, lastTime: 0 });
    const player = (this.player = BravePlayerCharacter.create());
    player.setContainer(group);
    player.init(user.appearance.skinModel?.picture ?? '');
    player.pos(group.width / 2, group.height - GROUND);
    group.addChild(player.avatar);
  }

  /** A frame of the scene. */
  update(): void {
    if (!this.player) return;
    if (this.enemyIdList.length) this.spawn();
    for (const enemy of this.leftEnemy) enemy.x++;
    for (const enemy of this.rightEnemy) enemy.x--;
    for (const enemy of [...this.leftEnemy, ...this.rightEnemy]) this.show(enemy);
    this.player.updateMove();
    this.act(this.player);
  }

  clear(): void {
    this.player?.destroy();
    this.player = undefined;
    for (const enemy of [...this.leftEnemy, ...this.rightEnemy, ...this.poolEnemy]) {
      enemy.removeSelf();
      enemy.destroy();
    }
    Object.assign(this, { leftEnemy: [], rightEnemy: [], poolEnemy: [], enemyIdList: [] });
  }

  private spawn() {
    const time = now();
    // the first group comes at once
    if (this.lastTime && time - this.lastTime < this.intervalTime) return;
    this.lastTime = time;
    const isRight = this.currDirection === RIGHT;
    this.currDirection = isRight ? 0 : RIGHT;
    const { width } = this.grpRole!;
    const first = isRight ? randomNum(width - EDGE, width) : randomNum(0, EDGE);
    const count = randomNum(this.updateEnemyNum[0], this.updateEnemyNum[1]);
    for (let place = 0; place < count; place++) {
      const id = this.enemyIdList[randomNum(0, this.enemyIdList.length - 1)];
      const spacing = randomNum(...SPACING) * (isRight ? 1 : -1);
      this.addEnemy(id, isRight, first + place * spacing, place % 2 === 1);
    }
  }

  private addEnemy(id: number, isRight: boolean, x: number, isBehind: boolean) {
    const picture = TableReader.getConfig().skin_base?.get(id)?.picture;
    if (!picture) return;
    const scale = BraveTrialsFight.SCALE * (isBehind ? BEHIND.scale : 1);
    // those that still fall keep their figures
    const kept = this.poolEnemy.find(({ name, parent }) => name === picture && !parent);
    if (kept) this.poolEnemy.splice(this.poolEnemy.indexOf(kept), 1);
    kept?.clear();
    const enemy = Rorizedova.createArmature(picture, kept) as Enemy;
    Object.assign(enemy, {
      x, y: this.grpRole!.height - GROUND - (isBehind ? BEHIND.up : 0), scaleX: isRight ? scale : -scale, scaleY: scale, currDir: isRight, alpha: 0, isSeen: false,
    });
    enemy.play('walk', true);
    this.grpRole!.addChildAt(enemy, isBehind ? 0 : this.grpRole!.numChildren);
    (isRight ? this.rightEnemy : this.leftEnemy).push(enemy);
  }

  /** The first of a group stands within the picture already, the others come into it. */
  private show(enemy: Enemy) {
    if (enemy.isSeen || enemy.x < -FADE.from || enemy.x > this.grpRole!.width + FADE.from) return;
    enemy.isSeen = true;
    tween(enemy).to({ alpha: 1 }, FADE.ms);
  }

  private act(player: BravePlayerCharacter) {
    if (player.spineAction === 'atksus') return;
    const enemy = this.nearest(player.avatar.x);
    if (!enemy) {
      if (player.spineAction !== 'idle') player.play('idle', true);
      return;
    }
    player.setPlayerDirection(enemy.currDir);
    if (Math.abs(enemy.x - player.avatar.x) < this.attackDistance) {
      this.playEnemyHurtAction(enemy);
      player.playAtkAction();
      this.remove(enemy);
      return;
    }
    const action = player.state === CharacterState.WALK ? 'walk' : 'idle';
    if (player.spineAction !== action) player.play(action, true);
  }

  private nearest(x: number): Enemy | undefined {
    const { width } = this.grpRole!;
    let nearest: Enemy | undefined;
    for (const enemy of [...this.leftEnemy, ...this.rightEnemy]) {
      const isInside = enemy.x > 0 && enemy.x < width;
      if (isInside && (!nearest || Math.abs(enemy.x - x) < Math.abs(nearest.x - x))) nearest = enemy;
    }
    return nearest;
  }

  private playEnemyHurtAction(enemy: Enemy) {
    enemy.play('hurt');
    enemy.clear();
    enemy.after(() => {
      if (enemy.parent) burst(enemy.parent, enemy, (enemy.display?.bone('chest')?.y ?? 0) * enemy.scaleY);
      enemy.play('die');
      enemy.clear();
      enemy.after(() => enemy.removeSelf());
    });
  }

  /** What has fallen leaves some of the income, which flies to the rest of it. */
  private remove(enemy: Enemy) {
    const [least, most] = String(BraveTrialsConfig.getInit().fightDrop).split(',').map(Number);
    for (let left = randomNum(least, most); left > 0; left--) this.drop(enemy);
    const side = enemy.currDir ? this.rightEnemy : this.leftEnemy;
    side.splice(side.indexOf(enemy), 1);
    this.poolEnemy.push(enemy);
  }

  private drop({ x, y, height }: Enemy) {
    const middle = y - height / 2;
    const icon = Object.assign(ComponentPool.getImage(this.igmStr), { x, y: middle, scaleX: DROP_SCALE, scaleY: DROP_SCALE });
    const lies = {
      x: Math.floor(getNumberInNormalDistribution(x + 20, 40)), y: Math.floor(getNumberInNormalDistribution(middle + height / 3, 20)),
    };
    this.grpRole!.addChild(icon);
    tween(icon)
      .to(lies, 400, ease.bounceInOut)
      .wait(200)
      .to(this.chest, FLIGHT * Math.max(1, Math.floor((this.chest.x - lies.x) / 100)))
      .call(() => {
        ComponentPool.release(icon);
        EventMgr.inst.event(GameEvent.BRAVETRAIN);
      });
  }
}
