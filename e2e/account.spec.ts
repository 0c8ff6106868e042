/*
 * Drives the pages for signing in, choosing a branch, passwords, codes and open sign-ins in a
 * browser, against a demo service that runs beside the tests. A test signs in through the form or
 * with `storeSession`, works through the Spanish labels, then compares the screen with
 * `demo.state`. The same state is written to directly when something has to change behind the
 * page's back. Failures are prepared with `demo.switches.add` or `loseAnswer` before the press
 * that should meet them.
 */
import type { Page } from '@playwright/test';
import { found } from '#demo/engine/refusal';
import { findAccount } from '#demo/flows/credentials';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId, SAMPLE_PASSWORD } from '#demo/seed/people';
import type { Demo } from '#demo/startDemo';
import { expect, loseAnswer, press, storeSession, test, textsOnDevice } from './fixtures';

/**
 * The password test writes `password` on this result and reads it again after each save, so it has
 * to be the record the service itself works on, not a copy.
 */
const accountOf = (demo: Demo, email: string) =>
  found(findAccount(demo.state, email), 'the account');

const memberOf = (demo: Demo, email: string) =>
  found(demo.state.members.get(memberId(email)), 'the person');

/** Collects what the app writes to the console, and adds what it keeps on the device. */
function recordTraces(page: Page) {
  // Messages count from this call on, while the device is read only when the returned function
  // runs. So call it before the first secret is typed, and the result after the last step.
  const lines: string[] = [];
  page.on('console', (message) => lines.push(message.text()));
  return async () => [...lines, JSON.stringify(await textsOnDevice(page))].join('\n');
}

test('after signing in the person works in the branch they choose', async ({ page, demo }) => {
  await page.goto('/');
  await page.getByLabel('Correo electrónico').fill('duena@boldo.test');
  await page.getByLabel('Contraseña', { exact: true }).fill(SAMPLE_PASSWORD);
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Crear una sucursal nueva' })).toBeVisible();
  await press(page, 'Entrar a Boldo Concón');
  await expect(page).toHaveURL('/home');
  // Questions about the person themselves name no branch.
  const lastBranch = () =>
    demo.switches.received.map(({ headers }) => headers['x-branch-id']).findLast(Boolean);
  // `findLast(Boolean)` passes over requests without the header, so the newest one that names a
  // branch counts. It is polled because the address may change before such a request arrives.
  await expect.poll(lastBranch).toBe(BRANCHES.beach);
});

test('whoever waits for a branch sees it as soon as it is assigned, or signs out', async ({
  page,
  demo,
}) => {
  const cashier = memberOf(demo, 'caja@boldo.test');
  const { branchIds } = cashier;
  // A new array takes the place of the old one, which stays whole in `branchIds` and is given back
  // below.
  cashier.branchIds = [];
  await storeSession(page, demo, 'caja@boldo.test', { account: true });
  // The clock has to be in place before the page loads, or the app's timers would run on real time
  // and `fastForward` could not bring on the next look for a branch.
  await page.clock.install();
  await page.goto('/select-branch');
  await expect(page.getByText('Todavía no tenés sucursal asignada')).toBeVisible();
  cashier.branchIds = branchIds;
  await page.clock.fastForward('00:05');
  await expect(page.getByRole('button', { name: 'Entrar a Boldo Centro' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Crear una sucursal nueva' })).toBeHidden();

  await press(page, 'Cerrar sesión');
  await expect(page).toHaveURL('/login');
  const accountSignIns = () =>
    [...demo.state.signIns.values()].filter(({ kind }) => kind === 'account');
  await expect.poll(accountSignIns).toEqual([]);
  // The sign-in is gone from the service by now. Opening an inner page shows that the device does
  // not let the person back in either.
  await page.goto('/home');
  await expect(page).toHaveURL('/login');
});

test('who came with Google creates a password, and later changes it', async ({ page, demo }) => {
  demo.settings.wrongSecretsAreUnauthorized = true;
  const account = accountOf(demo, 'garzon@boldo.test');
  const traces = recordTraces(page);
  const current = page.getByLabel('Contraseña actual', { exact: true });
  const next = page.getByLabel('Contraseña nueva', { exact: true });
  const refusal = page.getByRole('alert');
  await storeSession(page, demo, account.email);
  // Set before the page opens, so that it offers to create a password and does not ask for a
  // current one.
  account.password = null;
  await page.goto('/settings/account');

  await expect(page.getByText('Entraste con Google y no tenés contraseña.')).toBeVisible();
  // Seven letters keep the button disabled. The nine of 'quillayes' enable it but lack a capital
  // and a number, so the refusal comes after the press. 'Quillay2026' meets all three conditions.
  await next.fill('quillay');
  await expect(page.getByRole('button', { name: 'Crear contraseña' })).toBeDisabled();
  await next.fill('quillayes');
  await press(page, 'Crear contraseña');
  await expect(refusal).toHaveText('Usa al menos 8 caracteres, 1 mayúscula y 1 número.');
  await next.fill('Quillay2026');
  // The account gets a password while the page still believes there is none, which makes the
  // service refuse. With null again, the same press succeeds without typing anew.
  account.password = SAMPLE_PASSWORD;
  await press(page, 'Crear contraseña');
  await expect(refusal).toHaveText(
    'Esta cuenta ya tiene una contraseña configurada. Recargá la página e intentá de nuevo.',
  );
  account.password = null;
  await press(page, 'Crear contraseña');
  await expect(page.getByText('Contraseña creada')).toBeVisible();
  expect(account.password).toBe('Quillay2026');

  await current.fill('Quillay2025');
  // The outer spaces belong to the password. Trimming it anywhere on the way would fail the
  // comparison with the stored one below.
  await next.fill(' Peumo 2026 ');
  await press(page, 'Guardar contraseña');
  await expect(page.getByText('Email o contraseña incorrectos')).toBeVisible();
  // A service that counts wrong ones would lock the account.
  expect(demo.switches.received.filter(({ path }) => path === 'auth/change-password')).toHaveLength(
    1,
  );
  // Only the current password is typed again: the new one has to survive the refusal.
  await current.fill('Quillay2026');
  await next.press('Enter');
  await expect(page.getByText('Contraseña actualizada')).toBeVisible();
  await expect(current).toHaveValue('');
  expect(account.password).toBe(' Peumo 2026 ');

  await current.fill(' Peumo 2026 ');
  await next.fill('Quillay2027');
  // The change reaches the service though its answer is lost, and the form must empty itself all
  // the same.
  await loseAnswer(page, '**/auth/change-password');
  await press(page, 'Guardar contraseña');
  await expect(current).toHaveValue('');
  expect(account.password).toBe('Quillay2027');
  // Ignoring case, these two words cover every password typed in this test, the refused ones
  // included.
  expect(await traces()).not.toMatch(/quillay|peumo/i);
});

test('only who manages codes sets their own, and nobody sees it again', async ({ page, demo }) => {
  await storeSession(page, demo, 'garzon@boldo.test');
  await page.goto('/settings/account');
  await expect(page.getByText('Pedíselo a quien administre el equipo.')).toBeVisible();
  await expect(page.getByLabel('Repetí el código')).toBeHidden();

  const owner = memberOf(demo, 'duena@boldo.test');
  owner.pin = null;
  const traces = recordTraces(page);
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/settings/account');
  const code = page.getByLabel('Código (4 a 6 dígitos)');
  const repetition = page.getByLabel('Repetí el código');
  // The dash is dropped on the way, as '86420' is what gets stored. The repetition '8642' is long
  // enough by itself, so only the difference can be refused.
  await code.fill('86-420');
  await repetition.fill('8642');
  await press(page, 'Guardar código');
  await expect(page.getByRole('alert')).toHaveText('Los dos códigos no coinciden.');

  demo.switches.add({
    path: 'users/*/pin',
    answer: { status: 403, body: { errorCode: 'INVALID_MFA_CODE' } },
  });
  await repetition.fill('86420');
  await press(page, 'Guardar código');
  await expect(page.getByRole('alert')).toHaveText(
    'Generá un nuevo código en tu app y volvé a intentar.',
  );
  // The refusal served one request, so the same two entries now go through without being typed
  // again.
  await press(page, 'Guardar código');
  await expect(page.getByText('Avisale el código ahora')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Cambiar código' })).toBeDisabled();
  expect(owner.pin).toBe('86420');
  expect(await traces()).not.toContain('86420');
});

test('people close their sign-ins on other devices', async ({ page, demo }) => {
  // This person may use no app at all, not even the settings.
  const email = 'nuevo@boldo.test';
  // The Edge text also contains Chrome and Safari, so a device must not be named after the first
  // browser found in it.
  const devices = {
    phone: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Version/17 Safari/604.1',
    desk: 'Mozilla/5.0 (Windows NT 10.0) Chrome/120 Safari/537.36 Edg/120',
    till: 'okhttp/4.12.0',
  };
  // One after the other, because the list of what is left is compared in the order of signing in.
  for (const userAgent of Object.values(devices)) {
    await fetch(`${demo.apiUrl}/auth/login`, {
      method: 'POST',
      headers: { 'User-Agent': userAgent },
      body: JSON.stringify({ email, password: SAMPLE_PASSWORD }),
    });
  }
  await storeSession(page, demo, email);
  // Leaves out the sign-in of the test's own browser, which has to outlive the others.
  const openElsewhere = () =>
    [...demo.state.signIns.values()]
      .map(({ userAgent }) => userAgent)
      .filter((userAgent) => Object.values<string | null>(devices).includes(userAgent));

  await page.goto('/settings/sessions');
  await expect(page.getByText('Windows · Edge')).toBeVisible();
  // A failed request is repeated once before the error shows, so the first press uses up both
  // failures and the second one succeeds.
  demo.switches.add({
    method: 'DELETE',
    path: 'auth/sessions/*',
    times: 2,
    answer: { status: 500 },
  });
  for (const outcome of ['Error en el servidor', 'Sesión cerrada']) {
    await press(page, 'Cerrar la sesión de iPhone');
    await press(page, 'Cerrar sesión');
    await expect(page.getByText(outcome)).toBeVisible();
  }
  await expect(page.getByText('iPhone · Safari')).toBeHidden();
  expect(openElsewhere()).toEqual([devices.desk, devices.till]);

  await press(page, 'Cerrar las otras 2 sesión(es)');
  await press(page, 'Cerrar todas');
  await expect(page.getByText('Se cerraron 2 sesiones')).toBeVisible();
  await expect(page.getByText('App Kova POS')).toBeHidden();
  await expect(page.getByText('Actual', { exact: true })).toBeVisible();
  expect(openElsewhere()).toEqual([]);
});
