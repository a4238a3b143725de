/*
 * Offers to open boxes, or several kinds of gold manuals at once, until the player has enough of
 * an item that is short. Opening the window settles which boxes are meant and keeps that choice;
 * each change of the number then redraws the gain from it. The button's label, the gain shown and
 * the requests sent all come from the same list of boxes and counts, so they agree. If the gain
 * covers the need, what the player was short for goes on once the requests have succeeded.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { bringsGold, manualsFor, yieldOf } from '../../core/items/boxes.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView } from '../../core/views.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

/**
 * Here defaultnum is how much of the target is wanted, and needCount how much of it in the bag
 * counts as enough already. The row in data has a defaultnum of its own, which counts boxes.
 */
interface Opening {
  data: ItemRow;
  targerId: number;
  needCount?: number;
  defaultnum?: number;
  titleStr?: string;
  desI18?: number | string;
  /** What it is short for: done as soon as there is enough. */
  goesOn?: () => unknown;
}

const Text = { title: 422, about: 423, use: 407, together: 440, useAndRaise: 441 } as const;
/**
 * A batchusenum of -1, or none, leaves the number held as the one limit.
 */
const NO_LIMIT = -1;

export interface BagBoxQuickUseView extends Skins.BagBoxQuickUseViewSkin {}

/** Opens boxes for an item that is short. */
@UIDef(['skins.BagBoxQuickUseViewSkin', 'skins.MaxMinWidgetSkin'], 'UI_Popup_Top')
export class BagBoxQuickUseView extends PopupView {
  #opening: Opening | undefined;
  /** Manuals of several kinds, when those of one don't bring enough gold: there is nothing to choose then. */
  #manuals: ReturnType<typeof manualsFor> = [];
  #option: string | undefined;

  protected override init(): void {
    super.init();
    this.btnUse.onclick = () => this.#use();
    this.maxMin.onChange = () => this.#draw();
  }

  override open(opening: Opening): void {
    super.open();
    const { data, targerId, defaultnum = 1, titleStr = '', desI18 = Text.about } = opening;
    // Three held manuals of 1000 gold each yield 3000, which is short of a defaultnum of 5000. For
    // boxes that don't bring gold, no other kinds are looked for.
    const isShort = bringsGold(data) && Number(yieldOf(data, targerId, user.bag.getCount(data.id))) < defaultnum;
    const manuals = isShort ? manualsFor(defaultnum) : [];
    const isMixed = manuals.length > 1;
    this.#manuals = isMixed ? manuals : [];
    // another kind may bring enough alone
    const box = manuals.length === 1 ? { ...manuals[0].box, defaultnum: manuals[0].count } : data;
    // Keeps the box that was settled on, not the one passed in, since drawing and using read it
    // from here.
    this.#opening = { ...opening, data: box };
    const target = ItemConfig.getData(targerId);
    // every feature asks for gold: its own name would promise something else
    this.setTitle(i18n(Text.title, bringsGold(box) ? target?.name : titleStr));
    // The place of the target among the box's choices, sent along with the request; undefined when
    // the box doesn't offer it.
    this.#option = services.bag.parseMultChooseBox(box).find(({ id }) => Number(id) === targerId)?.i;
    const held = Number(user.bag.getCount(box.id));
    for (const part of [this.grpBox, this.maxMin]) part.visible = part.inLayout = !isMixed;
    this.grpBoxes.visible = this.grpBoxes.inLayout = isMixed;
    this.labDes.textFlow = isMixed ? tr1(Text.together, BigNumUtils.format(defaultnum), target?.name ?? '') : tr1(
      Number(desI18), ColorUtils.getHtmlColorByQuality(box.quality), box.name, BigNumUtils.format(held),
      this.#isThere ? 0 : defaultnum, ColorUtils.getHtmlColorByQuality(target?.quality ?? 1), target?.name ?? '',
    );
    // With 120 held, a batchusenum of 50 gives a maximum of 50. A first number of 5 with 3 held
    // starts at 3.
    const { batchusenum = NO_LIMIT, defaultnum: first = 1 } = box;
    this.maxMin.max = batchusenum === NO_LIMIT ? held : Math.min(held, batchusenum);
    this.maxMin.changeNum(held >= first ? first : held);
    this.#draw();
  }

  override destroy(): void {
    // Let go first, so that a number changing during the teardown draws nothing.
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  #draw() {
    // The number's handler is set in init, before an opening exists.
    if (!this.#opening) return;
    const { data, targerId } = this.#opening;
    if (this.#manuals.length) this.rowBoxes.showAwards(this.#manuals.map(({ box, count }) => ({ k: box.id, v: count })));
    else this.grpBox.show({ itemData: data, count: this.maxMin.getInput(), isBottom: true });
    this.grpTarget.show({ itemData: ItemConfig.getData(targerId), count: this.#gain, isBottom: true });
    this.btnUse.label = i18n(this.#goesOn ? Text.useAndRaise : Text.use);
  }

  get #isThere() {
    const { targerId, needCount = 1 } = this.#opening!;
    return BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(targerId), needCount);
  }

  /**
   * Manuals come with fixed counts; a single box takes its count from the number chosen, which can
   * be 0.
   */
  get #used() {
    return this.#manuals.length ? this.#manuals : [{ box: this.#opening!.data, count: this.maxMin.getInput() }];
  }

  get #gain() {
    const { targerId } = this.#opening!;
    // Summed by BigNumUtils from '0': manuals that yield 3000 and 2000 gain 5000.
    return this.#used.reduce((sum, { box, count }) => BigNumUtils.plus(sum, yieldOf(box, targerId, count)), '0');
  }

  get #goesOn() {
    // With 5000 wanted, a gain of 4000 returns undefined: the button then promises the use alone,
    // and nothing follows it.
    const { goesOn, defaultnum = 1 } = this.#opening!;
    return BigNumUtils.isGreaterThanOrEqualTo(this.#gain, defaultnum) ? goesOn : undefined;
  }

  async #use() {
    const used = this.#used.filter(({ count }) => count > 0);
    if (!used.length) return;
    // Read before the requests go out, because the bag and the opening may be different when they
    // are answered.
    const goesOn = this.#goesOn;
    // there is nothing to choose from manuals
    if (this.#option === undefined && !bringsGold(used[0].box)) {
      this.closeWidget();
      return;
    }
    // the button has promised both, whatever players turn to meanwhile
    const useAll = async () => {
      // The requests go out together, and one that fails rejects the whole, so goesOn isn't
      // reached then.
      await Promise.all(used.map(({ box, count }) => user.bag.useItemRequest(box.id, count, this.#option, true)));
      await goesOn?.();
    };
    await closing('BagBoxQuickUseView', useAll());
    // who has asked for the same once more meanwhile would use up more for what is done by now
    if (goesOn && this.#opening?.goesOn) closeView('BagBoxQuickUseView');
  }
}
