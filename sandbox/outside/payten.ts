import { constants, generateKeyPairSync, privateDecrypt, type KeyObject } from 'node:crypto';
import { Refusal } from '../server/api.ts';
import type { Operator } from '../operator.ts';

/** Plays the provider who alone can read what his script has encrypted in the browser. */
export class Payten {
  private privateKey: KeyObject | undefined;
  /** In hexadecimal digits. */
  private modulus = '';

  constructor({ outside }: Operator) {
    outside.get('/payten/key', () => {
      this.getKey();
      return this.modulus;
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

  /** Making a key takes a moment, and few visits need one. */
  private getKey(): KeyObject {
    if (!this.privateKey) {
      const { privateKey, publicKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
      this.privateKey = privateKey;
      this.modulus = Buffer.from(publicKey.export({ format: 'jwk' }).n!, 'base64url').toString(
        'hex',
      );
    }
    return this.privateKey;
  }
}
