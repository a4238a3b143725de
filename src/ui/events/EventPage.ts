import { stopTweens } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { RESIZED } from '../../engine/events.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { breathe } from '../../framework/views/motion.ts';
import type { Milestone } from '../screen/MilestoneBar.ts';
import type { Tone } from '../screen/tone.ts';
import '../screen/Scene.ts';
import './FallingThings.ts';
import { type LandName, landOf } from './lands.ts';

const DISCS = {
  gift: 'ev_disc_gift_png', rank: 'ev_disc_rank_png', shop: 'ev_disc_shop_png', task: 'ev_disc_task_png',
  award: 'ev_disc_award_png', log: 'ev_disc_log_png', rule: 'ev_disc_rule_png',
};

/** A round button at the side. */
export interface EventDisc {
  /** One of those that events share, or a picture of its own. */
  look: keyof typeof DISCS | (string & {});
  isRed?: () => boolean | undefined;
  onTap(): unknown;
}

/** In the window that activities share, and in one of an event's own. */
const PAGE = { thing: 380, head: 0, scene: 548, game: 300, time: { x: 26, y: 92 }, words: 144 };
const WINDOW = { thing: 430, head: 80, scene: 660, game: 350, time: { x: 312, y: 32 }, words: 94 };
/** Where the window's plate says the name already: the time, and below it the line of words, which is the headline then. */
const NO_NAME = { time: { x: 16, y: 14 }, words: 70 };
const HEADLINE = { size: 25, bold: true, textColor: 0xffdc94 };
/** The list begins above the end of the scene. */
const OVERLAP = 48;
const THING = { beside: 90, amidst: 30 };
const FEW_DISCS = 2;
const STEPS = { top: 6, height: 126, gap: 10 };
/** Room for a game's buttons below its milestones. */
const GAME_STEPS = 152;
const FOOT = 76;
const SIDE = 16;
/** A row of tabs, with the gap below it. */
const TABS = 72;
const BELOW = 8;
/** A land behind a game reaches further down. */
const GAME_SCALE = 1.5;
const WIDTH = 720;
/** Height of the fade at the end of the scene. */
const FADE = 120;
const FIGURE = { width: 640, height: 760 };
/** On tall phones what stands in the scene takes its share of the room. */
const TALL = { from: 1280, share: 0.6, widest: 530 };

/**
 * A page of the window that events share; one that fills a window of its own, below a bare `ScreenFrame`; or one below
 * the row of tabs in such a window.
 */
type Place = 'page' | 'window' | 'tabs';
export type EventForm = Place | 'game' | `${Exclude<Place, 'page'>} game`;

export interface EventPage extends Skins.EventPageSkin {}

/**
 * The page that all events share: a land with one lit thing, the event's name, its time, round buttons at
 * the side, milestones and a foot. An event chooses land, thing and name, and puts its list or its game inside.
 * On tall phones the scene takes the room.
 */
export class EventPage extends Component {
  land: LandName = 'dusk';
  /** A picture with a thing of its own in the land, in place of the empty one; or the ground of a game. */
  scene = '';
  /** Or any picture of a machine or hero, such as "figure_21001_png". */
  thing = '';
  /** Unless given, as large as the scene allows. */
  thingWidth = 0;
  /** The picture of the event's name. */
  title = '';
  words = '';
  /** Where it lies, and whether a game takes the place of scene and list: `grpBody` is the whole page then. */
  form: EventForm = 'page';
  /** Where the time stands: beside the name for things that reach to the left edge, below it for those at the right. */
  timeAt: '' | 'beside' | 'below' = '';
  /** What the game lays on its ground has its place there: it is never enlarged, and goes on with this at both sides. */
  beside = '';
  /** Distance from the bottom edge to the end of the scene, for lists that need more room or less. */
  sceneBottom = 0;
  /** In its place: the height of the scene, on tall phones too. There the list takes the room. */
  sceneHeight = 0;
  /** Icons of what milestones and foot count: both show when they have one. */
  stepsIcon = '';
  footIcon = '';

  constructor() {
    super();
    this.skinName = 'skins.EventPageSkin';
  }

  /** For the panels on the page. */
  get tone(): Tone {
    return landOf(this.land).tone;
  }

  /** What a skin puts inside. */
  override addChild<T extends DisplayObject>(child: T): T {
    return this.grpBody.addChild(child);
  }

  /** A scene that the server names takes the place of the skin's own. */
  showScene(picture?: string): void {
    if (!picture || picture === this.scene) return;
    Object.assign(this, { scene: picture, thing: '' });
    this.arrange();
  }

  /** Milliseconds that are left of the event; without them it runs on and shows no time. */
  showTime(ms: number | undefined, done?: () => void): void {
    this.grpTime.visible = ms !== undefined;
    this.#placeWords();
    if (ms !== undefined) this.labTime.start(ms, done);
  }

  showDiscs(discs: readonly EventDisc[]): void {
    this.grpDiscs.removeChildren();
    for (const { look, isRed, onTap } of discs) {
      const disc = this.grpDiscs.addChild(new Disc((DISCS as Record<string, string>)[look] ?? look));
      disc.addComponent(Click).trigger = onTap;
      if (isRed) disc.addComponent(Reddot).listener = isRed;
    }
    this.#placeThing();
  }

  showSteps(value: number, steps: readonly Milestone[], onTap: (step: Milestone, index: number) => unknown): void {
    this.steps.showSteps(value, steps, onTap);
  }

  get #isGame(): boolean {
    return this.form.endsWith('game');
  }

  get #hasTabs(): boolean {
    return this.form.startsWith('tabs');
  }

  get #isWindow(): boolean {
    return this.#hasTabs || this.form.startsWith('window');
  }

  /** Draws the page anew, after its land, thing or places have changed. */
  arrange(): void {
    const form = this.#isWindow ? WINDOW : PAGE;
    const sceneBottom = this.sceneBottom || (this.#isGame ? form.game : form.scene);
    this.grpHead.y = form.head + (this.#hasTabs ? TABS : 0);
    Object.assign(this.grpTime, this.#headForm.time);
    this.#placeWords();
    this.#placeThing();
    this.#drawScene(sceneBottom);
    const foot = this.footIcon ? FOOT : 0;
    Object.assign(this.foot, { visible: foot > 0, icon: this.footIcon });
    const hasSteps = this.stepsIcon !== '';
    Object.assign(this.steps, { visible: hasSteps, icon: this.stepsIcon });
    if (this.#isGame) {
      Object.assign(this.grpBelow, { top: 0, bottom: foot });
      Object.assign(this.grpBody, { top: 0, bottom: 0 });
      Object.assign(this.steps, { left: SIDE, bottom: GAME_STEPS });
      this.#fitWidth();
      return;
    }
    Object.assign(this.grpBelow, { bottom: foot }, this.sceneHeight
      ? { top: this.sceneHeight - OVERLAP } : { height: sceneBottom + OVERLAP - foot });
    Object.assign(this.grpBody, { top: hasSteps ? STEPS.top + STEPS.height + STEPS.gap : 0, bottom: BELOW });
    this.steps.top = STEPS.top;
    this.#fitWidth();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(WindowFit).fit = () => this.arrange();
    this.backdrop.grpView.on(RESIZED, this.#fitWidth, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.imgThing);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    if (this.thing) breathe(this.imgThing);
  }

  /** On wide screens the land covers them, and all else stands in their middle. */
  #fitWidth() {
    const side = Math.max(0, (this.width - WIDTH) / 2);
    const edge = side + (this.#isGame ? 0 : SIDE);
    Object.assign(this.grpBelow, { left: edge, right: edge });
    Object.assign(this.grpHead, { left: side, right: side });
  }

  /** What stands in a photo would grow into the name: it stays as large, and its land goes on at both sides. */
  get #sides(): string {
    if (this.#isGame || this.beside || !this.scene) return this.beside;
    return (this.scene.startsWith('ev_') && landOf(this.land).beside) || this.scene;
  }

  /** Beside the name, unless many buttons reach down to it. */
  #placeThing() {
    this.grpThing.horizontalCenter = this.grpDiscs.numChildren > FEW_DISCS ? THING.amidst : THING.beside;
  }

  /** A scene below tabs is low: the time stands below the name there, and covers no head. */
  get #headForm() {
    if (!this.title) return NO_NAME;
    const usual = this.#isWindow && !(this.#hasTabs && this.thing) ? 'beside' : 'below';
    return (this.timeAt || usual) === 'beside' ? WINDOW : PAGE;
  }

  /** Below the name, or below the time if that stands there. */
  #placeWords() {
    const { time, words } = this.#headForm;
    const free = this.title ? Math.max(time.y, WINDOW.words) : time.y;
    this.labWords.y = this.grpTime.visible ? words : free;
    if (!this.title) Object.assign(this.labWords, HEADLINE);
  }

  #widthOfThing(): number {
    const width = this.thingWidth || (this.#isWindow ? WINDOW : PAGE).thing;
    const more = this.sceneHeight ? 0 : Math.max(0, App.StageUtils.getHeight() - App.StageUtils.above - TALL.from);
    return Math.max(width, Math.min(TALL.widest, width + (more * TALL.share * FIGURE.width) / FIGURE.height));
  }

  #drawScene(end: number) {
    const { scene, afar, top, tone, falling } = landOf(this.land);
    const behind = this.scene || (this.thing && afar);
    const isHung = top !== undefined && !behind;
    const isLand = this.#isGame && !this.scene;
    const above = this.#isWindow ? App.StageUtils.above : 0;
    Object.assign(this.backdrop, {
      source: behind || scene, tone, above, fade: FADE, end: this.sceneHeight ? 0 : end, depth: this.sceneHeight,
      sky: isHung ? top + above : undefined, zoom: isLand && !isHung ? GAME_SCALE : 1,
      beside: this.#sides,
    }).arrange();
    Object.assign(this.rectDim, { visible: isLand, top: -above, fillColor: tone.floor });
    this.imgDark.visible = !this.#isWindow;
    this.falling.show(this.#isGame && this.scene ? undefined : falling);
    const width = this.#widthOfThing();
    const height = (width * FIGURE.height) / FIGURE.width;
    Object.assign(this.imgThing, { source: this.thing, width, height, anchorOffsetX: width / 2, anchorOffsetY: height });
    this.grpThing.visible = this.thing !== '';
  }
}

class Disc extends Component {
  constructor(picture: string) {
    super();
    this.addChild(new UiImage(picture));
  }
}

registerSkinClass('EventPage', EventPage);
