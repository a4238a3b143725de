/*
 * Draws a hero's card from the data of its row and opens the hero's info on a tap. New data goes
 * through `dataChanged`, which sets frame and head, then marks, name, scale and effect; data
 * without an item ends it before any of that. Cards are used again for other heroes, so two
 * private fields remember what the last use left behind: the effect that plays and whether the
 * data set a scale. Leaving the stage ends the effect.
 */
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { CommIconData } from '../icons/CommIconData.ts';
import { dressHead } from '../icons/foeHead.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';

const Text = { level: 237, break: 205 } as const;
const NAME_SIZE = 20;
const EFFECT_AT = -35;
/** Breaks stand in the corner, or below the camp's emblem. */
const BREAK_TOP = { alone: 6, belowCamp: 32 };

export interface HeroItemRenderer extends Skins.HeroItemRendererSkin {}

/** A hero's card: in lists, and wherever a hero stands among items. */
export class HeroItemRenderer extends ListRow<CommIconData | undefined> {
  #effect: string | undefined;
  /** The data of its last use scaled it. */
  #isScaled = false;

  constructor() {
    super();
    this.skinName = 'skins.HeroItemRendererSkin';
    Object.assign(this.addComponent(Click), {
      trigger: () => this.#openInfo(),
      // a tap that does nothing makes no sound either
      onClickBefore: () => this.data !== undefined && this.data.isClick !== false,
    });
    this.addComponent(Reddot).listener = () => this.data?.red === true;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data?.itemData) return;
    const { itemData, extra = {}, scale } = data;
    // A quality given in `extra` goes before the item's own, and frame, name and effect all take
    // this one value, so they agree.
    const quality = extra.quality ?? itemData.quality;
    this.imgBg.source = ItemUtils.getFrameByQuality(quality);
    // A hero the player has shows the head of the skin it wears; without such a hero or skin row
    // `headOf` gives undefined and the item's icon stands in.
    this.imgIcon.source = headOf(itemData.id) ?? itemData.icon;
    dressHead(this.imgIcon, extra.isFoe === true);
    this.#drawMarks(data);
    this.#drawName(data, quality);
    // A scale set from outside survives as long as no data brings one. After data with 0.8, data
    // without a scale puts the card back to 1, and later ones leave it alone.
    if (scale || this.#isScaled) this.scaleX = this.scaleY = scale ?? 1;
    this.#isScaled = scale !== undefined;
    this.#playEffect(ItemUtils.getEffectByQuality(quality));
    this.getComponent(Reddot)?.redUpdate();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#playEffect(undefined);
  }

  #drawMarks({ extra = {} }: CommIconData) {
    const { lv, star, adv, country } = extra;
    this.grpLv.visible = Boolean(lv);
    this.labLv.text = i18n(Text.level, lv);
    // Zero stars still show their group, while a level of 0 hides its own.
    this.grpStar.visible = star !== undefined;
    this.labStar.text = star;
    this.lbawk.visible = Boolean(extra.break);
    this.lbawk.text = i18n(Text.break, extra.break);
    this.lbawk.y = country ? BREAK_TOP.belowCamp : BREAK_TOP.alone;
    this.labAdv.visible = this.labAdvImg.visible = Boolean(adv);
    this.labAdv.text = adv;
    this.imgCountry.visible = Boolean(country);
    this.imgCountry.source = country ? HeroConst.countrySource[country] : undefined;
  }

  #drawName({ isBottom, itemData, textBold, textSize, textColor, showName }: CommIconData, quality: number) {
    const label = this.labName;
    const name = showName ?? itemData!.name;
    Object.assign(label, { visible: isBottom !== false, bold: textBold === true, size: textSize ?? NAME_SIZE });
    if (textColor) Object.assign(label, { text: name, textColor });
    else ColorUtils.setTextColorByQualityAndType(label, name, quality);
  }

  #playEffect(name: string | undefined) {
    // The same name again lets the effect run on instead of starting it anew.
    if (name === this.#effect) return;
    // Removal needs the old name, so it comes before the field is overwritten.
    if (this.#effect) App.MCUtils.removeEffect(this.eff, this.#effect);
    this.#effect = name;
    if (!name) return;
    this.eff.blendMode = 'add';
    void App.MCUtils.addUIEffect(this.eff, name, EFFECT_AT, EFFECT_AT);
  }

  #openInfo() {
    const { extra, itemData } = this.data!;
    // A hero of its own is found by `uid`; without one the item's id is passed.
    services.hero.openInfoFromItem(extra?.uid ?? itemData?.id, extra);
  }
}

/** The head that the player's own hero wears. */
function headOf(id: number): string | undefined {
  const hero = user.hero.getHero(id);
  return hero && TableReader.row('skin_base', hero.skin)?.headicon;
}

registerSkinClass('HeroItemRenderer', HeroItemRenderer);
