import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { textOf } from '../../app/platform/base/configuration/settings.ts';
import { toAmount, toHundredths } from '../account/balances.ts';
import { demoPlayers } from '../account/demo-players.ts';
import { notActivated } from '../account/login.ts';
import type { Operator } from '../operator.ts';
import { Content, Refusal } from '../server/api.ts';
import { number, optional, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { letters, pageFile } from '../server/page-files.ts';
import { slipOf } from './slip.ts';

const pages = join(import.meta.dirname, 'page');
const styles = join(import.meta.dirname, '../../app/styles');
/** The terminal has the look of the client. */
const clientStyles = ['tokens.css', 'base.css', 'icons.css'];

/**
 * The program of a betting-shop terminal, which shows the client in a frame. Its page stands at the client's
 * own address, because only so it notices touches inside the frame, as a real terminal does.
 */
export function terminalDomain(operator: Operator): void {
  const { api, clock, configuration, deposits, live, terminals, tickets } = operator;
  const { ledger, players, sessions } = operator.accounts;

  const defaultLanguage = () => textOf('defaultLanguage', configuration) || 'sr';

  api.get('/terminal', () => {
    const page = readFileSync(join(pages, 'terminal.html'), 'utf8');
    const html = page
      .replaceAll('LANGUAGE', defaultLanguage())
      .replaceAll('COMPANY', textOf('company', configuration));
    return new Content('text/html; charset=utf-8', html);
  });
  api.get('/terminal/files/letters', () => letters('latin-wght'));
  api.get('/terminal/files/letters-with-marks', () => letters('latin-ext-wght'));
  api.get('/terminal/files/:file', ({ params: { file } }) =>
    pageFile(clientStyles.includes(file) ? styles : pages, file),
  );

  api.control('terminal', 'cards', () =>
    demoPlayers.map(({ player: { username }, about }) => ({ username, about })),
  );
  api.control('terminal', 'insert-card', (body) => {
    const player = players.named(text(body, 'player'));
    if (!player.activated) return { reason: inLanguage(notActivated, defaultLanguage()) };
    const { token, utkn } = sessions.open(player.uuid, false);
    terminals.insert(token, text(body, 'terminal'));
    return { sessionId: token, rtkn: '', utkn };
  });
  api.control('terminal', 'eject-card', (body) => sessions.end(text(body, 'session')));
  api.control('terminal', 'take-note', (body) => {
    const player = sessions.playerOf(text(body, 'session'));
    if (!player) throw new Refusal(401, 'The card is not valid any more');
    const amount = toHundredths(number(body, 'amount'));
    const payment = { player, method: 'betting-shop' as const, amount, language: 'sr' };
    const reason = deposits.findReason(player, amount);
    if (reason) return { reason: inLanguage(reason, defaultLanguage()) };
    const { uuid } = deposits.begin(`note ${randomUUID()}`, payment);
    deposits.finish(uuid, { isPaid: true });
    return {};
  });
  api.control('terminal', 'slip-printed', (body) => {
    const ticket = tickets.store.find(text(body, 'ticket'));
    if (ticket) tickets.store.save({ ...ticket, terminal: undefined });
  });
  /**
   * What the terminal shows around the client, and the tickets that it has not printed yet. `address` is the one at
   * which players reach the operator.
   */
  api.control('terminal', 'news', (body) => {
    const uuid = sessions.playerOf(optional(text, body, 'session') ?? '');
    const linkTo = (ticket: string) =>
      new URL(`${textOf('ticketStatusShareLink', configuration)}${ticket}`, text(body, 'address'))
        .href;
    const slips = tickets.store
      .toPrint(text(body, 'terminal'))
      .map((ticket) => slipOf(ticket, defaultLanguage(), linkTo(ticket.uuid)));
    return { now: clock.now(), liveMatches: live.count, player: uuid && describe(uuid), slips };
  });

  function describe(uuid: string) {
    const { username, details } = players.get(uuid);
    const { firstname, lastname } = details;
    const balance = toAmount(ledger.state(uuid, 'cash').balance);
    // A player gives his name only in the second step of his registration.
    const name = firstname && lastname ? `${firstname} ${lastname[0]}.` : username;
    return { uuid, name, balance };
  }
}
