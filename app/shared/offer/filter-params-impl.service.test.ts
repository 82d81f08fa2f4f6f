import { TestBed } from '@angular/core/testing';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from './filter-params-impl.service';

const { timeZone } = Intl.DateTimeFormat().resolvedOptions();

describe('FilterParamsImplService', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.setSystemTime(new Date(2026, 2, 5, 23, 59));
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    { filter: TimeFilter.ONE_HOUR, expected: 'annex=A1&hours=1' },
    { filter: TimeFilter.THREE_HOURS, expected: 'annex=A1&hours=3' },
    { filter: TimeFilter.TWELVE_HOURS, expected: 'annex=A1&hours=12' },
    {
      filter: TimeFilter.TWENTY_FOUR_HOURS,
      expected: `annex=A1&date=05.03.2026&timeZone=${timeZone}`,
    },
    { filter: TimeFilter.THREE_DAYS, expected: 'annex=A1&hours=72' },
    { filter: TimeFilter.ALL, expected: 'annex=A1' },
    { filter: undefined, expected: 'annex=A1' },
  ])('asks for "$expected"', ({ filter, expected }) => {
    const params = TestBed.inject(FilterParamsImplService).generateFilterParams('A1', filter);
    expect(params.toString()).toBe(expected);
  });

  it('asks for the matches of the new day from midnight on', () => {
    const service = TestBed.inject(FilterParamsImplService);
    service.changeFilter(TimeFilter.TWENTY_FOUR_HOURS);
    const asked: string[] = [];
    service
      .getTimeFilterObs()
      .subscribe((filter) => asked.push(service.generateFilterParams('', filter).get('date')!));

    vi.advanceTimersByTime(3 * 60_000);
    expect(asked).toEqual(['05.03.2026', '06.03.2026']);
  });
});
