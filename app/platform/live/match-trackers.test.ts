import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { removeScript } from '../base/outside/outside-scripts';
import { settleScript } from '../platform.fixture';
import { BetGeniusLmtService } from './bet-genius-lmt.service';
import { BetRadarLmtService } from './bet-radar-lmt.service';

const script = 'https://tracker.example/lmt.js';
const page = globalThis as { matchTracker?: (...order: unknown[]) => void };

describe('BetRadarLmtService', () => {
  let service: BetRadarLmtService;
  let orders: string[];

  beforeEach(() => {
    Object.assign(GlobalConfig.icParams, { enable_lmt: 'true', lmtUrl: script });
    orders = [];
    page.matchTracker = (...order) => orders.push(order.join(' '));
    service = TestBed.inject(BetRadarLmtService);
  });

  afterEach(() => {
    removeScript(script);
    delete GlobalConfig.icParams['enable_lmt'];
    delete GlobalConfig.icParams['lmtUrl'];
    delete page.matchTracker;
  });

  it('draws one widget for a match, however often it is asked for', async () => {
    const first = service.addWidget('S', 7, 'match', 'MOBILE');
    const second = service.addWidget('S', 7, 'match', 'MOBILE');
    expect(second.state()).toBe('loading');
    service.removeWidget(first, 'S', 7, 'match');
    service.removeWidget(undefined, 'S', 7, 'match');
    await settleScript(script, 'load');
    await vi.waitFor(() => expect(second.state()).toBe('drawn'));
    expect(orders).toEqual([
      'addWidget S 7 match MOBILE',
      'removeWidget S 7 match',
      'addWidget S 7 match MOBILE',
    ]);

    service.removeWidget(second, 'S', 7, 'match');
    service.removeWidget(second, 'S', 7, 'match');
    await vi.waitFor(() => expect(orders.slice(3)).toEqual(['removeWidget S 7 match']));
  });

  it('reports that the script has failed, and loads it again for the next widget', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const lost = service.addWidget('S', 7, 'match', 'MOBILE');
    await settleScript(script, 'error');
    await vi.waitFor(() => expect(lost.state()).toBe('failed'));

    const next = service.addWidget('S', 7, 'match', 'MOBILE');
    await settleScript(script, 'load');
    await vi.waitFor(() => expect(next.state()).toBe('drawn'));
  });
});

describe('BetGeniusLmtService', () => {
  afterEach(() => {
    delete GlobalConfig.properties.betGeniusUrl;
    delete GlobalConfig.properties.betGeniusSports;
  });

  it.each([
    { url: 'https://genius.example/lmt?theme=1', sports: ['S'], id: 5, covers: true },
    { url: 'https://genius.example/lmt', sports: ['T'], id: 5, covers: false },
    { url: 'https://genius.example/lmt', sports: 'T#S', id: 5, covers: true },
    { url: 'https://genius.example/lmt', sports: 'SN#BV', id: 5, covers: false },
    { url: 'https://genius.example/lmt', sports: undefined, id: 5, covers: true },
    { url: 'https://genius.example/lmt', sports: undefined, id: undefined, covers: false },
    { url: undefined, sports: undefined, id: 5, covers: false },
    { url: 'javascript:alert(5)', sports: undefined, id: 5, covers: false },
  ])('$url for $sports covers match $id: $covers', ({ url, sports, id, covers }) => {
    Object.assign(GlobalConfig.properties, { betGeniusUrl: url, betGeniusSports: sports });
    expect(TestBed.inject(BetGeniusLmtService).hasBetGeniusLmt(id, 'S')).toBe(covers);
  });

  it('names the match in the address of the page', () => {
    const { getUrl } = TestBed.inject(BetGeniusLmtService);
    expect(getUrl(5)).toBe('');
    GlobalConfig.properties.betGeniusUrl = 'https://genius.example/lmt?theme=1';
    expect(getUrl(5)).toBe('https://genius.example/lmt?theme=1&match=5');
  });
});
