import { Service, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map, Observable } from 'rxjs';
import { StateValue } from '../../../platform/base/state/state-value';

/** Who has published a flag: a card system, or "any" for a flag that holds for all of them. */
export type CardPaymentOrigin = 'payten' | 'monri' | 'any';

export interface CardPaymentFlag {
  origin: CardPaymentOrigin;
  value: boolean;
}

/**
 * Lets the screen of a card system tell its steps that a request is running, or that they must wait. The
 * flags outlive the page, so each screen takes its own back when it begins and when it ends.
 */
@Service()
export class CardPaymentHelperService {
  private readonly loading = new StateValue<CardPaymentFlag>({ origin: 'any', value: false });
  private readonly disableButton = new StateValue<CardPaymentFlag>({ origin: 'any', value: false });

  publishLoading(origin: CardPaymentOrigin, value: boolean): void {
    this.loading.publish({ origin, value });
  }

  getLoading(): Observable<CardPaymentFlag> {
    return this.loading.changes;
  }

  publishDisableButton(origin: CardPaymentOrigin, value: boolean): void {
    this.disableButton.publish({ origin, value });
  }

  getDisableButton(): Observable<CardPaymentFlag> {
    return this.disableButton.changes;
  }
}

/** The flag as a step of this card system sees it. Call it where `inject` works. */
export function ownFlag(
  flags: Observable<CardPaymentFlag>,
  ownOrigin: () => CardPaymentOrigin,
): Signal<boolean> {
  return toSignal(
    flags.pipe(
      filter(({ origin }) => origin === 'any' || origin === ownOrigin()),
      map(({ value }) => value),
    ),
    { initialValue: false },
  );
}
