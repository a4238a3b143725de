import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { LegionDungeonUtils } from '../../inventory/shop/goods.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { BossRow } from './LegionDungeonViewModel.ts';

const Text = { beatenBy: 1519, name: 1520, locked: 1541 } as const;
const BAR = 183;
const LOOKS = { beaten: 'jtfb_img_beaten_png', open: 'jtfb_img_open_png' } as const;
/** Share of light that falls on who can't be fought yet. */
const SHADOW = 0.16;

export interface LegionDungeonBossItemRenderer extends Skins.LegionDungeonBossItemRendererSkin {}

/** A floor of the tower: its boss stands in the light, lies beaten in the dark, or waits as a shadow before a grey light. */
export class LegionDungeonBossItemRenderer extends ListRow<BossRow> {
  #figure: SpineAnimator | undefined;
  #shown: string | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.imgHp.mask = this.rectHp;
  }

  protected override dataChanged(): void {
    const { configData: { id, bossname, bosspic }, vo, pos, isLock } = this.data;
    const hp = vo ? LegionDungeonUtils.getBossHp(vo.hpPct) : 1;
    const isDead = hp <= 0;
    const isFought = !isLock && !isDead;
    this.imgCell.source = isDead ? LOOKS.beaten : LOOKS.open;
    UIUtils.setGrayFilter(this.imgCell, isLock);
    this.grpHp.visible = isFought;
    this.rectHp.width = BAR * hp;
    this.labHp.text = isFought ? `${(hp * 100).toFixed(2)}%` : '';
    this.labKill.text = isDead ? i18n(Text.beatenBy, vo?.kn ?? '') : '';
    this.labKill.visible = isDead;
    this.grpLock.visible = isLock;
    this.labLock.text = i18n(Text.locked);
    this.labName.text = i18n(Text.name, id, bossname);
    this.#place(pos);
    this.#showFigure(bosspic, isDead, isLock);
  }

  /** Columns stand at two heights: the upper one shows more of the tower's foot. */
  #place(pos: number) {
    const isHigh = pos === 1 || pos === 2;
    const isUpperRow = pos % 2 === 1;
    Object.assign(this.grpFigure, isHigh ? { top: 0, bottom: undefined } : { top: undefined, bottom: 0 });
    this.imgCrown.visible = isUpperRow;
    this.imgFoot.visible = isHigh && !isUpperRow;
  }

  #showFigure(hero: number, isDead: boolean, isLock: boolean) {
    const picture = TableReader.row('skin_base', TableReader.row('hero_base', hero)?.skin ?? 0)?.picture;
    if (picture !== this.#shown) {
      this.#clear();
      this.#shown = picture;
      if (picture) {
        const scale = Number.parseFloat(TableReader.getInit('fight_init').size);
        this.#figure = this.grpBody.addChild(Object.assign(Rorizedova.createArmature(picture), { scaleX: scale, scaleY: scale }));
      }
    }
    if (isDead) this.#figure?.stop();
    else this.#figure?.play('idle', true);
    if (isLock) UIUtils.setSaturaRate(this.grpBody, true, SHADOW);
    else UIUtils.setGrayFilter(this.grpBody, isDead);
    this.grpBody.alpha = isDead ? 0.6 : 1;
  }

  #clear() {
    this.#figure?.removeSelf();
    this.#figure?.destroy();
    this.#figure = this.#shown = undefined;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    if (this.data && !this.#figure) this.dataChanged();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#clear();
  }
}
