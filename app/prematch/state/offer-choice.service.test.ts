import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { category, match, playOffer } from '../../shared/offer/offer-state.fixture';
import { FavoritesHelperService } from './favorites-helper.service';
import { OfferChoiceService } from './offer-choice.service';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';

/** Football has the groups 1 and 3, with the leagues 11, 12 and 34. Each league has one match. */
const league = (id: string) =>
  category('LEAGUE', id, { url: 'S', name: `L${id}`, imgUrl: `5#G${id[0]}#${id[0]}#rs` });
const group = (id: string, ...leagues: string[]) =>
  category('GROUP', id, {
    url: 'S',
    name: `G${id}`,
    count: leagues.length,
    children: leagues.map(league),
  });
const listed = (id: number, leagueId: number) =>
  match(id, leagueId, {
    leagueName: `L${leagueId}`,
    leagueGroupToken: `5#G${String(leagueId)[0]}#1#rs`,
  });
const football = category('SPORT', 'S', {
  count: 3,
  children: [group('1', '11', '12'), group('3', '34')],
});

async function showTree(address: string, viewType?: 'MOBILE') {
  const offer = playOffer(viewType);
  const choice = TestBed.inject(OfferChoiceService);
  const tree = TestBed.inject(OfferTreeService);
  tree.loadSports();
  offer.categories.answer({ categories: [football] });
  const sport = tree.getSports().at(-1)!;
  const groups = sport.children;
  const leagues = groups.flatMap(({ children }) => children);
  /** The operator answers each request with the matches for which it asks. */
  const answer = () => {
    const { args } = offer.matches.sent.at(-1) ?? { args: [] };
    const [, , asked, askedGroups] = args as [string, string, number[] | string, number[]];
    const all = [listed(1, 11), listed(2, 12), listed(3, 34)];
    const isAsked = ({ leagueId, leagueGroupId }: (typeof all)[number]) =>
      typeof asked === 'string' || asked.includes(leagueId) || askedGroups.includes(leagueGroupId);
    offer.matches.answerMatches(all.filter(isAsked));
  };
  const settled = () =>
    vi.waitFor(() => expect(TestBed.inject(Router).currentNavigation()).toBeNull());
  await offer.open(address);
  if (viewType !== 'MOBILE' && offer.matches.sent.length > 0) answer();
  const tap = async (id: string) => {
    const [tappedGroup, tapped] = [groups, leagues].map((nodes) =>
      nodes.find((node) => node.id === id),
    );
    if (id === 'S') choice.chooseSport(sport);
    else if (tappedGroup) choice.chooseGroup(tappedGroup);
    else choice.chooseLeague(tapped!);
    await settled();
  };
  const marks = () =>
    [
      ...(choice.isSportChosen(sport) ? [sport] : []),
      ...groups.filter((one) => choice.isGroupChosen(one)),
      ...leagues.filter((one) => choice.isLeagueChosen(one)),
    ]
      .map(({ id }) => id)
      .join();
  const shown = () =>
    TestBed.inject(PrematchDisplayService)
      .getMatchesForDisplay()
      ?.map(({ id }) => id);
  return { ...offer, choice, tap, marks, answer, shown, settled };
}

describe('OfferChoiceService', () => {
  const one = 's/s/g1/1/l11/11';
  it.each([
    { from: 'top-offer', tapped: '12', address: 's/s/g1/1/l12/12', marks: '12' },
    { from: 'top-offer', tapped: '3', address: 's/s/g3/3', marks: '3,34' },
    { from: 's/S/-/12/special/a-v-b/2', tapped: '12', address: 's/s/g1/1/l12/12', marks: '12' },
    { from: one, tapped: '34', address: 's/s/g3/3/l34/34?leagues=34,11', marks: '3,11,34' },
    { from: one, tapped: '3', address: 's/s/g3/3?leagues=11&groups=3', marks: '3,11,34' },
    { from: `${one}?leagues=11,34`, tapped: '12', address: 's/s', marks: 'S,1,3,11,12,34' },
    { from: 't/t/-/5/-/56', tapped: '11', address: one, marks: '11' },
    { from: one, tapped: 'S', address: 's/s', marks: 'S,1,3,11,12,34' },
    { from: one, tapped: '11', address: '/locale/offer', marks: '' },
    { from: 's/s', tapped: 'S', address: '/locale/offer', marks: '' },
    { from: 's/s', tapped: '11', address: 's/s?leagues=12&groups=3', marks: '3,12,34' },
    { from: 's/s', tapped: '1', address: 's/s?groups=3', marks: '3,34' },
    { from: 's/s/g1/1', tapped: '11', address: 's/s/g1/1/l12/12', marks: '12' },
    // A promo group has an id of its own. Its matches belong to their usual groups.
    { from: 's/s/promo/90', tapped: '11', address: 's/s/g1/1/l12/12', marks: '12' },
  ])('on $from, a tap on $tapped leads to $address', async ({ from, tapped, address, marks }) => {
    const page = await showTree(from);
    if (from.endsWith('/90')) {
      TestBed.inject(PrematchDisplayService).renew({ esMatches: [listed(1, 11), listed(2, 12)] });
    }
    await page.tap(tapped);
    expect(page.address()).toBe(address);
    expect(page.marks()).toBe(marks);
  });

  it('marks a promo group only when the leagues of all its sports are listed', async () => {
    const { choice } = await showTree('s/s');
    const basketball = { ...league('56'), url: 'B' };
    expect(choice.isGroupChosen(group('90', '11', '34'))).toBe(true);
    expect(choice.isGroupChosen({ ...group('91'), children: [league('11'), basketball] })).toBe(
      false,
    );
  });

  it('adds a league that is tapped before the list has opened', async () => {
    const { choice, address, settled, answer, shown } = await showTree('top-offer');
    choice.chooseLeague(league('11'));
    choice.chooseLeague(league('34'));
    await settled();
    expect(address()).toBe('s/s/g3/3/l34/34?leagues=34,11');
    answer();
    expect(shown()).toEqual([3, 1]);
  });

  it('shows the league under the favourites when the player asks for it', async () => {
    const { tap, address } = await showTree(one);
    const favorites = TestBed.inject(FavoritesHelperService);
    favorites.updatePrematchFavoritesToggled(true);
    await tap('11');
    expect(address()).toBe(one);
    expect(favorites.getPrematchFavoritesToggled()).toBe(false);
  });

  it('opens the page of a league on the phone, however often', async () => {
    const { choice, address, settled } = await showTree('s/s', 'MOBILE');
    for (let times = 0; times < 2; times++) {
      choice.chooseLeague(league('11'), 'top');
      await settled();
      expect(address()).toBe(`${one}?type=top`);
    }
  });
});
