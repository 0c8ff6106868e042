/*
 * Drives the point of sale in a browser against a demo service, and checks what becomes of sales
 * and money that could not be sent when they were made. Trouble comes in three ways: records
 * written straight into the device's storage, a context that is set offline, and answers replaced
 * through demo.switches. What the screen says is then held against demo.state, which the tests
 * read and also change behind the app's back. Order matters: payment methods, menu and room must
 * be read while the service answers, because later sales live on what the device has kept.
 */
import '#tests/device/keepInMemory';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { orderAt, payInCash as payAtTill } from '#demo/seed/staff';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { findProblems } from '../scripts/crash/findProblems';
import { openTills } from '../scripts/crash/office/openTills';
import { MANAGER } from '../scripts/crash/office/people';
import { soldLunch } from '../scripts/crash/office/soldLunch';
import { createRandom } from '../scripts/crash/random';
import { BOLDO, type SampleSale, sampleSale } from '../scripts/crash/sampleSales';
import { cartButton, openCharge, payInCash, pickDish, saleSheetsOf } from './cart';
import {
  button,
  expect,
  inDock,
  isPhone,
  openAs,
  openSheet,
  press,
  storeSession,
  storeTexts,
  test,
  textsOnDevice,
  untilAnswered,
  untilMenuIsKept,
} from './fixtures';

/** As a window leaves it behind that sold without a network and was closed. */
function storedSale({ input }: SampleSale) {
  const { offlineId: id, createDto: order } = input;
  const createdAt = new Date().toISOString();
  const text = JSON.stringify({ id, createdAt, order, adjustments: [], payments: [], retries: 0 });
  // A pair of key and text, so that Object.fromEntries can turn a list of sales into one object
  // for the storage. The id in the key gives each sale an entry of its own.
  return [`@kova/sync-queue/sale/${id}`, text] as const;
}

test('what a closed window had not sent goes out from the others, once', async ({
  context,
  demo,
}) => {
  // Pages of one context share what the browser keeps for the site, so both windows find the same
  // sales and compete for them. Two contexts would not.
  const windows = [await context.newPage(), await context.newPage()];
  for (const window of windows) {
    await storeSession(window, demo, BOLDO.email);
    await window.goto('/');
    // Both have to be running before the sales are written: it is open windows that must notice
    // them, not a fresh start.
    await expect(window.getByRole('toolbar', { name: 'Dock' })).toBeVisible();
  }
  // A fixed seed draws the same samples on each run, so a failure can be repeated.
  const random = createRandom(1);
  // Samples with a discount are dropped because storedSale copies nothing but the order, and the
  // discount would be lost on the way.
  const tabs = Array.from({ length: 40 }, (_, index) =>
    sampleSale(`${index}`, { ...BOLDO, tables: [] }, random),
  ).filter(({ kind, input }) => kind === 'tab' && !input.discount);
  const [window] = windows;
  if (window) await textsOnDevice(window, Object.fromEntries(tabs.map(storedSale)));

  await expect.poll(() => findProblems(demo.state, tabs)).toEqual([]);
  // The state alone would not show a sale that was sent twice and refused the second time, so the
  // requests are counted too: for 12 sales, 12 or 13 of them pass and 14 fail.
  const creations = demo.switches.received.filter(
    ({ method, path }) => method === 'POST' && path === 'pos-orders',
  );
  // The next window may still read the last sale that the other has just removed: the service refuses it.
  expect(creations.length - tabs.length).toBeLessThanOrEqual(1);
});

test('money that was taken without a network waits until a manager takes it over from its till', async ({
  page,
  demo,
}) => {
  openTills(demo);
  const { createDto: order, offlineId: id } = soldLunch('in cash').input;
  const payment = { offlineId: `${id} pay`, paymentMethodId: paymentMethodId('Efectivo') };
  // Unlike a record of storedSale, this one has money in it, and names the seller and the till
  // whose drawer holds the cash. The drawer and the payment state the same sum, 40_200, which the
  // app later writes as $40.200.
  const sale = {
    id,
    createdAt: new Date().toISOString(),
    branchId: order.locationId,
    soldBy: { id: order.waiterId, name: 'Matías Soto' },
    drawer: { tillId: order.sessionId, cash: 40_200 },
    order,
    payments: [{ ...payment, amount: 40_200, isCash: true }],
    adjustments: [],
    retries: 0,
  };
  // Stored before the app is opened, so that the manager meets a sale somebody else left on this
  // device.
  await storeTexts(page, { [`@kova/sync-queue/sale/${id}`]: JSON.stringify(sale) });

  await openAs(page, demo, '/pos', MANAGER);
  await button(page, /aviso\(s\)/).click();
  await openSheet(page)
    .getByRole('button', { name: /^Sin sincronizar/ })
    .click();
  await press(page, 'Pasar a mi caja');
  await expect(page.getByText('¿Pasar $40.200 de Matías Soto a tu caja?')).toBeVisible();
  // The same label a second time: the first press brought up the question with seller and sum,
  // this one answers it.
  await press(page, 'Pasar a mi caja');
  await expect(page.getByText('No hay ventas pendientes de sincronizar.')).toBeVisible();
  const [booked] = [...demo.state.orders.values()].flatMap(({ payments }) => payments);
  // The payment has to lie in a till of the manager's, not in the one the record names as its
  // drawer.
  expect(demo.state.tills.get(booked?.sessionId ?? '')?.userId).toBe(memberId(MANAGER));
});

test('the last sale is taken back where the service has it, and discarded only where it is refused', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  // Both waits come before the service starts to fail. Without payment methods and menu on the
  // device there would be nothing to sell, and no way to charge it.
  await untilAnswered(demo, `locations/${BRANCHES.center}/payment-methods`);
  await untilMenuIsKept(page);
  // Any path answers 500 until the switches are cleared. The network itself stays up, so the app
  // gets answers, just useless ones.
  const stumble = { path: '**', times: Number.POSITIVE_INFINITY, answer: { status: 500 } };
  demo.switches.add(stumble);
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
  await expect(page.getByText('La comanda no llegó a la cocina')).toBeVisible();
  // It stays, and the last dish can be touched all the same.
  await button(page, 'Cazuela de vacuno, $8.900').hover();
  // Further than the menu is long, so it ends at its last dish. The hover before it puts the mouse
  // over the menu, which is what the wheel then scrolls.
  await page.mouse.wheel(0, 100_000);
  // A trial click checks that the button could take the click, and does not press it. It would
  // fail if the notice lay over the dish, and the cart stays as it is.
  await button(page, /^Varios, /).click({ trial: true });
  await page.mouse.wheel(0, -100_000);
  const ofLastSale = ['Reimprimir última', 'Anular última venta'];
  const offersForLastSale = async () => {
    await press(page, 'Acciones rápidas');
    // allTextContents does not wait, and would give an empty list while the menu is still opening.
    // An entry that is there with or without a last sale shows that the list can be read.
    await expect(button(page, 'Resumen de turno')).toBeVisible();
    const offered = await page.getByRole('button', { name: /última/ }).allTextContents();
    await page.keyboard.press('Escape');
    return offered;
  };
  const takeBackLast = async () => {
    await press(page, 'Acciones rápidas');
    await press(page, 'Anular última venta');
  };
  // Its guest may stand there, and want the money back.
  await takeBackLast();
  await expect(openSheet(page).getByText('Última venta')).toBeVisible();
  await expect(openSheet(page).getByText(/entregale su dinero.* Anotá el reembolso/)).toBeVisible();
  // A 500 leaves open whether the sale was booked, so discarding it is not offered yet. That takes
  // the plain refusal with 403 set up below.
  await expect(button(page, 'Descartar')).toHaveCount(0);
  demo.switches.clear();
  // Just the creation of orders is refused now; other requests are answered again.
  const refusal = { method: 'POST', path: 'pos-orders', times: 99, answer: { status: 403 } };
  demo.switches.add(refusal);
  await press(page, 'Reintentar');
  await expect(button(page, 'Descartar')).toBeVisible();
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();

  const discard = async () => {
    await takeBackLast();
    await press(page, 'Descartar');
    await expect(page.getByText('Venta de $8.900 descartada')).toBeVisible();
    await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  };
  await discard();
  await press(page, 'Deshacer');
  await expect(page.getByText('Venta de $8.900 recuperada')).toBeVisible();
  // The first time was undone, which put the sale back as the last one. This time it stays
  // discarded, and the offers for it have to go.
  await discard();
  expect(await offersForLastSale()).toEqual([]);
  demo.switches.clear();
  // Nobody presses anything, so that only what is read now and then comes.
  const received = () => demo.switches.received.length;
  await expect.poll(received, { timeout: 40_000 }).toBeGreaterThan(0);
  // With the refusal lifted, a sale still waiting on the device would be booked now. No order
  // after the app has been in touch again means that it is really gone.
  expect(demo.state.orders.size).toBe(0);

  // One that the service has is paid: nothing but a refund takes it back.
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
  const refund = async (amount: string) => {
    await takeBackLast();
    await openSheet(page)
      .getByLabel(/^Monto/)
      .fill(amount);
    await openSheet(page).getByLabel('Motivo (obligatorio)').fill('Se arrepintió');
    await press(page, 'Procesar reembolso');
    await expect(openSheet(page)).toHaveCount(0);
  };
  // 1000 and 7900 make up the 8900 of the dish. After the first part 7900 can still be given back,
  // so both offers stand; after the second nothing is left, and the order counts as refunded.
  await refund('1000');
  expect(await offersForLastSale()).toEqual(ofLastSale);
  await refund('7900');
  expect(await offersForLastSale()).toEqual([]);
  expect([...demo.state.orders.values()].map(({ status }) => status)).toEqual(['REFUNDED']);

  // Its page, or another device, can do the same.
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
  // Changed in the service's state without telling the app, which therefore still offers to take
  // the sale back and learns the truth on trying.
  for (const order of demo.state.orders.values()) order.status = 'REFUNDED';
  await takeBackLast();
  await expect(page.getByText('La última venta ya se anuló o se devolvió')).toBeVisible();
  expect(await offersForLastSale()).toEqual([]);
});

test('a look at another branch during an outage costs no sale: the till is there again', async ({
  page,
  context,
  demo,
}) => {
  const goTo = async (branch: string) => {
    // On a phone the button for the branches is reached through the menu, so that has to be opened
    // first.
    if (isPhone(page)) await press(page, 'Atrás o menú');
    await button(page, 'Cambiar de sucursal').last().click();
    await openSheet(page).getByRole('button', { name: branch }).click();
    await expect(openSheet(page)).toHaveCount(0);
  };
  const sell = async () => {
    await pickDish(page);
    await openCharge(page);
    await payInCash(page);
  };
  const saleSheets = saleSheetsOf(page);
  await openAs(page, demo, '/pos');
  await saleSheets;
  await untilAnswered(demo, `locations/${BRANCHES.center}/payment-methods`);
  await untilMenuIsKept(page);
  // From here on both sales rest on what was read before, the open till included. The other branch
  // was not visited while there was a network, so its till is unknown.
  await context.setOffline(true);
  await sell();
  await goTo('Boldo Concón');
  await expect(page.getByText(/no se sabe si hay una caja abierta/)).toBeVisible();
  await goTo('Boldo Centro');
  await sell();
  await goTo('Boldo Concón');
  // The network returns while the other branch is on the screen. Both sales must still be booked
  // in the till they were made at, not where the user happens to be.
  await context.setOffline(false);
  const booked = () => [...demo.state.orders.values()].flatMap(({ payments }) => payments);
  await expect
    .poll(() => booked().map(({ sessionId, status }) => [sessionId, status]))
    .toEqual([
      [SAMPLE_TILL, 'COMPLETED'],
      [SAMPLE_TILL, 'COMPLETED'],
    ]);
});

test('a dish for a table that was charged meanwhile waits until somebody says whose it is', async ({
  page,
  context,
  demo,
}) => {
  const account = orderAt(demo, '2', [['Espresso', 1]]);
  // Started before the page opens, because waitForResponse misses what arrived earlier. Both the
  // tables and the open orders are needed, or the device could not know that table 2 has an
  // account.
  const knowsRoom = Promise.all(
    [/dining-tables\?/, /pos-orders\?.*open=true/].map((list) => page.waitForResponse(list)),
  );
  const saleSheets = saleSheetsOf(page);
  await openAs(page, demo, '/pos');
  await knowsRoom;
  await saleSheets;
  await expect(button(page, 'Cazuela de vacuno, $8.900')).toBeVisible();
  await context.setOffline(true);
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Continuar');
  await openSheet(page).getByRole('button', { name: 'Guardar' }).first().click();
  await openSheet(page)
    .getByRole('radio', { name: /^Mesa 2,/ })
    .click();
  await openSheet(page).getByRole('button', { name: 'Guardar', exact: true }).click();
  await expect(openSheet(page)).toHaveCount(0);

  // While the device is offline, the account it knows is paid and new guests sit down at the same
  // table. The waiting dish may belong to neither.
  payAtTill(demo, account);
  orderAt(demo, '2', [['Cortado', 1]]);
  await context.setOffline(false);
  await expect(page.getByText('Mesa 2: no salió a la cocina')).toBeVisible();
  await press(page, 'Resolver');
  await expect(openSheet(page).getByText('$8.900 sin cobrar')).toBeVisible();
  // The paid order and the new one: the dish was not added to a third, and waits for an answer.
  expect(demo.state.orders.size).toBe(2);
  await press(page, 'Cuenta aparte');
  await expect(page.getByText('No hay ventas pendientes de sincronizar.')).toBeVisible();
  const dishes = [...demo.state.orders.values()].map(({ orderName, tableId, items }) => [
    tableId !== null,
    orderName,
    items.map(({ productNameSnapshot }) => productNameSnapshot),
  ]);
  // The new order comes last. It keeps the table's name but has no tableId, so the guests who sit
  // there now are not charged for it.
  expect(dishes.at(-1)).toEqual([false, 'Mesa 2', ['Cazuela de vacuno']]);

  // Whoever goes to the table without a network can't read its account, and its guests order all the same.
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  await inDock(page, 'Pedidos').click();
  await expect(page.getByRole('heading', { name: 'Pedidos' })).toBeVisible();
  await inDock(page, 'Mesas y Salón').click();
  await expect(button(page, /^Mesa 2, ocupada/)).toBeVisible();
  await context.setOffline(true);
  // The device saw the table as occupied while it was online, but has not opened its account. The
  // dish must be accepted without it.
  await button(page, /^Mesa 2, ocupada/).click();
  await press(page, 'Agregar productos');
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Guardar sin conexión');
  await expect(openSheet(page)).toHaveCount(0);
  // Whoever asks what they owe before it is back reads it, and enters nothing twice.
  await inDock(page, 'Mesas y Salón').click();
  await button(page, /^Mesa 2, ocupada/).click();
  await expect(openSheet(page)).toContainText('Guardado sin conexión · $8.900');
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  await inDock(page, 'Pedidos').click();
  await expect(page.getByText(/^Mesa 2 \$8\.900\. Falta en la lista/)).toBeVisible();
  await context.setOffline(false);
  // Leaves out the paid Espresso by its status and the separate account by its missing table. What
  // remains are the Cortado and the dish that was kept offline.
  const atTable = () =>
    [...demo.state.orders.values()]
      .filter(({ tableId, status }) => tableId !== null && status !== 'COMPLETED')
      .flatMap(({ items }) => items.map(({ productNameSnapshot }) => productNameSnapshot));
  await expect.poll(atTable).toEqual(['Cortado', 'Cazuela de vacuno']);
});
