import { HttpTestingController } from '@angular/common/http/testing';
import { Component, computed, input, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import { OdFeedService } from '../../platform/live/od-feed.service';
import { OfferEventsService } from '../../platform/offer/offer-events.service';
import type { PrematchMatch } from '../../platform/offer/offer-records';
import { OperatorMessages, providePlatform } from '../../platform/platform.fixture';
import { findRepeated } from '../../platform/ticket/slip-checks';
import { TicketService } from '../../platform/ticket/ticket.service';
import { OddComponent } from '../pages/odd/odd.component';
import { FollowedMatch } from './followed-match';
import { prematchMatch } from './prematch-match.fixture';

const second = 1000;

const matchOf = (fields: Partial<PrematchMatch> = {}, odd = 1.5): PrematchMatch =>
  prematchMatch({
    kickOffTime: Date.now() + 90 * second,
    betMap: { 1: { NULL: { s: 'U', ov: odd } } },
    ...fields,
  });

@Component({
  imports: [OddComponent],
  template: `
    <tq-odd
      [match]="followed.match()"
      [tipTypeCode]="1"
      [oddValue]="odd()"
      [locked]="followed.hasClosedOdds()"
      [showCaption]="false"
      (click)="followed.tapOdd(1, odd(), undefined)"
    />
    {{ followed.showLive() ? 'live' : '' }}
  `,
})
class MatchRowComponent {
  readonly match = input<PrematchMatch>();
  readonly followed = new FollowedMatch(this.match);
  readonly odd = computed(() => this.followed.match()?.betMap?.[1]['NULL'].ov);
}

const changedMatches = () =>
  TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/offer/changed-matches'));

async function showMatch(match: PrematchMatch) {
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const operator = TestBed.inject(OperatorMessages);
  TestBed.inject(OdFeedService).init();
  operator.connect();
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/offer/disabled-feeds'))
    .flush([]);
  TestBed.inject(OfferEventsService).initializeLiveEventsConnection();
  const fixture = TestBed.createComponent(MatchRowComponent);
  const row = fixture.nativeElement as HTMLElement;
  const show = (record: PrematchMatch) => fixture.componentRef.setInput('match', record);
  show(match);
  const settled = async () => {
    await vi.advanceTimersByTimeAsync(20);
    await fixture.whenStable();
    return row.textContent.trim();
  };
  await settled();
  const answer = async (...records: PrematchMatch[]) => {
    await settled();
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('/offer/changed-matches'))
      .flush(records);
  };
  return { operator, settled, show, answer, button: row.querySelector('button')! };
}

describe('a match on the screen', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    GlobalConfig.icParams['usePMOfferEvents'] = 'true';
  });
  afterEach(() => {
    vi.useRealTimers();
    delete GlobalConfig.icParams['usePMOfferEvents'];
  });

  it.each([
    { kickOff: '18:00:00', openSeconds: 58 },
    { kickOff: '18:00:25', openSeconds: 83 },
  ])(
    'shows its odds until a minute before $kickOff, even when that is postponed then',
    async (given) => {
      vi.setSystemTime('2026-10-14T17:58:01');
      const kickOffTime = Date.parse(`2026-10-14T${given.kickOff}`);
      const { settled, show, operator } = await showMatch(matchOf({ kickOffTime }));
      await vi.advanceTimersByTimeAsync(given.openSeconds * second);
      expect(await settled()).toBe('1.50');

      await vi.advanceTimersByTimeAsync(2 * second);
      expect(await settled()).toBe('-');

      operator.send('feeds', { disabled: ['A'] });
      operator.send('feeds', { disabled: [] });
      show(matchOf({ kickOffTime: Date.now() + 3600 * second, tmstmp: 2 }));
      expect(await settled()).toBe('-');
    },
  );

  it.each([
    { name: 'begins in half a minute', match: matchOf({ kickOffTime: 0 }) },
    { name: 'has gone live', match: matchOf({ status: 6 }) },
  ])('that $name shows "-" at once and takes no taps', async ({ match }) => {
    const { settled, button } = await showMatch(match);
    button.click();
    expect(await settled()).toBe('-');
    expect(button.matches('.active-odd')).toBe(false);
  });

  it('closes its odds at once when it comes between two ticks of the clock', async () => {
    const { settled, show } = await showMatch(matchOf({ kickOffTime: Date.now() + 3600 * second }));
    await vi.advanceTimersByTimeAsync(50 * second);
    show(matchOf({ id: 8, kickOffTime: Date.now() + 30 * second }));
    expect(await settled()).toBe('-');
  });

  it('closes its odds at once when it has begun while the device was asleep', async () => {
    const { settled } = await showMatch(matchOf({ kickOffTime: Date.now() + 3600 * second }));
    expect(await settled()).toBe('1.50');
    vi.setSystemTime(Date.now() + 3600 * second);
    document.dispatchEvent(new Event('visibilitychange'));
    expect(await settled()).toBe('-');
  });

  it('locks its odds as long as their feed is off', async () => {
    const { settled, operator } = await showMatch(matchOf());
    operator.send('feeds', { disabled: ['A'] });
    expect(await settled()).toBe('-');
    operator.send('feeds', { disabled: ['B'] });
    expect(await settled()).toBe('1.50');
  });

  it('takes every newer version, and never an older one', async () => {
    const { settled, operator, show, answer } = await showMatch(matchOf());
    operator.send('offer', { changes: [[7, 3]] });
    await answer(matchOf({ tmstmp: 3 }, 1.6));
    expect(await settled()).toBe('1.60');

    show(matchOf({ tmstmp: 2 }, 1.4));
    expect(await settled()).toBe('1.60');

    operator.send('offer', { changes: [[7, 4]] });
    await answer(matchOf({ tmstmp: 2 }, 1.4));
    expect(await settled()).toBe('1.60');
  });

  it('closes its odds while it is taken out of the offer', async () => {
    const { settled, operator, show, answer } = await showMatch(matchOf());
    operator.send('offer', { changes: [[7, 2]] });
    await answer();
    show(matchOf());
    expect(await settled()).toBe('-');

    operator.send('offer', { changes: [[7, 3]] });
    await answer(matchOf({ tmstmp: 3 }, 1.6));
    expect(await settled()).toBe('1.60');
  });

  it('drops a request that the operator refuses, and takes the next version', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { settled, operator, answer } = await showMatch(
      matchOf({ kickOffTime: Date.now() + 3600 * second }),
    );
    operator.send('offer', { changes: [[7, 2]] });
    await settled();
    changedMatches()[0].flush(null, { status: 400, statusText: '' });
    await vi.advanceTimersByTimeAsync(60 * second);
    expect(changedMatches()).toEqual([]);

    operator.send('offer', { changes: [[7, 3]] });
    await answer(matchOf({ tmstmp: 3 }, 1.6));
    expect(await settled()).toBe('1.60');
  });

  it('asks for no new versions while another page covers it, and then for the newest', async () => {
    const { settled, operator, answer, button } = await showMatch(matchOf());
    const page = button.closest('[ng-version]')!;
    page.classList.add('ion-page');
    page.dispatchEvent(new CustomEvent('ionViewDidLeave'));
    operator.send('offer', { changes: [[7, 2]] });
    operator.send('offer', { changes: [[7, 3]] });
    await settled();
    expect(changedMatches()).toEqual([]);

    page.dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await answer(matchOf({ tmstmp: 3 }, 1.6));
    expect(await settled()).toBe('1.60');
  });

  it('of a service asks for no new versions while no page shows it', async () => {
    const { settled, operator } = await showMatch(matchOf());
    TestBed.runInInjectionContext(
      () => new FollowedMatch(signal(matchOf({ id: 8 })), { isShown: signal(false) }),
    );
    await settled();
    operator.send('offer', { changes: [[8, 2]] });
    await settled();
    expect(changedMatches()).toEqual([]);
  });

  it('stays marked as live once it has gone live', async () => {
    const { settled } = await showMatch(matchOf());
    const feed = TestBed.inject(LiveMessageProcessorService);
    feed.restore({ version: 0, round: 1, matches: [] });
    const header = { ...matchOf(), liveStatus: 'RUNNING', texts: { sr: {} } } as never;
    feed.apply({ version: 1, matches: [{ matchCode: 1007, header }] });
    expect(await settled()).toBe('1.50 live');

    feed.apply({ version: 2, matches: [{ matchCode: 1007, gone: true }] });
    expect(await settled()).toBe('1.50 live');
  });

  it('knows that the bets of its players are on the same match, even when nobody says so', async () => {
    await showMatch(matchOf());
    const ticket = TestBed.inject(TicketService);
    TestBed.runInInjectionContext(() => {
      const isShown = signal(true);
      const host = new FollowedMatch(signal(matchOf()), { isShown });
      const player = new FollowedMatch(
        signal(matchOf({ id: 8, matchCode: 1008, home: 'Player' })),
        { host, isShown },
      );
      for (const match of [host, player]) match.tapOdd(1, 1.5, undefined);
    });
    expect(findRepeated(ticket.getTicket().getMatchesAsArray())?.code).toBe(1008);
  });

  it('takes no tap on the place of an odd that is not offered', async () => {
    const { button } = await showMatch(matchOf({ betMap: null }));
    const add = vi.spyOn(TestBed.inject(TicketService), 'addPrematchTipToTicket');
    button.click();
    expect(add).not.toHaveBeenCalled();
  });

  it('puts a tapped odd on the ticket, and takes it off with the next tap', async () => {
    const { settled, button } = await showMatch(matchOf());
    const isPicked = async () => (await settled()) && button.matches('.active-odd');
    button.click();
    expect(await isPicked()).toBe(true);
    button.click();
    expect(await isPicked()).toBe(false);
  });
});
