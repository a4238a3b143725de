/*
 * Lists the existing arms in titled groups, each with the count of its fragments, and lets the
 * player compose an arm or get what it lacks. The view observes the groups of `HeroArmsViewModel`
 * and passes them to its list, where each row builds one item for each arm id. An item works out
 * from the bag how many fragments are missing, and this number decides how its buttons behave.
 */
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import { type HeroArmsIlluGroupData, HeroArmsViewModel } from './HeroArmsViewModel.ts';
import { watchHeroArms } from './watchHeroArms.ts';

const ITEM_DETAIL = 20000;
const Text = { about: 7542, fragments: 7541, compose: 224, lacks: 95, title: 7521, choose: 7543 } as const;

export interface HeroArmsIllustratedView extends Skins.HeroArmsIllustratedSkin {}

/** Every arm that exists, and the fragments that the player has of it. */
@UIDef(['skins.HeroArmsIllustratedSkin', 'skins.HeroArmsIlluGroupItemSkin', 'skins.HeroArmsIlluItemSkin'])
export class HeroArmsIllustratedView extends Fragment {
  #list!: ListBind<HeroArmsIlluGroupItem>;

  override onCreateView(): void {
    // `updateData` needs the list, so it is made before the base class goes on.
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: HeroArmsIlluGroupItem, renderSkin: 'skins.HeroArmsIlluGroupItemSkin', layout: new VerticalLayout({ gap: 12 }), arrowShow: true,
    });
    super.onCreateView();
  }

  override open(): void {
    this.labTip.text = i18n(Text.about);
  }

  @observer protected updateData(): void {
    // Observed: when something read here changes, the groups are set again.
    this.#list.setListData(HeroArmsViewModel.getInst().heroArmsIllustratedDatas);
  }
}

interface HeroArmsIlluGroupItem extends Skins.HeroArmsIlluGroupItemSkin {}

class HeroArmsIlluGroupItem extends ListRow<HeroArmsIlluGroupData | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    this.labTitle.text = this.data.title;
    // A row can be given another group, so the items of the former one go first.
    this.grpList.removeChildren();
    for (const id of this.data.idArr) this.grpList.addChild(new HeroArmsIlluItem()).setDatas(id);
  }
}

export interface HeroArmsIlluItem extends Skins.HeroArmsIlluItemSkin {}

/** An arm of the handbook: composes it, or leads to its fragments. */
export class HeroArmsIlluItem extends Component {
  /**
   * The handlers set in the constructor read this and the row below it at the time of a tap, so
   * `setDatas` must have run by then.
   */
  targetId = 0;
  heroArmsVoConf!: Tables['arms_arms'];

  constructor() {
    super();
    this.skinName = 'skins.HeroArmsIlluItemSkin';
    this.btnCompose.onclick = () => this.onCompose();
    // Asks for at least one fragment, since the button also works when none is missing.
    this.btnAdd.onclick = () => this.#openSupply(Math.max(this.#missing, 1), Text.choose);
    // The player need not own this arm, so it is shown by its tid alone, with -1 for the uid.
    this.grpClick.addComponent(Click).trigger = () => watchHeroArms({ from: '', uid: -1, tid: this.targetId });
  }

  /** The whole group is made anew whenever the bag changes. */
  setDatas(id: number): void {
    this.targetId = id;
    // Set before the rest, because `#missing` and `#fragment` read it.
    const row = (this.heroArmsVoConf = HeroArmsConfig.heroArmsVo(id)!);
    this.icon.updatData({ itemData: row as ItemRow, count: 0, isClick: false });
    ColorUtils.setTextColorByQuality(this.labName, row.name, row.quality);
    this.labRema.text = i18n(Text.fragments, user.bag.getCount(row.armspatchid), row.compose);
    this.btnCompose.showLabel(i18n(Text.compose));
    // The button only looks switched off; a tap still arrives at `onCompose`, which explains what
    // is lacking.
    this.btnCompose.isOff = this.#missing > 0;
    this.imgCompose.visible = HeroArmsViewModel.getInst().canHeroArmsComposeByOne(this.#fragment);
  }

  onCompose(): void {
    // With too few fragments a tap ends in a message and the ways to get exactly the missing
    // number. Otherwise the detail window of the fragment opens as it would from the bag.
    if (this.#missing > 0) {
      ToastUtils.show(Text.lacks);
      this.#openSupply(this.#missing);
      return;
    }
    const data = this.#fragment;
    route(ITEM_DETAIL, { data, from: GameEvent.FROM_BAG, totalData: { itemData: data } });
  }

  get #fragment() {
    return ItemConfig.getData(this.heroArmsVoConf.armspatchid)!;
  }

  get #missing() {
    // Zero or less means enough: with 50 needed, 20 in the bag give 30 and 60 give -10. Bag counts
    // can be text, hence `Number`.
    return this.heroArmsVoConf.compose - Number(user.bag.getCount(this.heroArmsVoConf.armspatchid));
  }

  /**
   * Without `desI18` the window gets no description of its own, as when composing fails.
   */
  #openSupply(count: number, desI18?: number) {
    const { armspatchid, compose } = this.heroArmsVoConf;
    ItemUtils.useItemBox(armspatchid, compose, count, true, { titleStr: i18n(Text.title), desI18 });
  }
}
