import type { TopicsRemoval, TopicsRequest } from '../../app/platform/account/account-requests.ts';
import type { Operator } from '../operator.ts';
import { Refusal } from '../server/api.ts';
import { list, number, record, text } from '../server/fields.ts';

/** Reads the token by which a push service knows a device. It is longer than other texts. */
export const pushTokenOf = (body: unknown, name: string): string => text(body, name, 4096);

/** Stores which devices want messages about which matches. */
export function pushTopicsDomain({ api, clock, database }: Operator): void {
  database.exec(`CREATE TABLE IF NOT EXISTS push_topics (
    push_token TEXT NOT NULL, topic TEXT NOT NULL, expires INTEGER NOT NULL,
    PRIMARY KEY (push_token, topic)) STRICT, WITHOUT ROWID`);

  database.exec(`CREATE TABLE IF NOT EXISTS push_messages (
    id INTEGER PRIMARY KEY, push_token TEXT NOT NULL, data TEXT NOT NULL) STRICT`);

  /**
   * Notes which topics of push messages a device wants. A device is known by its push token, also when nobody is
   * logged in. A phone has joined them itself, but a browser gets their messages only when the operator joins them for
   * its token.
   */
  api.post<TopicsRequest>('/ovix/account/push-topics', ({ body }) => {
    const pushToken = pushTokenOf(body, 'pushToken');
    const topics = record(record(body)['topics']);
    const wanted = Object.keys(topics).map((topic) => {
      const expires = clock.now() + Math.floor(number(topics, topic)) * 1000;
      if (!Number.isSafeInteger(expires)) throw new Refusal(400, `"${topic}" ends too late`);
      return [topic, expires];
    });
    // Anybody can send thousands. Stored one by one, they would make everybody else wait.
    database
      .prepare(
        `INSERT OR REPLACE INTO push_topics
          SELECT ?, value ->> 0, value ->> 1 FROM json_each(?)`,
      )
      .run(pushToken, JSON.stringify(wanted));
    return { message: 'OK' };
  });
  /** Forgets topics of push messages that a device wanted. */
  api.post<TopicsRemoval>('/ovix/account/push-topics/remove', ({ body }) => {
    database
      .prepare(
        `DELETE FROM push_topics
          WHERE push_token = ? AND topic IN (SELECT value FROM json_each(?))`,
      )
      .run(
        pushTokenOf(body, 'pushToken'),
        JSON.stringify(list(body, 'topics').filter((topic) => typeof topic === 'string')),
      );
  });

  api.control('account', 'push-topics', (body) => {
    const rows = database
      .prepare('SELECT topic FROM push_topics WHERE push_token = ? AND expires > ? ORDER BY topic')
      .all(pushTokenOf(body, 'pushToken'), clock.now());
    return { topics: rows.map((row) => row['topic']) };
  });
  // No push service carries the messages further. They are kept, so that one can see what a device would get.
  api.control('push', 'send', (body) => {
    const data = record(record(body)['data']);
    database
      .prepare('INSERT INTO push_messages (push_token, data) VALUES (?, ?)')
      .run(pushTokenOf(body, 'token'), JSON.stringify(data));
  });
  api.control('push', 'sent', (body) => {
    const rows = database
      .prepare('SELECT data FROM push_messages WHERE push_token = ? ORDER BY id')
      .all(pushTokenOf(body, 'token'));
    return rows.map((row) => record(JSON.parse(String(row['data']))));
  });
}
