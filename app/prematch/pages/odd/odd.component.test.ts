import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { OddComponent } from './odd.component';

const betPick = { caption: 'Više', label: '$h - $a: više od %s', market: 1 };
const match = { matchCode: 7, sport: 'S', home: 'Partizan', away: 'OFK', leagueName: 'Superliga' };

async function showOdd(inputs: Record<string, unknown>) {
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: BetPickService,
        useValue: { getBetPickByKey: () => betPick, isBetPickDataReady: NEVER },
      },
    ],
  });
  const all = { match, tipTypeCode: 1, betPickGroupId: 10, oddValue: 1.85, ...inputs };
  const bindings = Object.entries(all).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(OddComponent, { bindings });
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  // Reads what is seen, and the rest in double brackets.
  const parts = [...button.querySelectorAll('span')].map(({ className, textContent }) =>
    className === 'visually-hidden' ? `[[${textContent}]]` : textContent,
  );
  return { text: button.hidden ? '' : parts.join(''), button };
}

it.each([
  { name: 'caption and value', inputs: {}, text: 'Više1.85' },
  { name: 'the special value', inputs: { specValue: '2.5' }, text: 'Više(2.5)1.85' },
  { name: 'no special value', inputs: { specValue: 'NULL' }, text: 'Više1.85' },
  { name: 'a lock', inputs: { locked: true }, text: 'Više-' },
  {
    name: 'its caption to screen readers alone',
    inputs: { showCaption: false, specValue: '2.5' },
    text: '[[Više]]1.85',
  },
  {
    name: 'specifiers in its place',
    inputs: { showCaption: false, displaySpecifiers: '15. min' },
    text: '[[Više]](15. min)1.85',
  },
  { name: 'its caption without a value', inputs: { oddValue: undefined }, text: 'Više-' },
  { name: 'nothing without a match', inputs: { match: null }, text: '' },
])('an odd button shows $name', async ({ inputs, text }) => {
  expect((await showOdd(inputs)).text).toBe(text);
});

it('an odd button tells its full name to pointers and screen readers', async () => {
  const { button } = await showOdd({ specValue: '2.5' });
  expect(button.title).toBe('Partizan - OFK: više od 2.5');
});
