/*
 * Follows tickets through a sandboxed betting server, from the order and the operator's decision
 * to settlement or cash-out, and checks both the replies and the money left. Nearly all tests
 * create their own bettor with 1000.00 in cash, so a balance of 800 proves that exactly one stake
 * of 200.00 was taken. What the operator will do is planned with sandbox.control, and such a plan
 * must be in place before the order or cash-out it is meant for. Orders and cash-outs carry an id:
 * sending the same id again must repeat the first answer, while a call without one counts as a new
 * request.
 */
import { randomUUID } from 'node:crypto';
import type { PackedMatches } from '../../app/platform/offer/match-list.ts';
import type { MatchList } from '../../app/platform/offer/offer-records.ts';
import type { PlacementResult, TicketOrder } from '../../app/platform/ticket/placement.ts';
import type { TicketAuthorization } from '../../app/platform/ticket/played-ticket.ts';
import { LiveOffer } from '../../sandbox/live/live-offer.ts';
import { companionsOf, hasPlayers } from '../../sandbox/offer/companions.ts';
import { fixturesOfDay, type Fixture } from '../../sandbox/offer/fixtures.ts';
import { Clock } from '../../sandbox/server/clock.ts';
import { Standings } from '../../sandbox/ticket/standings.ts';
import { type Bettor, newBettor, offerMatches, orderOf, uuidOf } from '../bettor.ts';
import { expect, test, type Sandbox } from '../client.ts';

/**
 * The amounts further down build on these three odds. Their product is 5.8275, shown as 5.83, so a
 * stake of 200.00 wins 1165.50 before any bonus. Changing one value means working out those
 * amounts again.
 */
const odds = [1.5, 2.1, 1.85];

/** Creates a player and an order that can be placed. */
async function prepare(sandbox: Sandbox, payin = 200, fields: object = {}) {
  // The fields describe the player's state, such as limits or a pause, and are set before the
  // order exists. The codes are returned in the order of the odds, so codes[0] is the match at
  // 1.5.
  const bettor = await newBettor(sandbox, fields);
  const codes = await offerMatches(sandbox, ...odds);
  return { bettor, codes, order: orderOf(codes, odds, payin) };
}

/**
 * Gives a partial expectation for toMatchObject, so a refusal may carry further fields. The
 * message is matched by pattern because it can contain formatted amounts.
 */
const refused = (message: RegExp) => ({
  outcome: 'refused',
  message: expect.stringMatching(message) as unknown,
});

test('an order is one ticket, however often it is sent', async ({ sandbox }) => {
  const { bettor, order } = await prepare(sandbox);
  const id = randomUUID();

  // The three requests share one id and run at the same time, so the server cannot rely on the
  // first being finished when the next arrives.
  const results = await Promise.all([1, 2, 3].map(() => bettor.order(order, id)));

  expect(results[0]).toMatchObject({ outcome: 'placed' });
  expect(results).toEqual([results[0], results[0], results[0]]);
  // 1000 less one stake of 200. Equal replies alone would not show that the stake was taken only
  // once.
  expect(await bettor.balance()).toBe(800);
});

test.describe('a lost connection', () => {
  // The balance also decides which outcome is expected: anything below 1000 means that the stake
  // was taken and the ticket exists.
  for (const { step, cut, balance } of [
    {
      step: 'on the way there means no ticket, also when the order arrives later',
      // The failure is tied to the path and not to a player, so the username that the loop passes
      // to each cut is left unused here.
      cut: (sandbox: Sandbox) => sandbox.control('http/fail', { path: '/ovix/ticket/orders' }),
      balance: 1000,
    },
    {
      step: 'on the way back means one ticket',
      cut: (sandbox: Sandbox, player: string) =>
        sandbox.control('ticket/next-placement', { player, losesAnswer: true }),
      balance: 800,
    },
    {
      step: 'while the operator decides means one ticket',
      // The delay keeps the decision open for half a second, so the question about the result
      // arrives while there is none yet and has to wait for it.
      cut: (sandbox: Sandbox, player: string) =>
        sandbox.control('ticket/next-placement', { player, seconds: 0.5, losesAnswer: true }),
      balance: 800,
    },
  ]) {
    test(step, async ({ sandbox }) => {
      const { bettor, order } = await prepare(sandbox);
      const id = randomUUID();
      await cut(sandbox, bettor.username);

      // The catch is attached at once because the request may fail while the test is still
      // polling. The rejection becomes a plain value that can be compared later, instead of an
      // unhandled rejection.
      const sent = bettor.order(order, id).catch(() => 'no answer');
      // The result may only be asked for once the order has reached the server's request log. An
      // earlier question would settle the id as refused and turn the two cases that expect a
      // ticket around.
      await expect
        .poll(() => sandbox.control('http/requests'))
        .toContain(`/ovix/ticket/orders/${id}`);
      const told = await bettor.ask<PlacementResult>(`ticket/orders/${id}/result`, {});

      expect(await sent).toBe('no answer');
      expect(told.outcome).toBe(balance < 1000 ? 'placed' : 'refused');
      // Sending the order again under its id must give what the player was already told. In the
      // first case this is the order that arrives late: the question has settled the id as
      // refused, so no stake is taken now either.
      expect(await bettor.order(order, id)).toEqual(told);
      expect(await bettor.balance()).toBe(balance);
    });
  }
});

test.describe('a ticket is refused', () => {
  // Returns a function that copies the order with some slip fields replaced, leaving the prepared
  // order untouched. It serves for raising the stake as well as for lowering it.
  const lowered = (change: Partial<TicketOrder['slip']>) => (order: TicketOrder) => ({
    ...order,
    slip: { ...order.slip, ...change },
  });
  // A case sets up either the player through fields or the order through change, and the other one
  // stays undefined. The stakes lie just past a bound: 1000.01 is 0.01 more than the balance, and
  // 19.99 is 0.01 less than the lowest stake of 20.00.
  for (const { name, fields, change, message } of [
    {
      name: 'during a pause',
      fields: { pause: { en: 'Paused until May.' } },
      message: /^Paused until May/,
    },
    { name: 'before registration', fields: { registrationStatus: 1 }, message: /^Finish your/ },
    { name: 'before approval', fields: { registrationStatus: 4 }, message: /waits for approval/ },
    { name: 'without enough money', change: lowered({ payin: 1000.01 }), message: /enough money/ },
    { name: 'below the stake', change: lowered({ payin: 19.99 }), message: /lowest .* 20,00\sRSD/ },
    { name: 'above the stake', change: lowered({ payin: 500_001 }), message: /highest stake/ },
    {
      name: 'beyond the own limit',
      fields: { limits: [{ type: 'betting', period: 'daily', amount: 150, next: null }] },
      message: /your daily betting limit of 150,00\sRSD/,
    },
    {
      name: 'on a bonus account without money',
      // The stake of 200 would be covered by the 1000 in cash, so the refusal shows that a bonus
      // stake never falls back on the cash balance.
      change: (order: TicketOrder) => ({ ...order, freeBet: true }),
      message: /bonus account/,
    },
    {
      name: 'without the gift',
      // Asks for a gift that this player was never granted. Cash must not step in for it.
      change: (order: TicketOrder) => ({ ...order, useGift: true }),
      message: /no gift/,
    },
  ]) {
    test(name, async ({ sandbox }) => {
      const { bettor, order } = await prepare(sandbox, 200, fields);

      // Without a change the prepared order is sent as it is, and the refusal then comes from the
      // player's fields alone.
      expect(await bettor.order(change?.(order) ?? order)).toMatchObject(refused(message));
      expect(await bettor.balance()).toBe(1000);
    });
  }
});

test.describe('while the operator decides about an order', () => {
  // Each action runs between the arrival of an order and the operator's answer to it. Limits and
  // exclusions must be checked again after that wait, while the session and the password no longer
  // matter once the order is in.
  for (const { name, meanwhile, result } of [
    {
      name: 'a break from play stops it',
      meanwhile: ({ ask }: Bettor) => ask('account/pause', { type: 'h', value: '24' }),
      result: refused(/^You are excluded/),
    },
    {
      name: 'a second one can use up the limit',
      // Sent without an id, this is a second order. It is placed first and uses up the daily 200,
      // so the waiting one would bring the total to 400 and is refused.
      meanwhile: (bettor: Bettor, order: TicketOrder) => bettor.order(order),
      result: refused(/your daily betting limit/),
    },
    {
      name: 'the end of the session changes nothing',
      meanwhile: ({ username: player }: Bettor, _: TicketOrder, sandbox: Sandbox) =>
        sandbox.control('player/end-session', { player }),
      result: { outcome: 'placed' },
    },
    {
      name: 'a new password changes nothing either',
      meanwhile: ({ ask }: Bettor) =>
        ask('account/password', {
          password: 'Demo1234',
          newPassword: 'Second123',
          reNewPassword: 'Second123',
        }),
      result: { outcome: 'placed' },
    },
  ]) {
    test(name, async ({ sandbox }) => {
      // The limit equals the stake. A single order of 200 just fits, which lets the cases about
      // session and password succeed, and a second one does not.
      const limits = [{ type: 'betting', period: 'daily', amount: 200, next: null }];
      const { bettor, order } = await prepare(sandbox, 200, { limits });
      const id = randomUUID();
      await sandbox.control('ticket/next-placement', { player: bettor.username, seconds: 0.5 });

      const sent = bettor.order(order, id);
      // Waiting for the request to be logged makes sure that the delay is spent on this order.
      // Otherwise the second order could overtake it and be the one held up.
      await expect
        .poll(() => sandbox.control('http/requests'))
        .toContain(`/ovix/ticket/orders/${id}`);
      await meanwhile(bettor, order, sandbox);

      expect(await sent).toMatchObject(result);
    });
  }
});

for (const group of ['6', '20000', '01', 'x']) {
  test(`a group "${group}" that no slip can produce is refused`, async ({ sandbox }) => {
    const { bettor, order } = await prepare(sandbox);
    const [first, ...fixed] = order.slip.matches;
    // Only the first match joins the group, and the hits below use the same key and ask for one
    // hit. The entries therefore agree with each other, and only the group's name is left to
    // object to.
    const matches = [{ ...first, systemId: group }, ...fixed];
    const slip = { ...order.slip, systemPlay: true, hits: { [group]: [1] }, matches };

    // Both ways of sending a slip must reject the group. The raw ask is used because the answer is
    // a plain message and not a placement result with an outcome.
    for (const path of ['express', `orders/${randomUUID()}`]) {
      expect(await bettor.ask(`ticket/${path}`, { ...order, slip })).toMatchObject({
        message: 'These are no groups',
      });
    }
  });
}

test.describe('when the odd changes at the moment of placing', () => {
  test('the ticket waits for the player’s consent', async ({ sandbox }) => {
    const { bettor, codes, order } = await prepare(sandbox);
    await sandbox.control('ticket/next-placement', { player: bettor.username, odd: 1.4 });

    // Only the first match moves, from 1.5 to 1.4. The reply has to name exactly this pick with
    // its new odd, so that the player can be asked about it.
    const changed = { matchCode: codes[0], pickCode: 1, odd: 1.4 };
    const told = { ...refused(/the odds have changed/), reason: 'odds', odds: [changed] };
    expect(await bettor.order(order)).toMatchObject(told);
    expect(await bettor.balance()).toBe(1000);
  });

  test('consent given before takes the new odd', async ({ sandbox }) => {
    const { bettor, order } = await prepare(sandbox);
    await sandbox.control('ticket/next-placement', { player: bettor.username, odd: 1.4 });

    const placed = await bettor.order({ ...order, acceptOdds: true });

    const { ticketStatusSystem, payIn } = await bettor.ticket(uuidOf(placed));
    const taken = ticketStatusSystem[0].ticketStatusMatch.map(
      ({ ticketStatusTipType: [{ odd }] }) => odd,
    );
    // The stake stays at 200 and only the first odd is replaced. The other two are those the
    // player ordered.
    expect([payIn, ...taken]).toEqual([200, 1.4, 2.1, 1.85]);
  });
});

test.describe('a ticket that the operator has changed', () => {
  /** Orders a ticket for which the operator proposes a lower stake and no last match. */
  async function review(sandbox: Sandbox, denied = false) {
    const prepared = await prepare(sandbox);
    const { bettor, order } = prepared;
    // Without the last match the odds are 1.5 × 2.1 = 3.15, which is the total checked below for
    // the changed ticket.
    const change = { payin: 120, dropsLastMatch: true };
    await sandbox.control('ticket/next-placement', { player: bettor.username, change, denied });
    const result = await bettor.order(order);
    expect(result).toMatchObject({ outcome: 'changed', denied });
    const path = `ticket/reviews/${uuidOf(result)}`;
    // The list holds the ticket as submitted first and the operator's version second. The
    // destructuring here and in the system test below depends on that order.
    const [submitted, changed] = (await bettor.ask<TicketAuthorization>(path)).ITicketList;
    expect([submitted.payIn, changed.payIn, changed.maxTotalOdd]).toEqual([200, 120, 3.15]);
    expect(await bettor.balance(), 'nothing is paid before the answer').toBe(1000);
    return { ...prepared, path, changed };
  }

  // Agreeing costs the proposed stake and not the ordered one: 1000 - 120 = 880. An ERROR reply
  // still carries accepted: true, so it is the status that tells whether there is a ticket.
  for (const { name, accept, secondsLater = 0, status, balance } of [
    { name: 'is placed when the player agrees', accept: true, status: 'OK', balance: 880 },
    { name: 'is gone when the player declines', accept: false, status: 'OK', balance: 1000 },
    {
      name: 'cannot be had after its time',
      accept: true,
      secondsLater: 70,
      status: 'ERROR',
      balance: 1000,
    },
  ]) {
    test(name, async ({ sandbox }) => {
      const { bettor, path } = await review(sandbox);
      await sandbox.control('sandbox/set-clock', { offsetMs: secondsLater * 1000 });

      // Two equal answers at the same time must count as one. If both placed the ticket, the
      // balance would be 760 instead of 880.
      const answers = await Promise.all([1, 2].map(() => bettor.ask(path, { accept })));

      expect(answers[0]).toMatchObject({ ovixResponseStatus: status, data: { accepted: accept } });
      expect(answers[1]).toEqual(answers[0]);
      expect(await bettor.balance()).toBe(balance);
      // The clock may have been moved, so the test ends by restoring the sandbox, as do the others
      // that set it.
      await sandbox.restore();
    });
  }

  test('is refused when a "yes" comes after a "no"', async ({ sandbox }) => {
    const { bettor, path } = await review(sandbox);
    // The first answer is final. A different one is an error, unlike the same answer given twice,
    // which is simply confirmed.
    await bettor.ask(path, { accept: false });

    expect(await bettor.ask(path, { accept: true })).toMatchObject({ ovixResponseStatus: 'ERROR' });
    expect(await bettor.balance()).toBe(1000);
  });

  test('that was accepted is still confirmed after the session, an open one is not sold', async ({
    sandbox,
  }) => {
    // Each review creates its own bettor, so ending both sessions leaves one accepted ticket and
    // one that is still waiting for an answer.
    const [sold, open] = [await review(sandbox), await review(sandbox)];
    const first = await sold.bettor.ask(sold.path, { accept: true });
    for (const { bettor } of [sold, open])
      await sandbox.control('player/end-session', { player: bettor.username });

    expect(await sold.bettor.ask(sold.path, { accept: true })).toEqual(first);
    // The reply is not checked, because what counts is that no ticket exists afterwards, which the
    // list shows without needing the player's session.
    await open.bettor.ask(open.path, { accept: true });
    expect(await sandbox.control('ticket/list', { player: open.bettor.username })).toEqual([]);
  });

  test('that was denied is not sold by a "yes" alone', async ({ sandbox }) => {
    const { bettor, path } = await review(sandbox, true);

    expect(await bettor.ask(path, { accept: true })).toMatchObject({ ovixResponseStatus: 'ERROR' });
    expect(await bettor.balance()).toBe(1000);
  });

  // Dropping the last match shrinks the system. From 3/3 a 2/2 is left, which is ordered as a
  // system again; from 1/2 a single match is left, which is ordered as a plain ticket without
  // hits.
  for (const { hit, size, left } of [
    { hit: 3, size: 3, left: { systemPlay: true, hits: { 1: [2] } } },
    { hit: 1, size: 2, left: { systemPlay: false, hits: {} } },
  ]) {
    test(`can be ordered instead of a denied system ${hit}/${size}`, async ({ sandbox }) => {
      const { bettor, codes } = await prepare(sandbox);
      // Builds an order from the first count matches. Matches get the group '1' only in system
      // play, because a plain ticket must not carry group ids. Copying the slip keeps the same
      // match objects, so the ids set on them are part of the result.
      const orderIn = (count: number, play: Pick<TicketOrder['slip'], 'systemPlay' | 'hits'>) => {
        const order = orderOf(codes.slice(0, count), odds, 200);
        if (play.systemPlay) for (const match of order.slip.matches) match.systemId = '1';
        return { ...order, slip: { ...order.slip, ...play } };
      };
      const plan = { player: bettor.username, change: { dropsLastMatch: true }, denied: true };
      await sandbox.control('ticket/next-placement', plan);
      const denied = await bettor.order(orderIn(size, { systemPlay: true, hits: { 1: [hit] } }));
      const path = `ticket/reviews/${uuidOf(denied)}`;
      const [, changed] = (await bettor.ask<TicketAuthorization>(path)).ITicketList;

      // Both cases end with every remaining match required: 3/3 becomes [2] and 1/2 becomes [1].
      expect(changed.ticketStatusSystem[0].hits).toEqual([size - 1]);
      const again = {
        ...orderIn(size - 1, left),
        banAuthId: changed.banAuthId,
      };
      expect(await bettor.order(again)).toMatchObject({ outcome: 'placed' });
    });
  }

  test('can be ordered instead of the denied one, once and as it is', async ({ sandbox }) => {
    const { bettor, codes, changed } = await review(sandbox, true);
    const { banAuthId } = changed;
    // Repeats the operator's proposal exactly, with two matches and a stake of 120. The banAuthId
    // links the new order to that proposal.
    const again = { ...orderOf(codes.slice(0, 2), odds, 120), banAuthId };

    // One match fewer than proposed is a different ticket, so the banAuthId does not cover it.
    // Neither this refusal nor the one during the pause uses the proposal up, since the exact
    // order is still placed afterwards.
    const shorter = { ...orderOf(codes.slice(0, 1), odds, 120), banAuthId };
    expect(await bettor.order(shorter)).toMatchObject(refused(/no longer on offer/));
    await sandbox.control('player/set', { player: bettor.username, pause: { en: 'Paused.' } });
    expect(await bettor.order(again)).toMatchObject(refused(/Paused/));
    await sandbox.control('player/set', { player: bettor.username, pause: null });
    expect(await bettor.order(again)).toMatchObject({ outcome: 'placed' });
    expect(await bettor.balance()).toBe(880);

    // Placing the ticket has used up the proposal. A repeat without an order id is a new order and
    // not a resend, so it is refused and the balance stays at 880.
    expect(await bettor.order(again)).toMatchObject(refused(/no longer on offer/));
    expect(await bettor.balance()).toBe(880);
  });
});

test.describe('results', () => {
  // The winner gets 1165.50 + 58.28 = 1223.78 on top of the 800 left. Without the third match the
  // odds are 3.15 and the bonus is gone, so 630 is paid and the balance is 1430. Lost and
  // cancelled tickets keep showing the original odds of 5.83.
  for (const { name, results, state, balance, bonus = 0, odd = 5.83 } of [
    // The ticket has odds of 1.50, 2.10 and 1.85 for 200.00, and a bonus of 5 % for three matches.
    {
      name: 'pay a winner',
      results: ['2:1', '1:0', '1:0'],
      state: 2,
      balance: 2023.78,
      bonus: 58.28,
    },
    {
      name: 'count without a postponed match',
      results: ['2:1', '1:0', ''],
      state: 2,
      balance: 1430,
      odd: 3.15,
    },
    { name: 'end a lost ticket early', results: ['0:0'], state: 1, balance: 800 },
    { name: 'return the stake of a cancelled one', results: ['', '', ''], state: 4, balance: 1000 },
  ]) {
    test(name, async ({ sandbox }) => {
      const { bettor, codes, order } = await prepare(sandbox);
      const uuid = uuidOf(await bettor.order(order));

      for (const [place, result] of results.entries()) {
        // Checked before each result, so the ticket must stay open until the last one given. For
        // the lost ticket that is the first match, though two others have not been played.
        expect((await bettor.ticket(uuid)).pTicketStatusSort).toBe(0);
        await sandbox.control('ticket/settle-match', { match: codes[place], result });
      }

      const { pTicketStatusSort, win, possibleWin, maxTotalBonus, maxTotalOdd } =
        await bettor.ticket(uuid);
      // The win is compared with the ticket's own possibleWin. The actual amount is covered by the
      // balance below.
      expect({ pTicketStatusSort, win }).toEqual({ pTicketStatusSort: state, win: possibleWin });
      expect([maxTotalBonus, maxTotalOdd]).toEqual([bonus, odd]);
      expect(await bettor.balance()).toBe(balance);
    });
  }

  // The ticket has a fixed pick at 1.60 and the system 2/3 of the others, with
  // 100.00 on each combination.
  for (const { results, oddRange, winRange } of [
    { results: ['cancelled'], oddRange: [3.36, 11.42], winRange: [336, 2022.4] },
    { results: ['cancelled', 'cancelled'], oddRange: [1.6, 5.44], winRange: [160, 1248] },
    { results: ['lost'], oddRange: [11.42, 11.42], winRange: [1142.4, 1142.4] },
    { results: ['', '', 'won'], oddRange: [6.22, 11.42], winRange: [1006.4, 2770.4] },
  ]) {
    // The combinations have odds of 6.216, 10.064 and 11.424. A cancelled pick counts as 1.00, so
    // cancelling the first gives 3.36, 5.44 and 11.424, and together 2022.40 at most. Once the
    // third is won, one more hit always completes a combination with it, so the least win is
    // 1006.40 and not 621.60.
    test(`[${results.join()}] leave a system what it can still win`, async ({ sandbox }) => {
      const systemOdds = [1.85, 2.1, 3.4, 1.6];
      const bettor = await newBettor(sandbox);
      const codes = await offerMatches(sandbox, ...systemOdds);
      const order = orderOf(codes, systemOdds, 300);
      order.slip = { ...order.slip, systemPlay: true, hits: { 1: [2] } };
      // The fourth match gets no group, which makes it the fixed pick that belongs to every
      // combination.
      for (const match of order.slip.matches.slice(0, 3)) match.systemId = '1';
      const ticket = uuidOf(await bettor.order(order));

      for (const [place, result] of results.entries()) {
        // An empty result only holds the place, so that 'won' can refer to the third match while
        // the first two stay open.
        if (result)
          await sandbox.control('ticket/settle-pick', {
            ticket,
            match: codes[place],
            tip: order.slip.matches[place].picks[0].code,
            result,
          });
      }

      const played = await bettor.ticket(ticket);
      expect([played.minTotalOdd, played.maxTotalOdd]).toEqual(oddRange);
      expect([played.minTotalWin, played.maxTotalWin]).toEqual(winRange);
      expect([played.minPossibleWin, played.possibleWin]).toEqual(winRange);
      // The count stays at three even when a lost pick has ruled out some of the combinations.
      expect(played.numOfCombinations).toBe(3);
    });
  }

  test('come from the matches themselves', async ({ sandbox }) => {
    const { bettor, order } = await prepare(sandbox);
    const uuid = uuidOf(await bettor.order(order));

    // Six hours later the matches are over and have results of their own. The ticket is polled
    // because it is not necessarily settled the moment the clock has moved.
    await sandbox.control('sandbox/set-clock', { offsetMs: 6 * 3_600_000 });
    await expect.poll(async () => (await bettor.ticket(uuid)).pTicketStatusSort).toBeGreaterThan(0);

    const { ticketStatusSystem, pTicketStatusSort } = await bettor.ticket(uuid);
    const matches = ticketStatusSystem[0].ticketStatusMatch;
    // The scores are not set by the test, so the expectation is worked out from them: the picks
    // are home wins. One wrong pick makes the ticket lost (1), otherwise it is won (2).
    const isRight = matches.map(({ matchResults: { fullTime } }) => fullTime!.h > fullTime!.a);
    expect(matches.map(({ ticketStatusTipType: [{ status }] }) => status === 1)).toEqual(isRight);
    expect(pTicketStatusSort).toBe(isRight.includes(false) ? 1 : 2);
    await sandbox.restore();
  });
});

test('a cash-out pays the offered amount, and once', async ({ sandbox }) => {
  const { bettor, order } = await prepare(sandbox);
  const uuid = uuidOf(await bettor.order(order));
  const { proposedCashout, prepaymentToken } = await bettor.ticket(uuid);
  // 90 % of 1165.50 (the win without its bonus), divided by odds that have not changed.
  expect(proposedCashout).toBe(180);

  const id = randomUUID();
  const cashOut = () => bettor.cashOut(prepaymentToken, id);
  // Both requests carry the same id and may overlap. One payment gives 800 + 180 = 980, two would
  // give 1160.
  const [first, second] = await Promise.all([cashOut(), cashOut()]);

  expect(first).toMatchObject({ ovixResponseStatus: 'OK' });
  expect(second).toEqual(first);
  expect(await bettor.balance()).toBe(980);
  expect(await bettor.ticket(uuid)).toMatchObject({
    pTicketStatusSort: 3,
    win: 180,
    maxTotalBonus: 0,
  });
  // A new id with the old token is a new request, and the ticket has already been cashed out. The
  // lookup below uses the first id and still returns the stored answer.
  expect(await bettor.cashOut(prepaymentToken)).toMatchObject({ ovixResponseStatus: 'ERROR' });
  await sandbox.control('player/end-session', { player: bettor.username });
  const result = await bettor.askForCashOut(id);
  expect(result, 'also when the session has ended since').toEqual(first);
});

test('a cash-out whose result was asked for before it arrived never pays', async ({ sandbox }) => {
  const { bettor, order } = await prepare(sandbox);
  const { prepaymentToken } = await bettor.ticket(uuidOf(await bettor.order(order)));
  const id = randomUUID();

  // Asking about an unknown id settles it as failed. The player has then been told that nothing
  // was paid, so a request arriving later under that id must get the same answer.
  const told = await bettor.askForCashOut(id);

  expect(told).toMatchObject({ ovixResponseStatus: 'ERROR' });
  expect(await bettor.cashOut(prepaymentToken, id)).toEqual(told);
  expect(await bettor.balance()).toBe(800);
});

test('a cash-out pays no less than the ticket is worth by then', async ({ sandbox }) => {
  const { bettor, codes, order } = await prepare(sandbox);
  const priced = await bettor.ticket(uuidOf(await bettor.order(order)));
  // The same order is placed a second time without an id, which gives a second ticket. One is
  // cashed out at its own price and the other at an amount named by the operator.
  const named = await sandbox.control('ticket/offer-cash-out', {
    ticket: uuidOf(await bettor.order(order)),
    amount: 200,
    seconds: 60,
  });
  // Both offers were made before this win. Each is raised from 180.00 or 200.00 to the current
  // worth of 378.00.
  await sandbox.control('ticket/settle-match', { match: codes[1], result: '1:0' });

  for (const offer of [priced.prepaymentToken, named['prepaymentUuid']]) {
    const reply = await bettor.cashOut(String(offer));
    // 180.00 multiplied by 2.10, because that pick has been won.
    expect(reply.message).toContain('378,00');
  }
  // Two stakes leave 600, and two payouts of 378 make it 1356.
  expect(await bettor.balance()).toBe(1356);
});

test('the next offer for a ticket comes after the pause that the last one announced', async ({
  sandbox,
}) => {
  const { bettor, codes, order } = await prepare(sandbox);
  const uuid = uuidOf(await bettor.order(order));
  // Takes a token and then raises the odd, which makes the ticket worth less than the token says.
  // Cashing out therefore pays nothing and can only propose a new amount, or none during the
  // pause.
  const askTooLate = async (odd: number) => {
    const { prepaymentToken } = await bettor.ticket(uuid);
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd });
    const id = randomUUID();
    const ask = () => bettor.cashOut(prepaymentToken, id);
    const reply = await ask();
    expect(await ask(), 'a lost answer is given again').toEqual(reply);
    return reply.data?.proposedPayout;
  };

  // The worth is 180 × 1.5 / odd, so 3 gives 90, 4.5 gives 60 and 6 gives 45. At 4.5 the pause
  // still runs, so the reply proposes nothing while the ticket itself shows 60. After 121 seconds
  // a proposal is made again.
  expect(await askTooLate(3)).toBe(90);
  expect(await askTooLate(4.5)).toBeUndefined();
  expect((await bettor.ticket(uuid)).proposedCashout, 'the ticket keeps its price').toBe(60);
  await sandbox.control('sandbox/set-clock', { offsetMs: 121_000 });
  expect(await askTooLate(6)).toBe(45);
  expect(await bettor.balance()).toBe(800);
  await sandbox.restore();
});

test('a new ticket with the highest bonus is worth less than its stake', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const eight = Array<number>(8).fill(1.5);
  const placed = await bettor.order(orderOf(await offerMatches(sandbox, ...eight), eight, 100));

  const { maxTotalBonus, proposedCashout } = await bettor.ticket(uuidOf(placed));

  expect(maxTotalBonus).toBeGreaterThan(0);
  // The price leaves the bonus out and the odds have not moved, so 90 % of the stake of 100
  // remains. Counting the bonus could lift a new ticket above what was paid for it.
  expect(proposedCashout).toBe(90);
});

test('a ticket gains before the kick-off when its odd falls, and loses when it rises', async ({
  sandbox,
}) => {
  const bettor = await newBettor(sandbox);
  const codes = await offerMatches(sandbox, 2, 3);
  const uuid = uuidOf(await bettor.order(orderOf(codes, [2, 3], 100)));
  const worthAt = async (odd: number) => {
    await sandbox.control('offer/set-odd', { match: codes[0], tipType: 1, odd });
    return (await bettor.ticket(uuid)).proposedCashout;
  };

  // The win is 600, and 90 % of it is 540. Divided by the current odds of 6, 4.5 and 7.2 this
  // gives 90, 120 and 75. The awaits run one after another, so each price is read before the next
  // odd is set.
  expect([await worthAt(2), await worthAt(1.5), await worthAt(2.4)]).toEqual([90, 120, 75]);
});

test.describe('a stake that is not the player’s cash', () => {
  test('comes from the free part of the bonus account, and the win goes there', async ({
    sandbox,
  }) => {
    const { bettor, codes, order } = await prepare(sandbox);
    await sandbox.control('balance/set', {
      player: bettor.username,
      account: 'freebet',
      amount: 250,
    });
    const freeBet = async () => (await bettor.ask<{ balance: number }>('account/free-bet')).balance;

    const placed = await bettor.order({ ...order, freeBet: true });
    // 250 less the stake of 200. The win of 1223.78 later brings this account to 1273.78, while
    // the cash stays at 1000 throughout.
    expect(await freeBet()).toBe(50);
    for (const match of codes)
      await sandbox.control('ticket/settle-match', { match, result: '1:0' });

    expect(await bettor.ticket(uuidOf(placed))).toMatchObject({ freeBet: true, win: 1223.78 });
    expect([await freeBet(), await bettor.balance()]).toEqual([1273.78, 1000]);
  });

  test('is cashed out to the bonus account, and the player is told so', async ({ sandbox }) => {
    const { bettor, order } = await prepare(sandbox);
    const player = bettor.username;
    // The account holds exactly one stake, so it is empty after the order and the 180 found at the
    // end is the cash-out alone.
    await sandbox.control('balance/set', { player, account: 'freebet', amount: 200 });
    const ticket = await bettor.ticket(uuidOf(await bettor.order({ ...order, freeBet: true })));

    const reply = await bettor.cashOut(ticket.prepaymentToken);

    expect(reply.message).toContain('to your bonus account');
    expect(await bettor.ask('account/free-bet')).toMatchObject({ balance: 180 });
  });

  test('comes from a gift once, when the ticket fits it', async ({ sandbox }) => {
    const { bettor, codes, order } = await prepare(sandbox);
    // The prepared order meets each condition exactly: a stake of 200, three matches and a lowest
    // odd of 1.5. The bounds therefore include their own values.
    const conditions = { amount: 200, minNumOfMatches: 3, minOddsPerTip: 1.5 };
    await sandbox.control('ticket/grant-gift', { player: bettor.username, ...conditions });
    expect(await bettor.ask('ticket/gift')).toEqual(conditions);

    // Two matches are too few for the gift. The refusal must leave it unused, because the next
    // order still pays with it.
    const short = { ...orderOf(codes.slice(0, 2), odds, 200), useGift: true };
    expect(await bettor.order(short)).toMatchObject(refused(/conditions of the gift/));
    const placed = await bettor.order({ ...order, useGift: true });
    expect(placed).toMatchObject({ message: expect.stringContaining('to your bonus account') });
    expect(await bettor.ticket(uuidOf(placed))).toMatchObject({ paidWithGift: true });

    expect(await bettor.ask('ticket/gift')).toBeNull();
    expect(await bettor.balance()).toBe(1000);
  });
});

test.describe('picks are checked', () => {
  // In the second case the odd stays at its original 2.1, so only the pick code can cause the
  // refusal. Code 1 is used wherever a case names none.
  for (const { name, code = 1, odd, message } of [
    { name: 'for closed odds', odd: 0, message: /the odds are closed/ },
    { name: 'for a code that no pick has', code: 1.5, odd: 2.1, message: /the odds are closed/ },
    { name: 'for other odds than the player saw', odd: 1.6, message: /the odds have changed/ },
  ]) {
    test(name, async ({ sandbox }) => {
      const { bettor, codes, order } = await prepare(sandbox);
      // The odd is changed after the order was built, so the slip still carries the 2.1 that the
      // player saw.
      await sandbox.control('offer/set-odd', { match: codes[1], tipType: 1, odd });
      order.slip.matches[1].picks[0].code = code;
      expect(await bettor.order(order)).toMatchObject(refused(message));
    });
  }

  test('for a second one of the same market, which the slip would not allow', async ({
    sandbox,
  }) => {
    const { bettor, order } = await prepare(sandbox);
    // Adds a second pick to the first match, which already has one with code 1.
    order.slip.matches[0].picks.push({ code: 2, live: false, odd: 2 });

    const answer = await bettor.ask(`ticket/orders/${randomUUID()}`, order);

    expect(answer).toEqual({ message: 'Picks of one match must be of different markets' });
    expect(await bettor.balance()).toBe(1000);
  });
});

test('a match is sold until a minute before its kick-off', async ({ sandbox }) => {
  const bettor = await newBettor(sandbox);
  const [match] = await offerMatches(sandbox, 1.5);
  // The same match is moved for each order. The two times lie on either side of the 60 seconds,
  // with some room for a slow request.
  const orderWith = async (seconds: number) => {
    await sandbox.control('offer/set-kick-off', { match, seconds });
    return bettor.order(orderOf([match], [1.5], 100));
  };

  expect(await orderWith(75)).toMatchObject({ outcome: 'placed' });
  expect(await orderWith(55)).toMatchObject(refused(/odds are closed/));
});

test('players score the goals of their team and get its cards, and no more than that', () => {
  const clock = new Clock();
  // Runs without a server: the live offer gets an empty list and a callback that does nothing, so
  // the outcomes come from the standings alone.
  const standings = new Standings(clock, new LiveOffer(clock, [], () => undefined));
  const outcomesOf = ({ id, competition: { sport }, kickOffTime }: Fixture) =>
    standings.of({ id, sport, kickOffTime }).outcomes!;
  // Covers 60 days, from two to 61 days back. The matches must be over, because the outcomes are
  // read without a check for undefined.
  const fixtures = Array.from({ length: 60 }, (_, day) =>
    fixturesOfDay(clock.now() - (day + 2) * 86_400_000),
  ).flat();

  let scorers = 0;
  for (const fixture of fixtures.filter(hasPlayers)) {
    const match = outcomesOf(fixture);
    const players = companionsOf(fixture).filter(({ competition }) => competition.sport === 'SK');
    for (const side of ['home', 'away'] as const) {
      // A player's fixture names the team in away, and the player's own goals and cards are
      // counted as home. That is why home is summed for both sides of the match.
      const team = players.filter(({ away }) => away === fixture[side]).map(outcomesOf);
      for (const counted of ['whole', 'cards'] as const) {
        const theirs = team.reduce((sum, player) => sum + player[counted].whole.home, 0);
        expect(theirs, fixture[side]).toBeLessThanOrEqual(match[counted].whole[side]);
      }
      scorers += team.filter(({ whole }) => whole.whole.home > 0).length;
    }
  }
  // Without this the test would also pass if no player ever scored, since a sum of zero is never
  // too high.
  expect(scorers).toBeGreaterThan(0);
});

test('a match, its bonus tip and its players cannot be on one ticket together', async ({
  sandbox,
}) => {
  const { bettor, codes } = await prepare(sandbox);
  const listed = async (list: string) =>
    (await bettor.ask<PackedMatches>(`offer/matches/${list}?sport=S`)).matches;
  const [tips, all] = [await listed('bonus'), await listed('by-time')];
  // Looks for a match that also has a bonus tip, so that match, tip and players all refer to the
  // same event.
  const match = all.find(
    ({ superMatch, matchCode }) =>
      superMatch && tips.some(({ mainMatchCode }) => mainMatchCode === matchCode),
  )!.matchCode;
  const tip = tips.find(({ mainMatchCode }) => mainMatchCode === match)!.matchCode;
  const players = await bettor.ask<MatchList>(`offer/players?code=${match}`);
  const [player, other] = players.esMatches!.map(({ matchCode }) => matchCode);
  // Sets the odds to the 2 that the orders below name. Otherwise an order could be refused for
  // changed odds before the rule about the same match shows.
  for (const code of [match, tip, player, other]) {
    await sandbox.control('offer/set-odd', { match: code, tipType: 1, odd: 2 });
  }

  const sameMatch = refused(/another bet on the ticket is on the same match/);
  // Every pairing of the three kinds is refused, and so are two players of one match. The last two
  // cases show that a tip or a player alone is accepted next to three other matches.
  for (const [added, result] of [
    [[tip, match], sameMatch],
    [[player, match], sameMatch],
    [[tip, player], sameMatch],
    [[player, other], sameMatch],
    [[tip], { outcome: 'placed' }],
    [[player], { outcome: 'placed' }],
  ] as const) {
    // Five odds are passed even when only one code is added. They are matched by position, so the
    // last one is then left over.
    const order = orderOf([...codes, ...added], [...odds, 2, 2], 200);
    expect(await bettor.order(order)).toMatchObject(result);
  }
});

test('an amount that the operator offers by itself can be taken until its deadline', async ({
  sandbox,
}) => {
  const { bettor, order } = await prepare(sandbox);
  const ticket = uuidOf(await bettor.order(order));
  const offer = async (seconds: number) => {
    const fields = { ticket, amount: 250, seconds };
    return String((await sandbox.control('ticket/offer-cash-out', fields))['prepaymentUuid']);
  };

  // A negative time makes the first offer expired from the start. The other two are open, and one
  // of them is declined before it can be taken.
  const [late, declined, taken] = [await offer(-1), await offer(30), await offer(30)];
  await bettor.ask(`ticket/cash-outs/${declined}`, { accept: false });
  for (const over of [late, declined]) {
    expect(await bettor.cashOut(over)).toMatchObject({ ovixResponseStatus: 'ERROR' });
  }
  // Applies to one cash-out only. The refused attempt must not use up the offer, so the same one
  // can be taken right after it.
  await sandbox.control('ticket/refuse-next-cash-out', { text: 'Not now.' });
  expect(await bettor.cashOut(taken)).toMatchObject({ message: 'Not now.' });
  expect(await bettor.balance()).toBe(800);

  expect(await bettor.cashOut(taken)).toMatchObject({ ovixResponseStatus: 'OK' });
  // The full 250 is paid on top of 800, although the ticket itself would be priced at 180.
  expect(await bettor.balance()).toBe(1050);
});
