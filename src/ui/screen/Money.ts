/*
 * Shows the icon of one item and a count that follows the bag. Entering the stage starts the
 * following and joins the shared set; leaving it undoes both, so the two overrides must stay a
 * pair.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { follow } from '../../engine/state.ts';

export interface Money extends Skins.MoneySkin {}

/** What the player owns of one thing, always up to date. */
export class Money extends Component {
  /** Those on the screen, the newest last. */
  static readonly shown = new Set<Money>();
  /**
   * Replaced at each entry, so the same Money can leave the stage and come back with a fresh
   * count.
   */
  #stop: (() => void) | undefined;

  constructor(readonly id: number) {
    super();
    this.skinName = 'skins.MoneySkin';
  }

  protected override enteredStage(): void {
    super.enteredStage();
    Money.shown.add(this);
    this.imgIcon.source = ItemConfig.getData(this.id)?.icon;
    this.#stop = follow(() => {
      this.labCount.text = BigNumUtils.format(user.bag.getCount(this.id));
    }, { name: 'Money' });
  }

  protected override leftStage(): void {
    super.leftStage();
    Money.shown.delete(this);
    this.#stop?.();
  }
}
