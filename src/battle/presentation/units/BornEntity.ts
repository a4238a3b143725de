import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { Group } from '../../../engine/components/Group.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { Entity } from '../Entity.ts';

/** Whoever appears. */
interface Role {
  addDisplay(display: DisplayObject, zIndex?: number): void;
}

const CLIP = 'jscs_mc_g';
/** Over everything else of the unit. */
const BORN_Z = 9;
const OFFSET = { x: -220, y: -450 };

/** The flash in which an enemy appears. */
export class BornEntity extends Entity {
  readonly body = Object.assign(new Group(), { touchEnabled: false, touchChildren: false });
  private clip?: MCComponent;

  private constructor(private role?: Role) {
    super();
  }

  static create(role: Role) {
    return new BornEntity(role);
  }

  play() {
    MCComponent.release(this.clip);
    this.clip = MCComponent.obtain(CLIP, 1);
    this.body.addChild(this.clip.movieClip);
    this.role?.addDisplay(this.body, BORN_Z);
  }

  override onEnter() {
    Object.assign(this.body, OFFSET);
  }

  override onExit() {
    MCComponent.release(this.clip);
    this.clip = this.role = undefined;
    this.body.removeSelf();
  }

  override render() {}
}
