/*
 * Follows a new business from the sign-up to its first paid order, then checks what happens when a
 * branch's set-up can't be read or was closed early. The long story is one chain: later steps
 * build on what earlier ones left in the demo's state, down to the tax mode behind the sale at the
 * end. On the way an answer gets lost and requests are refused, and the state is read to see that
 * nothing was created twice.
 */
import type { Page } from '@playwright/test';
import { found } from '../demo/engine/refusal';
import { amountPaid, totalsOf } from '../demo/flows/pricing';
import { BRANCHES } from '../demo/seed/businesses';
import { openCharge, payInCash, pickDish } from './cart';
import {
  button,
  expect,
  field,
  fillIn,
  goOn,
  isPhone,
  loseAnswer,
  openAs,
  press,
  readFirst,
  storeSession,
  tapTwice,
  test,
  untilAnswered,
} from './fixtures';

/**
 * Exact, because a part of a title would do otherwise: Producto would also be found in Productos.
 * It returns the pending check, so it has to be awaited.
 */
const isOn = (page: Page, title: string) =>
  expect(page.getByRole('heading', { name: title, exact: true })).toBeVisible();

test('somebody signs up in the evening, and sells in the morning', async ({ page, demo }) => {
  await page.goto('/');
  await press(page, 'Crear cuenta');
  await fillIn(page, {
    Nombre: 'Paz',
    Apellido: 'Oyarzún',
    'Celular (WhatsApp)': '+56 9 8765 4321',
    'Correo electrónico': 'paz@correo.test',
    Contraseña: 'Quillay2026',
  });
  await page.keyboard.press('Enter');
  await field(page, 'Código de 6 dígitos').fill('123456');
  await press(page, 'Crear mi negocio');
  await field(page, 'Nombre del negocio').fill('Café Quillay');
  await press(page, 'Crear negocio');
  await press(page, 'Crear sucursal');

  await isOn(page, 'Tu primera sucursal');
  await field(page, 'Nombre del local *').fill('Café Quillay');
  await loseAnswer(page, '**/api/branches');
  await press(page, 'Crear sucursal');
  await isOn(page, 'Tu local');
  // The service did create the branch, although the device never heard of it. Exactly one of that
  // name shows that going on didn't create another.
  const named = [...demo.state.branches.values()].filter(({ name }) => name === 'Café Quillay');
  expect(named).toHaveLength(1);
  const branch = found(named[0], 'the branch');

  await field(page, 'Dirección').fill('Av. Italia 1234');
  // The second tap must not skip a step: Ticket has to be there next, not Impuestos.
  await tapTwice(page, button(page, 'Siguiente'));
  await isOn(page, 'Ticket');
  // The branch found above is the service's own record, so it shows the later change without being
  // looked up again.
  expect(branch.address).toBe('Av. Italia 1234');
  await field(page, 'Pie del ticket').fill('¡Vuelve pronto!');
  await goOn(page, 'Siguiente');

  // The rate is created, and the tax mode refused: the next attempt must not create another one.
  await isOn(page, 'Impuestos');
  await page.getByRole('radio', { name: 'El IVA se suma al cobrar' }).click();
  demo.switches.add({
    method: 'PATCH',
    path: 'branches/*/settings',
    times: 2,
    answer: { status: 503 },
  });
  await goOn(page, 'Siguiente');
  await expect(page.getByText('Error en el servidor').first()).toBeVisible();
  await page.getByRole('radio', { name: 'Mis precios ya incluyen el IVA' }).click();
  await goOn(page, 'Siguiente');
  await isOn(page, 'Cómo te pagan');
  // Rates of different businesses lie in one map, hence the filter. The list must match in length,
  // so a second IVA would fail.
  const rates = [...demo.state.taxRates.values()].filter((one) => one.tenantId === branch.tenantId);
  expect(rates).toMatchObject([{ name: 'IVA', percentage: '19' }]);
  // The second choice of tax mode counts, and the header has the branch's name although only the
  // footer was typed in.
  expect(branch.settings).toMatchObject({ taxMode: 'INCLUSIVE', ticketHeaderText: 'Café Quillay' });

  // The app is closed for the night, and a browser forgets who was signed in.
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'paz@correo.test', Contraseña: 'Quillay2026' });
  await page.keyboard.press('Enter');
  await button(page, /Café Quillay/).click();
  await isOn(page, 'Horario');
  await press(page, 'Agregar franja a Lunes');
  await field(page, 'Apertura Lunes, franja 1').fill('8:00');
  await goOn(page, 'Siguiente');
  await expect(page.getByText('Hora inválida (HH:MM)', { exact: true })).toBeVisible();
  await field(page, 'Apertura Lunes, franja 1').fill('08:00');
  await goOn(page, 'Siguiente');
  await isOn(page, 'Impresora');
  await goOn(page, 'Saltar por ahora');

  await isOn(page, '¡Tu sucursal está lista!');
  await expect(button(page, 'Completar Impresora')).toBeVisible();
  await expect(button(page, 'Completar Horario')).toHaveCount(0);
  await press(page, 'Cargar primer producto');
  await field(page, 'Nombre*').fill('Cortado');
  if (!isPhone(page)) {
    // What was begun waits there, and no second form takes its place.
    await button(page, 'Productos').last().click();
    await press(page, 'Nuevo producto');
    await expect(field(page, 'Nombre*')).toHaveValue('Cortado');
  }
  await press(page, 'Categoría · opcional: Sin categoría');
  await field(page, 'Buscar categoría').fill('Cafetería');
  // Names are matched in full, so this button with the category in its name and the plain one
  // below are two different steps.
  await press(page, 'Crear categoría “Cafetería”');
  await press(page, 'Crear categoría');
  await expect(button(page, 'Categoría · opcional: Cafetería')).toBeVisible();
  // Enter is pressed next, and what has only just come up doesn't take keys yet.
  await readFirst(page);
  await field(page, 'Nombre*').press('Enter');
  for (const choice of ['Producto simple', 'Por unidad', 'No por ahora']) await press(page, choice);
  await field(page, 'Precio').fill('2500');
  await press(page, 'Continuar');
  await goOn(page, /^Crear /);
  await isOn(page, 'Producto');

  await press(page, 'Atrás o menú');
  await isOn(page, '¡Tu sucursal está lista!');
  await press(page, 'Abrir caja');
  await field(page, 'Fondo inicial (CLP)').fill('50000');
  await press(page, 'Abrir caja');
  await page.getByLabel('Dock').getByRole('button', { name: 'Terminal', exact: true }).click();
  await pickDish(page, 'Cortado', '$2.500');
  await openCharge(page);
  await payInCash(page);
  const [order] = [...demo.state.orders.values()].filter((one) => one.locationId === branch.id);
  const sale = found(order, 'the sale');
  // The price includes the IVA, so the total stays 2500.00; with 19 percent added on top it would
  // be 2975.00. The amount paid is turned into text with two decimals to compare with it.
  expect([totalsOf(sale).total, amountPaid(sale).toFixed(2)]).toEqual(['2500.00', '2500.00']);
});

test('a set-up that cannot be read keeps nobody from working', async ({ page, demo }) => {
  await storeSession(page, demo, 'duena@boldo.test');
  const path = 'onboarding/branches/*/setup-status';
  // Up to 20 reads are refused, so asking again a few times doesn't help the app.
  demo.switches.add({ path, times: 20, answer: { status: 403 } });
  await page.goto(`/onboarding/branch-setup?branchId=${BRANCHES.center}&first=1`);
  await expect(page.getByText('No pudimos cargar el estado de la sucursal.')).toBeVisible();
  await press(page, 'Cerrar');
  await expect(page).not.toHaveURL(/onboarding/);
  await expect(page.getByLabel('Dock')).toBeVisible();
});

test('whoever closed the set-up early hears at the till of the missing IVA, and in the store that nobody can order', async ({
  page,
  demo,
}) => {
  const branch = found(demo.state.branches.get(BRANCHES.center), 'the branch');
  branch.setupCompletedAt = null;
  branch.settings.acceptsOnlineOrders = false;
  demo.state.taxRates.clear();
  demo.state.tills.clear();
  // Withdraws the payment methods from takeaway and delivery in all branches. The test doesn't
  // switch them on again, and the store still complains about payment at the end.
  for (const method of demo.state.branchPaymentMethods.values()) {
    Object.assign(method, { availableForTakeaway: false, availableForDelivery: false });
  }
  await openAs(page, demo, '/pos-session');
  await press(page, 'Configurar el IVA');
  await isOn(page, 'Impuestos');
  await expect(page.getByText('El porcentaje vale para todas tus sucursales.')).toBeVisible();
  await goOn(page, 'Siguiente');
  await isOn(page, 'Cómo te pagan');
  await openAs(page, demo, '/pos-session');
  await expect(button(page, 'Abrir caja')).toBeVisible();
  await untilAnswered(demo, `onboarding/branches/${BRANCHES.center}/setup-status`);
  await expect(page.getByText('Tus ventas van a salir SIN IVA')).toBeHidden();

  await openAs(page, demo, '/online/store');
  await press(page, 'Recibir pedidos');
  await page.getByRole('switch', { name: 'Recibir pedidos por internet' }).click();
  await goOn(page, 'Siguiente');
  await isOn(page, 'Horario');
  await openAs(page, demo, '/online/store');
  await expect(page.getByText('En la web no se puede pagar')).toBeVisible();
  // Looked for last, as a missing notice also passes while a screen still loads; by now the other
  // notice is there.
  await expect(page.getByText('La web no recibe pedidos')).toBeHidden();
});
