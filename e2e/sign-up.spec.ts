/*
 * Walks a real browser through signing up, accepting invitations, joining with a code, opening a
 * business and recovering a password, against a demo service that each test can steer. The tests
 * prepare that service through its settings, state and switches, act on the page by visible
 * Spanish labels, and read back which requests arrived. Many of them break one answer on purpose
 * and check that the person still gets on without doing something twice. Faults and routes have to
 * be in place before the press that sets off the request.
 */
import type { Page } from '@playwright/test';
import type { Demo } from '#demo/startDemo';
import { expect, field, fillIn, loseAnswer, press, repeatBySystem, test } from './fixtures';

/**
 * The exact name matters for the resend link: while it counts down it is called something like
 * "Reenviar código en 59 s", so a click on "Reenviar código" waits until the countdown is over.
 */
const follow = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).click();

/**
 * Waits for the heading, so it also serves as the pause between a press and the first action on
 * the next screen.
 */
const isOn = (page: Page, title: string) =>
  expect(page.getByRole('heading', { name: title })).toBeVisible();

/**
 * Takes a snapshot without waiting. Call it after the page has shown something that follows from
 * the request, or the list may still be too short.
 */
const sentTo = (demo: Demo, wanted: string) =>
  demo.switches.received.filter(({ path }) => path === wanted).map(({ body }) => body);

/**
 * The keys are the field labels that fillIn looks for. Stray spaces, capitals in the e-mail and
 * gaps in the phone number are deliberate: the first test checks what becomes of them on the way
 * to the service.
 */
const NEW_PERSON = {
  Nombre: ' Paz ',
  Apellido: 'Oyarzún',
  'Celular (WhatsApp)': '+56 9 8765 4321',
  'Correo electrónico': ' Paz@Correo.test',
  Contraseña: 'Quillay2026',
};

test('a new person creates an account and proves their e-mail', async ({ page, demo }) => {
  demo.settings.wrongSecretsAreUnauthorized = true;
  // The clock has to be replaced before the page loads, so that the countdown of the resend link
  // runs on it and can be skipped below.
  await page.clock.install();
  await page.goto('/');
  await press(page, 'Crear cuenta');
  await isOn(page, 'Crea tu cuenta');
  // The form is still empty here. All its errors show at once, while the focus goes to the first
  // wrong field, which is the name and not the surname.
  await press(page, 'Crear cuenta');
  await expect(page.getByText('Escribe tu apellido.')).toBeVisible();
  await expect(field(page, 'Nombre')).toBeFocused();
  await fillIn(page, NEW_PERSON);
  await expect(page.getByText('Escribe tu apellido.')).toBeHidden();
  await page.keyboard.press('Enter');

  const code = field(page, 'Código de 6 dígitos');
  // Nothing is pressed after this: the sixth digit sends the code by itself.
  await code.fill('999999');
  await expect(page.getByRole('alert')).toContainText('Código incorrecto o vencido');
  await expect(code).toHaveValue('');
  // The one that they have still counts.
  expect(demo.state.mails).toHaveLength(1);
  // The link exists during the countdown but counts as disabled, so nobody can ask for a flood of
  // codes.
  await expect(page.getByRole('link', { name: /^Reenviar código en \d+ s$/ })).toBeDisabled();
  await page.clock.fastForward('01:00');
  await follow(page, 'Reenviar código');
  await expect(page.getByText('Te mandamos un código nuevo')).toBeVisible();
  await expect(page.getByRole('alert')).toBeHidden();

  // Whether it counted shows only when they sign in, and that sends another code.
  demo.switches.add({ path: 'account/verify-email', answer: { status: 500 } });
  await code.fill('123456');
  await expect(page.getByText('Error en el servidor')).toBeVisible();
  await expect(code).toHaveValue('');

  // The dash is dropped, which leaves the six digits 123456. The same code failed just before only
  // because of the added fault, which that attempt used up.
  await code.fill('123-456');
  await expect(page.getByText('Hola, Paz')).toBeVisible();
  // One entry proves that the person was registered once in spite of the errors. The name and
  // e-mail arrive trimmed, the e-mail in lower case and the phone without spaces, but the password
  // exactly as typed.
  expect(sentTo(demo, 'account/register')).toEqual([
    {
      firstName: 'Paz',
      lastName: 'Oyarzún',
      phone: '+56987654321',
      email: 'paz@correo.test',
      password: 'Quillay2026',
    },
  ]);
});

test('a lost answer keeps nobody from a new account', async ({ page, demo }) => {
  const signUp = async (person: Record<string, string>) => {
    await page.goto('/sign-up');
    await fillIn(page, person);
    await page.keyboard.press('Enter');
    await isOn(page, 'Revisa tu correo');
  };
  const code = field(page, 'Código de 6 dígitos');
  // Another address than the default, because the second half of the test registers NEW_PERSON
  // itself with the same service.
  await signUp({ ...NEW_PERSON, 'Correo electrónico': 'ana@correo.test' });
  // Nothing but the page's address is left of the person.
  await page.reload();
  // After the reload the page no longer knows the password, so when the answer is lost it can only
  // point to the login screen.
  await loseAnswer(page, '**/account/verify-email');
  await code.fill('123456');
  await follow(page, 'Ir a iniciar sesión');
  await isOn(page, 'Bienvenido de vuelta');

  // This time there is no reload between the form and the code. The page gets past both lost
  // answers and ends up signed in without asking for the password again.
  await loseAnswer(page, '**/account/register');
  await signUp(NEW_PERSON);
  await loseAnswer(page, '**/account/verify-email');
  await code.fill('123456');
  await expect(page.getByText('Hola, Paz')).toBeVisible();
  // Two people, two requests: a code whose answer was lost is not sent a second time.
  expect(sentTo(demo, 'account/verify-email')).toHaveLength(2);
});

test('an invitation waits for the person who signs up on the way', async ({ page }) => {
  await page.goto('/invite?token=invitacion-garzona');
  await press(page, 'Iniciar sesión');
  await isOn(page, 'Bienvenido de vuelta');
  await press(page, 'Crear cuenta');
  await fillIn(page, NEW_PERSON);
  await page.keyboard.press('Enter');
  await field(page, 'Código de 6 dígitos').fill('123456');
  // The invitation has survived the login screen, the form and the code, although its token was
  // only in the first address.
  await expect(page.getByText('Vas a entrar con tu cuenta paz@correo.test.')).toBeVisible();
  await press(page, 'Unirme');
  await isOn(page, 'Elegí tu sucursal');
});

test('an invitation waits for the person who turns out to have an account', async ({
  page,
  demo,
}) => {
  // Without a phone number on the account, joining has to stop and ask for one, which the end of
  // this test goes through.
  for (const account of demo.state.accounts.values()) account.phone = null;
  await page.goto('/invite?token=invitacion-garzona');
  await press(page, 'Crear cuenta');
  // This address already has an account. The form still leads on to a screen with a link to the
  // login, instead of signing the person in.
  await fillIn(page, { ...NEW_PERSON, 'Correo electrónico': 'invitada@boldo.test' });
  await page.keyboard.press('Enter');
  await follow(page, 'Ir a iniciar sesión');
  // The page must not have tried the password from the sign-up form against the existing account
  // by itself.
  expect(sentTo(demo, 'account/login')).toEqual([]);
  await fillIn(page, { 'Correo electrónico': 'invitada@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');

  await press(page, 'Unirme');
  await fillIn(page, { 'Celular (WhatsApp)': '987654321' });
  await press(page, 'Guardar celular');
  await isOn(page, 'Elegí tu sucursal');
});

test('a short code opens the business to an account', async ({ page }) => {
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'invitada@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');
  await press(page, 'Unirme con un código');
  // The space is accepted: elsewhere the same code is written "garzon26".
  await fillIn(page, { 'Código de invitación': 'garzon 26' });
  await press(page, 'Unirme');
  await isOn(page, 'Elegí tu sucursal');
});

test('an invitation that was accepted already leads to the business', async ({ page }) => {
  const signIn = async () => {
    await fillIn(page, { 'Correo electrónico': 'invitada@boldo.test', Contraseña: 'Boldo2026' });
    await page.keyboard.press('Enter');
  };
  await page.goto('/');
  await signIn();
  await press(page, 'Unirme con un código');
  await fillIn(page, { 'Código de invitación': 'garzon26' });
  // The service has accepted the invitation, but the page doesn't hear of it and must still get to
  // the branches.
  await loseAnswer(page, '**/account/join');
  await press(page, 'Unirme');
  await isOn(page, 'Elegí tu sucursal');

  // People open the link of their invitation again to get into the app.
  await page.goto('/invite?token=invitacion-garzona');
  await press(page, 'Iniciar sesión');
  await signIn();
  await press(page, 'Unirme');
  // The second acceptance is refused, yet the refusal comes with a button into the business rather
  // than a dead end.
  await expect(page.getByText('La invitación ya fue aceptada')).toBeVisible();
  await press(page, 'Entrar a Cocina Boldo');
  await isOn(page, 'Elegí tu sucursal');
});

test('a business is opened once, however fast its button is tapped', async ({ page, demo }) => {
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'socia@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');
  await press(page, 'Crear otro negocio');
  await fillIn(page, { 'Nombre del negocio': 'Café Quillay' });
  const browser = await page.context().newCDPSession(page);
  // With the processor six times slower, the second tap comes before the page has had time to
  // redraw the button as busy. The session that sets this works only in Chromium.
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  await page.getByRole('button', { name: 'Crear negocio' }).dblclick();
  await isOn(page, 'Elegí tu sucursal');
  expect(sentTo(demo, 'account/businesses')).toEqual([{ name: 'Café Quillay' }]);
});

test('a business whose answer was lost is entered, not opened again', async ({ page, demo }) => {
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'socia@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');
  await press(page, 'Crear otro negocio');
  await fillIn(page, { 'Nombre del negocio': 'Café Quillay' });
  await loseAnswer(page, '**/account/businesses');
  // The second look fails, and the latest route is asked first.
  await page.route('**/account/me', (route) => route.abort(), { times: 1 });
  // Each of the two routes serves one request. This one, added last, lets the first look at the
  // account through, then the one above aborts the second, and later looks reach the service
  // undisturbed.
  await page.route('**/account/me', (route) => route.continue(), { times: 1 });
  await press(page, 'Crear negocio');
  await expect(page.getByRole('alert')).toBeVisible();
  // The second press finds the business that was already created and enters it. Sending the form
  // again would make the count below two.
  await press(page, 'Crear negocio');
  await isOn(page, 'Elegí tu sucursal');
  expect(sentTo(demo, 'account/businesses')).toHaveLength(1);
});

test('whoever gets a business or a branch twice from a broken line hears of it once', async ({
  page,
}) => {
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'socia@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');
  await press(page, 'Crear otro negocio');
  await fillIn(page, { 'Nombre del negocio': 'Café Quillay' });
  // The request reaches the service twice, so there really are two businesses, and the page has to
  // say so.
  await repeatBySystem(page, '**/account/businesses');
  await press(page, 'Crear negocio');
  await expect(page.getByText('Café Quillay quedó creado dos veces')).toBeVisible();
  // The first notice must be gone before the branch is created, as the last line counts the close
  // buttons on the page.
  await press(page, 'Cerrar aviso');

  await press(page, 'Crear sucursal');
  await field(page, 'Nombre del local *').fill('Ñuñoa');
  await repeatBySystem(page, '**/api/branches');
  await press(page, 'Crear sucursal');
  await expect(page.getByText('“Ñuñoa” aparece dos veces')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cerrar aviso' })).toHaveCount(1);
});

test('without accounts, a short code makes a new person of the business', async ({
  page,
  demo,
}) => {
  demo.settings.signInMode = 'legacy';
  // The code is given twice in the address, and the form has to cope with that. Neither value is a
  // valid code, so the first attempt is refused.
  await page.goto('/join-with-code?code=noexiste&code=otro');
  await fillIn(page, { Nombre: 'Paz', Contraseña: 'Quillay2026' });
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText('Revisa que el código esté bien escrito');
  // After the refusal only the code needs correcting; the password stays in its field.
  await expect(field(page, 'Contraseña')).toHaveValue('Quillay2026');

  await fillIn(page, { 'Código de invitación': 'garzon26' });
  await press(page, 'Crear mi cuenta');
  await isOn(page, 'Elegí tu sucursal');
  // One request for the refused code and one for the valid one.
  expect(sentTo(demo, 'invitations/redeem-code')).toHaveLength(2);
});

test('without accounts, a new person opens a business and confirms it by e-mail', async ({
  page,
  demo,
}) => {
  demo.settings.signInMode = 'legacy';
  await page.goto('/');
  await press(page, 'Crear cuenta');
  await fillIn(page, {
    Nombre: 'Paz',
    Apellido: 'Oyarzún',
    WhatsApp: '+54 11 2345 6789',
    'Correo electrónico': 'Paz@Correo.test',
    Contraseña: 'Quillay2026',
  });
  await page.keyboard.press('Enter');
  await fillIn(page, { 'Nombre de tu negocio': 'Café Quillay' });
  await page.keyboard.press('Enter');
  // In this mode the e-mail keeps its capitals, unlike in the account sign-up above.
  await expect(page.getByText(/^Te mandamos un mail a Paz@Correo.test/)).toBeVisible();

  // The text of the newest mail is the link itself. It is opened from the test and not in the
  // page, as if the person had read the mail on another device.
  await fetch(demo.state.mails.at(-1)?.text ?? '');
  await press(page, 'Ir a iniciar sesión');
  await fillIn(page, { 'Correo electrónico': 'Paz@Correo.test', Contraseña: 'Quillay2026' });
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/select-branch');
});

test('whoever forgot the password asks for a way to set a new one', async ({ page, demo }) => {
  await page.goto('/');
  await follow(page, 'Olvidé mi contraseña');
  await press(page, 'Enviar instrucciones');
  await expect(page.getByText('Email inválido')).toBeVisible();
  // The error has to belong to the field, so that a screen reader reads it out there, and not
  // merely stand near it.
  await expect(field(page, 'Correo electrónico')).toHaveAccessibleDescription('Email inválido');
  await fillIn(page, { 'Correo electrónico': ' Duena@boldo.test ' });
  demo.switches.add({ path: 'auth/forgot-password', answer: { status: 500 } });
  await press(page, 'Enviar instrucciones');
  await expect(page.getByRole('alert')).toContainText('No pudimos enviar el correo.');

  await press(page, 'Enviar instrucciones');
  await expect(page.getByText(/^Si esa cuenta existe/)).toBeVisible();
  // The failed attempt was received as well, so this looks for one matching entry rather than
  // comparing the whole list. Spaces are trimmed, the capital stays.
  expect(sentTo(demo, 'auth/forgot-password')).toContainEqual({ email: 'Duena@boldo.test' });
  await press(page, 'Volver al inicio de sesión');
  await expect(page).toHaveURL('/login');
});
