/*
 * Plays the waiter or cashier at the tables: paying several bills at once, joined tables, small
 * screens, and orders that change or get lost while somebody works on them. Orders are mostly
 * placed straight with the demo service and then handled in the browser. The function that comes
 * with a placed order plays the colleague on another device, whose changes arrive while a sheet is
 * open. At the end the tests compare the stored orders and payments with the sums on screen, all
 * of them multiples of one dish at $8.900.
 */
import type { Locator, Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import type { Demo } from '#demo/startDemo';
import { cartButton, pickDish } from './cart';
import { expect, isPhone, loseAnswer, openAs, openSheet, press, test, wholePage } from './fixtures';
import { placeOrder } from './sell';

const TABLE = tableId('2');

const stew = (quantity: number) => ({
  productId: productId('Cazuela de vacuno'),
  unitPrice: '8900.00',
  quantity,
});

/** Parties that came separately share the table. */
async function seatParties(demo: Demo, ...stews: number[]) {
  // Each number makes one order with that many stews, so 1, 2, 3 gives three bills of $8.900,
  // $17.800 and $26.700.
  const placed = [];
  for (const quantity of stews) {
    const { order, send } = await placeOrder(demo, {
      diningMode: 'DINE_IN',
      items: [stew(quantity)],
    });
    const record = demo.state.orders.get(order.id);
    if (!record) throw new Error('The order was not placed.');
    // The table is entered only after placing, so that every party keeps an order of its own. For
    // the same reason the table's status is set by hand below.
    record.tableId = TABLE;
    // The other devices hear of it.
    await send(`pos-orders/${order.id}/prepare`);
    placed.push({ record, send });
  }
  const table = demo.state.tables.get(TABLE);
  if (table) table.status = 'OCCUPIED';
  return placed;
}

async function openRoom(page: Page, demo: Demo) {
  await openAs(page, demo, '/pos-tables', 'caja@boldo.test');
}

async function openTable(page: Page, openOrders: number) {
  // The number of open orders is part of the button's name, so the click waits until the room
  // shows all of them. The space before it keeps 2 from matching 12.
  await page
    .getByRole('button', { name: new RegExp(`^Mesa 2,.* ${openOrders} pedidos? abiertos?`) })
    .click();
  await expect(openSheet(page)).toContainText('Cazuela de vacuno');
}

/**
 * Gives one list per order with an entry for each payment, such as "17800.00 + 6230.00" for amount
 * and tip. An order that was charged twice would have two entries.
 */
const payments = (placed: Awaited<ReturnType<typeof seatParties>>) =>
  placed.map(({ record }) => record.payments.map(({ amount, tip }) => `${amount} + ${tip}`));

test('a table pays its bills at once, with a late dish and a lost answer, and so do the next guests', async ({
  page,
  demo,
}) => {
  // Six stews in all, which makes the $53.400 in the sheet.
  const placed = await seatParties(demo, 1, 2, 3);
  await openRoom(page, demo);
  await openTable(page, 3);
  await expect(openSheet(page)).toContainText('$53.400');
  // Two fingers at once.
  await openSheet(page).evaluate((sheet) => {
    // Both clicks happen in one go inside the page, before it can redraw, which two separate
    // clicks from the test could not guarantee. Only one payment dialog may open.
    for (const name of ['Cobrar todo', 'Cobrar $8.900']) {
      sheet.querySelector<HTMLElement>(`[aria-label="${name}"]`)?.click();
    }
  });
  await expect(page.getByRole('dialog', { name: /^Cobrar / })).toHaveCount(1);
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).last().click();

  await press(page, 'Cobrar todo');
  await openSheet(page).getByRole('radio', { name: 'Débito' }).click();
  // A seventh stew arrives while the payment sheet is open. The bill grows to $62.300, and the 10%
  // tip of $6.230 makes $68.530.
  await placed[0]?.send(`pos-orders/${placed[0].record.id}/modify`, { addItems: [stew(1)] });
  await expect(openSheet(page)).toContainText('La cuenta cambió');
  await press(page, '10%');
  await loseAnswer(page, '**/settle-table');
  // Two taps and a lost answer, and still each order is paid once.
  await page.getByRole('button', { name: 'Cobrar todo · $68.530' }).dblclick();
  await expect(page.getByText('Cuenta de la mesa cobrada · $68.530')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  // The whole tip is booked on the first order, not spread over the three.
  expect(payments(placed)).toEqual([
    ['17800.00 + 6230.00'],
    ['17800.00 + 0.00'],
    ['26700.00 + 0.00'],
  ]);

  const next = await seatParties(demo, 1, 1);
  await openTable(page, 2);
  await press(page, 'Cobrar todo');
  await openSheet(page).getByRole('radio', { name: 'Efectivo' }).click();
  await press(page, '$20.000');
  // Two stews cost $17.800, so a $20.000 note gives $2.200 back.
  await expect(openSheet(page)).toContainText('Vuelto$2.200');
  await press(page, 'Cobrar todo · $17.800');
  await expect(openSheet(page)).toHaveCount(0);
  expect(payments(next)).toEqual([['8900.00 + 0.00'], ['8900.00 + 0.00']]);

  // What the last guests get back is still being counted out.
  await seatParties(demo, 1);
  // On a low screen the notice with the change and the new bill's sum compete for the same space.
  await page.setViewportSize({ width: page.viewportSize()?.width ?? 0, height: 700 });
  await openTable(page, 1);
  await press(page, 'Cobrar $8.900');
  const change = page.getByRole('alert', { name: /Vuelto \$2\.200/ });
  const sum = await openSheet(page).getByText('$8.900', { exact: true }).boundingBox();
  // True once the notice lies wholly below or wholly above the sum. If either has no box yet the
  // result is not true, and the poll asks again.
  const isClear = async () => {
    const notice = await change.boundingBox();
    return notice && sum && (notice.y > sum.y + sum.height || notice.y + notice.height < sum.y);
  };
  await expect.poll(isClear).toBe(true);
  await press(page, 'Exacto');
  // Starting to pay the new bill puts the old change away.
  await expect(change).toBeHidden();
});

test('a table shows and charges what is ordered at those joined to it', async ({ page, demo }) => {
  // The reset comes first, because the lines after it adjust the evening that it sets up.
  demo.reset('friday-evening');
  demo.settings.joinsOpenOrders = false;
  demo.state.serviceCalls.clear();
  const stews = [stew(1)];
  const { order } = await placeOrder(demo, {
    diningMode: 'DINE_IN',
    tableId: tableId('T2'),
    items: stews,
  });
  await placeOrder(demo, {
    diningMode: 'DINE_IN',
    tableId: tableId('T3'),
    joinExisting: true,
    items: stews,
  });
  await openRoom(page, demo);
  // The name proves that the room shows both tables as one, with the orders of T2 and T3 counted
  // together.
  await page
    .getByRole('button', { name: 'Mesa T2, ocupada, 8 personas, unida con T3, 2 pedidos abiertos' })
    .click();
  await press(page, 'Cobrar todo');
  await openSheet(page).getByRole('radio', { name: 'Débito' }).click();
  // One stew at each table: 2 × $8.900.
  await press(page, 'Cobrar todo · $17.800');
  await expect(page.getByText('Cuenta de la mesa cobrada · $17.800')).toBeVisible();
  await expect(
    page.getByRole('button', { name: /^Mesa T2, disponible, 8 personas/ }),
  ).toBeVisible();
  const here = [tableId('T2'), tableId('T3')];
  // Orders at other tables give an empty list and so drop out; the reset has filled the evening
  // with more than these two.
  const statuses = [...demo.state.orders.values()].flatMap(({ tableId: id, status }) =>
    id && here.includes(id) ? status : [],
  );
  expect(statuses).toEqual(['COMPLETED', 'COMPLETED']);
  expect(order.tableId).toBe(tableId('T2'));
});

test('a turned phone has all ways to pay in sight, also as a colleague adds a dish', async ({
  page,
  demo,
}) => {
  // The height set below is that of a phone lying on its side.
  test.skip(!isPhone(page), 'Nobody turns a tablet to less height than that.');
  const [placed] = await seatParties(demo, 1, 1);
  await openRoom(page, demo);
  await openTable(page, 2);
  await press(page, 'Cobrar $8.900');
  await page.setViewportSize({ width: 844, height: 390 });
  const form = openSheet(page);
  const ways = [
    form.getByRole('radio', { name: 'Gift card' }),
    form.getByRole('button', { name: 'Dividir pago entre varios medios' }),
    form.getByRole('button', { name: 'Otro' }),
  ];
  /** Without scrolling, as a press here would. */
  const inSight = (way: Locator) =>
    way.evaluate((element) => {
      // Asks what lies on top at the middle of the element. If it is covered, another element is
      // found, and outside the screen none at all; both count as not in sight.
      const { x, y, width, height } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
  const areInSight = async () => Promise.all(ways.map(inSight));
  await expect(form).toContainText('La mesa debe $17.800 en total.');
  await expect.poll(areInSight).toEqual([true, true, true]);
  // One more stew doubles this bill from $8.900 to $17.800. The notice about it takes up room, so
  // all ways to pay are checked again afterwards.
  await placed?.send(`pos-orders/${placed.record.id}/modify`, { addItems: [stew(1)] });
  await expect(form).toContainText('La cuenta cambió');
  await expect(form).toContainText('Ahora son $17.800. En pantalla eran $8.900');
  await expect.poll(areInSight).toEqual([true, true, true]);
});

test('what was picked for an account that was just paid goes to a new one', async ({
  page,
  demo,
}) => {
  const [placed] = await seatParties(demo, 1);
  await openRoom(page, demo);
  await openTable(page, 1);
  await press(page, 'Más acciones de la orden');
  await press(page, 'Agregar productos');
  await pickDish(page);
  await cartButton(page).click();
  // Changed behind the page's back, without a message to it, so the page still takes the account
  // for open when the round is confirmed.
  if (placed) placed.record.status = 'COMPLETED';
  await press(page, 'Confirmar ronda');
  await expect(page.getByRole('alertdialog')).toContainText('cuenta nueva en la mesa 2');
  await press(page, 'Abrir cuenta nueva');
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveAccessibleName('Guardar pedido');
  // The first press opened the sheet, this one inside it saves the order.
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveCount(0);
  const accounts = [...demo.state.orders.values()].map(({ tableId: id, items }) => [
    id,
    items.length,
  ]);
  // Two orders with one item each: the paid one was left as it was, and the new one got the dish.
  expect(accounts).toEqual([
    [TABLE, 1],
    [TABLE, 1],
  ]);
});

test('an order whose phone was closed while it was saved is finished, and not cancelled by its next round', async ({
  page,
  demo,
}) => {
  await openRoom(page, demo);
  await page.getByRole('button', { name: /^Mesa 3,/ }).click();
  await press(page, 'Tomar pedido');
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveAccessibleName('Guardar pedido');
  const orders = () =>
    [...demo.state.orders.values()].map(({ status, items }) => [status, items.length]);
  // The service gets the new order and saves it, but the page never receives an answer. Requests
  // other than POST go on as usual.
  await page.route('**/pos-orders', (route) =>
    route.request().method() === 'POST' ? void route.fetch() : route.fallback(),
  );
  await press(page, 'Guardar');
  // The page shows nothing of the saved order, so the test has to watch the service's state before
  // it reopens the app.
  await expect.poll(orders).toEqual([['PENDING', 1]]);

  await openRoom(page, demo);
  // The held request may still fail once its page is gone, and that must not fail the test.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.getByRole('button', { name: /^Mesa 3,/ }).click();
  await press(page, 'Más acciones de la orden');
  await press(page, 'Agregar productos');
  await press(page, 'Ir al carrito');
  await cartButton(page).click();
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveAccessibleName('Guardar pedido');
  await press(page, 'Guardar');
  await expect(openSheet(page)).toHaveCount(0);
  // The plain name, without a count, means that the cart is empty.
  await expect(cartButton(page)).toHaveAccessibleName('Carrito');
  // Still the same single order with one dish: saving again neither doubled nor cancelled it.
  expect(orders()).toEqual([['PENDING', 1]]);
});

test('the last bill of a table waits for a service that stumbles, and stays in sight with its receipt until the waiter is done', async ({
  page,
  demo,
}) => {
  const placed = await seatParties(demo, 1);
  await page.clock.install();
  await openRoom(page, demo);
  // Lasts through the page's own repeated attempts, until the switches are cleared.
  demo.switches.add({ path: 'pos-orders/*/splits', times: 99, answer: { status: 500 } });
  await openTable(page, 1);
  await page.clock.fastForward('00:04');
  await expect(openSheet(page)).toContainText('Verificando si la cuenta está dividida…');
  demo.switches.clear();
  // Enough time on the replaced clock for the page to ask again and get its answer.
  await page.clock.fastForward('00:10');
  demo.switches.add({ path: '**payment-methods**', times: 99, answer: { status: 500 } });
  await press(page, 'Cobrar $8.900');
  await page.clock.fastForward('00:05');
  await expect(openSheet(page)).toContainText('No se pudieron leer los medios de pago.');
  demo.switches.clear();
  await page.clock.fastForward('00:10');
  await openSheet(page).getByRole('radio', { name: 'Débito' }).click();
  await press(page, 'Cobrar · $8.900');
  await expect(openSheet(page)).toContainText('Orden cobrada por $8.900.');
  // By now the table has nothing open.
  await expect(wholePage(page).getByText('Salón · 0 pedidos abiertos').first()).toBeAttached();
  for (const name of ['Imprimir comprobante', 'Emitir boleta']) {
    await expect(openSheet(page).getByRole('button', { name })).toBeVisible();
  }
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);
  expect(payments(placed)).toEqual([['8900.00 + 0.00']]);
});
