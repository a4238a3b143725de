import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { type Cell, CellType } from './RichStarModel.ts';

const SPECIAL = 3723;
/** What the best items lie on. */
const BEST = 6;
const COUNT = { plain: 0xfff3d6, doubled: 0xffd45f };
const DIP = { by: 7, down: 60, up: 160 };

export interface RichStarGridItem extends Skins.RichStarGridItemSkin {}

/** A cell of the board, with what it brings to who stops there. */
export class RichStarGridItem extends Component {
  #cell: Cell | undefined;

  constructor() {
    super();
    this.skinName = 'skins.RichStarGridItemSkin';
    this.touchEnabled = false;
    // a cell is a diamond
    for (const part of [this.clickGrp1, this.clickGrp2, this.clickGrp3]) part.addComponent(Click).trigger = () => this.#tell();
  }

  /** While a cell shines it brings twice as much. */
  show(cell: Cell, isShining: boolean): void {
    this.#cell = cell;
    const [award] = cell.t === CellType.item ? (cell.r ?? []) : [];
    const item = award && ItemConfig.getData(award.k);
    if (item) this.cell.show(item.quality >= BEST ? 'prize' : 'plain', item.icon);
    else this.cell.show('event', cell.ic);
    this.cell.isMarked = isShining;
    this.labCount.text = award ? BigNumUtils.format(BigNumUtils.mult(award.v, isShining ? 2 : 1)) : '';
    this.labCount.textColor = isShining ? COUNT.doubled : COUNT.plain;
  }

  /** It gives way under a step. */
  dip(): void {
    stopTweens(this.cell);
    tween(this.cell).set({ y: 0 }).to({ y: DIP.by }, DIP.down).to({ y: 0 }, DIP.up);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.cell);
    this.cell.y = 0;
  }

  #tell() {
    const { t, r = [] } = this.#cell ?? {};
    if (t === CellType.special) ToastUtils.showTipsDownToUp(i18n(SPECIAL));
    else if (t === CellType.item && r.length) ItemUtils.showDetail(r[0].k);
  }
}
