import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { DESIGN_HEIGHT } from '../../../core/screenBorders.ts';
import { Group } from '../../../engine/components/Group.ts';
import { host } from '../../../engine/host.ts';
import { now } from '../../../engine/loop.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { App } from '../../../framework/App.ts';
import { WindowFit } from '../../../framework/behaviors/WindowFit.ts';
import { HorizontalScroll, SpecialEffects } from '../../../ui/SpecialEffects.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { picturesOf } from './land.ts';

const DEFAULT_SCENE = 10001;
/** Width of the pictures: on wide windows a copy stands beside each. */
const MAP_WIDTH = 1795;
/** The front layer is wider than the stage, half on each side, so that shaking shows no edge. */
const FRONT_MARGIN = 60;
// the enemies are on the right, so the land runs to the left; what is far runs slower
const FRONT_SPEED = -0.618;
const BACK_SPEED = -0.15;
/** On taller screens what is far grows, so that no empty plain parts it from the fighters: once more for so many pixels. */
const GROWS = 800;
/** Of the height that a screen has beyond the design's: so much the fighters stand higher, as far as the bar at the foot covers the ground below them. */
const LIFT = { share: 0.35, most: 98 };
/** How much larger they are there: for each pixel, and at most. */
const GROWTH = { share: 0.0006, most: 0.16 };
const STEP_MS = 20;
/** Scroll effects older than this are made anew, and how soon after the last time that is looked after. */
const VALID_MS = 20_000;
const CHECK_MS = 5000;

const spareHeight = () => Math.max(0, App.StageUtils.getHeight() - DESIGN_HEIGHT);

/** How much larger than its picture what is far stands on this screen. */
export const farScale = () => 1 + spareHeight() / GROWS;
/** So much higher the fighters and their land stand there, and so much larger they are. */
export const fighterLift = () => Math.min(LIFT.most, LIFT.share * spareHeight());
export const fighterScale = () => 1 + Math.min(GROWTH.most, GROWTH.share * spareHeight());

interface Layer {
  image: UiImage;
  speed: number;
  scroll?: HorizontalScroll;
}

/** The battlefield's land: a near and a far layer that run past while the army walks. */
export class MapEntity extends Group {
  /** Holds the near layer: screens shake by moving it. */
  readonly mapGroup = new Group();
  private readonly backs: Layer[] = [];
  private readonly fronts: Layer[] = [];
  private scene?: number;
  private madeAt = -Infinity;
  private isRunning = false;

  constructor() {
    super();
    Object.assign(this, { width: '100%', height: '100%', touchEnabled: false, touchChildren: false });
    const copies = host.isMobile ? 1 : 2;
    for (let i = 0; i < copies; i++) {
      const from = (edge: number) => (host.isMobile ? { horizontalCenter: 0 } : { left: i * MAP_WIDTH - edge });
      this.backs.push(this.makeLayer(this, BACK_SPEED, { y: FightInit.mapdis1 - App.StageUtils.above, ...from(0) }));
      this.fronts.push(this.makeLayer(this.mapGroup, FRONT_SPEED, { bottom: 0, ...from(FRONT_MARGIN / 2) }));
    }
    Object.assign(this.mapGroup, { horizontalCenter: 0, bottom: FightInit.mapdis2, touchEnabled: false });
    this.addChild(this.mapGroup);
    this.addComponent(WindowFit).fit = () => this.fit();
  }

  private makeLayer(parent: Group, speed: number, place: object): Layer {
    const image = Object.assign(new UiImage(), { fill: 'clip', touchEnabled: false, ...place });
    parent.addChild(image);
    return { image, speed };
  }

  init(scene?: number) {
    this.setMapId(scene || DEFAULT_SCENE);
  }

  /** Shows the land of a scene, standing still. The one that is shown just goes on. */
  setMapId(scene: number) {
    if (scene === this.scene && now() - this.madeAt < VALID_MS) return;
    this.scene = scene;
    const [far, near] = picturesOf(scene);
    for (const { image } of this.backs) image.source = far;
    for (const { image } of this.fronts) image.source = near;
    this.makeEffects(() => 0);
  }

  startRunMap() {
    this.isRunning = true;
    for (const { scroll } of this.layers()) scroll?.start(STEP_MS);
  }

  /** Stands still where it is. */
  stopRunMap() {
    this.makeEffects(({ scroll, speed }) => (scroll?.uniform?.time ?? 0) * ((scroll?.speed ?? speed) / speed));
  }

  /** From where it is, until it next stands still: below 0 the other way. */
  changeSpeed(factor: number) {
    for (const { scroll } of this.layers()) {
      if (!scroll) continue;
      scroll.speed *= factor;
      // the way gone so far is the time at that speed
      scroll.uniform!.time /= factor;
    }
  }

  private layers() {
    return [...this.backs, ...this.fronts];
  }

  private makeEffects(time: (layer: Layer) => number) {
    this.isRunning = false;
    for (const layer of this.layers()) {
      const at = time(layer);
      layer.scroll?.dispose();
      layer.scroll = SpecialEffects.createEffects(layer.image, HorizontalScroll);
      layer.scroll.speed = layer.speed;
      layer.scroll.uniform!.time = at;
    }
    this.madeAt = now();
    App.TimerMgr.doTimer(CHECK_MS, 1, this.refresh, this);
  }

  /** After the game was held back for long, the effects are renewed where they are. */
  private refresh() {
    if (now() - this.madeAt < VALID_MS) return;
    const { isRunning } = this;
    this.stopRunMap();
    if (isRunning) this.startRunMap();
  }

  protected override enteredStage() {
    super.enteredStage();
    EventMgr.inst.on(GameEvent.BATTLE_BACKGROUND, this.onBackground, this);
  }

  protected override leftStage() {
    super.leftStage();
    EventMgr.inst.remove(GameEvent.BATTLE_BACKGROUND, this.onBackground, this);
  }

  private fit() {
    const width = App.StageUtils.getWidth();
    Object.assign(this.mapGroup, { width, height: App.StageUtils.getHeight() });
    const scale = farScale();
    for (const { image } of this.backs) Object.assign(image, { width: width / scale, scaleX: scale, scaleY: scale });
    for (const { image } of this.fronts) image.width = width + FRONT_MARGIN;
  }

  private onBackground({ data: isHidden }: { data?: boolean }) {
    if (isHidden) this.stopRunMap();
  }
}
