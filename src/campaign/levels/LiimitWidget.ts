import { tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { BaseWidget } from '../../framework/views/BaseWidget.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

const Text = { reached: 826, ahead: 827 } as const;
const RING = 'djtx_mc_raoquan';

export interface LiimitWidget extends Skins.LiimitWidgetSkin {}

/** The next gift for a passed level, beside the battle. */
export class LiimitWidget extends BaseWidget {
  #ring: MCComponent | undefined;

  init(): void {
    this.grpItem.addComponent(Click).trigger = () => openView('LimitGiftView');
  }

  updateData(gift: { id: number } | undefined, isRed: boolean): void {
    const row = gift && TableReader.getConfig().dragon_victorygift?.get(gift.id);
    if (!row) return;
    // gifts are joined by "|"; the third field of each names its items
    const [id, count] = String(row.gift).split('|')[0].split(',')[2].split(':').map(Number);
    const item = ItemConfig.getData(id);
    if (item) {
      this.imgIcon.source = item.icon;
      this.imgFrame.source = ItemUtils.getFrameByQuality(item.quality);
      this.labCount.text = count === 1 ? '' : count;
    }
    this.lbTip.textFlow = tr1(user.levels.passLevel >= row.level ? Text.reached : Text.ahead, row.level);
    this.imgRed.visible = isRed;
    this.#showRing(isRed);
  }

  #showRing(isRed: boolean) {
    if (isRed === Boolean(this.#ring)) return;
    if (isRed) this.frameVFX.addChild((this.#ring = MCComponent.obtain(RING, -1)).movieClip);
    else {
      MCComponent.release(this.#ring);
      this.#ring = undefined;
    }
  }
}
