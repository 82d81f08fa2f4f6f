import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { mergeAll } from 'rxjs';
import type { PlayerReply } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { providePlatform } from '../../platform/platform.fixture';
import type { TicketGift } from '../../platform/ticket/bet-slip';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { slipOf } from '../../platform/ticket/slip.fixture';
import { updateOdd } from '../../platform/ticket/slip-odds';
import { TicketGiftService } from '../../platform/ticket/ticket-gift.service';
import { TicketOrdersService } from '../../platform/ticket/ticket-orders.service';
import { TicketSubmissionService } from '../../platform/ticket/ticket-submission.service';
import { TicketService } from '../../platform/ticket/ticket.service';
import { playedTicket } from '../played/ticket.fixture';
import { GiftStakeService } from './gift-stake.service';

const start = () => TestBed.configureTestingModule({ providers: providePlatform() });
const offer = (gift: TicketGift | null) => TestBed.inject(TicketGiftService).gift.publish(gift);
const logIn = () =>
  TestBed.inject(UserInfoService).accept({
    userInfo: { uuid: 'ana' },
    homePage: null,
  } as PlayerReply);
const reload = () => {
  TestBed.resetTestingModule();
  start();
};

describe('a gift of 500 in place of a stake of 20', () => {
  beforeEach(() => {
    start();
    TestBed.inject(OpenSlip).edit(() => slipOf(20, [1.5], [2]));
    offer({ amount: 500, minNumOfMatches: 2, minOddsPerTip: 1 });
    TestBed.inject(GiftStakeService).toggle();
    TestBed.tick();
    expect(TestBed.inject(OpenSlip).payin).toBe(500);
  });
  afterEach(() => localStorage.clear());

  it.each([
    { end: 'its switch', happen: () => TestBed.inject(GiftStakeService).toggle() },
    { end: 'too few picks', happen: () => TestBed.inject(TicketService).removeTip(1, 11) },
    { end: 'its withdrawal', happen: () => offer(null) },
    { end: 'a reload', happen: reload },
    {
      end: 'a proposal of the operator that the gift does not fit',
      happen: () =>
        TestBed.inject(TicketService).copyTicketFromITicket(
          playedTicket({ payIn: 400, banAuthId: 'denied' }),
        ),
    },
  ])('gives the 20 back after $end', ({ happen }) => {
    happen();
    TestBed.tick();

    expect(TestBed.inject(GiftStakeService).isOn()).toBe(false);
    expect(TestBed.inject(OpenSlip).payin).toBe(20);
  });

  it('stays on while an odd is closed for a moment', () => {
    const update = { matchCode: 1, pickCode: 11, odd: 0 };
    TestBed.inject(OpenSlip).change((slip) => updateOdd(slip, update, false));
    TestBed.tick();

    expect(TestBed.inject(GiftStakeService).isOn()).toBe(true);
  });

  it('pays its whole amount again when the operator refuses the stake that he had proposed', () => {
    offer({ amount: 500, minNumOfMatches: 1, minOddsPerTip: 1 });
    const slip = TestBed.inject(OpenSlip);
    const proposal = playedTicket({ payIn: 400, banAuthId: 'denied' });
    TestBed.inject(TicketService).copyTicketFromITicket(proposal);
    slip.lock(true);
    TestBed.tick();
    expect(slip.payin).toBe(400);

    slip.lock(false);
    TestBed.tick();

    expect(slip.payin).toBe(500);
  });

  it('counts as the bet that was sent, even when the page is reloaded before the answer', () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    logIn();
    TestBed.inject(TicketSubmissionService);
    TestBed.inject(TicketService).saveTicket(false, false, false, undefined, true);
    reload();
    vi.advanceTimersByTime(1000);
    const orders = TestBed.inject(TicketOrdersService);
    orders.untold.pipe(mergeAll()).subscribe();
    logIn();

    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('/result'))
      .flush({ outcome: 'placed', ticketUuid: 'T1', message: 'Placed' });

    expect(orders.isSlipNewer()).toBe(false);
  });
});
