import { randomUUID } from 'node:crypto';
import type { DatabaseSync } from 'node:sqlite';
import type { LimitRecord } from '../../app/platform/account/limit-records.ts';
import type {
  PlayerReply,
  UserDetails,
  UserInfo,
} from '../../app/platform/account/player-records.ts';
import type { PromotionConsents } from '../../app/platform/account/settings-records.ts';
import type { StartPage } from '../../app/platform/base/configuration/global-config.ts';
import type { TicketGift } from '../../app/platform/ticket/bet-slip.ts';
import { Refusal, type Call } from '../server/api.ts';
import type { Localised } from '../server/localised.ts';
import type { Announcement, SocketClient, SocketHub } from '../server/socket-hub.ts';
import { isPassword, nobodysHash } from './passwords.ts';
import type { Sessions } from './sessions.ts';

export interface Player {
  uuid: string;
  /** Account number. */
  code: string;
  username: string;
  /** The player has opened the link in the activation mail. */
  activated: boolean;
  /**
   * The address was registered with several passwords before it was activated. Some may be a stranger's, so the player
   * chooses a new one with the link in the mail.
   */
  needsNewPassword?: boolean;
  /** null finished, 1 first step only, 4 waits for approval. */
  registrationStatus: number | null;
  /** 1 verified, 0 asked to send documents. */
  documentStatus: number | null;
  homePage: StartPage | null;
  /** The chosen theme. Missing when the player has never chosen one while logged in. */
  lightTheme?: boolean;
  /** Text for the player while the account is paused. */
  pause: Localised | null;
  /** The player has excluded himself; without a time for good. */
  exclusion?: { until: number | null } | null;
  promotionConsents: PromotionConsents;
  /** The operator pays the next ticket that meets the conditions of this gift. */
  ticketGift?: TicketGift | null;
  /** Limits that the player has set for himself. */
  limits?: LimitRecord[];
  /** How far the outside provider's check of the player is. */
  blinking: 'NONE' | 'PENDING' | 'COMPLETED';
  blinkingCustomerId: string | null;
  /** What the player has said when he registered. The demo players have not registered. */
  registration?: { politician: boolean; affiliate?: string; referralUserCode: string };
  details: UserDetails;
}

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

  /** The player who sends the request. Without a valid session the request is refused with 401. */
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

  /** Whether a player other than `uuid` has this personal number, in any letter case and with any spaces. */
  hasPersonalNumber(number: string, uuid: string): boolean {
    return Boolean(
      this.database
        .prepare(
          `SELECT 1 FROM players
          WHERE upper(replace(record ->> '$.details.personalNumber', ' ', '')) =
            upper(replace(?1, ' ', '')) AND uuid <> ?2 AND ?1 <> ''`,
        )
        .get(number, uuid),
    );
  }

  withCode(code: string): Player | null {
    return this.read("SELECT record FROM players WHERE record ->> '$.code' = ?", code);
  }

  /** The players whose exclusion is over at this time. */
  excludedUntil(time: number): string[] {
    return this.database
      .prepare(`SELECT uuid FROM players WHERE record ->> '$.exclusion.until' <= ?`)
      .all(time)
      .map(({ uuid }) => String(uuid));
  }

  /** For controls, where the player must exist. */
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
    return row ? String(row['password']) : nobodysHash;
  }

  /**
   * Whether this is the player's password. For an unknown player, the answer takes as long. Other requests are served
   * meanwhile: a password that was replaced by then is wrong, and callers must look again at all they have checked
   * before.
   */
  async hasPassword(uuid: string, password: string): Promise<boolean> {
    const hash = this.passwordHash(uuid);
    return (await isPassword(password, hash)) && this.passwordHash(uuid) === hash;
  }

  /**
   * Also ends the player's sessions, because somebody else may have known the old password. When the player was logged
   * in while he changed it, the session `except` goes on.
   */
  changePassword(uuid: string, passwordHash: string, except?: string): void {
    this.endSessions(uuid, except);
    this.database.prepare('UPDATE players SET password = ? WHERE uuid = ?').run(passwordHash, uuid);
  }

  endSessions(uuid: string, except = ''): void {
    this.tell(uuid, { kind: 'session-ended' }, except);
    this.sessions.endAll(uuid, except);
  }

  /** Sends a message to every client on which the player is logged in, but not to the session `except`. */
  tell(uuid: string, message: Announcement, except = ''): void {
    this.sockets.send(message, (client) => client.token !== except && this.isAt(client, uuid));
  }

  /**
   * Whether the player is logged in on a client. The database is asked only about his own connections: a question for
   * each open one would take longer than everything else about a bet.
   */
  isAt({ player, token }: SocketClient, uuid: string): boolean {
    return player === uuid && this.sessions.playerOf(token) === uuid;
  }

  private read(query: string, value: string): Player | null {
    const row = this.database.prepare(query).get(value);
    return row ? (JSON.parse(String(row['record'])) as Player) : null;
  }
}

/** Access token of a request, "" when it has none. */
export function bearer({ headers }: Pick<Call, 'headers'>): string {
  return /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1] ?? '';
}

/** The player's record as his clients get it. */
export function playerReply(player: Player): PlayerReply {
  return { userInfo: userInfo(player), homePage: player.homePage };
}

function userInfo({ details, exclusion, pause, ...player }: Player): UserInfo {
  const { uuid, code, username, registrationStatus, documentStatus, blinkingCustomerId } = player;
  const { firstname, lastname, nickname, email, country } = details;
  const { city, street, streetNumber, phoneNumber } = details;
  return {
    uuid,
    code,
    username,
    registrationStatus,
    documentStatus,
    blinkingCustomerId,
    selfExcluded: pause !== null || Boolean(exclusion),
    selfExcludedUntil: exclusion?.until ? new Date(exclusion.until).toISOString() : null,
    firstname,
    lastname,
    nickname,
    email,
    country,
    city,
    street,
    streetNumber,
    phoneNumber,
  };
}
