import { HttpErrorResponse } from '@angular/common/http';
import type { Observable } from 'rxjs';

/** A movement of money that the player has started and whose result he has not seen yet. */
export interface Movement<Note> {
  /** Created when the player taps. For one id the operator always gives the same result. */
  id: string;
  /**
   * Data that is needed to ask for the result and to show it. It is stored, so it
   * must not contain secrets.
   */
  note: Note;
  /** When the player tapped, in milliseconds. */
  begun: number;
  /** Missing while the result is unknown. */
  state?: 'open' | 'answered';
}

/** The operator's answer when a movement still waits for the player, for example on a card page. */
export const stillOpen = Symbol('still open');

/** An answer of the operator about a movement. */
export type Answer<Result> = Observable<Result | typeof stillOpen>;

/** One way to move money, such as betting or paying in by card. */
export interface MovementKind<Result, Note> {
  /** Part of the stored keys, so it must never change. */
  name: string;
  /**
   * Names what only one movement may use at a time, such as the card of one provider. Movements with
   * different names run side by side. Missing when only one movement of the kind may run.
   */
  way?(note: Note): string;
  /**
   * Asks for the result of a movement. This moves no money, and must work without a session where the
   * session may have ended. `lost` is the error with which this page's own request has failed.
   */
  ask(movement: Movement<Note>, lost?: unknown): Answer<Result>;
}

export interface Outcome<Result, Note> {
  /** Of the movement. */
  id: string;
  result: Result;
  note: Note;
  /** Call it when the player sees the result. Until then, every visit shows the result again. */
  seen: () => void;
}

/** Header with the id, for requests that have no place for it in their address. */
export const idempotencyKey = (id: string) => ({ 'Idempotency-Key': id });

export const isSessionOver = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status === 401;
