import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { operatorIsBack } from '../base/requests/retry-pause';
import { AuthStateService } from '../base/session/auth-state.service';
import { CurrentPlayerService } from '../base/session/current-player.service';
import { UnfinishedWorkService } from '../base/session/unfinished-work.service';
import { OperatorMessages, providePlatform } from '../platform.fixture';
import { MoneyJournalService } from './money-journal.service';
import { stillOpen } from './movement';
import type { Answer, MovementKind } from './movement';

type Reply = Subject<string | typeof stillOpen>;

const keptPlace = 'platform.money.ana.pay-in.';
const kept = () => Object.keys(localStorage).filter((key) => key.startsWith(keptPlace));

function writeElsewhere(id: string, movement: object | null): void {
  if (movement) localStorage.setItem(keptPlace + id, JSON.stringify({ id, note: 0, ...movement }));
  else localStorage.removeItem(keptPlace + id);
  dispatchEvent(new StorageEvent('storage', { key: keptPlace + id }));
}

const logIn = (player: string) => TestBed.inject(CurrentPlayerService).uuid.publish(player);

/** Opens a page on which Ana can pay in. `told` lists the results that it shows her. */
function open({ player = 'ana', sees = true, onAnyPage = false } = {}) {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ providers: providePlatform() });
  const journal = TestBed.inject(MoneyJournalService);
  /** Requests that still wait for their answer. */
  const sent: { id: string; answer: Reply }[] = [];
  const asked: typeof sent = [];
  const request = (requests: typeof sent, id: string): Answer<string> => {
    const answer: Reply = new Subject();
    requests.push({ id, answer });
    return answer;
  };
  const kind: MovementKind<string, number> = {
    name: 'pay-in',
    way: (note) => (note < 0 ? 'other way' : ''),
    ask: ({ id }) => request(asked, id),
  };
  const told: string[] = [];
  const listener = {
    next: ({ result, note, seen }: { result: string; note: number; seen: () => void }) => {
      told.push(`${result} ${note}`);
      if (sees) seen();
    },
    error: () => void told.push('unknown'),
    complete: () => void told.push('end'),
  };
  if (onAnyPage) journal.untoldResults(kind).subscribe(listener);
  else journal.untold(kind).subscribe((outcome) => outcome.subscribe(listener));
  const unread: (() => void)[] = [];
  journal.nothingSent.subscribe(({ seen }) => {
    told.push('nothing sent');
    unread.push(seen);
  });
  // A page needs a moment to load. By then, a movement of the last page has reached the operator.
  vi.advanceTimersByTime(1000);
  logIn(player);
  const send = (id: string) => request(sent, id);
  return {
    journal,
    kind,
    sent,
    asked,
    told,
    unread,
    start: (note = 100) => journal.start(kind, note, send).subscribe(listener),
    startOrFollow: () => journal.startOrFollow(kind, 100, send).subscribe(listener),
    startBeside: (note = 100) => journal.startBeside(kind, note, send).subscribe(listener),
  };
}

/** Plays a browser with locks. Either another tab holds the lock of the movement, or no tab does. */
function giveLocks({ isTaken }: { isTaken: boolean }): Set<string> {
  const held = new Set<string>();
  const request = async (name: string, ...rest: unknown[]) => {
    held.add(name);
    await (rest.at(-1) as (lock: object | null) => unknown)(isTaken ? null : {});
    held.delete(name);
  };
  Object.defineProperty(navigator, 'locks', { value: { request }, configurable: true });
  onTestFinished(() => void Reflect.deleteProperty(navigator, 'locks'));
  return held;
}

const refusal = (status: number) => new HttpErrorResponse({ status });

describe('a movement of money', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    { lost: 'an error', lose: (answer: Reply) => answer.error(refusal(503)) },
    { lost: 'silence', lose: () => vi.advanceTimersByTime(20_000) },
  ])('is sent once, and asked for its result after $lost', ({ lose }) => {
    const { sent, asked, told, start } = open();
    start();
    lose(sent[0].answer);
    asked[0].answer.error(refusal(0));
    const unfinishedWorkService = TestBed.inject(UnfinishedWorkService);
    expect(unfinishedWorkService.exists(), 'a reload would interrupt it').toBe(true);
    vi.advanceTimersByTime(1000);

    asked[1].answer.next('paid');
    asked[1].answer.complete();

    expect(unfinishedWorkService.exists()).toBe(false);
    expect([sent.length, asked[1].id]).toEqual([1, sent[0].id]);
    expect(told).toEqual(['paid 100', 'end']);
    expect(kept()).toEqual([]);
  });

  it.each([
    { moment: 'before the answer', answered: false },
    { moment: 'before the player saw the answer', answered: true },
  ])('has its result shown after a reload $moment, but only once', ({ answered }) => {
    const before = open({ sees: false });
    before.start(200);
    if (answered) before.sent[0].answer.next('paid');

    const { asked, told } = open();
    asked[0].answer.next('paid');

    expect(told).toEqual(['paid 200']);
    expect(open().asked).toEqual([]);
  });

  it('is asked for again and again while it is open, and another one can begin', () => {
    const { sent, asked, told, start } = open();
    start(1);
    sent[0].answer.next(stillOpen);
    asked[0].answer.next(stillOpen);

    start(2);
    sent[1].answer.next('declined');
    vi.advanceTimersByTime(1000);
    asked[1].answer.next('paid');

    expect([asked[1].id, told]).toEqual([sent[0].id, ['declined 2', 'paid 1']]);
  });

  it('has a UUID of version 4 as its id', () => {
    const { sent, startBeside } = open();
    for (let count = 0; count < 20; count++) startBeside();
    const version4 = /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;
    expect(sent.map(({ id }) => id).filter((id) => version4.test(id))).toHaveLength(20);
  });

  it('has its result shown later, and once, when its screen has closed', () => {
    const { sent, asked, told, start, startBeside } = open();

    startBeside().unsubscribe();
    start();
    vi.advanceTimersByTime(1000);
    for (const { answer } of asked) answer.next('paid');

    expect([sent.length, told]).toEqual([1, ['nothing sent', 'end', 'paid 100']]);
  });

  it.each([
    { status: 401, left: 1 },
    { status: 400, left: 0 },
  ])('is kept for $left more logins when the operator refuses to answer with $status', (given) => {
    writeElsewhere('lost', {});
    const { asked, told } = open();

    asked[0].answer.error(refusal(given.status));

    expect(told).toEqual(['unknown']);
    expect(open().asked).toHaveLength(given.left);
  });

  it('has its result shown to its own player only', () => {
    open().start();

    const { asked, told } = open({ player: 'boris' });
    expect(asked).toEqual([]);
    logIn('ana');
    logIn('boris');

    expect([asked[0].answer.observed, told]).toEqual([false, ['end']]);
  });

  it('is told on any page only while its player is logged in, else after his next login', () => {
    writeElsewhere('lost', {});
    const { asked, told } = open({ onAnyPage: true });

    logIn('');
    expect(asked[0].answer.observed).toBe(false);
    logIn('ana');
    asked[1].answer.next('paid');

    expect(told).toEqual(['paid 0']);
  });

  it.each([
    { event: 'his record has arrived', result: 'paid 100', happen: () => logIn('ana') },
    {
      event: 'his session has ended',
      result: 'end',
      happen: () => TestBed.inject(AuthStateService).end(),
    },
  ])('waits for its player, and ends with "$result" when $event', ({ result, happen }) => {
    localStorage.setItem('platform.session', '{"token":"T","remembered":true}');
    const { sent, told, startBeside } = open({ player: '' });

    startBeside();
    expect(sent).toHaveLength(0);
    happen();
    sent[0]?.answer.next('paid');

    expect(told).toEqual([result]);
  });

  it.each([
    { news: 'the operator is back', hear: () => operatorIsBack.next() },
    {
      news: 'money has moved',
      hear: () => TestBed.inject(OperatorMessages).send('balance'),
    },
  ])('is asked about at once when $news', ({ hear }) => {
    const { sent, asked, start } = open();
    start();
    sent[0].answer.error(refusal(0));
    asked[0].answer.error(refusal(0));

    hear();

    expect(asked).toHaveLength(2);
  });

  describe('in another tab', () => {
    it('is waited for, and asked for when that tab takes too long', () => {
      const { journal, kind, asked } = open();
      const waits: boolean[] = [];
      journal.waits(kind).subscribe((isWaiting) => waits.push(isWaiting));

      writeElsewhere('seen', {});
      writeElsewhere('seen', { state: 'answered' });
      writeElsewhere('seen', null);
      writeElsewhere('closed', {});
      expect(waits).toEqual([false, true, false, false, true]);

      vi.advanceTimersByTime(19_999);
      expect(asked).toEqual([]);
      vi.advanceTimersByTime(1);
      expect(asked.map(({ id }) => id)).toEqual(['closed']);
    });

    it.each([{ state: undefined }, { state: 'answered' }])(
      'stops a tap here until it is told ($state), unless both may run side by side',
      (movement) => {
        const { sent, told, start, startBeside } = open();
        writeElsewhere('other', movement);

        start();
        expect([sent.length, told]).toEqual([0, ['nothing sent', 'end']]);

        start(-1);
        startBeside();
        expect(sent).toHaveLength(2);
      },
    );

    it('is told here when that tab has its answer and does not show it', () => {
      const { asked, told, start } = open();
      writeElsewhere('closed', { state: 'answered' });

      start();
      vi.advanceTimersByTime(3000);
      asked[0].answer.next('paid');
      start();

      expect(told).toEqual(['nothing sent', 'end', 'paid 0']);
    });

    it('lets a page that still starts tell the player a moment later that nothing was sent', () => {
      const { journal, start } = open();
      writeElsewhere('other', {});
      start();
      const tell = vi.fn();

      journal.nothingSent.subscribe(tell);

      expect(tell).toHaveBeenCalledOnce();
    });

    it('is told on any page when the player has read that his tap has sent nothing', () => {
      const { asked, told, unread, start } = open({ onAnyPage: true });
      writeElsewhere('other', { state: 'answered' });
      start();
      vi.advanceTimersByTime(3000);
      asked[0].answer.next('paid');
      expect(told).toEqual(['nothing sent', 'end']);

      unread[0]();

      expect(told).toEqual(['nothing sent', 'end', 'paid 0']);
    });

    it.each([
      { tab: 'shows its result', isSeen: true, expected: [] },
      { tab: 'has its result in the background', isSeen: false, expected: ['paid 0'] },
    ])('is told on any page here: $expected, when that tab $tab', async ({ isSeen, expected }) => {
      writeElsewhere('other', {});
      giveLocks({ isTaken: true });
      const { asked, told } = open({ onAnyPage: true });
      await vi.advanceTimersByTimeAsync(10);
      asked[0].answer.next('paid');
      await vi.advanceTimersByTimeAsync(100);
      expect(told).toEqual([]);

      if (isSeen) writeElsewhere('other', null);
      await vi.advanceTimersByTimeAsync(3000);

      expect(told).toEqual(expected);
    });

    it('can be followed by a tap here', () => {
      const { sent, asked, startOrFollow } = open();
      writeElsewhere('other', {});

      startOrFollow();

      expect([sent.length, asked[0].id]).toEqual([0, 'other']);
    });

    it.each([
      { agoMs: 1000, requests: 0 },
      { agoMs: 3000, requests: 1 },
    ])('that asks for a card since $agoMs ms lets a tap here send $requests', (given) => {
      const { sent, start } = open();
      writeElsewhere('other', { state: 'open', begun: Date.now() - given.agoMs });

      start();

      expect(sent).toHaveLength(given.requests);
    });

    it('is not asked about before its request has had time to arrive', () => {
      const { asked, startOrFollow } = open();
      writeElsewhere('other', { begun: Date.now() - 400 });

      startOrFollow();
      vi.advanceTimersByTime(599);
      expect(asked).toEqual([]);
      vi.advanceTimersByTime(1);
      expect(asked.map(({ id }) => id)).toEqual(['other']);
    });

    it('is sent only there when both begin at the same moment, and its result can be told here too', async () => {
      giveLocks({ isTaken: true });
      const { sent, asked, told, startOrFollow } = open();

      startOrFollow();
      await vi.advanceTimersByTimeAsync(10);
      writeElsewhere('other', {});
      await vi.advanceTimersByTimeAsync(10);
      writeElsewhere('other', null);
      asked[0].answer.next('paid');
      asked[0].answer.complete();

      expect([sent, asked[0].id, told]).toEqual([[], 'other', ['paid 0', 'end']]);
      expect(kept()).toEqual([]);
    });

    it.each([
      { turn: 'is free', isTaken: false, afterMs: 0 },
      { turn: 'is with a tab that sleeps', isTaken: true, afterMs: 1000 },
    ])('does not hold this one back when the lock $turn', async ({ isTaken, afterMs }) => {
      const held = giveLocks({ isTaken });
      const { sent, told, start } = open();

      start();
      await vi.advanceTimersByTimeAsync(afterMs);
      expect([...held]).toEqual(['money.ana.pay-in.', sent[0].id]);
      sent[0].answer.next('paid');
      sent[0].answer.complete();
      await vi.advanceTimersByTimeAsync(3000);

      expect([told, held.size]).toEqual([['paid 100', 'end'], 0]);
    });
  });
});
