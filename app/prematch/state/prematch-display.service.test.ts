import { TestBed } from '@angular/core/testing';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from './filter-params-impl.service';
import { category, match, playOffer } from './offer-state.fixture';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';

function showOffer(viewType?: 'MOBILE') {
  const offer = playOffer(viewType);
  const display = TestBed.inject(PrematchDisplayService);
  const tree = TestBed.inject(OfferTreeService);
  const shown = () => display.getMatchesForDisplay()?.map(({ id }) => id);
  const leagues = () =>
    display.getDisplayedLeagues().flatMap((one) => (one.displayed ? [one.leagueId] : []));
  const filter = (by: TimeFilter) => TestBed.inject(FilterParamsImplService).changeFilter(by);
  return { ...offer, display, tree, shown, leagues, filter };
}

describe('PrematchDisplayService', () => {
  it('shows the sport that was chosen last, whichever answer comes first', () => {
    const { matches, tree, shown } = showOffer();
    tree.updateOfferTree({ sportId: 'S' });
    tree.updateOfferTree({ sportId: 'T' });

    matches.answerMatches([match(2, 12, { sport: 'T' })], 1);
    matches.answerMatches([match(1, 12)], 0);

    expect(shown()).toEqual([2]);
  });

  it.each([
    { ending: 'its answer', end: 'answer' },
    { ending: 'a failure', end: 'fail' },
    { ending: 'the choice of a league', end: 'overtake' },
    { ending: 'the removal of a league', end: 'remove' },
  ])('is loading a sport until $ending', ({ end }) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, display, tree } = showOffer();
    tree.updateOfferTree({ sportId: 'S' });
    expect(display.isLoading()).toBe(true);

    if (end === 'answer') matches.answerMatches([match(1, 12)]);
    if (end === 'fail') matches.fail();
    if (end === 'overtake') display.loadOfferForLeague('S', '1', '12');
    if (end === 'remove') display.removeLeague(12);

    expect(display.isLoading()).toBe(false);
  });

  it('loads again what has failed', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, display, tree, shown } = showOffer();
    tree.updateOfferTree({ sportId: 'S' });
    matches.fail();
    expect(display.hasFailed()).toBe(true);

    display.tryAgain();
    expect(display.hasFailed()).toBe(false);
    expect(display.isLoading()).toBe(true);
    matches.answerMatches([match(1, 12)]);
    expect(shown()).toEqual([1]);
  });

  it('does not show an empty list on the next page while that one is loading', () => {
    const { matches, tree, display } = showOffer();
    tree.updateOfferTree({ sportId: 'S' });
    matches.answerMatches([]);
    expect(display.getMatchesForDisplay()).toEqual([]);

    tree.updateOfferTree({ sportId: 'S' });
    const heard: number[] = [];
    display.getMatchesForDisplayAsObs().subscribe((list) => heard.push(list.length));
    expect(display.getMatchesForDisplay()).toBeUndefined();

    matches.answerMatches([match(1, 12), match(2, 12)]);
    expect(heard).toEqual([2]);
  });

  it('adds leagues of one sport, each in its newest version, and replaces them by another sport', () => {
    const { matches, display, shown, leagues } = showOffer();
    display.loadOfferForLeague('S', '1', '12', false);
    matches.answerMatches([match(1, 12), match(2, 12)]);
    display.loadOfferForLeagueGroup('S', '3');
    matches.answerMatches([match(1, 34), match(3, 35)]);
    display.loadOfferForLeague('S', '1', '12', false);
    matches.answerMatches([match(1, 12, { tmstmp: 2 })]);

    expect(shown()).toEqual([1, 1, 3]);
    expect(display.getMatchesForDisplay()?.[0].tmstmp).toBe(2);
    expect(leagues()).toEqual([12, 34, 35]);
    expect(display.getMatchesForDisplayCount('S')).toBe(3);
    expect(display.getMatchesForDisplayCount('S', '3')).toBe(2);
    expect(display.getMatchesForDisplayCount('S', '3', '35')).toBe(1);

    display.loadOfferForLeague('T', '5', '56', false);
    expect([display.isLeagueChosen('12'), display.isLeagueChosen('56')]).toEqual([false, true]);
    expect(shown()).toBeUndefined();
    expect(leagues()).toEqual([]);
    matches.answerMatches([match(9, 56, { sport: 'T' })]);
    expect(shown()).toEqual([9]);
  });

  it('leads to the highlights when the last league is removed', () => {
    const { matches, display, tree, shown, pages } = showOffer();
    tree.updateSelectedSport('S');
    tree.updateOfferTree({ sportId: 'S' });
    matches.answerMatches([match(1, 12), match(2, 34)]);

    display.removeLeague(12, false);
    expect(shown()).toEqual([2]);
    expect(pages).toEqual([]);

    display.removeLeagueGroup(3);
    expect(pages).toEqual(['highlights']);
    expect(tree.getSelectedSport()).toBe('highlighted');
  });

  it('drops the answer for a league that was removed in the tree', () => {
    const { matches, display, shown } = showOffer();
    display.loadOfferForLeague('S', '1', '12');
    display.removeLeague(12);
    matches.answerMatches([match(1, 12)], 0);
    expect(shown()).toBeUndefined();
  });

  it.each([
    { step: 'another league is chosen', expected: [1, 2, 3] },
    { step: 'another league is taken away', expected: [2] },
  ])('keeps waiting for a league when $step', ({ expected }) => {
    const { matches, display, shown, pages } = showOffer();
    const offer: Record<string, number> = { 11: 1, 12: 2, 13: 3 };
    const answerAll = () =>
      matches.sent.forEach(({ args }, place) => {
        const league = args[2] as string;
        matches.answerMatches([match(offer[league], Number(league))], place);
      });
    display.loadOfferForLeague('S', '1', '11');
    answerAll();

    display.loadOfferForLeague('S', '1', '12');
    if (expected.includes(3)) display.loadOfferForLeague('S', '1', '13');
    else display.removeLeague(11);
    answerAll();

    expect(shown()?.toSorted()).toEqual(expected);
    expect(pages).toEqual([]);
  });

  it('shows a league that was chosen right before a reset', () => {
    const { matches, display, tree, shown } = showOffer();
    tree.updateOfferTree({ sportId: 'S' });
    display.resetOffer();
    matches.answerMatches([match(1, 12)]);
    expect(shown()).toEqual([1]);
  });

  it.each(['top', 'promo'])('leaves a league of the %s leagues to their own section', (type) => {
    const { matches, tree } = showOffer();
    tree.updateOfferTree({ sportId: 'S', leagueGroupId: '1', leagueId: '12', leagueType: type });
    expect(matches.sent).toEqual([]);
  });

  describe('under a new time filter', () => {
    it('asks again for the whole sport', () => {
      const { matches, tree, shown, filter } = showOffer();
      tree.updateOfferTree({ sportId: 'S' });
      matches.answerMatches([match(1, 12), match(2, 34)]);

      filter(TimeFilter.THREE_HOURS);
      expect(matches.sent.at(-1)).toMatchObject({
        name: 'getOfferSortedByTime',
        args: [expect.anything(), 'S', '', TimeFilter.THREE_HOURS],
      });
      matches.answerMatches([match(2, 34)]);
      expect(shown()).toEqual([2]);
    });

    it('asks for chosen groups, and for leagues wherever they were chosen', () => {
      const { matches, categories, display, tree, leagues, filter } = showOffer();
      tree.loadSports();
      const group = category('GROUP', '3', { url: 'S' });
      categories.answer({ categories: [category('SPORT', 'S', { children: [group] })] });
      display.loadOfferForLeague('S', '1', '12', false);
      matches.answerMatches([match(1, 12)]);
      tree.getSports()[0].children[0].selected = true;
      display.loadOfferForLeagueGroup('S', '3');
      matches.answerMatches([match(3, 34)]);

      filter(TimeFilter.ONE_HOUR);
      matches.answerMatches([match(3, 34)]);
      expect(leagues()).toEqual([34]);

      // League 12 had no match within the hour. With the longer time it has some again.
      filter(TimeFilter.ALL);
      expect(matches.sent.at(-1)).toMatchObject({
        name: 'getOfferForLeaguesAndGroups',
        args: [expect.anything(), 'S', [12], [3], TimeFilter.ALL],
      });
    });

    /** Lists the leagues 11 and 12. Match 110 of league 11 begins within the hour, match 111 later. */
    function showTwoLeagues(withoutSoonMatch: number[] = []) {
      const offer = showOffer();
      const { sent } = offer.matches;
      const leaguesOf = ({ name, args: [, , asked] }: (typeof sent)[number]) =>
        name === 'getOfferForLeagueGroupMob' ? [34] : [asked].flat().map(Number);
      const answerAll = () => {
        // An answer can cause the next request.
        for (let place = 0; place < sent.length; place++) {
          const isSoon = sent[place].args.at(-1) === TimeFilter.ONE_HOUR;
          const list = leaguesOf(sent[place]).flatMap((id) => [
            ...(withoutSoonMatch.includes(id) ? [] : [match(id * 10, id)]),
            ...(isSoon ? [] : [match(id * 10 + 1, id)]),
          ]);
          offer.matches.answerMatches(list, place);
        }
      };
      const add = (league: number) => offer.display.loadOfferForLeague('S', '1', `${league}`);
      const steps = {
        '1h': () => offer.filter(TimeFilter.ONE_HOUR),
        'add 13': () => add(13),
        'add 14': () => add(14),
        'close 12': () => offer.display.removeLeague(12, false),
        clear: () => offer.display.clear(),
        promo: () => offer.display.loadOfferForLeagueGroup('S', '90', false),
        failure: () => offer.matches.fail(),
      };
      [11, 12].forEach(add);
      answerAll();
      return { ...offer, steps, answerAll };
    }

    it.each([
      { taken: ['1h', 'add 13'], expected: [110, 120, 130] },
      { taken: ['1h', 'close 12'], expected: [110] },
      { taken: ['add 13', '1h', 'add 14'], expected: [110, 120, 130, 140] },
      { taken: ['1h', 'failure', 'close 12'], expected: [110] },
      { taken: ['promo', '1h'], expected: [110, 120, 340] },
      { taken: ['clear', 'promo', '1h'], expected: [340] },
    ] as const)('shows $expected after $taken before any answer', ({ taken, expected }) => {
      vi.spyOn(console, 'error').mockReturnValue();
      const { steps, answerAll, shown } = showTwoLeagues();
      for (const step of taken) steps[step]();
      answerAll();
      expect(shown()?.toSorted()).toEqual(expected);
    });

    it('emits no empty list while a league is still loading', () => {
      const { steps, answerAll, display } = showTwoLeagues([11, 12]);
      const heard: number[] = [];
      display.getMatchesForDisplayAsObs().subscribe((list) => heard.push(list.length));
      steps['1h']();
      steps['add 13']();
      answerAll();
      expect(heard).toEqual([2, 1]);
    });

    it('does nothing on the phone, whose pages load their own lists', () => {
      const { matches, tree, filter } = showOffer('MOBILE');
      tree.updateOfferTree({ sportId: 'S' });
      filter(TimeFilter.ONE_HOUR);
      expect(matches.sent).toHaveLength(1);
    });
  });
});
