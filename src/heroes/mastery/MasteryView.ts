import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ARROWS_BESIDE, firstFor } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroChoiceItem } from '../HeroChoiceItem.ts';
import { HeroConfig } from '../HeroConfig.ts';
import type { HeroVo } from '../HeroVo.ts';
import { MasteryConfig } from './MasteryConfig.ts';
import './MasteryItem.ts';
import type { PromoteOption } from './MasteryViewModel.ts';
import { slotValue } from './SkillCard.ts';

const Text = {
  break: 205, degreeShort: 7450, degree: 7451, costShort: 7452, cost: 7453, held: 7462, heldShort: 7461, noReset: 7504,
} as const;
const RESET = 105;
const FIGURE = { anchorOffsetX: 320, anchorOffsetY: 760, scaleX: 0.72, scaleY: 0.72 };
/** What lies below the hero and beside him, and the room that he has on a usual phone. */
const AROUND = { foot: 600, slots: 304 };
const USUAL = { width: 416, height: 680 };
const STAR_SCALE = 0.7;

export interface MasteryView extends Skins.MasteryViewSkin {}

/** What a hero masters: four slots about him, and below them what can be done with the chosen one. */
@UIDef(['skins.MasteryViewSkin', 'skins.MasteryItemSkin'], 'UI_Main_Top')
export class MasteryView extends UIView {
  readonly #figure = Object.assign(new HeroFigure(), FIGURE);
  #heroes!: ListBind<MasteryHeroItem>;
  #options!: ListBind<MasteryConsumeItem>;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    const { mastery } = services;
    showsChosen(this, () => `${mastery.curHero?.id} ${mastery.pos}`);
    this.grpFigure.addChild(this.#figure);
    this.#heroes = this.grpHeros.addComponent(ListBind).initialize({ render: MasteryHeroItem, layout: new HorizontalLayout({ gap: 8, paddingTop: 8, paddingLeft: 8 }), ...ARROWS_BESIDE });
    this.#options = this.grpConsume.addComponent(ListBind)
      .initialize({ render: MasteryConsumeItem, arrowShow: false, layout: new HorizontalLayout({ gap: 16 }) });
    this.btnOpen.addComponent(Click).trigger = () => {
      const [degrees, costs] = mastery.getlockInfo();
      return mastery.openSkill(degrees[mastery.pos], costs[mastery.pos]);
    };
    this.btnOne.addComponent(Click).trigger = () => mastery.promoteSkillReq(1, this.#chosen);
    this.btnTen.addComponent(Click).trigger = () => mastery.promoteSkillReq(10, this.#chosen);
    takeTurns(this.btnOne, this.btnTen);
    this.btnChange.addComponent(Click).trigger = () => mastery.getSkillAnimReq();
    this.btnRecommend.addComponent(Click).trigger = () => mastery.curHero && openView('MasteryRecommendView');
    this.btnReset.addComponent(Click).trigger = () => this.#reset();
  }

  override open(wanted?: HeroVo): void {
    super.open();
    this.setHelp({ desc: MasteryConfig.getInitValue('rule') });
    const { mastery } = services;
    const hero = wanted ?? user.hero.raisedOf(mastery.masteryHero);
    mastery.setHero(hero);
    mastery.setPos(0);
    // where there is more room, also between his slots, he is larger
    const room = Math.min((this.width - AROUND.slots) / USUAL.width, (this.height - AROUND.foot) / USUAL.height);
    this.grpFigure.scaleX = this.grpFigure.scaleY = Math.max(1, room);
    // complete from the first frame on: observers follow one by one
    this.drawHeroes();
    this.drawHero();
    this.drawSlots();
    this.drawPanel();
  }

  @observer protected drawHeroes(): void {
    const { masteryHero, curHero } = services.mastery;
    const rows = masteryHero.map((hero) => ({ hero, isSelected: hero === curHero }));
    this.#heroes.setListData(rows).startAt(firstFor(rows.findIndex(({ isSelected }) => isSelected)));
  }

  @observer protected drawHero(): void {
    const hero = services.mastery.curHero;
    if (!hero) return;
    const { name, country, vocation } = HeroConfig.getHeroBaseConfig(hero.id);
    ColorUtils.setTextColorByQualityAndType(this.labName, name, hero.quality);
    this.labBreak.text = i18n(Text.break, hero.awk);
    this.labBreak.visible = this.labBreak.inLayout = hero.awk > 0;
    this.imgCountry.source = HeroConst.countrySource[country];
    this.imgLocation.source = HeroConst.locationSource[vocation];
    this.#figure.show(hero.skin);
    this.star.updateStar(hero.star, Number(HeroConfig.getHeroStarConfig(hero.id)?.rank ?? 0), STAR_SCALE);
  }

  @observer protected drawPower(): void {
    const hero = services.mastery.curHero;
    if (hero) this.labPower.text = BigNumUtils.format(Math.floor(hero.selfPower));
  }

  @observer protected drawSlots(): void {
    const { mastery } = services;
    const [degrees] = mastery.getlockInfo();
    const hero = mastery.curHero;
    [this.item0, this.item1, this.item2, this.item3].forEach((item, pos) => {
      item.visible = hero !== undefined;
      if (hero) item.show({ pos, breakLv: hero.adv, condition: degrees[pos] });
    });
  }

  @observer protected drawPanel(): void {
    const { mastery } = services;
    const isOpen = mastery.islock();
    this.grpOpen.visible = isOpen;
    this.grpClosed.visible = !isOpen && mastery.curHero !== undefined;
    if (isOpen) this.#drawOpen();
    else if (mastery.curHero) this.#drawClosed(mastery.curHero);
  }

  get #chosen() {
    const { mastery } = services;
    return mastery.promoteItemData()![mastery.chooesId].item;
  }

  #drawClosed({ adv }: HeroVo) {
    const { mastery } = services;
    const [degrees, costs] = mastery.getlockInfo();
    const degree = degrees[mastery.pos];
    this.labDegree.textFlow = tr1(adv >= degree ? Text.degree : Text.degreeShort, adv, degree);
    const { k, v } = keyValues.str2kv1(costs[mastery.pos]);
    this.btnOpen.isOff = adv < degree || !ItemUtils.isEnoughPlusBox(k, v);
    this.costOpen.icon = ItemConfig.getData(k)?.icon ?? '';
    this.costOpen.setTextFlow(tr1(ItemUtils.isEnough(k, v) ? Text.cost : Text.costShort, v, BigNumUtils.format(user.bag.getCount(k))));
  }

  #drawOpen() {
    const { mastery } = services;
    const { s, v } = mastery.getMasteryData(mastery.pos)!;
    const skill = MasteryConfig.getMasterySkill(s);
    if (skill) {
      this.labValue.text = slotValue(skill, v);
      this.bar.setProgressValue(Math.round((v / skill.addattr) * 100), 100);
    }
    for (const button of [this.btnOne, this.btnTen]) UIUtils.setGrayFilter(button, mastery.isFull);
    this.btnReset.visible = checkSystemOpenCondition(RESET, false, true);
    this.#options.setListData(mastery.promoteItemData() ?? []);
  }

  #reset() {
    const { mastery } = services;
    if (!checkSystemOpenCondition(RESET) || !mastery.curHero) return;
    if (mastery.canReset(mastery.curHero.id, mastery.pos)) void openView('MasteryResetView');
    else ToastUtils.showTipsDownToUp(i18n(Text.noReset, BigNumUtils.mult(MasteryConfig.getInitValue('rebuildPct'), 100)));
  }
}

class MasteryHeroItem extends HeroChoiceItem {
  constructor() {
    super('skins.MasteryHeroItemSkin');
  }

  protected choose(hero: HeroVo): void {
    const { mastery } = services;
    user.hero.raises(hero.id);
    mastery.setHero(hero);
    mastery.setPos(0);
    mastery.setSkillId(0);
  }
}

interface MasteryConsumeItem extends Skins.MasteryConsumeItemSkin {}

class MasteryConsumeItem extends ListRow<PromoteOption> {
  constructor() {
    super();
    this.skinName = 'skins.MasteryConsumeItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // the whole card, not the box to tick alone
    this.hollow = false;
    this.addComponent(Click).trigger = () => services.mastery.setChooesId(this.data.index);
    this.btnAdd.addComponent(Click).trigger = () => ItemUtils.showDetail(keyValues.str2kv1(this.data.item).k);
  }

  protected override dataChanged(): void {
    const { isChecked, tipStr, item } = this.data;
    const { k, v } = keyValues.str2kv1(item);
    const row = ItemConfig.getData(k);
    this.imgCheck.visible = isChecked;
    this.labTip.text = tipStr;
    this.imgFrame.source = ItemUtils.getFrameByQuality(row?.quality ?? 1);
    this.imgIcon.source = row?.icon;
    if (row) ColorUtils.setTextItemColor(this.labName, row);
    this.labCount.textFlow = tr1(ItemUtils.isEnough(k, v) ? Text.held : Text.heldShort, v, BigNumUtils.format(user.bag.getCount(k)));
  }
}
