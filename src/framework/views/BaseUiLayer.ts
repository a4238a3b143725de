import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { Bitmap } from '../../engine/display/Bitmap.ts';
import { blurred } from '../../engine/display/photograph.ts';
import { buttonOf, hitTest, upFrom } from '../../engine/display/hits.ts';
import { comesOver, comesWith, isStep, leaves, renew } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import type { BaseUiView, ShadowConfig } from './BaseUiView.ts';
import { Click } from '../behaviors/Click.ts';

const SHADE_ALPHA = 0.6;
const BRIGHT_ALPHA = 0.1;
const BLACK = 0;

/** A full-size layer of views. One shade lies under the topmost view that wants one. */
export class BaseUiLayer extends Group {
  shadowRect: Rect | undefined;
  shadowBindView: BaseUiView | undefined;
  #blurred: { view: BaseUiView; picture: Bitmap } | undefined;
  /** What lies below the shade can't be read. Below a plain one all is in sight. */
  #isBlurring = false;

  constructor(name: string) {
    super();
    Object.assign(this, { name, width: '100%', height: '100%', touchEnabled: false });
  }

  addBaseView(view: BaseUiView) {
    this.addChild(view);
    comesOver(view, view.hasShade());
    if (view.hasShade()) this.shadow(view);
  }

  /** Over all others here. */
  raise(view: BaseUiView) {
    if (this.getChildAt(this.numChildren - 1) === view) return;
    view.topView();
    comesOver(view, view.hasShade());
    if (view.hasShade()) this.shadow(view);
  }

  removeBaseView(view: BaseUiView) {
    leaves(view, view.fillsScreen());
    this.removeChild(view);
    // nor does it stay in the picture of what lies below another one
    this.#blur();
    if (this.shadowBindView === view) this.shadowBindView = undefined;
    this.findNextShadowView();
  }

  /** Puts the shade directly under a view. */
  shadow(view: BaseUiView) {
    const config = view.getShadowConfig();
    // of two pop-ups the upper one is read: their heads would lie over each other
    const below = this.children.slice(0, this.getChildIndex(view)) as Partial<BaseUiView>[];
    this.#isBlurring = config?.isBlurring ?? below.some((other) => other.hasShade?.() && !other.fillsScreen?.());
    this.#blur(view, this.#isBlurring);
    this.shadowRect?.removeSelf();
    const shade = this.createShadow(config);
    this.addChildAt(shade, this.getChildIndex(view));
    shade.visible = true;
    comesWith(shade, view, shade.fillAlpha <= BRIGHT_ALPHA);
    this.shadowBindView = view;
  }

  findNextShadowView() {
    for (let i = this.numChildren - 1; i >= 0; i--) {
      const view = this.getChildAt(i) as Partial<BaseUiView>;
      if (!view.hasShade?.()) continue;
      this.shadow(view as BaseUiView);
      return;
    }
    this.disableShadow();
  }

  /** Puts a picture of all that lies below a view in its place. */
  #blur(view?: BaseUiView, isWanted = false) {
    if (view && this.#blurred?.view === view) return;
    this.#blurred?.picture.removeSelf();
    this.#blurred?.picture.texture?.destroy();
    this.#blurred = undefined;
    if (!view || !isWanted || !this.parent) return;
    const layers = this.parent.children;
    const over = [...this.children.slice(this.getChildIndex(view)), ...layers.slice(layers.indexOf(this) + 1)];
    if (this.shadowRect && this.shadowBindView === view) over.push(this.shadowRect);
    const texture = blurred(this.parent, over);
    if (!texture) return;
    const picture = Object.assign(new Bitmap(texture), { width: '100%', height: '100%' });
    this.#blurred = { view, picture: this.addChildAt(picture, this.getChildIndex(view)) };
  }

  /** Whoever taps on there turns to another hero, thing or ware, but means no button that lay in the dark: it may cost something. */
  #tapBeside(event: FingerEvent) {
    const shade = this.shadowRect!;
    const { stage } = shade;
    const isDark = shade.fillAlpha > BRIGHT_ALPHA;
    this.shadowBindView?.onShadowTouchClose(event);
    const below = stage && isDark ? buttonOf(hitTest(stage, event.stageX, event.stageY)) : undefined;
    const isButton = below && (below.taps === 'once' || isStep(below.taps));
    if (isButton && !upFrom(below).some((part) => part instanceof ListRow || part.taps === 'tab')) renew(below);
  }

  disableShadow() {
    this.#blur();
    if (this.shadowRect) this.shadowRect.visible = false;
    this.shadowRect?.removeSelf();
    this.shadowBindView = undefined;
  }

  createShadow({ alpha = SHADE_ALPHA, color = BLACK }: ShadowConfig = {}) {
    if (!this.shadowRect) {
      this.shadowRect = Object.assign(new Rect(), { width: '100%', height: '100%', taps: 'exit' });
      this.shadowRect.addComponent(Click).trigger = (event) => this.#tapBeside(event);
    }
    this.shadowRect.fillAlpha = alpha;
    this.shadowRect.fillColor = color;
    return this.shadowRect;
  }
}
