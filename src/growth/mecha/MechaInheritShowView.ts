import { GameUtils } from '../../core/GameUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { IconPlace } from '../../ui/icons/IconPlace.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaInheritSlot } from './mechaKinds.ts';
import type { MechaVo } from './MechaModel.ts';
import { MechaSkillShowItem } from './MechaSkillShowItem.ts';
import { MechaViewModel, type MechaSkillSlotData } from './MechaViewModel.ts';

const Text = { title: 2005, choose: 1996, fee: 2038, lacks: 741, about: 22902, learnt: 22904, sure: 22907 } as const;
const BADGE = { scale: 0.9, nameSize: 20 };

/** An icon of one of the player's mechas. */
export function showMecha(place: IconPlace, { id, tid, lv, sr }: MechaVo): void {
  place.show({
    itemData: MechaConfig.getMechaBaseVo(tid) as ItemRow, isClick: false, isBottom: true, extra: { lv, star: sr, uid: id },
  });
}

export interface MechaInheritShowView extends Skins.MechaInheritShowViewSkin {}

/** One mecha passes its talents on to another, for a fee. */
@UIDef(['skins.MechaInheritShowViewSkin', 'skins.MechaInheritItemSkin', 'skins.MechaSkillShowItemSkin'], 'UI_Popup_Top')
export class MechaInheritShowView extends PopupView {
  readonly #model = MechaViewModel.getInst();
  #talents!: ListBind<MechaInheritItem>[];
  /** Whose talents are on their way, as long as the window shows them. */
  #asked: MechaVo | undefined;

  protected override init(): void {
    super.init();
    this.curDescTxt.text = this.nextDescTxt.text = i18n(Text.choose);
    this.btn.label = i18n(Text.title);
    this.btn.onclick = () => this.#inherit();
    this.curGrp.addComponent(Click).trigger = () => this.#choose(MechaInheritSlot.MECHA_INHERIT1);
    this.nextGrp.addComponent(Click).trigger = () => this.#choose(MechaInheritSlot.MECHA_INHERIT2);
    this.#talents = [this.curSkillGrp, this.nextSkillGrp].map((group) => group.addComponent(ListBind).initialize({
      render: MechaInheritItem, renderSkin: 'skins.MechaInheritItemSkin', tileDist: 1, arrowShow: true,
      layout: new TileLayout({ columns: 2, gapH: 16, gapV: 10 }),
    }));
  }

  override open({ mid }: { mid: number }): void {
    super.open();
    const mecha = this.#model.getMsDataVo(mid);
    if (mecha) this.#model.setInheritSelect(mecha, MechaInheritSlot.MECHA_INHERIT1);
    this.labDes.text = i18n(Text.about);
    this.drawSlots();
  }

  override close(): void {
    super.close();
    this.#asked = undefined;
    this.#model.clearInheritData();
  }

  @observer protected drawSlots(): void {
    const icons = [this.curIcon, this.nextIcon];
    const empty = [this.curNoneGrp, this.nextNoneGrp];
    const lists = [this.curSkillGrp, this.nextSkillGrp];
    for (const [place, mecha] of this.#model.inheritSelects.entries()) {
      empty[place].visible = !mecha;
      lists[place].visible = icons[place].visible = mecha !== undefined;
      if (!mecha) continue;
      showMecha(icons[place], mecha);
      this.#talents[place].setListData(this.#model.mechaSkillShowList({ ...mecha }, false));
    }
  }

  @observer protected drawFee(): void {
    const { k, v } = feeOf();
    const { canInherit } = this.#model;
    const [held, need] = canInherit ? [user.bag.getCount(k), v] : ['0', 0];
    this.costTxt.textFlow = tr1(Text.fee, '#E3D7BB', BigNumUtils.format(held), need);
    this.imgCost.source = ItemConfig.getData(k)?.icon;
    this.btn.isOff = !canInherit;
  }

  #choose(slot: number) {
    this.#asked = undefined;
    this.labDes.text = i18n(Text.about);
    return openView('MechaSelectView', slot);
  }

  #inherit() {
    const [giver, heir] = this.#model.inheritSelects;
    if (!giver || !heir) {
      ToastUtils.show(Text.choose);
      return;
    }
    const { k, v } = feeOf();
    if (!CommonUtils.computedGoods(k, v)) {
      ToastUtils.show(Text.lacks);
      return;
    }
    const [goes, learns] = [giver, heir].map(({ tid }) => MechaConfig.getMechaBaseVo(tid)!).map(({ name, quality }) => ColorUtils.getColorTxtByQuality(name, quality));
    CommonUtils.showCommonTipView({ tipStr: i18n(Text.sure, goes, learns), tipAlign: 'center', tipStrLineH: 20, okCallBack: () => this.#passOn(giver, heir) });
  }

  async #passOn(giver: MechaVo, heir: MechaVo) {
    this.#asked = heir;
    await this.#model.mechaInherit(giver.id, heir.id);
    if (this.#asked !== heir) return;
    const { tid, ts = [] } = this.#model.getMsDataVo(heir.id)!;
    const talents = ts.map((talent) => MechaConfig.getMechaTalentVo(talent)!.name).join('、');
    this.labDes.text = i18n(Text.learnt, MechaConfig.getMechaBaseVo(tid)!.name, talents);
  }
}

const feeOf = () => GameUtils.str2kv1(MechaConfig.getInitValue('inheritCost'));

interface MechaInheritItem extends Skins.MechaInheritItemSkin {}

class MechaInheritItem extends ListRow<MechaSkillSlotData | undefined> {
  readonly #badge = Object.assign(new MechaSkillShowItem(), { scaleX: BADGE.scale, scaleY: BADGE.scale });

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpBadge.addChild(this.#badge);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { dataVo, ts, star } = this.data;
    this.imgLock.visible = ts !== undefined && MechaViewModel.getInst().isSkillLock(dataVo, ts);
    if (ts) this.#badge.showTalent(ts, star, true, BADGE.nameSize);
    else this.#badge.showUnknown();
  }
}
