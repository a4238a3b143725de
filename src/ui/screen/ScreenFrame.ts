import { DESIGN_HEIGHT } from '../../core/screenBorders.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { RESIZED } from '../../engine/events.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { CommPopTopView } from '../../framework/widgets/CommPopTopView.ts';
import { Money } from './Money.ts';
import type { Scene } from './Scene.ts';
import './Scene.ts';
import { besideMiddle, standInMiddle } from './standInMiddle.ts';

const TITLE = { labelSize: 32, labelColor: 0xfff3d6, labelSkColor: 0x17100b };
const TITLE_AT = 20;
/** The plate's slanting end, and the room before it. */
const PLATE_END = 38;
const TIP_GAP = 8;
/** More kinds of money than these are narrower. */
const FEW = 2;
const NARROW = 136;
/** The picture of the shop's keeper. */
const KEEPER = 480;

/**
 * The frame of a whole page. It lies below everything else, and is tied to its view as the head of a
 * pop-up is. `money` names what the player sees of their own, by ids such as "2,1".
 */
export class ScreenFrame extends CommPopTopView {
  declare backdrop: Scene;
  declare imgVeil: UiImage;
  declare imgPlate: UiImage;
  declare grpMoney: Group;
  scene = '';
  /** On wide screens the scene is as large as on others, and goes on with this at both sides. */
  beside = '';
  /** How much of the scene shows: all of it unless given. */
  sceneHeight = 0;
  /** In its place: so far above the bottom the scene ends. Tall phones show more of it. */
  sceneBottom = 0;
  /** Height of the sky that is cut off. */
  sceneSky = 0;
  money = '';
  /** Without a ground of its own: it lies over a page that has one. */
  isBare = false;
  /** The page lays out wide screens by itself. Others stand in their middle, and only their grounds reach the edges. */
  isWide = false;
  #side = 0;
  /** Where its view lies, which has left it already when `leftStage` comes. */
  #layer: DisplayObject | undefined;

  constructor() {
    super();
    Object.assign(this, TITLE);
    this.skinName = 'skins.ScreenFrameSkin';
  }

  override fillsScreen(): boolean {
    return true;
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

  /** Another picture takes the place of the skin's. */
  showScene(source: string | undefined): void {
    if (source) Object.assign(this.backdrop, { source }).arrange();
  }

  /** The scene is the shop: its keeper grows with the view on a tall phone. */
  growKeeper(viewHeight: number): void {
    this.growScene((KEEPER + Math.max(0, viewHeight - DESIGN_HEIGHT)) / KEEPER);
  }

  /** `lower`: so far below its place, under a mirrored sky. */
  growScene(zoom: number, lower = 0): void {
    Object.assign(this.backdrop, { zoom, sky: this.sceneSky - lower }).arrange();
  }

  /** Where the scene ends, above the bottom: for pages whose list leaves it more room at times. */
  endScene(bottom: number): void {
    Object.assign(this.backdrop, { end: bottom }).arrange();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.setTitle();
    this.showMoney(this.money);
    // a frame that begins below the status bar reaches up behind it
    const above = App.StageUtils.above + Number(this.top ?? 0);
    this.imgVeil.top = -above;
    this.imgVeil.height += above;
    Object.assign(this.backdrop, {
      visible: !this.isBare, source: this.scene, beside: this.beside, end: this.sceneBottom, depth: this.sceneHeight,
      sky: this.sceneSky, above,
    }).arrange();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#standInMiddle();
    this.#layer = this.parent?.parent;
    this.#layer?.on(RESIZED, this.#standInMiddle, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#layer?.remove(RESIZED, this.#standInMiddle, this);
    this.#layer = undefined;
  }

  #standInMiddle() {
    const page = this.parent;
    if (!(page instanceof BaseUiView)) return;
    const fills = this.isBare || this.isWide;
    const side = fills ? besideMiddle() : standInMiddle(page);
    if (side === this.#side) return;
    const grounds = fills ? [] : [...this.children, ...page.children.filter((part) => part instanceof UiImage || part instanceof Rect)];
    for (const ground of grounds) {
      if (ground.left === -this.#side && ground.right === -this.#side) Object.assign(ground, { left: -side, right: -side });
    }
    this.#side = side;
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
