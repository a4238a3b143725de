import { i18n } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import type { AwardRow } from '../../ui/screen/AwardRow.ts';
import { UIUtils } from '../../ui/UIUtils.ts';

const Text = { notYet: 9, claimed: 10, claim: 809 } as const;

export function showClaim(button: Button, isReached: boolean, isClaimed: boolean): void {
  button.label = i18n(isReached ? (isClaimed ? Text.claimed : Text.claim) : Text.notYet);
  UIUtils.setBtnTouchEnable(button, isReached && !isClaimed);
}

/** A reward for something that the host knows of. */
export abstract class ClaimingView extends PopupView {
  declare btnClaim: Button;
  declare awards: AwardRow;
  protected abstract get task(): number;
  /** The channel's row. */
  protected abstract get row(): { id: number; reward: string } | undefined;
  protected abstract claim(id: number): Promise<void>;

  protected override init(): void {
    super.init();
    this.btnClaim.taps = 'claim';
    this.btnClaim.addComponent(Click).trigger = () => (this.canClaim ? this.claim(this.row!.id) : undefined);
    this.btnClaim.addComponent(Reddot).listener = () => this.canClaim;
  }

  override open(): void {
    super.open();
    this.awards.showAwards(keyValues.toPairList(this.row?.reward));
    this.drawClaim();
  }

  /** The host has answered: nothing observable tells of it. */
  protected drawClaimNow(): void {
    this.drawClaim();
    this.btnClaim.getComponent(Reddot)?.redUpdate();
  }

  protected get isReached(): boolean {
    return services.sharing.getOpen(this.task);
  }

  protected get canClaim(): boolean {
    return this.isReached && !services.sharing.isClaimed(this.task) && this.row !== undefined;
  }

  @observer protected drawClaim(): void {
    showClaim(this.btnClaim, this.isReached, services.sharing.isClaimed(this.task));
  }
}
