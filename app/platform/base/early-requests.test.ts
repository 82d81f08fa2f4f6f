import { HTTP_INTERCEPTORS, HttpClient } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../testing';
import { EarlyRequestsInterceptor, requestEarly } from './early-requests';
import { LocaleStateService } from './locale-state.service';

const url = '/ovix/sports.json';

it.each([
  { name: 'the same request', language: 'sr', taken: 'early' },
  { name: 'one in another language', language: 'en', taken: 'new' },
])('$name takes the $taken answer', ({ language, taken }) => {
  const { http, operator } = setUp();
  const answers: unknown[] = [];
  requestEarly(http, url);
  spoken = language;
  http.get(url).subscribe((answer) => answers.push(answer));

  for (const [place, request] of operator.match(url).entries()) {
    request.flush(place === 0 ? 'early' : 'new');
  }

  expect(answers).toEqual([taken]);
});

it('an early answer serves one request, and a failed one is asked for again', () => {
  const { http, operator } = setUp();
  const error = vi.fn();
  requestEarly(http, url);
  operator.expectOne(url).error(new ProgressEvent('error'));

  http.get(url).subscribe({ error });
  expect(error).toHaveBeenCalledOnce();

  http.get(url).subscribe();
  operator.expectOne(url);
});

let spoken: string;

function setUp() {
  spoken = 'sr';
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: LocaleStateService, useValue: { getLocale: () => spoken } },
      { provide: HTTP_INTERCEPTORS, useClass: EarlyRequestsInterceptor, multi: true },
    ],
  });
  return { http: TestBed.inject(HttpClient), operator: TestBed.inject(HttpTestingController) };
}
