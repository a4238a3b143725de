import { i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { route } from '../../../core/route.ts';
import { user } from '../../../core/user.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { openView } from '../../../core/views.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { observer } from '../../../engine/state.ts';
import { markup, type TextStyle } from '../../../engine/text/markup.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroStarItemRenderer } from '../../../ui/hero/HeroStarItemRenderer.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import { EquipConfig } from '../EquipConfig.ts';
import type { EquipVo } from '../EquipVo.ts';
import { heldOfNeed } from './costLine.ts';

const SUIT = 20014;
const PLACES = 5;
const STAR_SCALE = 0.65;
const VALUE: TextStyle = { textColor: '#FFCD04' };
const BONUS: TextStyle = { textColor: TextColor.GRAY };
const LINK: TextStyle = { textColor: '#54C06E', underline: true };
const Text = {
  star: 925, equipment: 879, limit: 926, now: 909, none: 935, next: 910, atTop: 911, milestone: 912, all: 913,
  suit: 938, lacks: 932,
} as const;

export interface StarFragment extends Skins.EquipStarSkin {}

/** Stars for fragments of the same piece. */
@UIDef(['skins.EquipStarSkin', 'skins.HeroStarItemRendererSkin'])
export class StarFragment extends Fragment {
  readonly #model = BuildViewModel.getInst();
  #stars: HeroStarItemRenderer | undefined;

  override onCreateView(): void {
    showsChosen(this, () => this.#model.currentPos);
    this.btn1.label = i18n(Text.star);
    this.btn1.onclick = () => this.commit();
    this.btn1.addComponent(Reddot).listener = () => {
      const { curHeroId, currentEquip } = this.#model;
      return currentEquip !== undefined && this.#model.canUpStarByPos(curHeroId, currentEquip.epos);
    };
    this.btnAdd.addComponent(Click).trigger = () => this.#openSupply();
    this.labDetail.textFlow = [{ text: i18n(Text.suit), style: LINK }];
    this.labDetail.addComponent(Click).trigger = () => route(SUIT, this.#model.currentEquip);
    for (const part of [this.grpEquipClick, this.labAddition]) {
      part.addComponent(Click).trigger = () => openView('StarExtraView', this.#model.currentEquip);
    }
    super.onCreateView();
  }

  override open(): void {
    this.#stars = this.grpStar.addChild(new HeroStarItemRenderer());
    this.drawStar();
    this.drawCost();
  }

  override close(): void {
    this.#stars?.removeSelf();
    this.#stars = undefined;
  }

  commit(): Promise<void> | undefined {
    const piece = this.#model.currentEquip;
    if (!piece) return undefined;
    const { equippatchid } = piece.config;
    if (ItemUtils.isEnough(equippatchid, piece.starUpgradeCost)) return user.equip.star(piece.uid);
    this.#openSupply();
    ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(equippatchid)?.name));
    return undefined;
  }

  @observer protected drawStar(): void {
    const piece = this.#model.currentEquip;
    this.visible = piece !== undefined;
    if (!piece) return;
    const { config, vo: { star } } = piece;
    const canStar = piece.isCanStar;
    this.grpName.visible = this.grpEquipClick.visible = this.labCurAttr.visible = this.labGrow.visible = canStar;
    this.labDetail.visible = canStar;
    this.grpOpt.visible = canStar && !piece.isStarMax;
    this.markTop.visible = canStar && piece.isStarMax;
    this.labLimit.text = canStar ? '' : i18n(Text.limit, ItemUtils.getNameByQuality(EquipConfig.starLimit), i18n(Text.star));
    this.labNone.visible = false;
    if (!canStar) return;
    ColorUtils.setTextColorByQualityAndType(this.labName, config.name, config.quality);
    this.#stars?.updateStar(star, PLACES, STAR_SCALE);
    this.labCurAttr.textFlow = [
      { text: i18n(Text.now, star) }, ...(star ? inLine(piece.totalStarAttr(star)) : [{ text: i18n(Text.none) }]),
    ];
    this.labGrow.textFlow = piece.isStarMax
      ? [{ text: i18n(Text.atTop) }]
      : [{ text: `(${i18n(Text.next)}` }, ...inLine(piece.starAttr(star + 1)), { text: ')' }];
    this.#drawMilestone(piece);
  }

  @observer protected drawCost(): void {
    const piece = this.#model.currentEquip;
    if (!piece?.isCanStar || piece.isStarMax) return;
    const item = ItemConfig.getData(piece.config.equippatchid)!;
    const need = piece.starUpgradeCost;
    ColorUtils.setTextItemColor(this.labItem, item);
    this.grpIcon.show({ itemData: item, count: 1 });
    this.barCount.setProgressValue(Math.min(need, Number(user.bag.getCount(item.id))), need);
    this.btn1.isOff = !ItemUtils.isEnoughPlusBox(item.id, need);
    this.labCount.textFlow = markup.parse(heldOfNeed({ k: item.id, v: need }).text);
  }

  /** What every few stars add besides. */
  #drawMilestone(piece: EquipVo) {
    const row = piece.starExAttr(piece.vo.star);
    this.grpEquipClick.visible = this.imgActive.visible = row !== undefined;
    this.labNone.visible = !row;
    if (!row) return;
    this.labActive.text = i18n(Text.milestone, row.starlevel);
    const bonus = Attribute.combineAttr(Attribute.attribute(row.staraddattr), BONUS, BONUS, ' '.repeat(3));
    this.labAddition.textFlow = [...bonus, { text: '\t' }, { text: i18n(Text.all), style: LINK }];
  }

  /** A box that holds the fragments, or where they come from. */
  #openSupply() {
    const piece = this.#model.currentEquip;
    if (!piece) return;
    const { equippatchid } = piece.config;
    const need = piece.starUpgradeCost;
    const missing = Math.max(need - Number(user.bag.getCount(equippatchid)), 1);
    ItemUtils.useItemBox(equippatchid, need, missing, true, { titleStr: i18n(Text.equipment) });
  }
}

const inLine = (attributes: EquipVo['levelAttr']) => Attribute.combineAttr(Attribute.attribute(attributes), VALUE, VALUE, '  ');
