import { DatabaseSync } from 'node:sqlite';
import { accountDomain, Accounts } from './account/account-domain.ts';
import type { Configuration } from '../app/platform/start-up/global-config.ts';
import { providersDomain } from './casino/games.ts';
import { homeRoomsDomain } from './casino/home-rooms.ts';
import { lobbiesDomain } from './casino/lobbies.ts';
import { Api } from './server/api.ts';
import { Clock } from './server/clock.ts';
import { Faults } from './server/faults.ts';
import { SocketHub } from './server/socket-hub.ts';
import { WebServer } from './server/web-server.ts';
import { configurationDomain, initialConfiguration } from './start-up/configuration.ts';
import { imagesDomain } from './start-up/images.ts';
import { namesDomain } from './start-up/names.ts';
import { picturesDomain } from './start-up/pictures.ts';
import { toolbarDomain } from './start-up/toolbar.ts';
import { translationsDomain } from './start-up/translations.ts';

export interface OperatorOptions {
  /** File of the database; ":memory:" keeps nothing. */
  database: string;
  /** Folder of the built client. */
  clientFolder: string;
}

/** The sandbox operator: what its domains share. */
export class Operator {
  readonly api = new Api();
  readonly clock = new Clock();
  readonly faults = new Faults();
  readonly sockets = new SocketHub();
  readonly database: DatabaseSync;
  readonly accounts: Accounts;
  readonly configuration: Configuration = initialConfiguration();
  private readonly clientFolder: string;
  private web: WebServer | undefined;

  constructor(options: OperatorOptions) {
    this.clientFolder = options.clientFolder;
    this.database = new DatabaseSync(options.database);
    this.database.exec('PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON;');
    this.accounts = new Accounts(this.database, this.clock, this.sockets);
    configurationDomain(this);
    translationsDomain(this);
    namesDomain(this);
    picturesDomain(this);
    imagesDomain(this);
    toolbarDomain(this);
    lobbiesDomain(this);
    homeRoomsDomain(this);
    providersDomain(this);
    accountDomain(this);
  }

  /** Starts answering and tells the port; 0 takes a free one. */
  async start(port: number): Promise<number> {
    this.web = await WebServer.open({
      api: this.api,
      faults: this.faults,
      clientFolder: this.clientFolder,
      providerAddresses: () => Object.values(this.configuration.properties.scriptUrls ?? {}),
    });
    // The websocket server would turn a taken port into an error of its own that nobody catches.
    const opened = await this.web.listen(port);
    this.sockets.attach(this.web.server);
    return opened;
  }

  async stop(): Promise<void> {
    this.sockets.dropAll();
    await this.web?.close();
    this.database.close();
  }
}
