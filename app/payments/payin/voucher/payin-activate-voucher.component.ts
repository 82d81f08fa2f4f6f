import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError, finalize, of } from 'rxjs';
import { AuthStateService } from '../../../platform/base/auth-state.service';
import { answeredInTime } from '../../../platform/base/answered-in-time';
import { ActivateVoucherService } from '../../../platform/payments/activate-voucher.service';
import type { PayInOutcome } from '../../../platform/payments/pay-ins.service';
import { AnalyticsService } from '../../../platform/start-up/analytics.service';
import { AppMetricaService } from '../../../shared/analytics/app-metrica.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { FieldInputDirective } from '../../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../../shared/fields/form-field.component';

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
  private readonly authStateService = inject(AuthStateService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly appMetricaService = inject(AppMetricaService);
  private readonly translateService = inject(TranslateService);
  private readonly dialogService = inject(DialogService);

  protected readonly activateVoucherForm = new FormGroup({ code: newField(), pin: newField() });
  protected readonly waitingResponse = signal(false);

  protected submitVoucherForm(): void {
    if (this.activateVoucherForm.invalid || this.waitingResponse()) return;
    const { code, pin } = this.activateVoucherForm.getRawValue();
    this.waitingResponse.set(true);
    // After that time the player may go on. The result is told when it is known, on whatever page he is.
    answeredInTime(this.activateVoucherService.sendActivateVoucher(code, pin))
      .pipe(
        catchError(() => of(null)),
        finalize(() => this.waitingResponse.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => this.showOutcome(outcome, code));
  }

  private showOutcome(outcome: PayInOutcome | null, code: string): void {
    // Without a session, the player already knows that he has to log in.
    if (!outcome && !this.authStateService.isAuthenticated()) return;
    if (!outcome) {
      const text = 'profile_withdrawal.activate_voucher_server_error';
      void this.openAlert(this.translateService.instant(text) as string);
    } else {
      if (outcome.result.ovixResponseStatus === 'OK') this.finish(code);
      void this.openAlert(outcome.result.message).then(outcome.seen);
    }
  }

  private finish(code: string): void {
    // Only the operator knows the amount of a voucher.
    this.analyticsService.handleSuccessfulPayinEvent(0, code, 'voucher', code);
    this.appMetricaService.triggerFirstTimeDeposit(0, code, 'voucher', code);
    this.activateVoucherForm.reset();
  }

  private async openAlert(message: string): Promise<void> {
    await this.dialogService.openAlert({ message, buttons: ['Ok'] });
  }
}
