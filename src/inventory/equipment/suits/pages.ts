import { htmlParser, i18n } from '../../../core/i18n.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { StringUtils } from '../../../core/values/StringUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import type { TextFlow, TextStyle } from '../../../engine/text/markup.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import { EquipSuitKind } from '../EquipConst.ts';
import { EquipSuit } from '../EquipSuit.ts';
import { INACTIVE, YELLOW_LIGHT } from '../EquipViewModel.ts';
import type { EquipVo } from '../EquipVo.ts';

const Text = {
  members: 142, active: 140, notActive: 141, stars: 891, smelt: 907, needs: 908, star: 918, potential: 951, needsPotential: 952,
} as const;
const ACTIVE: TextStyle = { textColor: '#54C06E' };
const WAITING: TextStyle = { textColor: YELLOW_LIGHT };
const COUNTS = [2, 3, 4] as const;
const SPACE = ' '.repeat(4);

/** The title of a bonus, followed by whether it works. */
const titleOf = (name: string, isActive: boolean, need = i18n(Text.notActive)): TextFlow =>
  [{ text: name }, { text: `（${isActive ? i18n(Text.active) : need}）`, style: isActive ? ACTIVE : WAITING }];

const attributes = (list: string, isActive: boolean, name: TextStyle = {}): TextFlow =>
  Attribute.combineAttr(Attribute.attribute(list), isActive ? name : INACTIVE, isActive ? ACTIVE : INACTIVE, SPACE);

const inStyle = (flow: TextFlow, style: TextStyle): TextFlow => flow.map(({ text }) => ({ text, style }));

/** A page of a suit's window: one list. */
abstract class SuitPage extends Fragment {
  declare itemGrp: Skins.EquipSuitFragmentSkin['itemGrp'];
  protected abstract readonly row: new () => ListRow;
  #list!: ListBind<ListRow>;

  protected abstract rows(piece: EquipVo): readonly object[];

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind)
      .initialize({ render: this.row, renderSkin: 'skins.EquipSuitItemSkin', layout: new VerticalLayout({ gap: 0 }) });
  }

  override open(): void {
    const piece = BuildViewModel.getInst().curSuitEquip;
    if (!piece) return;
    this.#list.setListData(this.rows(piece));
    this.#list.itemList.scrollToTop();
  }
}

interface EquipSuitItemRenderer extends Skins.EquipSuitItemSkin {}
class EquipSuitItemRenderer extends ListRow<{ count: number; attr: string; isActive: boolean }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { count, attr, isActive } = this.data;
    this.labTitle.textFlow = titleOf(i18n(Text.members, count), isActive);
    this.labAttr.textFlow = attributes(attr, isActive);
  }
}

/** For how many members are worn. */
@UIDef('skins.EquipSuitFragmentSkin')
export class EquipSuitFragment extends SuitPage {
  protected readonly row = EquipSuitItemRenderer;

  protected rows({ config, hid }: EquipVo) {
    const suit = EquipSuit.getSuit(config.equipsuitid)!;
    const worn = EquipSuit.countWorn(hid, suit.equipsuitid);
    return COUNTS.map((count) => ({ count, attr: suit[`suitattr${count}`], isActive: worn >= count }));
  }
}

interface Bonus {
  hid: number | undefined;
  suitId: number;
}

interface SuitItemRenderer extends Skins.EquipSuitItemSkin {}
class SuitItemRenderer extends ListRow<Bonus> {
  protected override dataChanged(): void {
    const row = this.data && EquipSuit.getStarSuit(this.data.suitId);
    if (!row) return;
    const isActive = this.data.hid !== undefined && EquipSuit.isActiveStarSuit(this.data.hid, row.id);
    const gain = StringUtils.formatTextFlow(row.starattrdesc);
    this.labTitle.textFlow = titleOf(i18n(Text.stars, row.starlevel), isActive, i18n(Text.needs, i18n(Text.star, row.starlevel)));
    this.labAttr.textFlow = isActive ? gain : inStyle(gain, INACTIVE);
  }
}

/** For stars that all members have. */
@UIDef('skins.EquipSuitFragmentSkin')
export class StarSuitFragment extends SuitPage {
  protected readonly row = SuitItemRenderer;

  protected rows({ config, hid }: EquipVo): Bonus[] {
    return (EquipSuit.getStarSuits(config.equipsuitid) ?? []).map(({ id }) => ({ hid, suitId: id }));
  }
}

interface SmeltSuitItemRenderer extends Skins.EquipSuitItemSkin {}
class SmeltSuitItemRenderer extends ListRow<Bonus> {
  protected override dataChanged(): void {
    const row = this.data && EquipSuit.getSmeltSuit(this.data.suitId);
    if (!row) return;
    const isActive = this.data.hid !== undefined && EquipSuit.isActiveSmetlSuit(this.data.hid, row);
    const level = `+${row.smeltlevel}`;
    this.labTitle.textFlow = titleOf(i18n(Text.smelt, level), isActive, i18n(Text.needs, level));
    this.labAttr.textFlow = attributes(row.smeltattr, isActive, WAITING);
  }
}

/** For smelting that all members have. */
@UIDef('skins.EquipSuitFragmentSkin')
export class SmeltSuitFragment extends SuitPage {
  protected readonly row = SmeltSuitItemRenderer;

  protected rows({ config, hid }: EquipVo): Bonus[] {
    return EquipSuit.getSmeltSuits(config.equipsuitid).map(({ id }) => ({ hid, suitId: id }));
  }
}

type PotentialRow = ReturnType<BuildViewModel['getPotentialSuitDatas']>[number];

interface PotentialSuitItemRenderer extends Skins.EquipSuitItemSkin {}
class PotentialSuitItemRenderer extends ListRow<PotentialRow> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { title, state, attrDes } = this.data;
    this.labTitle.textFlow = titleOf(i18n(Text.potential, title), state, i18n(Text.needsPotential, title));
    this.labAttr.textFlow = inStyle(htmlParser(attrDes), state ? WAITING : INACTIVE);
  }
}

/** For potential that all members have. */
@UIDef('skins.EquipSuitFragmentSkin')
export class PotentialSuitFragment extends SuitPage {
  protected readonly row = PotentialSuitItemRenderer;

  protected rows({ config }: EquipVo): PotentialRow[] {
    return BuildViewModel.getInst().getPotentialSuitDatas(config.equipsuitid);
  }
}

const PAGES: Readonly<Record<number, FragmentClass>> = {
  [EquipSuitKind.base]: EquipSuitFragment,
  [EquipSuitKind.star]: StarSuitFragment,
  [EquipSuitKind.smelt]: SmeltSuitFragment,
  [EquipSuitKind.potential]: PotentialSuitFragment,
};

export const pageOfKind = (kind: number): FragmentClass => PAGES[kind];

/** The page of a tab. Without stars the suit's smelting stands in their place. */
export function getSuitFragmentCtor(id: number): FragmentClass {
  const suit = BuildViewModel.getInst().curSuitEquip?.config.equipsuitid ?? 0;
  const hasStars = Boolean(EquipSuit.getStarSuits(suit)?.length);
  return pageOfKind(id === EquipSuitKind.star && !hasStars ? EquipSuitKind.smelt : id);
}
