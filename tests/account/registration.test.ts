import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { blankDetails } from '../../sandbox/account/newcomer.ts';
import { expectAccessible } from '../accessibility.ts';
import { newBettor, offerMatches } from '../bettor.ts';
import {
  clientFolder,
  expect,
  homeWinOdd,
  isDesktop,
  openInside,
  pressEnter,
  test,
  type Sandbox,
  readAndTap,
} from '../client.ts';
import { loggedIn } from '../players.ts';

const password = 'Plavi-voz-72';

const fields = (page: Page) => ({
  email: page.getByRole('textbox', { name: 'E-mail' }),
  password: page.getByLabel('*\u00a0Lozinka', { exact: true }),
  rePassword: page.getByLabel('Ponovite lozinku'),
  code: page.getByLabel('Kod prijatelja'),
  send: page.locator('form').getByRole('button', { name: 'Registracija' }),
});

async function openRegistration(page: Page, path = '/sr/uzivo') {
  await page.goto(path);
  await page.getByRole('link', { name: 'Registracija' }).click();
  await expect(page.getByRole('dialog', { name: 'Registracija' })).toBeVisible();
  await expect(page).toHaveURL('/sr/registracija');
  return fields(page);
}

async function fill(page: Page, email: string) {
  const form = fields(page);
  await form.email.fill(email);
  await form.password.fill(password);
  await form.rePassword.fill(password);
}

const mailedLink = async (sandbox: Sandbox, address: string) =>
  String((await sandbox.control('mailbox/latest', { address }))['link']);

test('the form tells what is wrong under its fields, and keeps all but the passwords', async ({
  page,
}) => {
  const form = await openRegistration(page);
  await pressEnter(page, form.rePassword);
  await expect(form.email).toBeFocused();
  await expect(form.email).toHaveAccessibleDescription(/obavezno/);

  await form.email.pressSequentially('Demo@ sorvanqwel.example');
  await form.password.fill('abc');
  await form.rePassword.fill('abd');

  await expect(form.email).toHaveValue('demo@sorvanqwel.example');
  await expect(form.email).toHaveAccessibleDescription(/već registrovana/);
  await expect(form.password).toHaveAccessibleDescription(/bar 8 znakova/);
  await expect(form.rePassword).toHaveAccessibleDescription(/razlikuju/);
  await expect(form.send).toHaveAttribute('aria-disabled', 'true');
  await expectAccessible(page);
  await form.email.fill('milica@sorvanqwel.example');
  await expect(form.email).toHaveAccessibleDescription('');

  await form.code.fill('71 00 000');
  await page.getByLabel('Šaljite mi ponude').uncheck();
  await page.getByRole('button', { name: 'Zatvori' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await openRegistration(page, '/sr/pocetna');

  await expect(form.email).toHaveValue('milica@sorvanqwel.example');
  await expect(form.code).toHaveValue('7100000');
  await expect(page.getByLabel('Šaljite mi ponude')).not.toBeChecked();
  await expect(form.password).toHaveValue('');
  await expect(form.rePassword).toHaveValue('');
});

test('who has read the terms finds his form again, and the next visitor an empty one', async ({
  page,
}) => {
  const form = await openRegistration(page);
  await fill(page, 'milica@sorvanqwel.example');

  await page.getByRole('link', { name: 'opšte uslove' }).click();
  await expect(page).toHaveURL('/sr/info/opsti-uslovi');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();

  await expect(form.email).toHaveValue('milica@sorvanqwel.example');
  await expect(form.password).toHaveValue('');
  await expect(page.getByLabel('Prihvatam')).toBeChecked();
  await page.getByRole('button', { name: 'Zatvori' }).click();
  await expect(page).toHaveURL('/sr/pocetna');

  const nextVisit = await page.context().newPage();
  await expect((await openRegistration(nextVisit)).email).toHaveValue('');
});

test('a visitor registers with the code of his affiliate and comes in by the link of his mail', async ({
  page,
  sandbox,
}) => {
  const email = 'nova@sorvanqwel.example';
  const form = await openRegistration(page, '/sr/pocetna?affiliate=partner-7');
  await fill(page, email);
  const declaration = page.getByRole('group', { name: 'Nisam funkcioner' });
  for (const answer of ['Da', 'Ne']) {
    await declaration.getByRole('button', { name: 'Ne' }).click();
    const alert = page.getByRole('alertdialog', { name: 'Da li sigurno' });
    await expect(alert, 'its name says it all').toHaveAccessibleDescription('');
    await readAndTap(alert.getByRole('button', { name: answer }));
    await expect(declaration.getByRole('button', { pressed: true })).toHaveText(answer);
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }

  await form.send.click();

  await expect(page.getByText('Poslali smo Vam mejl.\nOtvorite link')).toBeVisible();
  await page.getByRole('button', { name: 'U redu' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const stored = await sandbox.control('player/show', { player: email });
  expect(stored['registration']).toMatchObject({ politician: true, affiliate: 'partner-7' });

  await page.goto(await mailedLink(sandbox, email));
  await expect(page.locator('#navSignInBtn')).toHaveCount(0);
  await expect(page).toHaveURL('/sr/ponuda');
  await expect(page.getByRole('button', { name: 'Završite registraciju' }).first()).toBeVisible();
});

test.describe('on a bad line', () => {
  test.use({ expectedErrors: [/ERR_FAILED|imported module/] });

  test('the visitor reads that he is registered', async ({ page, findsLostScripts }) => {
    test.skip(!findsLostScripts);
    let losses = 0;
    await page.route('**/chunk-*.js', async (route) => {
      const script = join(clientFolder, new URL(route.request().url()).pathname);
      const isOfMessage = (await readFile(script, 'utf8')).includes('"tq-default-modal"');
      if (isOfMessage && losses++ === 0) await route.abort();
      else await route.continue();
    });
    await openRegistration(page);
    await fill(page, 'brza@sorvanqwel.example');
    await expect.poll(() => losses, 'the message is loaded ahead').toBeGreaterThan(0);

    await fields(page).send.click();

    await expect(page.getByText('Poslali smo Vam mejl.')).toBeVisible();
  });
});

test.describe('when the operator breaks down', () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test('the visitor reads it and can send the same form again', async ({ page, sandbox }) => {
    const form = await openRegistration(page);
    await fill(page, 'uporna@sorvanqwel.example');
    const path = '/ovix/account/registration/first-step';
    await sandbox.control('http/fail', { path, times: 1, status: 500 });

    await form.send.click();
    await expect(page.getByText('Server ne odgovara')).toBeVisible();
    await page.getByRole('button', { name: 'U redu' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await form.send.click();

    await expect(page.getByRole('dialog', { name: 'Još samo jedan korak' })).toBeVisible();
  });

  test('a form whose answer got lost is accepted again', async ({ page }) => {
    const form = await openRegistration(page);
    const arrived = Promise.withResolvers<void>();
    // The check of the address is slow, and finds the registration that has just arrived.
    await page.route('**/registration/check/email', async (route) => {
      await arrived.promise;
      await route.continue();
    });
    await fill(page, 'odsecena@sorvanqwel.example');
    await page.route(
      '**/registration/first-step',
      async (route) => {
        await route.fetch();
        arrived.resolve();
        await route.abort();
      },
      { times: 1 },
    );

    await form.send.click();
    await expect(page.getByText('Server ne odgovara')).toBeVisible();
    await page.getByRole('button', { name: 'U redu' }).click();
    await form.send.click();

    await expect(page.getByRole('dialog', { name: 'Još samo jedan korak' })).toBeVisible();
  });
});

test('the second step tells what is wrong, fills in what the number says and ends with a bet', async ({
  page,
  sandbox,
}) => {
  const { username } = await newBettor(sandbox, { registrationStatus: 1, ...blankDetails });
  const [match] = await offerMatches(sandbox, 1.5);
  await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
  await page.getByRole('button', { name: 'Završite registraciju' }).first().click();
  const field = (name: string) => page.getByLabel(`*\u00a0${name}`, { exact: true });
  const chosen = (text: string) => page.getByRole('button', { name: text });

  await expect(chosen('Država Srbija')).toBeVisible();
  await field('Ime').fill('Đurđa');
  await field('Prezime').fill('Kostić-Ilić ');
  await field('JMBG').fill('0509988715025');
  await expect(field('JMBG')).toHaveAccessibleDescription(/već postoji nalog/);
  await field('JMBG').fill('0509988715033');
  await expect(chosen('Datum rođenja 05.09.1988')).toBeVisible();
  await expect(chosen('Žensko')).toHaveAttribute('aria-pressed', 'true');
  await field('Broj telefona').fill('64 123 4567');
  await field('Ulica').fill('Његошева');
  await field('Ulica').blur();
  await expect(field('Ulica')).toHaveAccessibleDescription(/latinice/);
  await field('Ulica').fill('Njegoševa 5/2');
  await field('Broj').fill('5');
  await chosen('Grad').click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(chosen('Grad Apatin')).toBeVisible();
  await expectAccessible(page);
  const secondStep = page.locator('tq-finish-registration');
  await pressEnter(page, secondStep.getByRole('button', { name: 'Završite' }));
  await expect(page.getByRole('heading', { name: 'Izaberite početnu stranu' })).toBeFocused();

  const startPages = page.locator('tq-home-page-selection');
  await startPages.getByRole('button', { name: 'Klađenje' }).click();
  await startPages.getByRole('button', { name: 'Završite' }).click();
  await expect(page.getByRole('dialog')).toHaveAccessibleDescription(/Želimo Vam sreću!/);
  await page.getByRole('button', { name: 'U redu' }).click();
  expect(await sandbox.control('player/show', { player: username })).toMatchObject({
    homePage: 'OFFER',
    details: {
      firstname: 'Đurđa',
      lastname: 'Kostić-Ilić',
      country: 'RS',
      city: 'Apatin',
      gender: 'F',
      phoneNumber: '+381641234567',
      birthYear: 1988,
      birthMonth: 9,
      birthDay: 5,
    },
  });

  await openInside(page, `/sr/ponuda/fudbal/S/liga/1/special/domaci-v-gosti/${match}/true`);
  await homeWinOdd(page).click();
  if (page.viewportSize()!.width < 1000) await page.locator('#floating-ticket').click();
  await page.getByRole('textbox', { name: 'Uplata' }).fill('200');
  await page.getByRole('button', { name: 'Uplati tiket', exact: true }).click();
  await expect
    .poll(async () => sandbox.control('ticket/list', { player: username }))
    .toHaveLength(1);
});

test('a keyboard keeps its place when the second step is closed', async ({ page, sandbox }) => {
  await page.goto(await loggedIn(sandbox, 'firststep', '/sr/ponuda'));
  const reminder = page.getByRole('button', { name: 'Završite registraciju' }).first();
  await reminder.press('Enter');
  await expect(page.getByRole('dialog')).toBeVisible();

  await page.keyboard.press('Escape');

  // On the phone the reminder is a main button, which never gets the focus by itself.
  const heading = page.getByRole('heading', { level: 1, name: 'Ponuda' });
  await expect(isDesktop() ? reminder : heading).toBeFocused();
});

test('who has finished his registration is not asked to do so again', async ({ page, sandbox }) => {
  await page.goto(await loggedIn(sandbox, 'plain', '/sr/user-finish-registration'));

  await expect(page).toHaveURL('/sr/ponuda');
  await expect(page.locator('tq-finish-registration')).toHaveCount(0);
});

test.describe('with the outside provider', () => {
  /** Opens the client for a player who has done the first step, and presses the reminder in its header. */
  async function openSecondStep(page: Page, sandbox: Sandbox, showRegistration: boolean) {
    await sandbox.control('config/set-parameter', { key: 'BLINKING_ENABLE', value: 'true' });
    await sandbox.control('config/set-ic-param', {
      key: 'showRegistration',
      value: String(showRegistration),
    });
    const { username } = await newBettor(sandbox, { registrationStatus: 1 });
    await page.goto(await loggedIn(sandbox, username, '/sr/ponuda'));
    await page.getByRole('button', { name: 'Završite registraciju' }).first().click();
  }
  const reminder = (page: Page) => page.getByRole('button', { name: 'Završite registraciju' });

  test('the desktop shows a code, and its dialogs close when the phone has finished', async ({
    page,
    sandbox,
    context,
  }, info) => {
    test.skip(info.project.name !== 'desktop', 'a phone goes there itself');
    // The browser does not keep the answer for long.
    const reply = page.waitForResponse(/blinking\/registration/).then((answer) => answer.json());
    await openSecondStep(page, sandbox, true);
    await expect(page.getByRole('button', { name: 'Popunite formular' })).toBeVisible();
    await page.getByRole('button', { name: 'Brzo, uz ličnu kartu' }).click();
    await expect(page.getByRole('img', { name: 'QR' })).toBeVisible();
    await expectAccessible(page);

    const { data } = (await reply) as { data: { url: string } };
    const phone = await context.newPage();
    await phone.goto(data.url);
    await phone.getByRole('button', { name: 'Finish' }).click();

    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(reminder(page)).toHaveCount(0);
  });

  test('the phone goes there and comes back', async ({ page, sandbox }, info) => {
    test.skip(info.project.name !== 'phone', 'the desktop shows a code');
    const opened = page.waitForEvent('popup');
    await openSecondStep(page, sandbox, false);
    const provider = await opened;
    await provider.getByRole('button', { name: 'Finish' }).click();

    await expect(provider).toHaveURL('/sr/ponuda');
    await expect(provider.locator('#header-balance').first()).toBeVisible();
    await expect(reminder(provider)).toHaveCount(0);
    await expect(reminder(page)).toHaveCount(0);
  });
});
