import { i18n, tr1 } from '../../../core/i18n.ts';
import { route } from '../../../core/route.ts';
import { openView } from '../../../core/views.ts';
import { HeroCamp } from '../../../core/kinds/heroKinds.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { TileLayout } from '../../../engine/layout/layouts.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_TAP } from '../../../engine/events.ts';
import type { Point } from '../../../engine/display/space.ts';
import { observer } from '../../../engine/state.ts';
import { Wait } from '../../../framework/behaviors/Wait.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { CampHeroIconConst } from '../../CampHeroIconConst.ts';
import { HeroEmbattleViewModel } from '../../HeroEmbattleViewModel.ts';
import type { HeroVo } from '../../HeroVo.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { CampHeroIconItem, type HeroChoice } from './CampHeroIconItem.ts';
import { HeroDrag } from './HeroDrag.ts';
import { HeroEmbattleBtnItem } from './HeroEmbattleBtnItem.ts';
import { HeroEmbattlModuleItem } from './HeroEmbattlModuleItem.ts';
import { WaitingHeroes } from './WaitingHeroes.ts';

const Text = { about: 265, count: 311, oneKey: 274, recommended: 2874, nobody: 21624, recruit: 21625 } as const;
const PLACES = 5;
const RECRUITING = 1401;
/** Where the places of the formation lie, by position. */
const heroItemPos: Readonly<Record<number, Point>> = {
  1: { x: 448, y: 249 }, 3: { x: 390, y: 390 }, 4: { x: 264, y: 198 }, 5: { x: 204, y: 301 }, 6: { x: 144, y: 404 },
};

export interface HeroEmbattleView extends Skins.HeroEmbattleSkin {}

/** Who fights, and where: heroes are dragged to their places, or chosen and placed with a tap. */
@UIDef(['skins.HeroEmbattleSkin', 'skins.HeroEmbattleBtnSkin', 'skins.CampIconItemSkin', 'skins.HeroEmbattlModuleItemSkin'], 'UI_Popup_Top')
export class HeroEmbattleView extends UIView {
  /** Of the mode whose formation this is; none for the main one. */
  systemId: number | undefined;
  heroList: HeroEmbattlModuleItem[] = [];
  readonly #model = HeroEmbattleViewModel.getInst();
  readonly #filters: HeroEmbattleBtnItem[] = [];
  #chooseHero: number | null = null;
  readonly #waiting = new WaitingHeroes();
  #list!: ListBind<CampHeroIconItem>;
  /** The place that a hero is carried away from, empty meanwhile. */
  #source: HeroEmbattlModuleItem | undefined;
  readonly #drag = new HeroDrag<HeroEmbattlModuleItem>({
    places: () => this.#places,
    pickUp: (hero) => this.#lift(hero),
    move: () => (this.chooseHero = null),
    aim: (place, isAimed) => place.setTarget(isAimed),
    drop: (place, id) => this.#drop(place, id),
    end: () => this.#source?.setDisPlayVis(true),
  });

  override hasShade(): boolean {
    return true;
  }

  get chooseHero(): number | null {
    return this.#chooseHero;
  }

  set chooseHero(id: number | null) {
    if (id === this.#chooseHero) return;
    this.#chooseHero = id;
    this.updateHeroList();
  }

  protected override init(): void {
    this.imgField.mask = this.rectField;
    this.lbTip1.text = i18n(Text.about);
    this.btnOne.label = i18n(Text.oneKey);
    this.btnOne.onclick = () => HeroViewModel.getInst().heroOneFight();
    this.btnRecommend.label = i18n(Text.recommended);
    this.btnRecommend.onclick = () => openView('HeroRecommendView');
    this.#list = this.heroListGrp.addComponent(ListBind).initialize(
      { render: CampHeroIconItem, layout: new TileLayout({ columns: 5, gapH: 20, gapV: 8 }), tileDist: 1, arrowShow: true },
      ({ hero }: HeroChoice) => (this.chooseHero = hero.id),
    );
    for (const _ of this.#model.CheckData) this.#filters.push(this.checkGrp.addChild(new HeroEmbattleBtnItem()));
  }

  override open(systemId?: number): void {
    super.open(systemId);
    this.systemId = systemId || undefined;
    // those further down stand in front
    const places = CampHeroIconConst.battelPosArr.toSorted((a, b) => heroItemPos[a].y - heroItemPos[b].y);
    for (const position of places) this.#addPlace(position);
    // no figure hides the name of who stands behind
    for (const { grpName, x, y } of this.#places) this.contGrp.addChild(Object.assign(grpName, { x, y }));
    if (this.systemId) void this.#model.otherPlayArray(this.systemId);
  }

  override close(): void {
    super.close();
    this.#drag.end();
    for (const place of this.#places) {
      stopTweens(place);
      place.grpName.removeSelf();
      place.removeSelf();
    }
    this.heroList = [];
    this.#waiting.clear();
    this.#chooseHero = null;
  }

  // --- what follows the data ---

  @observer protected updateEmBattleItem(): void {
    const heroes = this.#model.getShowList(this.systemId);
    for (const place of this.#places) place.data = heroes[place.getPosTag()];
  }

  @observer protected updateFightView(): void {
    const count = this.#model.getInBattleNum(this.systemId);
    this.tipLb2.textFlow = tr1(Text.count, count < PLACES ? TextColor._RED : TextColor._YELLOW_LIGHT, count, PLACES);
    this.lbPower.text = BigNumUtils.format(this.#model.getPower(this.systemId));
  }

  @observer protected updateHeroList(): void {
    const fighting = this.#model.getShowList(this.systemId);
    const onHold: HeroChoice['onHold'] = (hero, x, y) => this.#drag.start(hero, { x, y }, this.contGrp, this.#list);
    const { curSelectIndex, heroListData } = this.#model;
    const waiting = this.#waiting.show(curSelectIndex, heroListData.filter((hero) => !fighting.includes(hero)));
    this.#list.setListData(waiting.map((hero): HeroChoice => ({ hero, isChosen: hero.id === this.#chooseHero, onHold })));
    UIUtils.setGrayFilter(this.btnOne, this.#model.getCountryType(HeroCamp.GLOBAL).every((hero) => fighting.includes(hero)));
    if (waiting.length) this.hint.hide();
    else this.hint.show(i18n(Text.nobody), i18n(Text.recruit), () => route(RECRUITING));
  }

  @observer protected updateCheckItem(): void {
    const filters = this.#model.CheckData;
    this.#filters.forEach((filter, index) => (filter.data = filters[index]));
    this.#list.itemList.scrollToTop();
  }

  // --- places ---

  get #places() {
    return this.heroList.filter(Boolean);
  }

  #addPlace(position: number) {
    const place = this.contGrp.addChild(Object.assign(new HeroEmbattlModuleItem(), heroItemPos[position]));
    place.setPosTag(position);
    place.systemId = this.systemId;
    place.data = this.#model.getShowList(this.systemId)[position];
    place.on(TOUCH_BEGIN, ({ stageX: x, stageY: y }: FingerEvent) => {
      if (place.data && this.#chooseHero === null) this.#drag.start(place.data, { x, y }, this.contGrp, this.#list);
    }, this);
    place.on(TOUCH_TAP, () => this.#tapPlace(place), this);
    this.heroList[position] = place;
  }

  #tapPlace(place: HeroEmbattlModuleItem) {
    const id = this.#chooseHero;
    if (id === null || place.getHeroId() === id) return;
    this.chooseHero = null;
    this.changeHero(id, place.getPosTag());
  }

  changeHero(id: number, position: number): void {
    const { systemId } = this;
    new Wait(this.heroList[position]).for(systemId ? this.#model.setOtherPlayArray(systemId, position, id) : HeroViewModel.getInst().heroFight(position, id));
  }

  // --- dragging ---

  #lift(hero: HeroVo): HeroEmbattlModuleItem {
    const icon = new HeroEmbattlModuleItem();
    icon.data = hero;
    icon.setDisPlayVis2(false);
    icon.imgPlate.visible = false;
    this.#source = this.#places.find((place) => place.getHeroId() === hero.id);
    this.#source?.setDisPlayVis(false);
    return icon;
  }

  #drop(target: HeroEmbattlModuleItem, id: number) {
    if (target.getHeroId() !== id) {
      Object.assign(target, { alpha: 1, scaleX: 1.1, scaleY: 1.1 });
      tween(target).to({ scaleX: 1, scaleY: 1 }, 100).call(() => target.playExchangEff());
    }
    this.changeHero(id, target.getPosTag());
  }
}
