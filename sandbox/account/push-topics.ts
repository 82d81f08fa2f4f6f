import type { Operator } from '../operator.ts';
import { list, number, record, text } from '../server/fields.ts';

const longestToken = 4096;

/** Stores which devices want messages about which matches. */
export function pushTopicsDomain({ api, clock, database }: Operator): void {
  database.exec(`CREATE TABLE IF NOT EXISTS push_topics (
    push_token TEXT NOT NULL, topic TEXT NOT NULL, expires INTEGER NOT NULL,
    PRIMARY KEY (push_token, topic)) STRICT, WITHOUT ROWID`);

  // A device is identified by its push token only, so this also works when nobody is logged in.
  api.post('/ovix/account/push-topics', ({ body }) => {
    const pushToken = text(body, 'pushToken', longestToken);
    const topics = record(record(body)['topics']);
    const insert = database.prepare('INSERT OR REPLACE INTO push_topics VALUES (?, ?, ?)');
    for (const topic of Object.keys(topics)) {
      insert.run(pushToken, topic, clock.now() + Math.floor(number(topics, topic)) * 1000);
    }
    return { message: 'OK' };
  });
  api.post('/ovix/account/push-topics/remove', ({ body }) => {
    const pushToken = text(body, 'pushToken', longestToken);
    const remove = database.prepare('DELETE FROM push_topics WHERE push_token = ? AND topic = ?');
    for (const topic of list(body, 'topics')) remove.run(pushToken, String(topic));
  });

  api.control('account', 'push-topics', (body) => {
    const rows = database
      .prepare('SELECT topic FROM push_topics WHERE push_token = ? AND expires > ? ORDER BY topic')
      .all(text(body, 'pushToken', longestToken), clock.now());
    return { topics: rows.map((row) => row['topic']) };
  });
}
