import type { BlinkingStatus } from '../../app/platform/account/blinking-status.ts';
import { waitsForApproval } from '../../app/platform/account/player-records.ts';
import { isOn } from '../../app/platform/base/configuration/settings.ts';
import type { Operator } from '../operator.ts';
import { Refusal, type Call } from '../server/api.ts';
import { optional, text } from '../server/fields.ts';
import { inLanguage } from '../server/localised.ts';
import { accepted } from '../server/replies.ts';
import { escape, standInPage } from '../server/stand-in-page.ts';
import { findFault } from './bank-accounts.ts';
import type { Player } from './players.ts';
import { bankAccountNews } from './verdicts.ts';

const inProgress = {
  sr: 'Provera identiteta je u toku. Javićemo Vam čim se završi.',
  en: 'Your identity is being checked. We will tell you as soon as that is done.',
};

const completed = {
  title: { sr: 'Identitet je potvrđen', en: 'Your identity is verified' },
  body: { sr: 'Provera identiteta je završena.', en: 'The check of your identity is complete.' },
};

const accountField =
  '<p><label>Bank account to verify <input name="account" inputmode="numeric"></label></p>';

/** Plays the outside provider that checks who a player is. */
export function blinkingDomain(operator: Operator): void {
  const { accounts, api, configuration } = operator;
  const { bankAccounts, oneTimeCodes, players } = accounts;
  const checksAccounts = () => isOn('enableBankAccountBlinkingVerification', configuration);

  function settle(player: string, status: Player['blinking']): void {
    players.change(player, (stored) => {
      stored.blinking = status;
      if (status !== 'COMPLETED') return;
      // The check ends a registration, but approves none: that is for the operator alone.
      if (stored.registrationStatus !== waitsForApproval) stored.registrationStatus = null;
      stored.documentStatus = 1;
    });
    if (status !== 'COMPLETED') return;
    players.tell(player, { kind: 'registration-status' });
    accounts.notify(player, completed);
  }

  function stateOf(call: Call): BlinkingStatus {
    const { uuid, blinking } = players.caller(call);
    if (blinking === 'PENDING') {
      return accepted(inLanguage(inProgress, call.language), { status: blinking });
    }
    const id = oneTimeCodes.issue('identify', uuid, 60);
    return accepted('', {
      status: blinking,
      url: `http://${call.headers.host}/blinking?id=${id}`,
    });
  }

  /** How far the outside check of a player is who still registers, and where he can go on with it. */
  api.post('/ovix/account/blinking/registration', stateOf);
  /** How far the outside check of a player is who has finished his registration, and where he can go on with it. */
  api.post('/ovix/account/blinking/verification', stateOf);

  api.get('/blinking', ({ query }) => {
    // The client appends the address as it is or encoded. So it can hold an "&", and ends before the last parameter.
    const wayBack = /&redirectURL=(.*)&params=status$/.exec(query.toString())?.[1] ?? '';
    const values = {
      id: query.get('id') ?? '',
      redirectURL: decodeURIComponent(wayBack.replaceAll('+', '%20')),
    };
    const hidden = Object.entries(values).map(
      ([name, value]) => `<input type="hidden" name="${name}" value="${escape(value)}">`,
    );
    return standInPage(
      'Blinking',
      `<form method="post" action="/blinking">
        ${hidden.join('\n')}
        ${checksAccounts() ? accountField : ''}
        <button name="outcome" value="COMPLETED">Finish</button>
        <button name="outcome" value="PENDING">Leave pending</button>
      </form>`,
    );
  });
  api.post('/blinking', ({ body }) => {
    const player = oneTimeCodes.redeem('identify', text(body, 'id'));
    if (!player) throw new Refusal(403, 'The address is used or too old');
    const outcome = text(body, 'outcome') === 'COMPLETED' ? 'COMPLETED' : 'PENDING';
    settle(player, outcome);
    const account = checksAccounts() && optional(text, body, 'account');
    if (account && outcome === 'COMPLETED' && !findFault(operator, player, account)) {
      bankAccounts.set(player, account, 'VERIFIED');
      accounts.notify(player, bankAccountNews(account, true));
    }
    const back = optional(text, body, 'redirectURL') ?? '';
    const returns = /^https?:/.test(back)
      ? `<meta http-equiv="refresh" content="0;url=${escape(back)}">`
      : '';
    return standInPage('Blinking', `<p>${outcome}</p>${returns}`);
  });

  api.control('blinking', 'set', (body) => {
    const { uuid } = players.named(text(body, 'player'));
    const status = optional(text, body, 'status');
    const customerId = optional(text, body, 'customerId');
    if (customerId !== undefined) {
      players.change(uuid, (stored) => (stored.blinkingCustomerId = customerId || null));
    }
    if (status) settle(uuid, status as Player['blinking']);
  });
}
