import { DESIGN_WIDTH, fullWidth } from '../core/screenBorders.ts';
import { host } from '../engine/host.ts';
import { App } from '../framework/App.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { WindowFit } from '../framework/behaviors/WindowFit.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';
import { type BuildName, BUILDINGS } from './buildings.ts';
import { HomeBuild } from './HomeBuild.ts';

const MAPWIDTH = 2048;
const BOTTOM_BAR = 105;
const DECORATION = 'zjm_img_jq_png';
/** Where a phone's view of the map begins. */
const START = { wide: 519, usual: 638 };

const NAMES = Object.keys(BUILDINGS) as BuildName[];

export interface HomeBaseView extends Skins.HomeBaseViewSkin {}

/** The map of the player's base, with a building for each of seven systems. Phones scroll it. */
@UIDef(['skins.HomeBaseViewSkin', 'skins.HomeBuildSkin'], Layer.Fight)
export class HomeBaseView extends UIView {
  declare btnFort: HomeBuild;
  declare btnLegion: HomeBuild;
  declare btnCross: HomeBuild;
  declare btnEvents: HomeBuild;
  declare btnDungeons: HomeBuild;
  declare btnArena: HomeBuild;
  declare btnExpe: HomeBuild;

  protected override init(): void {
    super.init();
    for (const name of NAMES) this[name] = this[BUILDINGS[name].holder].addChild(new HomeBuild(name));
    (host.isMobile ? this.imgMobile : this.imgPc).source = DECORATION;
    this.addComponent(WindowFit).fit = () => this.resize();
  }

  override open(): void {
    super.open();
    this.locationMap();
    for (const drive of this.#traffic) drive.play();
  }

  override close(): void {
    super.close();
    for (const drive of this.#traffic) drive.stop();
  }

  override destroy(): void {
    super.destroy();
    for (const name of NAMES) this[name].dispose();
  }

  resize(): void {
    const { isMobile } = host;
    this.grpBeside.visible = !isMobile;
    this.#fitHeight();
    const wider = fullWidth() - this.scContent.width;
    this.scContent.width = fullWidth();
    // whoever turns a tablet goes on looking at the same place
    this.grpContent.scrollH -= wider / 2;
    this.scContent.policyH = this.scContent.policyV = isMobile ? 'auto' : 'off';
    this.grpMap.width = MAPWIDTH;
    this.grpMap.left = isMobile ? 0 : undefined;
    this.grpMap.horizontalCenter = isMobile ? undefined : 0;
    for (const { holder, offset } of Object.values(BUILDINGS)) this[holder].horizontalCenter = offset;
  }

  /** Shows the middle of the base. */
  locationMap(): void {
    this.#fitHeight();
    const start = App.StageUtils.getWidth() > DESIGN_WIDTH ? START.wide : START.usual;
    this.grpContent.scrollH = host.isMobile ? start : 0;
  }

  /** Vehicles on the roads. */
  get #traffic() {
    return [this.aniTruck, this.aniJeep, this.aniApc];
  }

  #fitHeight() {
    this.scContent.stopAnimation();
    Object.assign(this.scContent, { top: -App.StageUtils.above, height: App.StageUtils.getHeight() - BOTTOM_BAR });
  }
}
