import { DESIGN_HEIGHT } from '../../core/screenBorders.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { CommPopTopView } from '../../framework/widgets/CommPopTopView.ts';
import { Money } from './Money.ts';

const TITLE = { labelSize: 32, labelColor: 0xfff3d6, labelSkColor: 0x17100b };
const TITLE_AT = 20;
/** The plate's slanting end, and the room before it. */
const PLATE_END = 38;
const TIP_GAP = 8;
/** More kinds of money than these are narrower. */
const FEW = 2;
const NARROW = 136;
/** The scene runs out into the dark, from which the floor comes, over so many pixels. */
const FADE = 160;
const SHOP = { width: 720, height: 480 };

/**
 * The frame of a whole page. It lies below everything else, and is tied to its view as the head of a
 * pop-up is. `money` names what the player sees of his own, by ids such as "2,1".
 */
export class ScreenFrame extends CommPopTopView {
  declare imgScene: UiImage;
  declare grpAbove: Group;
  declare imgAbove: UiImage;
  declare imgVeil: UiImage;
  declare imgFade: UiImage;
  declare imgFloor: UiImage;
  declare rectGround: Rect;
  declare imgPlate: UiImage;
  declare grpMoney: Group;
  scene = '';
  /** How much of the scene shows: all of it unless given. */
  sceneHeight = 0;
  /** In its place: so far above the bottom the scene ends. Tall phones show more of it. */
  sceneBottom = 0;
  /** So much of its sky lies above the screen. */
  sceneSky = 0;
  money = '';
  /** Without a ground of its own: it lies over a page that has one. */
  isBare = false;

  constructor() {
    super();
    Object.assign(this, TITLE);
    this.skinName = 'skins.ScreenFrameSkin';
  }

  override setTitle(text?: string): void {
    super.setTitle(text);
    this.#fitPlate();
  }

  override setTipBtnVisible(flag: boolean): void {
    super.setTipBtnVisible(flag);
    this.#fitPlate();
    this.#fitMoney();
  }

  showMoney(ids: string): void {
    this.money = ids;
    this.grpMoney.removeChildren();
    const all = ids.split(',').filter(Boolean);
    for (const id of all) this.grpMoney.addChild(Object.assign(new Money(Number(id)), { width: all.length > FEW ? NARROW : undefined }));
    this.#fitMoney();
  }

  /** For scenes of a size, place or picture of their own. */
  placeScene(place: object): void {
    for (const scene of [this.imgScene, this.imgAbove]) Object.assign(scene, place);
  }

  /** The scene is the shop: its keeper grows with the view on a tall phone. */
  growKeeper(viewHeight: number): void {
    const height = SHOP.height + Math.max(0, viewHeight - DESIGN_HEIGHT);
    this.placeScene({ left: undefined, right: undefined, horizontalCenter: 0, height, width: (SHOP.width * height) / SHOP.height });
  }

  /** Where the scene ends, above the bottom: for pages whose list leaves it more room at times. */
  endScene(bottom: number): void {
    this.imgFade.bottom = this.imgFloor.height = bottom;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.setTitle();
    this.showMoney(this.money);
    this.rectGround.visible = !this.isBare;
    const { above } = App.StageUtils;
    Object.assign(this.imgScene, { visible: this.scene !== '', top: -this.sceneSky });
    // a page that moves in shows no more than itself
    if (this.sceneSky) this.imgScene.mask = this.addChild(Object.assign(new Rect(), { left: 0, right: 0, top: -above, bottom: 0 }));
    this.#reachUp(above);
    this.imgFade.visible = this.imgFloor.visible = this.sceneHeight > 0 || this.sceneBottom > 0;
    if (this.sceneBottom) {
      this.endScene(this.sceneBottom);
    } else {
      this.imgFade.y = this.sceneHeight - FADE;
      this.imgFloor.top = this.sceneHeight;
    }
  }

  /** Above the view its scene goes on as in a mirror, unless there is more of its sky. */
  #reachUp(above: number) {
    if (!above) return;
    this.rectGround.top = this.imgVeil.top = -above;
    this.imgVeil.height += above;
    this.grpAbove.visible = !this.sceneSky;
  }

  /** Where the help button takes its place, the first of three makes room. */
  #fitMoney() {
    const [first, ...others] = this.grpMoney.children;
    if (first) first.visible = others.length < FEW || !this.btnTip.visible;
  }

  #fitPlate() {
    const end = TITLE_AT + this.labTitle.width + PLATE_END;
    this.imgPlate.width = end;
    this.btnTip.x = end + TIP_GAP;
  }
}

registerSkinClass('ScreenFrame', ScreenFrame);
