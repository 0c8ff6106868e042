import type { Page } from '@playwright/test';
import { found } from '#demo/engine/refusal';
import { memberId } from '#demo/seed/people';
import { expect, storeSession, switchAwayAndBack, test } from './fixtures';

const signIn = async (page: Page, email: string, password = 'Boldo2026') => {
  await page.getByLabel('Correo electrónico').fill(email);
  await page.getByLabel('Contraseña', { exact: true }).fill(password);
  await page.keyboard.press('Enter');
};

const enterCode = async (page: Page, label: string, code: string) => {
  await page.getByLabel(label).fill(code);
  await page.keyboard.press('Enter');
};

const branchSelection = (page: Page) => page.getByRole('heading', { name: 'Elegí tu sucursal' });

test('a password leads through the account into its only business', async ({ page, demo }) => {
  await page.goto('/');
  const upright = page.viewportSize();
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeInViewport({ ratio: 1 });
  if (upright) await page.setViewportSize(upright);
  await signIn(page, 'Duena@Boldo.test', 'equivocada');
  await expect(page.locator('form').getByRole('alert')).toHaveText(
    'Correo o contraseña incorrectos.',
  );
  await expect(page.getByLabel('Correo electrónico')).toHaveValue('Duena@Boldo.test');
  const failure = page.getByText('No se pudo iniciar sesión');
  await expect(failure).toBeVisible();

  // The focus is still in the password.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.type('Boldo2026');
  await page.keyboard.press('Enter');
  await expect(branchSelection(page)).toBeVisible();
  await expect(failure).toBeHidden({ timeout: 2000 });
  const asked = demo.switches.received.map(({ path }) => path);
  expect(asked).toContain('account/enter');
  expect(asked).not.toContain('auth/login');
});

test('without accounts the person chooses a business, which may ask for a second factor', async ({
  page,
  demo,
}) => {
  demo.settings.signInMode = 'legacy';
  await page.goto('/');
  await signIn(page, 'socia@boldo.test');
  await page.getByRole('button', { name: 'Café Aliwén' }).click();
  await enterCode(page, 'Código de 6 dígitos', '999999');
  await expect(page.getByText('Generá un nuevo código en tu app')).toBeVisible();
  await expect(page.getByLabel('Código de 6 dígitos')).toHaveValue('999999');

  await page.getByRole('link', { name: 'Volver al inicio' }).click();
  await signIn(page, 'socia@boldo.test');
  await page.getByRole('button', { name: 'Café Aliwén' }).click();
  await enterCode(page, 'Código de 6 dígitos', '123 456');
  await expect(branchSelection(page)).toBeVisible();
  const asked = demo.switches.received.map(({ path }) => path);
  expect(asked).not.toContain('account/login');
});

test('an account with a second factor opens with a backup code', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'mfa@boldo.test');
  await enterCode(page, 'Código de 6 dígitos', '999999');
  await expect(page.getByText('Generá un nuevo código en tu app')).toBeVisible();
  await page.getByRole('link', { name: 'Usar un código de respaldo' }).click();
  await enterCode(page, 'Código de respaldo', 'bold-2026');
  await expect(branchSelection(page)).toBeVisible();
});

test('an account with several businesses enters them from its list', async ({ page, demo }) => {
  await page.goto('/');
  await signIn(page, 'socia@boldo.test');
  const cafe = page.getByRole('button', { name: 'Entrar a Café Aliwén' });
  await cafe.click();
  await page.getByRole('link', { name: 'Volver al inicio' }).click();

  demo.switches.add({ path: 'account/enter', answer: { status: 500 } });
  await cafe.click();
  await expect(page.getByRole('alert')).toContainText('Error en el servidor');
  await cafe.click();
  await enterCode(page, 'Código de 6 dígitos', '123456');
  await expect(branchSelection(page)).toBeVisible();
});

test('whoever is let in again sees the business without signing in anew', async ({
  page,
  demo,
}) => {
  const waiter = found(demo.state.members.get(memberId('garzon@boldo.test')), 'the waiter');
  waiter.isActive = false;
  await page.clock.install({ time: demo.clock.now() });
  await page.goto('/');
  await signIn(page, 'garzon@boldo.test');
  await expect(page.getByText(/^Todavía no estás en ningún negocio/)).toBeVisible();
  waiter.isActive = true;
  await page.clock.fastForward('00:11');
  await expect(page.getByRole('button', { name: 'Entrar a Cocina Boldo' })).toBeVisible();
});

test('a password manager fills and sends the form, and the link that was opened wins', async ({
  page,
}) => {
  await page.goto('/login?next=%2Faccount');
  await page.locator('form').evaluate((form: HTMLFormElement) => {
    const fill = (purpose: string, text: string) => {
      const field = form.querySelector<HTMLInputElement>(`input[autocomplete="${purpose}"]`);
      const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value') ?? {};
      set?.call(field, text);
      field?.dispatchEvent(new Event('input', { bubbles: true }));
    };
    fill('username', 'duena@boldo.test');
    fill('current-password', 'Boldo2026');
    form.requestSubmit();
  });
  await expect(page).toHaveURL('/account');
});

test('a link that leads to another site after the sign-in leads nowhere but into the app', async ({
  page,
}) => {
  await page.goto('/login?next=%2F%5Csitio.test&prefill=1');
  await signIn(page, 'duena@boldo.test');
  await expect(branchSelection(page)).toBeVisible();
});

test('whoever runs the platform is told to do so elsewhere', async ({ page }) => {
  await page.goto('/');
  await signIn(page, 'plataforma@kova.test');
  await expect(page.getByRole('heading', { name: 'Panel de plataforma' })).toBeVisible();
});

test('whoever is signed in does not get to the sign-in screens', async ({ page, demo }) => {
  await page.goto('/login?next=%2Fsign-up');
  await signIn(page, 'duena@boldo.test');
  await expect(branchSelection(page)).toBeVisible();
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/login');
  await expect(page).toHaveURL('/home');
});

test('after a lost session only the app entered next is alive', async ({ page, demo }) => {
  await storeSession(page, demo, 'duena@boldo.test', { account: true });
  await page.goto('/');
  const dock = page.getByRole('toolbar', { name: 'Dock', includeHidden: true });
  await expect(dock).toBeVisible();
  const businessSignIns = () =>
    [...demo.state.signIns].filter(([, one]) => one.kind === 'business');
  for (const [id] of businessSignIns()) demo.state.signIns.delete(id);
  await switchAwayAndBack(page);

  await page.getByRole('button', { name: 'Entrar a Cocina Boldo' }).click();
  await page.getByText('Boldo Centro').click();
  await expect(dock).toBeVisible();
  await expect(dock).toHaveCount(1);
});

test.describe('a device that was shut out from another one asks for the password', () => {
  const newPassword = { currentPassword: 'Boldo2026', newPassword: 'Quillay2026' };
  for (const [cause, path, json] of [
    ['"Cerrar las otras"', 'auth/sessions/revoke-others', {}],
    ['a new password', 'auth/change-password', newPassword],
  ] as const) {
    test(cause, async ({ page, demo }) => {
      await page.goto('/');
      await signIn(page, 'duena@boldo.test');
      await page.getByRole('button', { name: 'Entrar a Boldo Concón' }).click();
      await expect(page).toHaveURL('/home');

      const post = (to: string, body: object, token = '') =>
        fetch(`${demo.apiUrl}/${to}`, {
          method: 'POST',
          headers: { Authorization: `Bearer ${token}` },
          body: JSON.stringify(body),
        });
      const credentials = { email: 'duena@boldo.test', password: 'Boldo2026' };
      const { accessToken } = await (await post('auth/login', credentials)).json();
      expect((await post(path, json, accessToken)).ok).toBe(true);

      await switchAwayAndBack(page);
      await expect(page.getByRole('heading', { name: 'Bienvenido de vuelta' })).toBeVisible();
    });
  }
});

test('a sensitive request is repeated with the code that the person confirms', async ({
  page,
  demo,
}) => {
  demo.switches.add({ path: 'auth/me/workspaces', stepUpCode: '123456' });
  await page.goto('/');
  await signIn(page, 'duena@boldo.test');
  for (const digit of '123') {
    await page.getByRole('button', { name: digit, exact: true }).click();
  }
  await page.keyboard.type('4567', { delay: 60 });
  await expect(page.getByLabel('6 dígitos escritos')).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(page.getByText('Boldo Centro')).toBeVisible();
});
