import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { FeedStateService } from '../base/feed/feed-state.service';
import { OfferEventsService } from '../offer/offer-events.service';
import { OperatorMessages, providePlatform } from '../platform.fixture';
import { OdFeedService } from './od-feed.service';

function connect() {
  TestBed.configureTestingModule({ providers: providePlatform() });
  const requests = TestBed.inject(HttpTestingController);
  const answer = (name: string, body: object) =>
    requests.expectOne(({ url }) => url.endsWith(`/offer/${name}`)).flush(body);
  return { operator: TestBed.inject(OperatorMessages), answer };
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

it('only the feeds that the operator names are switched off', () => {
  const { operator, answer } = connect();
  const service = TestBed.inject(OdFeedService);
  service.init();
  operator.connect();
  answer('disabled-feeds', ['LIVE']);
  const off = () => ['LIVE', 'OTHER'].filter((feed) => service.isFeedDisabled(feed));
  expect(off()).toEqual(['LIVE']);

  operator.send('feeds', { disabled: ['OTHER'] });
  expect(off()).toEqual(['OTHER']);
});

it('a feed that is switched off is known soon, although the first connection takes long', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { answer } = connect();
  const service = TestBed.inject(OdFeedService);
  service.init();
  vi.advanceTimersByTime(2000);

  answer('disabled-feeds', ['LIVE']);
  expect(service.isFeedDisabled('LIVE')).toBe(true);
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
