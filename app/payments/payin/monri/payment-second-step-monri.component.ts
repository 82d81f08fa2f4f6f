import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { DomainService } from '../../../platform/base/domain.service';
import { GlobalConfig } from '../../../platform/base/global-config';
import type { MonriParameters, MonriResult } from '../../../platform/payments/monri-records';
import { FaceService } from '../../../platform/start-up/face.service';
import { runsInTime } from '../../../platform/start-up/outside-scripts';
import { ScriptLoaderService } from '../../../platform/start-up/script-loader.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { PaymentNoticesService } from '../../notices/payment-notices.service';
import { CardPaymentHelperService, ownFlag } from '../card/card-payment-helper.service';
import { ChargedAmountComponent } from '../card/charged-amount.component';
import { CardElement, cardStyle, findFactory, MonriComponents, readFonts } from './card-element';
import { MonriPaymentsService } from './monri-payments.service';

/** The player enters his card in fields of the provider, so that its data never reaches this client. */
@Component({
  selector: 'tq-payment-second-step-monri',
  templateUrl: './payment-second-step-monri.component.html',
  styleUrl: './payment-second-step-monri.component.css',
  imports: [ChargedAmountComponent, FormsModule, NotLoadedComponent, TranslatePipe],
})
export class PaymentSecondStepMonriComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly cardPaymentHelperService = inject(CardPaymentHelperService);
  private readonly monriPaymentsService = inject(MonriPaymentsService);
  private readonly paymentNoticesService = inject(PaymentNoticesService);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly domainService = inject(DomainService);
  private readonly faceService = inject(FaceService);
  private readonly translateService = inject(TranslateService);

  readonly clientSecret = input.required<string>();
  readonly transactionParams = input.required<MonriParameters>();
  readonly transactionAmount = input<string>();
  readonly currency = input('');
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the name that pages know
  readonly onCancelPayin = output();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- the name that pages know
  readonly onFinishPayment = output<MonriResult>();

  protected readonly isScriptMissing = signal(false);
  protected readonly cardError = signal('');
  private readonly cardNumberValid = signal(false);
  private readonly cvvValid = signal(false);
  private readonly expiryValid = signal(false);
  protected readonly isValid = computed(
    () => this.cardNumberValid() && this.cvvValid() && this.expiryValid(),
  );
  protected readonly isLoading = ownFlag(this.cardPaymentHelperService.getLoading(), () => 'monri');

  private monri: MonriComponents | undefined;
  private card: CardElement | undefined;

  constructor() {
    afterNextRender(() => void this.loadCardElement());
  }

  protected async loadCardElement(): Promise<void> {
    this.isScriptMissing.set(false);
    await runsInTime(this.scriptLoaderService.loadMonriScript());
    if (this.destroyRef.destroyed) return;
    this.isScriptMissing.set(!findFactory());
    await this.createCardElement();
  }

  protected async confirmPayment(): Promise<void> {
    const { card, monri } = this;
    if (!monri || !card || !this.isValid() || this.isLoading()) return;
    this.cardPaymentHelperService.publishLoading('monri', true);
    this.cardError.set('');
    try {
      const { error, result } = await this.monriPaymentsService.pay(
        this.transactionAmount() ?? '',
        this.clientSecret(),
        () => monri.confirmPayment(card, this.transactionParams()),
      );
      if (this.destroyRef.destroyed) return;
      if (error) this.cardError.set(error.message || this.text('global.error'));
      else if (result) this.onFinishPayment.emit(result);
    } catch {
      // The card may have been charged all the same.
      if (!this.destroyRef.destroyed) await this.paymentNoticesService.askForPatience();
    } finally {
      // By now the flag may belong to the next screen.
      if (!this.destroyRef.destroyed) {
        this.cardPaymentHelperService.publishLoading('monri', false);
      }
    }
  }

  private async createCardElement(): Promise<void> {
    const factory = findFactory();
    if (!factory) return;
    const language = this.translateService.getCurrentLang() ?? '';
    this.monri = factory(GlobalConfig.icParams['monriComponentsAuthToken'], {
      locale: language === 'sr_ME' ? 'sr' : language,
      fonts: readFonts(this.domainService.getFaceAddress()),
    });
    const isLight = await firstValueFrom(this.faceService.getBackgroundThemeFavSubject());
    const card = this.monri
      .components({ clientSecret: this.clientSecret() })
      .create('card', { style: cardStyle(isLight) });
    card.mount('card-element');
    card.onChange((event) => this.cardError.set(event?.error?.message ?? ''));
    const follow = (
      field: Parameters<CardElement['addChangeListener']>[0],
      isValid: typeof this.cvvValid,
    ) => card.addChangeListener(field, (event) => event && isValid.set(event.valid));
    follow('card_number', this.cardNumberValid);
    follow('cvv', this.cvvValid);
    follow('expiry_date', this.expiryValid);
    this.card = card;
  }

  private text(key: string): string {
    return this.translateService.instant(key) as string;
  }
}
