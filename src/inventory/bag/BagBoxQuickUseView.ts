import { i18n, tr1 } from '../../core/i18n.ts';
import { bringsGold, yieldOf } from '../../core/items/boxes.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

interface Opening {
  data: ItemRow;
  targerId: number;
  needCount?: number;
  defaultnum?: number;
  titleStr?: string;
  desI18?: number | string;
}

const Text = { title: 422, about: 423, use: 407 } as const;
const NO_LIMIT = -1;

export interface BagBoxQuickUseView extends Skins.BagBoxQuickUseViewSkin {}

/** Opens boxes for an item that is short. */
@UIDef(['skins.BagBoxQuickUseViewSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class BagBoxQuickUseView extends PopupView {
  #opening: Opening | undefined;
  #option: string | undefined;

  protected override init(): void {
    super.init();
    this.btnUse.label = i18n(Text.use);
    this.btnUse.onclick = () => this.#use();
    this.maxMin.onChange = () => this.#draw();
  }

  override open(opening: Opening): void {
    super.open();
    this.#opening = opening;
    const { data: box, targerId, needCount = 1, defaultnum = 1, titleStr = '', desI18 = Text.about } = opening;
    const target = ItemConfig.getData(targerId);
    // every feature asks for gold: its own name would promise something else
    this.setTitle(i18n(Text.title, bringsGold(box) ? target?.name : titleStr));
    this.#option = services.bag.parseMultChooseBox(box).find(({ id }) => Number(id) === targerId)?.i;
    const held = Number(user.bag.getCount(box.id));
    const isThere = BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(targerId), needCount);
    this.labDes.textFlow = tr1(
      Number(desI18), ColorUtils.getHtmlColorByQuality(box.quality), box.name, BigNumUtils.format(held),
      isThere ? 0 : defaultnum, ColorUtils.getHtmlColorByQuality(target?.quality ?? 1), target?.name ?? '',
    );
    const { batchusenum = NO_LIMIT, defaultnum: first = 1 } = box;
    this.maxMin.max = batchusenum === NO_LIMIT ? held : Math.min(held, batchusenum);
    this.maxMin.changeNum(held >= first ? first : held);
    this.#draw();
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  #draw() {
    if (!this.#opening) return;
    const count = this.maxMin.getInput();
    const { data, targerId } = this.#opening;
    this.grpBox.show({ itemData: data, count, isBottom: true });
    this.grpTarget.show({ itemData: ItemConfig.getData(targerId), count: yieldOf(data, targerId, count), isBottom: true });
  }

  #use() {
    const count = this.maxMin.getInput();
    if (!count) return undefined;
    const { data } = this.#opening!;
    this.closeWidget();
    // there is nothing to choose from manuals
    const isUseful = this.#option !== undefined || bringsGold(data);
    return isUseful ? user.bag.useItemRequest(data.id, count, this.#option) : undefined;
  }
}
