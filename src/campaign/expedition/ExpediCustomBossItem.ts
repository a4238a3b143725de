/*
 * Draws one stage on a chapter's map from the table row and the player's stars, and handles a tap
 * on it. Each setData works out afresh whether the stage is open, and the tap relies on those two
 * flags. The figure outlives repeated calls for the same stage and is given up when the item
 * leaves the stage.
 */
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ExpeditionConfig } from './ExpeditionConfig.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

const PREVIOUS_NEEDED = 2073;
/** Its feet stand where the map says. */
const FEET = { anchorOffsetX: 95, anchorOffsetY: 150 };
const SIZE = { usual: 0.72, ruler: 0.9 };

export interface ExpediCustomBossItem extends Skins.ExpediCusBsItemSkin {}

/** A stage on the map: who holds it, and the stars that were won from him. */
export class ExpediCustomBossItem extends Component {
  /**
   * 0 means that no stage has been set yet, so the first real id counts as new.
   */
  customId = 0;
  index = 0;
  isOpen1 = false;
  isOpen2 = false;
  #figure: ReturnType<typeof HeroUtils.addHeroAnimator>;

  constructor() {
    super();
    Object.assign(this, FEET, { touchEnabled: false });
    this.skinName = 'skins.ExpediCusBsItemSkin';
    this.grpContain.addComponent(Click).trigger = () => this.#tapped();
  }

  setData({ customId, index, isRuler = false }: { customId: number; index: number; isRuler?: boolean }): void {
    const row = ExpeditionConfig.getBarrConfById(customId);
    // An unknown id leaves the item as it was, with its former stage and flags.
    if (!row) return;
    const isNew = customId !== this.customId;
    Object.assign(this, { customId, index });
    const { bs } = user.expedition;
    const stars = bs[customId] ?? 0;
    // A condition of 0 asks for nothing and counts as passed; otherwise one star or more on that
    // stage is needed.
    const isPassed = (stage: number) => !stage || Boolean(bs[stage]);
    this.isOpen1 = isPassed(row.lastid);
    this.isOpen2 = isPassed(row.barriercond);
    const isOpen = this.isOpen1 && this.isOpen2;
    this.labCustom.text = row.name;
    // With 2 stars, 2 > 0 and 2 > 1 light the first two pictures, and 2 > 2 fails, so the third
    // stays dim.
    [this.imgStar1, this.imgStar2, this.imgStar3].forEach((star, i) => {
      star.source = stars > i ? 'zr_img_xxx_png' : 'zr_img_xxxa_png';
    });
    // the one that waits to be fought
    this.imgNext.visible = isOpen && !stars;
    // The map redraws its items when the player's data change. The figure is made again only for
    // another stage or after leftStage gave it up; a change of isRuler alone does not resize it.
    if (isNew || !this.#figure) {
      const size = isRuler ? SIZE.ruler : SIZE.usual;
      this.#figure = HeroUtils.addHeroAnimator(this.grpBs, this.#figure, row.bossshow, size);
    }
    UIUtils.setGrayFilter(this.grpContain, !isOpen);
  }

  protected override leftStage(): void {
    super.leftStage();
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }

  #tapped() {
    if (this.isOpen1 && this.isOpen2) return openView('ExpediCustomDetaView', this.customId);
    const { barriercond = 0 } = ExpeditionConfig.getBarrConfById(this.customId) ?? {};
    // The stage directly before is asked for first. Once that is passed, the unmet condition must
    // be barriercond, and the view model supplies the words for it.
    ToastUtils.showTipsDownToUp(this.isOpen1 ? ExpeditionViewModel.getInst().judeIsOpenByCusId(barriercond) : i18n(PREVIOUS_NEEDED));
    return undefined;
  }
}
