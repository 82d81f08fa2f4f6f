import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import type { BetPick } from '../../../platform/offer/offer-records';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { LiveOddComponent } from './live-odd.component';

const match = signal({ matchCode: 1 });
const odd = signal<number | undefined>(1.8);

function showOdd(inputs: object, betPick?: Partial<BetPick>) {
  const followed = { match, locked: () => false, openOdd: odd };
  const ticket = { hasLiveBetPickCodeForMatch: () => false };
  TestBed.configureTestingModule({
    providers: [
      { provide: BetPickService, useValue: { getBetPickByKey: () => betPick } },
      { provide: TicketService, useValue: ticket },
    ],
  });
  const fixture = TestBed.createComponent(LiveOddComponent);
  const all = { followed, tipTypeCode: 1, specValue: '', group: { id: 1 }, ...inputs };
  for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
  return fixture.nativeElement as HTMLElement;
}

it('marks a changed price for three seconds, also when the page has shown another match before', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const element = showOdd({});
  const markAfter = async (ms: number): Promise<string | undefined> => {
    await vi.advanceTimersByTimeAsync(ms);
    TestBed.tick();
    const { classList } = element.querySelector('button')!;
    return ['up', 'down'].find((mark) => classList.contains(mark));
  };
  expect(await markAfter(0)).toBeUndefined();

  odd.set(1.9);
  expect(await markAfter(0)).toBe('up');
  match.set({ matchCode: 2 });
  odd.set(2.5);
  expect(await markAfter(2000)).toBeUndefined();
  odd.set(2.4);
  expect(await markAfter(0)).toBe('down');
  expect(await markAfter(2900)).toBe('down');
  expect(await markAfter(100)).toBeUndefined();
});

it('keeps its caption while it is closed, and shows "-"', () => {
  odd.set(undefined);
  const element = showOdd({ showCaption: true }, { caption: 'Da' });
  TestBed.tick();
  expect(element.textContent).toMatch(/^\s*Da\s*-\s*$/);
});

it.each([
  { name: 'in the words of the pick', specValue: 'from=1|to=15', shown: '(1. - 15. min)' },
  { name: 'as it is', specValue: '2.5', shown: '(2.5)' },
  { name: 'not at all when there is none', specValue: 'NULL', shown: undefined },
])('has the special value after its caption: $name', ({ specValue, shown }) => {
  const inputs = { specValue, showCaption: true, displaySpecialValue: true };
  const element = showOdd(inputs, { caption: 'Da', displaySpecifiers: '{from}. - {to}. min' });
  TestBed.tick();
  expect(element.querySelector('.odd-btn--special-value')?.textContent).toBe(shown);
});
