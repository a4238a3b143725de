/*
 * Shows the player's heroes as a strip in which a tap selects one, with a red dot where something
 * can be done for his arms. The selection is kept in `HeroArmsViewModel` and not in the rows: a
 * tap sets `hid` there, and every row follows it to show or hide its own frame.
 */
import type { ItemRow } from '../../core/items/Item.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { follow } from '../../engine/state.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import { ARROWS_BESIDE } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { HeroArmsViewModel } from './HeroArmsViewModel.ts';

export interface HeroArmsHeroItem extends Skins.HeroArmsHeroItemSkin {}

/** One of the player's heroes: a tap shows his arms. */
export class HeroArmsHeroItem extends ListRow<HeroVo | undefined> {
  readonly #model = HeroArmsViewModel.getInst();
  #stop: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const model = this.#model;
    // Reads `data` at the time of the tap, because a row may have been given another hero since.
    this.itemGrp.addComponent(Click).trigger = () => this.data && model.setHeroId(this.data.id);
    this.redGrp.addComponent(Reddot).listener = () => {
      // A row without a hero asks for id 0.
      const id = this.data?.id ?? 0;
      return model.canPut(id) || model.canUp(id) || model.canStep(id) || model.canMarkUp(id);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, lv, star, quality } = this.data;
    this.icon.updatData({
      itemData: HeroConfig.getHeroBaseConfig(id) as ItemRow, isClick: false, isBottom: true, textSize: 20, extra: { lv, star, quality },
    });
    // The listener depends on `data`, so the dot has to be asked for again with each new hero.
    this.redGrp.getComponent(Reddot)!.redUpdate();
    // The follower before this one still compares with the former hero's id; left running, it
    // would go on switching the same frame.
    this.#stop?.();
    this.#stop = follow(() => {
      this.selectImg.visible = this.#model.hid === id;
    }, { name: 'HeroArmsHeroItem' });
  }

  protected override leftStage(): void {
    super.leftStage();
    // Ends the follower, so a row that is off the stage no longer reacts to the model.
    this.#stop?.();
  }
}

/** The strip of heroes above the arms. */
export const heroStrip = (group: Group): ListBind<HeroArmsHeroItem> => group.addComponent(ListBind).initialize({
  render: HeroArmsHeroItem, renderSkin: 'skins.HeroArmsHeroItemSkin', ...ARROWS_BESIDE,
  layout: new HorizontalLayout({ gap: 8, paddingTop: 8, paddingLeft: 8 }),
});
