import { i18n, tr1 } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { FriendsThere } from './BraveTrialsModel.ts';
import type { BarrierData } from './BraveTrialsLevelMainPopView.ts';

const Text = { title: 2597, nobody: 2659, power: 1008, legion: 1009 } as const;

export interface BraveFriendsInfoView extends Skins.BraveFriendsInfoSkin {}

/** The friends who stand at a barrier. */
@UIDef('skins.BraveFriendsInfoSkin')
export class BraveFriendsInfoView extends Fragment {
  #list!: ListBind<BraveFriendsInfoRenderer>;

  override onCreateView(): void {
    super.onCreateView();
    this.labTips.text = i18n(Text.nobody);
    this.labTitle.text = i18n(Text.title);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: BraveFriendsInfoRenderer, renderSkin: 'skins.BraveFriendsInfoRendererSkin', tileDist: 1,
      layout: new TileLayout({ gapH: 8, gapV: 8 }),
    });
  }

  override open({ oid: { fs = [] } }: BarrierData): void {
    super.open();
    this.#list.setListData(fs);
    this.grpTips.visible = !fs.length;
  }
}

interface BraveFriendsInfoRenderer extends Skins.BraveFriendsInfoRendererSkin {}

class BraveFriendsInfoRenderer extends ListRow<NonNullable<FriendsThere['fs']>[number] | undefined> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { n, s, ln = '', h } = this.data;
    this.labPlayerName.text = n;
    this.labPower.textFlow = tr1(Text.power, BigNumUtils.format(s));
    this.labLegionName.textFlow = tr1(Text.legion, escapeMarkup(ln));
    this.avatar.source = TableReader.getConfig().skin_base?.get(h)?.picture;
  }
}
