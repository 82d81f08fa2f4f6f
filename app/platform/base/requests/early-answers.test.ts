import { HTTP_INTERCEPTORS, HttpClient } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { providePlatform } from '../../platform.fixture';
import { LocaleStateService } from '../page/locale-state.service';
import { EarlyAnswersInterceptor } from './early-answers';

const url = '/ovix/sports.json';

afterEach(() => {
  globalThis.earlyAnswers = undefined;
});

it.each([
  {
    name: 'in the same language',
    answer: async () => Response.json('early'),
    language: 'sr',
    taken: 'early',
  },
  {
    name: 'in another language',
    answer: async () => Response.json('early'),
    language: 'en',
    taken: 'new',
  },
  {
    name: 'refused before',
    answer: async () => new Response('', { status: 503 }),
    language: 'sr',
    taken: 'new',
  },
  { name: 'lost before', answer: () => Promise.reject(new Error()), language: 'sr', taken: 'new' },
])('a request $name takes the $taken answer', async ({ answer, language, taken }) => {
  globalThis.earlyAnswers = new Map([[`sr ${url}`, answer()]]);
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: LocaleStateService, useValue: { getLocale: () => language } },
      { provide: HTTP_INTERCEPTORS, useClass: EarlyAnswersInterceptor, multi: true },
    ],
  });
  const http = TestBed.inject(HttpClient);
  const operator = TestBed.inject(HttpTestingController);

  const taking = firstValueFrom(http.get(url));
  if (taken === 'new') (await vi.waitFor(() => operator.expectOne(url))).flush('new');
  expect(await taking).toBe(taken);

  // An early answer serves one request.
  http.get(url).subscribe();
  operator.expectOne(url);
});
