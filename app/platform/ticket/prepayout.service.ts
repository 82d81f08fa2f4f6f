import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { catchError, defaultIfEmpty, map, mergeMap, Observable, of, share, timeout } from 'rxjs';
import { DomainService } from '../base/domain.service';
import { MoneyJournalService } from '../money/money-journal.service';
import { idempotencyKey, isSessionOver } from '../money/movement';
import type { MovementKind, Outcome } from '../money/movement';
import type { CashoutReply } from './cash-out';
import type { TicketAlert } from './ticket-helper.service';

/** A reply on its way to the player. */
export type CashoutNews = CashoutReply & Pick<TicketAlert, 'seen' | 'until'>;

const answerTimeMs = 10_000;
/** Sending and asking together: the player can do nothing else meanwhile. */
const patienceMs = 30_000;

/** For what needs no words. */
const silent: CashoutReply = { ovixResponseStatus: 'ERROR', message: '' };

/** Answers offers to cash a ticket out. Each call ends with one reply, ours when the operator gives none. */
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

  /** Replies that no screen waits for any more: after a reload, or when they took too long. */
  readonly untold: Observable<CashoutNews> = this.moneyJournalService.untold(this.cashOuts).pipe(
    mergeMap((outcome) => this.toNews(outcome)),
    share(),
  );

  /** The operator buys a ticket once, so a second request need not wait for the first. */
  acceptPrepayment(prepaymentUuid: string): Observable<CashoutNews> {
    const send = (id: string) =>
      this.post(encodeURIComponent(prepaymentUuid), { accept: true }, id);
    const stillAsking = () =>
      of({ ...this.failure('ticket.cash_out_still_asking'), until: this.untold });
    return this.toNews(this.moneyJournalService.startBeside(this.cashOuts, null, send)).pipe(
      timeout({ first: patienceMs, with: stillAsking }),
      // Another player has logged in.
      defaultIfEmpty(silent),
    );
  }

  /** An offer ends by itself, so a lost "no" needs neither a second try nor words. */
  rejectPrepayment(prepaymentUuid: string): Observable<CashoutReply> {
    return this.post(encodeURIComponent(prepaymentUuid), { accept: false }).pipe(
      timeout(answerTimeMs),
      catchError(() => of(silent)),
    );
  }

  private toNews(outcome: Observable<Outcome<CashoutReply, null>>): Observable<CashoutNews> {
    return outcome.pipe(
      map(({ result, seen }) => ({ ...result, seen })),
      // The operator will not say what has become of it.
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
