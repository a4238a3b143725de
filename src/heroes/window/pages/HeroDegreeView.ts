import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { GameUtils } from '../../../core/GameUtils.ts';
import { i18n } from '../../../core/i18n.ts';
import { HeroViewTab } from '../../../core/kinds/heroKinds.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { QualityColor } from '../../../core/values/QualityColor.ts';
import { StringUtils } from '../../../core/values/StringUtils.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { observer } from '../../../engine/state.ts';
import type { Label } from '../../../engine/text/Label.ts';
import { App } from '../../../framework/App.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { WindowFit } from '../../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroFigure } from '../../../ui/hero/HeroFigure.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { DEGREE_STEPS, degreeCosts } from '../../growthCosts.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import type { HeroSnapshot, HeroVo } from '../../HeroVo.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { CardStrip } from './CardStrip.ts';
import { canPay, CostRow } from './CostRow.ts';

const PERCENT = 2;
/** Where the hero and his light stand alone, and beside what he will be: that stands in full light. */
const Alone = { light: 215, shine: 1, figure: 360, scale: 0.4 } as const;
const Beside = { light: 80, shine: 0.4, figure: 215, scale: 0.33 } as const;
const Next = { light: 292, figure: 495 } as const;
/** On tall phones they are larger, closer together and further back on their stage. */
const Tall = { from: 1280, to: 1500, grows: 0.4, closer: 22, foot: 398, back: 34 } as const;
const Text = { up: 220, degree: 221, changes: 283, staysTheSame: 284 } as const;
const BAR = { bgStr: 'zhzt_bar_xjd_png', fullImg: 'vip_bar_tqjd_png', labelVis: false, slideDuration: 0 };

export interface HeroDegreeView extends Skins.HeroDegreeSkin {}

/** Degrees of seven steps each. Some of them raise the hero's quality. */
@UIDef(['skins.HeroDegreeSkin', 'skins.HeroDegreeProItemRendererSkin', 'skins.HeroPropItemRendererSkin'])
export class HeroDegreeView extends Fragment {
  readonly #model = HeroViewModel.getInst();
  readonly #now = new Portrait();
  readonly #next = new Portrait();
  #strip!: CardStrip;
  #costs!: CostRow;

  override onCreateView(): void {
    this.#strip = new CardStrip(this.grpProgress, HeroDegreeProItemRenderer, (degree) => {
      this.scroller.stopAnimation();
      this.scroller.viewport!.scrollV = 0;
      this.#showTalent(degree);
    });
    this.#costs = new CostRow(this.grpItemCost);
    this.#now.init(this.grpAnimatorLeft, this.grpEffLeft);
    this.#next.init(this.grpAnimatorRight, this.grpEffRight);
    this.addComponent(WindowFit).fit = () => this.drawFigures();
    super.onCreateView();
    this.btnDegree.label = i18n(Text.up);
    this.btnDegree.taps = 'step';
    this.btnDegree.onclick = () => this.#model.upDegree();
    this.btnDegree.addComponent(Reddot).listener = () => this.#model.isCurDegreeRed;
  }

  override open(): void {
    this.#model.isPlayDegreeTween = false;
    const bus = EventMgr.inst;
    bus.on(GameEvent.HERO_DEGREE_ACTIVE, this.#stepped, this);
    bus.on(GameEvent.HEROBDEGREE_PLAY_TWEEN, this.#stepped, this);
    bus.on(GameEvent.HERO_ITEM_TAP, this.#changed, this);
    this.#strip.appear();
    this.drawCosts();
  }

  override close(): void {
    const bus = EventMgr.inst;
    bus.remove(GameEvent.HERO_DEGREE_ACTIVE, this.#stepped, this);
    bus.remove(GameEvent.HEROBDEGREE_PLAY_TWEEN, this.#stepped, this);
    bus.remove(GameEvent.HERO_ITEM_TAP, this.#changed, this);
    this.#strip.stop();
    App.TimerMgr.removeAll(this);
    this.#now.darken();
    this.#next.darken();
  }

  @observer protected drawDegrees(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    const { id, adv, an, isMaxDegree } = hero;
    this.grpMax.visible = isMaxDegree;
    this.grpDegree.visible = !isMaxDegree;
    const { rank, extraattr } = HeroConfig.getHeroDegreeConfig(id) ?? {};
    if (!(Number(rank) > 0)) return;
    const steps = String(extraattr).split('|');
    const cards = Array.from({ length: Number(rank) }, (_, curDegree): DegreeCard =>
      ({ curDegree, attrs: GameUtils.toPairList(steps[curDegree]), alreadyDegree: adv, alreadyCount: an }));
    this.#strip.show(cards, adv);
    this.#showTalent(adv);
  }

  @observer protected drawFigures(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    const next = nextFigure(hero);
    const { light, shine, figure, scale } = next ? Beside : Alone;
    const room = Math.min(1, Math.max(0, App.StageUtils.getHeight() - Tall.from) / (Tall.to - Tall.from));
    const size = 1 + Tall.grows * room;
    const closer = next ? Tall.closer * room : 0;
    Object.assign(this.grpFigures, { scaleX: size, scaleY: size, y: Tall.foot - Tall.back * room });
    Object.assign(this.grpEffLeft, { x: light + closer, alpha: shine });
    this.grpAnimatorLeft.x = figure + closer;
    this.grpEffRight.x = Next.light - closer;
    this.grpAnimatorRight.x = Next.figure - closer;
    this.#now.show(hero.skin, this.#model.getEffByDegree(hero.quality), scale);
    for (const part of [this.imgArrow, this.grpAnimatorRight, this.grpEffRight, this.labUpDes]) part.visible = next !== undefined;
    this.grpAnimatorRight.inLayout = next !== undefined;
    if (!next) {
      this.#next.darken();
      return;
    }
    this.#next.show(next.skin, this.#model.getEffByDegree(next.quality), scale);
    this.labUpDes.text = next.degree ? i18n(next.skin === hero.skin ? Text.staysTheSame : Text.changes, next.degree) : '';
  }

  @observer protected drawCosts(): void {
    const hero = this.#model.curHeroData;
    if (!hero || hero.isMaxDegree) return;
    const costs = degreeCosts(hero);
    const isOff = !hero.isMaxStar || !canPay(costs);
    // while they fly the old ones stay, and a button that fits them
    if (this.#model.isPlayDegreeTween) return;
    this.btnDegree.isOff = isOff;
    this.#costs.show(costs);
  }

  #showTalent(degree: number) {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    this.labTalent.text = HeroUtils.getHeroDegreeTalentData(hero.id, hero.isMaxDegree ? degree : degree + 1)?.desc ?? '';
    this.labTalentOf.visible = this.labTalent.text !== '';
  }

  /** A completed degree brings what the hero was like before. */
  #stepped({ data }: { data?: unknown }) {
    this.#now.cheer();
    this.#model.onPlayHeroUp(
      this.grpBreakEff, this.#costs, this.drawCosts, HeroViewTab.DEGREE, this, this.imgArrow.visible, data as HeroSnapshot,
    );
  }

  #changed() {
    this.#model.isPlayDegreeTween = false;
  }
}

/** A hero in the light of his quality. */
class Portrait {
  readonly #figure = Object.assign(new HeroFigure(), { anchorOffsetX: 320, anchorOffsetY: 760 });
  #lights!: Group;
  #light: MCComponent | undefined;
  #name = '';

  init(place: Group, lights: Group) {
    place.addChild(this.#figure);
    this.#lights = lights;
  }

  show(skin: number, light: string, scale: number) {
    Object.assign(this.#figure, { scaleX: scale, scaleY: scale }).show(skin);
    if (light === this.#name) return;
    this.darken();
    this.#name = light;
    this.#light = MCComponent.obtain(light, -1);
    this.#light.movieClip.blendMode = 'add';
    this.#lights.addChild(this.#light.movieClip);
  }

  darken() {
    MCComponent.release(this.#light);
    this.#light = undefined;
    this.#name = '';
  }

  cheer() {
    this.#figure.cheer();
  }
}

/** What the next better quality makes of a hero; nothing at the end, or for one who never changes. */
function nextFigure({ id, adv, quality, skin, isMaxDegree }: HeroVo) {
  const { condition = '', changemodel = '' } = HeroConfig.getHeroDegreeConfig(id) ?? {};
  if (isMaxDegree || !condition) return undefined;
  const thresholds = String(condition).split('|').map(Number);
  const index = thresholds.findIndex((threshold) => threshold > adv);
  if (index < 0) return { degree: 0, skin, quality };
  return { degree: thresholds[index], skin: Number(String(changemodel).split('|')[index]) || skin, quality: quality + 1 };
}

interface DegreeCard {
  /** From 0. */
  curDegree: number;
  attrs: KeyValue[];
  alreadyDegree: number;
  alreadyCount: number;
}

interface HeroDegreeProItemRenderer extends Skins.HeroDegreeProItemRendererSkin {}

/** One degree and its steps. */
class HeroDegreeProItemRenderer extends ListRow<DegreeCard | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.HeroDegreeProItemRendererSkin';
    Object.assign(this.bar, BAR);
    this.img.mask = this.rect;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { curDegree, attrs, alreadyDegree, alreadyCount } = this.data;
    const done = curDegree < alreadyDegree ? DEGREE_STEPS : curDegree > alreadyDegree ? 0 : alreadyCount;
    this.labDegree.text = StringUtils.withNumeral(Text.degree, curDegree + 1);
    this.bar.setProgressValue(done, DEGREE_STEPS);
    (this.grpAttr.children as Label[]).forEach((label, step) => {
      label.text = attrs[step] ? gain(attrs[step]) : '';
      label.textColor = step < done ? QualityColor.GREEN : QualityColor.WHITE;
    });
  }
}

function gain({ k, v }: KeyValue): string {
  const { name, type } = HeroConfig.getAttrConfigData(k) ?? {};
  return `${name}+${type === PERCENT ? `${BigNumUtils.format((v * 100).toFixed(2))}%` : v}`;
}
