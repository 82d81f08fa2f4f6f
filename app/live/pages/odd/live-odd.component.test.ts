import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { LiveOddComponent } from './live-odd.component';

it('marks a changed price for three seconds, also when the page has shown another match before', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const match = signal({ matchCode: 1 });
  const odd = signal(1.8);
  const followed = { match, locked: () => false, openOdd: odd };
  const ticket = { hasLiveBetPickCodeForMatch: () => false };
  TestBed.configureTestingModule({
    providers: [
      { provide: BetPickService, useValue: { getBetPickByKey: () => undefined } },
      { provide: TicketService, useValue: ticket },
    ],
  });
  const fixture = TestBed.createComponent(LiveOddComponent);
  const inputs = { followed, tipTypeCode: 1, specValue: '', group: { id: 1 } };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const markAfter = async (ms: number): Promise<string | undefined> => {
    await vi.advanceTimersByTimeAsync(ms);
    TestBed.tick();
    const { classList } = (fixture.nativeElement as HTMLElement).querySelector('button')!;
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
