import { TestBed } from '@angular/core/testing';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { category, playOffer } from '../../shared/offer/offer-state.fixture';
import { EmptiedListNoticeService } from './emptied-list-notice.service';
import { LeagueList } from './league-list';
import type { OfferAddress } from './offer-place';

/** Opens the page of league 2. Its list contains the leagues 1 to 3. */
function openPage(type?: OfferAddress['type'], leagueId = '2', isInFront = true) {
  const tell = vi.fn();
  const { categories } = playOffer('MOBILE', [
    { provide: EmptiedListNoticeService, useValue: { tell } },
  ]);
  const address: OfferAddress = {
    page: 'list',
    words: { sport: 'S', groupId: '1', leagueId },
    place: { sport: 'S', groups: [], leagues: [Number(leagueId)] },
    type,
  };
  const leagues = TestBed.runInInjectionContext(
    () =>
      new LeagueList(
        () => address,
        () => isInFront,
      ),
  );
  const answer = (...ids: string[]) =>
    categories.answer({ categories: ids.map((id) => category('LEAGUE', id)) });
  const tap = (id: string) => leagues.toggle(leagues.getLeagues().find((node) => node.id === id)!);
  const open = () =>
    leagues
      .getLeagues()
      .filter(({ expanded }) => expanded)
      .map(({ id }) => id)
      .join();
  leagues.open(address);
  leagues.list.load();
  answer('1', '2', '3');
  return { leagues, categories, answer, tap, open, tell };
}

describe('LeagueList', () => {
  it.each([
    { type: undefined, request: 'getCategories', opened: '2,3' },
    { type: 'top', request: 'getTopCategories', opened: '3' },
    { type: 'promo', request: 'getCategoryTreeForAllGroupLeague', opened: '3' },
  ] as const)('of type $type has $opened open after another tap', ({ type, request, opened }) => {
    const { categories, tap, open } = openPage(type);
    expect(categories.sent.map(({ name }) => name)).toEqual([request]);
    expect(open()).toBe('2');
    tap('3');
    expect(open()).toBe(opened);
  });

  it('keeps leagues open after a new time filter, and opens another one when one is missing', () => {
    const { leagues, answer, tap, open, tell } = openPage();
    tap('3');
    const filter = TestBed.inject(FilterParamsImplService);
    filter.changeFilter(TimeFilter.THREE_HOURS);
    answer('3', '2');
    expect(open()).toBe('3,2');
    expect(tell).not.toHaveBeenCalled();

    filter.changeFilter(TimeFilter.ONE_HOUR);
    answer('1');
    expect(open()).toBe('1');
    expect(leagues.selectedLeagueId()).toBe('1');
    expect(tell).toHaveBeenCalledOnce();
  });

  it('takes no numbers that were asked for before a new time filter', () => {
    const { leagues, categories, answer } = openPage();
    leagues.renewNumbers().subscribe();
    const late = categories.sent.length - 1;
    TestBed.inject(FilterParamsImplService).changeFilter(TimeFilter.ONE_HOUR);
    answer('2');
    categories.answer({ categories: [category('LEAGUE', '2', { count: 9 })] }, late);
    expect(leagues.count()).toBe(1);

    leagues.renewNumbers().subscribe();
    categories.answer({ categories: [category('LEAGUE', '2', { count: 4 })] });
    expect(leagues.count()).toBe(4);
  });

  it('shows no message about a missing league while another page covers the list', () => {
    const { answer, open, tell } = openPage(undefined, '2', false);
    TestBed.inject(FilterParamsImplService).changeFilter(TimeFilter.ONE_HOUR);
    answer('1');
    expect(open()).toBe('1');
    expect(tell).not.toHaveBeenCalled();
  });

  it.each([
    { type: undefined, opened: '1' },
    { type: 'top', opened: '' },
  ] as const)(
    'of type $type without the league of the address opens "$opened"',
    ({ type, opened }) => {
      expect(openPage(type, '9').open()).toBe(opened);
    },
  );
});
