import { provideHttpClient } from '@angular/common/http';
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router } from '@angular/router';
import { BehaviorSubject, of, Subject } from 'rxjs';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { OfferNavService } from '../../state/offer-nav.service';
import { match, playOffer } from '../../state/offer-state.fixture';
import { OfferTreeService } from '../../state/offer-tree.service';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { PrematchBreadcrumbsComponent } from './prematch-breadcrumbs.component';

const leaguePath = {
  ...{ sport: 's', sportName: 'fudbal', leagueGroupId: '1', leagueGroupName: 'srbija' },
  ...{ leagueId: '12', leagueName: 'super-liga' },
};

async function showBreadcrumbs(path: Record<string, string>) {
  const params = new BehaviorSubject(path);
  const replaced = new Subject<string>();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideRouter([])] });
  const names: Record<string, string> = { S: 'Fudbal', B: 'Košarka' };
  const { matches } = playOffer('DESKTOP', [
    { provide: OfferNavService, useValue: { getReplacedPrematchRouteAsObs: () => replaced } },
    { provide: ActivatedRoute, useValue: { params } },
    {
      provide: TranslationsService,
      useValue: {
        isSportDataReady: () => of(true),
        getSportByKey: () => ({ sortValue: 1 }),
        getSportName: (sport: string) => names[sport],
        getShortName: (sport: string) => names[sport],
      },
    },
  ]);
  const fixture = TestBed.createComponent(PrematchBreadcrumbsComponent, {
    bindings: [inputBinding('getDataFromTree', () => true)],
  });
  const bar = fixture.nativeElement as HTMLElement;
  const shown = async () => {
    await fixture.whenStable();
    const texts = (selector: string) =>
      [...bar.querySelectorAll(selector)].map((crumb) => crumb.textContent);
    return { links: texts('a').slice(2), page: texts('h1') };
  };
  return { matches, params, replaced, shown, bar };
}

it('on the start page of the offer, that page itself is the last crumb', async () => {
  const { shown } = await showBreadcrumbs({});
  expect(await shown()).toEqual({ links: [], page: ['header.main_menu_bets'] });
});

it('a league has the name from its matches, and until they arrive the one from its address', async () => {
  const { matches, params, shown } = await showBreadcrumbs(leaguePath);
  expect(await shown()).toEqual({ links: ['Fudbal', 'Srbija'], page: ['Super liga'] });

  TestBed.inject(PrematchDisplayService).loadOfferForLeague('S', '1', '12');
  const names = { leagueName: 'Super liga Srbije', leagueGroupToken: '1#Srbija#1#rs' };
  matches.answerMatches([match(1, 12, names)]);
  expect(await shown()).toEqual({ links: ['Fudbal', 'Srbija'], page: ['Super liga Srbije'] });

  params.next({ ...leaguePath, leagueName: 'kup' });
  expect((await shown()).page).toEqual(['Kup']);
});

it('a league of another sport has the name from its address until its matches have arrived', async () => {
  const { matches, replaced, shown } = await showBreadcrumbs(leaguePath);
  const display = TestBed.inject(PrematchDisplayService);
  display.loadOfferForLeague('S', '1', '12');
  matches.answerMatches([match(1, 12, { leagueName: 'Super liga Srbije' })]);
  await shown();

  display.loadOfferForLeague('B', '7', '62');
  replaced.next('sr/ponuda/kosarka/b/evropa/7/evroliga/62');

  expect(await shown()).toEqual({ links: ['Košarka', 'Evropa'], page: ['Evroliga'] });
});

it('the crumb of a league group opens that group in the tree of its own sport', async () => {
  const { bar, shown } = await showBreadcrumbs(leaguePath);
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const tree = TestBed.inject(OfferTreeService);
  tree.updateSelectedSport('B');
  let told = '';
  tree
    .getLeagueGroupFromBreadcrumbsAsObs()
    .subscribe((name) => (told = `${tree.getSelectedSport()} ${name}`));
  await shown();

  bar.querySelectorAll('a')[3].click();
  expect(told).toBe('S Srbija');
});
