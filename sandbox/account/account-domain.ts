import type { DatabaseSync } from 'node:sqlite';
import type { Configuration } from '../../app/platform/base/configuration/global-config.ts';
import type { Operator } from '../operator.ts';
import type { Clock } from '../server/clock.ts';
import type { SocketHub } from '../server/socket-hub.ts';
import { balancesDomain, Bonuses } from './balances.ts';
import { Breaks, breaksDomain } from './breaks.ts';
import { AttemptLimit, GuessLimit } from './attempt-limit.ts';
import { BankAccounts, bankAccountsDomain } from './bank-accounts.ts';
import { blinkingDomain } from './blinking.ts';
import { countriesDomain } from './countries.ts';
import { addDemoPlayers } from './demo-players.ts';
import { Documents, documentsDomain } from './documents.ts';
import { giftsDomain } from './gift-requests.ts';
import { Gifts } from './gifts.ts';
import { Ledger } from './ledger.ts';
import { loginDomain } from './login.ts';
import { Mailbox, mailboxDomain } from './mailbox.ts';
import { MoneyResults, MovementOwners } from './money-results.ts';
import { newPlayersDomain } from './new-players.ts';
import { type News, Notifications, notificationsDomain } from './notifications.ts';
import { OneTimeCodes } from './one-time-codes.ts';
import { passwordChangeDomain } from './password-change.ts';
import { Players } from './players.ts';
import { OwnLimits, ownLimitsDomain } from './own-limits.ts';
import { profileDomain } from './profile.ts';
import { registrationDomain } from './registration.ts';
import { SavedCards, savedCardsDomain } from './saved-cards.ts';
import { Sessions } from './sessions.ts';
import { pushTopicsDomain } from './push-topics.ts';
import { settingsDomain } from './settings.ts';

/** Everything that the operator stores about its players. */
export class Accounts {
  readonly sessions: Sessions;
  readonly oneTimeCodes: OneTimeCodes;
  readonly players: Players;
  readonly passwordGuesses: GuessLimit;
  /** For questions whose answer tells who is a player. Otherwise a program could ask for a whole list. */
  readonly questionLimit: AttemptLimit;
  readonly ledger: Ledger;
  readonly moneyResults: MoneyResults;
  readonly movementOwners: MovementOwners;
  readonly limits: OwnLimits;
  readonly breaks: Breaks;
  readonly bonuses: Bonuses;
  readonly documents: Documents;
  readonly gifts: Gifts;
  readonly notifications: Notifications;
  readonly mailbox: Mailbox;
  /** For mails that anybody can have sent to any address: each sender only a few to each. */
  readonly mailLimit: AttemptLimit;
  readonly savedCards: SavedCards;
  readonly bankAccounts: BankAccounts;

  constructor(
    database: DatabaseSync,
    clock: Clock,
    sockets: SocketHub,
    configuration: Configuration,
  ) {
    this.sessions = new Sessions(database, clock);
    this.oneTimeCodes = new OneTimeCodes(database, clock);
    this.players = new Players(database, this.sessions, sockets);
    this.passwordGuesses = new GuessLimit(clock, 20_000);
    this.questionLimit = new AttemptLimit(clock, 60, 2_000);
    this.ledger = new Ledger(database, clock);
    this.moneyResults = new MoneyResults(database);
    this.movementOwners = new MovementOwners(database, this.sessions);
    this.limits = new OwnLimits(this.players, this.ledger, clock);
    this.breaks = new Breaks(this.players, clock, configuration);
    this.bonuses = new Bonuses(database, clock);
    this.documents = new Documents(database, clock);
    this.gifts = new Gifts(database, clock, this.ledger);
    this.notifications = new Notifications(database, clock);
    this.mailbox = new Mailbox(database, clock);
    this.mailLimit = new AttemptLimit(clock, 5, 10 * 60_000);
    this.savedCards = new SavedCards(database);
    this.bankAccounts = new BankAccounts(database, clock);
  }

  /** Tells a player something that stays among his notifications. */
  notify(player: string, news: News): void {
    this.notifications.add(player, { notificationType: 'INFO', ...news });
    this.players.tell(player, { kind: 'notification' });
  }

  /** Takes back what the player was told about something that is over. */
  retract(player: string, about: string): void {
    this.notifications.removeAbout(player, about);
    this.players.tell(player, { kind: 'notification' });
  }
}

export function accountDomain(operator: Operator): void {
  operator.api.check((call) => operator.accounts.movementOwners.check(call));
  loginDomain(operator);
  registrationDomain(operator);
  newPlayersDomain(operator);
  countriesDomain(operator);
  passwordChangeDomain(operator);
  profileDomain(operator);
  settingsDomain(operator);
  ownLimitsDomain(operator);
  breaksDomain(operator);
  pushTopicsDomain(operator);
  blinkingDomain(operator);
  documentsDomain(operator);
  bankAccountsDomain(operator);
  savedCardsDomain(operator);
  balancesDomain(operator);
  giftsDomain(operator);
  notificationsDomain(operator);
  mailboxDomain(operator);
  if (operator.accounts.players.isEmpty()) addDemoPlayers(operator.accounts);
}
