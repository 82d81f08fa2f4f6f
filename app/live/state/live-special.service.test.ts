import { TestBed } from '@angular/core/testing';
import { first, ReplaySubject, Subject } from 'rxjs';
import { BalanceService } from '../../platform/account/balance.service';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { LiveMatchRecord } from '../../platform/live/live-message';
import { LiveMessageProcessorService } from '../../platform/live/live-message-processor.service';
import type { LiveMatchHeader } from '../../platform/live/live-records';
import { LiveStreamService } from '../../platform/live/live-stream.service';
import { providePlatform } from '../../platform/platform.fixture';
import { DialogService } from '../../shared/dialogs/dialog.service';
import { LiveSpecialService, LiveViewType } from './live-special.service';

const match = (matchCode: number) =>
  ({
    matchCode,
    header: { matchCode, hasStream: matchCode !== 3, texts: {} },
  }) as unknown as LiveMatchRecord;

describe('LiveSpecialService', () => {
  let service: LiveSpecialService;
  let feed: LiveMessageProcessorService;
  /** The match of each request for a video, and the answers to it. */
  let requests: [matchCode: number, address: Subject<string>][];
  const shown = { view: LiveViewType.EMPTY as LiveViewType, url: '' };
  const openAlert = vi.fn();
  /** Emits the operator's answer whether the player may watch. */
  let permission: ReplaySubject<boolean>;
  let isAllowed: boolean;

  beforeEach(() => {
    GlobalConfig.icParams['enableMatchStream'] = 'true';
    requests = [];
    openAlert.mockReset();
    permission = new ReplaySubject(1);
    permission.subscribe((answer) => (isAllowed = answer));
    permission.next(true);
    const streams: Partial<LiveStreamService> = {
      isUserAllowedSnapshot: () => isAllowed,
      whenPermissionKnown: () => permission.pipe(first()),
      replaceStreamNotAllowedMessage: () => 'Not in this country.',
      isStreamEnabled: ({ hasStream }) => hasStream === true,
      openMatchStream: ({ matchCode }) => {
        const address = new Subject<string>();
        requests.push([matchCode, address]);
        return address;
      },
    };
    TestBed.configureTestingModule({
      providers: [
        ...providePlatform(),
        { provide: LiveStreamService, useValue: streams },
        { provide: DialogService, useValue: { openAlert } },
      ],
    });
    service = TestBed.inject(LiveSpecialService);
    feed = TestBed.inject(LiveMessageProcessorService);
    feed.restore({ version: 1, round: 1, matches: [match(1), match(2), match(3)] });
    TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: false });
    setBalance(20);
    service.getLiveActiveViewAsObs().subscribe((view) => (shown.view = view));
    service.getLiveStreamUrlAsObs().subscribe((url) => (shown.url = url));
  });

  afterEach(() => {
    TestBed.inject(AuthStateService).end();
    delete GlobalConfig.icParams['enableMatchStream'];
  });

  const setBalance = (balance: number) =>
    TestBed.inject(BalanceService).updateInternetBalance({ balance, reserved: 0, lscn: '1' });
  const open = (matchCode: number) =>
    service.openStream(feed.getLiveHeader(matchCode) as LiveMatchHeader);

  it('plays only the video that was asked for last, in whatever order the answers come', () => {
    open(1);
    open(2);
    const [[, first], [, second]] = requests;
    second.next('two');
    first.next('one');
    expect(shown.url).toBe('two');
    expect(service.getMatchCodeForStreamMultiviewAsValue()).toBe(2);
  });

  it('goes on with the video of the next match, and with the tracker where there is none', () => {
    service.updateLiveActiveView(LiveViewType.STREAM);
    service.updateMatch(1);
    requests[0][1].next('one');
    expect(shown).toEqual({ view: LiveViewType.STREAM, url: 'one' });
    service.updateMatch(3);
    expect(shown).toEqual({ view: LiveViewType.LMT, url: '' });
  });

  it('leaves the choice of the player alone when the feed repeats the match', () => {
    service.updateMatch(1);
    requests[0][1].next('one');
    service.updateLiveActiveView(LiveViewType.EMPTY);
    feed.apply({ version: 2, matches: [{ matchCode: 1, gone: true }, match(1)] });
    service.updateMatch(1);
    expect(shown).toEqual({ view: LiveViewType.EMPTY, url: 'one' });
    expect(requests.length).toBe(1);
  });

  it('requests no video ahead for a player with less than 20.00', () => {
    setBalance(19.99);
    service.updateMatch(1);
    expect(requests).toEqual([]);
  });

  it('reports a missing video only to a player who wants to watch it', () => {
    service.updateMatch(1);
    requests[0][1].next('');
    expect(openAlert).not.toHaveBeenCalled();
    service.updateLiveActiveView(LiveViewType.STREAM);
    open(1);
    requests[1][1].next('');
    expect(openAlert).toHaveBeenCalledOnce();
    expect(shown.view).toBe(LiveViewType.EMPTY);
  });

  it.each([
    { name: 'plays', answer: true, asked: 1, alerts: 0, view: LiveViewType.STREAM },
    { name: 'refuses', answer: false, asked: 0, alerts: 1, view: LiveViewType.EMPTY },
  ])('$name a video that was opened before the permission was known', (expected) => {
    permission = new ReplaySubject(1);
    permission.subscribe((answer) => (isAllowed = answer));
    isAllowed = false;
    service.updateLiveActiveView(LiveViewType.STREAM);
    open(1);
    expect(openAlert).not.toHaveBeenCalled();

    permission.next(expected.answer);
    expect(requests.length).toBe(expected.asked);
    expect(openAlert).toHaveBeenCalledTimes(expected.alerts);
    expect(shown.view).toBe(expected.view);
  });

  it('ends the video when the player logs out', () => {
    service.updateLiveActiveView(LiveViewType.STREAM);
    open(1);
    requests[0][1].next('one');
    TestBed.inject(AuthStateService).end();
    expect(shown).toEqual({ view: LiveViewType.LMT, url: '' });
  });
});
