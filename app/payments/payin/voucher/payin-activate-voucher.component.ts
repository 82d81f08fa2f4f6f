import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { AnalyticsService } from '../../../platform/base/outside/analytics.service';
import { ActivateVoucherService } from '../../../platform/payments/activate-voucher.service';
import type { PayInOutcome } from '../../../platform/payments/pay-ins.service';
import { AppMetricaService } from '../../../shared/analytics/app-metrica.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';
import { playerText } from '../../../shared/player-text';
import { LateResults } from '../../notices/late-results';

const newField = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Pays in with a voucher that the player has bought. */
@Component({
  selector: 'tq-payin-activate-voucher',
  templateUrl: './payin-activate-voucher.component.html',
  styleUrl: './payin-activate-voucher.component.css',
  imports: [FieldInputDirective, FormFieldComponent, ReactiveFormsModule, TranslatePipe],
})
export class PayinActivateVoucherComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly activateVoucherService = inject(ActivateVoucherService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly text = playerText();
  private readonly dialogService = inject(DialogService);

  protected readonly activateVoucherForm = new FormGroup({ code: newField(), pin: newField() });
  protected readonly waitingResponse = signal(false);
  private readonly lateResults = new LateResults(
    'profile_withdrawal.activate_voucher_server_error',
    (text) => this.openAlert(this.text(text)),
  );

  protected submitVoucherForm(): void {
    if (this.activateVoucherForm.invalid || this.waitingResponse()) return;
    const { code, pin } = this.activateVoucherForm.getRawValue();
    this.waitingResponse.set(true);
    this.lateResults
      .awaited(this.activateVoucherService.sendActivateVoucher(code, pin))
      .pipe(
        finalize(() => this.waitingResponse.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => this.showOutcome(outcome, code));
  }

  private showOutcome(outcome: PayInOutcome | null, code: string): void {
    if (!outcome) {
      void this.openAlert(this.text('payment.return_unknown'));
      return;
    }
    if (outcome.result.ovixResponseStatus === 'OK') this.finish(code);
    void this.openAlert(outcome.result.message).then(() => {
      outcome.seen();
      // The alert, not the player, has left the emptied field.
      this.activateVoucherForm.markAsUntouched();
    });
  }

  private finish(code: string): void {
    // Only the operator knows the amount of a voucher.
    this.analyticsService.handleSuccessfulPayinEvent(0, code, 'voucher', code);
    this.appMetricaService.triggerFirstTimeDeposit(0, code, 'voucher', code);
    this.activateVoucherForm.reset();
  }

  private openAlert(message: string): Promise<HTMLIonAlertElement> {
    return this.dialogService.openAlert({ message, buttons: ['Ok'] });
  }
}
