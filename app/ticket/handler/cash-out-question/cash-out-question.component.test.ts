import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { Subject } from 'rxjs';
import { providePlatform } from '../../../platform/platform.fixture';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { UserPlayedTicketsService } from '../../../platform/ticket/user-played-tickets.service';
import { playedTicket } from '../../played/ticket.fixture';
import { CashOutQuestionComponent } from './cash-out-question.component';

const request = {
  ticketUuid: 'T-1',
  ticketCode: '48-2207-1153',
  proposedCashout: 90,
  prepaymentToken: 'first',
};

describe('the question before a cash-out', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    { change: 'fallen', proposedCashout: 45, sold: [] },
    { change: 'come back lower', before: 0, proposedCashout: 45, sold: [] },
    { change: 'risen', proposedCashout: 120, sold: [120] },
    { change: 'stayed', proposedCashout: 90, ticketType: 'BET', sold: [90] },
  ])(
    'a tap after the price has $change sells $sold',
    async ({ before = 90, proposedCashout, ticketType = 'OVIX', sold }) => {
      const tickets = new Subject<PlayedTicket>();
      const dismiss = vi.fn();
      TestBed.configureTestingModule({
        providers: [
          providePlatform(),
          { provide: IonModalToken, useValue: { dismiss } },
          { provide: UserPlayedTicketsService, useValue: { followTicket: () => tickets } },
        ],
      });
      const fixture = TestBed.createComponent(CashOutQuestionComponent);
      fixture.componentRef.setInput('request', request);
      await vi.advanceTimersByTimeAsync(1000);
      const ok = (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.btn--gold')!;

      for (const price of [before, proposedCashout]) {
        const offer = { prepaymentAllowed: price > 0, proposedCashout: price };
        tickets.next(playedTicket({ ticketType, ...offer, prepaymentToken: 'second' }));
        await vi.advanceTimersByTimeAsync(100);
      }
      ok.click();

      expect(dismiss.mock.calls).toEqual(
        sold.map((amount) => [{ ...request, proposedCashout: amount, prepaymentToken: 'second' }]),
      );
    },
  );
});
