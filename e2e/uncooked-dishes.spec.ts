/*
 * Checks the question that keeps a dish from leaving while the kitchen is still making it, and
 * what surrounds it: further rounds for a served table, and the warning that no cook gets the
 * orders. Orders, payments and the cook's steps go straight to the demo's service, and the page
 * then has to react to them. Going back from the question must leave the order's status alone;
 * confirming it moves the order on. The last test ends with a new kitchen screen, which takes the
 * warning away.
 */
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { stationId } from '#demo/seed/stations';
import type { Demo } from '#demo/startDemo';
import { cartButton, pickDish } from './cart';
import {
  button,
  expect,
  field,
  openAs,
  openSheet,
  press,
  readFirst,
  storeTexts,
  test,
} from './fixtures';
import { callsOf, pay, placeOrder } from './sell';

const dish = (name: string, unitPrice: string) => ({
  productId: productId(name),
  unitPrice,
  quantity: 1,
});

const orderAtTable = (demo: Demo) =>
  placeOrder(demo, {
    diningMode: 'DINE_IN',
    tableId: tableId('3'),
    items: [dish('Ave palta', '5900.00')],
  });

test('whoever carries out what is ready is asked about what the kitchen is still making', async ({
  page,
  demo,
}) => {
  const { order, send } = await orderAtTable(demo);
  // The cook acts under a sign-in of their own, apart from the one that placed the order.
  const cook = await callsOf(demo, 'cocina@boldo.test');
  const line = `kds-screens/${stationId('Cocina')}/items/${order.items[0].id}/status`;
  await cook(line, { status: 'READY' }, 'PATCH');
  // The second dish comes after the first one is ready. The order still counts as READY, as is
  // checked below, so its status alone wouldn't give away that the Charquicán is missing.
  await send(`pos-orders/${order.id}/modify`, { addItems: [dish('Charquicán', '7900.00')] });

  await openAs(page, demo, `/orders/${order.id}`);
  const question = page.getByRole('alertdialog');
  await press(page, 'Entregar');
  await expect(question).toContainText('En cocina falta terminar 1× Charquicán.');
  await question.getByRole('button', { name: 'Volver' }).click();
  await expect(button(page, 'Entregar')).toBeEnabled();
  expect(demo.state.orders.get(order.id)?.status).toBe('READY');

  // It isn't ready because somebody was asked.
  await press(page, 'Entregar');
  await question.getByRole('button', { name: 'Está todo listo' }).click();
  await expect.poll(() => demo.state.orders.get(order.id)?.status).toBe('DELIVERED');
});

test('a customer who comes early for a paid pickup takes no dish from the cook', async ({
  page,
  demo,
}) => {
  const { order, send } = await placeOrder(demo, {
    diningMode: 'TAKEAWAY',
    items: [dish('Ave palta', '5900.00'), dish('Charquicán', '7900.00')],
  });
  const stored = demo.state.orders.get(order.id);
  // The status is set by hand, because the case needs an order that waits for pickup while one of
  // its dishes isn't done. This is the stored object itself, so later checks on it see what the
  // page has changed.
  Object.assign(stored ?? {}, { status: 'AWAITING_PICKUP' });
  // 5.900 + 7.900 = 13.800, the whole order.
  await pay(send, order.id, 13800, 'Efectivo');
  const cook = await callsOf(demo, 'cocina@boldo.test');
  const line = `kds-screens/${stationId('Cocina')}/items/${order.items[0].id}/status`;
  await cook(line, { status: 'READY' }, 'PATCH');

  await openAs(page, demo, '/orders');
  const question = page.getByRole('alertdialog', { name: '¿Está todo listo?' });
  // Goes as far as the question and leaves it open, so the caller can try both answers. The number
  // is accepted with and without the '#'.
  const handOver = async (typed: string) => {
    await press(page, 'Escanear retiro');
    await field(page, 'Código o número del pedido').fill(typed);
    await press(page, 'Buscar');
    await press(page, 'Es esta');
    await expect(question).toContainText('En cocina falta terminar 1× Charquicán.');
  };
  await handOver('1');
  await question.getByRole('button', { name: 'Volver' }).click();
  // The dialog has to be gone before the pickup is looked up again.
  await expect(question).toHaveCount(0);
  expect(stored?.status).toBe('AWAITING_PICKUP');
  // A scanner takes the same code again only after a moment.
  await handOver('#1');
  await question.getByRole('button', { name: 'Está todo listo' }).click();
  await expect(page.getByText('Orden #1 entregada ✓')).toBeVisible();
  expect(stored?.status).toBe('COMPLETED');
});

test('whoever closes a paid sale takes no dish from the cook unasked, where people use the screens', async ({
  page,
  demo,
}) => {
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
  // Gives back the stored order itself, so its status can be followed without looking it up again.
  const sellPaid = async () => {
    const items = [dish('Charquicán', '7900.00')];
    const { order, send } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
    await pay(send, order.id, 7900, 'Efectivo');
    return demo.state.orders.get(order.id);
  };
  const question = page.getByRole('alertdialog', { name: '¿Está todo listo?' });
  const first = await sellPaid();
  await openAs(page, demo, `/orders/${first?.id}`, 'caja@boldo.test');
  await press(page, 'Completar venta');
  await expect(question).toContainText('El pedido todavía no figura listo en cocina.');
  await question.getByRole('button', { name: 'Volver' }).click();
  await expect(button(page, 'Completar venta')).toBeEnabled();
  // Going back completes nothing, although the sale is paid.
  expect(first?.status).toBe('PENDING');

  const sales = [first, await sellPaid(), await sellPaid()];
  for (const [index, sale] of sales.entries()) {
    // The page of the first sale is still open from above.
    if (index > 0) await openAs(page, demo, `/orders/${sale?.id}`, 'caja@boldo.test');
    await press(page, 'Completar venta');
    // The first two sales of this loop ask and are confirmed. The third, with index 2, has to
    // complete without a question: a dialog there would stay unanswered, and the status would
    // never become COMPLETED.
    if (index < 2) await question.getByRole('button', { name: 'Está todo listo' }).click();
    await expect.poll(() => sale?.status).toBe('COMPLETED');
  }
});

test('guests who have had their dishes order more, from their order and from the room', async ({
  page,
  demo,
}) => {
  const { order, send } = await orderAtTable(demo);
  // The order matters: the dish is prepared, then ready, then delivered, and only the last step
  // brings about the refusal below.
  for (const step of ['prepare', 'ready', 'deliver']) {
    await send(`pos-orders/${order.id}/${step}`, {});
  }
  const round = { addItems: [dish('Charquicán', '7900.00')] };
  // Shows why the page can't simply add to this order: the service no longer lets a delivered one
  // be changed.
  const refusal = await send(`pos-orders/${order.id}/modify`, round);
  expect(refusal).toMatchObject({ errorCode: 'POS_ORDER_NOT_EDITABLE' });

  const orderMore = async () => {
    await press(page, 'Agregar productos');
    await expect(page.getByText('Todo lo que agregues va a esta mesa.')).toBeVisible();
    await pickDish(page);
    await cartButton(page).click();
    await press(page, 'Guardar');
    await openSheet(page).getByRole('button', { name: 'Guardar', exact: true }).click();
    await expect(openSheet(page)).toHaveCount(0);
    const atTable = [...demo.state.orders.values()].filter(
      ({ tableId: id }) => id === tableId('3'),
    );
    // The new dish makes a second order at the table, so there are two with one item each. [2]
    // would mean that the delivered order had grown.
    expect(atTable.map(({ items }) => items.length)).toEqual([1, 1]);
  };
  await openAs(page, demo, `/orders/${order.id}`, 'caja@boldo.test');
  await press(page, 'Más acciones de la orden');
  await orderMore();

  // Takes away the order just added, so that the second round can expect [1, 1] again. Deleting
  // from a Map while going through it is allowed.
  for (const [id] of demo.state.orders) if (id !== order.id) demo.state.orders.delete(id);
  await openAs(page, demo, '/pos-tables', 'garzon@boldo.test');
  // The word boundary keeps table 3 from matching a table 30.
  await page.getByRole('button', { name: /^Mesa 3\b/ }).click();
  // Who takes no money there finds it at once.
  await orderMore();
});

test('a restaurant hears that no cook gets its orders, and makes a screen for them', async ({
  page,
  demo,
}) => {
  // With neither a screen nor a printer, an order has no way to the kitchen, which is what the
  // warning is about.
  demo.state.kdsScreens.clear();
  demo.state.printers.clear();
  // This one prints for other cooks.
  const ofOthers = { deviceId: 'till', name: 'Térmica', cols: 48, branchId: BRANCHES.beach };
  await storeTexts(page, {
    'kova.thermalPrinters.v1': JSON.stringify({ printers: [ofOthers] }),
  });
  await openAs(page, demo, '/pos');
  const alerts = button(page, '1 aviso(s). Los pedidos de este equipo no llegan a cocina');
  // The order is placed while the page is open, so the warning has to appear without a reload.
  await orderAtTable(demo);
  const ask = async () => {
    await alerts.click();
    await press(page, 'Los pedidos de este equipo no llegan a cocina');
    await expect(openSheet(page)).toContainText('¿Cómo lee la cocina los pedidos?');
    await readFirst(page);
  };
  await ask();
  // Closing the question settles nothing: the page stays, and the warning can be opened again.
  await page.keyboard.press('Escape');
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page).toHaveURL(/\/pos$/);
  await ask();
  await press(page, 'En papel');
  await expect(page).toHaveURL(/\/settings\/printers$/);
  // Choosing paper only leads to the printers' page. Nothing has been set up there, so the warning
  // still stands.
  await ask();
  await press(page, 'En una pantalla');
  await press(page, 'Nueva pantalla');
  await openSheet(page).getByLabel('Nombre').fill('Cocina');
  await openSheet(page).getByRole('button', { name: 'Crear pantalla' }).click();
  await expect(page.getByRole('heading', { name: 'Cocina' })).toBeVisible();
  // The new screen is enough to end the warning; nobody has to dismiss it.
  await expect(alerts).toHaveCount(0);
});
