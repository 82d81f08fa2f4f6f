import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { FeedStateService } from '../base/feed/feed-state.service';
import { OfferEventsService } from '../offer/offer-events.service';
import { OperatorMessages, providePlatform } from '../testing';
import { LiveMessageProcessorService } from './live-message-processor.service';
import { OdFeedService } from './od-feed.service';

function connect() {
  const liveHeader = { feed: 'LIVE', liveStatus: 'RUNNING' };
  const liveChanged = new Subject<{ matchCode: number }>();
  const liveFeed = {
    getLiveHeader: () => liveHeader,
    getHeaderChangedObservable: () => liveChanged,
  };
  TestBed.configureTestingModule({
    providers: [providePlatform(), { provide: LiveMessageProcessorService, useValue: liveFeed }],
  });
  const requests = TestBed.inject(HttpTestingController);
  const answer = (name: string, body: object) =>
    requests.expectOne(({ url }) => url.endsWith(`/offer/${name}`)).flush(body);
  return { operator: TestBed.inject(OperatorMessages), answer, liveHeader, liveChanged };
}

it('reports newer versions of a match, also missed ones and one from before', () => {
  const { operator, answer } = connect();
  const service = TestBed.inject(OfferEventsService);
  service.initializeLiveEventsConnection();
  operator.send('offer', {
    changes: [
      [5, 20],
      [6, 21],
    ],
  });

  const versions: number[] = [];
  service.getMatchUpdate(5, 10).subscribe(({ tmstmp }) => versions.push(tmstmp));
  service.getMatchUpdate(6, 21).subscribe(({ tmstmp }) => versions.push(tmstmp));
  expect(versions).toEqual([20]);

  operator.connect();
  operator.send('offer', { changes: [[5, 40]] });
  answer('changes', [[5, 30]]);

  expect(versions).toEqual([20, 40]);
});

it('the flag of a feed is repeated only when a live match opens or closes its odds', () => {
  const { operator, answer, liveHeader, liveChanged } = connect();
  const service = TestBed.inject(OdFeedService);
  service.init();
  const flags: boolean[] = [];
  service.odFeedDisabledForCode('LIVE').subscribe((flag) => flags.push(flag));
  operator.connect();
  answer('disabled-feeds', ['LIVE']);
  expect(flags).toEqual([false, true]);

  liveChanged.next({ matchCode: 1 });
  liveHeader.liveStatus = 'STOPPED';
  liveChanged.next({ matchCode: 1 });
  liveChanged.next({ matchCode: 1 });
  expect(flags).toEqual([false, true, true]);

  operator.send('feeds', { disabled: ['OTHER'] });
  expect(flags).toEqual([false, true, true, false]);
});

it('names an address without an answer once, because it locks all odds', () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'warn').mockReturnValue();
  onTestFinished(() => {
    vi.useRealTimers();
    log.mockRestore();
  });
  const { operator } = connect();
  TestBed.inject(OdFeedService).init();
  operator.connect();
  const requests = TestBed.inject(HttpTestingController);
  for (let tries = 0; tries < 3; tries++) {
    const request = requests.expectOne(({ url }) => url.endsWith('/offer/disabled-feeds'));
    request.flush(null, { status: 502, statusText: 'Bad Gateway' });
    vi.advanceTimersByTime(5000);
  }

  expect(log.mock.calls).toEqual([[expect.stringMatching(/\/offer\/disabled-feeds$/)]]);
});

it('odds stay locked after a lost connection until every feed is complete again', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { operator, answer } = connect();
  const feedState = TestBed.inject(FeedStateService);
  const service = TestBed.inject(OdFeedService);
  service.init();
  TestBed.inject(OfferEventsService).initializeLiveEventsConnection();
  const reconnect = () => {
    feedState.restoreConnection();
    operator.connect();
  };
  reconnect();
  answer('disabled-feeds', []);
  answer('changes', []);

  feedState.loseConnection();
  vi.advanceTimersByTime(1000);
  expect(service.isFeedDisabled('PM'), 'a short break').toBe(false);
  vi.advanceTimersByTime(1000);
  expect(service.isFeedDisabled('PM')).toBe(true);
  expect(service.isFeedDisabled('ASKED FOR LATER')).toBe(true);

  reconnect();
  answer('disabled-feeds', []);
  expect(service.isFeedDisabled('PM'), 'changes may be missing').toBe(true);
  answer('changes', []);
  expect(service.isFeedDisabled('PM')).toBe(false);
});
