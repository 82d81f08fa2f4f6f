import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import type { PackedMatches } from './match-list';
import { MatchList, TimeFilter } from './offer-records';
import { PrematchService } from './prematch.service';

function start() {
  TestBed.configureTestingModule({ providers: providePlatform() });
  return {
    service: TestBed.inject(PrematchService),
    requests: TestBed.inject(HttpTestingController),
  };
}

const packed: PackedMatches = {
  name: 'Superliga',
  leagues: [{ sport: 'S', leagueId: 8, leagueName: 'Srbija, Superliga' } as never],
  columns: { S: { tipTypes: [1, 2, 10], params: ['goals', 'corners'] } },
  matches: [
    {
      league: 0,
      id: 5,
      matchCode: 50,
      home: 'Partizan',
      away: 'Čukarički',
      kickOffTime: 1000,
      tmstmp: 7,
      odds: [150, 0, 206],
      lines: ['2.5', ''],
    },
    {
      league: 0,
      id: 6,
      matchCode: 60,
      home: 'Vojvodina',
      away: 'Javor',
      kickOffTime: 2000,
      tmstmp: 7,
      status: 6,
    },
  ],
};

describe('the prematch offer', () => {
  it('gives whole records, also of a match without odds', () => {
    const { service, requests } = start();
    let league: MatchList & { name?: string } = {};
    service.getLeagueOffer('sr', 'S', '8', TimeFilter.ALL).subscribe((reply) => (league = reply));
    requests.expectOne(({ url }) => url.endsWith('/matches/league')).flush(packed);

    const { name, esMatches = [] } = league;
    expect(name).toBe('Superliga');
    expect(esMatches[0]).toMatchObject({
      matchCode: 50,
      leagueName: 'Srbija, Superliga',
      status: 0,
      betMap: null,
      odds: { 1: 1.5, 10: 2.06 },
      params: { goals: '2.5' },
    });
    expect(esMatches[0].odds).not.toHaveProperty('2');
    expect(esMatches[1]).toMatchObject({ matchCode: 60, status: 6, odds: null });
  });

  it('gives up a request that gets no answer', () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { service, requests } = start();
    const error = vi.fn();
    service.getLeagueOffer('sr', 'S', '8', TimeFilter.ALL).subscribe({ error });
    const request = requests.expectOne(({ url }) => url.endsWith('/matches/league'));

    vi.advanceTimersByTime(19_000);
    expect(error).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1000);
    expect(error).toHaveBeenCalledOnce();
    expect(request.cancelled).toBe(true);
  });

  it('sends no request without a sport, league or match', () => {
    const { service, requests } = start();
    const answers: unknown[] = [];
    const take = (answer: unknown) => answers.push(answer);

    service.getOfferForFavoriteMatches('sr', 'WEB', TimeFilter.ALL, []).subscribe(take);
    service.getOfferForLeaguesAndGroups('sr', 'S', [], [], TimeFilter.ALL).subscribe(take);
    service.getOfferSortedByTime('sr', '', 'WEB', TimeFilter.ALL).subscribe(take);
    service.getMatchSpecial('sr', NaN).subscribe(take);

    requests.verify();
    const none = { esMatches: [] };
    expect(answers).toEqual([none, none, none, undefined]);
  });

  it('reports a failure as an error, and sends a request for each subscription', () => {
    const { service, requests } = start();
    const offer = service.getOfferSortedByTime('sr', 'S', 'WEB', TimeFilter.ALL);
    const [next, error] = [vi.fn(), vi.fn()];
    const answer = () => requests.expectOne(({ url }) => url.endsWith('/matches/by-time'));

    offer.subscribe({ next, error });
    answer().flush(null, { status: 500, statusText: '' });
    expect(next).not.toHaveBeenCalled();
    expect(error).toHaveBeenCalledOnce();

    offer.subscribe({ next, error });
    answer().flush(packed);
    expect(next).toHaveBeenCalledOnce();
  });

  it('sends one request for all matches of one message, and returns no older version', () => {
    vi.useFakeTimers();
    const { service, requests } = start();
    const versions: unknown[] = [];
    for (const matchCode of [50, 60, 70, 80, 50]) {
      service
        .getMatchWithBets('sr', matchCode, 8)
        .subscribe((match) => versions.push(match && match.tmstmp));
    }
    vi.advanceTimersByTime(0);
    const request = requests.expectOne(({ url }) => url.endsWith('/offer/changed-matches'));
    expect(request.request.params.get('codes')).toBe('50,60,70,80');

    request.flush([
      { matchCode: 60, tmstmp: 8 },
      { matchCode: 50, tmstmp: 7 },
      { matchCode: 80, tmstmp: 9 },
    ]);
    expect(versions).toEqual([undefined, 8, null, 9, undefined]);
    vi.useRealTimers();
  });
});
