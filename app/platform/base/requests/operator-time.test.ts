import { compareClocks, operatorNow } from './operator-time';

const truth = Date.parse('2026-10-17T20:00:00Z');
const hourMs = 3_600_000;

describe('the operator’s time', () => {
  beforeEach(() => void vi.useFakeTimers());

  it.each([
    { name: 'a right one', wrongBy: 0, answerMs: 100 },
    { name: 'a right one on a slow line', wrongBy: 0, answerMs: 15_000 },
    { name: 'one that runs ahead', wrongBy: hourMs, answerMs: 100 },
    { name: 'one that is late', wrongBy: -hourMs, answerMs: 100 },
  ])('is known on a device with $name', ({ wrongBy, answerMs }) => {
    vi.setSystemTime(truth + wrongBy);
    const requestedAt = Date.now();
    vi.advanceTimersByTime(answerMs);
    compareClocks(new Date(truth + answerMs / 2).toUTCString(), requestedAt);
    expect(Math.abs(operatorNow() - truth - answerMs)).toBeLessThan(1000);
  });

  it('stays as it is without a readable answer', () => {
    const before = operatorNow();
    for (const date of [null, 'soon']) compareClocks(date, Date.now());
    expect(operatorNow()).toBe(before);
  });
});
