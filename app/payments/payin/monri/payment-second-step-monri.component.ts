import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { textOf } from '../../../platform/base/configuration/settings';
import { runsInTime } from '../../../platform/base/outside/outside-scripts';
import { ScriptLoaderService } from '../../../platform/base/outside/script-loader.service';
import type { MonriAnswer, MonriParameters } from '../../../platform/payments/monri-records';
import { FaceService } from '../../../platform/start-up/face.service';
import { NotLoadedComponent } from '../../../shared/not-loaded/not-loaded.component';
import { CardPaymentHelperService, ownFlag } from '../card/card-payment-helper.service';
import { ChargedAmountComponent } from '../card/charged-amount.component';
import { CardElement, cardStyle, findFactory, MonriComponents } from './card-element';

/** The player enters his card in fields of the provider, so that its data never reaches this client. */
@Component({
  selector: 'tq-payment-second-step-monri',
  templateUrl: './payment-second-step-monri.component.html',
  styleUrl: './payment-second-step-monri.component.css',
  imports: [ChargedAmountComponent, FormsModule, NotLoadedComponent, TranslatePipe],
})
export class PaymentSecondStepMonriComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly scriptLoaderService = inject(ScriptLoaderService);
  private readonly faceService = inject(FaceService);
  private readonly translateService = inject(TranslateService);

  readonly clientSecret = input.required<string>();
  readonly transactionParams = input.required<MonriParameters>();
  readonly transactionAmount = input<string>();
  readonly currency = input('');
  readonly onCancelPayin = output();
  /** The player has entered his card. The call charges it. */
  readonly onFinishPayment = output<() => Promise<MonriAnswer>>();
  /** Why the card cannot pay, already translated. */
  readonly cardError = model('');

  protected readonly isScriptMissing = signal(false);
  private readonly cardNumberValid = signal(false);
  private readonly cvvValid = signal(false);
  private readonly expiryValid = signal(false);
  protected readonly isValid = computed(
    () => this.cardNumberValid() && this.cvvValid() && this.expiryValid(),
  );
  protected readonly isLoading = ownFlag(
    inject(CardPaymentHelperService).getLoading(),
    () => 'monri',
  );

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

  protected confirmPayment(): void {
    const { card, monri } = this;
    if (!monri || !card || !this.isValid() || this.isLoading()) return;
    this.cardError.set('');
    this.onFinishPayment.emit(() => monri.confirmPayment(card, this.transactionParams()));
  }

  private async createCardElement(): Promise<void> {
    const factory = findFactory();
    if (!factory) return;
    const language = this.translateService.getCurrentLang() ?? '';
    this.monri = factory(textOf('monriComponentsAuthToken'), {
      locale: language === 'sr_ME' ? 'sr' : language,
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
}
