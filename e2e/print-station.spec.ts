/*
 * Makes a device at the counter, in the kitchen or at the bar a print station, and checks that
 * what others sell, accept or add comes out on its paper. Orders come from calls to the demo or
 * from a phone's page, and the tests poll paperOf until the station has printed them. Branch
 * settings and the texts that tie a device to a registered printer have to be in place before the
 * station's page opens, as the app finds them at its start.
 */
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { printerId } from '#demo/seed/printers';
import type { Demo } from '#demo/startDemo';
import { cartButton, openCharge, payInCash, pickDish, storeCart } from './cart';
import { expect, openAs, press, storeSession, storeTexts, test } from './fixtures';
import { placeOrder } from './sell';
import { connectPrinter, paperOf } from './shellPrinter';

/**
 * Has no printerId yet: each test adds that of the registered printer whose tickets this device is
 * to print.
 */
const PRINTER = { deviceId: 'till', name: 'Térmica', cols: 48, hasAutoCutter: true };

/** Somebody takes a web order on a device without a printer. */
async function acceptWebOrder(demo: Demo, product: string) {
  const { id } = placeOnlineOrder(demo, { items: [{ product }] });
  // Sends plain requests, so that no page of the person who accepts is there to print anything.
  const post = async (path: string, body: object, headers = {}) => {
    const init = { method: 'POST', headers, body: JSON.stringify(body) };
    return (await fetch(`${demo.apiUrl}/${path}`, init)).json();
  };
  const password = SAMPLE_PASSWORD;
  const { accessToken } = await post('auth/login', { email: 'duena@boldo.test', password });
  // The token comes from the login, so that has to be answered first. The branch goes into a
  // header, as the path doesn't name it.
  const headers = { Authorization: `Bearer ${accessToken}`, 'X-Branch-Id': BRANCHES.center };
  await post('online-orders/batch-accept', { orderIds: [id] }, headers);
}

test('the device at the counter prints what others accept', async ({ page, demo }) => {
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  // Changes the branch's own settings object in place. If there were none, the change would be
  // lost without an error.
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: printerId('Cocina') });
  await connectPrinter(page);
  await storeSession(page, demo, 'caja@boldo.test');
  const printers = [{ ...PRINTER, printerId: printerId('Cocina') }];
  await storeTexts(page, {
    'kova.thermalPrinters.v1': JSON.stringify({ printers }),
    'kova.stationMode.v1': JSON.stringify({ enabled: true }),
  });
  // Accepted before the app opens on the station; the next one comes while it is open. Both have
  // to be printed.
  await acceptWebOrder(demo, 'Barros Luco');
  await page.goto('/');
  await expect.poll(() => paperOf(page)).toMatch(/Barros Luco/i);

  await acceptWebOrder(demo, 'Completo italiano');
  await expect.poll(() => paperOf(page)).toMatch(/Completo italiano/i);

  // Nobody else tells the kitchen what a waiter without a printer adds, and what the guest chose.
  const combo = productId('Colación');
  // Finds the combo's own entries for the two dishes, since a selection names the entry and not
  // the product.
  const chosen = [...demo.state.bundleItems.values()].filter(
    ({ productId: of, childProductId }) =>
      of === combo && [productId('Charquicán'), productId('Agua mineral')].includes(childProductId),
  );
  const rice = { productId: productId('Arroz graneado'), unitPrice: '2500.00', quantity: 1 };
  const { order, send } = await placeOrder(demo, {
    diningMode: 'DINE_IN',
    tableId: tableId('3'),
    items: [rice],
  });
  await send(`pos-orders/${order.id}/modify`, {
    addItems: [
      {
        productId: combo,
        unitPrice: '9900.00',
        quantity: 1,
        bundleComponentSelections: chosen.map(({ id }) => ({ bundleItemId: id })),
      },
    ],
  });
  // The dots stand for accented letters, which needn't come back from the paper as they were
  // written, and the flag "s" lets the pattern run over several lines. The salad isn't among the
  // selections sent, but the kitchen has to read it, too.
  await expect
    .poll(() => paperOf(page))
    .toMatch(/Colaci.n.*Ensalada chilena.*Charquic.n.*Agua mineral/is);

  const statuses = () => [...demo.state.printJobs.values()].map(({ status }) => status);
  // A fourth job, or one that the server still believes open, fails here.
  await expect.poll(statuses).toEqual(['PRINTED', 'PRINTED', 'PRINTED']);
});

test('what a phone sells comes out at the counter: the receipt at once, the kitchen ticket after its review', async ({
  page: phone,
  openDevice,
  demo,
}) => {
  // Two devices work side by side, so the test gets three times the usual time.
  test.slow();
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { requiresReviewBeforeFulfillment: true });
  const counter = await openDevice();
  await connectPrinter(counter);
  const printers = ['Caja', 'Cocina'].map((name) => ({
    ...PRINTER,
    deviceId: name,
    printerId: printerId(name),
  }));
  await storeTexts(counter, {
    'kova.thermalPrinters.v1': JSON.stringify({ printers, receiptId: 'Caja', kitchenId: 'Cocina' }),
    'kova.stationMode.v1': JSON.stringify({ enabled: true }),
  });
  await openAs(counter, demo, '/orders', 'encargada@boldo.test');
  // Tells the sheets apart in one long text. Each ends with the cutter's command, so two sheets
  // split into three parts, and the last part, after the final cut, is dropped; with nothing
  // printed the list is empty. A sheet with a total is a receipt, any other a kitchen ticket.
  // Sorting makes the order of arrival irrelevant.
  const papers = async () =>
    (await paperOf(counter))
      .split('\x1dV')
      .slice(0, -1)
      .map((paper) => (/total/i.test(paper) ? 'receipt' : 'kitchen'))
      .sort();

  await openAs(phone, demo, '/pos', 'caja@boldo.test');
  await pickDish(phone);
  await openCharge(phone);
  await payInCash(phone);
  await expect(phone.getByText('El pedido espera revisión')).toBeVisible();
  // The whole list is compared, so a kitchen ticket that came before the review would show.
  await expect.poll(papers).toEqual(['receipt']);
  await counter.getByRole('button', { name: /^#1, Espera revisión/ }).click();
  await press(counter, 'Enviar a cocina');
  await expect.poll(papers).toEqual(['kitchen', 'receipt']);
  expect([...demo.state.orders.values()].map(({ status }) => status)).toEqual(['PREPARING']);
});

test('what a waiter adds to an account comes out where it is made, each dish once', async ({
  page: phone,
  openDevice,
  demo,
}) => {
  const { settings } = demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: printerId('Cocina') });
  // Turns the printer at the till into the one for the bar, where the coffee belongs.
  Object.assign(demo.state.printers.get(printerId('Caja')) ?? {}, { printStation: 'BARRA' });
  // Answers a function that reads this station's paper. It looks for both dishes, so one that came
  // out at the wrong station would show. Before anything matches it gives null, and a poll goes
  // on.
  async function openStation(name: string, path: string, email: string) {
    const device = await openDevice();
    await connectPrinter(device);
    const printers = [{ ...PRINTER, printerId: printerId(name) }];
    await storeTexts(device, {
      'kova.thermalPrinters.v1': JSON.stringify({ printers }),
      'kova.stationMode.v1': JSON.stringify({ enabled: true }),
    });
    await openAs(device, demo, path, email);
    return async () => (await paperOf(device)).toUpperCase().match(/CAZUELA|ESPRESSO/g);
  }
  const kitchen = await openStation('Cocina', '/kds', 'cocina@boldo.test');
  const bar = await openStation('Caja', '/pos', 'caja@boldo.test');

  const rice = { productId: productId('Arroz graneado'), unitPrice: '2500.00', quantity: 1 };
  const { order } = await placeOrder(demo, { diningMode: 'DINE_IN', items: [rice] });
  const dish = (name: string, unitPrice: string) => ({
    localId: name,
    productId: productId(name),
    name,
    unitPrice,
    quantity: 1,
    options: [],
  });
  const items = [dish('Cazuela de vacuno', '8900.00'), dish('Espresso', '1990.00')];
  // Sends the same round twice to one account. If the second ticket repeated the first round, the
  // kitchen would show three stews instead of two.
  for (const times of [1, 2]) {
    // The cart is on the phone before the app opens and already names the account, so confirming
    // it adds to that order.
    await storeCart(phone, { items, attachedOrder: { id: order.id, orderNumber: 1 } });
    await openAs(phone, demo, '/pos', 'garzon@boldo.test');
    await cartButton(phone).click();
    await press(phone, 'Confirmar ronda');
    await expect.poll(kitchen).toEqual(Array(times).fill('CAZUELA'));
    await expect.poll(bar).toEqual(Array(times).fill('ESPRESSO'));
  }
  const isOpen = ({ status }: { status: string }) => status !== 'PRINTED';
  await expect.poll(() => [...demo.state.printJobs.values()].filter(isOpen)).toEqual([]);
  // Reads the papers again after the last job is done, as a poll stops at its first match and
  // would miss a late double. Two rounds of two dishes make 4.
  expect([await kitchen(), await bar()].flat()).toHaveLength(4);
});
