import {
  constants,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  privateDecrypt,
  type KeyObject,
} from 'node:crypto';
import type { Operator } from '../operator.ts';
import { ProviderMemory } from '../payments/provider-memory.ts';
import { Refusal } from '../server/api.ts';

/** Plays the provider who alone can read what his script has encrypted in the browser. */
export class Payten {
  private readonly keys: ProviderMemory<{ token: string; pem: string }>;
  private privateKey: KeyObject | undefined;

  constructor({ database, outside }: Operator) {
    this.keys = new ProviderMemory(database, 'payten key');
    outside.open('scripts', '/payten/key');
    /** The modulus, in hexadecimal digits. */
    outside.get('/payten/key', () => {
      const { n } = createPublicKey(this.getKey()).export({ format: 'jwk' });
      return Buffer.from(n!, 'base64url').toString('hex');
    });
  }

  decrypt(encrypted: string): unknown {
    const key = { key: this.getKey(), padding: constants.RSA_PKCS1_PADDING };
    try {
      return JSON.parse(privateDecrypt(key, Buffer.from(encrypted, 'hex')).toString('utf8'));
    } catch {
      throw new Refusal(400, 'The card data is not encrypted with the key of this session');
    }
  }

  private getKey(): KeyObject {
    return (this.privateKey ??= createPrivateKey((this.keys.find('') ?? this.makeKey()).pem));
  }

  /** This takes a moment, and few visits need a key. */
  private makeKey(): { pem: string } {
    const { privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
    const pem = privateKey.export({ format: 'pem', type: 'pkcs8' }).toString();
    this.keys.save({ token: '', pem });
    return { pem };
  }
}
