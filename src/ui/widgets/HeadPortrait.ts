import { restingScale } from '../../engine/animation/restingScale.ts';
import { Component } from '../../engine/components/Component.ts';
import type { FingerEvent } from '../../engine/events.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { Click } from '../../framework/behaviors/Click.ts';

const PLAIN_FRAME = 'zjm_img_pzk1_png';
/** A title on a head that stands smaller than this is as large as there: its words are to be read. It grows upwards, off the face. */
const TITLE = { width: 132, height: 33, bottom: 17, smallest: 0.75 };

/** Within the frame; below a title it stays whole. */
const FACE = { alone: { left: 6, right: 6, top: 6, bottom: 7 }, titled: { left: 12, right: 12, top: 17, bottom: 7 } };

/** A player's head in its frame, with level, advance and title where they are given. */
export class HeadPortrait extends Component {
  declare avatar: UiImage;
  declare imgFrame: UiImage;
  declare grpLv: Group;
  declare labLv: Label;
  declare lbadv: Label;
  declare imgTitle: UiImage;
  showFrame = true;

  init(head?: number | string, level?: number | string, advance?: number | string): void {
    this.setHead(head);
    this.setLv(level);
    this.setAdv(advance);
    this.setTitle();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    const share = Math.max(1, TITLE.smallest / restingScale(this));
    const height = TITLE.height * share;
    Object.assign(this.imgTitle, { width: TITLE.width * share, height, top: TITLE.bottom - height });
  }

  /** A number stands for the picture of that name. */
  setHead(head?: number | string): void {
    this.avatar.source = typeof head === 'number' ? `${head}_png` : head;
  }

  setLv(level?: number | string): void {
    this.grpLv.visible = Boolean(level);
    this.labLv.text = String(level ?? '');
  }

  setAdv(advance?: number | string): void {
    this.lbadv.visible = Boolean(advance);
    this.lbadv.text = `+${advance}`;
  }

  setTitle(key?: string): void {
    this.imgTitle.visible = Boolean(key);
    this.imgTitle.source = key;
    Object.assign(this.avatar, key ? FACE.titled : FACE.alone);
  }

  setQuality(key?: string): void {
    if (key) this.imgFrame.source = key;
  }

  clear(): void {
    this.avatar.source = undefined;
    this.imgFrame.source = PLAIN_FRAME;
    this.grpLv.visible = false;
  }

  setInfoEnabled(action: (event: FingerEvent) => unknown, enabled = true): void {
    if (enabled) (this.getComponent(Click) ?? this.addComponent(Click)).trigger = action;
    else if (this.getComponent(Click)) this.removeComponent(Click);
  }

  /** Heads look the same whatever their player wears. */
  appearance(_value: unknown): void {}
}

registerSkinClass('HeadPortrait', HeadPortrait);
