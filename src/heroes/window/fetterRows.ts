import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { FetterMemberKind } from '../../core/kinds/heroKinds.ts';
import { services } from '../../core/services.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { type FetterRow, HeroConfig } from '../HeroConfig.ts';
import { markupColour } from './talents.ts';

const Text = { name: 252, coloured: 243 } as const;
const SCALE = 0.8;

export interface FetterEntry {
  fetterName: string;
  heroId: number;
  /** The fetter. */
  feteerId: number;
  fetterDes: string;
  isActive: boolean;
}

/** The fetters of a hero as rows, in the table's order. */
export function fetterEntries(heroId: number, isActiveNow: (fetter: FetterRow) => boolean): FetterEntry[] {
  const ids = String(HeroConfig.getHeroBaseConfig(heroId).fetters || '').split(';').filter(Boolean);
  return ids.flatMap((id) => {
    const fetter = HeroConfig.getHeroFriendConfig(id);
    if (!fetter) return [];
    const isActive = isActiveNow(fetter);
    const colour = markupColour(isActive);
    return {
      fetterName: i18n(Text.name, colour, fetter.name), heroId, feteerId: fetter.id,
      fetterDes: i18n(Text.coloured, colour, fetter.desc), isActive,
    };
  });
}

/** Whom or what a fetter needs beside its hero. */
function partnerOf({ type, heroid }: FetterRow) {
  const [owner, partner] = heroid.split(';').map(Number);
  if (type === FetterMemberKind.HERO) return HeroConfig.getHeroBaseConfig(partner);
  const id = type === FetterMemberKind.FIGHT ? services.deploy.getCommandIdByType(owner, partner)?.patchid : partner;
  return id ? ItemConfig.getData(id) : undefined;
}

export interface HeroInfofetterItem extends Skins.HeroInfofetterItemSkin {}

/** A hero, his partner, and what they are worth together. */
export class HeroInfofetterItem extends ListRow<FetterEntry | undefined> {
  readonly hIcon = new ItemIconView();
  readonly fIcon = new ItemIconView();

  constructor() {
    super();
    this.skinName = 'skins.HeroInfofetterItemSkin';
    this.grpHero.addChild(this.hIcon);
    this.grpFetterHero.addChild(this.fIcon);
  }

  /** Whether a tap on the partner tells more of it. */
  protected isTappable(_fetter: FetterRow): boolean {
    return false;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { fetterName, fetterDes, heroId, feteerId, isActive } = this.data;
    const fetter = HeroConfig.getHeroFriendConfig(feteerId)!;
    this.lbName.textFlow = tr2(fetterName);
    this.lbFetterdes.textFlow = tr2(fetterDes);
    const owner = HeroConfig.getHeroBaseConfig(heroId);
    const look = { isBottom: false, isClick: false, scale: SCALE };
    this.hIcon.data = { ...look, itemData: owner, extra: { quality: owner.quality } };
    const partner = partnerOf(fetter);
    this.fIcon.visible = partner !== undefined;
    if (!partner) return;
    this.fIcon.data = {
      ...look, itemData: partner, gray: !isActive, notShowFragment: true, isClick: this.isTappable(fetter),
      extra: { quality: partner.quality },
    };
  }
}

/** The same where there is more to tell: heroes and equipment answer a tap, commands don't. */
export class HeroInfofriendItem extends HeroInfofetterItem {
  protected override isTappable({ type }: FetterRow): boolean {
    return type !== FetterMemberKind.FIGHT;
  }
}
