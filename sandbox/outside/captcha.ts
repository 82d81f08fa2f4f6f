import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { textOf } from '../../app/platform/base/configuration/settings.ts';
import { Content, Refusal } from '../server/api.ts';
import { text } from '../server/fields.ts';
import type { Operator } from '../operator.ts';

const lifetimeMs = 120_000;

/**
 * Plays the provider of the check box for people. The client gives the answer to the operator, who asks the
 * provider whether it is true.
 */
export class Captcha {
  /** Answers that nobody has asked about yet, with the time when they expire. */
  private readonly answers = new Map<string, number>();
  private readonly clock: Operator['clock'];
  private refusesNext = false;

  constructor({ api, clock, configuration, outside }: Operator) {
    this.clock = clock;
    const box = readFileSync(join(import.meta.dirname, 'captcha-box.html'), 'utf8');
    outside.open('frames', '/captcha/box');
    outside.get('/captcha/box', () => new Content('text/html; charset=utf-8', box));
    outside.post('/captcha/answers', ({ body }) => {
      if (text(body, 'key') !== textOf('recaptcha_public_key', configuration)) {
        throw new Refusal(403, 'Unknown site key');
      }
      const answer = randomUUID();
      this.answers.set(answer, clock.now() + lifetimeMs);
      return answer;
    });
    outside.get('/captcha/answers/:answer', ({ params }) => this.isOpen(params['answer']));

    api.control('captcha', 'refuse-next', () => void (this.refusesNext = true));
    api.control('captcha', 'expire-now', () => this.answers.clear());
  }

  /** Whether a person has given this answer. Each one counts once. */
  verify(answer: string): boolean {
    const isTrue = this.isOpen(answer) && !this.refusesNext;
    this.answers.delete(answer);
    this.refusesNext = false;
    return isTrue;
  }

  private isOpen(answer: string): boolean {
    return (this.answers.get(answer) ?? 0) > this.clock.now();
  }
}
