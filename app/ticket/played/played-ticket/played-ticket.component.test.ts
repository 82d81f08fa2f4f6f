import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { NavController } from '@ionic/angular/nav-controller';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import { providePlatform } from '../../../platform/platform.fixture';
import type { PlayedTicket } from '../../../platform/ticket/played-ticket';
import { PrepayoutHelperService } from '../../../platform/ticket/prepayout-helper.service';
import { TicketService } from '../../../platform/ticket/ticket.service';
import { TicketHandlerService } from '../../handler/ticket-handler.service';
import { playedTicket } from '../ticket.fixture';
import { PlayedTicketComponent } from './played-ticket.component';

const forSale = { prepaymentAllowed: true, proposedCashout: 90, prepaymentToken: 'offer' };
const firstHalf = (home: number) => ({
  phase: 'FIRST_HALF',
  homeStat: { CURRENT_SCORE: home },
  awayStat: { CURRENT_SCORE: 0 },
});

async function showTicket(fields: Partial<PlayedTicket>, inputs: object = {}, liveRound?: number) {
  const round = signal(liveRound);
  const results = signal<object | undefined>(undefined);
  const feed = { getCurrentRound: round, getLiveHeader: results, getLiveResults: results };
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      { provide: IonModalToken, useValue: {} },
      { provide: NavController, useValue: {} },
      { provide: TicketService, useValue: { checkTicketForCopy: () => true } },
      {
        provide: TicketHandlerService,
        useValue: { expectEvents: () => undefined, isListening: () => true },
      },
      { provide: LiveMessageProcessorService, useValue: feed },
    ],
  });
  vi.spyOn(TestBed.inject(PrepayoutHelperService), 'showPrePayout').mockReturnValue(true);
  const fixture = TestBed.createComponent(PlayedTicketComponent);
  for (const [name, value] of Object.entries({ ticket: playedTicket(fields), ...inputs })) {
    fixture.componentRef.setInput(name, value);
  }
  const element = fixture.nativeElement as HTMLElement;
  const text = async () => {
    await fixture.whenStable();
    return element.textContent.replace(/\s+/g, ' ');
  };
  return { element, text, round, results };
}

describe('a played ticket', () => {
  afterEach(() => delete GlobalConfig.icParams['enableBarcodeExpressTicket']);

  it.each([
    { name: 'open', isOffered: true },
    { name: 'cashed out', fields: { prepayment: true } },
    { name: 'without an amount', fields: { proposedCashout: 0 } },
    { name: 'from elsewhere', fields: { ticketType: 'BET' } },
    { name: 'of the bet builder', fields: { betBuilder: true } },
    { name: 'found by its code', inputs: { ticketScanned: true } },
    { name: 'beside the amount of an offer', inputs: { isAuth: true } },
  ])('offers cash-out when it can be sold: $name', async ({ fields, inputs, isOffered }) => {
    const { text } = await showTicket({ ...forSale, ...fields }, inputs);
    expect((await text()).includes('ticket.prepayout.take')).toBe(isOffered ?? false);
  });

  it.each([
    { name: 'is placed', inputs: {}, bells: 1 },
    { name: 'waits for consent', inputs: { ticketAuth: playedTicket() }, bells: 0 },
  ])('has $bells bells on a match while it $name', async ({ inputs, bells }) => {
    const { element, text } = await showTicket({}, inputs);
    await text();
    expect(element.querySelectorAll('tq-played-match tq-result-bell')).toHaveLength(bells);
  });

  it('shows an express ticket without money, and with its code in bars', async () => {
    GlobalConfig.icParams['enableBarcodeExpressTicket'] = 'true';
    const { element, text } = await showTicket(forSale, { isExpress: true });

    await vi.waitFor(() => expect(element.querySelectorAll('rect').length).toBeGreaterThan(30), {
      timeout: 10_000,
    });
    expect(await text()).toContain('48-2207-1153');
    expect(await text()).not.toMatch(/ID:|1\.85|total-steak|prepayout/);
  });

  it.each([
    { address: 'https://contest.example/', isShown: true },
    { address: 'tel:0901234', isShown: false },
  ])('leads to the contest at $address: $isShown', async ({ address, isShown }) => {
    const { text } = await showTicket({ extContestRegUrl: address });
    expect((await text()).includes('played_ticket.ext_contest')).toBe(isShown);
  });

  it('follows the score of a match that starts, and keeps the last one', async () => {
    const { text, results } = await showTicket({ round: 7 }, {}, 7);
    expect(await text()).not.toContain(' : ');
    results.set(firstHalf(0));
    expect(await text()).toContain('0 : 0');
    results.set(firstHalf(1));
    expect(await text()).toContain('1 : 0');
    results.set(undefined);
    expect(await text()).toContain('1 : 0');
  });

  it.each([
    { name: 'belongs to another round', atOpening: 8, later: 8 },
    { name: 'was opened between two rounds', atOpening: undefined, later: 7 },
  ])('takes no score from the feed when it $name', async ({ atOpening, later }) => {
    const { text, results, round } = await showTicket({ round: 7 }, {}, atOpening);
    round.set(later);
    results.set(firstHalf(1));
    expect(await text()).not.toContain('1 : 0');
  });
});
