/*
 * Works on the page of a single order: dividing its bill, refunding, discounting, moving, voiding,
 * and opening it from another branch. The order is placed in the demo first and the page is opened
 * on its address. The sender that comes back with the order then plays a colleague who changes it
 * behind the page's back. What the page shows is compared with the orders, parts, refunds and
 * print jobs in the demo's state.
 */
import type { Page } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import type { Demo } from '#demo/startDemo';
import { expect, openAs, openSheet, press, test } from './fixtures';
import { pay, placeOrder } from './sell';

/**
 * Prices are decimal strings, as in the records checked below, while the page shows them as pesos
 * with a dot for thousands.
 */
const dish = (name: string, unitPrice: string) => ({
  productId: productId(name),
  unitPrice,
  quantity: 1,
});

/**
 * Together 18.800, the sum that the discount and the colleague's payment below start from.
 */
const LUNCH_FOR_TWO = [dish('Pastel de choclo', '9900.00'), dish('Cazuela de vacuno', '8900.00')];

/** Somebody opens the order of table 2. */
async function openOrder(page: Page, demo: Demo, items = LUNCH_FOR_TWO, email = 'caja@boldo.test') {
  // Placed before the page opens, since its id is part of the address. The whole result is
  // returned because tests also need its sender.
  const placed = await placeOrder(demo, { diningMode: 'DINE_IN', tableId: tableId('2'), items });
  await openAs(page, demo, `/orders/${placed.order.id}`, email);
  return placed;
}

/**
 * The action is found once the menu is open, so the two presses can't change places.
 */
async function choose(page: Page, action: string) {
  await press(page, 'Más acciones de la orden');
  await press(page, action);
}

test('three people share a bill, one pays twice, and a dish goes back to the card', async ({
  page,
  demo,
}) => {
  // Six dishes for 43.090, divided below into parts of 15.800, 11.890 and 15.400.
  const lunch = [
    ...LUNCH_FOR_TWO,
    dish('Ave palta', '5900.00'),
    dish('Porotos con riendas', '7500.00'),
    dish('Leche asada', '2990.00'),
    dish('Charquicán', '7900.00'),
  ];
  const { order, send } = await openOrder(page, demo, lunch, 'duena@boldo.test');
  await choose(page, 'Dividir por ítem');
  const sheet = openSheet(page);
  // A dish goes to the part that is selected at that moment, so the clicks run one after another
  // and the person is chosen before them.
  const give = async (...dishes: RegExp[]) => {
    for (const name of dishes) await sheet.getByRole('button', { name }).click();
  };
  await give(/Pastel/, /Ave palta/);
  await sheet.getByRole('radio', { name: /Persona 2/ }).click();
  await give(/Cazuela/, /Leche/);
  await press(page, 'Agregar una parte');
  await give(/Porotos/, /Charquic/);
  await sheet.getByRole('button', { name: /Confirmar división/ }).click();

  // The payment opens in a sheet above the one with the parts. Both are in the page, and the last
  // is the one on top.
  const payByCard = async () => {
    await openSheet(page)
      .last()
      .getByRole('radio', { name: /^Débito/ })
      .click();
    await openSheet(page)
      .last()
      .getByRole('button', { name: /^Cobrar · / })
      .click();
  };
  // Read from the demo and not from the page, so a part counts as paid once the service has
  // recorded it.
  const unpaidParts = () =>
    [...demo.state.orderSplits.values()].filter(({ status }) => status === 'PENDING').length;
  // The number of parts that should still be unpaid after each payment: three parts leave 2, then
  // 1, then 0.
  for (const left of [2, 1, 0]) {
    await sheet
      .getByRole('button', { name: /^Cobrar \$/ })
      .first()
      .click();
    // One of them has ordered a dessert meanwhile.
    if (left === 0) {
      // The last part's payment is already open when the dessert is added. All three parts get
      // paid, and 2.990 remains that belongs to none of them.
      await send(`pos-orders/${order.id}/modify`, { addItems: [dish('Leche asada', '2990.00')] });
    }
    await payByCard();
    await expect.poll(unpaidParts).toBe(left);
    // The payment sheet has to be gone before the next round, or the last sheet could still be the
    // old one.
    await expect(openSheet(page)).toHaveCount(1);
  }
  await press(page, 'Cobrar el saldo');
  await payByCard();
  await expect(openSheet(page)).toContainText('Orden cobrada por $2.990.');
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText('Pagada por completo')).toBeVisible();

  await choose(page, 'Reembolsar');
  // 15.800 is the first person's part, 9.900 for the Pastel de choclo and 5.900 for the Ave palta.
  // The amount tells this card payment from the others.
  await sheet.getByRole('radio', { name: /^Débito, \$15\.800/ }).click();
  await sheet
    .getByRole('group', { name: /^Ave palta/ })
    .getByRole('button', { name: 'Más' })
    .click();
  await sheet.getByLabel('Motivo (obligatorio)').fill('Llegó fría');
  await press(page, 'Procesar reembolso');
  await expect(openSheet(page)).toHaveCount(0);
  // An array has to match in length too, so there is exactly one refund: the price of the dish,
  // back to the card.
  expect([...demo.state.refunds.values()]).toMatchObject([
    { amount: '5900.00', paymentMethodId: paymentMethodId('Débito') },
  ]);

  await choose(page, 'Imprimir comanda');
  // Takes the newest kitchen job and searches its whole text, wherever in it a dish is named.
  const kitchenTicket = () =>
    JSON.stringify(
      [...demo.state.printJobs.values()].filter(({ type }) => type === 'COMANDA_COCINA').at(-1),
    );
  await expect.poll(kitchenTicket).toContain('Porotos con riendas');
  // Checked after a dish that must be there has been found. The refunded dish is left off the new
  // ticket.
  expect(kitchenTicket()).not.toContain('Ave palta');
});

test('an order is put right, moves on under a colleague, and is voided with a PIN', async ({
  page,
  demo,
}) => {
  const { order, send } = await openOrder(page, demo);
  await press(page, 'Aplicar descuento a Pastel de choclo');
  await openSheet(page).getByLabel('Monto (CLP)').fill('900');
  await press(page, 'Aplicar');
  // 9.900 and 8.900 less the discount of 900.
  await expect(page.getByRole('button', { name: 'Cobrar $17.900' })).toBeVisible();

  await choose(page, 'Mover de mesa');
  await openSheet(page).getByRole('radio', { name: 'Seleccionar mesa T1' }).click();
  await press(page, 'Mover a mesa T1');
  await expect(openSheet(page)).toHaveCount(0);
  expect(demo.state.orders.get(order.id)?.tableId).toBe(tableId('T1'));

  // Sent past the page, which has to offer the next state without being reloaded.
  await send(`pos-orders/${order.id}/prepare`);
  await expect(page.getByRole('button', { name: 'Marcar listo' })).toBeVisible();

  await choose(page, 'Anular orden');
  await openSheet(page).getByLabel('Motivo de la anulación').fill('Se fueron');
  // The same label once more: the first press chose it in the menu, this one confirms it in the
  // sheet.
  await press(page, 'Anular orden');
  await press(page, 'Autoriza Camila Rojas');
  for (const digit of '2468') await press(page, digit);
  await press(page, 'Autorizar');
  await expect(page.getByText('Anulada', { exact: true })).toBeVisible();
  expect(demo.state.orders.get(order.id)?.status).toBe('VOIDED');
});

test('a bill that a colleague charged while it was divided is closed without another payment', async ({
  page,
  demo,
}) => {
  const { order, send } = await openOrder(page, demo);
  await choose(page, 'Dividir por ítem');
  const sheet = openSheet(page);
  await sheet.getByRole('button', { name: /Pastel/ }).click();
  await sheet.getByRole('radio', { name: /Persona 2/ }).click();
  await sheet.getByRole('button', { name: /Cazuela/ }).click();
  await sheet.getByRole('button', { name: /Confirmar división/ }).click();
  await expect(sheet).toContainText('0 de 2 partes cobradas');
  await sheet.getByRole('button', { name: 'Cerrar', exact: true }).click();

  // The colleague pays the whole 18.800 at once, while both parts of the division still count as
  // unpaid.
  await pay(send, order.id, 18_800, 'Débito');
  await press(page, 'Completar venta');
  // Completing the sale leads back to the parts. One is named as the one already charged, and no
  // new payment is taken.
  await sheet.getByRole('button', { name: 'Fue ésta la que cobré' }).first().click();
  await press(page, 'Confirmar que ya se cobró');
  await expect(sheet).toContainText('Todas las partes cobradas');
  // The payments have to match in number as well, so the colleague's is still the only one.
  expect(demo.state.orders.get(order.id)).toMatchObject({
    status: 'COMPLETED',
    payments: [{ amount: '18800.00' }],
  });
});

test('the address of another branch’s order leads there, and nobody charges it from here', async ({
  page,
  demo,
}) => {
  const { order } = await placeOrder(demo, { diningMode: 'DINE_IN', items: LUNCH_FOR_TWO });
  // The order is taken here and then moved to another branch directly in the state.
  Object.assign(demo.state.orders.get(order.id) ?? {}, { locationId: BRANCHES.beach });
  await openAs(page, demo, `/orders/${order.id}`, 'caja@boldo.test');
  await expect(page.getByText(/^No encontramos esta orden\. Si es de otra sucursal/)).toBeVisible();

  // Opened without naming a user, unlike before, so the default one looks at it. That user is told
  // which branch the order belongs to.
  await openAs(page, demo, `/pos?recoverOrderId=${order.id}`);
  await expect(page.getByText('La orden #1 es de Boldo Concón')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  await openAs(page, demo, `/orders/${order.id}`);
  await expect(page.getByText('Esta orden es de Boldo Concón')).toBeVisible();
  // Counting none would also succeed on a page that is still empty, so the text above is awaited
  // first.
  await expect(page.getByRole('button', { name: /^Cobrar/ })).toHaveCount(0);
  await press(page, 'Cambiar a Boldo Concón');
  await expect(page.getByText('La caja está cerrada: cobra quien la abra.')).toBeVisible();
});
