import { windowsOpen, windowsSeen } from '../../core/attention.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { viewOf } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { wayToStage } from '../../engine/display/wayToStage.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { boxesOfLines } from '../items/awardLines.ts';
import { boxesRead, topOfWindows } from '../items/boxesRead.ts';
import { boxesIn, boxOf, freeBand, WEIGHT } from '../items/freeBand.ts';
import { Money } from '../screen/Money.ts';
import { Layer } from '../views/Layer.ts';

const MONEY: ReadonlySet<number> = new Set([ItemId.gold, ItemId.diamond]);
const BAG = { source: 'good_crate_png', width: 64, height: 64 };
/** Between it and what is read around it. */
const AIR = 10;
/** The share of the screen that it may stand in, from above. */
const HEAD = 0.3;
/** It comes out of little light: where there is none, the next one would take its place. */
const FADE = { from: 0.05, ms: 140 };

/** Takes what the player gains while its counter can't be seen: a counter of its own in the head of the screen, or a crate for things. */
export class Purse extends Group {
  /** The one that is there already takes later gains, too. */
  static of(id: number): Purse {
    const stage = App.StageUtils.getStage();
    const kind = MONEY.has(id) ? id : 0;
    const purses = stage.children.filter((part) => part instanceof Purse);
    return purses.find((purse) => purse.kind === kind) ?? stage.addChild(new Purse(kind)).#stand(purses);
  }

  /** Of money, or 0 for things. */
  private constructor(readonly kind: number) {
    super();
    Object.assign(this, { alpha: FADE.from, touchEnabled: false, touchChildren: false });
    this.addChild(kind ? new Money(kind) : Object.assign(new UiImage(), BAG));
  }

  /** It goes after a while, unless more comes. */
  stay(ms: number): void {
    stopTweens(this);
    tween<Purse>(this).to({ alpha: 1 }, FADE.ms).wait(ms).to({ alpha: 0 }, FADE.ms).call(() => this.removeSelf());
  }

  /** Where nothing is read or tapped, nor in what lies below and shows when the window closes: that counts half. */
  #stand(others: Purse[]) {
    this.layoutNow();
    const [screen, width, height] = [App.StageUtils.getWidth(), this.width + AIR * 2, this.height + AIR * 2];
    const read = [...boxesRead(true), ...boxesOfLines(), ...boxesIn(others, this.parent!)];
    const below = boxesIn([LayerMgr.getLayer(Layer.UI)!, ...windowsOpen().slice(0, -windowsSeen().length)], this.parent!);
    // between the words of the player's card, too
    const card = viewOf('HomeTopView')?.grpCard;
    if (card?.stage) below.push({ ...boxOf(card, wayToStage(card)), weight: WEIGHT.other });
    const { x, top } = freeBand([...read, ...read, ...below], {
      x: screen / 2, reach: (screen - width) / 2, width, height, from: topOfWindows(), to: App.StageUtils.getHeight() * HEAD,
    });
    return Object.assign(this, { x, y: top + height / 2, anchorOffsetX: this.width / 2, anchorOffsetY: this.height / 2 });
  }
}
