import { TestBed } from '@angular/core/testing';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from './filter-params-impl.service';
import { category, playOffer } from './offer-state.fixture';
import { OfferResetService } from './offer-reset.service';
import { OfferTreeService } from './offer-tree.service';

const sport = (id: string, count = 1) =>
  category('SPORT', id, {
    count,
    children: [category('GROUP', `${id}1`, { children: [category('LEAGUE', `${id}11`)] })],
  });

function showTree(viewType?: 'MOBILE') {
  const offer = playOffer(viewType);
  const tree = TestBed.inject(OfferTreeService);
  const load = (...sports: ReturnType<typeof sport>[]) => {
    tree.loadSports();
    offer.categories.answer({ categories: sports });
  };
  const counts = () => tree.getSports().map(({ id, count }) => `${id} ${count}`);
  const filter = (by: TimeFilter) => TestBed.inject(FilterParamsImplService).changeFilter(by);
  return { ...offer, tree, load, counts, filter };
}

describe('OfferTreeService', () => {
  it('keeps open sections and choices after a new time filter, with new counts', () => {
    const { categories, tree, load, counts, filter } = showTree();
    load(sport('T', 5), sport('S', 9), sport('B', 2));
    expect(counts()).toEqual(['S 9', 'T 5', 'B 2']);
    const [football] = tree.getSports();
    football.expanded = true;
    football.children[0].selected = true;

    filter(TimeFilter.THREE_HOURS);
    filter(TimeFilter.ONE_HOUR);
    expect(categories.sent.at(-1)?.args.at(-1)).toBe(TimeFilter.ONE_HOUR);
    categories.answer({ categories: [sport('S', 1)] });
    categories.answer({ categories: [sport('S', 3), sport('T', 2)] }, -2);

    expect(counts()).toEqual(['S 1']);
    expect(tree.getSports()[0]).toBe(football);
    expect(football.children[0].selected).toBe(true);
  });

  it('keeps the sports when a load fails, and loads again afterwards', () => {
    const { categories, tree, load, counts } = showTree();
    vi.spyOn(console, 'error').mockReturnValue();
    load(sport('S'));
    tree.loadSports();
    categories.fail();
    expect(counts()).toEqual(['S 1']);
    load(sport('S', 4));
    expect(counts()).toEqual(['S 4']);
  });

  it('puts the highlights before the sports, only on the phone', () => {
    const { device, load, counts } = showTree('MOBILE');
    load(sport('S'));
    load(sport('S', 2));
    expect(counts()).toEqual(['highlighted 0', 'S 2']);
    device.publish('DESKTOP');
    expect(counts()).toEqual(['S 2']);
  });

  it.each([
    { place: ['S'], isFor: ['Sport'] },
    { place: ['S', '0'], isFor: [] },
    { place: ['S', '0', '12'], isFor: ['League'] },
    { place: ['S', '1', '12', 'top'], isFor: ['TopLeagues'] },
    { place: ['S', '1', '12', 'promo'], isFor: ['PromoLeagues'] },
  ])('knows what an address with $place means', ({ place: [id, group, league, type], isFor }) => {
    const { tree } = showTree();
    const kinds = () =>
      (['Sport', 'League', 'TopLeagues', 'PromoLeagues'] as const).filter((kind) =>
        tree[`isRouteSelectionFor${kind}`](),
      );
    expect(kinds()).toEqual([]);
    tree.setRouteSelection(id, group, league, type);
    expect(kinds()).toEqual(isFor);
  });

  it.each([
    { choice: 'a choice in the tree', kind: 'node' },
    { choice: 'another league of a section', kind: 'league' },
    { choice: 'a new time filter', kind: 'filter' },
  ])('forgets the top league of the first address after $choice', ({ kind }) => {
    const { tree, load, filter } = showTree();
    tree.setRouteSelection('S', '1', '12', 'top');
    load(sport('S'));
    tree.useRouteSelection('12');
    // The league was already chosen, but its section stays open.
    expect(tree.getRouteSelection()).toBeUndefined();
    expect(tree.isRouteSelectionForTopLeagues()).toBe(true);

    if (kind === 'league') tree.useRouteSelection('13');
    if (kind === 'filter') filter(TimeFilter.ONE_HOUR);
    if (kind === 'node') {
      const [football] = tree.getSports();
      football.selected = true;
      tree.propagateSelection(football);
    }

    expect(tree.isRouteSelectionForTopLeagues()).toBe(false);
    tree.setRouteSelection('T');
    expect(tree.getRouteSelection()).toBeUndefined();
  });

  it('passes a name chosen in the breadcrumbs on once, even to a tree that is created later', () => {
    const { tree } = showTree();
    const listen = () => {
      const names: string[] = [];
      const listening = tree.getSelectedSportFromBreadcrumbsAsObs().subscribe((name) => {
        if (name) names.push(name);
      });
      return { names, stop: () => listening.unsubscribe() };
    };
    tree.publishSelectedSportFromBreadcrumbs('Fudbal');
    const first = listen();
    tree.publishSelectedSportFromBreadcrumbs('Tenis');
    first.stop();
    expect(first.names).toEqual(['Fudbal', 'Tenis']);
    expect(listen().names).toEqual([]);
  });

  it('unmarks a removed league, and its sport until all its leagues are listed', () => {
    const { tree, load } = showTree();
    load(sport('S'));
    const [football] = tree.getSports();
    football.selected = true;
    tree.propagateSelection(football);
    const league = { sportId: 'S', leagueGroupId: 1, leagueId: 11, displayed: false };

    tree.removeLeagueSelection('S', 'S1', 'S11', [league]);
    expect(football.selected || football.children[0].selected).toBe(false);
  });

  it.each([
    { viewType: undefined, expected: ['highlights'] },
    { viewType: 'MOBILE' as const, expected: [] },
  ])('clears all choices, and leads to $expected', ({ viewType, expected }) => {
    const { tree, load, pages } = showTree(viewType);
    tree.setRouteSelection('S');
    tree.deselectOfferTree(true);
    // Without sports nothing is chosen yet, and the first address still waits for them.
    expect(tree.getRouteSelection()).toBeDefined();
    expect(pages).toEqual([]);

    load(sport('S'));
    const football = tree.getSports().at(-1)!;
    football.children[0].selected = true;
    tree.deselectOfferTree(true);
    expect(football.children[0].selected).toBe(false);
    expect(pages).toEqual(expected);
  });

  it.each([
    { by: 'sendResetOfferEvent', viewType: undefined, sport: 'S', loads: 2 },
    { by: 'resetOffer', viewType: undefined, sport: 'S', loads: 2 },
    { by: 'sendResetOfferEvent', viewType: 'MOBILE', sport: 'highlighted', loads: 2 },
    { by: 'resetOffer', viewType: 'MOBILE', sport: 'highlighted', loads: 1 },
  ] as const)('begins anew after $by on $viewType', ({ by, viewType, sport: left, loads }) => {
    const { tree, load, categories } = showTree(viewType);
    load(sport('S'));
    tree.updateSelectedSport('S');
    TestBed.inject(OfferResetService)[by]();
    expect(tree.getSports()).toEqual([]);
    expect(tree.getSelectedSport()).toBe(left);
    expect(categories.sent).toHaveLength(loads);
  });
});
