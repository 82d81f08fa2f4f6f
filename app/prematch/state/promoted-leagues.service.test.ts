import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { LeagueOpeningService } from './league-opening.service';
import { category, match, playOffer } from './offer-state.fixture';
import { OfferNavService } from './offer-nav.service';
import { OfferTreeService } from './offer-tree.service';
import { PrematchDisplayService } from './prematch-display.service';
import { PromotedLeaguesService } from './promoted-leagues.service';

const league = (id: string, url = 'S') =>
  category('LEAGUE', id, { url, imgUrl: `5#Srbija#${id[0]}#rs` });
const group = (id: string, ...children: ReturnType<typeof league>[]) =>
  category('GROUP', id, { url: 'S', children });

function showLeagues(viewType?: 'MOBILE') {
  const paths: string[] = [];
  const navigateByUrl = (path: string) => Promise.resolve(paths.push(path));
  const offer = playOffer(viewType, [{ provide: Router, useValue: { navigateByUrl } }]);
  return {
    ...offer,
    leagues: TestBed.inject(PromotedLeaguesService),
    opening: TestBed.inject(LeagueOpeningService),
    display: TestBed.inject(PrematchDisplayService),
    tree: TestBed.inject(OfferTreeService),
    paths,
  };
}

describe('PromotedLeaguesService', () => {
  it.each([
    { name: 'top', type: 'top', place: '1' },
    { name: 'promo', type: 'promo', place: '7' },
  ])('lists the $name league of the first address, once', ({ type, place }) => {
    const { leagues, tree, categories, matches, paths } = showLeagues();
    tree.setRouteSelection('S', place, '12', type);
    const list = type === 'top' ? leagues.topLeagues : leagues.getPromoGroups('EURO');
    const load = () => {
      list.load();
      const own = [league('11'), league('12')];
      categories.answer({ categories: type === 'top' ? own : [group('7', ...own)] });
    };
    load();
    load();

    expect(matches.sent).toHaveLength(1);
    expect(matches.sent[0].args.slice(1, 3)).toEqual(['S', '12']);
    expect(paths).toEqual([expect.stringMatching(new RegExp(`/${place}/12/12\\?type=${type}$`))]);
    expect(tree.getSelectedSport()).toBe('S');
  });

  it('adds a whole group to the list and removes it again', () => {
    const { leagues, matches, pages } = showLeagues();
    const promo = group('7', league('12'), league('34'));
    leagues.choosePromoGroup(promo);
    matches.answerMatches([match(1, 12), match(2, 34)]);
    expect(leagues.isGroupChosen(promo)).toBe(true);
    leagues.choosePromoGroup(promo);
    expect(leagues.isGroupChosen(promo)).toBe(false);
    expect(pages.at(-1)).toBe('highlights');
  });

  it.each([
    { leagues: [league('12'), league('34')], expected: true },
    { leagues: [league('12'), league('34', 'T')], expected: false },
    { leagues: [], expected: false },
  ])('lets a whole group be chosen only if it has one sport', ({ leagues: own, expected }) => {
    expect(showLeagues().leagues.hasOneSport(group('7', ...own))).toBe(expected);
  });
});

describe('LeagueOpeningService', () => {
  it('adds and removes a league on the desktop, and changes the address without a navigation', () => {
    const { opening, display, pages, paths } = showLeagues();
    opening.chooseLeague(league('12'));
    expect(display.isLeagueChosen('12')).toBe(true);
    expect(pages).toEqual(['in place S,Srbija,1,12,12']);
    opening.chooseLeague(league('12'));
    expect(display.isLeagueChosen('12')).toBe(false);
    expect(paths).toEqual([]);
  });

  it('opens the page of a league on the phone, however often', () => {
    const { opening, matches, paths } = showLeagues('MOBILE');
    const withoutGroup = category('LEAGUE', '12', { url: 'S' });
    opening.chooseLeague(withoutGroup, 'top');
    opening.chooseLeague(withoutGroup, 'top');
    expect(paths).toEqual(['/S//0/12/12?type=top', '/S//0/12/12?type=top']);
    expect(matches.sent).toEqual([]);
  });

  it.each([
    { path: '/sr/ponuda/fudbal/s/srbija/1/liga/12?type=top', isOpen: true },
    { path: '/sr/ponuda/fudbal/s/srbija/12/liga/112', isOpen: false },
  ])('knows whether $path is the page of league 12', ({ path, isOpen }) => {
    const { opening } = showLeagues('MOBILE');
    TestBed.inject(OfferNavService).isOfferLeaguePage = () => true;
    TestBed.inject(Location).replaceState(path);
    expect(opening.isLeaguePageOpen(league('12'))).toBe(isOpen);
  });
});
