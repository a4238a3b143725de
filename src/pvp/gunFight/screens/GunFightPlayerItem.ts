/*
 * A figure for the demonstration of the lanes, dressed at random and moved by its owner. A walk is
 * a queue of steps: setStep fills it, walk takes the next one, and arrived calls walk again until
 * the queue is empty and the figure stops.
 */
import type { Container } from '../../../engine/display/Container.ts';
import { random } from '../../../engine/loop.ts';
import { AppearanceKind } from '../../../core/kinds/AppearanceKind.ts';
import { MapFigure } from '../../../heroes/commander/MapFigure.ts';
import { uniformOf } from '../../../heroes/commander/uniforms.ts';
import { GunFightConfig } from '../GunFightConfig.ts';
import { GunFightUtils } from '../GunFightUtils.ts';

const SKINS = [100_001, 100_002, 100_003, 100_004];
const SCALE = 0.3;

export interface GunFightPlayerItem extends Skins.GunFightPlayerItemSkin {}

/** Somebody who shows how the lanes are fought for. */
export class GunFightPlayerItem extends MapFigure {
  curRoad = 0;

  constructor() {
    super();
    this.skinName = 'skins.GunFightPlayerItemSkin';
    Object.assign(this, { anchorOffsetX: this.width / 2, anchorOffsetY: GunFightUtils.playerConfig.anchorOffsetY });
  }

  static create(parent: Container, lane: number, isOurs: boolean): GunFightPlayerItem {
    const figure = new GunFightPlayerItem();
    figure.curRoad = lane;
    // With four skins the index runs from 0 to 3, since random() is taken to stay below 1.
    const skin = SKINS[Math.floor(random() * SKINS.length)];
    figure.dress({ [AppearanceKind.SKIN]: uniformOf(skin, skin, isOurs) }, SCALE);
    return parent.addChild(figure);
  }

  setStep(x: number, y: number): void {
    this.steps = [{ x, y }];
    // Time grows with distance, so each walk has the same pace: from (180, 440) to (205, 330) is
    // about 112.8 units, times heroMove2.
    this.moveTime = Math.hypot(x - this.x, y - this.y) * GunFightConfig.heroMove2;
    this.pos(x, y, true);
  }

  pos(x: number, y: number, isWalking: boolean): void {
    // A figure already at the goal doesn't start to walk, and a step that setStep has queued stays
    // in the queue.
    if (x === this.x && y === this.y) return;
    // The walking case goes to the queued step, not to x and y, so steps must be filled first, as
    // setStep does.
    if (isWalking) this.walk();
    else Object.assign(this, { x, y });
  }

  walk(): void {
    const step = this.steps.shift();
    if (step) this.go(step, this.moveTime);
    else this.stop();
  }

  protected override arrived(): void {
    this.walk();
  }

  playAttack(): void {
    this.stop();
    this.act('atksus');
  }

  protected override leftStage(): void {
    super.leftStage();
    this.curRoad = 0;
    this.stop();
  }

  close(): void {
    this.undress();
    this.removeSelf();
  }
}
