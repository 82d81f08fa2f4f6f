/*
 * Shows one transaction in an Ionic modal. The transaction, the provider names and the currency
 * come in as inputs; the moment, the head, the caption of the sum and the facts are computed from
 * them and follow when they change. Most of the wording comes from the helpers that the
 * transaction list uses too, so both name a kind by the same rules. The address for the QR code
 * takes a path of its own: it is requested as soon as the transaction is known, and opening the QR
 * dialog hands over whatever has arrived by then.
 */
import { Component, computed, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { map, of, switchMap } from 'rxjs';
import { textOf } from '../../../platform/base/configuration/settings';
import { toClockTime, toDottedDay } from '../../../platform/base/figures/local-time';
import { formatCurrency } from '../../../platform/base/figures/number-format';
import type { Transaction } from '../../../platform/payments/transaction-records';
import { UserTransactionsService } from '../../../platform/payments/user-transactions.service';
import { closeOnLogout } from '../../../shared/dialogs/close-on-logout';
import { DialogCloseComponent } from '../../../shared/dialogs/dialog-close/dialog-close.component';
import { nameDialog } from '../../../shared/dialogs/name-dialog';
import { UisQrCodeService } from '../../../shared/dialogs/qr-modal/uis-qr-code.service';
import { playerText } from '../../../shared/player-text';
import { describeKind, describeMove, gameName, hasOwnName, kindKey } from '../transaction-kind';
import { ExefeedTicketDetailsComponent } from './exefeed-ticket-details.component';
import { NsoftTicketDetailsComponent } from './nsoft-ticket-details.component';
import { isPaidIn, paymentText } from './paid-in';
import { TransactionFact, TransactionFactsComponent } from './transaction-facts.component';

/** A dialog with one transaction: what it was and how much, or the ticket of the provider it belongs to. */
@Component({
  selector: 'tq-transaction-details',
  templateUrl: './transaction-details.component.html',
  styleUrls: ['./transaction-sum.css', './transaction-details.component.css'],
  imports: [
    DialogCloseComponent,
    ExefeedTicketDetailsComponent,
    NsoftTicketDetailsComponent,
    TransactionFactsComponent,
    TranslatePipe,
  ],
})
export class TransactionDetailsComponent {
  private readonly translateService = inject(TranslateService);
  private readonly text = playerText();
  private readonly userTransactionsService = inject(UserTransactionsService);
  private readonly uisQrCodeService = inject(UisQrCodeService);

  readonly transaction = input.required<Transaction>();
  readonly providerMap = input<Record<string, string>>();
  readonly ccy = input<string>();

  protected readonly showUISQr = this.uisQrCodeService.isOn;
  protected readonly nsoftTicketDetailsUrl = textOf('luckySixTicketDetailsUrl');
  protected readonly exefeedNewVirtualGamesClientUUID = textOf('exefeedNewVirtualGamesClientUUID');

  /**
   * Day and time are those of the device's time zone. The year is cut to its last two digits: 2027
   * becomes 27.
   */
  protected readonly moment = computed(() => {
    const date = new Date(this.transaction().transactionDate);
    const year = String(date.getFullYear()).slice(-2);
    return { time: toClockTime(date), day: `${toDottedDay(date)}.${year}` };
  });
  /**
   * Kind and move, joined by a slash between no-break spaces. A WT has only its move, and a type
   * with a name of its own, such as BACK, has only its kind; the filter drops the empty half, so
   * no slash is left over.
   */
  protected readonly headKind = computed(() => {
    const transaction = this.transaction();
    const { transactionType: type } = transaction;
    if (type === 'ERR') return '';
    const kind = type !== 'WT' && this.text(`l_transaction.type.${kindKey(transaction)}`);
    const move = describeMove(transaction, this.translateService);
    return [kind, move?.text].filter(Boolean).join('\u00a0/\u00a0');
  });
  /**
   * A WT that has an application but no applicationName is named after the application. Without
   * this case describeKind would fall back to the provider, which says less about what was played.
   */
  protected readonly sumKind = computed(() => {
    const transaction = this.transaction();
    const { transactionType, application, applicationName } = transaction;
    return transactionType === 'WT' && application && !applicationName
      ? gameName(application, this.translateService)
      : describeKind(transaction, this.translateService, this.providerMap()).text;
  });
  protected readonly facts = computed(() => this.listFacts(this.transaction()));
  /** The address in the QR code of the ticket; missing while it is not known. */
  private readonly uisQrUrl = toSignal(
    toObservable(this.transaction).pipe(
      switchMap(({ eTicketId }) =>
        this.showUISQr && eTicketId
          ? this.userTransactionsService.getTicketDetailsByETicketId(eTicketId)
          : of(null),
      ),
      map((details) => details?.uisQrUrl),
    ),
  );

  /**
   * inject works only during construction, so the modal is fetched here and not inside the effect,
   * which runs later.
   */
  constructor() {
    closeOnLogout();
    const dialog = inject(IonModalToken);
    effect(() => nameDialog(dialog, this.text('transaction.title')));
  }

  /**
   * The address is undefined while the details are on their way, and for a transaction without
   * eTicketId.
   */
  protected openQrModal(): void {
    this.uisQrCodeService.open(this.uisQrUrl());
  }

  /**
   * Gives one row for a type with a name of its own, otherwise three: the type, then one row for
   * each direction of the money.
   */
  private listFacts(transaction: Transaction): TransactionFact[] {
    const { amount, transactionType } = transaction;
    if (hasOwnName(transaction)) {
      const value = this.text(`transaction.type.${kindKey(transaction)}`);
      return [{ label: this.text('transaction-type'), value }];
    }
    const isOfAccount = ['IN', 'OUT', 'BON'].includes(transactionType);
    const paidIn = isPaidIn(transaction, isOfAccount ? 'account' : 'game');
    // The amount stands in one of the two rows and zero in the other: with an amount of 50 and
    // paidIn true, the first shows 50 and the second 0.
    const sum = (isMoved: boolean) => formatCurrency(isMoved ? amount : 0);
    // When the direction is unknown the array stays empty, so the three labels remain without
    // values.
    const values =
      paidIn === undefined ? [] : [this.text(paymentText(paidIn)), sum(paidIn), sum(!paidIn)];
    // Labels and values are matched by their place, so both arrays must keep the same order.
    return ['transaction-type', paymentText(true), paymentText(false)].map((label, place) => ({
      label: this.text(label),
      value: values[place],
    }));
  }
}
