/*
 * Runs the list and the details of tournaments as on the phone, with a fake clock and answers fed
 * by hand. The helper open creates the component and replaces both requests of TournamentService
 * by subjects. A test then answers the latest request, moves the clock with settle and reads the
 * texts from the page. As nothing arrives before the test sends it, a test can click while a
 * request is still out, or let one fail.
 */
import { inputBinding, signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { of, Subject } from 'rxjs';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import type { Round, Tournament, TournamentStatus } from '../../platform/casino/tournament';
import { TournamentService } from '../../platform/casino/tournament.service';
import { providePlatform } from '../../platform/platform.fixture';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { TournamentDetailsComponent } from './tournament-details.component';
import { TournamentOverviewComponent } from './tournament-overview.component';

const minute = 60_000;

/**
 * The status doubles as name and id, so the heading tells which tournament is on show.
 */
function tournament(status: TournamentStatus, rounds: Round[] = []): Tournament {
  return {
    status,
    translatedName: status,
    endDateTime: 0,
    imageFileType: '',
    numOfFeaturedWinners: 5,
    iTournamentRoundData: rounds,
    iTournament: {
      id: status,
      startDateTime: 0,
      fundPerRound: 1000,
      ccy: 'din',
      minBet: 20,
      maxRounds: rounds.length,
    },
  };
}

/** A round that begins or ends in two hours. */
function round(roundNumber: number, status: number, players = 0): Round {
  // Start and end are the same moment, so the countdown shows two hours whichever of them it runs
  // to. The fake clock stands still between steps, which keeps the figure exact.
  const time = Date.now() + 120 * minute;
  return {
    iTournamentRound: { roundNumber, status, startDateTime: time, endDateTime: time },
    iTournamentRangList: Array.from({ length: players }, (_, index) => ({
      position: index + 1,
      displayUserCode: `player ${index + 1}`,
      displayName: '',
      points: 9,
    })),
  };
}

/** On the phone. Each request of the component waits for an answer of the test. */
async function open(component: Type<unknown>, inputs: Record<string, () => unknown> = {}) {
  const requests: Subject<never>[] = [];
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      provideRouter([]),
      { provide: LoginHandlerService, useValue: {} },
      { provide: ActivatedRoute, useValue: { paramMap: of(convertToParamMap({})) } },
    ],
  });
  vi.spyOn(TestBed.inject(ViewTypeService), 'isViewTypeDesktop').mockReturnValue(false);
  const service = TestBed.inject(TournamentService);
  const request = () => {
    const answer = new Subject<never>();
    requests.push(answer);
    return answer;
  };
  // Both requests are replaced before the component is created, because the list and the details
  // ask for data as early as their constructors.
  vi.spyOn(service, 'getITournamentList').mockImplementation(request);
  vi.spyOn(service, 'getITournamentWithRoundData').mockImplementation(request);
  const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, value));
  const fixture = TestBed.createComponent(component, { bindings });
  const element = fixture.nativeElement as HTMLElement;
  // One pass is not enough: the first detectChanges can run effects that start timers or promises.
  // Advancing by 0 lets those that are due finish, and the second detectChanges draws their
  // result.
  const settle = async (milliseconds = 0) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    fixture.detectChanges();
    await vi.advanceTimersByTimeAsync(0);
    fixture.detectChanges();
  };
  const textsOf = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  const answer = async (value: unknown) => {
    // Only the latest request is answered. The details have dropped the earlier ones by then.
    requests.at(-1)!.next(value as never);
    await settle();
  };
  await settle();
  return { answer, element, requests, settle, textsOf };
}

beforeEach(() => void vi.useFakeTimers());

describe('the list', () => {
  // chosen is the index of a filter button in the order ACTIVE, ANNOUNCE, OVER. In the third row
  // OVER is chosen, but ACTIVE stands before it and has a tournament, so it wins. In the fourth
  // ACTIVE is chosen and has none; the choice is kept and the list stays empty.
  it.each<{ chosen?: number; list: TournamentStatus[]; shown: string[] }>([
    { list: ['OVER', 'ANNOUNCE'], shown: ['ANNOUNCE'] },
    { list: ['OVER'], shown: ['OVER'] },
    { chosen: 2, list: ['OVER', 'ACTIVE'], shown: ['ACTIVE'] },
    { chosen: 0, list: ['ANNOUNCE'], shown: [] },
  ])('of $list with filter $chosen shows $shown', async ({ chosen, list, shown }) => {
    const { answer, element, settle, textsOf } = await open(TournamentOverviewComponent);
    // The click comes before the answer, so the choice has to hold its own against a list that
    // arrives later.
    if (chosen !== undefined) element.querySelectorAll('button')[chosen].click();
    await answer(list.map((status) => tournament(status)));
    await settle();
    expect(textsOf('h2')).toEqual(shown);
    expect(textsOf('.empty')).toEqual(shown.length > 0 ? [] : ['global_filter-no-results']);
  });

  it('says at what time a tournament ends, which is seldom midnight', async () => {
    const { answer, textsOf } = await open(TournamentOverviewComponent);
    // Months count from 0, so 9 is October.
    await answer([{ ...tournament('ACTIVE'), endDateTime: new Date(2026, 9, 17, 13).getTime() }]);
    expect(textsOf('.tournament--time')).toEqual(['17.10.2026. 13:00 tournament_ends']);
  });
});

describe('the page of a tournament', () => {
  // Status 2 is an ended round, while 0 and 1 are still open. The first two rows open the first
  // round that is not 2. The third has none, so it falls back on the last round and there is
  // nothing left to count down to.
  it.each([
    { statuses: [2, 1, 0], opens: 2, countdown: '00:02:00:00' },
    { statuses: [2, 2, 0], opens: 3, countdown: '00:02:00:00' },
    { statuses: [2, 2, 2], opens: 3, countdown: '--:--:--:--' },
  ])('with rounds $statuses opens round $opens', async ({ statuses, opens, countdown }) => {
    const { answer, textsOf } = await open(TournamentDetailsComponent, { isShown: () => true });
    await answer(
      tournament(
        'ACTIVE',
        statuses.map((status, index) => round(index + 1, status)),
      ),
    );
    expect(textsOf('.round-line b')).toEqual([`virtual_round\u00a0${opens}`]);
    // Leaves digits, colons and hyphens, so other text in the countdown does not matter.
    expect(textsOf('tq-countdown')[0].replace(/[^\d:-]/g, '')).toBe(countdown);
  });

  it('fills a short ranking and shows the rest of a long one on request', async () => {
    const { answer, element, settle, textsOf } = await open(TournamentDetailsComponent, {
      isShown: () => true,
    });
    // Round 1 has ended with 3 players and round 2 is open with 12, so round 2 is shown first and
    // its ranking is cut at ten.
    await answer(tournament('ACTIVE', [round(1, 2, 3), round(2, 1, 12)]));
    expect(textsOf('tbody tr')).toHaveLength(10);
    element.querySelector<HTMLElement>('.show-all')!.click();
    await settle();
    expect(textsOf('tbody tr')).toHaveLength(12);

    // The first of these buttons leads back to round 1.
    element.querySelector<HTMLElement>('.icon-btn')!.click();
    await settle();
    // Skipping two of the ten rows leaves player 3 and seven fillers.
    expect(textsOf('td:nth-child(2)').slice(2)).toEqual([
      'player 3',
      ...Array<string>(7).fill('--'),
    ]);
    expect(textsOf('.awarded')).toHaveLength(5);
  });

  it('is loaded every five minutes, but not while another page covers it', async () => {
    const isShown = signal(true);
    const { answer, requests, settle, textsOf } = await open(TournamentDetailsComponent, {
      isShown,
    });
    await answer(tournament('ACTIVE', [round(1, 1)]));
    // Five seconds off two hours leaves 1:59:55.
    await settle(5000);
    expect(textsOf('tq-countdown')[0]).toContain('55');
    // The clock is now 5:05 past the first request, which was due for renewal at 5:00.
    await settle(5 * minute);
    expect(requests).toHaveLength(2);

    isShown.set(false);
    await settle(20 * minute);
    expect(requests).toHaveLength(2);
    isShown.set(true);
    // The first step lets the changed signal start the timer again, which is long overdue. The
    // second lets it fire.
    await settle(1);
    await settle(1);
    expect(requests).toHaveLength(3);
  });

  it('stays when it cannot be loaded again, and offers another try', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { answer, element, requests, settle, textsOf } = await open(TournamentDetailsComponent, {
      isShown: () => true,
    });
    await answer(tournament('ACTIVE', [round(1, 1)]));
    await settle(5 * minute);
    // An error ends this subject for good. The new try gets a subject of its own, the third, and
    // that is the one answered below.
    requests[1].error(new Error('lost'));
    await settle();
    expect(textsOf('h2')[0]).toBe('ACTIVE');
    element.querySelector<HTMLElement>('tq-not-loaded button')!.click();
    await settle();
    await answer(tournament('OVER', [round(1, 2)]));
    expect(textsOf('h2')[0]).toBe('OVER');
    expect(textsOf('tq-not-loaded')).toEqual([]);
  });
});
