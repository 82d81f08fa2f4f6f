import { inject, Service } from '@angular/core';
import {
  BehaviorSubject,
  catchError,
  concat,
  defer,
  delay,
  delayWhen,
  EMPTY,
  filter,
  ignoreElements,
  map,
  merge,
  mergeMap,
  Observable,
  of,
  race,
  ReplaySubject,
  retry,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { WebsocketService } from '../base/feed/websocket.service';
import { unansweredPause } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { UnfinishedWorkService } from '../base/session/unfinished-work.service';
import type { PlatformKey } from '../base/storage/platform-storage';
import { KeptMovementsService } from './kept-movements.service';
import { isSessionOver, stillOpen } from './movement';
import type { Answer, Movement, MovementKind, Outcome } from './movement';
import { inTurn, markOnItsWay, noLongerOnItsWay } from './on-its-way';

/**
 * After this time without an answer, the journal asks for the result. The operator may still be deciding.
 */
const answerTimeMs = 20_000;
/** Taps in two tabs within this time belong together: the player does not know which tab was faster. */
const sameTapMs = 2000;
/**
 * By then, the operator has got the request of a movement, or other tabs can see that it is on its way. An
 * earlier question could overtake it, and the operator would cancel the movement.
 */
const arrivalMs = 1000;
/** In this time, a tab that has a result shows it, unless it is asleep or in the background. */
const showingMs = 3000;

class StillOpen extends Error {}

type NamedKind = Pick<MovementKind<unknown, never>, 'name'>;

/**
 * Sends each movement of money once, and stores it until the player has seen its result, even
 * after a reload or in another tab. When the answer is lost, the journal asks for the result. It
 * never sends the movement again.
 *
 * Each stream of outcomes emits one outcome and completes. It completes without one when another tab
 * shows the result, or when another player has logged in. It fails when the operator refuses to say what
 * has become of the movement.
 */
@Service()
export class MoneyJournalService {
  private readonly kept = inject(KeptMovementsService);
  private readonly authStateService = inject(AuthStateService);
  private readonly player = inject(CurrentPlayerService).uuid;
  private readonly unfinishedWorkService = inject(UnfinishedWorkService);
  private readonly logins = this.player.changes.pipe(filter(Boolean));
  /** When money has moved, the result that the journal asks for may be ready. */
  private readonly moneyMoved = inject(WebsocketService).messages('balance');
  /** Ids of movements whose result this page waits for or has just shown. */
  private readonly followed = new Set<string>();
  private readonly begunHere = new Set<string>();
  /** Ids of movements for which the screen is still there that has started them. */
  private readonly onScreen = new Set<string>();
  private readonly abandoned = new Subject<void>();

  /**
   * Emits when a tap has sent nothing, because an earlier movement has no result yet. The player reads that on
   * whatever screen he has tapped, so no screen needs to know of it. Call `seen` when he has closed the message:
   * the result of the earlier movement waits for that, so that he does not take it for that of his tap. Right
   * after a reload, a tap may come before the first listener, who is then told of it.
   */
  readonly nothingSent = new ReplaySubject<{ earlier: Movement<unknown>; seen: () => void }>(1);
  private readonly isUnread = new BehaviorSubject(false);

  /**
   * Starts a movement when only one may run at a time. `send` makes the only request, which contains the id.
   * While the result of an earlier one is unknown, also of another tab, nothing is sent: `nothingSent` emits, and
   * the stream completes without an outcome. So an outcome always belongs to this tap.
   */
  start<Result, Note>(
    kind: MovementKind<Result, Note>,
    note: Note,
    send: (id: string) => Answer<Result>,
  ): Observable<Outcome<Result, Note>> {
    return this.startInTurn(kind, note, send, (earlier) => {
      this.sendNothing(earlier);
      return EMPTY;
    });
  }

  /**
   * The same, but the result of the earlier movement becomes the outcome. For callers that recognise by its note
   * what the result belongs to.
   */
  startOrFollow<Result, Note>(
    kind: MovementKind<Result, Note>,
    note: Note,
    send: (id: string) => Answer<Result>,
  ): Observable<Outcome<Result, Note>> {
    return this.startInTurn(kind, note, send, (earlier) => this.resume(kind, earlier));
  }

  /**
   * Whether `start` would send nothing now. The player then reads that at once. For movements that take some
   * preparation, which would be in vain.
   */
  mustWait<Note>(kind: MovementKind<unknown, Note>, note: Note): boolean {
    const earlier = this.findUnanswered(kind, kind.way?.(note) ?? '');
    if (earlier) this.sendNothing(earlier);
    return earlier !== undefined;
  }

  /**
   * Starts a movement even while others of its kind run. For movements where the operator
   * recognises by himself what belongs together.
   */
  startBeside<Result, Note>(
    kind: MovementKind<Result, Note>,
    note: Note,
    send: (id: string) => Answer<Result>,
  ): Observable<Outcome<Result, Note>> {
    return this.whenPlayerIsKnown(() => {
      const movement: Movement<Note> = { id: newId(), note, begun: Date.now() };
      const key = this.kept.placeOf(kind.name, movement.id);
      this.begunHere.add(movement.id);
      this.onScreen.add(movement.id);
      this.kept.write(key, movement);
      const request = defer(() => send(movement.id)).pipe(timeout(answerTimeMs));
      const answer = markOnItsWay(movement.id, this.settled(key, movement, request)).pipe(
        // An error does not prove that nothing has happened. When a connection breaks, browsers may
        // silently send the request again, and perhaps only this copy was refused.
        catchError((lost: unknown) => this.ask(kind, key, movement, lost)),
      );
      return this.follow(key, movement, answer).pipe(
        // Keeps other tabs from telling the result that the screen shows now.
        tap(() => markOnItsWay(key, timer(showingMs)).subscribe()),
      );
    });
  }

  /**
   * Results that no screen waits for any more: from earlier visits, from other tabs that have taken too
   * long, and from screens that have closed. Subscribing to one of them asks for the result.
   */
  untold<Result, Note>(
    kind: MovementKind<Result, Note>,
  ): Observable<Observable<Outcome<Result, Note>>> {
    return this.leftOver<Note>(kind).pipe(map((movement) => this.resume(kind, movement)));
  }

  /**
   * The same results one by one, for callers that tell them on any page. Each comes in one tab. They come only
   * while their player is logged in, because a result may be a code with which anybody gets the money. His next
   * login asks again.
   */
  untoldResults<Result, Note>(kind: MovementKind<Result, Note>): Observable<Outcome<Result, Note>> {
    return this.leftOver<Note>(kind).pipe(
      mergeMap((movement) => {
        const owner = this.player.get();
        return this.resume(kind, movement).pipe(
          delayWhen(() => this.isUnread.pipe(filter((isUnread) => !isUnread))),
          switchMap((outcome) => this.inOneTab(kind, movement, outcome)),
          takeUntil(this.player.changes.pipe(filter((player) => player !== owner))),
          // The operator may refuse to say what has become of a movement. There is nothing to tell then.
          catchError(() => EMPTY),
        );
      }),
    );
  }

  /** The movements that `untold` asks about. This asks for nothing and needs only the name of the kind. */
  leftOver<Note>(kind: NamedKind): Observable<Movement<Note>> {
    const otherTabHadItsTime = this.waits(kind).pipe(
      // Waits first: if the question arrived before the movement itself, the operator
      // would cancel the movement.
      switchMap((waits) => (waits ? timer(answerTimeMs) : EMPTY)),
    );
    // That tab may have closed, and until somebody shows the result, the player cannot start another movement.
    const otherTabShowsNothing = this.nothingSent.pipe(
      filter(({ earlier }) => earlier.state === 'answered'),
      delay(showingMs),
    );
    return merge(this.logins, otherTabHadItsTime, otherTabShowsNothing, this.abandoned).pipe(
      mergeMap(() => this.kept.list<Note>(kind.name)),
      filter(({ id }) => !this.followed.has(id)),
    );
  }

  /**
   * Movements that still wait for the player, although he has left their screen, for example because he has
   * closed a card page. Emits at once and after each change.
   */
  unconfirmed<Note>({ name }: MovementKind<unknown, Note>): Observable<Movement<Note>[]> {
    const isLeft = ({ id, state }: Movement<Note>) => state === 'open' && !this.onScreen.has(id);
    return merge(this.kept.changes(name), this.kept.changedHere).pipe(
      map(() => this.kept.list<Note>(name).filter(isLeft)),
    );
  }

  /** Whether the player has started a movement of this kind whose result is still unknown. */
  isWaiting({ name }: NamedKind): boolean {
    return this.kept.list(name).some(({ state }) => state === undefined);
  }

  /**
   * The same as a stream. It emits at once, for each new player, and when another tab
   * begins or stops waiting.
   */
  waits(kind: NamedKind): Observable<boolean> {
    return this.kept.changes(kind.name).pipe(map(() => this.isWaiting(kind)));
  }

  /**
   * Right after a login or a reload, the player's id is still on its way. His movements are stored under
   * it, so they begin when it has arrived. Without a session they begin at once, and are refused.
   */
  private whenPlayerIsKnown<T>(begin: () => Observable<T>): Observable<T> {
    return defer(() => {
      const isKnown = Boolean(this.player.get()) || !this.authStateService.isAuthenticated();
      if (isKnown) return begin();
      return this.logins.pipe(take(1), takeUntil(this.authStateService.ended), switchMap(begin));
    });
  }

  private sendNothing(earlier: Movement<unknown>): void {
    this.isUnread.next(true);
    this.nothingSent.next({ earlier, seen: () => this.isUnread.next(false) });
  }

  private startInTurn<Result, Note>(
    kind: MovementKind<Result, Note>,
    note: Note,
    send: (id: string) => Answer<Result>,
    giveWay: (earlier: Movement<Note>) => Observable<Outcome<Result, Note>>,
  ): Observable<Outcome<Result, Note>> {
    const way = kind.way?.(note) ?? '';
    const findEarlier = () => this.findUnanswered(kind, way);
    const begin = () => {
      const earlier = findEarlier();
      return earlier ? giveWay(earlier) : this.startBeside(kind, note, send);
    };
    const otherTabBegins = this.kept.changes(kind.name).pipe(filter(() => Boolean(findEarlier())));
    return this.whenPlayerIsKnown(() =>
      findEarlier() ? begin() : inTurn(this.kept.placeOf(kind.name) + way, otherTabBegins, begin),
    );
  }

  /**
   * A movement whose result the player does not know yet, so that he may mean the same with his tap. Another tab
   * may have the answer and not have shown it, or have just sent him to a card page.
   */
  private findUnanswered<Note>(kind: MovementKind<unknown, Note>, way: string) {
    const isSameTap = ({ id, state, begun }: Movement<Note>) =>
      state === 'answered'
        ? !this.followed.has(id)
        : !this.begunHere.has(id) && Date.now() - begun < sameTapMs;
    return this.kept
      .list<Note>(kind.name)
      .filter((kept) => (kind.way?.(kept.note) ?? '') === way)
      .find((kept) => !kept.state || isSameTap(kept));
  }

  private resume<Result, Note>(kind: MovementKind<Result, Note>, movement: Movement<Note>) {
    const { id } = movement;
    const key = this.kept.placeOf(kind.name, id);
    return defer(() => {
      const isTold = this.followed.has(id) || !this.kept.read(key);
      if (isTold) return EMPTY;
      const answer = whenArrived(movement).pipe(
        switchMap(() => noLongerOnItsWay(id, answerTimeMs)),
        switchMap(() => this.ask(kind, key, movement)),
      );
      return this.follow(key, movement, answer);
    });
  }

  /** Emits the outcome unless another tab shows it. It is no longer stored then. */
  private inOneTab<Result, Note>(
    { name }: NamedKind,
    { id }: Movement<Note>,
    outcome: Outcome<Result, Note>,
  ): Observable<Outcome<Result, Note>> {
    const key = this.kept.placeOf(name, id);
    const isTold = () => !this.kept.read(key);
    const tell = () =>
      isTold() ? EMPTY : concat(of(outcome), timer(showingMs).pipe(ignoreElements()));
    return inTurn(key, this.kept.changes(name).pipe(filter(isTold)), tell, showingMs);
  }

  /** Asks until the operator gives a final result, however long that takes. */
  private ask<Result, Note>(
    kind: MovementKind<Result, Note>,
    key: PlatformKey,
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

  /**
   * A movement that is still open, for example on a card page, does not stop the player
   * from starting another one.
   */
  private settled<Result>(
    key: PlatformKey,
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
    key: PlatformKey,
    movement: Movement<Note>,
    answer: Observable<Result>,
  ): Observable<Outcome<Result, Note>> {
    const { id, note } = movement;
    const owner = this.player.get();
    let isAnswered = false;
    let isAbandoned = false;
    this.followed.add(id);
    return this.unfinishedWorkService.follow(answer).pipe(
      // Stops when another player logs in, because he must not see the first player's results.
      takeUntil(this.logins.pipe(filter((player) => player !== owner))),
      map((result) => {
        isAnswered = true;
        // When it is gone, another tab has shown the result.
        if (this.kept.read(key)) this.kept.write(key, { ...movement, state: 'answered' });
        return { id, result, note, seen: () => this.kept.remove(key) };
      }),
      tap({
        // When the session ends before the result is known, the movement stays stored, and the
        // next login asks again.
        error: (cause) => isSessionOver(cause) || this.kept.remove(key),
        unsubscribe: () => (isAbandoned = !isAnswered),
        finalize: () => {
          if (!isAnswered) this.followed.delete(id);
          if (!isAbandoned) return;
          this.onScreen.delete(id);
          // Comes last, because somebody else follows the movement from here on.
          this.abandoned.next();
        },
      }),
    );
  }
}

/** Emits at once for a movement that is old enough, or that has had an answer. */
function whenArrived({ begun, state }: Movement<unknown>): Observable<unknown> {
  const ageMs = Date.now() - begun;
  // The clock may have been set back since the tap.
  const isNew = !state && ageMs >= 0 && ageMs < arrivalMs;
  return isNew ? timer(arrivalMs - ageMs) : of(undefined);
}

/**
 * A UUID of version 4, which strict back ends insist on. `crypto.randomUUID` is missing on addresses without https,
 * for example in a home network.
 */
function newId(): string {
  const bytes = [...crypto.getRandomValues(new Uint8Array(16))];
  bytes[6] = (bytes[6] & 0x0f) | 0x40;
  bytes[8] = (bytes[8] & 0x3f) | 0x80;
  const digits = bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
