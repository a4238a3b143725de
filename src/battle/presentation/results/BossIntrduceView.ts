import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { HeroConst } from '../../../core/kinds/HeroConst.ts';
import { tr2 } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { clock } from '../../../core/Clock.ts';
import { viewOf } from '../../../core/views.ts';
import { isUnderFinger } from '../../../engine/display/hits.ts';
import type { FingerEvent } from '../../../engine/events.ts';
import { wallTime } from '../../../engine/loop.ts';
import { observer } from '../../../engine/state.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { App } from '../../../framework/App.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { addHeroAnimator, removeHeroAnimator } from '../../../ui/hero/heroAnimator.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { parseNumbers } from '../../simulation/skills/cells.ts';

const GIVE_ARMS = 'giveArms';
const FIGURE_SCALE = 1.5;
const GROUND = { from: -632, to: 88 };
const FIGURE = { from: 720, to: 570 };
const SLIDE_MS = 100;
const TEXT_AFTER_MS = 150;
/** Above and below what he does. */
const DESC_ROOM = 36;

export interface BossIntrduceView extends Skins.BossIntrduceViewSkin {}

/** Presents the boss before its wave. The battle waits meanwhile. */
@UIDef('skins.BossIntrduceViewSkin', Layer.UI_Popup_Top)
export class BossIntrduceView extends UIView {
  private openedAt = 0;
  private heroAnimator?: SpineAnimator;

  override holds() {
    return 'moment' as const;
  }

  protected override init() {
    this.touchEnabled = false;
  }

  override open(argument: { heroId: number }) {
    super.open(argument);
    this.openedAt = wallTime();
    this.txtGrp.visible = false;
    this.updateView(argument.heroId);
    this.bgImg.x = GROUND.from;
    this.heroGrp.x = FIGURE.from;
    void App.TimerMgr.nextFrame(2).then(() => this.playTween());
  }

  override close() {
    super.close();
    stopTweens(this.bgImg);
    stopTweens(this.heroGrp);
    removeHeroAnimator(this.heroAnimator);
    this.heroAnimator = undefined;
    if (services.guide.isInStory) services.story.setState(GIVE_ARMS);
  }

  override hasShade() {
    return true;
  }

  override getShadowConfig() {
    return { alpha: 0.1 };
  }

  /** Nobody taps it away unread. A skill that is tapped meanwhile is fired once he fights. */
  override onShadowTouchClose(event: FingerEvent) {
    if (this.shownFor < setting('clickLimit')) viewOf('BattleView')?.tapThrough(event);
    else if (isUnderFinger(this.bgImg, event)) this.closeWidget();
    else this.closeFor(event);
  }

  @observer protected updateTime() {
    void clock().passSecond;
    if (this.openedAt && this.shownFor >= setting('autoClose')) this.closeWidget();
  }

  private get shownFor() {
    return wallTime() - this.openedAt;
  }

  private updateView(heroId: number) {
    const hero = TableReader.row('hero_base', heroId);
    const camp: number = hero?.country ?? 0;
    ColorUtils.setTextColorByQuality(this.nameTxt, hero?.name ?? '', hero?.quality ?? 1);
    this.campImg.source = HeroConst.campBigSource[camp];
    this.titleImg.source = HeroConst.bossShowTitleSource[camp];
    this.descImg.visible = hero !== undefined;
    const skill = hero && TableReader.row('skill_base', parseNumbers(String(hero.baseskill))[1]);
    this.descTxt.textFlow = tr2(skill?.desc ?? '');
    this.descImg.height = this.descTxt.height + DESC_ROOM;
    const skin = Number(hero?.skin ?? heroId);
    this.heroAnimator = addHeroAnimator(this.heroGrp, this.heroAnimator, skin, FIGURE_SCALE);
  }

  private playTween() {
    tween(this.bgImg).to({ x: GROUND.to }, SLIDE_MS);
    tween(this.heroGrp).to({ x: FIGURE.to }, SLIDE_MS).wait(TEXT_AFTER_MS).call(() => (this.txtGrp.visible = true));
  }
}

const setting = (name: 'clickLimit' | 'autoClose') => Number(TableReader.getInit('drama_init')[name] ?? 0);
