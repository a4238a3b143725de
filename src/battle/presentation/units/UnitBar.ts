import { ease } from '../../../engine/animation/tweens.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { Entity } from '../Entity.ts';
import type { RoleEntity } from './RoleEntity.ts';

/** Where a bar hangs over its unit, and what it shows first. */
export interface BarSettings {
  offsetY: number;
  scale: number;
  value: number;
  total: number;
}

/** Widths are kept in tenths of a pixel. */
const floor = (width: number) => Math.floor(width * 10) / 10;
const CLOSE_ENOUGH = 0.5;
const LEAST_MS = 100;
const MS_A_PIXEL = 7;
/** The groove shows around the filling. */
const RIM = 2;

/** A bar over a unit. Its filling slides to where the unit's value is. */
export abstract class UnitBar extends Entity {
  static readonly WIDTH = 71;

  protected roleEntity?: RoleEntity;
  protected value = NaN;
  protected total = NaN;
  protected readonly imgbgStr = new UiImage();
  protected readonly imgFull = new UiImage();
  private target = 0;
  private time = 0;
  private duration = 0;

  protected constructor(height: number, groove: string) {
    super();
    const width = UnitBar.WIDTH;
    Object.assign(this.imgbgStr, {
      source: groove, width: width + 2 * RIM, height: height + 2 * RIM,
      anchorOffsetX: width / 2 + RIM, anchorOffsetY: height / 2 + RIM, touchEnabled: false,
    });
    Object.assign(this.imgFull, { height, anchorOffsetX: width / 2, anchorOffsetY: height / 2, touchEnabled: false });
  }

  /** For a unit, also when the bar has served another one before. */
  protected assign(role: RoleEntity) {
    this.roleEntity = role;
    this.value = this.total = NaN;
    this.renderDirty = true;
    return this;
  }

  init({ offsetY, scale, value, total }: BarSettings, zIndex: number, lift: number, filling: string) {
    this.imgFull.source = filling;
    for (const image of [this.imgbgStr, this.imgFull]) {
      image.y = -offsetY * scale - lift;
      this.roleEntity?.addDisplay(image, zIndex);
    }
    this.setCurWidth(this.widthOf(value, total));
    this.isHidden = false;
    this.waitForBody();
  }

  /** Nobody sees a bar without its machine. */
  private waitForBody() {
    const { spine } = this.roleEntity ?? {};
    const show = (isShown: boolean) => (this.imgbgStr.visible = this.imgFull.visible = isShown);
    show(!spine || spine.isloaded);
    if (spine && !spine.isloaded) spine.once(SpineAnimator.ADDED_ARMATURE, () => show(true), this);
  }

  override onExit() {
    this.imgbgStr.removeSelf();
    this.imgFull.removeSelf();
    this.roleEntity = undefined;
    this.time = this.duration = this.target = 0;
  }

  get isHidden() {
    return !this.imgFull.alpha;
  }

  set isHidden(isHidden: boolean) {
    if (isHidden === this.isHidden) return;
    this.imgbgStr.alpha = this.imgFull.alpha = isHidden ? 0 : 1;
    this.renderDirty = true;
  }

  hpCurWidth() {
    return this.imgFull.width;
  }

  setCurWidth(width: number) {
    this.imgFull.width = width;
  }

  /** Slides there from now on. */
  protected show(value: number, total: number) {
    if (value === this.value && total === this.total) return;
    this.value = value;
    this.total = total;
    this.target = this.widthOf(value, total);
    this.duration = LEAST_MS + MS_A_PIXEL * Math.abs(this.hpCurWidth() - this.target);
    this.time = 0;
    this.renderDirty = true;
  }

  /** Each step begins at the present width, so the bar comes in fast. */
  protected slide(dt: number) {
    const width = this.hpCurWidth();
    if (Math.abs(width - this.target) <= CLOSE_ENOUGH) {
      this.setCurWidth(this.target);
      this.renderDirty = false;
      return;
    }
    this.time = Math.min(this.duration, this.time + dt);
    this.setCurWidth(floor(width + (this.target - width) * ease.sineOut(this.time / this.duration)));
  }

  private widthOf(value: number, total: number) {
    return total > 0 ? floor((value / total) * UnitBar.WIDTH) : 0;
  }
}
