import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { DomainService } from '../configuration/domain.service';
import { LocaleStateService } from '../page/locale-state.service';
import { AuthStateService } from '../session/auth-state.service';
import { UnfinishedWorkService } from '../session/unfinished-work.service';
import { compareClocks } from './operator-time';
import { isRefusal, unanswered } from './retry-pause';

/** Whoever gives a request up earlier no longer needs its answer. That does not tell that none would have come. */
const longWaitMs = 10_000;

/**
 * Adds the language and the player's token to requests, but only to those for the
 * platform's own addresses. Their answers tell the operator's time.
 */
@Service({ autoProvided: false })
export class PlatformHttpInterceptor implements HttpInterceptor {
  private readonly domainService = inject(DomainService);
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly unfinishedWorkService = inject(UnfinishedWorkService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!this.domainService.isPlatformAddress(request.url)) return next.handle(request);
    const token = this.authStateService.getToken();
    const requestedAt = Date.now();
    const isRead = request.method === 'GET';
    const sent = next.handle(this.withIdentity(request, token));
    let isAnswered = false;
    let hasFailed = false;
    const answer = sent.pipe(
      tap({
        next: (event) => {
          if (!(event instanceof HttpResponse)) return;
          isAnswered = true;
          // An answer that the browser has kept would tell an old time.
          const isNew = event.headers.get('Cache-Control')?.includes('no-store');
          if (isNew) compareClocks(event.headers.get('Date'), requestedAt);
        },
        error: (error: HttpErrorResponse) => {
          hasFailed = !isRefusal(error);
          if (error.status === 401) this.authStateService.expire(token);
        },
        finalize: () => {
          const isGivenUp = !isAnswered && Date.now() - requestedAt > longWaitMs;
          if (isRead && (hasFailed || isGivenUp)) unanswered.next(sent);
        },
      }),
    );
    return isRead ? answer : this.unfinishedWorkService.follow(answer);
  }

  private withIdentity(request: HttpRequest<unknown>, token: string): HttpRequest<unknown> {
    const language = { 'Accept-Language': this.localeStateService.getLocale() };
    return request.clone({
      setHeaders: token ? { ...language, Authorization: `Bearer ${token}` } : language,
    });
  }
}
