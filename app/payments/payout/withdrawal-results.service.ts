import { inject, Service, signal } from '@angular/core';
import { BalanceReadsService } from '../../platform/account/balance-reads.service';
import type { WithdrawalOrigin } from '../../platform/account/balance-records';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { WithdrawalRequestReply } from '../../platform/payments/withdrawal-records';
import {
  CancelOutcome,
  WithdrawalOutcome,
  WithdrawalsService,
} from '../../platform/payments/withdrawals.service';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { playerText } from '../../shared/player-text';
import { UserProfileService } from '../../shared/player/user-profile.service';
import { LateResults } from '../notices/late-results';
import { withSum } from '../notices/with-sum';

/**
 * Tells the player what has become of his withdrawals, on whatever page he is by then: a reload or a lost
 * connection may have come between.
 */
@Service()
export class WithdrawalResultsService {
  private readonly text = playerText();
  private readonly balanceReadsService = inject(BalanceReadsService);
  private readonly userProfileService = inject(UserProfileService);
  private readonly dialogService = inject(DialogService);

  private readonly newest = signal<
    { origin: WithdrawalOrigin; reply: WithdrawalRequestReply } | undefined
  >(undefined);
  readonly lateResults = new LateResults('withdrawal.takes_longer', (text) =>
    this.openAlert(this.text(text)),
  );

  constructor() {
    inject(AuthStateService).ended.subscribe(() => this.newest.set(undefined));
    const withdrawalsService = inject(WithdrawalsService);
    withdrawalsService.untoldRequests.subscribe(
      // No form may be open that shows the code.
      (outcome) => void this.tellRequest(outcome, outcome.result.code),
    );
    withdrawalsService.untoldCancellations.subscribe((outcome) => void this.tellCancel(outcome));
  }

  /** The operator's reply to the player's newest request, if it came from this form. */
  replyTo(origin: WithdrawalOrigin): WithdrawalRequestReply | undefined {
    const newest = this.newest();
    return newest?.origin === origin ? newest.reply : undefined;
  }

  /** The codes of withdrawals are not kept longer than their screen. */
  forget(origin: WithdrawalOrigin): void {
    if (this.replyTo(origin)) this.newest.set(undefined);
  }

  async tellRequest({ result, note, seen }: WithdrawalOutcome, code?: string): Promise<void> {
    this.lateResults.closeNotice();
    if (result.status !== 'ERROR') {
      this.newest.set({ origin: note.origin, reply: result });
      this.userProfileService.initActiveWithdrawalRequestUpdate(note.origin);
    } else {
      // Perhaps the account has changed without a message, and there is less money than the player sees.
      this.balanceReadsService.read();
    }
    const title = withSum(this.text('withdrawal.dialog_header'), note.amount);
    const codeLine = code && `${this.text('profile_info.code')}: ${code}`;
    await (result.status === 'ERROR'
      ? this.openSupport(title, result.msg)
      : this.openAlert(result.msg, codeLine, title));
    seen();
  }

  async tellCancel({ result, note, seen }: CancelOutcome): Promise<void> {
    this.lateResults.closeNotice();
    if (result.ovixResponseStatus === 'OK') {
      this.userProfileService.initActiveWithdrawalRequestUpdate(note.origin);
    }
    await this.openAlert(result.message);
    seen();
  }

  /** The operator refuses to say what has become of the movement. */
  tellRefusal(): Promise<unknown> {
    return this.openAlert(this.text('withdrawal.result_unknown'));
  }

  openAlert(
    subHeader: string,
    message?: string,
    header = this.text('withdrawal.dialog_header'),
  ): Promise<HTMLIonAlertElement> {
    return this.dialogService.openAlert({
      header,
      subHeader,
      message,
      buttons: [{ text: 'OK', role: 'cancel' }],
    });
  }

  private openSupport(title: string, message: string): Promise<HTMLIonModalElement> {
    const file = import('./contact-support/contact-support-modal.component');
    return this.dialogService.openDialog({
      component: file.then(({ ContactSupportModalComponent }) => ContactSupportModalComponent),
      componentProps: { title, message },
      cssClass: 'custom-modal',
      backdropDismiss: false,
      isUnasked: true,
    });
  }
}
