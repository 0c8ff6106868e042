/*
 * Checks what becomes of a cart, a round or a draft when one person leaves a shared device and
 * another signs in, in one window or two. `handOver` joins `signOut` and `signIn` without a
 * reload, so whatever the app still holds in memory meets the next person. Carts are left with a
 * dish or a discount inside, and the tests follow what the next person is asked or told about
 * them. The first three tests end by comparing `demo.state.orders`, which tells what was stored.
 */
import type { Page } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { cartButton, openCharge, payInCash, pickDish, storeRound } from './cart';
import {
  button,
  expect,
  field,
  fillIn,
  inDock,
  isPhone,
  loseAnswer,
  openAs,
  openSheet,
  press,
  readFirst,
  switchAwayAndBack,
  test,
} from './fixtures';

/**
 * Does not wait for the sign-in page, because a question may come in between, as when a sale is
 * not yet uploaded; callers check where it ends.
 */
async function signOut(page: Page) {
  if (isPhone(page)) await press(page, 'Atrás o menú');
  await press(page, 'Cuenta');
  await press(page, 'Cerrar sesión');
}

/** As a shared tablet changes hands: nobody closes the app. */
async function handOver(page: Page, email: string, branch = 'Boldo Centro') {
  await signOut(page);
  await signIn(page, email, branch);
}

async function signIn(page: Page, email: string, branch = 'Boldo Centro') {
  await fillIn(page, { 'Correo electrónico': email, Contraseña: SAMPLE_PASSWORD });
  await press(page, 'Iniciar sesión');
  await press(page, `Entrar a ${branch}`);
  await expect(page).toHaveURL('/pos');
}

/**
 * One Escape may close only the top layer, and `count` does not wait. So this repeats, pressing
 * only while something is open, until no sheet is left.
 */
async function leaveCart(page: Page) {
  await expect(async () => {
    if ((await openSheet(page).count()) > 0) await page.keyboard.press('Escape');
    expect(await openSheet(page).count()).toBe(0);
  }).toPass();
}

test("a waiter goes on with the cashier's cart: same table, and out with what they may not give", async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Descuento');
  await fillIn(page, { 'Monto (CLP)': '900' });
  await press(page, 'Aplicar');
  await press(page, 'Continuar');
  await openSheet(page).getByRole('radio', { name: 'Comer aquí' }).click();
  await press(page, 'Buscar o escanear mesa');
  await openSheet(page)
    .getByRole('radio', { name: /^Mesa T3,/ })
    .click();
  await press(page, 'Agregar cliente');
  await press(page, 'Sofía Henríquez');
  await expect(button(page, 'Cliente: Sofía Henríquez')).toBeVisible();
  await leaveCart(page);

  await handOver(page, 'garzon@boldo.test');
  await expect(page.getByText('El carrito es de Matías Soto')).toBeVisible();
  await expect(page.getByText('Mesa T3 · Sofía Henríquez')).toBeVisible();
  await press(page, 'Seguir con él');
  await cartButton(page).click();
  await expect(openSheet(page).getByText('Mesa T3 · Sofía Henríquez').first()).toBeVisible();
  await press(page, 'Guardar');
  await openSheet(page).getByRole('button', { name: 'Guardar', exact: true }).click();
  await expect(openSheet(page).getByText(/tiene un descuento.*Quitalo/)).toBeVisible();
  // The refused save must not have stored the order first.
  expect(demo.state.orders.size).toBe(0);
  await page.keyboard.press('Escape');
  await press(page, 'Quitar descuento');
  await press(page, 'Quitar');
  await press(page, 'Guardar');
  await openSheet(page).getByRole('button', { name: 'Guardar', exact: true }).click();
  await expect(openSheet(page)).toHaveCount(0);
  // One order, still with the table and the guest the cashier chose, and with the 900 discount
  // gone.
  expect([...demo.state.orders.values()]).toMatchObject([
    {
      tableId: tableId('T3'),
      customerId: customerId('sofia.henriquez@correo.test'),
      adjustments: [],
    },
  ]);
});

test("the next cashier's guest pays for nothing that the last one left, wherever their order begins", async ({
  page,
  demo,
}) => {
  const { settings = {} } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings, { allowMultipleOpenSessions: true });
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  // A browser forgets who was signed in, and the device keeps the cart.
  await page.reload();
  await signIn(page, 'encargada@boldo.test');
  await press(page, 'Abrir caja');
  const question = page.getByRole('heading', { name: 'El carrito es de Matías Soto' });
  await expect(question).toBeVisible();

  // The question stays unanswered here, and the order is begun from a table instead; the leftover
  // dish has to be asked about there too.
  await inDock(page, 'Mesas y Salón').click();
  await button(page, /^Mesa 3,/).click();
  await press(page, 'Tomar pedido');
  await expect(page.getByRole('alertdialog')).toContainText('1 × Cazuela de vacuno');
  await readFirst(page);
  // Escape decides nothing: the table's sheet is back, and the second try asks again and goes on
  // to 'Vaciar'.
  await page.keyboard.press('Escape');
  await expect(openSheet(page)).toHaveAccessibleName('Mesa 3');
  await press(page, 'Tomar pedido');
  await press(page, 'Vaciar');
  await pickDish(page, 'Arroz graneado', '$2.500');
  await openCharge(page);
  await payInCash(page);
  const orders = [...demo.state.orders.values()];
  expect(orders.map(({ items }) => items.map(({ productId }) => productId))).toEqual([
    [productId('Arroz graneado')],
  ]);
});

test('a round that had no answer waits for its branch while another one sells, and arrives once', async ({
  page,
  demo,
}) => {
  const till = demo.state.tills.get(SAMPLE_TILL);
  if (!till) throw new Error('no till');
  // A copy with another id and location gives Concón a till of its own, while the original stays
  // as it was; the owner sells there below.
  demo.state.tills.set('beach', { ...till, id: 'beach', locationId: BRANCHES.beach });
  const { id } = await storeRound(page, demo);
  await openAs(page, demo, '/pos', 'garzon@boldo.test');
  await pickDish(page);
  await cartButton(page).click();
  await loseAnswer(page, '**/modify');
  await press(page, 'Confirmar ronda');
  await expect(page.getByText('Sin conexión', { exact: true })).toBeVisible();
  await expect(openSheet(page).getByText('La ronda quedó sin confirmar')).toBeVisible();
  await leaveCart(page);

  await handOver(page, 'duena@boldo.test', 'Boldo Concón');
  await cartButton(page).click();
  // A locator is looked up anew at each use, so the same one serves later to show that the note is
  // gone at Centro.
  const note = openSheet(page).getByText('Una venta de Boldo Centro quedó a medias');
  await expect(note).toBeVisible();
  await leaveCart(page);
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);

  await handOver(page, 'garzon@boldo.test');
  await cartButton(page).click();
  await expect(note).toBeHidden();
  await press(page, 'Confirmar ronda');
  await expect(openSheet(page)).toHaveCount(0);
  const orders = [...demo.state.orders.values()];
  // At Centro the item stored first and the one of the round make two; a round taken in twice
  // would make three. The sale at Concón is an order of its own.
  expect(orders.map(({ locationId, items }) => [locationId, items.length])).toEqual([
    [BRANCHES.center, 2],
    [BRANCHES.beach, 1],
  ]);
  expect(orders[0]?.id).toBe(id);
});

test('whoever signs out without a network hears first that nobody gets in after that', async ({
  page,
  context,
  demo,
}) => {
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  // The app is loaded and the dish picked while there is a network; from here the cash sale has to
  // be kept on the device, and signing out counts it as not uploaded.
  await context.setOffline(true);
  await openCharge(page);
  await payInCash(page);
  await signOut(page);
  await expect(
    page.getByText(/^Nadie va a poder entrar.* Hay 1 venta sin subir, y lo vendido está solo/),
  ).toBeVisible();
  await press(page, 'Salir igual');
  await expect(page).toHaveURL(/login/);
});

test('whoever signs out is out in all windows, and so is whoever was there before somebody else', async ({
  page,
  context,
  demo,
}) => {
  // A page of the same context shares storage with the first, as two windows of one browser do.
  const other = await context.newPage();
  const startSupplier = async () => {
    await other.bringToFront();
    await openAs(other, demo, '/inventory/suppliers');
    await press(other, 'Nuevo proveedor');
    await fillIn(other, { 'Nombre*': 'Feria Lo Valledor' });
  };
  await openAs(page, demo, '/pos');
  // By then it has taken the stored tokens, and the next ones are for the other window.
  await expect(page.getByRole('toolbar', { name: 'Dock' })).toBeVisible();
  await startSupplier();
  // The delay keeps the write under way while the other window signs out. The check on the last
  // supplier shows that it was stored even so.
  demo.switches.add({ method: 'POST', path: 'suppliers', delayMs: 2000 });
  await press(other, 'Crear proveedor');
  await page.bringToFront();
  await signOut(page);
  await expect(page).toHaveURL('/login');
  // In the back, it writes at once that nobody is signed in: later, that would undo what is stored below.
  await switchAwayAndBack(page);
  await other.bringToFront();
  await expect(other.getByText('Tu sesión se cerró en otra ventana')).toBeVisible();
  await expect(other).toHaveURL('/login');
  expect([...demo.state.suppliers.values()].at(-1)?.name).toBe('Feria Lo Valledor');

  // The second window is signed in again and starts a draft, so that a different person entering
  // in the first one meets unfinished work.
  await startSupplier();
  await page.bringToFront();
  await fillIn(page, { 'Correo electrónico': 'garzon@boldo.test', Contraseña: SAMPLE_PASSWORD });
  await press(page, 'Iniciar sesión');
  await press(page, 'Entrar a Boldo Centro');
  await other.bringToFront();
  await expect(other.getByText(/^Lo que escribías sigue acá/)).toBeVisible();
  // Only the password is filled in, as the window still knows whose draft it is. Once it is
  // accepted, the first window loses its session in turn.
  await fillIn(other, { Contraseña: SAMPLE_PASSWORD });
  await press(other, 'Seguir');
  await expect(field(other, 'Nombre*')).toHaveValue('Feria Lo Valledor');
  await page.bringToFront();
  await expect(page.getByText('Tu sesión se cerró: entró otra persona')).toBeVisible();
  await expect(page).toHaveURL('/login');
});
