/*
 * Opens addresses and answers the match requests by hand, then compares the ids on display with
 * what was asked for. Between them the tests fix when the service may reuse loaded matches, when
 * it must ask again, and what stays on view meanwhile. `undefined` means that there is no list,
 * whereas an empty array is a list without matches.
 */
import { TestBed } from '@angular/core/testing';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { match, playOffer } from '../../shared/offer/offer-state.fixture';
import { PrematchDisplayService } from './prematch-display.service';

function showList(viewType?: 'MOBILE') {
  const offer = playOffer(viewType);
  const display = TestBed.inject(PrematchDisplayService);
  const shown = () => display.getMatchesForDisplay()?.map(({ id }) => id);
  const filter = (by: TimeFilter) => TestBed.inject(FilterParamsImplService).changeFilter(by);
  /** What was asked for last: sport, leagues and groups. */
  const asked = () => offer.matches.sent.at(-1)?.args.slice(1, 4);
  return { ...offer, display, shown, filter, asked };
}

describe('PrematchDisplayService', () => {
  it('shows the list of the newest address, whichever answer comes first', async () => {
    const { matches, open, shown } = showList();
    await open('s/s');
    await open('t/t');
    matches.answerMatches([match(2, 12, { sport: 'T' })], 1);
    // The second argument picks the request, so the older one for `S` is answered last. Its
    // matches must not replace those of `T`.
    matches.answerMatches([match(1, 12)], 0);
    expect(shown()).toEqual([2]);
  });

  it('loads only what is missing, and shows the newest choice first', async () => {
    const { matches, open, shown, asked, display } = showList();
    await open('s/s/-/1/-/12');
    expect(display.isWaiting()).toBe(true);
    matches.answerMatches([match(1, 12)]);

    await open('s/s/-/3/-/34?leagues=34,12');
    // The query names leagues 34 and 12 and goes before the path. League 12 is loaded already, so
    // the request is for 34 alone.
    expect(asked()).toEqual(['S', [34], []]);
    // While 34 is on its way the matches of 12 stay visible, and that does not count as waiting.
    expect([shown(), display.isWaiting()]).toEqual([[1], false]);
    matches.answerMatches([match(3, 34)]);
    expect(shown()).toEqual([3, 1]);

    await open('s/s/-/1?groups=1&leagues=34');
    // League 34 is still at hand, so only group 1 is requested.
    expect(asked()).toEqual(['S', [], [1]]);
    matches.answerMatches([match(1, 12), match(2, 11)]);
    // Group 1 is the newest choice, so its matches 2 and 1 stand before match 3 of league 34.
    expect(shown()).toEqual([2, 1, 3]);

    await open('s/s/-/1/-/11');
    expect(shown()).toEqual([2]);
    // Four choices needed three requests: league 11 came with group 1, so match 2 is shown without
    // asking.
    expect(matches.sent).toHaveLength(3);
  });

  it('keeps the list while another page covers it, and begins anew after the highlights', async () => {
    const { matches, open, shown } = showList();
    await open('s/s');
    matches.answerMatches([match(1, 12)]);
    // A match page has a place too, with league 12, yet it does not replace the list of the whole
    // sport.
    await open('s/S/-/12/special/a-v-b/1');
    await open('/locale/results');
    expect(shown()).toEqual([1]);
    await open('top-offer');
    expect(shown()).toBeUndefined();
  });

  it('loads everything again for a new time filter, also what was still missing', async () => {
    const { matches, open, shown, asked, filter } = showList();
    await open('s/s/-/1/-/12');
    matches.answerMatches([match(1, 12), match(2, 12)]);
    await open('s/s/-/3/-/34?leagues=34,12');
    filter(TimeFilter.ONE_HOUR);
    // The request for league 34 is still unanswered. The new filter makes the loaded league 12 out
    // of date as well, so both are asked for.
    expect(asked()).toEqual(['S', [34, 12], []]);
    matches.answerMatches([match(1, 12)]);
    // Match 2 is missing from the new answer and disappears, since old and new matches are not
    // mixed.
    expect(shown()).toEqual([1]);
    filter(TimeFilter.ALL);
    matches.answerMatches([]);
    expect(shown()).toEqual([]);
  });

  it('follows a link that leads to another address', async () => {
    const { matches, open, shown } = showList();
    await open('/old-link');
    matches.answerMatches([match(1, 12)]);
    expect(shown()).toEqual([1]);
  });

  it('can try again after a failure', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, open, shown, display } = showList();
    await open('s/s');
    matches.fail();
    expect([display.hasFailed(), display.isWaiting()]).toEqual([true, false]);
    display.tryAgain();
    // The new attempt clears the failure at once, before any answer arrives.
    expect([display.hasFailed(), display.isWaiting()]).toEqual([false, true]);
    matches.answerMatches([match(1, 12)]);
    expect(shown()).toEqual([1]);
  });

  it('loads nothing on the phone, whose pages load their own lists', async () => {
    const { matches, open, device } = showList('MOBILE');
    await open('s/s');
    expect(matches.sent).toEqual([]);
    // Widening the window is enough to load the list of the open address, without a new
    // navigation.
    device.publish('DESKTOP');
    expect(matches.sent).toHaveLength(1);
  });
});
