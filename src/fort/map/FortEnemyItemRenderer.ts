/*
 * Shows one enemy camp on the map: its frame, name, life bar and a figure that boasts from time to
 * time. FortMapView places the row and passes in the record, while the looks come from the
 * configuration found by the record's tid. The boasting runs apart from the data, on timers that
 * are tied to the row's time on stage.
 */
import { ListRow } from '../../engine/components/ListRow.ts';
import { services } from '../../core/services.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import '../../heroes/LivingFigure.ts';
import { dressHead } from '../../ui/icons/foeHead.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortConst } from '../FortConst.ts';
import { FortEnemyKind, FortEnemyQuality } from '../FortDefine.ts';
import type { FortEnemy } from '../FortRecords.ts';

export interface FortEnemyData {
  isMe: boolean;
  id: number;
  vo: FortEnemy;
}

const BOASTS_EVERY = 5000;
/** A boast takes so long. */
const BOAST_MS = 1400;

export interface FortEnemyItemRenderer extends Skins.FortEnemyItemRendererSkin {}

/** A camp of the enemy, and the machine that holds it. */
export class FortEnemyItemRenderer extends ListRow<FortEnemyData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.barHp.labelVis = false;
    // Reads data at the moment of the tap, because the same row is given other enemies later.
    this.grpClick.addComponent(Click).trigger = () => {
      const { id, vo } = this.data;
      return services.fort.lookEnemyArray(vo.tid, FortEnemyKind.NPC, id);
    };
  }

  protected override enteredStage(): void {
    super.enteredStage();
    App.TimerMgr.doTimer(BOASTS_EVERY, 0, this.#boast, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    // Drops both the regular timer and a return to idle that is still pending, since both are
    // registered with this row as their owner.
    App.TimerMgr.removeAll(this);
  }

  protected override dataChanged(): void {
    const { isMe, vo: { tid, ahp = 0 } } = this.data;
    this.touchEnabled = this.touchChildren = isMe;
    // An enemy without a configuration still gets a blue frame and an empty name instead of
    // failing.
    const { quality = FortEnemyQuality.BLUE, icon = '', name = '', model } = FortConfig.getEnemyData(tid) ?? {};
    this.imgFrame.source = FortConst.enemyFrameSource[quality as keyof typeof FortConst.enemyFrameSource];
    this.imgIcon.source = icon;
    dressHead(this.imgIcon);
    Object.assign(this.labName, { text: name, textColor: ColorUtils.getHexColorByQuality(quality) });
    // ahp is the share of life lost. An unhurt camp shows no bar; an ahp of 0.3 shows one at 70 of
    // 100.
    this.barHp.visible = ahp > 0;
    this.barHp.setProgressValue(100 * (1 - ahp), 100);
    this.grpHero.show(model);
  }

  #boast() {
    this.grpHero.play('vict');
    // BOAST_MS has to stay below BOASTS_EVERY, or the next boast would begin before the figure is
    // back to idle.
    App.TimerMgr.doTimer(BOAST_MS, 1, () => this.grpHero.play('idle', true), this);
  }
}
