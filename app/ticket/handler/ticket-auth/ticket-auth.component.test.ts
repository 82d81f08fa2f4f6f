import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of } from 'rxjs';
import type { PlayerReply } from '../../../platform/account/player-records';
import { UserInfoService } from '../../../platform/account/user-info.service';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { OpenSlip } from '../../../platform/ticket/open-slip';
import { slipOf } from '../../../platform/ticket/slip.fixture';
import { toStoredSlip } from '../../../platform/ticket/stored-slip';
import { TicketAuthService } from '../../../platform/ticket/ticket-auth.service';
import { TicketMessagesService } from '../../../platform/ticket/ticket-messages.service';
import { TicketSubmissionService } from '../../../platform/ticket/ticket-submission.service';
import { playedMatch, playedTicket } from '../../played/ticket.fixture';
import { TicketAuthComponent } from './ticket-auth.component';
import { UnansweredChangeService } from './unanswered-change.service';

const live = 'OVIX_AUTH_CHANGED_LIVE_TICKET_IUSER_DURATION';
const prematch = 'OVIX_AUTH_CHANGED_TICKET_IUSER_DURATION';

describe('a changed ticket without an answer', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    GlobalConfig.parameterValueMap = {};
  });

  it.each<{ ticketType: string; parameters: Record<string, number>; seconds: number }>([
    { ticketType: 'OVIX', parameters: {}, seconds: 60 },
    { ticketType: 'OVIX', parameters: { [prematch]: 3 }, seconds: 180 },
    { ticketType: 'ZUPO', parameters: { [prematch]: 3 }, seconds: 30 },
    { ticketType: 'ZUPO', parameters: { [live]: 45 }, seconds: 45 },
    { ticketType: 'ZUPO', parameters: { [live]: 0 }, seconds: 0 },
    { ticketType: 'ZEVA', parameters: { [live]: 45, [prematch]: 3 }, seconds: 30 },
  ])('$ticketType with $parameters closes after $seconds s', async (given) => {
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

describe('the question about a changed ticket', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
    sessionStorage.clear();
  });

  const told = (message: string) => ({ ovixResponseStatus: 'ERROR', message });
  const isLookUp = ({ url }: { url: string }) => url.endsWith('/found/T1');
  const logOut = () => TestBed.inject(AuthStateService).end();

  const logIn = (uuid: string) =>
    TestBed.inject(UserInfoService).accept({ userInfo: { uuid }, homePage: null } as PlayerReply);

  async function show({ denied = true } = {}) {
    const dismiss = vi.fn();
    TestBed.configureTestingModule({
      providers: [providePlatform(), { provide: IonModalToken, useValue: { dismiss } }],
    });
    TestBed.inject(TicketSubmissionService);
    const fixture = TestBed.createComponent(TicketAuthComponent);
    fixture.componentRef.setInput('ticketUuid', 'T1');
    fixture.componentRef.setInput('denied', denied);
    const changes = TestBed.inject(UnansweredChangeService);
    changes.remember('T1');
    fixture.componentRef.setInput('overtaken', changes.overtaken);
    await vi.advanceTimersByTimeAsync(100);
    const request = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
      url.endsWith('T1'),
    );
    return { dismiss, request, element: fixture.nativeElement as HTMLElement };
  }

  it.each<{ cause: string; happen: (request: TestRequest) => void }>([
    { cause: 'no connection', happen: (request) => request.error(new ProgressEvent('error')) },
    {
      cause: 'a refusal',
      happen: (request) => request.flush('', { status: 404, statusText: 'Gone' }),
    },
    { cause: 'a logout', happen: logOut },
  ])('says that it cannot be shown after $cause', async ({ happen }) => {
    const { dismiss, request } = await show();

    happen(request);
    await vi.advanceTimersByTimeAsync(15_000);

    expect(dismiss).toHaveBeenCalledExactlyOnceWith(told('ticket.change_not_shown'));
  });

  it('closes when the session ends', async () => {
    const { dismiss, request } = await show();
    request.flush({ ITicketList: [playedTicket(), playedTicket()] });

    logOut();

    expect(dismiss).toHaveBeenCalledExactlyOnceWith();
  });

  it('closes when another player logs in while the answer is on its way', async () => {
    const { dismiss, request, element } = await show({ denied: false });
    logIn('ana');
    request.flush({ ITicketList: [playedTicket(), playedTicket()] });
    await vi.advanceTimersByTimeAsync(600);
    element.querySelector<HTMLElement>('.btn--main')!.click();
    expect(dismiss).not.toHaveBeenCalled();

    logIn('boris');

    expect(dismiss).toHaveBeenCalledExactlyOnceWith(undefined);
  });

  it.each([
    { end: 'its time', found: { creationDate: null }, told: ['ticket.change_not_answered'] },
    { end: 'its time and a "yes" in another tab', found: playedTicket(), told: [] },
    { end: 'its time, without a connection', told: ['ticket.change_not_checked'] },
  ])('tells $told after $end', async ({ found, told }) => {
    const { request } = await show();
    const messages: string[] = [];
    TestBed.inject(TicketMessagesService)
      .ticketAlertSubscribe()
      .subscribe(({ message }) => messages.push(message));
    request.flush({ ITicketList: [playedTicket(), playedTicket({ ticketType: 'OVIX' })] });

    await vi.advanceTimersByTimeAsync(60_000);
    const question = TestBed.inject(HttpTestingController).expectOne(isLookUp);
    if (found) question.flush({ ITicket: found });
    await vi.advanceTimersByTimeAsync(3000);

    expect(messages).toEqual(told);
  });

  it('is not looked up by the next page once the player has answered', async () => {
    const { request, element } = await show();
    request.flush({ ITicketList: [playedTicket(), playedTicket()] });
    await vi.advanceTimersByTimeAsync(600);
    element.querySelector<HTMLElement>('.btn--danger')!.click();

    TestBed.inject(UnansweredChangeService).tell();

    TestBed.inject(HttpTestingController).expectNone(isLookUp);
  });

  it('is not looked up by another tab that showed it too, once the player has accepted', async () => {
    const { request, element } = await show();
    request.flush({ ITicketList: [playedTicket(), playedTicket()] });
    await vi.advanceTimersByTimeAsync(600);
    element.querySelector<HTMLElement>('.btn--main')!.click();

    const otherTab = TestBed.runInInjectionContext(() => new UnansweredChangeService());
    otherTab.remember('T1');
    otherTab.tell();

    TestBed.inject(HttpTestingController).expectNone(isLookUp);
  });

  it.each([
    {
      does: 'places the slip',
      key: 'platform.money.ana.ticket.O2',
      value: { id: 'O2', note: {} },
    },
    { does: 'has placed the slip', key: 'platform.slip', value: toStoredSlip(slipOf(20)) },
  ])('can no longer be accepted when another tab $does', async ({ key, value }) => {
    const { dismiss, request, element } = await show();
    const announce = vi.spyOn(TestBed.inject(TicketMessagesService), 'announce');
    logIn('ana');
    TestBed.inject(OpenSlip).change(() => slipOf(100, [1.5]));
    request.flush({ ITicketList: [playedTicket(), playedTicket()] });
    await vi.advanceTimersByTimeAsync(600);

    localStorage.setItem(key, JSON.stringify(value));
    dispatchEvent(new StorageEvent('storage', { key }));
    element.querySelector<HTMLElement>('.btn--main')!.click();

    expect(dismiss).toHaveBeenCalledExactlyOnceWith();
    expect(announce).toHaveBeenCalledExactlyOnceWith({
      message: 'ticket.change_overtaken',
      alertMark: 'info',
    });
    TestBed.inject(HttpTestingController).expectNone(({ url }) => url.includes('/orders/'));
  });

  it('says that nothing was placed when its match has begun', async () => {
    const { dismiss, request, element } = await show();
    const ticketStatusMatch = [playedMatch({ status: 1 })];
    const begun = playedTicket({
      ticketStatusSystem: [{ id: 'fix', caption: '1/1', hits: [1], ticketStatusMatch }],
    });
    request.flush({ ITicketList: [begun, begun] });
    await vi.advanceTimersByTimeAsync(600);

    element.querySelector<HTMLElement>('.btn--main')!.click();

    expect(dismiss).toHaveBeenCalledExactlyOnceWith(told('ticket.change_not_sent'));
  });
});
