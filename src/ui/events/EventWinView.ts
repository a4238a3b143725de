import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { reveal, turnRays } from '../../framework/views/motion.ts';
import { CELEBRATION } from '../views/celebration.ts';
import { Layer } from '../views/Layer.ts';
import { UIView } from '../views/UIView.ts';

export interface EventWin {
  award: AwardEntry;
  /** How it looks at that size; without one the item's own picture serves. `CHEST` is an open chest full of gold. */
  thing?: string;
  /** What else there is to say: when the next one is due. */
  text?: string;
  /** A second button, to go on at once. */
  again?: { label: string; onTap(): unknown };
  /** However it was closed. */
  closed?(): unknown;
}

export const CHEST = 'ev_prize_png';
const Text = { sure: 4 } as const;
const PRIZE = { chest: { width: 430, height: 400 }, item: { width: 320, height: 320 } };
const MIDDLE = { x: 360, y: 560 };
const REVEAL_MS = 300;
const CONFETTI: ParticleLook = {
  width: 16, height: 8, colours: [0xffd45f, 0xf0604a, 0x5fb8ff, 0x7fd36a, 0xfff3d6, 0xc58aff], ms: [1800, 3200], speed: [300, 900], angle: [200, 340], gravity: 620,
};
const COINS: ParticleLook = {
  picture: 'good_coin_png', width: 62, height: 62, colours: [0xffffff], ms: [900, 1500], speed: [420, 820], angle: [215, 325], gravity: 1300,
};

export interface EventWinView extends Skins.EventWinSkin {}

/** The great moment of a draw. Opened with an `EventWin`; several awards at once are `ItemUtils.showAward`'s. */
@UIDef('skins.EventWinSkin', Layer.UI_Popup_Top)
export class EventWinView extends UIView {
  readonly #confetti = new Emitter();
  #win: EventWin | undefined;

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  /** It has an entrance of its own. */
  override popsUp(): boolean {
    return false;
  }

  override getShadowConfig() {
    return CELEBRATION;
  }

  override open(win: EventWin): void {
    super.open();
    this.#win = win;
    const { award, thing, text, again } = win;
    const item = ItemConfig.getData(award.k);
    const size = thing ? PRIZE.chest : PRIZE.item;
    Object.assign(this.imgPrize, {
      source: thing ?? item?.icon, ...size, anchorOffsetX: size.width / 2, anchorOffsetY: size.height / 2, scaleX: 1, scaleY: 1,
    });
    this.labName.text = `${item?.name ?? ''} ×${BigNumUtils.format(award.v)}`;
    this.labText.text = text;
    this.btnClose.showLabel(i18n(Text.sure), false);
    this.btnAgain.visible = again !== undefined;
    this.btnClose.x = again ? 60 : 215;
    if (again) this.btnAgain.showLabel(again.label);
    reveal(this.grpRays, this.imgFlash, this.imgPrize, []);
    turnRays(this.grpRays);
    tween(this.#confetti).wait(REVEAL_MS).call(() => {
      this.#confetti.emit(CONFETTI, 110, MIDDLE.x, MIDDLE.y);
      this.#confetti.emit(COINS, 16, MIDDLE.x, MIDDLE.y);
    });
  }

  override close(): void {
    super.close();
    for (const part of [this.#confetti, this.grpRays, this.imgFlash, this.imgPrize]) stopTweens(part);
    const { closed } = this.#win ?? {};
    this.#win = undefined;
    closed?.();
  }

  protected override init(): void {
    super.init();
    this.imgPrize.parent!.addChild(this.#confetti);
    this.closesAnywhere();
    this.closesBy(this.btnClose);
    this.btnAgain.onclick = () => {
      const { again } = this.#win ?? {};
      this.closeWidget();
      return again?.onTap();
    };
  }
}
