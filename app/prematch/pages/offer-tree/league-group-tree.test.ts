import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ImageService } from '../../../platform/content/image.service';
import { TimeFilter } from '../../../platform/offer/offer-records';
import { FilterParamsImplService } from '../../../shared/offer/filter-params-impl.service';
import { category, playOffer } from '../../../shared/offer/offer-state.fixture';
import { OfferTreeService } from '../../state/offer-tree.service';
import { LeagueGroupTreeComponent } from './league-group-tree.component';

/** The phone's page of football. */
function showFootball() {
  vi.useFakeTimers();
  const { categories } = playOffer('MOBILE', [{ provide: ImageService, useValue: {} }]);
  const tree = TestBed.inject(OfferTreeService);
  tree.loadSports();
  categories.answer({ categories: [category('SPORT', 'S')] });
  const football = tree.getSports().find(({ id }) => id === 'S')!;
  TestBed.createComponent(LeagueGroupTreeComponent, {
    bindings: [inputBinding('sport', () => 'S')],
  });
  TestBed.tick();
  /** Answers the last request for groups, or the one at this place among them. */
  const answer = (groups: Record<string, number>, place = -1) => {
    const request = categories.sent.filter(({ args }) => args[0] === 'GROUP').at(place)!;
    const listed = Object.entries(groups).map(([id, count]) => category('GROUP', id, { count }));
    categories.answer({ categories: listed }, categories.sent.indexOf(request));
  };
  const groups = () => football.children.map(({ id, count }) => `${id}: ${count}`);
  return { football, answer, groups };
}

/** After this time, matches have begun and the player's hand has rested. */
const letNumbersAge = () => vi.advanceTimersByTime(6 * 60_000);

afterEach(() => vi.useRealTimers());

describe('the groups of a sport', () => {
  it('drop numbers that were asked for before a new time filter', () => {
    const { answer, groups } = showFootball();
    answer({ 1: 9, 2: 5 });
    letNumbersAge();
    TestBed.inject(FilterParamsImplService).changeFilter(TimeFilter.ONE_HOUR);
    answer({ 2: 1 });
    answer({ 1: 8, 2: 4 }, -2);
    expect(groups()).toEqual(['2: 1']);
  });

  it('stay closed on the phone when newer numbers come', () => {
    const { football, answer, groups } = showFootball();
    answer({ 1: 9, 2: 5 });
    const [first] = football.children;
    expect(first.expanded).toBe(true);
    first.expanded = false;
    letNumbersAge();
    answer({ 1: 8, 2: 5 });
    expect(groups()).toEqual(['1: 8', '2: 5']);
    expect(first.expanded).toBe(false);
  });
});
