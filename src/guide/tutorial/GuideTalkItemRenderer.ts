import { htmlParser } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { viewOf } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Point } from '../../engine/display/space.ts';
import { now } from '../../engine/loop.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { App } from '../../framework/App.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { footOfSky } from '../../ui/items/boxesRead.ts';
import { freePlace, lossOf, type Part, partsSeen } from './freePlace.ts';
import type { GuideStep } from './GuideConfig.ts';
import { OFFICER } from './GuideConst.ts';
import { GuideFinger } from './GuideFinger.ts';
import { type GuideHandItemRenderer, REACH } from './GuideHandItemRenderer.ts';

/** Where the speaker stands beside the hand: -1 before, 0 in the middle, 1 behind it, across and down. */
const SIDES: Readonly<Record<number, readonly [across: number, down: number]>> = {
  0: [0, 0], 1: [-1, 0], 2: [1, 0], 3: [0, -1], 4: [0, 1], 5: [-1, -1], 6: [1, -1], 7: [-1, 1], 8: [1, 1], 10: [0, -1],
};
const AT_FOOT = 9;
/** In the sky over a battlefield: below it machines fight, and the buttons of the bars are used meanwhile. Where entrances fill the sky, right below them. Elsewhere above the hand. */
const IN_SKY = 10;
/** The screen changes under the words: windows glide in, lists are scrolled. */
const LOOK_MS = 250;
/** Until words have found their place, nobody sees them: when two looks in a row agree, or after the last of so many. */
const SETTLING = { apartMs: 80, looks: 5 };
/** Between the hand and who talks. */
const GAP = 12;
/** At the sides pages and windows keep so much free. */
const EDGE = 16;
/** Room about the text, and for the line that asks for a tap. */
const ROOM = { text: 36, tip: 24 };
/** The card with the face, its words alone, and these in one longer line: where the text begins, how high the card is at least, how long a line at most. */
const FORMS = [{ x: 114, least: 108, most: 344 }, { x: 18, least: 0, most: 344 }, { x: 18, least: 0, most: 440 }];
/** Where one form hides so much, the next one is tried. */
const LOSS = 0.5;
/** So much further down they look for a place when the sky has none. */
const LOWER = 24;
/** Two even lines cover less than a long one: as many have room beside the face. */
const LINE = { least: 176, letter: 22, end: 16, count: 2, slack: 88 };
const REST = /[，。！？：](?!<\/|$)/g;

export interface GuideTalkItemRenderer extends Skins.GuideTalkItemRendererSkin {}

/** An officer who says what a step is about. */
export class GuideTalkItemRenderer extends Component {
  #talk = '';
  #location = 0;
  #lookedAt = -Infinity;
  #isPlaced = false;
  /** Whether they keep to the sky, and where the hand was, when two looks in a row agreed on their place. */
  #placedFor = '';
  #form = 0;
  /** How many looks are left until the words show. */
  #settles = 0;
  #officer: SpineAnimator | undefined;

  constructor(skin: 'skins.GuideTalkItemRendererSkin' | 'skins.GuideTipItemRendererSkin') {
    super();
    Object.assign(this, { touchEnabled: false, touchChildren: false });
    this.skinName = skin;
    this.grpEff.mask = this.rectFace;
  }

  protected override leftStage(): void {
    super.leftStage();
    HeroUtils.removeHeroAnimator(this.#officer);
    this.#officer = undefined;
  }

  /** Without a hand in the middle of the screen. */
  show({ talk, location, finger }: GuideStep, hand?: GuideHandItemRenderer): void {
    if (!this.#officer) {
      this.#officer = this.grpEff.addChild(Rorizedova.createArmature(OFFICER));
      this.#officer.play('idle', true);
    }
    this.imgTip.visible = !hand || finger === GuideFinger.Zore;
    this.labDesc.verticalCenter = this.imgTip.visible ? -ROOM.tip / 2 : 0;
    this.#talk = talk;
    this.#fit(0);
    this.#location = location;
    this.#lookedAt = -Infinity;
    this.#isPlaced = false;
    this.#settles = SETTLING.looks;
    this.place(hand);
  }

  /** In lines that end where the voice rests, else in one or in even ones: hardly wider than these. Without the face one line covers least. */
  #say(longest: number) {
    const { labDesc } = this;
    const talk = this.#talk;
    const wrap = (text: string, most = longest) => {
      Object.assign(labDesc, { width: most, textFlow: htmlParser(text) });
      const { lines } = labDesc;
      return { text, count: lines.length, width: Math.max(LINE.least, ...lines.map(({ width }) => Math.ceil(width))) };
    };
    const whole = wrap(talk);
    const count = Math.max(LINE.count, whole.count);
    let most = LINE.least;
    while (wrap(talk, most).count > count) most += LINE.letter;
    const even = wrap(talk, most);
    const rests = even.count > 1 ? [...talk.matchAll(REST)] : [];
    const ways = rests.map(({ index }) => wrap(`${talk.slice(0, index + 1)}\n${talk.slice(index + 1)}`)).toSorted((a, b) => a.width - b.width);
    if (whole.count === 1) ways.push(whole);
    const best = ways.find((way) => way.count <= count && way.width <= even.width + LINE.slack) ?? even;
    const { text, width } = !this.grpFace.visible && whole.count === 1 ? whole : best;
    wrap(text, width);
  }

  /** The card is as large as its words, and the face. */
  #fit(form: number) {
    const { labDesc, imgTip } = this;
    const { x, least, most } = FORMS[form];
    this.#form = form;
    this.grpFace.visible = form === 0;
    this.#say(most);
    labDesc.x = x;
    this.width = x + labDesc.width + LINE.end;
    this.height = Math.max(least, labDesc.height + ROOM.text + (imgTip.visible ? ROOM.tip : 0));
  }

  place(hand?: GuideHandItemRenderer): void {
    const { stage, parent, width, height } = this;
    if (!stage || !parent) return;
    // on very tall phones what holds it begins below the camera
    const { y: top } = parent.toStage(0, 0);
    const end = stage.height - top;
    if (!hand) {
      Object.assign(this, { alpha: 1, x: (stage.width - width) / 2, y: (end - height) / 2 });
      return;
    }
    const within = (place: number, most: number, least = 0) => Math.max(least, Math.min(place, most));
    const [across, down] = SIDES[this.#location] ?? [0, 0];
    const at = (middle: number, size: number, side: number) =>
      middle - size / 2 + side * (size / 2 + GAP + (side < 0 ? REACH.before : REACH.behind));
    const wished = {
      x: within(at(hand.x, width, across), stage.width - EDGE - width, EDGE),
      y: this.#location === AT_FOOT ? end - 2 * height : within(at(hand.y, height, down), end - height),
    };
    if (this.#location === AT_FOOT) {
      Object.assign(this, { alpha: 1 }, wished);
      return;
    }
    if (now() - this.#lookedAt < (this.#settles ? SETTLING.apartMs : LOOK_MS)) return;
    this.#lookedAt = now();
    const onStage = ({ x, y }: Point) => ({ x, y: y + top });
    // the camera, and what the player owns over main pages, would cut the words off
    const bar = viewOf('StatusBar')?.grpMoney;
    const free = Math.max(App.StageUtils.above, bar?.stage ? bar.toStage(0, bar.height).y : 0);
    const isInSky = this.#location === IN_SKY && App.SceneMgr.getCurrScene() === SceneId.IDLE;
    // what fights moves all the time; who reaches up into the sky stands there
    const raid = viewOf('BattleView')?.raid;
    const field = isInSky ? raid?.children.filter((layer) => layer !== raid.grpRole) ?? [] : [raid];
    const partsBut = (without: typeof field) => partsSeen(stage, [this, hand, viewOf('GuideView'), ...without]);
    const lossIn = (parts: Part[], { x, y }: Point) => lossOf(parts, { left: x, top: y, right: x + width, bottom: y + height }, hand.room);
    // words that are being read stand still, whoever leaps behind them
    const placedFor = [isInSky, ...Object.values(hand.room).map(Math.round)].join(' ');
    if (!this.#settles && placedFor === this.#placedFor && lossIn(partsBut([raid]), onStage(this)) < LOSS) return;
    const parts = partsBut(field);
    const lossAt = (place: Point) => lossIn(parts, place);
    const placeIn = (top: number, bottom: number) => freePlace(parts, {
      size: { width, height }, room: { left: EDGE, top, right: stage.width - EDGE, bottom }, about: hand.room,
      wished: [this.#isPlaced ? onStage(this) : undefined, onStage(wished)],
    });
    const foot = isInSky ? footOfSky() : stage.height;
    let place = placeIn(free, foot);
    // long lines are too wide for the sky: there they rather go down
    const mayShrink = this.#settles > 0 && this.#form < (isInSky ? 1 : FORMS.length - 1);
    for (let bottom = foot + LOWER; !mayShrink && lossAt(place) >= LOSS && bottom < stage.height; bottom += LOWER) {
      const lower = placeIn(bottom - height, bottom);
      if (lossAt(lower) < lossAt(place)) place = lower;
    }
    const { x, y } = place;
    const isThere = this.#isPlaced && x === this.x && y - top === this.y;
    this.#placedFor = isThere ? placedFor : '';
    // a window that is on its way can't be looked at yet
    const isWhole = !hand.data || viewOf(hand.data.viewClass)?.alpha !== 0;
    const isSettled = isThere && isWhole;
    if (mayShrink && isSettled && lossAt(place) >= LOSS) {
      this.#fit(this.#form + 1);
      this.#isPlaced = false;
      return;
    }
    if (this.#settles) this.#settles = isSettled ? 0 : this.#settles - 1;
    Object.assign(this, { x, y: y - top, alpha: this.#settles ? 0 : 1 });
    this.#isPlaced = true;
  }
}
