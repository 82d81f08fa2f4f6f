import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defaultIfEmpty, map, mergeMap, Observable, of, share, timeout } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { MoneyJournalService } from '../money/money-journal.service';
import { idempotencyKey, isSessionOver } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';
import type { CashoutReply } from './cash-out';
import type { OfferAnswer } from './placement';
import type { TicketAlert } from './ticket-messages.service';

/** A reply that still has to be shown to the player. */
export type CashoutNews = CashoutReply & Pick<TicketAlert, 'seen' | 'until'>;

const answerTimeMs = 10_000;
/**
 * Covers both sending the request and asking for its result, because the player can do
 * nothing else in this time.
 */
const patienceMs = 30_000;

/** For results that need no message. */
const silent: CashoutReply = { ovixResponseStatus: 'ERROR', message: '' };

/**
 * Answers the operator's offers to cash out a ticket. Each call emits one reply. When the operator gives
 * none, the reply comes from this service.
 */
@Service()
export class PrepayoutService {
  private readonly http = inject(HttpClient);
  private readonly translateService = inject(TranslateService);
  private readonly moneyJournalService = inject(MoneyJournalService);
  private readonly address = `${inject(DomainService).getAddress()}/ticket/cash-outs`;

  private readonly cashOuts: MovementKind<CashoutReply, null> = {
    name: 'cash-out',
    ask: ({ id }, lost) =>
      this.post('result', null, id).pipe(
        map((reply) =>
          isSessionOver(lost) && reply.ovixResponseStatus !== 'OK'
            ? this.failure('ticket.cash_out_logged_out')
            : reply,
        ),
      ),
  };

  /** Replies that no screen waits for any more, after a reload or because they have taken too long. */
  readonly untold: Observable<CashoutNews> = this.moneyJournalService.untold(this.cashOuts).pipe(
    mergeMap((outcome) => this.toNews(outcome)),
    share(),
  );

  /**
   * The operator buys each ticket only once. So a second request may be sent while the
   * first one is still running.
   */
  acceptPrepayment(prepaymentUuid: string): Observable<CashoutNews> {
    const send = (id: string) =>
      this.post(encodeURIComponent(prepaymentUuid), { accept: true } satisfies OfferAnswer, id);
    const stillAsking = () =>
      of({ ...this.failure('ticket.cash_out_still_asking'), until: this.untold });
    return this.toNews(this.moneyJournalService.startBeside(this.cashOuts, null, send)).pipe(
      timeout({ first: patienceMs, with: stillAsking }),
      // Nothing was emitted, because another player has logged in.
      defaultIfEmpty(silent),
    );
  }

  /** The offer ends by itself. So a lost "no" need not be sent again, and needs no message. */
  rejectPrepayment(prepaymentUuid: string): Observable<CashoutReply> {
    return this.post(encodeURIComponent(prepaymentUuid), {
      accept: false,
    } satisfies OfferAnswer).pipe(
      timeout(answerTimeMs),
      catchError(() => of(silent)),
    );
  }

  private toNews(outcome: Observable<Outcome<CashoutReply, null>>): Observable<CashoutNews> {
    return outcome.pipe(
      map(({ result, seen }) => ({ ...result, seen })),
      // The operator refuses to say what has become of the cash-out.
      catchError(() => of(this.failure('ticket.cash_out_unknown'))),
    );
  }

  private post(path: string, body: object | null, id?: string): Observable<CashoutReply> {
    const headers = id ? idempotencyKey(id) : undefined;
    return this.http.post<CashoutReply>(`${this.address}/${path}`, body, { headers });
  }

  private failure(text: string): CashoutReply {
    return {
      ovixResponseStatus: 'ERROR',
      message: this.translateService.instant(text) as string,
    };
  }
}
