import type { FreeBetBonus } from '../../app/platform/account/balance-records.ts';
import type { BankAccountVerificationStatus } from '../../app/platform/account/bank-account-records.ts';
import type { UserDetails } from '../../app/platform/account/player-records.ts';
import type { Accounts } from './account-domain.ts';
import { demoGifts, demoPromotion } from './demo-gifts.ts';
import { demoNotifications } from './demo-notifications.ts';
import { blankDetails, newcomer } from './newcomer.ts';
import { hashAtOnce } from './passwords.ts';
import type { NewPlayer, Player } from './players.ts';
import { cardSystems } from './saved-cards.ts';
import { readCard } from '../payments/test-cards.ts';
import { demoTicketUuid } from '../ticket/demo-tickets.ts';
import { mailActivation } from './registration.ts';

export const demoPassword = 'Demo1234';

interface DemoPlayer {
  /** Description in the list that is printed at start. */
  about: string;
  player: NewPlayer;
  /** What he has paid in and taken out lately, in hundredths. */
  transfers?: [hoursAgo: number, amount: number][];
}

/** A player who has finished his registration and is verified, except for the given differences. */
export function completePlayer(
  username: string,
  details: Partial<UserDetails> = {},
  rest: Partial<NewPlayer> = {},
): NewPlayer {
  const player = newcomer(`${username}@sorvanqwel.example`);
  return {
    ...player,
    username,
    activated: true,
    registrationStatus: null,
    documentStatus: 1,
    ...rest,
    details: {
      ...player.details,
      firstname: username[0].toUpperCase() + username.slice(1),
      lastname: 'Petrović',
      country: 'RS',
      city: 'Beograd',
      street: 'Kneza Miloša',
      streetNumber: '12',
      phoneNumber: '+381641234567',
      birthDay: 14,
      birthMonth: 3,
      birthYear: 1990,
      personalNumber: '1403990710018',
      smsNotification: true,
      emailNotification: true,
      ...details,
    },
  };
}

export const demoPlayers: DemoPlayer[] = [
  {
    about: 'money, free bet, gifts',
    transfers: [
      [12, 800_000],
      [4, 200_000],
    ],
    player: completePlayer(
      'demo',
      {
        firstname: 'Milica',
        lastname: 'Đorđević',
        gender: 'F',
        birthDay: 5,
        birthMonth: 9,
        birthYear: 1988,
        personalNumber: '0509988715025',
        bankAccount: '160000000012345654',
      },
      { ticketGift: { amount: 200, minNumOfMatches: 3, minOddsPerTip: 1.3 } },
    ),
  },
  {
    about: 'little money, no free bet, no gifts',
    transfers: [
      [12, 100_000],
      [11, -85_000],
    ],
    player: completePlayer('plain', {
      firstname: 'Nikola',
      nickname: 'Džoni',
      city: 'Novi Sad',
      personalNumber: '2107985800012',
      birthDay: 21,
      birthMonth: 7,
      birthYear: 1985,
    }),
  },
  {
    about: 'identity not verified: see /document-desk',
    transfers: [[12, 200_000]],
    player: completePlayer(
      'unverified',
      { firstname: 'Jelena', lastname: 'Ilić', gender: 'F', personalNumber: '1403990715028' },
      { documentStatus: 0 },
    ),
  },
  {
    about: 'first registration step only',
    player: completePlayer('firststep', blankDetails, {
      registrationStatus: 1,
      documentStatus: null,
    }),
  },
  {
    about: 'waits for approval',
    transfers: [[12, 50_000]],
    player: completePlayer(
      'waiting',
      { firstname: 'Marko', lastname: 'Savić', personalNumber: '1403990710026' },
      { registrationStatus: 4 },
    ),
  },
  {
    about: 'paused',
    transfers: [[12, 300_000]],
    player: completePlayer(
      'paused',
      { firstname: 'Ana', lastname: 'Kovač', gender: 'F', personalNumber: '1403990715036' },
      {
        pause: {
          sr: 'Vaš nalog je na pauzi. Isplata je moguća u svakom trenutku.',
          en: 'Your account is paused. You can withdraw your money at any time.',
        },
      },
    ),
  },
  {
    about: 'not activated: see /mailbox',
    player: completePlayer(
      'inactive',
      { personalNumber: '1403990710034' },
      { activated: false, registrationStatus: 1 },
    ),
  },
  {
    about: 'from Germany, without personal number, with a promotional gift',
    transfers: [[12, 500_000]],
    player: completePlayer('foreign', {
      firstname: 'Jonas',
      lastname: 'Weber',
      country: 'DE',
      city: 'München',
      street: 'Lindwurmstraße',
      streetNumber: '7',
      phoneNumber: '+4915112345678',
      personalNumber: '',
      idNumber: 'L01X00T47',
    }),
  },
];

const runningBonuses: FreeBetBonus[] = [
  {
    bonusAmount: 500,
    requiredTurnover: 5000,
    diff: 5000,
    expiryDate: null,
    minNumOfMatches: 3,
    minOddsPerTip: 1.5,
    turnoversCasinoPercent: null,
    turnoversFreebetAccount: false,
    turnoversOnlineAccount: true,
  },
  {
    bonusAmount: 1000,
    requiredTurnover: 10_000,
    diff: 2500,
    expiryDate: new Date(2035, 11, 31, 23, 59).getTime(),
    minNumOfMatches: null,
    minOddsPerTip: null,
    turnoversCasinoPercent: 50,
    turnoversFreebetAccount: true,
    turnoversOnlineAccount: false,
  },
];

const demoBankAccounts: [number: string, BankAccountVerificationStatus, hoursAgo: number][] = [
  ['160000000012345654', 'VERIFIED', 24],
  ['265000098765432114', 'VERIFIED', 48],
  ['205000000555000138', 'IN_PROGRESS', 3],
  ['205000000900123422', 'DENIED', 72],
];

/**
 * One hash for all demo players, calculated once. That is safe enough, because their
 * password is printed at start.
 */
let demoHash: string | undefined;

const hour = 3_600_000;

/** Fills an empty database with players in every state of an account. */
export function addDemoPlayers(accounts: Accounts): void {
  const { ledger, players } = accounts;
  demoHash ??= hashAtOnce(demoPassword);
  for (const { player, transfers = [] } of demoPlayers) {
    const added = players.add(player, demoHash);
    ledger.settle((book) => {
      for (const [hoursAgo, amount] of transfers) {
        const time = Date.now() - hoursAgo * hour;
        const type = amount > 0 ? 'IN' : 'OUT';
        book({ player: added.uuid, account: 'cash', amount, type, time });
      }
    });
    if (!added.activated) mailActivation(accounts, added, { language: 'sr' });
    if (added.username === 'demo') addExtras(accounts, added);
    if (added.username === 'foreign') accounts.gifts.grant(added.uuid, demoPromotion, true);
  }
}

function addExtras(accounts: Accounts, { uuid }: Player): void {
  const { bankAccounts, bonuses, gifts, ledger, limits, notifications, savedCards } = accounts;
  limits.set(uuid, 'deposite', 'weekly', 200_000);
  for (const amount of [500_000, 800_000]) limits.set(uuid, 'deposite', 'month', amount);
  ledger.settle((book) => book({ player: uuid, account: 'freebet', amount: 230_000, type: 'BON' }));
  for (const bonus of runningBonuses) bonuses.add(uuid, bonus);
  for (const number of ['4111111111111111', '5500000000000004']) {
    for (const system of cardSystems) savedCards.add(uuid, system, readCard(number)!);
  }
  for (const [number, status, hoursAgo] of demoBankAccounts) {
    bankAccounts.set(uuid, number, status, Date.now() - hoursAgo * hour);
  }
  for (const gift of demoGifts(Date.now())) gifts.grant(uuid, gift);
  for (const [place, { hoursAgo, ticket, ...news }] of demoNotifications.entries()) {
    const data = ticket === undefined ? undefined : { ticketUuid: demoTicketUuid(uuid, ticket) };
    notifications.add(uuid, { ...news, data }, { age: hoursAgo * hour, read: place > 1 });
  }
}
