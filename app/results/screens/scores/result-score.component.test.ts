import { TestBed } from '@angular/core/testing';
import { ResultScoreComponent, ScoreValue } from './result-score.component';

function showScore(homeValue: ScoreValue, awayValue: ScoreValue, flags: object = {}) {
  const fixture = TestBed.createComponent(ResultScoreComponent);
  const set = (values: object) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    return fixture.whenStable();
  };
  const element = fixture.nativeElement as HTMLElement;
  const sides = () => [...element.querySelectorAll('span')];
  return { set, element, sides, isShown: set({ homeValue, awayValue, ...flags }) };
}

it.each<{ home: ScoreValue; away: ScoreValue; flags?: object; shown: string[] | 'nothing' }>([
  { home: 2, away: 1, shown: ['2', '1'] },
  { home: undefined, away: '', shown: 'nothing' },
  { home: 0, away: 0, shown: 'nothing' },
  { home: 0, away: 0, flags: { showZero: true }, shown: ['0', '0'] },
  { home: '-1', away: '2', shown: 'nothing' },
  { home: '-1', away: '2', flags: { showUnknown: true }, shown: ['-', '2'] },
  { home: -2, away: -2, flags: { showUnknown: true }, shown: ['-', '-'] },
])('shows $shown for $home and $away with $flags', async ({ home, away, flags, shown }) => {
  const { element, sides, isShown } = showScore(home, away, flags);
  await isShown;
  const isHidden = element.classList.contains('display-none');
  expect(isHidden ? 'nothing' : sides().map(({ textContent }) => textContent)).toEqual(shown);
});

it('turns over only the side whose score has changed, for two seconds', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const { set, sides, isShown } = showScore(undefined, 1);
  const flips = () => sides().map(({ classList }) => classList.contains('flipInX'));
  await isShown;
  await set({ homeValue: 1 });
  expect(flips(), 'the first score').toEqual([false, false]);

  await set({ homeValue: 2 });
  expect(flips()).toEqual([true, false]);
  vi.advanceTimersByTime(2000);
  await set({});
  expect(flips()).toEqual([false, false]);
});
