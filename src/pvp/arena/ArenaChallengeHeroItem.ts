import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';

const EMPTY = 315;
const HERO = 2;

const isOwn = (data: HeroVo | CommIconData): data is HeroVo => 'id' in data;

function iconOf({ id, lv, star, awk, adv, quality }: HeroVo): CommIconData {
  const { name, icon, quality: base } = TableReader.row('hero_base', id)!;
  const itemData: ItemRow = { id, name, icon, quality: base, type: HERO };
  return { itemData, isClick: false, isBottom: false, extra: { lv, star, break: awk, adv, quality } };
}

export interface ArenaChallengeHeroItem extends Skins.ArenaChallengeHeroItemSkin {}

/** A place in one of the two formations: one of the player's own heroes, one of the other side's, or nobody. */
export class ArenaChallengeHeroItem extends ListRow<HeroVo | CommIconData | undefined> {
  #position = 0;

  constructor() {
    super();
    this.skinName = 'skins.ArenaChallengeHeroItemSkin';
  }

  setPosTag(position: number): void {
    this.#position = position;
  }

  getPosTag(): number {
    return this.#position;
  }

  getHeroId(): number | undefined {
    const { data } = this;
    return data && isOwn(data) ? data.id : undefined;
  }

  /** Whether a point of the formation lies on it. */
  getIsHitItem(x: number, y: number): boolean {
    return x >= this.x && x <= this.x + this.width && y >= this.y && y <= this.y + this.height;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lbTip.text = i18n(EMPTY);
    this.grpHero.addComponent(Click).trigger = () => this.checkFunc();
  }

  protected override dataChanged(): void {
    const { data } = this;
    this.grpHero.visible = data !== undefined;
    this.grpEmpty.visible = !data;
    if (data) this.icon.show(isOwn(data) ? iconOf(data) : data);
  }

  /** Tells about a hero of the other side. */
  checkFunc(): void {
    const { data } = this;
    if (data && !isOwn(data) && data.extra?.uid) services.hero.openInfoFromItem(data.extra.uid, data.extra);
  }
}
