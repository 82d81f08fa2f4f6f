import type { WithdrawalOrigin } from '../../app/platform/account/balance-records.ts';
import type { ActiveWithdrawalRequest } from '../../app/platform/account/balance-records.ts';
import {
  isOn,
  numberOf,
  type QuantityName,
} from '../../app/platform/base/configuration/settings.ts';
import { streetOf } from '../../app/platform/account/betting-shop-location.ts';
import { isVerified } from '../../app/platform/account/player-records.ts';
import type {
  CancelReply,
  WithdrawalRequest,
  WithdrawalRequestReply,
} from '../../app/platform/payments/withdrawal-records.ts';
import { toAmount } from '../account/balances.ts';
import { isRightNumber } from '../account/bank-accounts.ts';
import { movementId } from '../account/money-results.ts';
import type { News } from '../account/notifications.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import { optional, record, text } from '../server/fields.ts';
import { inLanguage, moment, money, type Localised } from '../server/localised.ts';
import { accepted, refused } from '../server/replies.ts';
import { readHundredths } from './deposits.ts';
import {
  methodOf,
  originOf,
  type NewWithdrawal,
  type Withdrawal,
  type WithdrawalMethod,
} from './withdrawals.ts';

/** A betting shop needs this long to have the money ready. */
const preparationMs = 30 * 60_000;

const limitNames: Record<WithdrawalMethod, [min: QuantityName, max: QuantityName]> = {
  'bank-account': [
    'OVIX_WITHDRAWAL_BANK_MIN_REQUEST_AMMOUNT',
    'OVIX_WITHDRAWAL_BANK_MAX_REQUEST_AMMOUNT',
  ],
  'betting-shop': [
    'OVIX_BETTING_SHOP_MIN_WITHDRAWAL_AMOUNT',
    'OVIX_BETTING_SHOP_MAX_WITHDRAWAL_AMOUNT',
  ],
  atm: ['OVIX_ATM_PAYTEN_MIN_WITHDRAWAL_AMOUNT', 'OVIX_ATM_PAYTEN_MAX_WITHDRAWAL_AMOUNT'],
};

/** Decides about the players' requests for their money. */
class WithdrawalRequests {
  private readonly operator: Operator;
  private readonly refusals: string[] = [];

  constructor(operator: Operator) {
    this.operator = operator;
  }

  refuseNext(reason: string): void {
    this.refusals.push(reason);
  }

  send(call: Call<WithdrawalRequest>): Promise<WithdrawalRequestReply> {
    const { moneyResults, players } = this.operator.accounts;
    const { uuid: player } = players.caller(call);
    const wanted = readRequest(player, call.body);
    const id = movementId(call);
    return moneyResults.once(id, () => {
      const refusal = this.refusals.shift() ?? this.findRefusal(wanted, call.language);
      if (refusal !== undefined) return { status: 'ERROR', msg: refusal };
      return this.begin(id, wanted, call.language);
    });
  }

  cancel(call: Call): Promise<CancelReply> {
    const { accounts, withdrawals } = this.operator;
    const { uuid: player } = accounts.players.caller(call);
    const id = movementId(call);
    return accounts.moneyResults.once(id, () => {
      const open = withdrawals.findOpen(player);
      if (open?.state !== 'open') {
        return refused(inLanguage(open ? reasons.tooLate : reasons.nothingOpen, call.language));
      }
      const reply = accepted(inLanguage(cancelled(open.amount), call.language));
      withdrawals.cancel(open, () => accounts.moneyResults.save(id, reply));
      return reply;
    });
  }

  private findRefusal(wanted: NewWithdrawal, language: string): string | undefined {
    const reason = this.findReason(wanted);
    return reason && inLanguage(reason, language);
  }

  /** Why the player cannot get this money. */
  private findReason({
    player,
    method,
    amount,
    account,
    location,
  }: NewWithdrawal): Localised | undefined {
    const { accounts, configuration, withdrawals } = this.operator;
    if (!isVerified(accounts.players.get(player))) return reasons.notVerified;
    if (!amount) return reasons.noAmount;
    const [min, max] = limitNames[method].map((name) => numberOf(name, configuration) ?? 0);
    if (toAmount(amount) < min || toAmount(amount) > max) return outsideLimits(min, max);
    if (method === 'bank-account' && !this.mayReceive(player, account)) return reasons.wrongAccount;
    if (method === 'betting-shop' && !this.paysOut(location)) return reasons.wrongShop;
    if (withdrawals.findOpen(player)) return reasons.secondOne;
    const { balance } = accounts.ledger.state(player, 'cash');
    return amount > balance ? tooLittleMoney(balance) : undefined;
  }

  /** Whether money of this player may go to this bank account. */
  private mayReceive(player: string, account: string): boolean {
    const { accounts, configuration } = this.operator;
    if (!isOn('enableBankAccountAdministration', configuration)) {
      return isRightNumber(configuration, account);
    }
    return accounts.bankAccounts.isVerified(player, account);
  }

  private paysOut(location: string | null): boolean {
    const shops = this.operator.shops.listForWithdrawal();
    return shops.some(({ betLocationCode }) => betLocationCode === location);
  }

  private begin(id: string, wanted: NewWithdrawal, language: string): WithdrawalRequestReply {
    const { accounts, configuration, withdrawals } = this.operator;
    const begun = withdrawals.begin(wanted, {
      isBlocking: !isOn('ENABLE_WITHDRAWAL_WITHOUT_BLOCKING_FUNDS', configuration),
      save: (withdrawal) => accounts.moneyResults.save(id, replyTo(withdrawal, language)),
    });
    // The client shows the code only until the player leaves the page.
    if (begun.code) accounts.notify(wanted.player, this.newsAbout(begun, readable(begun.code)));
    return replyTo(begun, language);
  }

  private newsAbout({ uuid, amount, location }: Withdrawal, code: string): News {
    const sum = money(toAmount(amount));
    const shop = this.operator.shops
      .listForWithdrawal()
      .find(({ betLocationCode }) => betLocationCode === location);
    const place = shop && `${shop.cityName}, ${streetOf(shop)}`;
    return {
      title: { sr: `Kod za isplatu ${sum}`, en: `Code for withdrawing ${sum}` },
      body: place
        ? { sr: `${code}, uplatno mesto ${place}`, en: `${code}, betting shop ${place}` }
        : { sr: `${code}, na bankomatu`, en: `${code}, at an ATM` },
      about: uuid,
    };
  }
}

export function withdrawalRequestsDomain(operator: Operator): void {
  const { api, withdrawals } = operator;
  const { ledger, moneyResults, players } = operator.accounts;
  const requests = new WithdrawalRequests(operator);
  withdrawalControls(operator, requests);

  /** The withdrawal that is not paid out yet. Null when there is none. */
  api.get('/ovix/account/withdrawal', (call): ActiveWithdrawalRequest | null => {
    const open = withdrawals.findOpen(players.caller(call).uuid);
    return open
      ? { amount: toAmount(open.amount), uuid: open.uuid, origin: originOf(open.method) }
      : null;
  });
  /** The cash balance, and how much is held for withdrawals. The client asks for it, but does not read the answer. */
  api.get('/ovix/profile/infoForWithdrawal.json', (call) => {
    const { balance, reserved } = ledger.state(players.caller(call).uuid, 'cash');
    return { balance: toAmount(balance), reserved: toAmount(reserved) };
  });

  /** Asks for money on a bank account, in a betting shop or at a cash machine. */
  api.post<WithdrawalRequest>('/ovix/payments/withdrawals', (call) => requests.send(call));
  /** Cancels the open withdrawal. */
  api.post('/ovix/payments/withdrawals/cancellations', (call) => requests.cancel(call));

  /** What became of a withdrawal. Needs no session, because it may have ended since the player's tap. */
  api.post('/ovix/payments/withdrawals/result', (call: Call): Promise<WithdrawalRequestReply> => {
    const msg = inLanguage(reasons.neverArrived, call.language);
    return moneyResults.once(movementId(call), () => ({ status: 'ERROR', msg }));
  });
  /** What became of the wish to cancel a withdrawal. Needs no session either. */
  api.post('/ovix/payments/withdrawals/cancellations/result', (call: Call): Promise<CancelReply> =>
    moneyResults.once(movementId(call), () =>
      refused(inLanguage(reasons.cancelNeverArrived, call.language)),
    ),
  );
}

function withdrawalControls(
  { api, accounts: { players }, withdrawals }: Operator,
  requests: WithdrawalRequests,
): void {
  const decisions: Record<string, (uuid: string) => unknown> = {
    approved: (uuid) => withdrawals.approve(uuid),
    refused: (uuid) => withdrawals.sendBack(uuid),
    paid: (uuid) => withdrawals.payOut(uuid),
  };
  api.control('withdrawal', 'decide', (body) => {
    const open = withdrawals.findOpen(players.named(text(body, 'player')).uuid);
    if (!open) throw new Refusal(404, 'This player has no open withdrawal');
    const decide = decisions[text(body, 'result')];
    if (!decide) throw new Refusal(400, '"result" must be "approved", "refused" or "paid"');
    decide(open.uuid);
  });
  api.control('withdrawal', 'refuse-next', (body) => requests.refuseNext(text(body, 'text')));
}

/** An unclear amount becomes 0. */
function readRequest(player: string, body: Call<WithdrawalRequest>['body']): NewWithdrawal {
  const origin = text(body, 'origin');
  if (!Object.hasOwn(methodOf, origin)) throw new Refusal(400, 'There is no such way to be paid');
  const method = methodOf[origin as WithdrawalOrigin];
  const isAtShop = method === 'betting-shop';
  const { amount } = record(body);
  return {
    player,
    method,
    amount: readHundredths(typeof amount === 'number' ? String(amount) : text(body, 'amount')) ?? 0,
    location: (isAtShop && optional(text, body, 'locationCode')) || null,
    account: optional(text, body, 'account') ?? '',
  };
}

function replyTo(withdrawal: Withdrawal, language: string): WithdrawalRequestReply {
  const { uuid, amount, code, method } = withdrawal;
  const reply = { status: 'OK', msg: inLanguage(sent[method](amount), language), uuid };
  if (!code) return reply;
  const readyAt = moment(withdrawal.begun + preparationMs);
  const delayMsg = method === 'atm' ? undefined : inLanguage(readyFrom(readyAt), language);
  return { ...reply, code: readable(code), delayMsg };
}

/** "4817 2093" */
const readable = (code: string): string => code.replace(/(\d{4})(?=\d)/g, '$1 ');

const sent: Record<WithdrawalMethod, (amount: number) => Localised> = {
  'bank-account': (amount) => ({
    sr: `Vaš zahtev za isplatu ${money(toAmount(amount))} je primljen. Novac stiže na Vaš račun u banci u roku od tri radna dana.`,
    en: `We have received your request for ${money(toAmount(amount))}. The money reaches your bank within three working days.`,
  }),
  'betting-shop': (amount) => ({
    sr: `Vaš zahtev za isplatu ${money(toAmount(amount))} na uplatnom mestu je primljen. Kod je i u Vašim obaveštenjima.`,
    en: `We have received your request for ${money(toAmount(amount))} at a betting shop. The code is among your notifications as well.`,
  }),
  atm: (amount) => ({
    sr: `Vaš zahtev za isplatu ${money(toAmount(amount))} na bankomatu je primljen. Kod je i u Vašim obaveštenjima.`,
    en: `We have received your request for ${money(toAmount(amount))} at an ATM. The code is among your notifications as well.`,
  }),
};

const readyFrom = ({ sr, en }: Localised): Localised => ({
  sr: `Novac možete da preuzmete od ${sr}, dok uplatno mesto radi.`,
  en: `You can take the money from ${en}, while the shop is open.`,
});

const cancelled = (amount: number): Localised => ({
  sr: `Isplata je otkazana. ${money(toAmount(amount))} je ponovo na Vašem računu.`,
  en: `The withdrawal is cancelled. You have ${money(toAmount(amount))} on your account again.`,
});

const outsideLimits = (min: number, max: number): Localised => ({
  sr: `Ovim putem možete da podignete od ${money(min)} do ${money(max)}.`,
  en: `This way you can withdraw from ${money(min)} to ${money(max)}.`,
});

const tooLittleMoney = (balance: number): Localised => ({
  sr: `Nemate dovoljno novca za ovu isplatu. Na Vašem računu je ${money(toAmount(balance))}.`,
  en: `You do not have enough money for this withdrawal. There is ${money(toAmount(balance))} on your account.`,
});

const reasons = {
  notVerified: {
    sr: 'Završite registraciju i potvrdite identitet da biste podigli novac.',
    en: 'Finish your registration and verify your identity to withdraw money.',
  },
  noAmount: {
    sr: 'Unesite iznos veći od nule, sa najviše dve decimale.',
    en: 'Enter an amount above zero, with two decimals at most.',
  },
  wrongAccount: {
    sr: 'Na ovaj račun ne možemo da isplatimo novac. Proverite ga ili ga prijavite kao svoj.',
    en: 'We cannot pay to this account. Please check it, or register it as yours.',
  },
  wrongShop: {
    sr: 'Ovo uplatno mesto ne isplaćuje novac. Izaberite drugo.',
    en: 'This betting shop does not pay out. Please choose another one.',
  },
  secondOne: {
    sr: 'Jedna Vaša isplata je još u toku. Sačekajte je ili je otkažite.',
    en: 'Another withdrawal of yours is still under way. Wait for it, or cancel it.',
  },
  tooLate: {
    sr: 'Ova isplata je već odobrena i ne može više da se otkaže.',
    en: 'This withdrawal is approved already and can no longer be cancelled.',
  },
  nothingOpen: {
    sr: 'Nemate isplatu koju možete da otkažete.',
    en: 'You have no withdrawal that could be cancelled.',
  },
  neverArrived: {
    sr: 'Isplata nije zatražena: zahtev nije stigao do nas. Vaš novac je na računu.',
    en: 'Nothing was withdrawn: the request never reached us. Your money is on your account.',
  },
  cancelNeverArrived: {
    sr: 'Isplata nije otkazana: zahtev nije stigao do nas. Pokušajte ponovo.',
    en: 'The withdrawal was not cancelled: the request never reached us. Please try again.',
  },
} satisfies Record<string, Localised>;
