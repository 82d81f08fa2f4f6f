import { inject, Service } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  map,
  merge,
  mergeMap,
  Observable,
  race,
  retry,
  Subject,
  switchMap,
  takeUntil,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { CurrentPlayerService } from '../base/current-player.service';
import { unansweredPause } from '../base/retry-pause';
import { WebsocketService } from '../base/websocket.service';
import { KeptMovementsService } from './kept-movements.service';
import { isSessionOver, stillOpen } from './movement';
import type { Answer, Movement, MovementKind, Outcome } from './movement';
import { inTurn, markOnItsWay, noLongerOnItsWay } from './on-its-way';

/** Afterwards the result is asked for; the operator may still be deciding. */
const answerTimeMs = 20_000;

class StillOpen extends Error {}

/**
 * Sends each movement of money once and keeps it, over reloads and tabs, until the player has been told
 * its result. A lost answer is asked for, never replaced by a new movement.
 *
 * Every stream of outcomes gives one and ends. It ends without one when another tab tells it, or when
 * somebody else has logged in; it fails when the operator will not say what has become of the movement.
 */
@Service()
export class MoneyJournalService {
  private readonly kept = inject(KeptMovementsService);
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly logins = this.player.changes.pipe(filter(Boolean));
  /** What has moved may be just what is asked for. */
  private readonly moneyMoved = inject(WebsocketService).messages('balance');
  /** Movements whose result this page waits for or has just told. */
  private readonly followed = new Set<string>();
  private readonly abandoned = new Subject<void>();

  /**
   * Starts a movement of which there is one at a time: while the result of another one is unknown, that
   * result is the answer, also in other tabs. `send` makes the one request, which carries the id.
   */
  start<Result, Note>(
    kind: MovementKind<Result, Note>,
    note: Note,
    send: (id: string) => Answer<Result>,
  ): Observable<Outcome<Result, Note>> {
    const begin = () => this.unanswered(kind) ?? this.startBeside(kind, note, send);
    const otherTabBegins = this.waits(kind).pipe(filter(Boolean));
    return defer(
      () => this.unanswered(kind) ?? inTurn(this.kept.placeOf(kind.name), otherTabBegins, begin),
    );
  }

  /** The same beside others of its kind, where the operator sees by itself what belongs together. */
  startBeside<Result, Note>(
    kind: MovementKind<Result, Note>,
    note: Note,
    send: (id: string) => Answer<Result>,
  ): Observable<Outcome<Result, Note>> {
    return defer(() => {
      const movement: Movement<Note> = { id: newId(), note };
      const key = this.kept.placeOf(kind.name) + movement.id;
      this.kept.write(key, movement);
      const request = defer(() => send(movement.id)).pipe(timeout(answerTimeMs));
      const answer = markOnItsWay(movement.id, this.settled(key, movement, request)).pipe(
        // No error proves anything: when a connection is cut, browsers silently send the request
        // again, and it may be only that copy which was turned away.
        catchError((lost: unknown) => this.ask(kind, key, movement, lost)),
      );
      return this.follow(key, movement, answer);
    });
  }

  /**
   * Results that nobody waits for any more: of earlier visits, of other tabs that have had their time,
   * and of what was no longer listened to here. Each is asked for when it is subscribed to.
   */
  untold<Result, Note>(
    kind: MovementKind<Result, Note>,
  ): Observable<Observable<Outcome<Result, Note>>> {
    const otherTabHadItsTime = this.waits(kind).pipe(
      // A question that overtook its request would cancel it.
      switchMap((waits) => (waits ? timer(answerTimeMs) : EMPTY)),
    );
    return merge(this.logins, otherTabHadItsTime, this.abandoned).pipe(
      mergeMap(() => this.kept.list<Note>(kind.name)),
      filter(({ id }) => !this.followed.has(id)),
      map((movement) => this.resume(kind, movement)),
    );
  }

  /** The player has started a movement of this kind, and nobody knows yet what has become of it. */
  isWaiting({ name }: MovementKind<unknown, never>): boolean {
    return this.kept.list(name).some(({ state }) => state === undefined);
  }

  /** The same at once, with each player, and whenever another tab begins or ends to wait. */
  waits(kind: MovementKind<unknown, never>): Observable<boolean> {
    return this.kept.changes(kind.name).pipe(map(() => this.isWaiting(kind)));
  }

  private unanswered<Result, Note>(kind: MovementKind<Result, Note>) {
    const movement = this.kept.list<Note>(kind.name).find(({ state }) => state === undefined);
    return movement && this.resume(kind, movement);
  }

  private resume<Result, Note>(kind: MovementKind<Result, Note>, movement: Movement<Note>) {
    const { id } = movement;
    const key = this.kept.placeOf(kind.name) + id;
    return defer(() => {
      const isTold = this.followed.has(id) || !this.kept.read(key);
      if (isTold) return EMPTY;
      const answer = noLongerOnItsWay(id, answerTimeMs).pipe(
        switchMap(() => this.ask(kind, key, movement)),
      );
      return this.follow(key, movement, answer);
    });
  }

  /** Until the operator has spoken the last word, however long that takes. */
  private ask<Result, Note>(
    kind: MovementKind<Result, Note>,
    key: string,
    movement: Movement<Note>,
    lost?: unknown,
  ): Observable<Result> {
    const answer = defer(() => kind.ask(movement, lost)).pipe(timeout(answerTimeMs));
    return this.settled(key, movement, answer).pipe(
      retry({
        delay: (error, failures) => race(unansweredPause(error, failures), this.moneyMoved),
      }),
    );
  }

  /** An open movement does not keep the player from starting another one. */
  private settled<Result>(
    key: string,
    movement: Movement<unknown>,
    answer: Answer<Result>,
  ): Observable<Result> {
    return answer.pipe(
      map((reply) => {
        if (reply !== stillOpen) return reply;
        this.kept.write(key, { ...movement, state: 'open' });
        throw new StillOpen();
      }),
    );
  }

  private follow<Result, Note>(
    key: string,
    movement: Movement<Note>,
    answer: Observable<Result>,
  ): Observable<Outcome<Result, Note>> {
    const { id, note } = movement;
    const owner = this.player.get();
    let isAnswered = false;
    this.followed.add(id);
    return answer.pipe(
      // Nobody hears of the money of the player before him.
      takeUntil(this.logins.pipe(filter((player) => player !== owner))),
      map((result) => {
        isAnswered = true;
        this.kept.write(key, { id, note, state: 'answered' });
        return { result, note, seen: () => this.kept.remove(key) };
      }),
      tap({
        // A session that ends before the result is known leaves the question to the next login.
        error: (cause) => isSessionOver(cause) || this.kept.remove(key),
        unsubscribe: () => {
          if (isAnswered) return;
          this.followed.delete(id);
          this.abandoned.next();
        },
        finalize: () => isAnswered || this.followed.delete(id),
      }),
    );
  }
}

/** `crypto.randomUUID` is missing on addresses without https, as in a home network. */
function newId(): string {
  const bytes = [...crypto.getRandomValues(new Uint8Array(16))];
  const digits = bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
