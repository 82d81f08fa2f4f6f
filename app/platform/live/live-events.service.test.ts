/*
 * Drives the live service and its message processor together, with the test in the place of the
 * server. `openFeed` completes the first load and returns the handles: a test pushes messages into
 * `socket`, replies to a request for the full state with `answer`, and then reads `feed` or the
 * recorded `events`. Versions carry most of the meaning: a message one above the current version
 * is applied, a greeting must equal it, and any other number makes the service request the full
 * state. A test must therefore number its messages with care, and answer only when a request is
 * open.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, Subject } from 'rxjs';
import { DomainService } from '../base/configuration/domain.service';
import { WebsocketService } from '../base/feed/websocket.service';
import { LocaleStateService } from '../base/page/locale-state.service';
import { LiveEventsService } from './live-events.service';
import { LiveMatchRecord, LiveMessage, LiveOddValues } from './live-message';
import { LiveMessageProcessorService } from './live-message-processor.service';
import { countOpenOdds } from './live-odds';

/**
 * The group and info texts stay empty, so that two languages differ in the league name alone.
 */
const texts = (leagueName: string) => ({
  leagueName,
  leagueGroupToken: '',
  leagueInfo: '',
  matchInfo: '',
});

/**
 * A complete record, with the header that the processor needs before it adds an unknown match.
 * Codes below 20 get sport S and the others T, so 11 and 21 differ in sport.
 */
function match(matchCode: number, goals = 0, liveStatus = 'RUNNING'): LiveMatchRecord {
  return {
    ...score(matchCode, goals),
    header: {
      matchCode,
      id: matchCode,
      leagueId: 1,
      sport: matchCode < 20 ? 'S' : 'T',
      home: `Home ${matchCode}`,
      away: `Away ${matchCode}`,
      kickOffTime: 0,
      liveStatus,
      showInLive: true,
      bettingAllowed: true,
      hasLmt: false,
      feed: 'LIVE',
      texts: { sr: texts('Srbija, Superliga'), en: texts('Serbia, Superliga') },
    },
  };
}

/**
 * A record without a header changes the score of a match that the feed already holds. For an
 * unknown code the processor would ignore it.
 */
function score(matchCode: number, goals: number): LiveMatchRecord {
  const statistics = { homeStat: { CURRENT_SCORE: goals }, awayStat: {} };
  return { matchCode, results: { phase: 'FIRST_HALF', resultsType: 'LIVE', ...statistics } };
}

/**
 * Opens a feed. `events` lists each event with the number of matches that were running at that moment.
 */
function openFeed(version: number, matches: LiveMatchRecord[]) {
  // An object rather than a plain string, because `getLocale` reads it at each call and a test can
  // switch the language after the services exist.
  const locale = { current: 'sr' };
  const socket = new Subject<LiveMessage>();
  const topics: string[] = [];
  const unfollowed = new Subject<void>();
  const websocketService = {
    messages: () => socket,
    // Notes the topic on subscription, not on the call, and never emits. An empty `topics` thus
    // proves that nobody has subscribed yet.
    follow: (topic: string) => new Observable<never>(() => void topics.push(topic)),
    whenUnfollowed: () => unfollowed,
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DomainService, useValue: { getAddress: () => '/ovix' } },
      { provide: LocaleStateService, useValue: { getLocale: () => locale.current } },
      { provide: WebsocketService, useValue: websocketService },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const feed = TestBed.inject(LiveMessageProcessorService);
  const service = TestBed.inject(LiveEventsService);
  // Replies to the one request that is still open. The query must match exactly, so an answer
  // without `?odds=true` also checks that no odds were requested.
  const answer = (state: { version: number; matches: LiveMatchRecord[] }, query = '') => {
    const requests = http.match(`/ovix/live/state.json${query}`);
    // A repeated request cancels the one before it through `switchMap`, but the testing backend
    // still lists the cancelled one, and that cannot be flushed.
    const open = requests.filter(({ cancelled }) => !cancelled);
    expect(open, 'requests for the full state').toHaveLength(1);
    open[0].flush({ round: 1, ...state });
  };
  // Brings the feed to the point where its odds are current. It needs at least one running match
  // from the first load, because the service does not follow the odds of an empty list. The
  // greeting with odds then leads to the request that is answered here.
  const followOdds = (...matches: LiveMatchRecord[]) => {
    service.followOdds().subscribe();
    socket.next({ version, greeting: true, withOdds: true });
    answer({ version, matches }, '?odds=true');
  };

  service.initializeLiveEventsConnection();
  // The first load ends before the listeners below subscribe, so `events` holds only what happens
  // afterwards.
  answer({ version, matches });

  const events: string[] = [];
  feed.getHeaderChangedObservable().subscribe(({ action, matchCode }) => {
    // The count is read inside the listener. It would be one behind if the processor emitted a
    // change before it stored it.
    events.push(`${action} ${matchCode}, ${feed.getLiveHeadersRunning().length} running`);
  });
  feed.getResultChangedObservable().subscribe(({ matchCode }) => {
    events.push(`${matchCode}: ${feed.getLiveResults(matchCode)?.homeStat['CURRENT_SCORE']}`);
  });
  return { http, feed, service, socket, topics, unfollowed, locale, answer, followOdds, events };
}

describe('Live feed', () => {
  it('is ready after the first load, even without a live match', () => {
    const { feed } = openFeed(1, []);
    // Both subscriptions start after the load has ended, so they also check that a late listener
    // still learns of it.
    const ready = vi.fn();
    feed.getInitEndMessageProceededObservable().subscribe(ready);
    const processed = vi.fn();
    feed.getLiveHeadersMessageProcessedObservable().subscribe(processed);

    expect(ready.mock.calls).toEqual([[true]]);
    expect(processed).toHaveBeenCalledOnce();
  });

  it('applies each header of a message with its results before it emits the change', () => {
    const { feed, socket, events } = openFeed(1, [match(11), match(12)]);
    const added: unknown[] = [];
    // Reads the score at the moment the header is announced. A new match is stored with header and
    // results together, so 13 already has its goal here, while the removed 11 has no results left.
    feed.getHeaderChangedObservable().subscribe(({ matchCode }) => {
      added.push(feed.getLiveResults(matchCode)?.homeStat['CURRENT_SCORE']);
    });
    let messages = 0;
    feed.getLiveHeadersMessageProcessedObservable().subscribe(() => messages++);

    socket.next({
      version: 2,
      matches: [match(13, 1), { matchCode: 11, gone: true }, match(14, 2)],
    });

    // The results of 13 and 14 are recorded as well, and the filter leaves them out. From two
    // matches the count goes to 3, 2 and 3, so the list changes step by step and not once for the
    // whole message.
    expect(events.filter((event) => event.includes('running'))).toEqual([
      'ADDED 13, 3 running',
      'REMOVED 11, 2 running',
      'ADDED 14, 3 running',
    ]);
    expect(added).toEqual([1, undefined, 2]);
    expect(messages, 'the one before and this one').toBe(2);
  });

  it('changes a match in place, so that templates redraw and its holders see the change', () => {
    const { feed, socket, events } = openFeed(1, [match(11)]);
    const header = feed.getLiveHeader(11);
    const results = feed.getLiveResults(11);
    // Reads the objects fetched above and does not ask the feed again, so it can only change if
    // their own fields are reactive.
    const row = computed(() => `${header?.liveStatus} ${results?.homeStat['CURRENT_SCORE']}`);
    expect(row()).toBe('RUNNING 0');

    socket.next({ version: 2, matches: [match(11, 1, 'STOPPED')] });
    expect(row()).toBe('STOPPED 1');
    expect(feed.getLiveHeader(11)).toBe(header);
    // The score comes first because the processor applies the results of a known match before its
    // header.
    expect(events).toEqual(['11: 1', 'CHANGED 11, 1 running']);

    socket.next({ version: 3, matches: [{ matchCode: 11, gone: true }] });
    expect(feed.getLiveResults(11)).toBeUndefined();
    expect(row(), 'what a holder still has').toBe('STOPPED 1');
  });

  // Version 1 expects either message 2 or a greeting with 1, so both words with version 4 lead to
  // a request. The score in the first one is not applied, as the full state of version 4 contains
  // it.
  it.each([
    { name: 'a gap in the messages', word: { version: 4, matches: [score(11, 5)] } },
    { name: 'a greeting after a lost connection', word: { version: 4, greeting: true as const } },
  ])('changes only what the full state has new after $name', ({ word }) => {
    const { feed, socket, answer, events } = openFeed(1, [match(11), match(12), match(13)]);
    const held = feed.getLiveHeader(11);

    socket.next(word);
    expect(feed.getLiveHeadersRunning(), 'no empty moment').toHaveLength(3);
    answer({ version: 4, matches: [match(13), match(11, 5), match(21)] });

    // Matches that are lacking go first, then the state is applied in its own order. 13 is the
    // same as before and causes no event.
    expect(events).toEqual(['REMOVED 12, 2 running', '11: 5', 'ADDED 21, 3 running', '21: 0']);
    expect(feed.getLiveHeader(11)).toBe(held);
    const order = feed.getLiveHeadersRunning().map(({ matchCode }) => matchCode);
    // Before sorting, the map holds 11, 13, 21, since a new match is appended. The order of the
    // state wins, without an event of its own.
    expect(order).toEqual([13, 11, 21]);
  });

  it('requests nothing when a new connection finds the feed complete', () => {
    const { http, socket } = openFeed(7, [match(11)]);
    socket.next({ version: 7, greeting: true });
    // Fails if a request is open. The one of the first load has been answered, so any other would
    // come from the greeting.
    http.verify();
  });

  it('keeps newer messages that arrive while the full state is loading', () => {
    const { socket, answer, events } = openFeed(1, [match(11)]);
    // Version 2 is missing, so this message starts the request and is dropped. Only the next one
    // is kept for later.
    socket.next({ version: 3, matches: [score(11, 2)] });
    socket.next({ version: 4, matches: [score(11, 3)] });
    expect(events, 'before the missing message is known').toEqual([]);

    answer({ version: 3, matches: [match(11, 2)] });
    // The state of version 3 brings the score 2, then the kept message 4 is newer than the state
    // and brings 3.
    expect(events).toEqual(['11: 2', '11: 3']);
  });

  it('goes on while it loads the texts of another language, so that no old odd stays open', () => {
    const { feed, socket, service, answer, events } = openFeed(1, [match(11)]);
    service.initializeLiveEventsConnection();
    // The version is still known during this load, so the message is applied at once and also
    // kept.
    socket.next({ version: 2, matches: [score(11, 1)] });
    expect(events).toEqual(['11: 1']);

    answer({ version: 1, matches: [match(11)] });
    // The older state sets the score back to 0 for a moment, and the kept message 2 is applied
    // again on top of it.
    expect(feed.getLiveResults(11)?.homeStat['CURRENT_SCORE']).toBe(1);
  });

  it('requests odds when somebody follows them, and again with each connection', () => {
    const { answer, feed, service, socket, topics } = openFeed(1, [match(11)]);
    const odd = computed(() => feed.getLiveBetMap(11)?.[1]?.['NULL'].value);
    expect(odd()).toBeUndefined();
    expect(topics).toEqual([]);
    service.followOdds().subscribe();
    expect(topics).toEqual(['live-odds']);
    const changedOdds = { 1: { NULL: 1.8 } };
    socket.next({ version: 2, matches: [{ matchCode: 11, changedOdds }] });
    // The service strips `changedOdds` until the full odds are requested, but still counts the
    // message, so the version is now 2.
    expect(odd(), 'one of many that are still on their way').toBeUndefined();
    expect(feed.hasAllOdds()).toBe(false);

    for (const value of [1.85, 1.9]) {
      // This greeting does not match version 2, yet it requests nothing, because the one with odds
      // follows. Otherwise `answer` would also have to deal with a request without odds. The state
      // returns to version 2 so that the second round finds the same mismatch.
      socket.next({ version: 7, greeting: true });
      socket.next({ version: 7, greeting: true, withOdds: true });
      const matches = [{ ...match(11), odds: { 1: { NULL: value } } }];
      answer({ version: 2, matches }, '?odds=true');
      expect(odd()).toBe(value);
      expect(feed.hasAllOdds()).toBe(true);
    }
  });

  it.each([
    { name: 'its greeting', before: [{ version: 8, greeting: true as const }] },
    {
      name: 'a change that came without odds',
      before: [{ version: 7, greeting: true as const }, { version: 8 }],
    },
  ])('goes on after a second new connection when the state is older than $name', ({ before }) => {
    // The messages in `before` arrive while the first request for odds is open. The second
    // greeting with odds must discard them. Kept, the greeting 8 would leave the service waiting
    // without a request after state 7, and the plain message 8 would let 9 pass as the next one,
    // with the odd still at 1.85.
    const { answer, feed, service, socket } = openFeed(1, [match(11)]);
    const withOdd = (value: number) => [{ ...match(11), odds: { 1: { NULL: value } } }];
    service.followOdds().subscribe();
    socket.next({ version: 7, greeting: true, withOdds: true });

    for (const message of before) socket.next(message);
    socket.next({ version: 8, greeting: true, withOdds: true });
    answer({ version: 7, matches: withOdd(1.85) }, '?odds=true');
    // After state 7 the next version would be 8, so 9 shows a gap and causes the request answered
    // below.
    socket.next({ version: 9 });
    answer({ version: 9, matches: withOdd(1.9) }, '?odds=true');
    expect(feed.getLiveBetMap(11)?.[1]?.['NULL'].value).toBe(1.9);
  });

  it('does not wait for odds that nobody follows any more, nor take them as current', () => {
    const { answer, feed, http, service, socket, unfollowed, events } = openFeed(1, [match(11)]);
    service.followOdds().subscribe();
    socket.next({ version: 7, greeting: true });
    // The greeting has left the version unknown while the service waits for the odds. Unfollowing
    // has to start the request itself, now without odds.
    unfollowed.next();
    answer({ version: 7, matches: [match(11, 1)] });
    expect(events).toEqual(['11: 1']);

    // This greeting was sent before the server knew of the unfollowing, and it must not start a
    // request.
    socket.next({ version: 7, greeting: true, withOdds: true });
    http.verify();
    expect(feed.hasOldOdds()).toBe(true);
  });

  it('keeps the odds that nobody follows any more, as old ones, until all the current ones have come', () => {
    const { answer, feed, followOdds, service, socket, unfollowed } = openFeed(1, [match(11)]);
    const withOdd = (value: number) => ({ ...match(11), odds: { 1: { NULL: value } } });
    const odd = () => [feed.getLiveBetMap(11)?.[1]?.['NULL'].value, feed.hasOldOdds()];
    followOdds(withOdd(1.85));
    expect(odd()).toEqual([1.85, false]);

    unfollowed.next();
    // One message was on its way, one is missing.
    socket.next({ version: 2, matches: [{ matchCode: 11, changedOdds: { 1: { NULL: 1.9 } } }] });
    // Message 2 was accepted without its odd, so 4 reveals that 3 is missing.
    socket.next({ version: 4 });
    answer({ version: 4, matches: [match(11)] });
    // A state loaded without odds leaves the stored ones alone, so 1.85 remains and still counts
    // as old.
    expect(odd()).toEqual([1.85, true]);

    service.followOdds().subscribe();
    socket.next({ version: 4, greeting: true, withOdds: true });
    expect(odd()).toEqual([1.85, true]);
    answer({ version: 4, matches: [withOdd(2.1)] }, '?odds=true');
    expect(odd()).toEqual([2.1, false]);
  });

  it('updates only readers of a changed odd, and removes what the full state lacks', () => {
    const odds = { 1: { NULL: 1.5 }, 2: { NULL: 4 }, 10: { '2.5': 1.8, '3.5': 2.6 } };
    const { feed, socket, answer, followOdds } = openFeed(1, [match(11)]);
    followOdds({ ...match(11), odds });
    // Counts how often each computed value runs, to show which readers a change wakes.
    const reads = { home: 0, draw: 0, lines: 0 };
    const open = (tipType: number, line: string) => {
      const odd = feed.getLiveBetMap(11)?.[tipType]?.[line];
      return odd?.liveBetStatus === 'U' ? odd.value : undefined;
    };
    const home = computed(() => (reads.home++, open(1, 'NULL')));
    const draw = computed(() => (reads.draw++, open(2, 'NULL')));
    const lines = computed(() => (reads.lines++, Object.keys(feed.getLiveBetMap(11)?.[10] ?? {})));
    const read = () => [home(), draw(), lines()];
    expect(read()).toEqual([1.5, 4, ['2.5', '3.5']]);

    const changed = { 1: { NULL: 1.55 }, 10: { '3.5': 2.7 } };
    socket.next({ version: 2, matches: [{ matchCode: 11, changedOdds: changed }] });
    expect(read()).toEqual([1.55, 4, ['2.5', '3.5']]);
    // Only the reader of the home odd runs again. `lines` reads just the keys, so a new value for
    // 3.5 does not wake it.
    expect(reads).toEqual({ home: 2, draw: 1, lines: 1 });
    socket.next({ version: 3, matches: [{ matchCode: 11, changedOdds: { 1: { NULL: -1.55 } } }] });
    expect(read(), 'closed').toEqual([undefined, 4, ['2.5', '3.5']]);

    socket.next({ version: 9 });
    const { header } = match(11);
    // The record has no results and only one line of type 10. Whatever a full state with odds
    // leaves out is removed, so types 1 and 2, the old lines and the score all disappear.
    const matches = [{ matchCode: 11, header, odds: { 10: { '4.5': 3 } } }];
    answer({ version: 9, matches }, '?odds=true');
    expect(read()).toEqual([undefined, undefined, ['4.5']]);
    expect(feed.getLiveResults(11)).toBeUndefined();
  });

  it('shows the odds of a message that came while the older full state was on its way', () => {
    const { feed, service, socket, answer, followOdds } = openFeed(1, [match(11)]);
    const withOdd = { ...match(11), odds: { 1: { NULL: 1.5 } } };
    followOdds(withOdd);
    const odd = computed(() => feed.getLiveBetMap(11)?.[1]?.['NULL'].value);
    expect(odd()).toBe(1.5);

    service.initializeLiveEventsConnection();
    // Version 2 is applied at once and kept. The state of version 1 then puts 1.5 back, and the
    // kept message restores 1.9.
    socket.next({ version: 2, matches: [{ matchCode: 11, odds: { 1: { NULL: 1.9 } } }] });
    answer({ version: 1, matches: [withOdd] }, '?odds=true');
    expect(odd()).toBe(1.9);
  });

  it('counts the open odds while lines close, open again and are added', () => {
    const odds = { 10: { '2.5': 1.8, '3.5': 2.6 } };
    const { feed, socket, followOdds } = openFeed(1, [match(11)]);
    followOdds({ ...match(11), odds });
    const open = computed(() =>
      [10, 12].map((type) => countOpenOdds(feed.getLiveBetMap(11)?.[type])),
    );
    expect(open()).toEqual([2, 0]);

    const news: { changedOdds: LiveOddValues; counted: number[] }[] = [
      { changedOdds: { 10: { '2.5': -1.8 } }, counted: [1, 0] },
      { changedOdds: { 10: { '2.5': 1.85 } }, counted: [2, 0] },
      { changedOdds: { 10: { '4.5': 3 } }, counted: [3, 0] },
      { changedOdds: { 10: { '4.5': 0 }, 12: { NULL: 2 } }, counted: [2, 1] },
    ];
    for (const [index, { changedOdds, counted }] of news.entries()) {
      // The first load has version 1, so the messages run from 2 to 5 without a gap.
      socket.next({ version: index + 2, matches: [{ matchCode: 11, changedOdds }] });
      expect(open(), JSON.stringify(changedOdds)).toEqual(counted);
    }
  });

  it('follows the round of the offer and reports when the operator asks for a reload', () => {
    const { feed, socket } = openFeed(1, []);
    const reload = vi.fn();
    feed.getReloadSubject().subscribe(reload);

    // The first load has set the round to 1, so 8 can only come from this message.
    socket.next({ version: 2, round: 8 });
    expect(feed.getCurrentRound()).toBe(8);
    expect(reload).not.toHaveBeenCalled();
    socket.next({ version: 3, reload: true });
    expect(reload).toHaveBeenCalledOnce();
  });

  it('has the new language after a reload, without asking for another one', () => {
    const { feed, service, locale, answer, events } = openFeed(1, [match(11)]);
    const reload = vi.fn();
    feed.getReloadSubject().subscribe(reload);

    locale.current = 'en';
    service.initializeLiveEventsConnection();
    answer({ version: 1, matches: [match(11)] });

    expect(feed.getLiveHeader(11)?.leagueName).toBe('Serbia, Superliga');
    // The score is unchanged and causes no event. Only the translated header differs, so the match
    // is changed in place and not added again.
    expect(events).toEqual(['CHANGED 11, 1 running']);
    expect(reload).not.toHaveBeenCalled();
  });
});
