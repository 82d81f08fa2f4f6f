import { Component, computed, DestroyRef, inject, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { mediaTypeOf } from '../../../platform/account/document-records';
import { UserService } from '../../../platform/account/user.service';
import type { OvixResponse } from '../../../platform/base/requests/ovix-response';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { MissingPart } from '../../../shared/client-parts';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { DragAndDropDirective } from '../../../shared/pictures/drag-and-drop.directive';
import { PhotoFrameComponent } from '../../../shared/pictures/photo-frame.component';
import { PhotoTileComponent } from '../../../shared/pictures/photo-tile.component';
import { base64Of } from '../../../shared/pictures/shrink-picture';
import { playerText } from '../../../shared/player-text';
import { BankAccountFieldComponent } from './bank-account-field.component';
import { compressPhoto } from './compress-photo';
import { accountNumberRules, digitsOfNumber, validateBankAccount } from './validate-bank-account';

/** The player names a bank account and proves with a photo that it is his. */
@Component({
  selector: 'tq-bank-account-administration',
  templateUrl: './bank-account-administration.component.html',
  styleUrl: './bank-account-administration.component.css',
  imports: [
    BankAccountFieldComponent,
    DragAndDropDirective,
    PhotoFrameComponent,
    PhotoTileComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
})
export class BankAccountAdministrationComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly userService = inject(UserService);
  private readonly authStateService = inject(AuthStateService);
  private readonly dialogService = inject(DialogService);
  private readonly text = playerText();

  readonly onAcceptedDocument = output();

  protected readonly bankAccountForm = new FormGroup({
    bankAccount: new FormControl('', {
      nonNullable: true,
      validators: [...accountNumberRules, Validators.minLength(digitsOfNumber)],
    }),
    /** Name of the chosen file. */
    file: new FormControl('', { nonNullable: true, validators: Validators.required }),
    /** The photo as it is sent, as data address. */
    fileSource: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  private readonly fields = this.bankAccountForm.controls;
  private readonly formEvent = toSignal(this.bankAccountForm.events);
  protected readonly photo = computed(() => {
    this.formEvent();
    return { name: this.fields.file.value, picture: this.fields.fileSource.value || undefined };
  });
  protected readonly isDisabled = computed(() => {
    this.formEvent();
    return this.bankAccountForm.invalid || this.loading();
  });
  protected readonly loading = signal(false);
  /** The file that is being read. The player may choose another one meanwhile. */
  protected readonly reading = signal<File | undefined>(undefined);

  protected validateBankAccount(): boolean {
    return validateBankAccount(this.fields.bankAccount);
  }

  protected onFileChange(input: HTMLInputElement): void {
    const file = input.files?.[0];
    // Otherwise the browser would not report the same file a second time.
    input.value = '';
    if (file) void this.takePhoto(file);
  }

  protected async takePhoto(file: File): Promise<void> {
    this.reading.set(file);
    try {
      const fileSource = await compressPhoto(file);
      if (this.reading() === file) this.bankAccountForm.patchValue({ file: file.name, fileSource });
    } catch (error) {
      if (error instanceof MissingPart) throw error;
      if (this.reading() === file) await this.tell('identity-verification.unreadable');
    } finally {
      if (this.reading() === file) this.reading.set(undefined);
    }
  }

  protected clearImage(): void {
    this.bankAccountForm.patchValue({ file: '', fileSource: '' });
  }

  protected async submitWithdrawal(): Promise<void> {
    if (this.loading()) return;
    const { bankAccount, fileSource } = this.fields;
    if (!bankAccount.value) {
      await this.tell('withdrawal_request.error_bank_account_not_be_empty');
    } else if (!fileSource.value) {
      await this.tell('profile.document-verification.msg_invalid_document');
    } else if (this.validateBankAccount() && this.bankAccountForm.valid) {
      await this.send(base64Of(fileSource.value), bankAccount.value);
    }
  }

  private async send(base64: string, bankAccount: string): Promise<void> {
    this.loading.set(true);
    try {
      this.finish(
        await firstValueFrom(
          this.userService.uploadVerificationDocument(
            base64,
            'CC',
            mediaTypeOf(base64) || undefined,
            Date.now(),
            bankAccount,
          ),
        ),
      );
    } catch {
      // The player already knows that his session has ended.
      if (!this.authStateService.isAuthenticated()) return;
      await this.tell('withdrawal.bank_account_sent_for_verification_error');
    } finally {
      this.loading.set(false);
    }
  }

  private finish({ ovixResponseStatus, message }: OvixResponse): void {
    this.bankAccountForm.reset();
    if (ovixResponseStatus !== 'OK') {
      void this.openAlert(message);
      return;
    }
    void this.tell('withdrawal.bank_account_sent_for_verification');
    // The player may have closed the form while the photo was on its way.
    if (!this.destroyRef.destroyed) this.onAcceptedDocument.emit();
  }

  private tell(key: string): Promise<void> {
    return this.openAlert(this.text(key));
  }

  private async openAlert(message: string): Promise<void> {
    const header = this.text('withdrawal.dialog_header');
    await this.dialogService.openAlert({ header, message, buttons: ['OK'] });
  }
}
