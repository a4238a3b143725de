import { EventMgr } from '../../boot/EventMgr.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { viewOf } from '../../core/views.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { after } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { REVEAL, reveal } from '../../framework/views/motion.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { ClosingView } from '../../ui/views/ClosingView.ts';
import { type HeroBaseRow, HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import './Confetti.ts';
import { RecruitConst } from './RecruitConst.ts';
import type { NewHeroes } from './RecruitViewModel.ts';

const FRAGMENTS = 519;
const LEVEL_PRIZE = 826;
const FIGURE = { anchorOffsetX: 320, anchorOffsetY: 760, scaleX: 0.86, scaleY: 0.86 };
const CLIP_SCALE = 1.2;
const TURN = { degrees: 3, ms: 100 };
const STAR = { source: 'zr_img_xxx_png', width: 54, height: 54 };

export interface RecruitResultPopView extends Skins.RecruitResultPopSkin {}

/** Somebody new arrives. */
@UIDef('skins.RecruitResultPopSkin', 'UI_Popup_Top')
export class RecruitResultPopView extends ClosingView {
  readonly #figure = Object.assign(new HeroFigure(), FIGURE);
  #rays: MCComponent | undefined;
  #isArrival = false;

  override popsUp(): boolean {
    return false;
  }

  override stopsFight(): boolean {
    return this.#isArrival;
  }

  protected override init(): void {
    super.init();
    this.grpFigure.addChild(this.#figure);
  }

  override open({ sp, ob, isArrival = false }: NewHeroes): void {
    super.open();
    this.#isArrival = isArrival;
    const id = sp.shift();
    const hero = id && HeroConfig.getHeroBaseConfig(id);
    if (!hero) {
      this.closeWidget();
      return;
    }
    this.#showHero(hero);
    const isNew = ob ? ob.some(({ k }) => Number(k) === id) : !user.hero.heroResults.some((known) => known.id === id);
    this.#showTitle(hero, isNew);
    const level = isArrival ? user.levels.heroPrizes.get(id) : undefined;
    this.labFrom.textFlow = level ? tr1(LEVEL_PRIZE, level) : [];
    user.levels.heroPrizes.delete(id);
    const stars = Array.from({ length: hero.quality - 1 }, () => Object.assign(new UiImage(STAR.source), STAR));
    this.grpStars.removeChildren();
    for (const star of stars) this.grpStars.addChild(star);
    reveal(this.grpDark, this.rectFlash, this.grpFigure, stars);
    // whoever taps the film away sees who has come
    this.standsIn(REVEAL.figureMs);
    // the dark has covered the gate out of which the hero has come
    after(REVEAL.darkMs, () => viewOf('RecruitEffectView')?.leave());
    this.confetti.play();
    App.TimerMgr.doTimer(TURN.ms, 0, this.#turnRings, this);
  }

  override close(): void {
    super.close();
    App.TimerMgr.remove(this.#turnRings, this);
    this.confetti.stop();
    for (const part of [this.grpDark, this.rectFlash, this.grpFigure, ...this.grpStars.children]) stopTweens(part);
    Object.assign(this.grpFigure, { scaleX: 1, scaleY: 1 });
    MCComponent.release(this.#rays);
    this.#rays = undefined;
    user.hero.heroResults = [...user.hero.heros];
    EventMgr.inst.event(RecruitConst.RECRUITGETITEM);
  }

  #showHero({ id, name, quality, country, skin }: HeroBaseRow) {
    this.imgCamp.source = HeroConst.countrySource[country];
    this.imgCampBig.source = HeroConst.campBigSource[country];
    ColorUtils.setTextColorByQualityAndType(this.labName, name, quality);
    this.imgGround.source = RecruitConst.recruitSource[quality];
    this.imgPedestal.source = RecruitConst.recruitDiZuoSource[quality];
    this.#figure.show(skin);
    const skill = TableReader.row('skill_base', HeroUtils.getHeroSkills(id, quality)[1]);
    this.labDesc.text = skill ? `${skill.name}：${skill.desc}` : '';
    MCComponent.release(this.#rays);
    this.#rays = MCComponent.obtain(RecruitConst.recruitEff[quality], -1);
    this.grpEffect.addChild(Object.assign(this.#rays.movieClip, { scaleX: CLIP_SCALE, scaleY: CLIP_SCALE }));
  }

  #showTitle({ fragment, compose }: HeroBaseRow, isNew: boolean) {
    this.imgTitle.source = isNew ? 'zb_fonts_hdxyb_png' : 'zb_fonts_hdyb_png';
    this.labTip.visible = !isNew;
    const item = ItemConfig.getData(fragment);
    this.labTip.textFlow = tr1(FRAGMENTS, ColorUtils.getHtmlColorByQuality(item?.quality ?? 1), item?.name, compose);
  }

  #turnRings() {
    this.imgRing1.rotation += TURN.degrees;
    this.imgRing2.rotation -= TURN.degrees;
  }
}
