/*
 * Fills its panel once, when the children of the skin are there: the star conditions come from the
 * table row of the stage in lastCusId, the buffs from the expedition service for the same stage.
 */
import { i18n } from '../../../../core/i18n.ts';
import { services } from '../../../../core/services.ts';
import { TableReader } from '../../../../core/tables/TableReader.ts';
import { BaseWidget } from '../../../../framework/views/BaseWidget.ts';

const Text = { conditions: 2065, condition: 2097 } as const;
const MIRRORED = -1;

export interface ExpediFigthNodeView extends Skins.ExpediFigthNodeSkin {}

/** What earns the stars of an expedition's stage, and the buffs of both sides. */
export class ExpediFigthNodeView extends BaseWidget {
  constructor() {
    super();
    this.skinName = 'skins.ExpediFigthNodeSkin';
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const { lastCusId } = services.expedition;
    const stage = TableReader.row('firejourney_barrier', lastCusId);
    const conditions = services.expedition.getThreeStarDes(stage?.startask);
    this.labDes.text = i18n(Text.conditions);
    // Labels count from 0 and conditions from 1: the first label shows number 1 with
    // conditions[1]. A missing condition leaves its place in the text empty.
    [this.labCond1, this.labCond2, this.labCond3].forEach((label, i) => {
      label.text = i18n(Text.condition, i + 1, conditions[i + 1] ?? '');
    });
    const buffs = services.expedition.createBuffs(lastCusId, MIRRORED);
    if (buffs) this.grpBuff.addChild(buffs);
  }
}
