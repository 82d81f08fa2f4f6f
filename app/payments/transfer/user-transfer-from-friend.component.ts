/*
 * Sends the typed code together with the check box's answer and shows how the transfer has ended.
 * Both must be present, and no request may be running, before `canSubmit` lets one through. When
 * the request ends, the answer is thrown away, so a further attempt needs a new one, while the
 * code stays in the field unless the transfer succeeded.
 */
import { Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import {
  ConfirmationOutcome,
  UserTransferService,
} from '../../platform/payments/user-transfer.service';
import { FieldInputDirective } from '../../shared/fields/field-input.directive';
import { FormFieldComponent } from '../../shared/fields/form-field.component';
import { UnsentTextsService } from '../../shared/fields/unsent-texts.service';
import { CaptchaComponent } from './captcha/captcha.component';
import { TransferResultsService } from './transfer-results.service';

/** Takes the money that another player sends: with the code that he has passed on. */
@Component({
  selector: 'tq-user-transfer-from-friend',
  templateUrl: './user-transfer-from-friend.component.html',
  styleUrl: './transfer-form.css',
  imports: [
    CaptchaComponent,
    FieldInputDirective,
    FormFieldComponent,
    FormsModule,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class UserTransferFromFriendComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly userTransferService = inject(UserTransferService);
  private readonly transferResultsService = inject(TransferResultsService);

  protected readonly code = new FormControl('', { nonNullable: true });
  /**
   * Listens from here on, before the constructor's body runs. So a code restored there reaches
   * this signal too, and the button needs no further typing.
   */
  private readonly typedCode = toSignal(this.code.valueChanges, { initialValue: '' });
  /** Proves that the player is no program. Empty while he has not done so, and when that was too long ago. */
  private readonly captchaValue = signal('');
  private readonly captcha = viewChild.required(CaptchaComponent);
  protected readonly waitingResponse = signal(false);
  protected readonly canSubmit = computed(
    () => this.typedCode() !== '' && this.captchaValue() !== '' && !this.waitingResponse(),
  );

  constructor() {
    const unsentTextsService = inject(UnsentTextsService);
    const typed = () => this.code.value;
    this.code.setValue(unsentTextsService.restore('transfer-code', this.destroyRef, typed) ?? '');
  }

  protected resolved(answer: string): void {
    this.captchaValue.set(answer);
    // An empty answer means that the old one has expired, so the box is drawn anew for another
    // try.
    if (!answer) this.captcha().reset();
  }

  protected onTransfer(): void {
    if (!this.canSubmit()) return;
    const [code, answer] = [this.code.value, this.captchaValue()];
    // The operator takes each answer only once.
    this.captcha().reset();
    // `captchaValue` still holds the used answer during the wait, so it is this flag that keeps
    // `canSubmit` false.
    this.waitingResponse.set(true);
    this.transferResultsService.lateResults
      .awaited(this.userTransferService.confirmTransferRequest(code, answer))
      .pipe(
        finalize(() => this.endWaiting()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => this.showOutcome(outcome));
  }

  private endWaiting(): void {
    this.waitingResponse.set(false);
    this.captchaValue.set('');
    // The player may have ticked the box again during the wait. With the answer cleared above, a
    // tick left standing would not match the disabled button. This also runs when the component is
    // destroyed in the middle of a request, and then the box is left alone.
    if (!this.destroyRef.destroyed) this.captcha().reset();
  }

  private showOutcome(outcome: ConfirmationOutcome | null): void {
    // Null stands for a result that cannot be learned, so the code stays in the field.
    if (!outcome) {
      void this.transferResultsService.tellUnknown();
      return;
    }
    const { result, seen } = outcome;
    const status = result.oVixResponse.ovixResponseStatus;
    // The control is non-nullable, so this sets it to "" and not to null, which `canSubmit` would
    // take for a typed code.
    if (status === 'OK') this.code.reset();
    // The player sees that the check box is empty again.
    if (status === 'CAPTCHA_ERROR') seen();
    else {
      const message = this.transferResultsService.describe(result);
      // The result counts as seen only after the promise of the alert has resolved.
      void this.transferResultsService.openAlert({ message }).then(seen);
    }
  }
}
