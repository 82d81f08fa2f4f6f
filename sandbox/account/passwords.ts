import { randomBytes, scrypt, scryptSync, timingSafeEqual, type ScryptOptions } from 'node:crypto';
import { promisify } from 'node:util';

interface Cost {
  N: number;
  r: number;
  p: number;
}

const cost: Cost = { N: 2 ** 14, r: 8, p: 5 };
const keyLength = 32;
const scryptInThread = promisify<string, Buffer, number, ScryptOptions, Buffer>(scrypt);

export const isStrong = (password: string): boolean =>
  password.length >= 8 && /\p{L}/u.test(password) && /\d/.test(password);

export const weakPassword = {
  sr: 'Lozinka mora imati bar 8 znakova, slovo i cifru.',
  en: 'The password needs at least 8 characters, a letter and a digit.',
};

/**
 * Slow on purpose, against guessing. Other requests are served meanwhile, so hash before you check what must still hold
 * when the password is stored. The hash contains its cost, so the cost can be raised and old passwords still work.
 */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return pack(cost, salt, await derive(password, salt, cost));
}

/** For the start of the operator, when nobody waits for an answer yet. */
export function hashAtOnce(password: string): string {
  const salt = randomBytes(16);
  return pack(cost, salt, scryptSync(password, salt, keyLength, cost));
}

export async function isPassword(password: string, hash: string): Promise<boolean> {
  const [costs, salt, key] = hash.split('$');
  const [N, r, p] = costs.split(',').map(Number);
  const expected = Buffer.from(key, 'base64');
  const given = await derive(password, Buffer.from(salt, 'base64'), { N, r, p });
  return timingSafeEqual(given, expected);
}

/**
 * Compared with the password when the name is unknown. The answer then takes as long as for a known name.
 */
export const nobodysHash = pack(cost, randomBytes(16), randomBytes(keyLength));

function pack({ N, r, p }: Cost, salt: Buffer, key: Buffer): string {
  return [`${N},${r},${p}`, salt.toString('base64'), key.toString('base64')].join('$');
}

/**
 * For each password that is hashed at the same time, the last one in its row. Node has four threads for this, which also
 * compress answers and read files. One stays free for them, or many logins at once would keep every page waiting.
 */
const rows: Promise<unknown>[] = [1, 2, 3].map(() => Promise.resolve());

function derive(password: string, salt: Buffer, options: ScryptOptions): Promise<Buffer> {
  const begin = () => scryptInThread(password, salt, keyLength, options);
  const key = rows.shift()!.then(begin, begin);
  rows.push(key);
  return key;
}
