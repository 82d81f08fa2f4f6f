import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of } from 'rxjs';
import { GlobalConfig } from '../../../platform/start-up/global-config';
import { providePlatform } from '../../../platform/testing';
import { TicketAuthService } from '../../../platform/ticket/ticket-auth.service';
import { TicketAuthComponent } from './ticket-auth.component';

const live = 'OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION';
const prematch = 'OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION';

describe('a changed ticket without an answer', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<{ ticketType: string; parameters: Record<string, number>; seconds: number }>([
    { ticketType: 'OVIX', parameters: {}, seconds: 60 },
    { ticketType: 'OVIX', parameters: { [prematch]: 3 }, seconds: 180 },
    { ticketType: 'ZUPO', parameters: { [prematch]: 3 }, seconds: 30 },
    { ticketType: 'ZUPO', parameters: { [live]: 45 }, seconds: 45 },
    { ticketType: 'ZUPO', parameters: { [live]: 0 }, seconds: 0 },
    { ticketType: 'ZEVA', parameters: { [live]: 45, [prematch]: 3 }, seconds: 30 },
  ])('$ticketType with $parameters goes after $seconds s', async (given) => {
    GlobalConfig.parameterValueMap = Object.fromEntries(
      Object.entries(given.parameters).map(([name, value]) => [name, { value }]),
    );
    const dismiss = vi.fn();
    const reply = { ITicketList: [{}, { ticketType: given.ticketType }] };
    TestBed.configureTestingModule({
      providers: [
        providePlatform(),
        { provide: IonModalToken, useValue: { dismiss } },
        {
          provide: TicketAuthService,
          useValue: { getTicketAuthByUuid: () => of(reply) },
        },
      ],
    }).overrideComponent(TicketAuthComponent, {
      set: { imports: [], template: '' },
    });
    const fixture = TestBed.createComponent(TicketAuthComponent);
    fixture.componentRef.setInput('ticketUuid', 'T1');
    fixture.detectChanges();

    await vi.advanceTimersByTimeAsync(Math.max(0, given.seconds * 1000 - 1));
    if (given.seconds > 0) expect(dismiss).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith();
  });
});
