import { bettorNamed, placeTodaysTicket } from '../bettor.ts';
import { loggedIn } from '../players.ts';
import { test } from './browser-flow.ts';

/** What is clicked, what is seen then, and a text in it. */
type Click = [clicked: string, seen: string, text?: string];

/** A filter or a tab that is marked as chosen afterwards. */
const choice = (button: string): Click => [button, `${button}[aria-pressed=true]`];

const ticket = 'tq-played-ticket';
const liveMatch = 'tq-live-match-special .live-odd';

/** Only the last click on a page may open something: the next page begins afresh. */
const pages: [path: string, ...clicks: Click[]][] = [
  [
    'ponuda/next-offer',
    choice('tq-highlight-sports button:nth-of-type(2)'),
    ['.match-sides', 'tq-prematch-special-group .odd-prematch'],
  ],
  ['uzivo', choice('tq-sport-chips button:nth-of-type(3)'), ['.match-sides', liveMatch]],
  [
    'rezultati',
    choice('tq-results-tabs > button:last-of-type'),
    ['tq-live-results-match-desk > a', liveMatch],
  ],
  ['lobby-classic', choice('tq-lobby-navigation .rooms > .chip:nth-of-type(3)')],
  ['bank-history/tickets', ['tbody tr, li .open', ticket, '500,00']],
  ['bank-history/tickets', choice('.tabs > :last-child'), ['tbody tr, .card', ticket, '500,00']],
  // On the phone, a filter opens its options.
  [
    'bank-history/transactions',
    [
      'tq-filter-choice button:last-of-type',
      'tq-filter-choice button:last-of-type[aria-pressed=true], tq-popover-modal',
    ],
  ],
  ['profile-notifications', ['button.notification', ticket]],
  ['profile-gifts', ['tq-gift-list .place', 'tq-offer-highlighted .odd-prematch']],
  ['turniri', ['tq-tournament a', 'tq-tournament-details-page']],
  ['uplatna-mesta', ['.place', '.place.selected']],
  ['opis-igara', ['tq-games-descriptions .sport', '.sport[aria-expanded=true]']],
];

test('nothing lies over the rows, tabs and filters of any area', async ({ visitor, sandbox }) => {
  const player = await bettorNamed(sandbox, 'demo');
  for (const payin of [100, 500]) await placeTodaysTicket(sandbox, player, payin);
  for (const [path, ...clicks] of pages) {
    await test.step(path, async () => {
      await visitor.open(sandbox.address + (await loggedIn(sandbox, 'demo', `/sr/${path}`)));
      for (const [clicked, seen, text = /\S/] of clicks) {
        await visitor.tap(clicked);
        await visitor.sees(seen, text);
      }
    });
  }
});

test.describe(() => {
  test.skip(({ engine }) => engine.name === 'Firefox', 'driven by a program, it refuses no window');

  test('a game outside of the client opens after a late answer', async ({
    visitor,
    device,
    sandbox,
  }) => {
    await sandbox.control('game/open-next-outside');
    // WebKit refuses a new window as soon as the tap is a second old.
    await sandbox.control('http/delay', { path: '/ovix/casino/starts', milliseconds: 3000 });
    await visitor.open(sandbox.address + (await loggedIn(sandbox, 'demo', '/sr/lobby-classic')));
    const tile = 'tq-lobby-game .open';
    await (device.width < 1000 ? visitor.tap(tile) : visitor.pointAt(tile));
    await visitor.tap('tq-lobby-game-play .btn--main');
    await visitor.sees('#credit', /\d/);
  });
});
