/*
 * Checks where the app lands when it starts, depending on what is stored on the device and how the
 * service behaves. A test first stores a session or broken texts, then adds faults or delays, and
 * only then opens the page, because the start itself is what is tested. The outcome is read from
 * the address and from what can be seen, such as the dock with the allowed apps.
 */
import type { Fault } from '#demo/engine/switches';
import { itemId } from '#demo/seed/inventory';
import type { Demo } from '#demo/startDemo';
import {
  expect,
  inDock,
  openScreen,
  storeSession,
  storeTexts,
  switchAwayAndBack,
  test,
  textsOnDevice,
  untilAnswered,
} from './fixtures';

/**
 * Matches every path and is never used up. Spread it first and put the narrower fields after it,
 * as they replace its values.
 */
const ALWAYS = { path: '**', times: Number.POSITIVE_INFINITY };

/**
 * Ends only the sessions inside a business and leaves the account's own sign-in alone. Deleting
 * from a Map while walking through it is well defined in JavaScript.
 */
function endBusinessSessions({ state }: Demo) {
  for (const signIn of state.signIns.values()) {
    if (signIn.kind === 'business') state.signIns.delete(signIn.id);
  }
}

test('who is not signed in gets the login screen, wherever they enter', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL('/login');
  await page.goto('/catalog/categories');
  await expect(page).toHaveURL('/login');
  await expect(page.getByRole('button', { name: 'Iniciar sesión' })).toBeVisible();
});

/**
 * Each row becomes a test of its own; null stands for a service without faults.
 */
const services: [state: string, fault: Fault | null][] = [
  ['answers', null],
  ['never answers', { ...ALWAYS, lose: 'silence' }],
  ['fails', { ...ALWAYS, answer: { status: 503 } }],
  ["can't be reached", { ...ALWAYS, lose: 'request' }],
];
for (const [state, fault] of services) {
  test(`a stored session opens its first app while the service ${state}`, async ({
    page,
    demo,
  }) => {
    await storeSession(page, demo, 'duena@boldo.test');
    if (fault) demo.switches.add(fault);
    await page.goto('/');
    await expect(page).toHaveURL('/home');
    await expect(inDock(page, 'Vender')).toBeVisible();
    // Whatever the service does, the refresh token must not be left under this key among the texts
    // on the device.
    expect(Object.keys(await textsOnDevice(page))).not.toContain('kova.refreshToken');
  });
}

test('a business session that the service ends leaves the person in their account', async ({
  page,
  demo,
}) => {
  await storeSession(page, demo, 'duena@boldo.test', { account: true });
  await page.goto('/');
  await expect(page).toHaveURL('/home');
  // Both answers have to be in before the sessions are ended. Otherwise the start itself might
  // meet the ended session, which is the case of the next test.
  await untilAnswered(demo, 'auth/refresh');
  await untilAnswered(demo, 'auth/me/permissions');

  endBusinessSessions(demo);
  // Coming back to the app makes it notice that the session is over; nothing is pressed for that.
  await switchAwayAndBack(page);
  await expect(page).toHaveURL('/businesses');
  await expect(page.getByText('Tu sesión se cerró')).toBeVisible();
  await expect(page.getByText('Camila')).toBeVisible();
});

test('so does one that had ended before the start', async ({ page, demo }) => {
  await storeSession(page, demo, 'duena@boldo.test', { account: true });
  endBusinessSessions(demo);
  await page.goto('/catalog');
  await expect(page).toHaveURL('/businesses');
});

test('a link opens beside the menu, although the code around its screen arrives last', async ({
  page,
  demo,
}) => {
  await storeSession(page, demo, 'duena@boldo.test');
  // Holds the layout's code back for 300 ms, so that the screen's own code is there first.
  await page.route('**/_layout-*.js', (route) => {
    setTimeout(() => void route.continue(), 300);
  });
  await openScreen(page, `/inventory/${itemId('Machas')}`);
  await expect(page.getByRole('heading', { name: 'Machas' })).toBeVisible();
});

test('fonts that never arrive do not keep the app closed', async ({ page, demo }) => {
  await storeSession(page, demo, 'duena@boldo.test');
  // The handler neither answers nor aborts, so the requests for fonts stay open for good.
  await page.route('**/*.woff2', () => undefined);
  // Waiting for the load event, as goto does by default, could hang on those open requests.
  await page.goto('/', { waitUntil: 'commit' });
  // The app waits for them for a while, on a busy machine for longer.
  await expect(inDock(page, 'Vender')).toBeVisible();
});

test('without tokens or a readable user the person signs in again', async ({ page }) => {
  const user = { id: '7', tenantId: '1' };
  // The first text lacks a closing brace once it is put in: {"version":0,"state":{"user":7} can't
  // be parsed. The second is valid and names a user, but there are no tokens to go with it.
  for (const state of ['{"user":7', JSON.stringify({ user, permissions: {} })]) {
    await storeTexts(page, { 'kova-current-user': `{"version":0,"state":${state}}` });
    await page.goto('/home');
    await expect(page).toHaveURL('/login');
  }
});

test('without an allowed app there is a way out', async ({ page, demo }) => {
  await storeSession(page, demo, 'nuevo@boldo.test');
  await page.goto('/');
  await expect(
    page.getByRole('heading', { name: 'Tu rol no tiene apps habilitadas' }),
  ).toBeVisible();
  await page.getByRole('button', { name: 'Cerrar sesión' }).click();
  await expect(page).toHaveURL('/login');
});

test('who can do nothing without the service may try it again', async ({ page, demo }) => {
  // With no rights stored on the device, the app has nothing to show until the service answers.
  await storeSession(page, demo, 'duena@boldo.test', { permissions: {} });
  demo.switches.add({ ...ALWAYS, answer: { status: 503 } });
  await page.goto('/');
  await expect(
    page.getByRole('heading', { name: 'No pudimos conectar con el servidor' }),
  ).toBeVisible();
  demo.switches.clear();
  // The app reads the rights by itself, too, and would leave before the press.
  demo.switches.add({ ...ALWAYS, path: 'auth/me/permissions', answer: { status: 503 } });
  await page.getByRole('button', { name: 'Reintentar' }).click();
  await expect(page).toHaveURL('/home');
});
