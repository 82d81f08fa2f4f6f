import { HttpClient, HttpEventType } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { AuthStateService } from './auth-state.service';
import { providePlatform } from '../testing';

it.each([
  { url: '/ovix/offer.json', identity: 'Bearer ana' },
  { url: '/restapi/tickets', identity: 'Bearer ana' },
  { url: 'https://content.example/ovix/page', identity: null },
  { url: '/ovixen/page', identity: null },
  { url: '/assets/logo.svg', identity: null },
])('a request to $url carries the identity "$identity"', ({ url, identity }) => {
  const authStateService = { certainToken: () => of('ana') };
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: AuthStateService, useValue: authStateService }],
  });

  TestBed.inject(HttpClient).get(url).subscribe();

  const { request } = TestBed.inject(HttpTestingController).expectOne(url);
  expect(request.headers.get('Authorization')).toBe(identity);
});

it.each([
  { method: 'GET', isLost: true },
  { method: 'POST', isLost: false },
])('a $method request whose answer stops arriving counts as lost: $isLost', (given) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  TestBed.configureTestingModule({ providers: providePlatform() });
  const fail = vi.fn();
  TestBed.inject(HttpClient).request(given.method, '/ovix/offer.json').subscribe({ error: fail });
  const request = TestBed.inject(HttpTestingController).expectOne('/ovix/offer.json');

  vi.advanceTimersByTime(9000);
  request.event({ type: HttpEventType.DownloadProgress, loaded: 1 });
  vi.advanceTimersByTime(9000);
  expect(request.cancelled, 'a slow answer').toBe(false);
  vi.advanceTimersByTime(1000);

  expect(request.cancelled).toBe(given.isLost);
  expect(fail).toHaveBeenCalledTimes(given.isLost ? 1 : 0);
});
