import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { compareVersion } from './compare-version';
import { UtilsService } from './utils.service';

function utilsService(): UtilsService {
  const instant = (key: string, values: Record<string, number> = {}) =>
    [key, ...Object.values(values)].join(' ');
  TestBed.configureTestingModule({
    providers: [{ provide: TranslateService, useValue: { instant } }],
  });
  return TestBed.inject(UtilsService);
}

describe('UtilsService', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    { ageMs: -5_000, text: 'global.now' },
    { ageMs: 59_999, text: 'global.now' },
    { ageMs: 60_000, text: 'global.mins_ago 1' },
    { ageMs: 3_599_999, text: 'global.mins_ago 59' },
    { ageMs: 3_600_000, text: 'global.hours_ago 1' },
    { ageMs: 86_399_999, text: 'global.hours_ago 23' },
    { ageMs: 86_400_000, text: '07.03.2026' },
  ])('calls an age of $ageMs ms "$text"', ({ ageMs, text }) => {
    vi.useFakeTimers({ now: new Date(2026, 2, 8, 12) });

    expect(utilsService().getDateStr(Date.now() - ageMs)).toBe(text);
  });

  it.each([
    { registration: 1, documents: 1, text: 'base' },
    { registration: null, documents: 1, text: 'verified' },
    { registration: null, documents: 0, text: 'full' },
    { registration: null, documents: null, text: 'full' },
    { registration: null, documents: 2, text: undefined },
    { registration: 4, documents: 1, text: undefined },
  ])('calls registration $registration with documents $documents "$text"', (state) => {
    const { registration, documents, text } = state;

    expect(utilsService().getRegistrationStatus(registration, documents)).toBe(text);
  });
});

it.each([
  { a: '20.26.4', b: '20.26.10', order: -1 },
  { a: '2.1', b: '2.0.9', order: 1 },
  { a: '1.2', b: '1.2.0', order: -1 },
  { a: '2.0', b: '2', order: 1 },
  { a: '1.x', b: '1.y', order: 0 },
  { a: '1.2.3', b: '1.2.3', order: 0 },
])('version $a against $b gives $order', ({ a, b, order }) => {
  expect(compareVersion(a, b)).toBe(order);
});
