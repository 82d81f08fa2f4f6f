import {
  HttpClient,
  HttpContext,
  HttpContextToken,
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
} from '@angular/common/http';
import { Service } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';

const isEarly = new HttpContextToken(() => false);

/**
 * Sends a request before the service that needs the answer can send it. The answer is kept for the
 * service's own request.
 */
export function requestEarly(http: HttpClient, url: string): void {
  const context = new HttpContext().set(isEarly, true);
  // The service gets a failure as well, and decides whether to ask again.
  http.get(url, { context }).subscribe({ error: () => undefined });
}

/**
 * Keeps each early answer for the first request that is equal in address, language and player. It must be
 * the last interceptor, since the others add language and player.
 */
@Service({ autoProvided: false })
export class EarlyRequestsInterceptor implements HttpInterceptor {
  private readonly answers = new Map<string, Observable<HttpEvent<unknown>>>();

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    if (request.method !== 'GET') return next.handle(request);
    const { urlWithParams, headers } = request;
    const key = [
      urlWithParams,
      headers.get('Accept-Language'),
      headers.get('Authorization'),
    ].join();
    const early = this.answers.get(key);
    if (early) {
      this.answers.delete(key);
      return early;
    }
    if (!request.context.get(isEarly)) return next.handle(request);
    const answer = new ReplaySubject<HttpEvent<unknown>>();
    next.handle(request).subscribe(answer);
    this.answers.set(key, answer);
    return answer;
  }
}
