import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { defer, firstValueFrom, Observable } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { hasLetters } from '../base/figures/typed-digits';
import { loadScript, scriptAddress } from '../base/outside/outside-scripts';
import { answeredInTime } from '../base/requests/answered-in-time';
import { operatorNow } from '../base/requests/operator-time';
import { findCardBrand, isCardNumber } from './card-number';
import type { PaytenAuthentication, PaytenAuthenticationReply } from './payten-records';

/** What the provider's script can do for one session. */
interface Encryption {
  encrypt(text: string): Promise<string>;
}

/** Sixteen digits in groups of four. */
const longestNumber = 19;

/** Reads and encrypts card data. Nothing of it is kept, and only the first six digits are sent readable. */
@Service()
export class PaytenHelperService {
  private readonly http = inject(HttpClient);
  private readonly address = `${inject(DomainService).getAddress()}/payments/payten`;
  private sessionToken = '';
  private encryption: Promise<Encryption> | undefined;

  /** Rejects when the script does not load in time. The next encryption tries again. */
  async loadEncryptionScript(sessionToken: string): Promise<void> {
    this.sessionToken = sessionToken;
    this.encryption = undefined;
    await this.getEncryption();
  }

  clearCardNumberFormat(text: string): string {
    return text.replace(/\D/g, '');
  }

  /**
   * `lastFormatted` is what the field held before: deleting a blank also deletes the digit before it. A text with
   * letters stays as it is, and its field refuses it.
   */
  getFormattedCreditCardNumber(lastFormatted: string | undefined, text: string): string {
    if (hasLetters(text)) return text;
    let digits = this.clearCardNumberFormat(text);
    const isBlankDeleted =
      lastFormatted?.length === text.length + 1 &&
      lastFormatted.replaceAll(' ', '') === text.replaceAll(' ', '');
    if (isBlankDeleted) {
      const place = [...lastFormatted].findIndex((sign, index) => sign !== text[index]);
      const digitsBefore = this.clearCardNumberFormat(text.slice(0, place)).length;
      digits = digits.slice(0, digitsBefore - 1) + digits.slice(digitsBefore);
    }
    return digits.replace(/(\d{4})(?=\d)/g, '$1 ').slice(0, longestNumber);
  }

  /** The longest text that the field may hold for this number. */
  getMaxLengthOfPan(): number {
    return longestNumber;
  }

  /** Empty for unknown brands. */
  detectBrand(digitsOrSavedCard: string): string {
    return findCardBrand(digitsOrSavedCard);
  }

  /** Whether the player must confirm on the bank's card page. */
  shouldDo3D(sessionToken: string, digits: string): Observable<PaytenAuthenticationReply> {
    const body: PaytenAuthentication = { sessionToken, firstDigits: digits.slice(0, 6) };
    return answeredInTime(
      this.http.post<PaytenAuthenticationReply>(`${this.address}/authentication`, body),
    );
  }

  /** Makes each encrypted text different, also for the same card. */
  generateNonce(): string {
    return crypto.getRandomValues(new Uint32Array(2)).join('');
  }

  getFullYear(year: string): string {
    return `20${year}`;
  }

  /** Rejects with the name of the fault when the card data cannot be right. */
  async encryptData(
    digits: string,
    holder: string,
    month: string,
    fullYear: string,
    cvv: string,
    nonce: string,
  ): Promise<string> {
    if (!isCardNumber(digits)) throw new Error('PAN_INVALID');
    if (!/^\p{L}[\p{L} .'’-]*$/u.test(holder.trim())) throw new Error('CARD_HOLDER_NAME_INVALID');
    if (!isStillValid(Number(month), Number(fullYear))) throw new Error('EXPIRY_INVALID');
    if (!isCvv(cvv)) throw new Error('CVV_INVALID');
    return this.encrypt({ digits, holder, month, year: fullYear, cvv, nonce });
  }

  /** The operator may accept saved cards without a CVV. */
  async encryptCvv(cvv = ''): Promise<string> {
    if (cvv && !isCvv(cvv)) throw new Error('CVV_INVALID');
    return this.encrypt({ cvv, nonce: this.generateNonce() });
  }

  private async encrypt(data: Record<string, string>): Promise<string> {
    const { encrypt } = await this.getEncryption();
    return encrypt(JSON.stringify(data));
  }

  private getEncryption(): Promise<Encryption> {
    this.encryption ??= this.startEncryption().catch((error: unknown) => {
      this.encryption = undefined;
      throw error;
    });
    return this.encryption;
  }

  private startEncryption(): Promise<Encryption> {
    const load = async () => {
      const isLoaded = await loadScript(scriptAddress('payten'));
      if (!isLoaded) throw new Error('Not loaded');
      const { Payten } = globalThis as unknown as {
        Payten: { start(sessionToken: string): Promise<Encryption> };
      };
      return Payten.start(this.sessionToken);
    };
    return firstValueFrom(answeredInTime(defer(load)));
  }
}

const isCvv = (text: string): boolean => /^\d{3,4}$/.test(text);

/** A card is valid through its last month. */
const isStillValid = (month: number, year: number): boolean =>
  month >= 1 && month <= 12 && new Date(year, month, 1).getTime() > operatorNow();
