import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { HeroCamp } from '../../../core/kinds/heroKinds.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_TAP } from '../../../engine/events.ts';
import { TileLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { Wait } from '../../../framework/behaviors/Wait.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroUtils } from '../../../heroes/HeroUtils.ts';
import type { HeroVo } from '../../../heroes/HeroVo.ts';
import { CampHeroIconItem, type HeroChoice } from '../../../heroes/window/formation/CampHeroIconItem.ts';
import { HeroDrag } from '../../../heroes/window/formation/HeroDrag.ts';
import { WaitingHeroes } from '../../../heroes/window/formation/WaitingHeroes.ts';
import { CampCheckBoxItem } from '../../../ui/hero/CampCheckBoxItem.ts';
import { ItemIconView } from '../../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { ForbidConst } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { heroIcon } from './heroIcon.ts';

const SYSTEM = 42;
const Text = { about: 265, oneKey: 274, empty: 315 } as const;
const ICON_SCALE = 0.72;
/** The machines stand behind their places. */
const FIGURE = { x: 46, y: -14, scale: 0.72 };

export interface ForbidEmbattleView extends Skins.ForbidEmbattleSkin {}

/** Who fights in the area, and where: heroes are dragged to their places, or chosen and placed with a tap. */
@UIDef(['skins.ForbidEmbattleSkin', 'skins.ForbidHeroHeadChaneItemSkin', 'skins.CampCheckBoxItemSkin', 'skins.CampIconItemSkin'])
export class ForbidEmbattleView extends Fragment {
  readonly #model = ForbidAreaViewModel.getInst();
  readonly #slots: CampIconItem[] = [];
  readonly #filters: CampCheckBoxItem[] = [];
  #figures: (SpineAnimator | undefined)[] = [];
  #list!: ListBind<CampHeroIconItem>;
  #chosen: number | undefined;
  readonly #waiting = new WaitingHeroes();
  readonly #drag = new HeroDrag<CampIconItem>({
    places: () => this.#slots,
    pickUp: (hero) => Object.assign(new CampIconItem(), { data: hero }),
    move: () => this.#choose(undefined),
    aim: (slot, isAimed, hero) => (slot.selImg.visible = isAimed && slot.data?.id !== hero),
    drop: (slot, hero) => {
      stopTweens(slot);
      Object.assign(slot, { alpha: 1, scaleX: 1.1, scaleY: 1.1 });
      tween(slot).to({ scaleX: 1, scaleY: 1 }, 100);
      this.#place(hero, slot.position);
    },
  });

  override onCreateView(): void {
    this.lbTip.text = i18n(Text.about);
    this.btnOne.label = i18n(Text.oneKey);
    this.btnOne.onclick = () => this.#model.heroOneFight();
    this.#list = this.heroListGrp.addComponent(ListBind).initialize(
      { render: CampHeroIconItem, layout: new TileLayout({ columns: 5, gapH: 14, gapV: 8 }), tileDist: 1, arrowShow: true },
      ({ hero }: HeroChoice) => this.#choose(hero.id),
    );
    for (const _ of this.#model.CheckData) this.#filters.push(this.checkGrp.addChild(new CampCheckBoxItem(SYSTEM)));
    for (const position of ForbidConst.battlePos) this.#addSlot(position);
    super.onCreateView();
  }

  override close(): void {
    this.#drag.end();
    this.#chosen = undefined;
    this.#waiting.clear();
    this.#dropFigures();
  }

  @observer protected drawSlots(): void {
    const { battlePos, heroBattlePosDatas } = user.forbidArea;
    void [battlePos, heroBattlePosDatas];
    this.#dropFigures();
    for (const slot of this.#slots) {
      const hero = user.forbidArea.getHeroDataByPos(slot.position);
      slot.data = hero;
      const figure = hero && HeroUtils.addHeroAnimator(this.grpFigures, undefined, hero.skin, FIGURE.scale);
      if (!figure) continue;
      Object.assign(figure, { x: slot.x + FIGURE.x, y: slot.y + FIGURE.y, scaleX: -FIGURE.scale });
      this.#figures.push(figure);
    }
  }

  @observer protected drawPower(): void {
    void user.forbidArea.battlePos;
    this.lbPower.text = BigNumUtils.format(this.#model.getAllBattleHeros().reduce((sum, hero) => sum + hero.selfForbidPower, 0));
  }

  @observer protected drawHeroes(): void {
    void user.forbidArea.battlePos;
    this.#listHeroes();
  }

  @observer protected drawFilters(): void {
    const filters = this.#model.CheckData;
    this.#filters.forEach((filter, index) => (filter.data = filters[index]));
    this.#list.itemList.scrollToTop();
  }

  #listHeroes() {
    const fighting = this.#model.getAllBattleHeros();
    const onHold: HeroChoice['onHold'] = (hero, x, y) => this.#drag.start(hero, { x, y }, this.contGrp, this.#list);
    UIUtils.setGrayFilter(this.btnOne, this.#model.getCountryType(HeroCamp.GLOBAL).every((hero) => fighting.includes(hero)));
    const { curSelCamp, heroListData } = this.#model;
    const waiting = this.#waiting.show(curSelCamp, heroListData.filter((hero) => !fighting.includes(hero)));
    this.#list.setListData(waiting.map((hero): HeroChoice => ({ hero, isChosen: hero.id === this.#chosen, onHold })));
  }

  #choose(hero: number | undefined) {
    if (hero === this.#chosen) return;
    this.#chosen = hero;
    this.#listHeroes();
  }

  #addSlot(position: number) {
    const slot = this.contGrp.addChild(Object.assign(new CampIconItem(position), ForbidConst.heroItemPos[position]));
    slot.on(TOUCH_BEGIN, ({ stageX: x, stageY: y }: FingerEvent) => {
      if (slot.data && this.#chosen === undefined) this.#drag.start(slot.data, { x, y }, this.contGrp, this.#list);
    }, this);
    slot.on(TOUCH_TAP, () => {
      const hero = this.#chosen;
      if (hero === undefined) return;
      this.#choose(undefined);
      this.#place(hero, position);
    }, this);
    this.#slots.push(slot);
  }

  #place(hero: number, position: number) {
    // a refusal is told by the line itself, and everybody stays where he was
    new Wait(this.#slots.find((slot) => slot.position === position)!).for(this.#model.reqChangHeroPos(hero, position));
  }

  #dropFigures() {
    for (const figure of this.#figures) HeroUtils.removeHeroAnimator(figure);
    this.#figures = [];
  }
}

interface CampIconItem extends Skins.ForbidHeroHeadChaneItemSkin {}

/** A place of the formation with who stands there, or a hero on the player's finger. */
class CampIconItem extends ListRow<HeroVo | undefined> {
  readonly #icon = new ItemIconView();

  constructor(readonly position = 0) {
    super();
    this.skinName = 'skins.ForbidHeroHeadChaneItemSkin';
    // the finger takes a hero by his place: his picture takes no touches
    this.hollow = false;
    this.notEmbattleLb.text = i18n(Text.empty);
    this.heroGrp.addChild(this.#icon);
    this.selImg.visible = false;
  }

  /** Whether a point of the container lies on it. */
  getIsHitItem(x: number, y: number): boolean {
    return x >= this.x && x <= this.x + this.width && y >= this.y && y <= this.y + this.height;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data: hero } = this;
    this.selImg.visible = false;
    this.heroBgImg.visible = this.notEmbattleLb.visible = !hero;
    this.heroGrp.visible = Boolean(hero);
    if (hero) this.#icon.data = heroIcon(hero, { lv: hero.lv, break: hero.awk }, ICON_SCALE);
  }
}
