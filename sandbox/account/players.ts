import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type {
  PlayerReply,
  UserDetails,
  UserInfo,
} from '../../app/platform/account/player-records.ts';
import type { PromotionConsents } from '../../app/platform/account/settings-records.ts';
import type { StartPage } from '../../app/platform/base/global-config.ts';
import type { TicketGift } from '../../app/platform/ticket/bet-slip.ts';
import { Refusal, type Call } from '../server/api.ts';
import type { SocketHub } from '../server/socket-hub.ts';
import type { Sessions } from './sessions.ts';

export interface Player {
  uuid: string;
  /** Account number. */
  code: string;
  username: string;
  /** The link of the activation mail was opened. */
  activated: boolean;
  /** Null finished, 1 first step only, 4 waits for approval. */
  registrationStatus: number | null;
  /** 1 verified, 0 asked to verify. */
  documentStatus: number | null;
  homePage: StartPage | null;
  /** The chosen theme; missing = never chosen while logged in. */
  lightTheme?: boolean;
  /** Text for the player while the account is paused. */
  pause: string | null;
  promotionConsents: PromotionConsents;
  /** The next ticket that fits is paid by the operator. */
  ticketGift?: TicketGift | null;
  /** Highest sums of stakes that the player allows himself. */
  bettingLimits?: Partial<Record<LimitPeriod, number>>;
  /** How far the outside provider is with checking who this is. */
  blinking: 'NONE' | 'PENDING' | 'COMPLETED';
  blinkingCustomerId: string | null;
  details: UserDetails;
}

/** Calendar day, week from Monday, calendar month. */
export type LimitPeriod = 'daily' | 'weekly' | 'month';

export type NewPlayer = Omit<Player, 'uuid' | 'code'>;

export class Players {
  private readonly database: DatabaseSync;
  private readonly sessions: Sessions;
  private readonly sockets: SocketHub;

  constructor(database: DatabaseSync, sessions: Sessions, sockets: SocketHub) {
    this.database = database;
    this.sessions = sessions;
    this.sockets = sockets;
    database.exec(`CREATE TABLE IF NOT EXISTS players (
      uuid TEXT PRIMARY KEY, username TEXT NOT NULL UNIQUE COLLATE NOCASE,
      email TEXT NOT NULL UNIQUE COLLATE NOCASE, password TEXT NOT NULL,
      record TEXT NOT NULL) STRICT`);
  }

  /** The player who sends the request; anybody else is refused with 401. */
  caller(call: Pick<Call, 'headers'>): Player {
    const uuid = this.sessions.use(bearer(call));
    if (!uuid) throw new Refusal(401, 'Nobody is logged in');
    return this.get(uuid);
  }

  get(uuid: string): Player {
    const player = this.read('SELECT record FROM players WHERE uuid = ?', uuid);
    if (!player) throw new Refusal(404, `No player "${uuid}"`);
    return player;
  }

  /** By user name or e-mail, in any letter case. */
  find(name: string): Player | null {
    return this.read('SELECT record FROM players WHERE username = ?1 OR email = ?1', name);
  }

  /** For controls, which name a player of whom they are sure. */
  named(name: string): Player {
    const player = this.find(name);
    if (!player) throw new Refusal(404, `No player "${name}"`);
    return player;
  }

  isEmpty(): boolean {
    return !this.database.prepare('SELECT 1 FROM players').get();
  }

  add(player: NewPlayer, passwordHash: string): Player {
    const { count } = this.database.prepare('SELECT count(*) AS count FROM players').get() as {
      count: number;
    };
    const added = { ...player, uuid: randomUUID(), code: String(7_100_000 + count) };
    this.database
      .prepare('INSERT INTO players VALUES (?, ?, ?, ?, ?)')
      .run(added.uuid, added.username, added.details.email, passwordHash, JSON.stringify(added));
    return added;
  }

  /** Changes the stored player and lets the player's clients read the record again. */
  change(uuid: string, edit: (player: Player) => void): Player {
    const player = this.get(uuid);
    const before = JSON.stringify(playerReply(player));
    edit(player);
    this.database
      .prepare('UPDATE players SET username = ?, email = ?, record = ? WHERE uuid = ?')
      .run(player.username, player.details.email, JSON.stringify(player), uuid);
    if (JSON.stringify(playerReply(player)) !== before) this.tell(uuid, { kind: 'player' });
    return player;
  }

  passwordHash(uuid: string): string {
    const row = this.database.prepare('SELECT password FROM players WHERE uuid = ?').get(uuid);
    return String(row?.['password']);
  }

  /** Whoever knew the old password is logged out everywhere. */
  changePassword(uuid: string, passwordHash: string): void {
    this.database.prepare('UPDATE players SET password = ? WHERE uuid = ?').run(passwordHash, uuid);
    this.endSessions(uuid);
  }

  endSessions(uuid: string): void {
    this.tell(uuid, { kind: 'session-ended' });
    this.sessions.endAll(uuid);
  }

  /** Sends a message to every client on which the player is logged in. */
  tell(uuid: string, message: { kind: string; [field: string]: unknown }): void {
    this.sockets.send(
      message,
      ({ token }) => token !== '' && this.sessions.playerOf(token) === uuid,
    );
  }

  private read(query: string, value: string): Player | null {
    const row = this.database.prepare(query).get(value);
    return row ? (JSON.parse(String(row['record'])) as Player) : null;
  }
}

/** Access token of a request, "" when it has none. */
function bearer({ headers }: Pick<Call, 'headers'>): string {
  return /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1] ?? '';
}

/** What the player's clients know. */
export function playerReply(player: Player): PlayerReply {
  return { userInfo: userInfo(player), homePage: player.homePage };
}

function userInfo({ details, ...player }: Player): UserInfo {
  const { uuid, code, username, registrationStatus, documentStatus, blinkingCustomerId } = player;
  const { firstname, lastname, nickname, email, country } = details;
  const { city, street, streetNumber, phoneNumber } = details;
  return {
    ...{ uuid, code, username, registrationStatus, documentStatus, blinkingCustomerId },
    ...{ firstname, lastname, nickname, email, country, city, street, streetNumber, phoneNumber },
  };
}
