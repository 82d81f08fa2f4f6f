/*
 * Drives the tree through a fake categories service whose requests are answered by hand, which
 * lets replies come late, out of order or not at all. The tests hold on to node objects across
 * loads, because the tree promises to keep the same objects and with them their open state.
 * Addresses, time filters, the view type and resets then act on those nodes as they do in the
 * client.
 */
import { TestBed } from '@angular/core/testing';
import { TimeFilter } from '../../platform/offer/offer-records';
import { FilterParamsImplService } from '../../shared/offer/filter-params-impl.service';
import { category, playOffer } from '../../shared/offer/offer-state.fixture';
import { OfferResetService } from './offer-reset.service';
import { OfferTreeService } from './offer-tree.service';

/**
 * The ids grow with the depth: sport `S` has group `S1` with league `S11`. The count belongs to
 * the sport alone.
 */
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
  it('keeps open branches after a new time filter, with new counts', () => {
    const { categories, tree, load, counts, filter } = showTree();
    load(sport('T', 5), sport('S', 9), sport('B', 2));
    // The reply had the order T, S, B, so this order comes from the tree's own sorting.
    expect(counts()).toEqual(['S 9', 'T 5', 'B 2']);
    const [football, tennis] = tree.getSports();
    football.expanded = true;
    football.children[0].expanded = true;
    tennis.expanded = true;

    filter(TimeFilter.THREE_HOURS);
    // A different filter sends its own request even while the first is still loading.
    filter(TimeFilter.ONE_HOUR);
    expect(categories.sent.at(-1)?.args.at(-1)).toBe(TimeFilter.ONE_HOUR);
    categories.answer({ categories: [sport('S', 1)] });
    // This is the late answer to the three-hour request. It must be dropped, or `T` would come
    // back and `S` would count 3.
    categories.answer({ categories: [sport('S', 3), sport('T', 2)] }, -2);

    expect(counts()).toEqual(['S 1']);
    expect(tree.getSports()[0]).toBe(football);
    // `merge` copies just the name and count to a kept node, so its children survive with their
    // open state.
    expect(football.children[0].expanded).toBe(true);

    filter(TimeFilter.ALL);
    categories.answer({ categories: [sport('S', 9), sport('T', 5)] });
    expect(counts()).toEqual(['S 9', 'T 5']);
    expect(tree.getSports()[1].expanded, 'it was hidden meanwhile').toBe(true);
  });

  it('keeps the sports when a load fails, and loads again afterwards', () => {
    const { categories, tree, load, counts } = showTree();
    vi.spyOn(console, 'error').mockReturnValue();
    load(sport('S'));
    // The filter is the same, but no load is running any more, so this sends a new request.
    tree.loadSports();
    categories.fail();
    expect(counts()).toEqual(['S 1']);
    load(sport('S', 4));
    expect(counts()).toEqual(['S 4']);
  });

  it('puts the highlights before the sports, only on the phone', () => {
    const { device, load, counts } = showTree('MOBILE');
    load(sport('S'));
    // The second load shows that the entry for the highlights is not doubled.
    load(sport('S', 2));
    expect(counts()).toEqual(['highlighted 0', 'S 2']);
    // No request is answered here. The sports at hand are published again without the highlights.
    device.publish('DESKTOP');
    expect(counts()).toEqual(['S 2']);
  });

  it('opens the branch of the address once it is loaded, and again after a reset', async () => {
    const { tree, load, open, categories } = showTree();
    // Nothing is loaded yet, so the tree remembers sport `S` and group `1` as the awaited branch.
    await open('s/s/-/1/-/12');
    load(category('SPORT', 'S'));
    const [football] = tree.getSports();
    expect(football.expanded).toBe(true);
    for (const ids of [['3'], ['1', '3']]) {
      // At first the time filter hides the group of the address.
      tree.loadChildren(football, football).subscribe();
      categories.answer({ categories: ids.map((id) => category('GROUP', id)) });
    }
    const opened = () => football.children.map(({ expanded }) => expanded);
    // The first reply had no group `1`, so the wait went on until the second. Group `3` was not
    // awaited and stays closed.
    expect(opened()).toEqual([true, false]);

    football.expanded = false;
    // The awaited branch was used up when group `1` opened, so a further load opens nothing.
    load(category('SPORT', 'S', { count: 2 }));
    expect(football.expanded, 'the player has closed it').toBe(false);

    // The reset itself only closes sports. It is the return to the address that opens the branch
    // again.
    TestBed.inject(OfferResetService).resetOffer();
    await open('/locale/results');
    await open('s/s/-/1/-/12');
    expect(football.expanded).toBe(true);
  });
});
