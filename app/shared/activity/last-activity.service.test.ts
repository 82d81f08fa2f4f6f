import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { LastActivityService } from './last-activity.service';

const gapKey = 'lastActivity.throttleTime.minutes';
const secondMs = 1000;
const start = new Date(2026, 2, 8, 12).getTime();

function started(minutes?: string): { service: LastActivityService; events: number[] } {
  if (minutes !== undefined) GlobalConfig.icParams[gapKey] = minutes;
  const service = TestBed.inject(LastActivityService);
  const events: number[] = [];
  service.getLastActivityAsObs().subscribe((time) => {
    if (time !== null) events.push((time - start) / secondMs);
  });
  service.init();
  return { service, events };
}

function clickAt(seconds: number): void {
  vi.setSystemTime(start + seconds * secondMs);
  document.body.click();
}

describe('LastActivityService', () => {
  beforeEach(() => vi.useFakeTimers({ now: start }));
  afterEach(() => {
    TestBed.resetTestingModule();
    vi.useRealTimers();
    delete GlobalConfig.icParams[gapKey];
  });

  it.each([
    { minutes: undefined, seconds: 60, events: [] },
    { minutes: undefined, seconds: 61, events: [61] },
    { minutes: '5', seconds: 299, events: [] },
    { minutes: '5', seconds: 301, events: [301] },
    { minutes: '0', seconds: 9000, events: [] },
    { minutes: 'never', seconds: 61, events: [61] },
  ])('with a gap of $minutes, activity after $seconds s tells $events', (given) => {
    const { events } = started(given.minutes);

    clickAt(given.seconds);

    expect(events).toEqual(given.events);
  });

  it('writes the store once for many movements', () => {
    started();
    const write = vi.spyOn(Storage.prototype, 'setItem');

    for (const seconds of [1, 2, 30, 59]) clickAt(seconds);

    expect(write).toHaveBeenCalledOnce();
  });

  it('counts activity in another tab without telling it', () => {
    const { events } = started();
    localStorage.setItem('last-activity', new Date(start + 90 * secondMs).toString());

    clickAt(100);

    expect(events).toEqual([]);
  });
});
