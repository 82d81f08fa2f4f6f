import {
  HttpErrorResponse,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
} from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Observable, switchMap, tap, throwError, timeout } from 'rxjs';
import { AuthStateService } from './auth-state.service';
import { DomainService } from './domain.service';
import { LocaleStateService } from './locale-state.service';
import { UnfinishedWorkService } from './unfinished-work.service';

/**
 * A connection can die without notice, and the browser then keeps using it for minutes. So a request
 * counts as lost when nothing of its answer arrives for this time.
 */
const longestSilenceMs = 10_000;

/**
 * Adds the language and the player's token to requests, but only to those for the
 * platform's own addresses.
 */
@Service({ autoProvided: false })
export class PlatformHttpInterceptor implements HttpInterceptor {
  private readonly domainService = inject(DomainService);
  private readonly authStateService = inject(AuthStateService);
  private readonly localeStateService = inject(LocaleStateService);
  private readonly unfinishedWorkService = inject(UnfinishedWorkService);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (!this.domainService.isPlatformAddress(request.url)) return next.handle(request);
    const answer = this.authStateService.certainToken().pipe(
      switchMap((token) =>
        this.send(this.withIdentity(request, token), next).pipe(
          tap({
            error: (error: HttpErrorResponse) => {
              if (error.status === 401) this.authStateService.expire(token);
            },
          }),
        ),
      ),
    );
    return request.method === 'GET' ? answer : this.unfinishedWorkService.follow(answer);
  }

  /** Only requests that change nothing are given up, because they may be sent twice. */
  private send(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (request.method !== 'GET') return next.handle(request);
    const lost = () => new HttpErrorResponse({ url: request.url, statusText: 'No answer' });
    // With progress events, a long answer on a slow line does not count as silence.
    return next
      .handle(request.clone({ reportDownloadProgress: true }))
      .pipe(timeout({ each: longestSilenceMs, with: () => throwError(lost) }));
  }

  private withIdentity(request: HttpRequest<unknown>, token: string): HttpRequest<unknown> {
    const language = { 'Accept-Language': this.localeStateService.getLocale() };
    return request.clone({
      setHeaders: token ? { ...language, Authorization: `Bearer ${token}` } : language,
    });
  }
}
