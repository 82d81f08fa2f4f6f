import { HttpErrorResponse } from '@angular/common/http';
import type { Observable } from 'rxjs';

/** A movement of money that the player has started and whose result he has not been told. */
export interface Movement<Note> {
  /** Made at the tap. The operator answers it with one result for ever. */
  id: string;
  /** What it takes to ask for the result and to tell it. It is stored, so it holds nothing secret. */
  note: Note;
  /** Without one, nobody knows yet what has become of it. */
  state?: 'open' | 'answered';
}

/** The operator's word that a movement waits for the player, who is on a card page for example. */
export const stillOpen = Symbol('still open');

/** An answer of the operator about a movement. */
export type Answer<Result> = Observable<Result | typeof stillOpen>;

/** One way to move money, such as betting or paying in by card. */
export interface MovementKind<Result, Note> {
  /** Part of the stored keys, so it never changes. */
  name: string;
  /**
   * Asks what has become of a movement, without a session if need be; this moves nothing. `lost` is the
   * error with which this page's own request has ended.
   */
  ask(movement: Movement<Note>, lost?: unknown): Answer<Result>;
}

export interface Outcome<Result, Note> {
  result: Result;
  note: Note;
  /** To be called when the player sees the result: until then every visit tells it again. */
  seen: () => void;
}

/** For requests whose address has no place for the id. */
export const idempotencyKey = (id: string) => ({ 'Idempotency-Key': id });

export const isSessionOver = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status === 401;
