import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { callLater } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import type { HeroVo } from '../HeroVo.ts';
import { changesLeft } from './MasteryChangeView.ts';
import { MasteryConfig } from './MasteryConfig.ts';

const Text = { ofHero: 7492, all: 7493, changesLeft: 7497 } as const;
const TAB = { width: 292, height: 64 };
const GAP = 8;

interface SkillRow {
  id: number;
  index: number;
  isChosen?: boolean;
  isRecommended?: boolean;
  isVeiled?: boolean;
  onTap?: (index: number) => void;
}

interface MasteryRcdSkillItem extends Skins.MasteryRcdSkillItemSkin {}

/** A skill in a list: recommended, chosen or not there yet. */
class MasteryRcdSkillItem extends ListRow<SkillRow> {
  constructor() {
    super();
    this.skinName = 'skins.MasteryRcdSkillItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.data.onTap?.(this.data.index);
  }

  protected override dataChanged(): void {
    const { id, isChosen = false, isRecommended = false, isVeiled = false } = this.data;
    this.card.show(id);
    this.imgRecommend.visible = isRecommended;
    this.imgVeil.visible = isVeiled;
    this.imgSelect.visible = isChosen;
  }
}

export interface MasteryRcdHeroItem extends Skins.MasteryRcdHeroItemSkin {}

/** The hero that a list of skills is for. */
export class MasteryRcdHeroItem extends Component {
  readonly #icon = new ItemIconView();

  constructor() {
    super();
    this.skinName = 'skins.MasteryRcdHeroItemSkin';
    this.grpIcon.addChild(this.#icon);
  }

  show({ id, lv, star, awk, adv, quality }: HeroVo): void {
    const { name, country } = HeroConfig.getHeroBaseConfig(id);
    this.#icon.data = { itemData: ItemConfig.getData(id), isBottom: false, isClick: false, extra: { lv, star, break: awk, adv, country, quality, uid: id } };
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    this.labDesc.text = MasteryConfig.getMasteryHero(id)?.desc;
  }
}

registerSkinClass('MasteryRcdHeroItem', MasteryRcdHeroItem);

const listIn = (view: { grpList: Skins.MasteryChooseViewSkin['grpList'] }) =>
  view.grpList.addComponent(ListBind).initialize({ render: MasteryRcdSkillItem, layout: new VerticalLayout({ gap: GAP }) });

/** Whoever has mastered everything has nothing left to aim at. */
const aimAt = (skill: number | undefined) => (skill ? services.mastery.setTargetSkill(skill) : undefined);

export interface MasteryChooseView extends Skins.MasteryChooseViewSkin {}

/** Towards which skill shall a slot be changed? */
@UIDef(['skins.MasteryChooseViewSkin', 'skins.MasteryRcdHeroItemSkin'], 'UI_Popup_Top')
export class MasteryChooseView extends PopupView {
  #list!: ListBind<MasteryRcdSkillItem>;
  #rows: SkillRow[] = [];
  #isConfirmed = false;

  protected override init(): void {
    super.init();
    this.#list = listIn(this);
    this.btnOk.addComponent(Click).trigger = () => {
      const { mastery } = services;
      this.#isConfirmed = true;
      return closing('MasteryChooseView', aimAt(mastery.chooseItemData()[mastery.changeIndex]));
    };
  }

  override open(): void {
    super.open();
    const { mastery } = services;
    this.#isConfirmed = false;
    mastery.setSkillId(Math.max(0, mastery.chooseItemData().indexOf(user.mastery.animSkill)));
    if (mastery.curHero) this.hero.show(mastery.curHero);
    this.drawSkills();
    this.#list.itemList.scrollToItem(this.#rows[mastery.changeIndex]);
  }

  /** Without a choice the first skill becomes the target, as there must be one. */
  override closeWidget(): void {
    super.closeWidget();
    if (!this.#isConfirmed && user.mastery.animSkill <= 0) void aimAt(services.mastery.chooseItemData()[0]);
  }

  @observer protected drawSkills(): void {
    const { mastery } = services;
    if (!mastery.islock()) return;
    this.labLeft.text = i18n(Text.changesLeft, changesLeft());
    this.#rows = mastery.chooseItemData().map((id, index) => ({
      id, index, isChosen: index === mastery.changeIndex, isRecommended: mastery.getRecommendSkill(id), onTap: (chosen) => mastery.setSkillId(chosen),
    }));
    this.#list.setListData(this.#rows);
  }
}

export interface MasteryRecommendView extends Skins.MasteryRecommendViewSkin {}

/** Skills that suit the hero, and all there are. */
@UIDef(['skins.MasteryRecommendViewSkin', 'skins.MasteryRcdHeroItemSkin'], 'UI_Popup_Top')
export class MasteryRecommendView extends PopupView {
  #list!: ListBind<MasteryRcdSkillItem>;

  protected override init(): void {
    super.init();
    this.#list = listIn(this);
  }

  override open(): void {
    super.open();
    const hero = services.mastery.curHero;
    if (hero) this.hero.show(hero);
    this.tabView.setGap(GAP);
    this.tabView.setBtnHashData([Text.ofHero, Text.all].map((name, id) => ({ id, name: i18n(name), tabBtnData: TAB, onButtonClick: this.#turn })));
    callLater(() => this.isClosed || this.tabView.onButtonClick(0), this);
  }

  override close(): void {
    this.tabView.dispose();
    super.close();
  }

  readonly #turn = (tab: number): number => {
    const { mastery } = services;
    const has = mastery.getMasterySkillByhid() ?? [];
    const ids = tab ? TableReader.rows('mastery_skill').map(({ id }) => id) : mastery.getRecommend();
    this.#list.setListData(ids.map((id, index) => ({ id, index, isVeiled: !tab && !has.includes(id) })));
    this.#list.itemList.scrollToTop();
    return tab;
  };
}
