import { HttpClient } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../../platform.fixture';
import { AuthStateService } from '../session/auth-state.service';
import { unanswered } from './retry-pause';

it.each([
  { url: '/ovix/offer.json', identity: 'Bearer ana' },
  { url: 'https://content.example/ovix/page', identity: null },
  { url: '/ovixen/page', identity: null },
  { url: '/assets/logo.svg', identity: null },
])('a request to $url carries the identity "$identity"', ({ url, identity }) => {
  const authStateService = { getToken: () => 'ana' };
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: AuthStateService, useValue: authStateService }],
  });

  TestBed.inject(HttpClient).get(url).subscribe();

  const { request } = TestBed.inject(HttpTestingController).expectOne(url);
  expect(request.headers.get('Authorization')).toBe(identity);
});

it.each([
  { name: 'a refused one', method: 'GET', status: 403, isSentAgain: false },
  { name: 'one that finds the operator in trouble', method: 'GET', status: 503, isSentAgain: true },
  { name: 'one that has waited in vain', method: 'GET', waitMs: 20_000, isSentAgain: true },
  { name: 'one that is no longer needed', method: 'GET', waitMs: 500, isSentAgain: false },
  { name: 'a bet', method: 'POST', status: 503, isSentAgain: false },
])('of requests without an answer, $name can be sent again: $isSentAgain', (request) => {
  const { method, status, waitMs = 0, isSentAgain } = request;
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const operator = TestBed.inject(HttpTestingController);
  const url = `/ovix/${status ?? waitMs}`;
  const waiting = TestBed.inject(HttpClient)
    .request(method, url)
    .subscribe({ error: () => undefined });
  vi.advanceTimersByTime(waitMs);
  if (status) operator.expectOne(url).flush('', { status, statusText: 'No' });
  else waiting.unsubscribe();
  operator.match(url);

  unanswered.subscribe((lost) => lost.subscribe()).unsubscribe();

  expect(operator.match(url)).toHaveLength(isSentAgain ? 1 : 0);
});
