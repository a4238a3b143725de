import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { Rect } from '../../engine/components/Rect.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { RESIZED } from '../../engine/events.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { STEEL, type Tone } from './tone.ts';

const WIDTH = 720;
/** The dark above reaches so much further down where things would stand on their heads. */
const HIDES_MIRRORED = 1.7;

/**
 * Where a page takes place: a picture that runs out into the dark, and the floor below it. Children stand in it, before
 * the picture. One that is wider than a phone shows all of its height, on low scenes too. `arrange` draws it anew when
 * code has changed any of its fields.
 */
export class Scene extends Component {
  declare rectGround: Rect;
  declare imgFloor: UiImage;
  declare grpView: Group;
  declare rectMask: Rect;
  declare grpPicture: Group;
  declare imgLeft: UiImage;
  declare imgRight: UiImage;
  declare imgBlurred: UiImage;
  declare imgPicture: UiImage;
  declare imgSoft: UiImage;
  declare imgTop: UiImage;
  declare imgAbove: UiImage;
  declare grpThings: Group;
  declare imgFade: UiImage;
  declare imgBegun: UiImage;
  source = '';
  /** Colours of the floor and of the dark. */
  tone: Tone = STEEL;
  /** Distance from the bottom edge to the end of the scene: tall phones show more of it. Without an end there is no floor. */
  end = 0;
  /** In its place: the height of the scene, on tall phones too. */
  depth = 0;
  /** The picture hangs from the upper edge, with so much of its sky cut off. Without a number it stands on the end of the scene. */
  sky: number | undefined = 0;
  /** Height of what lies above the page on a very tall phone. Where the picture has no more sky or sea, it is mirrored. */
  above = 0;
  /** The picture is so many times as large as it was painted. */
  zoom = 1;
  /** On wide screens this goes on at both sides; otherwise the picture grows, on tall phones too. */
  beside = '';
  /** It lies below the upper part of another scene, and begins without a seam on wide screens. */
  isBelow = false;
  /** Height of the fade at the end. */
  fade = 160;

  constructor() {
    super();
    this.skinName = 'skins.SceneSkin';
  }

  override addChild<T extends DisplayObject>(child: T): T {
    return this.grpThings.addChild(child);
  }

  arrange(): void {
    const { source, tone, end, depth, sky, above } = this;
    const hasEnd = end > 0 || depth > 0;
    this.rectGround.fillColor = tone.floor;
    this.rectGround.top = -above;
    Object.assign(this.imgFloor, depth ? { top: depth, height: undefined } : { top: undefined, height: end }, { alpha: tone.groundAlpha, visible: hasEnd });
    Object.assign(this.grpView, depth ? { height: depth, bottom: undefined } : { height: undefined, bottom: end }, { visible: source !== '' });
    this.grpView.mask = this.rectMask;
    Object.assign(this.imgFade, { source: tone.fade, height: this.fade, visible: hasEnd });
    Object.assign(this.grpPicture, sky === undefined ? { top: undefined, bottom: 0 } : { top: -sky, bottom: undefined });
    this.imgPicture.source = source;
    this.imgTop.source = tone.fade;
    this.imgAbove.source = source;
    this.#fitWidth();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.arrange();
    this.grpView.on(RESIZED, this.#fitWidth, this);
    // it is as large as its picture, when that has come
    this.grpPicture.on(RESIZED, this.#fitWidth, this);
  }

  #fitWidth() {
    const { width, zoom, depth, sky, above, beside } = this;
    const { height } = this.grpView;
    const { width: wide, height: painted } = this.imgPicture;
    const isWide = wide > WIDTH;
    const reach = sky === undefined && !depth && painted ? (height + above) / painted : 0;
    const least = isWide ? Math.max((height + above) / painted, width / wide) : Math.max(zoom * Math.max(1, width / WIDTH), reach);
    const scale = beside ? zoom : least;
    Object.assign(this.grpPicture, { scaleX: scale, scaleY: scale });
    // so much is missing up to the upper edge
    const missing = Math.max(0, reach / scale - 1) * painted;
    this.imgAbove.visible = sky === undefined ? missing > 0 : above > sky;
    Object.assign(this.imgTop, { visible: sky === undefined && !isWide, y: -missing, scaleY: -(missing > 0 ? HIDES_MIRRORED : 1) / zoom });
    this.rectMask.top = -above;
    const breadth = Math.max(WIDTH, wide);
    const goesOn = beside !== '' && width > breadth;
    // without a seam it comes into what is out of focus
    const isSoft = goesOn && beside !== this.source;
    for (const image of [this.imgLeft, this.imgRight, this.imgBlurred]) {
      image.visible = image === this.imgBlurred ? isSoft : goesOn;
      if (image.visible) Object.assign(image, { source: beside, width: breadth, height: this.imgPicture.height });
    }
    this.imgRight.x = 2 * breadth - 1;
    Object.assign(this.imgSoft, { visible: isSoft, width: breadth, height: this.imgPicture.height });
    this.imgPicture.mask = isSoft ? this.imgSoft : undefined;
    this.imgBegun.visible = this.isBelow && width > WIDTH;
    this.mask = this.imgBegun.visible ? this.imgBegun : undefined;
  }
}

registerSkinClass('Scene', Scene);
