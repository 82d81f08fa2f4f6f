/*
 * Tests the text and link of each crumb, with the names coming from the address, from loaded
 * matches or from a match that is passed in. A helper creates the component and returns a function
 * that waits for rendering and then reads the crumbs, so a case can change its input and read
 * again.
 */
import { provideHttpClient } from '@angular/common/http';
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { PrematchMatch } from '../../../platform/offer/offer-records';
import { match, playOffer } from '../../../shared/offer/offer-state.fixture';
import type { PathWords } from '../../state/offer-place';
import { PrematchDisplayService } from '../../state/prematch-display.service';
import { PrematchBreadcrumbsComponent } from './prematch-breadcrumbs.component';

const leagueWords = {
  sport: 'S',
  sportName: 'fudbal',
  groupId: '1',
  groupName: 'srbija',
  leagueId: '12',
  leagueName: 'super-liga',
};

/**
 * `words` is bound as a signal, so setting it later reaches the component that is already shown.
 * `esMatch` stays the same for the whole case.
 */
function showBreadcrumbs(address: PathWords = {}, esMatch?: PrematchMatch) {
  const words = signal(address);
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const offer = playOffer();
  const fixture = TestBed.createComponent(PrematchBreadcrumbsComponent, {
    bindings: [inputBinding('words', words), inputBinding('esMatch', () => esMatch)],
  });
  const bar = fixture.nativeElement as HTMLElement;
  const shown = async () => {
    await fixture.whenStable();
    // Links and the heading come in the order of the page. The first of them is left out of the
    // comparison.
    const crumbs = [...bar.querySelectorAll('a, h1')].slice(1);
    // Only the part of the link after "offer" is kept: a link ending in "offer/s/s" gives "/s/s",
    // and one ending in "offer" gives an empty text. The heading has no link and gives undefined.
    return crumbs.map((crumb) => [
      crumb.textContent,
      crumb.getAttribute('href')?.split('offer')[1],
    ]);
  };
  return { ...offer, words, shown };
}

it('on the start page of the offer, that page itself is the last crumb', async () => {
  const { shown } = showBreadcrumbs();
  expect(await shown()).toEqual([['header.main_menu_bets', undefined]]);
});

it('a league has the name from its matches, and until they arrive the one from its address', async () => {
  const { matches, open, words, shown } = showBreadcrumbs(leagueWords);
  const above = [
    ['header.main_menu_bets', ''],
    ['S', '/s/s'],
    ['Srbija', '/s/s/srbija/1'],
  ];
  expect(await shown()).toEqual([...above, ['Super liga', undefined]]);

  TestBed.inject(PrematchDisplayService);
  await open('s/s/srbija/1/super-liga/12');
  const names = { leagueName: 'Super liga Srbije', leagueGroupToken: '1#Srbija#1#rs' };
  // The match of league 11 comes first, so taking the name from the first match instead of from
  // league 12 would fail here.
  matches.answerMatches([match(2, 11, { leagueName: 'Kup' }), match(1, 12, names)]);
  expect(await shown()).toEqual([...above, ['Super liga Srbije', undefined]]);

  // No match of league 13 has arrived, so the name comes from the address again, and the one of
  // league 12 must not remain.
  words.set({ ...leagueWords, leagueId: '13', leagueName: 'prva-liga' });
  expect((await shown()).at(-1)).toEqual(['Prva liga', undefined]);
});

it('a match stands below its league, whose link is the same as in the tree', async () => {
  const fields = { home: 'A', away: 'B', leagueName: 'Srbija, Kup', leagueShort: 'Kup' };
  const token = { leagueGroupToken: '1#Srbija#1#rs' };
  // The address is empty, so all crumbs come from the match. The league's text is its full name,
  // while its link uses the short one: "Kup" becomes "kup/12".
  const { shown } = showBreadcrumbs({}, match(1, 12, { ...fields, ...token }));
  expect((await shown()).slice(-2)).toEqual([
    ['Srbija, Kup', '/s/s/srbija/1/kup/12'],
    ['A\u00a0-\u00a0B', undefined],
  ]);
});

it('the leagues without a group stand below "extras", whatever the operator calls them', async () => {
  // The token still names a group, "Srbija", but the group id is 0, and that decides. Counted from
  // the end, the crumbs are the match, its league and then the group.
  const fields = { leagueGroupId: 0, leagueGroupToken: '1#Srbija#0#rs' };
  const { shown } = showBreadcrumbs({}, match(1, 12, fields));
  expect((await shown()).at(-3)?.[0]).toBe('header.extras');
});
