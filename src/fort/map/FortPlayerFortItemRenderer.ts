/*
 * Shows another player's fort near the one on the map, with the owner's name and legion. A tap
 * asks the fort service for that player's line-up, but only on the player's own map, since the row
 * ignores touches during a visit.
 */
import { ListRow } from '../../engine/components/ListRow.ts';
import { services } from '../../core/services.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { FortEnemyKind } from '../FortDefine.ts';
import type { FortMirror } from '../FortRecords.ts';
import { showOwner } from './showOwner.ts';

export interface FortPlayerFortData {
  isMe: boolean;
  id: number;
  vo: FortMirror;
}

/** The plate's height with a legion's name, and without. */
const HEIGHT = { legion: 58, alone: 44 };

export interface FortPlayerFortItemRenderer extends Skins.FortPlayerFortItemRendererSkin {}

/** Another player's fort, which can be attacked. */
export class FortPlayerFortItemRenderer extends ListRow<FortPlayerFortData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The same id is passed twice: here it takes the place that an enemy camp fills with its tid.
    this.grpClick.addComponent(Click).trigger = () => services.fort.lookPlayerArray(this.data.id, FortEnemyKind.PLAYER, this.data.id);
  }

  protected override dataChanged(): void {
    const { isMe, vo: { n, ln = '' } } = this.data;
    this.touchEnabled = this.touchChildren = isMe;
    showOwner(this, escapeMarkup(n), escapeMarkup(ln));
    // Without a legion the plate shrinks from 58 to 44, so no empty second line remains.
    this.grpTxt.height = ln ? HEIGHT.legion : HEIGHT.alone;
  }
}
