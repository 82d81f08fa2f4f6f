import {
  HTTP_INTERCEPTORS,
  HttpParams,
  provideHttpClient,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider, Service } from '@angular/core';
import { provideTranslateService } from '@ngx-translate/core';
import { filter, NEVER, Observable, Subject } from 'rxjs';
import { vi } from 'vitest';
import { DomainService } from './base/configuration/domain.service';
import type { SocketMessage } from './base/feed/socket-messages';
import { WebsocketService } from './base/feed/websocket.service';
import { LocaleStateService } from './base/page/locale-state.service';
import { PlatformHttpInterceptor } from './base/requests/platform-http-interceptor';
import { FilterParams, FilterParamsToken } from './offer/filter-params';
import type { MessageKind, SocketRecords } from './socket-records';

const addresses = { OVIX_ADDRESS: '/ovix', OVIX2_MOBILE_ADDRESS: '/' };

/** Plays the operator's side of the websocket. */
@Service()
export class OperatorMessages implements Pick<
  WebsocketService,
  'messages' | 'whenOutdated' | 'whenConnected' | 'getReloadSubject' | 'follow' | 'whenUnfollowed'
> {
  private readonly sent = new Subject<SocketMessage>();
  private readonly connections = new Subject<void>();

  /** Opens a connection again, as after lost messages. */
  connect(): void {
    this.connections.next();
  }

  send(kind: MessageKind, fields: object = {}): void {
    this.sent.next({ kind, number: 1, ...fields });
  }

  /** All messages arrive here, whatever their topic. */
  follow(): Observable<never> {
    return NEVER;
  }

  whenUnfollowed(): Observable<unknown> {
    return NEVER;
  }

  messages<Kind extends MessageKind>(kind: Kind): Observable<SocketMessage & SocketRecords[Kind]> {
    return this.sent.pipe(filter((message) => message.kind === kind)) as Observable<
      SocketMessage & SocketRecords[Kind]
    >;
  }

  whenOutdated(kind: MessageKind): Observable<unknown> {
    return this.messages(kind);
  }

  whenConnected(): Observable<void> {
    return this.connections;
  }

  getReloadSubject(): Observable<string> {
    return NEVER;
  }
}

const filterParams: FilterParams = {
  generateFilterParams: (annex, filter) =>
    new HttpParams({ fromObject: filter === undefined ? { annex } : { annex, filter } }),
};

/** The platform layer for unit tests. `HttpTestingController` plays the operator. */
export function providePlatform(): (Provider | EnvironmentProviders)[] {
  return [
    provideHttpClient(withInterceptorsFromDi()),
    provideHttpClientTesting(),
    provideTranslateService(),
    { provide: HTTP_INTERCEPTORS, useClass: PlatformHttpInterceptor, multi: true },
    { provide: DomainService, useFactory: () => new DomainService(addresses, true) },
    { provide: WebsocketService, useExisting: OperatorMessages },
    { provide: FilterParamsToken, useValue: filterParams },
    { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
  ];
}

/** Lets an outside script on the page load or fail. */
export async function settleScript(address: string, result: 'load' | 'error'): Promise<void> {
  const script = await vi.waitUntil(() => document.querySelector(`script[src="${address}"]`));
  script.dispatchEvent(new Event(result));
}
