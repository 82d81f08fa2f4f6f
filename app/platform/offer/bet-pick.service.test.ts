import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import { BetPickService } from './bet-pick.service';

const group = (id: number, sport: string, caption: string) => ({
  id,
  sport,
  tipTypes: [1],
  betPicks: [{ caption }],
});

function start() {
  TestBed.configureTestingModule({ providers: providePlatform() });
  const service = TestBed.inject(BetPickService);
  const requests = TestBed.inject(HttpTestingController);
  const captions: (string | undefined)[] = [];
  service.isBetPickDataReady.subscribe(() =>
    captions.push(service.getBetPickByKey('1_S')?.caption),
  );
  const requested = () => requests.match(({ url }) => url.endsWith('/offer/definitions'));
  return { service, captions, requested };
}

describe('the market definitions', () => {
  it('are complete when they are announced, and only the newest load counts', async () => {
    const { service, captions, requested } = start();

    const first = service.initializeBetPick();
    const second = service.initializeBetPick();
    const [early, late] = requested();
    late.flush({ betLines: [], groups: [group(1, 'S', 'new')] });
    early.flush({ betLines: [], groups: [group(1, 'S', 'old')] });
    await Promise.all([first, second]);

    expect(captions).toEqual(['new']);
  });

  it('keep the picks of different sports and groups apart', async () => {
    const { service, requested } = start();
    const loaded = service.initializeBetPick();
    const groups = [group(1, 'S', 'home'), group(2, 'S', 'popular'), group(3, 'T', 'player')];
    requested()[0].flush({ betLines: [], groups });
    await loaded;

    expect(service.getBetPickByKey('1_S')?.caption).toBe('home');
    expect(service.getBetPickByKey('1_S', 2)?.caption).toBe('popular');
    expect(service.getBetPickByKey('1_T', '3')?.caption).toBe('player');
    expect(service.getBetPickByKey('1_undefined')).toBeUndefined();
    expect(service.getBetPickGroupByKey('2')?.id).toBe(2);
  });

  it('reject when they cannot be loaded, and announce nothing', async () => {
    vi.useFakeTimers();
    const { service, captions, requested } = start();
    const failure = expect(service.initializeBetPick()).rejects.toMatchObject({ status: 500 });

    for (let [request] = requested(); request; [request] = requested()) {
      request.flush(null, { status: 500, statusText: '' });
      await vi.advanceTimersByTimeAsync(2000);
    }

    await failure;
    expect(captions).toEqual([]);
    vi.useRealTimers();
  });
});
