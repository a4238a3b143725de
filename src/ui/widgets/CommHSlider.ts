import { CHANGE } from '../../engine/events.ts';
import { HSlider } from '../../engine/components/HSlider.ts';
import type { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

type Handler = (this: any, value: number) => void;

/** A slider whose track is filled up to the value. */
export class CommHSlider extends HSlider {
  declare rectMask?: Rect;
  #changed: { handler: Handler; owner: unknown } | undefined;

  constructor() {
    super();
    this.on(CHANGE, () => this.#changed?.handler.call(this.#changed.owner, this.value));
  }

  /** Called with the value whenever the player moves the slider, until it leaves the stage. */
  setHSliderChangeHandler(handler: Handler, owner?: unknown): void {
    this.#changed = { handler, owner };
  }

  protected override setValue(value: number): void {
    super.setValue(value);
    this.#fill();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    if (this.track) this.track.mask = this.rectMask;
    this.#fill();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#changed = undefined;
  }

  #fill() {
    if (this.rectMask) this.rectMask.width = (this.width / this.maximum) * this.value;
  }
}

registerSkinClass('CommHSlider', CommHSlider);
