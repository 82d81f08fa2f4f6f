import {
  HttpEvent,
  HttpHandler,
  HttpInterceptor,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { Service } from '@angular/core';
import { catchError, defer, Observable } from 'rxjs';
import { takeEarlyAnswer } from './early-answer';

/**
 * Answers the first request for texts and names with what the page has requested while the scripts were
 * loading. Each answer is used once; a lost one is asked for again. It must be the last interceptor, since
 * the others add the language.
 */
@Service({ autoProvided: false })
export class EarlyAnswersInterceptor implements HttpInterceptor {
  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const key = `${request.headers.get('Accept-Language')} ${request.urlWithParams}`;
    const answer = request.method === 'GET' && takeEarlyAnswer(key);
    if (!answer) return next.handle(request);
    return defer(() => read(answer)).pipe(catchError(() => next.handle(request)));
  }
}

async function read(answer: Promise<Response>): Promise<HttpResponse<unknown>> {
  const response = await answer;
  if (!response.ok) throw new Error(`${response.url}: ${response.status}`);
  return new HttpResponse<unknown>({ body: await response.json(), url: response.url });
}
