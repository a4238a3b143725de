import { fullWidth, screenBorders } from '../../core/screenBorders.ts';
import { services } from '../../core/services.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { App } from '../../framework/App.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import type { HeadPortrait } from '../../ui/widgets/HeadPortrait.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { FortMapView } from './FortMapView.ts';

/** A fort as a whole screen: its land, and what the screens of the own fort and of others lay over it. */
export abstract class FortLandView extends UIView {
  declare grpMap: Group;
  declare group: Group;
  declare imgVeil: UiImage;
  declare avatar: HeadPortrait;
  declare imgTitle: UiImage;
  mapView!: FortMapView;

  override hasShade(): boolean {
    return true;
  }

  /** Its land covers all below it: what was there before stays bright until it comes. */
  override getShadowConfig() {
    return { alpha: 0 };
  }

  override isPlace(): boolean {
    return true;
  }

  /** Only its button leads out. */
  override onShadowTouchClose(): void {}

  protected override init(): void {
    super.init();
    this.mapView = this.grpMap.addChildAt(new FortMapView(), 0);
    this.addComponent(WindowFit).fit = () => this.#fit();
  }

  protected openLand(isMe: boolean): void {
    services.fort.moveEnemyIndex = -1;
    this.mapView.isMe = isMe;
    App.TimerMgr.doFrame(1, 1, () => this.mapView.open(this, isMe), this);
  }

  protected showHead(head?: string, title?: string): void {
    this.avatar.setHead(head);
    this.imgTitle.source = title;
    this.imgTitle.visible = this.imgTitle.inLayout = Boolean(title);
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    App.TimerMgr.removeAll(this);
    this.mapView.close();
  }

  #fit() {
    screenBorders.adaptView(this);
    const wider = fullWidth() - this.grpMap.width;
    this.grpMap.width = this.group.width = fullWidth();
    // whoever turns a tablet goes on looking at the same place
    this.mapView.grpContent.scrollH -= wider / 2;
    screenBorders.reachUp(this.grpMap, this.imgVeil);
  }
}
