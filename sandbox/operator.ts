import { DatabaseSync } from 'node:sqlite';
import { accountDomain, Accounts } from './account/account-domain.ts';
import type { Configuration } from '../app/platform/base/configuration/global-config.ts';
import type { LiveMessage } from '../app/platform/live/live-message.ts';
import { providersDomain } from './casino/games.ts';
import { homeRoomsDomain } from './casino/home-rooms.ts';
import { lobbiesDomain } from './casino/lobbies.ts';
import { gameFramesDomain } from './casino/game-frames.ts';
import { GameStarts, gameStartsDomain } from './casino/game-starts.ts';
import { Jackpots, jackpotsDomain } from './casino/jackpots.ts';
import { recommendedGamesDomain } from './casino/recommended-games.ts';
import { LobbyContent, roomsDomain } from './casino/rooms.ts';
import { tableLimitsDomain } from './casino/table-limits.ts';
import { tournamentsDomain } from './casino/tournaments.ts';
import { LiveOffer } from './live/live-offer.ts';
import { liveDomain } from './live/live.ts';
import { streamsDomain } from './live/streams.ts';
import { shopMapDomain } from './outside/shop-map.ts';
import { outsideScriptsDomain } from './outside/scripts.ts';
import { trackersDomain } from './outside/trackers.ts';
import { BettingShops, bettingShopsDomain } from './content/betting-shops.ts';
import { contentDomain } from './content/content-domain.ts';
import { offerDomain } from './offer/offer-domain.ts';
import { Offer } from './offer/offer.ts';
import { Api } from './server/api.ts';
import { Clock } from './server/clock.ts';
import { Faults } from './server/faults.ts';
import { Line } from './server/line.ts';
import { SocketHub, type SocketClient } from './server/socket-hub.ts';
import { allSecureDomain } from './payments/allsecure.ts';
import { Deposits, depositsDomain } from './payments/deposits.ts';
import { ipsDomain } from './payments/ips.ts';
import { monriDomain } from './payments/monri.ts';
import { paidElsewhereDomain } from './payments/paid-elsewhere.ts';
import { paytenDomain } from './payments/payten.ts';
import { providerTicketsDomain } from './payments/provider-tickets.ts';
import { qrCodesDomain } from './payments/qr-codes.ts';
import { transactionsDomain } from './payments/transactions.ts';
import { transfersDomain } from './payments/transfers.ts';
import { vouchersDomain } from './payments/vouchers.ts';
import { payoutDesksDomain } from './payments/payout-desks.ts';
import { withdrawalRequestsDomain } from './payments/withdrawal-requests.ts';
import { Withdrawals } from './payments/withdrawals.ts';
import { resultsDomain } from './results/results-domain.ts';
import { appReleaseDomain } from './start-up/app-release.ts';
import { connectionDomain } from './start-up/connection.ts';
import { configurationDomain, initialConfiguration } from './start-up/configuration.ts';
import { faultReportsDomain } from './start-up/fault-reports.ts';
import { imagesDomain } from './start-up/images.ts';
import { namesDomain } from './start-up/names.ts';
import { picturesDomain } from './start-up/pictures.ts';
import { toolbarDomain } from './start-up/toolbar.ts';
import { translationsDomain } from './start-up/translations.ts';
import { ticketDomain } from './ticket/ticket-domain.ts';
import { terminalDomain } from './terminal/terminal-domain.ts';
import { Terminals } from './terminal/terminals.ts';
import { Tickets } from './ticket/tickets.ts';

/** The sandbox operator, with everything that its domains share. */
export class Operator {
  readonly api = new Api();
  /** The addresses of the outside providers' copies, which are served on a second port. */
  readonly outside = new Api();
  readonly clock = new Clock();
  readonly faults = new Faults();
  readonly line = new Line();
  readonly sockets = new SocketHub(this.line, (token) => this.accounts.sessions.playerOf(token));
  readonly database: DatabaseSync;
  readonly accounts: Accounts;
  readonly deposits: Deposits;
  readonly withdrawals: Withdrawals;
  readonly offer: Offer;
  readonly live: LiveOffer;
  readonly tickets: Tickets;
  readonly shops = new BettingShops();
  readonly terminals: Terminals;
  readonly jackpots: Jackpots;
  readonly gameStarts: GameStarts;
  readonly lobbyContent = new LobbyContent();
  /** Makers of casino games that are switched off. */
  readonly disabledProviders = new Set<string>();
  readonly configuration: Configuration;
  /** Where the copies of outside providers answer. */
  readonly outsideAddress: string;
  private readonly rounds: NodeJS.Timeout[] = [];

  /** `database` is a file, or ":memory:" to keep nothing. */
  constructor(database: string, outsideAddress = '', languages?: string[]) {
    this.outsideAddress = outsideAddress;
    this.configuration = initialConfiguration(outsideAddress, languages);
    this.database = new DatabaseSync(database);
    this.database.exec('PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON;');
    this.accounts = new Accounts(this.database, this.clock, this.sockets, this.configuration);
    this.terminals = new Terminals(this.database);
    this.deposits = new Deposits(this.database, this.accounts, this.clock);
    this.withdrawals = new Withdrawals(this.database, this.accounts, this.clock);
    this.offer = new Offer(this.clock, (changes) => this.sockets.send({ kind: 'offer', changes }));
    this.live = new LiveOffer(
      this.clock,
      this.configuration.languages,
      (message) => this.tellLive(message),
      () => this.sockets.isFollowed('live-odds'),
      this.offer.disabledFeeds,
    );
    this.tickets = new Tickets(this);
    this.jackpots = new Jackpots(this);
    this.gameStarts = new GameStarts(this);
    configurationDomain(this);
    appReleaseDomain(this);
    connectionDomain(this);
    faultReportsDomain(this);
    outsideScriptsDomain(this);
    translationsDomain(this);
    namesDomain(this);
    picturesDomain(this);
    imagesDomain(this);
    toolbarDomain(this);
    lobbiesDomain(this);
    roomsDomain(this);
    homeRoomsDomain(this);
    providersDomain(this);
    tableLimitsDomain(this);
    accountDomain(this);
    recommendedGamesDomain(this);
    tournamentsDomain(this);
    gameStartsDomain(this);
    gameFramesDomain(this);
    jackpotsDomain(this);
    depositsDomain(this);
    allSecureDomain(this);
    paytenDomain(this);
    monriDomain(this);
    ipsDomain(this);
    qrCodesDomain(this);
    vouchersDomain(this);
    transfersDomain(this);
    paidElsewhereDomain(this);
    withdrawalRequestsDomain(this);
    transactionsDomain(this);
    payoutDesksDomain(this);
    providerTicketsDomain(this);
    liveDomain(this);
    streamsDomain(this);
    trackersDomain(this);
    offerDomain(this);
    ticketDomain(this);
    resultsDomain(this);
    contentDomain(this);
    bettingShopsDomain(this);
    shopMapDomain(this);
    terminalDomain(this);
  }

  /**
   * Sends odds only to clients that read them. The others get the same message without odds, so that
   * their version stays up to date.
   */
  private tellLive(message: LiveMessage): void {
    const readsOdds = ({ topics }: SocketClient) => topics.has('live-odds');
    this.sockets.send({ kind: 'live', ...message }, readsOdds);
    const matches = message.matches
      ?.map(({ odds: _odds, changedOdds: _changed, ...match }) => match)
      .filter((match) => Object.keys(match).length > 1);
    this.sockets.send({ kind: 'live', ...message, matches }, (client) => !readsOdds(client));
  }

  /** Repeats work for as long as this operator lives. */
  every(milliseconds: number, work: () => void): void {
    this.rounds.push(setInterval(work, milliseconds));
  }

  close(): void {
    this.rounds.forEach(clearInterval);
    this.sockets.detach();
    this.database.close();
  }
}
