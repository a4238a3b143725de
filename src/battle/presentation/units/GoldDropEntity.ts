import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import { MathUtils } from '../../../core/values/MathUtils.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { Group } from '../../../engine/components/Group.ts';
import { ease, tween } from '../../../engine/animation/tweens.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { Entity } from '../Entity.ts';
import type { Figure } from '../Figure.ts';

const SPREAD = 50;
const FALLS_FROM = -130;
const FALL_MS = 250;
const GAP_MS = 20;
const SCALE = 0.4;

/** What an enemy leaves behind: coins that lie where it has fallen, until the stage collects them. */
export class GoldDropEntity extends Entity {
  /** Lies on the stage's layer of drops. */
  readonly dropDisplay = Object.assign(new Group(), { width: 1, height: 1, touchEnabled: false, touchChildren: false });

  private constructor(private readonly role: Figure) {
    super();
  }

  static create(role: Figure) {
    return new GoldDropEntity(role);
  }

  drop() {
    Object.assign(this.dropDisplay, this.role.getCenterCoord());
    for (const { source, min, max } of dropItems()) {
      this.createDropItems(MathUtils.randomNum(min, max), source);
    }
  }

  createDropItems(count: number, source: string, scale = SCALE) {
    const speed = battleSpeed.getTimeScale();
    const spread = () => MathUtils.getNumberInNormalDistribution(0, SPREAD);
    for (let i = 0; i < count; i++) {
      const image = Object.assign(ComponentPool.getImage(source), {
        x: spread(), y: FALLS_FROM, scaleX: scale, scaleY: scale, touchEnabled: false,
      });
      this.dropDisplay.addChild(image);
      tween(image).wait((i * GAP_MS) / speed).to({ y: spread() }, FALL_MS / speed, ease.bounceInOut);
    }
  }

  override onExit() {
    // who is taken off the field alive leaves nothing
    if (!this.dropDisplay.numChildren) this.dropDisplay.removeSelf();
  }

  render() {}
}

/** Entries as "gold_png;3:6": a picture, and the least and most of it. */
function dropItems() {
  const setting = String(TableReader.getInit('dragon_init').dropItem ?? '');
  return setting.split(',').filter(Boolean).map((entry) => {
    const [source, counts = '0:0'] = entry.split(';');
    const [min, max] = counts.split(':').map(Number);
    return { source, min, max };
  });
}
