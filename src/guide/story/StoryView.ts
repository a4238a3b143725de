import { MCComponent } from '../../core/clips/MCComponent.ts';
import { tr1, tr2 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { ColorMatrixFilter } from '../../engine/display/filters.ts';
import { renew, standsIn } from '../../engine/display/taps.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { pulseHint, restHint } from '../pulseHint.ts';
import { StoryConfig, type StoryTalk } from './StoryConfig.ts';
import { StoryState } from './StoryState.ts';

/** How the box shakes for a line that is shouted. */
const DURATION = 30;
const RANG = 10;
const SHAKE = [[-RANG, -RANG], [-2 * RANG, 0], [-RANG, RANG], [0, 0]];
/** Where speakers come from and stand. */
const MAIN_STARTX = -400;
const MAIN_ENDX = 0;
const GUIDE_STARTX = 1150;
const GUIDE_ENDX = 720;
const MONSTER_STARTX = 900;
const MONSTER_ENDX = 546;
const MOVE_SPEED = 100;
/** Who listens is darker; the place that he stands in turns him solid again, so that the scene doesn't shine through. */
const ALPHA = 0.7;
const LIGHT = 0.6;
const LISTENING = new ColorMatrixFilter([
  LIGHT, 0, 0, 0, 0,
  0, LIGHT, 0, 0, 0,
  0, 0, LIGHT, 0, 0,
  0, 0, 0, 1 / ALPHA, 0,
]);

/** The arms come down on their parachute. */
const FALL = { height: 620, ms: 900 };

/** They rise out of their crate, are looked at, and fly into the hands that wait for them. */
const ARMS = { from: { x: 200, y: 715 }, shown: { x: 340, y: 590 }, rises: 300, rests: 500, flies: 220 };
/** From the feet of the lead character to his hands. */
const HANDS = { x: 50, y: -95 };

/** Height of a machine on the battlefield. */
const BODY = 100;

const HELP = 7305;
const SUPPLY_LINE = 5;
/** Where the hint lies: below the supplies, which come down before the enemies; below all enemies. */
const HINT = { supply: { x: -160, y: 100 }, fight: { x: 0, y: 380 } };
const TALKING: readonly StoryState[] = [StoryState.Talk, StoryState.GiveArms, StoryState.PrepareToGo, StoryState.StoryTalk];

export interface StoryView extends Skins.StoryViewSkin {}

/** What is said in a story and who says it, and what the player is asked to tap. */
@UIDef('skins.StoryViewSkin', Layer.UI)
export class StoryView extends UIView {
  talkList: readonly StoryTalk[] = [];
  /** Which line shows; -1 before the first. */
  state = -1;
  stateDuration = 0;
  callBack: (() => void) | undefined;
  handMc: MCComponent | undefined;

  protected override init(): void {
    this.touchEnabled = false;
    this.storyBall.addComponent(Click).trigger = () => {
      if (!services.guide.isPlayStory) return;
      services.story.setState(StoryState.GetArms);
      this.#showArms();
    };
    this.clickGrp.taps = 'step';
    this.clickGrp.addComponent(Click).trigger = () => {
      // its time is over with the next frame: what follows the last line may open a window, which one more step never does
      if (services.guide.isInStory && TALKING.includes(services.story.getState())) this.stateDuration = Infinity;
    };
    this.clickGrp.width = App.StageUtils.getWidth();
  }

  override open(): void {
    super.open();
    this.#reset();
  }

  override close(): void {
    MCComponent.release(this.handMc);
    this.handMc = undefined;
    for (const part of [this.talkImg, this.storyBall, this.armsImg, this.allGrp, ...this.#portraits]) stopTweens(part);
    restHint(this.#hint);
    this.allGrp.visible = this.armsImg.visible = false;
    this.allGrp.alpha = 1;
    this.callBack = undefined;
    super.close();
  }

  /** Plays lines one after the other; the callback comes after the last. */
  setTalks(lines: readonly StoryTalk[], callBack: () => void): void {
    this.#reset();
    this.talkList = lines;
    this.callBack = callBack;
    renew(this.clickGrp);
    this.#next();
  }

  updateFrame(ms: number): void {
    if (!services.guide.isInStory) return;
    this.stateDuration += ms;
    if (this.stateDuration < Number(StoryConfig.getInitValue('autoClose'))) return;
    // who has tapped for the next line knows it; one that comes by itself has to be seen first
    if (Number.isFinite(this.stateDuration)) standsIn(this.clickGrp, 0);
    this.#next();
  }

  /** Arms have come down: whoever taps them has them. */
  playHandTween(): void {
    this.setGroupVis();
    this.descTxt.textFlow = tr2(StoryConfig.getTalkContent(SUPPLY_LINE));
    pulseHint(this.#hint);
    this.storyBall.visible = this.allGrp.visible = true;
    // the arms fall past the place of these words, and nobody taps where they aren't yet
    Object.assign(this.battleClickGrp, { ...HINT.supply, visible: false });
    tween(this.storyBall).set({ anchorOffsetY: FALL.height }).to({ anchorOffsetY: 0 }, FALL.ms, ease.quadOut)
      .call(() => (this.battleClickGrp.visible = this.norClickGrp.visible = true));
  }

  /** Whoever has opened the crate sees what was in it, and who has it now. */
  #showArms() {
    const { armsImg } = this;
    const lead = services.story.getCharacter();
    const at = lead?.display.toStage(HANDS.x, HANDS.y);
    const hands = at && armsImg.parent!.fromStage(at.x, at.y);
    stopTweens(armsImg);
    Object.assign(armsImg, { ...ARMS.from, visible: true, alpha: 0, scaleX: -0.3, scaleY: 0.3 });
    tween(armsImg)
      .to({ ...ARMS.shown, alpha: 1, scaleX: -1, scaleY: 1 }, ARMS.rises, ease.backOut)
      .wait(ARMS.rests)
      .to({ ...hands, scaleX: -0.3, scaleY: 0.3 }, ARMS.flies, ease.backIn)
      .call(() => {
        armsImg.visible = false;
        lead?.arm(true);
      });
  }

  /** The enemies are there to be tapped at. */
  playHandEffect(): void {
    this.setGroupVis();
    MCComponent.release(this.handMc);
    this.handMc = MCComponent.obtain('xszy_mc_dj', -1);
    this.effectGrp.addChild(this.handMc.movieClip);
    this.descTxt.textFlow = tr1(HELP);
    Object.assign(this.battleClickGrp, { ...HINT.fight, visible: true });
    this.aimGrp.visible = this.allGrp.visible = true;
    this.clickGrp.visible = false;
    // first things first
    if (this.armsImg.visible) tween(this.allGrp).set({ alpha: 0 }).wait(ARMS.rises + ARMS.rests + ARMS.flies).to({ alpha: 1 }, MOVE_SPEED);
  }

  /** The ring lies around one enemy, and follows him. */
  aimAt(target: DisplayObject): void {
    const { x, y } = target.toStage(0, -BODY / 2);
    Object.assign(this.aimGrp, this.allGrp.fromStage(x, y));
  }

  /** The story takes the taps between its lines, too: who taps on is heard as soon as the first one can be read. */
  setGroupVis(): void {
    // a crate that is opened in its fall doesn't call for taps when it would have landed
    stopTweens(this.storyBall);
    for (const part of [this.storyBall, this.norClickGrp, this.aimGrp, this.allGrp, this.talkGrp]) part.visible = false;
    this.clickGrp.visible = true;
  }

  get #portraits() {
    return [this.mainImg, this.guideImg, this.monsterImg];
  }

  get #hint() {
    return { rings: [this.imgBg1, this.imgBg2], hand: this.handGrp, glow: this.imgHand2 } as const;
  }

  #reset() {
    this.setGroupVis();
    this.state = -1;
    this.talkList = [];
    this.callBack = undefined;
    const starts = [MAIN_STARTX, GUIDE_STARTX, MONSTER_STARTX];
    this.#portraits.forEach((portrait, index) => {
      stopTweens(portrait);
      Object.assign(portrait, { alpha: 0, visible: true, x: starts[index] });
    });
  }

  #next() {
    const line = this.talkList[this.state + 1];
    if (!line) {
      this.setGroupVis();
      const { callBack } = this;
      this.callBack = undefined;
      callBack?.();
      return;
    }
    this.state++;
    this.stateDuration = 0;
    this.#show(line);
  }

  #show({ side, talkdes, actorpic, shake }: StoryTalk) {
    this.setGroupVis();
    this.talkGrp.visible = true;
    this.talkTxt.textFlow = tr2(talkdes);
    const { mainImg, guideImg, monsterImg } = this;
    if (side === 1) {
      speak(mainImg, actorpic, MAIN_ENDX);
      listen(guideImg, GUIDE_ENDX);
      listen(monsterImg, MONSTER_ENDX);
    } else {
      const [speaker, x, other] = side === 2
        ? [guideImg, GUIDE_ENDX, monsterImg] as const : [monsterImg, MONSTER_ENDX, guideImg] as const;
      speak(speaker, actorpic, x);
      // they share a place: the other one comes back when he speaks
      other.visible = false;
      listen(mainImg, MAIN_ENDX);
    }
    if (shake !== 1) return;
    stopTweens(this.talkImg);
    const chain = tween(this.talkImg, { times: 2 });
    for (const [bottom, horizontalCenter] of SHAKE) chain.to({ bottom, horizontalCenter }, DURATION);
  }
}

/** Comes in once, and stays. */
function speak(portrait: UiImage, picture: string, x: number) {
  Object.assign(portrait, { source: picture, alpha: 1, visible: true });
  portrait.parent!.filters = undefined;
  if (portrait.x !== x) tween(portrait).to({ x }, MOVE_SPEED);
}

function listen(portrait: UiImage, x: number) {
  portrait.alpha = portrait.x === x ? ALPHA : 0;
  portrait.parent!.filters = [LISTENING];
}
