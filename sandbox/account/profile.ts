import type { Operator } from '../operator.ts';
import { number, optional, record, text } from '../server/fields.ts';
import { completePlayer, demoPassword } from './demo-players.ts';
import { toHundredths } from './balances.ts';

export function profileDomain(operator: Operator): void {
  const { api } = operator;
  const { documents, gifts, ledger, players, sessions } = operator.accounts;
  let created = 0;
  const freeName = (): string => {
    // The database may still contain players from earlier runs.
    do created++;
    while (players.find(`player${created}`));
    return `player${created}`;
  };

  /** The personal data of the player. */
  api.get('/ovix/account/details', (call) => players.caller(call).details);

  // Creates a verified player with money, so that a test has a player of its own.
  api.control('player', 'create', (body) => {
    const username = optional(text, body, 'username') ?? freeName();
    // Reuses the hash of the demo players, because a new one takes long and every test would need it.
    const passwordHash = players.passwordHash(players.named('demo').uuid);
    const player = players.add(completePlayer(username), passwordHash);
    const amount = toHundredths(optional(number, body, 'balance') ?? 0);
    if (amount > 0) {
      const details = { isGiven: true };
      ledger.settle((book) =>
        book({ player: player.uuid, account: 'cash', amount, type: 'IN', details }),
      );
    }
    return { uuid: player.uuid, username, password: demoPassword };
  });
  // Fields of the record or of its details: { player: 'demo', registrationStatus: 4 }.
  api.control('player', 'set', (body) => {
    const { player: name, ...fields } = record(body);
    players.change(players.named(String(name)).uuid, (player) => {
      for (const [field, value] of Object.entries(fields)) {
        Object.assign(field in player ? player : player.details, { [field]: value });
      }
    });
  });
  api.control('player', 'show', (body) => {
    const player = players.named(text(body, 'player'));
    return {
      ...player,
      pushTokens: sessions.pushTokens(player.uuid),
      documents: documents.of(player.uuid),
      gifts: gifts.open(player.uuid, 'en').map(({ gift }) => gift),
    };
  });
  // Returns tokens for an address that opens the client with this player logged in.
  api.control('player', 'log-in', (body) =>
    sessions.open(players.named(text(body, 'player')).uuid, false),
  );
  api.control('player', 'end-session', (body) => {
    players.endSessions(players.named(text(body, 'player')).uuid);
  });
}
