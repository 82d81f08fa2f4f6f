/*
 * Puts together the payment order that a player takes to his bank, as text and as a QR code. The
 * operator's data are read from the settings once, when the component is created. The chosen bank,
 * the player's code and the translated purpose are signals, so a change of any of them gives a new
 * `qrValue`. Nothing is paid or sent from here.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { listOf, textOf } from '../../../platform/base/configuration/settings';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { PickerService } from '../../../shared/pickers/picker.service';
import { QrCodeComponent } from '../../../shared/qr-code/qr-code.component';
import { ChoiceFieldComponent } from '../../choice-field/choice-field.component';
import { paymentCode, toQrText } from './payment-order';

/** One account of the operator. */
interface MerchantBankAccount {
  bankName: string;
  bankAccount: string;
  /** Selects how the bank's payment order looks. */
  bankAccountImageId: string;
}

/** Shows how to pay in at a bank. The player gives the order to his bank, with an amount of his choice. */
@Component({
  selector: 'tq-payin-bank-account',
  templateUrl: './payin-bank-account.component.html',
  styleUrl: './payin-bank-account.component.css',
  imports: [ChoiceFieldComponent, QrCodeComponent, TranslatePipe],
})
export class PayinBankAccountComponent {
  private readonly translateService = inject(TranslateService);
  private readonly pickerService = inject(PickerService);
  protected readonly viewTypeService = inject(ViewTypeService);
  private readonly userInfo = toSignal(inject(UserInfoService).getUserInfoSubs());

  /**
   * Must stand above `selectedBank`, which takes its first value from this list.
   */
  private readonly bankAccounts = getBankAccounts();
  private readonly merchantName = textOf('merchant_name');
  /**
   * Lines are split at semicolons and empty ones dropped: 'Main Street 1;;11000 Town' gives two
   * lines.
   */
  private readonly merchantAddress = textOf('merchant_address').split(';').filter(Boolean);
  protected readonly merchantInfo = `${this.merchantName} ${this.merchantAddress.join(', ')}`;
  protected readonly ccy = GlobalConfig.ccyForDisplay ?? '';
  protected readonly paymentCode = paymentCode;

  protected readonly selectedBank = signal(this.bankAccounts.at(0));
  protected readonly userCode = computed(() => this.userInfo()?.code ?? '');
  /**
   * `stream` emits again when the language changes, so the purpose in the code follows it.
   */
  protected readonly paymentPurpose = toSignal<string>(
    this.translateService.stream('payment.payin_on_the_users_account'),
  );
  /** Empty while a part of the order is missing. */
  protected readonly qrValue = computed(() => {
    const order = {
      account: this.selectedBank()?.bankAccount ?? '',
      ccy: this.ccy,
      recipient: this.merchantName,
      address: this.merchantAddress,
      reference: this.userCode(),
      purpose: this.paymentPurpose() ?? '',
    };
    // Strings and the list of address lines both have a `length`, so one test covers all parts.
    // Without a bank or before the player is known, `account` or `reference` is empty and no code
    // results.
    return Object.values(order).every((part) => part.length > 0) ? toQrText(order) : '';
  });

  protected async openSelectBankModal(): Promise<void> {
    const chosen = await this.pickerService.choose(
      this.translateService.instant('pio-profile-bank') as string,
      this.bankAccounts.map((account) => ({ value: account, label: account.bankName })),
      this.selectedBank(),
    );
    // Without a choice the former bank stays.
    if (chosen) this.selectedBank.set(chosen);
  }
}

function getBankAccounts(): MerchantBankAccount[] {
  // An entry reads 'name;account;image'. 'Bank A;123' gives an empty image id, and parts after the
  // third are ignored. The name needs no default, since `split` with a separator yields at least
  // one part.
  return listOf('merchant_bank_accounts').map((entry) => {
    const [bankName, bankAccount = '', bankAccountImageId = ''] = entry.split(';');
    return { bankName, bankAccount, bankAccountImageId };
  });
}
