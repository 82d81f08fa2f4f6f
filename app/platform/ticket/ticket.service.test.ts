/*
 * Checks how the open slip takes picks, follows changing odds and keeps itself in `localStorage`.
 * `openTicket` builds the client and loads the definitions of the bets, after which tests tap
 * odds, send messages as the operator and answer the requests that follow. Most expectations
 * compare `odd`, which the player has agreed to, with `newOdd`, which waits for his consent. An
 * odd of 0 stands for a pick that cannot be played at the moment. Since the slip is read when the
 * service is created, tests that need a stored one write it before they call `openTicket`.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { LocaleStateService } from '../base/page/locale-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import type { LiveMatchRecord } from '../live/live-message';
import { LiveMessageProcessorService } from '../live/live-message-processor.service';
import type { LiveMatchHeader } from '../live/live-records';
import { OdFeedService } from '../live/od-feed.service';
import { BetPickService } from '../offer/bet-pick.service';
import { OfferEventsService } from '../offer/offer-events.service';
import type { PrematchMatch } from '../offer/offer-records';
import { OperatorMessages, providePlatform } from '../platform.fixture';
import type { SlipState } from './bet-slip';
import { logic, slipOf, tap as pick, tipOf } from './slip.fixture';
import { SlipOddsService } from './slip-odds.service';
import { emptySlip, toggleSystem } from './slip-picks';
import { toStoredSlip } from './stored-slip';
import { TicketMessagesService } from './ticket-messages.service';
import { TicketService } from './ticket.service';

const open = (ov: number) => ({ s: 'U', ov });

/** A match with the markets "result" (1 and 2) and "goals" (10 under and 11 over 2.5). */
function matchOf(matchCode: number, odd = 1.5, tmstmp = 1): PrematchMatch {
  // The id differs from the match code: match 5 has the id 1005, and the operator's change
  // messages use the id. The kick-off lies far ahead, so that the match does not count as started
  // on the day of the test.
  return {
    id: 1000 + matchCode,
    matchCode,
    sport: 'S',
    home: `Home ${matchCode}`,
    away: 'Away',
    leagueName: 'League',
    kickOffTime: Date.UTC(2100, 0),
    status: 0,
    feed: 'A',
    tmstmp,
    betMap: { 1: { NULL: open(odd) }, 2: { NULL: open(2.6) }, 11: { 2.5: open(1.8) } },
  } as unknown as PrematchMatch;
}

/**
 * Just the name of the first group depends on the language, which is enough to see whether texts
 * were loaded again.
 */
const definitions = (language: string) => ({
  betLines: [],
  groups: [
    {
      id: 1,
      sport: 'S',
      name: language === 'sr' ? 'Ishod' : 'Result',
      tipTypes: [1, 2],
      betPicks: [
        { caption: '1', market: 1 },
        { caption: '2', market: 1 },
      ],
    },
    {
      id: 10,
      sport: 'S',
      name: 'Ukupno %s',
      tipTypes: [10, 11],
      betPicks: [
        { caption: 'Manje', market: 10 },
        { caption: 'Više', market: 10 },
      ],
    },
  ],
});

async function openTicket() {
  // An object, so that a test can change the language later: `getLocale` reads `current` at each
  // call.
  const locale = { current: 'sr' };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: LocaleStateService, useValue: { getLocale: () => locale.current } },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const operator = TestBed.inject(OperatorMessages);
  const service = TestBed.inject(TicketService);
  TestBed.inject(OfferEventsService).initializeLiveEventsConnection();
  // `expectOne` fails when there is no such request or more than one, so each answer also checks
  // that the client has asked exactly once.
  const answer = (name: string, body: object | null) =>
    http.expectOne(({ url }) => url.endsWith(`/offer/${name}`)).flush(body);

  const loadDefinitions = async () => {
    // The promise is kept and awaited after the answer. Awaiting it here would never end, because
    // the answer is given by the next step.
    const loaded = TestBed.inject(BetPickService).initializeBetPick();
    answer('definitions', definitions(locale.current));
    await loaded;
  };
  await loadDefinitions();

  // Works like the odd button: the first tap adds the pick, and a second tap on the same odd
  // removes it.
  const tap = (matchCode: number, tipType: number, odd?: number, specialValue?: string) =>
    service.addPrematchTipToTicket(tipType, odd, specialValue, matchOf(matchCode));
  // Reads the slip anew at each call, because a pick held from before would not show later
  // changes.
  const firstPick = () => service.getTicket().getMatchesAsArray()[0].getTipTypesAsArray()[0];
  return { service, operator, locale, answer, loadDefinitions, tap, firstPick };
}

/** A running match in the live feed, with one odd. */
function liveRecord(pickCode: number, value: number, state: object = {}): LiveMatchRecord {
  const names = { leagueName: 'League', leagueGroupToken: '', leagueInfo: '', matchInfo: '' };
  const open = { liveStatus: 'RUNNING', showInLive: true, bettingAllowed: true };
  // `state` comes last of the fields that it may replace, so a test can stop the match or forbid
  // bets while everything else stays as in a running one.
  const header = { ...matchOf(7), ...open, ...state, texts: { sr: names } };
  return { matchCode: 7, header, odds: { [pickCode]: { NULL: value } } } as never;
}

/**
 * A sound slip with a system. The broken variants are made from it, and an empty `systems` then
 * shows that the stored text was refused.
 */
const storedSystem = JSON.stringify(
  toStoredSlip(toggleSystem(slipOf(20, [1.5], [2]), true, logic)),
);

describe('the open slip', () => {
  beforeEach(() => localStorage.clear());

  it('updates only the odd buttons of the tapped match', async () => {
    const { service, tap } = await openTicket();
    const looks: number[] = [];
    const buttons = [5, 6].map((matchCode) =>
      computed(() => {
        // Notes each run of the computed value. Drawing both buttons gives 5 and 6, and after the
        // tap on match 5 a second drawing adds just another 5, so the button of match 6 was not
        // calculated again.
        looks.push(matchCode);
        return service.hasTipTypeForMatch(matchCode, 1, 'NULL');
      }),
    );
    const drawn = () => buttons.map((isPicked) => isPicked());
    expect(drawn()).toEqual([false, false]);

    tap(5, 1, 1.5);
    expect(drawn()).toEqual([true, false]);
    expect(looks).toEqual([5, 6, 5]);
    tap(5, 1, 1.5);
    expect(drawn()).toEqual([false, false]);
  });

  it('stays over a reload', async () => {
    const { service, tap } = await openTicket();
    tap(5, 1, 1.5);
    service.payInChange('150');

    // Nothing waits between the last change and this reset, so pick and stake must have reached
    // the storage by the time the second service reads it.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: providePlatform() });
    const slip = TestBed.inject(TicketService).getTicket();

    expect(slip.getMatchesAsArray().map(({ home }) => home)).toEqual(['Home 5']);
    expect(slip.payin).toBe(150);
  });

  it.each([
    { when: 'soon after its tap', happens: () => new Promise((go) => setTimeout(go)) },
    { when: 'when the page is left at once', happens: () => dispatchEvent(new Event('pagehide')) },
  ])('stores a pick $when', async ({ happens }) => {
    const { tap } = await openTicket();
    tap(5, 1, 1.5);

    // One case returns a promise and the other a boolean, and `Promise.resolve` lets both be
    // awaited. When the page is left there is no time for a timer, so the event itself has to
    // cause the writing.
    await Promise.resolve(happens());

    expect(localStorage.getItem('platform.slip')).toContain('Home 5');
  });

  // A stake from the other tab is taken over, and the fresh pick of match 5 is kept beside match
  // 1. An emptied slip means that the bet has been placed, so the fresh pick goes too and must not
  // bring the slip back.
  it.each([
    { other: 'changes the stake', written: slipOf(70, [1.5]), codes: [1, 5] },
    { other: 'has placed the slip', written: slipOf(70), codes: [] },
  ])('holds $codes when another tab $other right after a tap', async ({ written, codes }) => {
    const write = (slip: SlipState) =>
      localStorage.setItem('platform.slip', JSON.stringify(toStoredSlip(slip)));
    write(slipOf(20, [1.5]));
    const { service, tap } = await openTicket();
    tap(5, 1, 1.5);

    write(written);
    dispatchEvent(new StorageEvent('storage', { key: 'platform.slip' }));
    // Lets a delayed write of this tab happen first, because it could still overwrite what the
    // other tab has stored.
    await new Promise((go) => setTimeout(go));

    const slip = service.getTicket();
    expect(slip.getMatchesAsArray().map(({ code }) => code)).toEqual(codes);
    expect(slip.payin).toBe(70);
    expect(localStorage.getItem('platform.slip')?.includes('Home 5')).toBe(codes.length > 0);
  });

  // Each pair damages one spot: a text for an odd, hits that are null or no list, a match that is
  // null, a code used twice, an unknown system or an excessive stake. One bad value is enough to
  // drop the whole stored slip.
  it.each([
    { stored: 'nonsense' },
    { stored: '{"form":0}' },
    ...[
      ['"odd":1.5', '"odd":"x"'],
      ['"odd":1.5', '"odd":1.5,"newOdd":"x"'],
      ['"hits":{"1":[1]}', '"hits":null'],
      ['"hits":{"1":[1]}', '"hits":{"1":1}'],
      ['"matches":[', '"matches":[null,'],
      ['"code":2,', '"code":1,'],
      ['"systemId":"1"', '"systemId":"20000"'],
      ['"payin":20', '"payin":1e308'],
    ].map(([sound, broken]) => ({ stored: storedSystem.replace(sound, broken) })),
  ])('begins empty when it finds $stored', async ({ stored }) => {
    localStorage.setItem('platform.slip', stored);
    const { service } = await openTicket();
    expect(service.getTicket().systems.size).toBe(0);
  });

  it('does not use a changed odd until the player accepts it', async () => {
    const { service, operator, answer, tap, firstPick } = await openTicket();
    tap(5, 1, 1.5);

    // The message names the match and its new version but carries no odds. The client therefore
    // asks for the match, and the answer has the same version 2 as its `tmstmp`.
    operator.send('offer', { changes: [[1005, 2]] });
    answer('match', matchOf(5, 1.7, 2));
    expect(firstPick()).toMatchObject({ odd: 1.5, newOdd: 1.7 });
    // The highest possible odd already counts with 1.7, while the pick itself keeps 1.5.
    expect(service.getTicket().maxOdd).toBe(1.7);

    service.updateAutoAcceptLiveOddChange(true);
    expect(firstPick()).toMatchObject({ odd: 1.7, newOdd: undefined });
    operator.send('offer', { changes: [[1005, 3]] });
    // An answer of null means that the match is gone. The odd becomes 0 without a question, even
    // though the player accepts changes.
    answer('match', null);
    expect(firstPick().odd, 'a match that was taken out of the offer').toBe(0);
  });

  it('accepts changed odds only for the player who has said so, be it before his login', async () => {
    const { service } = await openTicket();
    const { uuid } = TestBed.inject(CurrentPlayerService);
    const acceptsFor = (player: string | undefined) => {
      uuid.publish(player);
      return service.getAutoAcceptLiveOddChange();
    };
    // Said before any login, so the first player to log in, mila, takes it over. It is not passed
    // on to ana or to the visitor after a logout, and it is there again when mila returns.
    service.updateAutoAcceptLiveOddChange(true);
    const visits = ['mila', undefined, 'ana', undefined, 'mila'];
    expect(visits.map(acceptsFor)).toEqual([true, false, false, false, true]);
  });

  it.each([
    {
      happens: 'the player withdraws his consent',
      key: 'platform.accept-odds-mila',
      logIn: 'before',
    },
    { happens: 'he logs in without it', key: 'platform.session', logIn: 'after' },
  ])('asks about a changed odd once $happens in another tab', async ({ key, logIn }) => {
    const { service, operator, answer, tap, firstPick } = await openTicket();
    const { uuid } = TestBed.inject(CurrentPlayerService);
    // In the other case the consent is given as a visitor, and the login comes from another tab.
    // It must not follow him then, unlike with a login in this tab.
    if (logIn === 'before') uuid.publish('mila');
    service.updateAutoAcceptLiveOddChange(true);
    tap(5, 1, 2.5);

    localStorage.removeItem(key);
    dispatchEvent(new StorageEvent('storage', { key }));
    uuid.publish('mila');

    operator.send('offer', { changes: [[1005, 2]] });
    answer('match', matchOf(5, 1.2, 2));
    // With the consent still in force, 1.2 would have replaced 2.5 without a question.
    expect(firstPick()).toMatchObject({ odd: 2.5, newOdd: 1.2 });
  });

  it('has no win while its feed is off, and its odds again when the feed is back', async () => {
    const { service, operator, answer, tap, firstPick } = await openTicket();
    TestBed.inject(OdFeedService).init();
    tap(5, 1, 1.5);

    operator.send('feeds', { disabled: ['A'] });
    expect(firstPick().odd).toBe(0);
    expect(service.getTicket()).toMatchObject({ noOfCombinations: 0, maxWin: 0 });

    // Odds that arrive while the feed is off must not stick. The match is sent with 1.5 again
    // before the feed returns, which equals the picked odd, so nothing is left to accept.
    TestBed.inject(SlipOddsService).take([{ matchCode: 5, pickCode: 1, odd: 0 }]);
    answer('match', matchOf(5));
    operator.send('feeds', { disabled: [] });
    expect(firstPick()).toMatchObject({ odd: 1.5, newOdd: undefined });
    expect(service.getTicket().maxWin).toBe(30);
  });

  it('follows the live feed, and closes its odds while the match is stopped', async () => {
    const { service, firstPick } = await openTicket();
    const feed = TestBed.inject(LiveMessageProcessorService);
    const tell = (value: number, state?: object) =>
      feed.apply({ version: 1, matches: [liveRecord(1, value, state)] });
    // The feed gets its first state, version 0, before the changes of version 1 are applied to it.
    feed.restore({ version: 0, round: 1, matches: [] });
    tell(2);
    const header = feed.getLiveHeader(7) as LiveMatchHeader;
    service.addLiveTipToTicket(1, 'NULL', header);
    expect(firstPick()).toMatchObject({ odd: 2, liveBetPickCode: 1 });

    tell(2.2);
    expect(firstPick()).toMatchObject({ odd: 2, newOdd: 2.2 });
    // Either field alone closes the pick, although the record still carries the odd 2. When the
    // match runs again at 2, the picked odd is back, and the earlier 2.2 no longer waits for
    // consent.
    for (const state of [{ liveStatus: 'STOPPED' }, { bettingAllowed: false }]) {
      tell(2, state);
      expect(firstPick().odd).toBe(0);
      tell(2);
      expect(firstPick()).toMatchObject({ odd: 2, newOdd: undefined });
    }
  });

  it('compares the live picks of an earlier visit with the first state of the feed', async () => {
    const slip = pick(emptySlip(20), 7, tipOf(11, 2, true));
    localStorage.setItem('platform.slip', JSON.stringify(toStoredSlip(slip)));
    const { firstPick } = await openTicket();

    const feed = TestBed.inject(LiveMessageProcessorService);
    // The pick was stored with the odd 2, and the first state already has 2.2. No change message
    // follows, so the comparison has to happen on `restore` itself.
    feed.restore({ version: 1, round: 1, matches: [liveRecord(11, 2.2)] });
    expect(firstPick()).toMatchObject({ odd: 2, newOdd: 2.2 });
  });

  it('has its texts in the new language after a change', async () => {
    const { locale, answer, loadDefinitions, tap, firstPick } = await openTicket();
    tap(5, 1, 1.5);
    expect(firstPick().tipTypeGroupName).toBe('Ishod');

    locale.current = 'en';
    await loadDefinitions();
    // New definitions make the client ask for the match on the slip again, and the pick has its
    // new texts after this answer.
    answer('match', matchOf(5));

    expect(firstPick()).toMatchObject({ tipTypeGroupName: 'Result', name: '1' });
  });

  it('refuses a match above the limit with a warning', async () => {
    GlobalConfig.parameterValueMap['BET_MAX_MATCHES'] = { value: 1 };
    const { service, tap } = await openTicket();
    // The limit was read while the client was opened, so it still holds for the taps below.
    // Deleting it before any expectation keeps it out of other tests even when this one fails.
    delete GlobalConfig.parameterValueMap['BET_MAX_MATCHES'];
    const kinds: string[] = [];
    TestBed.inject(TicketMessagesService)
      .ticketAlertSubscribe()
      .subscribe(({ alertMark }) => kinds.push(alertMark));

    tap(5, 1, 1.5);
    tap(6, 1, 1.5);

    expect(service.getTicket().getMatchesAsArray()).toHaveLength(1);
    expect(kinds).toEqual(['warning']);
  });
});
