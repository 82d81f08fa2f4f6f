import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  debounceTime,
  EMPTY,
  map,
  merge,
  Observable,
  Subject,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import type { ParameterMessage } from '../feed/socket-messages';
import { WebsocketService } from '../feed/websocket.service';
import { formatCcy } from '../figures/format-ccy';
import { retryBriefly } from '../requests/retry-pause';
import { applyConfiguration } from './configuration';
import { DomainService } from './domain.service';
import { Configuration, GlobalConfig } from './global-config';
import { textOf } from './settings';

const refreshEveryMs = 5 * 60_000;

/** Keeps the platform's parameters and configuration current. */
@Service()
export class ParametersService {
  private readonly http = inject(HttpClient);
  private readonly domainService = inject(DomainService);

  private readonly started = new Subject<void>();
  private readonly wanted = new Subject<void>();
  private readonly updated = new Subject<void>();
  private readonly messages = new Subject<string>();

  readonly coParametersUpdated: Observable<void> = this.updated.asObservable();
  /** Messages about changed parameters, as JSON for `MessageUtilService.decodeMessage`. */
  readonly parametersUpdateSubject: Observable<string> = this.messages.asObservable();

  constructor() {
    const periodic = this.started.pipe(
      take(1),
      switchMap(() => timer(refreshEveryMs, refreshEveryMs)),
    );
    merge(this.wanted, periodic)
      .pipe(
        // Both kinds of parameters come with one answer. Requests at the same moment become one.
        debounceTime(0),
        switchMap(() => this.reload().pipe(catchError(() => this.keepFormer()))),
        takeUntilDestroyed(),
      )
      .subscribe();
    inject(WebsocketService)
      .messages('parameter')
      .pipe(takeUntilDestroyed())
      .subscribe((message) => this.apply(message));
  }

  initParametersUpdate(): void {
    this.started.next();
  }

  updateCoParameters(): void {
    this.wanted.next();
  }

  updateIcParams(): void {
    this.wanted.next();
  }

  /** Loads the whole configuration in the current language. */
  reload(): Observable<void> {
    return this.http
      .get<Configuration>(`${this.domainService.getAddress()}/configuration.json`)
      .pipe(
        retryBriefly(),
        tap((configuration) => {
          applyConfiguration(configuration);
          this.updated.next();
        }),
        map(() => undefined),
      );
  }

  /** Sets the currency as players read it. */
  setCcy(): void {
    const currency = textOf('B_VALUTA');
    if (currency) GlobalConfig.ccyForDisplay = formatCcy(currency);
  }

  private apply({ key, name, value }: ParameterMessage): void {
    if (name) Object.assign(GlobalConfig.parameterValueMap, { [name]: { value } });
    this.messages.next(JSON.stringify({ key, value }));
    this.updated.next();
  }

  private keepFormer(): Observable<never> {
    console.warn('Parameters not refreshed; the former ones stay until the next try');
    return EMPTY;
  }
}
