import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { DESIGN_WIDTH } from '../../core/screenBorders.ts';
import { App } from '../../framework/App.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';

export interface WideLand extends Skins.WideLandSkin {}

/** The ground of a map or a hall, which large screens don't end. `beside` names the same photo as "..._beside_jpg". */
export class WideLand extends Component {
  source = '';
  beside = '';
  depth = 1560;
  /** Tablets show the whole of one that is 1040 wide. */
  breadth = DESIGN_WIDTH;
  /** On very tall screens it goes on above. The ground of a game ends there. */
  hasSky = true;

  constructor() {
    super();
    this.skinName = 'skins.WideLandSkin';
    this.touchEnabled = this.touchChildren = false;
    this.addComponent(WindowFit).fit = () => this.#softenSides();
  }

  /** Without a seam it comes into what goes on beside it. */
  #softenSides() {
    const { breadth } = this;
    this.width = breadth;
    this.imgRight.x = 2 * breadth - 1;
    const isWide = App.StageUtils.getWidth() > breadth;
    this.imgBlurred.visible = this.imgSoft.visible = isWide;
    this.imgLand.mask = isWide ? this.imgSoft : undefined;
  }
}

registerSkinClass('WideLand', WideLand);
