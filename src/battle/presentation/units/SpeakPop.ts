import { TableReader } from '../../../core/tables/TableReader.ts';
import { Container } from '../../../engine/display/Container.ts';
import { Label } from '../../../engine/text/Label.ts';
import { random } from '../../../engine/loop.ts';
import { onReset } from '../../../engine/reset.ts';
import type { Point } from '../../../engine/display/space.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { parts } from '../../simulation/skills/cells.ts';
import type { Figure } from '../Figure.ts';
import { CutinBand } from '../skills/CutinBand.ts';
import { shownBattle } from '../shownBattle.ts';
import { BubbleBoxConfig } from './BubbleBoxConfig.ts';

const TEXT = { size: 20, textColor: 0x2f2515, stroke: 0, lineSpacing: 7, x: 27, y: 20 };
const PICTURE = { source: 'zjm_img_dhk_png', scale9Grid: '63,39,4,2' };
/** How far the picture stands out: its shadow beside and below. */
const MARGIN = { x: 19, y: 26 };
const POOL_SIZE = 10;

type SettingName = 'duration' | 'width' | 'rdis' | 'ldis' | 'maindis' | 'hitpro' | 'pro';

/** A line that somebody on the battlefield says: a unit, or the lead character if no speaker is named. */
export class SpeakPop {
  private static pool = new Pool<SpeakPop>(POOL_SIZE);
  /** Whose line was begun last. */
  private static last?: SpeakPop;

  static {
    onReset(() => {
      this.pool = new Pool(POOL_SIZE);
      this.last = undefined;
    });
  }

  readonly display = Object.assign(new Container(), { touchChildren: false, visible: false });
  /** Its tail is at the left; for speakers at the right it is mirrored. */
  private readonly picture = Object.assign(new UiImage(), PICTURE);
  private readonly labelText = Object.assign(new Label(), TEXT);
  private roleEntity?: Figure;
  private curSide?: number;
  private width = 0;
  private height = 0;
  /** Seconds that the line has been shown, and how long it stays. */
  private timer = 0;
  private maxTimerSecond = 0;

  private constructor() {
    this.display.addChild(this.picture);
    this.display.addChild(this.labelText);
  }

  static create(container: Container, speaker?: Figure) {
    const bubble = this.pool.get() ?? new SpeakPop();
    bubble.roleEntity = speaker;
    container.addChild(bubble.display);
    return bubble;
  }

  /** Whether the line that was begun last lies in this part of the field. */
  static covers(left: number, right: number, top: number, bottom: number): boolean {
    const { last } = SpeakPop;
    if (!last?.isTalking() || !last.isHeard || !last.display.visible) return false;
    const { display: { x, y }, width, height } = last;
    return left < x + width && x < right && top < y + height && y < bottom;
  }

  isTalking() {
    return this.curSide !== undefined;
  }

  /** Shows a line, also in the place of another one. */
  talk(text: string | undefined, side: number) {
    if (!text) return;
    SpeakPop.last = this;
    this.timer = 0;
    this.maxTimerSecond = Number(setting('duration')) / 1000;
    this.curSide = side;
    Object.assign(this.labelText, { text, maxWidth: Number(setting('width')) });
    this.width = this.labelText.width + 2 * TEXT.x;
    this.height = this.labelText.height + TEXT.y;
    const isRight = side === FightConst.SIDE_RIGHT;
    Object.assign(this.picture, {
      x: isRight ? this.width : 0, scaleX: isRight ? -1 : 1,
      width: this.width + MARGIN.x, height: this.height + MARGIN.y,
    });
    this.display.visible = !CutinBand.isShown;
    this.updatePos(side);
  }

  /** Above the speaker. */
  updatePos(side: number | undefined) {
    const anchor = (this.roleEntity ?? shownBattle().getCharacter())?.getCenterCoord();
    if (side === undefined || !anchor) return;
    const isRight = side === FightConst.SIDE_RIGHT;
    const offset = pointSetting(isRight ? 'rdis' : this.roleEntity ? 'ldis' : 'maindis');
    this.display.x = anchor.x + offset.x - (isRight ? this.width : 0);
    this.display.y = anchor.y + offset.y - this.height;
  }

  /** Somebody else's line can still be read. */
  private get isInterrupting() {
    const { last } = SpeakPop;
    return last !== undefined && last !== this && last.isTalking() && last.isHeard;
  }

  /** While the player is elsewhere nobody speaks: on the way back they would all have something to say. */
  private get isHeard() {
    return this.display.stage !== undefined;
  }

  // who says what: remarks give way to any line, and a skill's line takes the word

  showEnemyTalk(id?: number) {
    if (id !== undefined) this.talk(lineOf(id), FightConst.SIDE_RIGHT);
    else if (this.isHeard && !this.isInterrupting && random() <= Number(setting('hitpro'))) this.talk(BubbleBoxConfig.hitTalk(), FightConst.SIDE_RIGHT);
  }

  showCharacterTalk(id?: number) {
    if (id !== undefined) this.talk(lineOf(id), FightConst.SIDE_LEFT);
    else if (this.isHeard && !this.isInterrupting && random() <= Number(setting('pro'))) this.talk(BubbleBoxConfig.characterTalk(), FightConst.SIDE_LEFT);
  }

  showHeroTalk(id: number) {
    if (!this.isHeard) return;
    if (lineOf(id) && this.isInterrupting) SpeakPop.last!.close();
    this.talk(lineOf(id), FightConst.SIDE_LEFT);
  }

  // a story lets everybody finish

  showStoryTalk() {
    if (!this.isTalking()) this.talk(BubbleBoxConfig.storyTalk(2), FightConst.SIDE_RIGHT);
  }

  showStoryTalkById(id: number) {
    if (!this.isTalking()) this.talk(lineOf(id), FightConst.SIDE_RIGHT);
  }

  showStoryMainTalk() {
    if (!this.isTalking()) this.talk(BubbleBoxConfig.storyTalk(1), FightConst.SIDE_LEFT);
  }

  /** In battle milliseconds. A line waits for the end of a cut-in. */
  updateFrame(dt: number) {
    if (!this.isTalking()) return;
    this.display.visible = !CutinBand.isShown;
    if (!this.display.visible) return;
    this.timer += dt / 1000;
    if (this.roleEntity) this.updatePos(this.curSide);
    if (this.timer >= this.maxTimerSecond) this.close();
  }

  close() {
    this.display.visible = false;
    this.timer = this.maxTimerSecond;
    this.curSide = undefined;
  }

  destroy() {
    this.close();
    this.roleEntity = undefined;
    this.display.removeSelf();
    SpeakPop.pool.put(this);
  }
}

const setting = (name: SettingName) => TableReader.getInit('bubblebox_init')[name] ?? 0;

function pointSetting(name: SettingName): Point {
  const [x = 0, y = 0] = parts(setting(name));
  return { x, y: y || 0 };
}

const lineOf = (id: number) => BubbleBoxConfig.getBubbleBox(id)?.desc;
