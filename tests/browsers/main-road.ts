/*
 * Leads one new player from the home page through a bet, a login, a voucher and a game, then
 * checks separately that a page survives the loss of a script. The steps of the first flow share
 * one visitor and one account, so none can run without those before it. The balance ties them
 * together: 1,000 less a stake of 150 is 850, and a voucher of 500 makes it 1,350.
 */
import { setTimeout } from 'node:timers/promises';
import { offerMatches } from '../bettor.ts';
import { test } from './browser-flow.ts';
import { isPressed } from './visitor.ts';

test('a visitor bets, pays in and plays', async ({ visitor, device, sandbox }) => {
  const { username, password } = await sandbox.control('player/create', { balance: 1000 });
  const [match] = await offerMatches(sandbox, 1.5);
  const open = (path: string) => visitor.open(sandbox.address + path);
  // A plain string may stand anywhere in the shown text, so a currency beside the sum does no
  // harm.
  const balance = (text: string) => visitor.sees('#header-balance', text);

  await test.step('start', async () => {
    await open('/');
    await visitor.tap('#navSignInBtn');
    await visitor.sees('tq-login', 'Korisničko ime');
  });
  await test.step('stake', async () => {
    await open(`/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}/true`);
    await visitor.tapUntil('tq-market .odd-btn', isPressed);
    // The phone is 390 wide and the desktop 1440, so only the phone taps this button.
    if (device.width < 1000) await visitor.tap('#floating-ticket');
    await visitor.sees('tq-ticket-stake input', '20.00');
    // The visitor only types and clears nothing, then waits for exactly 150. The page itself has
    // to replace the 20.00 when the field is entered.
    await visitor.fill('tq-ticket-stake input', '150');
  });
  await test.step('login', async () => {
    await visitor.tap('tq-nav-bottom-ticket button', 'Prijavi se');
    await visitor.fill('#login-username', String(username));
    await visitor.fill('#login-password', String(password));
    await visitor.tap('tq-login button', 'Prijavi se');
    await balance('1.000,00');
  });
  await test.step('bet', async () => {
    await visitor.tap('tq-nav-bottom-ticket button', 'Uplati tiket');
    await visitor.sees('#ticket-notification-modal', 'je uplaćen');
    await visitor.tap('#ticket-notification-modal button', 'OK');
    await balance('850,00');
  });
  await test.step('pay-in', async () => {
    // Code and PIN are strings, because 0042 as a number would lose its zeros.
    await sandbox.control('voucher/create', { code: '123412341234', pin: '0042', amount: 500 });
    await open('/sr/bank-payin');
    await visitor.tap('#bank-payin-options--voucher');
    await visitor.fill('#voucher-code', '123412341234');
    await visitor.fill('#voucher-pin', '0042');
    await visitor.tap('tq-payin-activate-voucher button', 'Aktiviraj');
    await visitor.sees('[role=alertdialog]', '500,00 RSD');
    await visitor.tap('[role=alertdialog] button');
    await balance('1.350,00');
  });
  await test.step('game', async () => {
    await open('/sr/lobby-game/NORDREEL/101/burning-sevens');
    const game = '#seven-plugin';
    // The credit and the spin button lie inside the frame of the game, the balance of the last
    // check outside it.
    await visitor.sees('#credit', '1.350,00', game);
    // A game that has just come takes no press.
    await setTimeout(800);
    // Without a name, any visible match will do. The pattern below wants a digit first but not the
    // old sum: 1.340,00 passes, while 1.350,00 and an empty text do not.
    await visitor.tap('.spin', '', game);
    // The stake of the round has gone, whatever it has won.
    await visitor.sees('#header-balance, tq-game-balance .amount', /^(?!1\.350,00)\d/);
  });
});

test.describe(() => {
  // Allowed in this group only, where a script fails on purpose; elsewhere such an error fails the
  // flow.
  test.use({ expectedErrors: [/imported module|importing a module/i] });

  // Firefox never requests a script again after a failure.
  test('a page opens although its scripts were lost once', async ({ visitor, sandbox }) => {
    await visitor.open(`${sandbox.address}/sr/turnir/101`);
    await visitor.sees('tq-tournament-details-page', 'JESENJA TRKA');
    // Comes after the first page is shown, so that the failure hits a script of the next page.
    // Only one request gets the 503.
    await sandbox.control('http/fail', { path: '/chunk-', status: 503, times: 1 });
    // Changes the page without loading the document anew. pushState fires no popstate itself, so
    // the event is sent by hand to tell the client's router.
    await visitor.ask(() => {
      history.pushState(null, '', '/sr/rezultati');
      dispatchEvent(new PopStateEvent('popstate'));
    }, []);
    await visitor.sees('tq-results-page .teams', /\w/);
  });
});
