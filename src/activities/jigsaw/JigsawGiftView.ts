import { PriceKind } from '../../core/kinds/featureKinds.ts';
import { tr1 } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PackRow } from '../../ui/events/PackRow.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { offerRow } from '../framework/rows.ts';
import { priceKindOf } from './JigsawModel.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

const Text = { inEvent: 8362, today: 8363 } as const;
const IN_EVENT = 1;
const COLOUR = { left: '#F2ECD6', none: '#F33737' };

export interface JigsawGiftView extends Skins.JigsawGiftSkin {}

/** Packs with pieces: free, for items, for money. */
@UIDef(['skins.JigsawGiftSkin', 'skins.PackRowSkin'])
export class JigsawGiftView extends EventListPage {
  protected override readonly row = PackRow;
  protected override readonly model = JigsawViewModel.getInst().getModel();

  protected override rows(): CommRowData[] {
    return JigsawViewModel.getInst().jigsawGiftDatas.map(({ confData, confData: { id, n, l, lt, p, pid, rw }, remaNum }) => ({
      ...offerRow(this.model, {
        pid: priceKindOf(confData) === PriceKind.RMB ? pid : undefined, cost: priceKindOf(confData) === PriceKind.PROP ? p : undefined, had: l - remaNum, limit: l,
        claim: () => this.model.reqBuyPack(id),
      }),
      title: n, awards: rw, flow: tr1(lt === IN_EVENT ? Text.inEvent : Text.today, remaNum > 0 ? COLOUR.left : COLOUR.none, remaNum, l),
    }));
  }
}
