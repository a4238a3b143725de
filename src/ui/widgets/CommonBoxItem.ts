import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { UiImage } from '../../engine/components/UiImage.ts';

export interface BoxItemData {
  state: number;
  /** Pictures of the closed and of the opened box. */
  boxSource: string;
  openBoxSource: string;
  /** Whether the box shines while it can be claimed. */
  openShine?: boolean;
}

const SIZE = 90;
/** It shakes about its middle. */
const BOX = { width: SIZE, height: SIZE, horizontalCenter: 0, bottom: 10, anchorOffsetX: SIZE / 2, anchorOffsetY: SIZE / 2 };
const SHINE = { x: -85, y: -85, alpha: 1, touchEnabled: false, touchChildren: false };
const SHINE_CLIP = 'bx_mc_gx';
const STAMP = { scaleX: 0.8, scaleY: 0.8, horizontalCenter: 0, verticalCenter: 0, touchEnabled: false };
const STAMP_SOURCE = 'zhzy_fonts_ylq_png';
const DOT = { right: 0, top: -6, width: 28, height: 28, touchEnabled: false };

/** The box of a reward: it shakes and shines under a red dot while it can be claimed, and lies open afterwards. */
export class CommonBoxItem extends Component {
  tData: BoxItemData | undefined = undefined;
  imgBox: UiImage | undefined = undefined;
  grpEffect: Group | undefined = undefined;
  imgRece: UiImage | undefined = undefined;
  shineMc: MCComponent | undefined = undefined;
  readonly #dot = this.addChild(Object.assign(new UiImage('zr_img_hd_png'), DOT));

  constructor() {
    super();
    this.width = this.height = SIZE;
  }

  setData(data: BoxItemData): void {
    this.tData = data;
    this.#draw(data);
  }

  /** 0 leaves that axis as it is. */
  setGrpEffectPos(x?: number, y?: number): void {
    const group = this.#effects();
    if (x) group.x = x;
    if (y) group.y = y;
  }

  addEffect(): void {
    this.removeEffect();
    this.shineMc = MCComponent.obtain(SHINE_CLIP, -1);
    this.shineMc.movieClip.blendMode = 'add';
    this.#effects().addChild(this.shineMc.movieClip);
  }

  removeEffect(): void {
    this.grpEffect?.removeChildren();
    MCComponent.release(this.shineMc);
    this.shineMc = undefined;
  }

  /** Its parts serve other boxes meanwhile. */
  protected override enteredStage(): void {
    super.enteredStage();
    if (this.tData) this.#draw(this.tData);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.removeEffect();
    for (const part of [this.imgBox, this.grpEffect]) if (part) ComponentPool.release(part);
    this.imgBox = this.grpEffect = undefined;
  }

  #draw({ state, boxSource, openBoxSource, openShine }: BoxItemData) {
    this.imgBox ??= this.addChildAt(Object.assign(ComponentPool.getImage(''), BOX), 0);
    this.#effects();
    const { imgBox } = this;
    if (this.imgRece) this.imgRece.visible = false;
    stopTweens(imgBox);
    this.removeEffect();
    this.#dot.visible = state === RewardState.NOTGET;
    imgBox.rotation = 0;
    imgBox.source = state === RewardState.HASGET ? openBoxSource : boxSource;
    if (state === RewardState.HASGET) this.#stamp();
    if (state !== RewardState.NOTGET) return;
    tween(imgBox, { loop: true }).to({ rotation: -5 }, 160).to({ rotation: 5 }, 300);
    if (openShine) this.addEffect();
  }

  /** Light shines from behind the box: before it, it would make it white. */
  #effects() {
    this.grpEffect ??= this.addChildAt(Object.assign(ComponentPool.getGroup(), SHINE), 0);
    return this.grpEffect;
  }

  #stamp() {
    this.imgRece ??= this.addChild(Object.assign(new UiImage(STAMP_SOURCE), STAMP));
    this.imgRece.visible = true;
  }
}

registerSkinClass('CommonBoxItem', CommonBoxItem);
