import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { MCDataCaches } from '../../../core/clips/MCDataCaches.ts';
import { Group } from '../../../engine/components/Group.ts';
import { Entity } from '../Entity.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { RoleDisplayZIndex } from '../units/RoleDisplayZIndex.ts';
import type { EffectType } from './EffectType.ts';

/** Where a clip sits on a figure. */
type Place = Partial<Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', number>>;

/** In place of a bone: so far below the unit's bars that the first mark lies at their end. */
const BAR = { name: 'bar', below: 67 };
/** A mark reaches so far to the left and right of its anchor; the battlefield ends here, with so much room. */
const MARK = { left: 39, right: 5, field: 720, room: 4 };
/** What lasts is drawn for a body of this size, with so much room about it. */
const DRAWN = { width: 150, height: 150, room: 40, wide: 1.15 };
/** What lies about a whole body would hide the face of a machine larger than this: there it stays low, to a share of its height, and thin. */
const LOW = { from: 190, to: 0.42, alpha: 0.7 };
/** The slot of a machine's shadow. */
const SHADOW = 'shadow';
/** What holds the body is drawn so large; its rim runs so far outside of the machine. */
const HULL = { width: 150, height: 146, room: 8 };
/** Fire covers a figure at first, then burns low on it: battle milliseconds, how long it sinks, and to which share of its height. */
const SINKS = { clip: 'zd_mc_fire', at: 700, ms: 300, to: 0.5 };

/** A clip that sits on a bone of a figure. */
export class EffectEntity extends Entity {
  /** Battle milliseconds since it came. */
  duration = 0;
  /** The effect that comes after it is there. */
  isFollowed = false;
  /** The figure's bones are there. */
  private isPlaced = false;
  /** By which it is as high as the machine. */
  private height = 1;
  private readonly body = Object.assign(new Group(), { width: 0, height: 0, touchEnabled: false, touchChildren: false });
  private mc?: MCComponent;

  private constructor(private role: RoleEntity | undefined, readonly eft: EffectType) {
    super();
  }

  static create(role: RoleEntity, type: EffectType) {
    return new EffectEntity(role, type);
  }

  /** The place of a bone on the battlefield; an empty one when there is no such bone. */
  static getEffectShowPos(role: RoleEntity, bone: string | undefined): Place {
    const pose = bone ? role.spine?.display?.bone(bone) : undefined;
    if (!pose) return {};
    const scale = role.getScale();
    return { ...pose, x: (role.isRightSide ? pose.x : -pose.x) * scale, y: pose.y * scale };
  }

  get eid() {
    return this.eft.id;
  }

  override onEnter() {
    const { role, eft } = this;
    if (!role) return;
    this.duration = 0;
    const picture = role.isRightSide ? eft.effecticonu! : eft.effecticond!;
    this.mc = MCComponent.obtain(picture, Number(eft.duringtype) === 1 ? -1 : 1);
    MCDataCaches.recordSkill(picture);
    this.updateAnchor(Number(eft.anchorx ?? 0), Number(eft.anchory ?? 0));
    this.body.addChild(this.mc.movieClip);
    this.body.name = `${role.uid}_EffectEntity`;
    this.place(role);
    role.addDisplay(this.body, RoleDisplayZIndex.EFFECT);
  }

  override onExit() {
    MCComponent.release(this.mc);
    this.mc = undefined;
    this.body.removeSelf();
    this.role = undefined;
  }

  render(dt: number) {
    this.duration += dt;
    const { role } = this;
    if (!role) return;
    if (!this.isPlaced) this.place(role);
    if (this.isAboutBody && this.eft.effecticonu === SINKS.clip) this.sink();
  }

  updateAnchor(anchorOffsetX: number, anchorOffsetY: number) {
    if (this.mc) Object.assign(this.mc.movieClip, { anchorOffsetX, anchorOffsetY });
  }

  setBodyVis(visible: boolean) {
    this.body.visible = visible;
  }

  /** It lasts, and surrounds the figure: marks beside it have anchors, and what is over its head stays small. */
  private get isAboutBody() {
    const { duringtype, anchorx, bones } = this.eft;
    return Number(duringtype) === 1 && !Number(anchorx) && bones !== 'head';
  }

  private place(role: RoleEntity) {
    this.isPlaced = !role.spine || role.spine.isloaded;
    const { bones } = this.eft;
    Object.assign(this.body, bones === BAR.name ? { x: this.inwards(role.x), y: BAR.below - role.barHeight } : EffectEntity.getEffectShowPos(role, bones));
    if (this.isAboutBody) this.fit(role);
  }

  /** By how much a mark moves to be seen whole, where its unit stands at the edge of the screen. */
  private inwards(x: number) {
    // it is still on its way
    if (x < 0 || x > MARK.field) return 0;
    const anchor = x - Number(this.eft.anchorx ?? 0);
    const [left, right] = [anchor - MARK.left - MARK.room, anchor + MARK.right + MARK.room];
    return Math.max(0, -left) - Math.max(0, right - MARK.field);
  }

  /** As large as the machine is: a tank is half of a robot. Clips stand on their foot, and what holds the body lies all about it. */
  private fit(role: RoleEntity) {
    if (this.eft.bones === 'chest') {
      this.surround(role);
      return;
    }
    const [chest, head] = ['chest', 'head'].map((bone) => EffectEntity.getEffectShowPos(role, bone).y);
    if (chest === undefined || head === undefined) return;
    const hull = this.hullOf(role);
    // who flies has nothing at the foot: what they have on them begins where their machine does
    if (hull) Object.assign(this.body, { x: hull.middle, y: Math.min(Number(this.body.y), hull.bottom) });
    this.body.scaleX = hull ? hull.width / DRAWN.width : DRAWN.wide;
    this.body.scaleY = this.height = (2 * (chest - head) + DRAWN.room) / DRAWN.height;
    if (!hull || hull.height <= LOW.from) return;
    this.body.scaleY = this.height = (hull.height * LOW.to) / DRAWN.height;
    this.body.alpha = LOW.alpha;
  }

  /** The machine without its shadow: a long barrel moves its middle off the foot. */
  private hullOf(role: RoleEntity) {
    const box = role.spine?.display?.boxWithout(SHADOW);
    if (!box?.width) return undefined;
    const scale = role.getScale();
    const middle = (box.x + box.width / 2) * scale;
    return {
      middle: role.isRightSide ? middle : -middle, width: box.width * scale,
      bottom: (box.y + box.height) * scale, height: box.height * scale,
    };
  }

  private surround(role: RoleEntity) {
    const hull = this.hullOf(role);
    if (!hull) return;
    this.body.x = hull.middle;
    this.body.y = hull.bottom + HULL.room;
    this.body.scaleX = (hull.width + HULL.room * 2) / HULL.width;
    this.body.scaleY = (hull.height + HULL.room * 2) / HULL.height;
  }

  /** Whoever burns for rounds can still be seen. */
  private sink() {
    const { at, ms, to } = SINKS;
    const share = Math.max(0, Math.min(1, (this.duration - at) / ms));
    this.body.scaleY = this.height * (1 - share * (1 - to));
  }
}
