import { Location } from '@angular/common';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ScriptLoaderService } from '../../platform/base/outside/script-loader.service';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { providePlatform } from '../../platform/platform.fixture';
import { MatchRequest, PrematchSpecialService } from './prematch-special.service';

const matchOf = (id: number): PrematchMatch =>
  ({
    id,
    matchCode: 1000 + id,
    sport: 'S',
    leagueId: 3,
    leagueName: 'Liga',
    tmstmp: 1,
    home: `Home ${id}`,
    away: 'Away',
    kickOffTime: Date.now() + 3_600_000,
    betMap: {},
  }) as PrematchMatch;

function openOffer() {
  TestBed.configureTestingModule({ providers: [providePlatform(), provideRouter([])] });
  const service = TestBed.inject(PrematchSpecialService);
  const location = TestBed.inject(Location);
  const open = (request: MatchRequest, address = `/match/${request.matchId}`) => {
    location.go(address);
    service.loadData(request);
    const [sent] = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/match'));
    return {
      asked: sent?.request.params.toString(),
      answer: (match: PrematchMatch | null) => {
        if (!sent.cancelled) sent.flush(match);
        TestBed.tick();
      },
      refuse: () => sent.flush(null, { status: 404, statusText: '' }),
      fail: () => sent.error(new ProgressEvent('offline')),
    };
  };
  return { service, location, open };
}

describe('the match of the match page', () => {
  it.each([
    { name: 'by its id', request: { matchId: 7 }, asked: 'language=sr&id=7' },
    {
      name: 'by its code',
      request: { matchId: 7, useMatchCode: 'true' },
      asked: 'language=sr&code=7',
    },
    {
      name: 'by its id for any other word',
      request: { matchId: 7, useMatchCode: 'TRUE' },
      asked: 'language=sr&id=7',
    },
    { name: 'not at all without a number', request: { matchId: NaN }, asked: undefined },
  ])('is asked for $name', ({ request, asked }) => {
    expect(openOffer().open(request).asked).toBe(asked);
  });

  it('is missing when the operator refuses the request', () => {
    const { service, open } = openOffer();
    open({ matchId: 7 }).refuse();
    expect(service.getProblem()).toBe('missing');
  });

  it('is the one of the newest page, whose address it writes', () => {
    const { service, location, open } = openOffer();
    const [one, two] = [{ matchId: 1 }, { matchId: 2 }];
    const first = open(one);
    const second = open(two);
    // The kit tells a page only after the next one has opened that it was left.
    service.leave(one);
    second.answer(matchOf(2));
    first.answer(matchOf(1));

    expect(service.getPrematch()?.id).toBe(2);
    expect(location.path()).toMatch(/home-2-v-away\/2$/);
  });

  it('does not change the address when the player has left the page', () => {
    const { service, location, open } = openOffer();
    const request = { matchId: 1 };
    const { answer } = open(request);
    location.go('/ticket');
    answer(matchOf(1));
    expect(location.path()).toBe('/ticket');

    service.leave(request);
    expect(service.getPrematch()?.id, 'for the way back').toBe(1);

    open({ matchId: 2 }, '/league/62').answer(matchOf(2));
    expect(location.path(), 'which had not opened yet').toBe('/league/62');
  });

  it('distinguishes a missing match from one that could not be loaded', () => {
    const { service, open } = openOffer();
    open({ matchId: 1 }).answer(null);
    expect(service.getProblem()).toBe('missing');
    const next = open({ matchId: 2 });
    expect(service.getProblem()).toBeUndefined();
    next.fail();
    expect(service.getProblem()).toBe('failed');
  });

  it('is tracked once for each visit, however often its odds change', () => {
    const { service, open } = openOffer();
    const track = vi.spyOn(TestBed.inject(ScriptLoaderService), 'loadSportradarMatchPage');
    for (const visit of [1, 2]) {
      const request = { matchId: 1 };
      open(request).answer(matchOf(1));
      service.loadData(request);
      expect(track).toHaveBeenCalledTimes(visit);
      service.leave(request);
    }
  });

  it('resets the tab and the favourites filter at the next visit', () => {
    const { service, open } = openOffer();
    open({ matchId: 1 }).answer(matchOf(1));
    service.updateSelectedLine(3);
    service.publishGetFavorites(true);
    open({ matchId: 1 });
    expect([service.getSelectedLine(), service.getFavorites()]).toEqual([0, false]);
  });
});
