import { TestBed } from '@angular/core/testing';
import { OfferNavService } from './offer-nav.service';
import type { OfferNode } from './offer-node';
import { category, match, playOffer } from './offer-state.fixture';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { SportTreeService } from './sport-tree.service';

const sports = ['S', 'T'].map((id) => category('SPORT', id, { count: 3 }));
const groups = [
  category('GROUP', '1', { url: 'S', count: 2 }),
  category('GROUP', '3', { url: 'S', count: 1 }),
];
const leagues = ['11', '12'].map((id) => category('LEAGUE', id, { url: 'S' }));
const footballMatches = [match(1, 11), match(2, 12), match(3, 34)];

function showTree() {
  const places: string[] = [];
  const note = (...place: string[]) => void places.push(place.join('/'));
  const offer = playOffer('DESKTOP', [
    {
      provide: OfferNavService,
      useValue: {
        isOfferPage: () => true,
        isOfferLeaguePage: () => false,
        navigateToPrematchHighlights: () => note('highlights'),
        replacePrematchSportRoute: note,
        replacePrematchLeagueGroupRoute: note,
        replacePrematchLeagueRoute: note,
      },
    },
  ]);
  const offerTree = TestBed.inject(OfferTreeService);
  const tree = TestBed.inject(SportTreeService);
  const loadSports = () => {
    offerTree.loadSports();
    offer.categories.answer({ categories: sports });
    return offerTree.getSports();
  };
  const loadGroups = (sport: OfferNode, categories = groups) => {
    tree.loadLeagueGroups(sport).subscribe();
    offer.categories.answer({ categories });
    return sport.children;
  };
  const loadLeagues = (sport: OfferNode, group: OfferNode) => {
    tree.loadLeagues(sport, group).subscribe();
    offer.categories.answer({ categories: leagues });
    return group.children;
  };
  const marks = (nodes = offerTree.getSports()): string[] =>
    nodes.flatMap((node) => [...(node.selected ? [node.id] : []), ...marks(node.children)]);
  const display = TestBed.inject(PrematchDisplayService);
  return { ...offer, offerTree, tree, display, loadSports, loadGroups, loadLeagues, marks, places };
}

describe('SportTreeService', () => {
  it('shows one sport at a time, and the highlights after a second tap', () => {
    const { tree, matches, display, offerTree, loadSports, marks, places } = showTree();
    const [football, tennis] = loadSports();
    tree.selectSport(football);
    tree.selectSport(tennis);
    matches.answerMatches([match(9, 56, { sport: 'T' })], 1);
    matches.answerMatches(footballMatches, 0);
    expect(display.getMatchesForDisplay()?.map(({ id }) => id)).toEqual([9]);
    expect(marks()).toEqual(['T']);

    tree.selectSport(tennis);
    expect(marks()).toEqual([]);
    expect(offerTree.getSelectedSport()).toBe('highlighted');
    expect(places).toEqual(['S', 'T', 'highlights']);
  });

  it.each([
    { names: 'a sport', place: ['S'], asked: ['S'], chosen: ['S', '1', '11', '12', '3'] },
    { names: 'a league group', place: ['S', '1'], asked: ['S', '1'], chosen: ['1', '11', '12'] },
    { names: 'a league', place: ['S', '1', '12'], asked: ['S', '12'], chosen: ['12'] },
    { names: 'a top league', place: ['S', '1', '12', 'top'], asked: ['S', '12'], chosen: [] },
    { names: 'a promo group', place: ['S', '90'], asked: ['S', '90'], chosen: [] },
    { names: 'an unlisted league', place: ['S', '1', '19'], asked: ['S', '19'], chosen: [] },
    { names: 'an unlisted sport', place: ['X'], asked: ['X'], chosen: [] },
  ])('chooses $names in the first address once', ({ place: [id, ...place], asked, chosen }) => {
    const { tree, offerTree, matches, loadSports, loadGroups, loadLeagues, marks } = showTree();
    offerTree.setRouteSelection(id, ...place);
    for (let times = 0; times < 2; times++) {
      const [football] = loadSports();
      tree.selectSportOfAddress();
      const [serbia] = loadGroups(football);
      loadLeagues(football, serbia);
    }
    expect(matches.sent.map(({ args }) => args.slice(1, 1 + asked.length))).toEqual([asked]);
    expect(marks()).toEqual(chosen);
  });

  it('marks everything that is listed, wherever it was chosen', () => {
    const { tree, matches, display, loadSports, loadGroups, loadLeagues, marks } = showTree();
    const [football] = loadSports();
    display.loadOfferForLeague('S', '3', '34', false);
    matches.answerMatches([match(3, 34)]);
    const [serbia] = loadGroups(football);
    expect(marks()).toEqual(['3']);

    tree.selectSport(football);
    matches.answerMatches(footballMatches);
    loadLeagues(football, serbia);
    expect(marks()).toEqual(['S', '1', '11', '12', '3']);

    display.removeLeague(12, false);
    tree.followDisplay();
    expect(marks()).toEqual(['11', '3']);
  });

  it('keeps a chosen group after a new time filter, even before its matches have arrived', () => {
    const { tree, matches, loadSports, loadGroups, marks } = showTree();
    const [football] = loadSports();
    const [serbia] = loadGroups(football);
    tree.selectLeagueGroup('S', serbia);
    matches.answerMatches([match(1, 11), match(2, 12)]);

    loadGroups(football, [category('GROUP', '1', { url: 'S', count: 1 })]);
    expect(football.children).toEqual([serbia]);
    expect(serbia.count).toBe(1);
    expect(marks()).toEqual(['1']);
  });

  it('drops the answer for a sport when the player has gone on to the highlights', () => {
    const { tree, matches, display, offerTree, loadSports } = showTree();
    tree.selectSport(loadSports()[0]);
    offerTree.updateSelectedSport('highlighted');
    matches.answerMatches(footballMatches, 0);
    expect([display.getMatchesForDisplay(), display.isLeagueChosen('11')]).toEqual([
      undefined,
      false,
    ]);
  });

  it.each([
    { name: 'another league', place: { leagueGroupId: '3', leagueId: '34' }, shown: [3] },
    { name: 'a league group', place: { leagueGroupId: '3' }, shown: [3] },
    { name: 'the sport', place: {}, shown: [3] },
    { name: 'a list with another league', place: { leagues: [11, 34] }, shown: [3] },
    { name: 'a chosen league', place: { leagueGroupId: '1', leagueId: '11' }, shown: [1] },
    { name: 'the league just closed', place: { leagueGroupId: '1', leagueId: '12' }, shown: [1] },
  ])('lists $shown for the address of $name of the listed sport', ({ place, shown }) => {
    const { tree, matches, display, loadSports } = showTree();
    loadSports();
    for (const chosen of footballMatches.slice(0, 2)) {
      display.loadOfferForLeague('S', '1', String(chosen.leagueId));
      matches.answerMatches([chosen]);
    }
    display.removeLeague(12);

    tree.showPlace({ sportId: 'S', ...place });
    matches.answerMatches([match(3, 34)]);
    expect(display.getMatchesForDisplay()?.map(({ id }) => id)).toEqual(shown);
  });

  it('keeps a sport chosen when its name is tapped in the breadcrumbs', () => {
    const { tree, loadSports, marks } = showTree();
    loadSports();
    tree.selectSportByName('S');
    tree.selectSportByName('S');
    expect(marks()).toEqual(['S']);
  });

  it.each([
    { name: 'a sport', place: {}, asked: ['T'], chosen: ['T'] },
    { name: 'a league group', place: { leagueGroupId: '5' }, asked: ['T', '5'], chosen: ['5'] },
    {
      name: 'a league',
      place: { leagueGroupId: '5', leagueId: '56' },
      asked: ['T', '56'],
      chosen: ['5'],
    },
  ])('lists $name again when an address contains it, once', ({ place, asked, chosen }) => {
    const { tree, matches, loadSports, loadGroups, marks } = showTree();
    const [football, tennis] = loadSports();
    tree.selectSport(football);
    for (let times = 0; times < 2; times++) tree.showPlace({ sportId: 'T', ...place });
    expect(matches.sent).toHaveLength(2);
    expect(matches.sent[1].args.slice(1, 1 + asked.length)).toEqual(asked);

    matches.answerMatches([match(9, 56, { sport: 'T' })]);
    if (asked.length > 1) {
      loadGroups(tennis, [
        category('GROUP', '5', { url: 'T' }),
        category('GROUP', '6', { url: 'T' }),
      ]);
    }
    expect(marks()).toEqual(chosen);
  });
});
