import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { HeroArmsIconData } from './marks.ts';

export interface HeroArmsShowItem extends Skins.HeroArmsShowItemSkin {}

/** The icon of a talent, grey until it is unlocked; a tap describes it. */
export class HeroArmsShowItem extends ListRow<HeroArmsIconData | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.data?.clickCallBack?.();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    this.icon.source = this.data.icon || undefined;
    this.bg.source = this.data.bgIcon || undefined;
    UIUtils.setGrayFilter(this, this.data.isGray);
  }
}

export interface HeroArmsSkillItem extends Skins.HeroArmsSkillItemSkin {}

/** The small icon of a mark, or its closed slot. */
export class HeroArmsSkillItem extends HeroArmsShowItem {
  protected override dataChanged(): void {
    super.dataChanged();
    this.lockImg.visible = this.data?.isLock === true;
  }
}
