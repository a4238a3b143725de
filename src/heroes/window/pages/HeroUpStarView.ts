/*
 * Draws the page on which a hero gains a star for fragments: a strip of cards with the talent of
 * each star, and the price of the next one. Two observers share the work, drawStars for what
 * follows from the star and drawCost for what follows from the bag. Both read the current hero
 * from HeroViewModel and leave the page as it is when there is none. drawCost also stores its
 * counts in totalCount and needCount, which #findMore passes on when btnAdd is clicked.
 */
import { i18n, tr2 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { user } from '../../../core/user.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { StringUtils } from '../../../core/values/StringUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { starCost } from '../../growthCosts.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { CardStrip } from './CardStrip.ts';

const Text = { up: 218, sources: 223, atStar: 276 } as const;
const ICON_AT = [28, 15] as const;
/** Who has all his stars stands large above the mark that says so. */
const Name = {
  growing: { left: 24, horizontalCenter: undefined, y: 118, scaleX: 1, scaleY: 1 },
  grown: { left: undefined, horizontalCenter: 0, y: 128, scaleX: 1.5, scaleY: 1.5 },
} as const;

export interface HeroUpStarView extends Skins.HeroUpStarSkin {}

/** A star for fragments. */
@UIDef(['skins.HeroUpStarSkin', 'skins.HeroUpStarItemRendererSkin'])
export class HeroUpStarView extends Fragment {
  readonly #model = HeroViewModel.getInst();
  #strip!: CardStrip;
  #icon: CommIcon | undefined;
  /** Fragments for the next star, and how many of them are missing. */
  totalCount = 0;
  /**
   * Stays at least 1, here and in drawCost, so that #findMore does not ask for zero fragments.
   */
  needCount = 1;

  override onCreateView(): void {
    // drawStars uses the strip without a check, so it has to exist before the first draw.
    this.#strip = new CardStrip(this.grpProgress, HeroUpStarItemRenderer);
    this.#icon = this.grpUp.addChild(CommIcon.create().pos(...ICON_AT));
    super.onCreateView();
    this.btnUp.label = i18n(Text.up);
    this.btnUp.onclick = () => this.#model.upStar();
    this.btnUp.addComponent(Reddot).listener = () => {
      const hero = this.#model.curHeroData;
      // A hero with all his stars has no next price, so the answer is given before starCost is
      // asked.
      if (!hero || hero.isMaxStar) return false;
      const { k, v } = starCost(hero);
      return ItemUtils.isEnoughPlusBox(k, v);
    };
    this.btnAdd.addComponent(Click).trigger = () => this.#findMore();
  }

  override open(): void {
    this.#strip.appear();
  }

  override close(): void {
    this.#strip.stop();
  }

  override onDestroyView(): void {
    super.onDestroyView();
    // Once the field is empty, the ?. in drawCost skips an icon that has been given back.
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }

  @observer protected drawStars(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    const { id, star, isMaxStar } = hero;
    this.labStar.text = `+${star}`;
    this.grpMax.visible = isMaxStar;
    this.grpUp.visible = !isMaxStar;
    // Both variants name left and horizontalCenter, so assigning one also clears the anchor set by
    // the other; a key left out would keep its value from the hero shown before.
    Object.assign(this.grpName, isMaxStar ? Name.grown : Name.growing);
    const { name, quality } = HeroConfig.getHeroBaseConfig(id);
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    // Without a star table the count is 0 and the strip gets no cards; a rank of 3 gives cards for
    // stars 1, 2 and 3.
    const count = Number(HeroConfig.getHeroStarConfig(id)?.rank ?? 0);
    this.#strip.show(Array.from({ length: count }, (_, i): StarCard => ({ star: i + 1, curStar: star, heroId: id })), star);
    // From here on star + 1 is used, which a hero with all his stars does not have.
    if (isMaxStar) return;
    this.labTalent.text = HeroUtils.getHeroStarTalentData(id, star + 1)?.desc ?? '';
    this.labNextStar.text = i18n(Text.atStar, star + 1);
  }

  @observer protected drawCost(): void {
    const hero = this.#model.curHeroData;
    if (!hero || hero.isMaxStar) return;
    const { k, v: need } = starCost(hero);
    const owned = Number(user.bag.getCount(k));
    this.totalCount = need;
    // With 50 needed and 20 owned, 30 are missing and the bar shows 20 of 50; with 70 owned,
    // needCount is 1 and the bar stops at 50.
    this.needCount = Math.max(need - owned, 1);
    const shown = Math.min(owned, need);
    const { normal, lack } = ColorUtils._cc;
    const colour = ColorUtils.hex2htm(shown >= need ? normal : lack);
    this.labCost.textFlow = tr2(`${StringUtils.toHtmlStr(String(shown), colour)}/${need}`);
    this.barCount.setProgressValue(shown, need);
    // The button asks the same question as its red dot, while the colour above compares the bag
    // count alone, so the two can differ.
    this.btnUp.isOff = !ItemUtils.isEnoughPlusBox(k, need);
    this.#icon?.updatData({ itemData: ItemConfig.getData(k), isBottom: false });
  }

  #findMore() {
    const { id } = this.#model.curHeroData ?? {};
    if (!id) return;
    const { fragment } = HeroConfig.getHeroBaseConfig(id);
    ItemUtils.useItemBox(fragment, this.totalCount, this.needCount, true, { titleStr: i18n(Text.sources) });
  }
}

/**
 * The star of the card itself, counted from 1, next to the star the hero has now, which is the
 * same on all cards of a strip.
 */
interface StarCard {
  star: number;
  curStar: number;
  heroId: number;
}

interface HeroUpStarItemRenderer extends Skins.HeroUpStarItemRendererSkin {}

/** What one star brings. */
class HeroUpStarItemRenderer extends ListRow<StarCard | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.HeroUpStarItemRendererSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    // A row can be without data, in which case its labels keep their last text.
    if (!this.data) return;
    const { star, curStar, heroId } = this.data;
    this.labStar.text = `+${curStar}`;
    this.labNextStar.text = i18n(Text.atStar, star);
    this.labTalent.text = HeroUtils.getHeroStarTalentData(heroId, star)?.desc ?? '';
  }
}
