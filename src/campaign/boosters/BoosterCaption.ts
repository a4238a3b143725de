import type { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { UIUtils } from '../../ui/UIUtils.ts';

const WORDS = ['zi', 'dong', 'dian', 'ji', 'zhong', 'dd', 'dd', 'dd'];
const RISE = 10;
const RISE_MS = 70;

/** Says in waving letters that the lead character shoots by itself. */
export class BoosterCaption {
  #kind: number | undefined;

  constructor(private readonly group: Group) {
    group.visible = false;
  }

  /** Without a kind nothing is said. */
  show(kind: number | undefined): void {
    if (kind === this.#kind) return;
    this.clear();
    if (!kind) return;
    this.#kind = kind;
    for (const word of WORDS) this.group.addChild(new UiImage(`zjm_fonts_${word}${kind}_png`));
    UIUtils.CommImgEff1(this.group, -RISE, RISE_MS);
  }

  clear(): void {
    this.#kind = undefined;
    const { group } = this;
    stopTweens(group);
    for (const part of group.children) stopTweens(part);
    group.removeChildren();
    group.visible = false;
  }
}
