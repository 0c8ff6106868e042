/*
 * Checks which papers come out for sales, saved accounts, rounds and web orders, and that none is
 * printed twice or lost when the network or the service fails. With a paired printer, the raw
 * output is cut into papers and each is reduced to its kind. Without one, the demo's queue of
 * print jobs and the notices to the cashier are looked at instead. The printer has to be connected
 * and paired before the app opens. Several tests also leave the app and come back, to see what was
 * remembered.
 */
import type { Locator, Page } from '@playwright/test';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import type { Demo } from '#demo/startDemo';
import { stumbleAfter } from '#tests/stumbleAfter';
import { cartButton, chargeButton, openCharge, payInCash, pickDish, storeRound } from './cart';
import {
  button,
  expect,
  holdBack,
  loseAnswer,
  openAs,
  openSheet,
  press,
  printQueued,
  stopClock,
  storeSession,
  storeTexts,
  test,
} from './fixtures';
import { placeOrder } from './sell';
import { connectPrinter, paperOf } from './shellPrinter';

/**
 * The cutter matters here: papers are told apart by the cut command in the output.
 */
const PRINTER = { deviceId: 'till', name: 'Térmica', cols: 48, hasAutoCutter: true };

async function sell(page: Page) {
  await pickDish(page);
  await openCharge(page);
  await payInCash(page);
}

/**
 * The amount is typed for the first part only, and the second is left as the app fills it in.
 */
async function sellInTwoParts(page: Page) {
  await pickDish(page);
  await openCharge(page);
  await press(page, 'Dividir pago entre varios medios');
  await press(page, 'Débito');
  await openSheet(page).getByLabel('Monto de la parte 1').fill('2000');
  await press(page, 'Agregar otra parte de pago');
  await press(page, 'Efectivo');
  await chargeButton(page).click();
  await expect(openSheet(page)).toHaveCount(0);
}

/**
 * Stops with the sheet open, because the button that finishes it has another name for each mode.
 */
async function openSave(page: Page, mode: 'Cuenta' | 'Encargo' | 'Delivery') {
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Guardar');
  await openSheet(page).getByRole('radio', { name: mode }).click();
}

/**
 * Doesn't wait for the sheet to close: a table that already has an account brings up a question
 * first, which the caller answers.
 */
async function saveAccount(page: Page, table?: string) {
  await openSave(page, 'Cuenta');
  if (table) await openSheet(page).getByRole('radio', { name: table }).click();
  await press(page, 'Guardar');
}

/** Receipts end in a total, and kitchen tickets don't. */
function kindOf(paper: string) {
  // Looked for first and in any case of letters, so whatever has a total counts as a receipt.
  if (/total/i.test(paper)) return 'receipt';
  return paper.includes('RONDA ADICIONAL') ? 'round' : 'kitchen';
}

/**
 * Splits at the printer's cut command and drops what follows the last cut, which isn't a finished
 * paper. Two papers with their cuts give three pieces, of which two remain, and no output at all
 * gives an empty list.
 */
const papers = async (page: Page) => (await paperOf(page)).split('\x1dV').slice(0, -1).map(kindOf);

/**
 * Stored for the app to find when it starts, so this has to come before opening it. The id for
 * receipts is the printer's own device id.
 */
const pairPrinter = (page: Page) =>
  storeTexts(page, {
    'kova.thermalPrinters.v1': JSON.stringify({ printers: [PRINTER], receiptId: 'till' }),
  });

test('each sale leaves its papers, once', async ({ page, context, demo, openDevice }) => {
  // Gives this test three times the usual time.
  test.slow();
  demo.settings.joinsOpenOrders = false;
  const settings = demo.state.branches.get(BRANCHES.center)?.settings;
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
  await connectPrinter(page);
  await pairPrinter(page);
  await openAs(page, demo, '/pos');
  // Grows through the whole test and is compared in full, so a paper that comes out late or twice
  // fails at the next comparison.
  const expected: string[] = [];
  const leaves = async (...kinds: string[]) => {
    expected.push(...kinds);
    await expect.poll(() => papers(page)).toEqual(expected);
  };
  await sell(page);
  await leaves('receipt', 'kitchen');
  await sellInTwoParts(page);
  await leaves('receipt', 'kitchen');

  // The same table is saved twice. The second time the app asks first, and then just one more
  // kitchen ticket comes out.
  await saveAccount(page, 'Mesa 1');
  await expect(openSheet(page)).toHaveCount(0);
  await leaves('kitchen');
  await saveAccount(page, 'Mesa 1');
  await press(page, 'Sumar a la cuenta');
  await expect(openSheet(page)).toHaveCount(0);
  await leaves('kitchen');

  await openSave(page, 'Encargo');
  await press(page, 'Crear encargo');
  await press(page, 'Listo');
  await leaves('kitchen');
  await openSave(page, 'Delivery');
  await openSheet(page).getByLabel('Dirección de entrega').fill('Av. Matta 1200');
  await press(page, 'Crear delivery');
  await expect(openSheet(page)).toHaveCount(0);
  await leaves('kitchen');

  // From here on, papers have to come out with no network at all.
  await context.setOffline(true);
  await sell(page);
  await leaves('receipt', 'kitchen');
  await expect(page.getByText(/^Venta offline cobrada — ticket impreso/)).toBeVisible();
  await sellInTwoParts(page);
  await leaves('receipt', 'kitchen');
  await saveAccount(page);
  await expect(openSheet(page)).toHaveCount(0);
  await leaves('kitchen');
  await context.setOffline(false);
  // Six orders from before the network went and three from after. The second save for the table
  // counts as an order of its own.
  await expect.poll(() => demo.state.orders.size).toBe(9);
  // Called without kinds, it expects nothing new: sending the stored sales must not print them
  // again.
  await leaves();

  // The cook has those that come last on paper, too.
  const kitchen = await openDevice();
  await openAs(kitchen, demo, '/kds', 'cocina@boldo.test');
  await expect(kitchen.getByText('9 comandas')).toBeVisible();
  // As many as were made offline: the two sales and the saved account.
  await expect(kitchen.getByText('Ya salió en papel')).toHaveCount(3);
});

test('a round prints alone', async ({ page, demo }) => {
  await connectPrinter(page);
  await pairPrinter(page);
  // The round has to be stored before the app opens, or the cart would start without it.
  await storeRound(page, demo);
  await openAs(page, demo, '/pos');
  await pickDish(page);
  await cartButton(page).click();
  await press(page, 'Confirmar ronda');
  await expect(openSheet(page)).toHaveCount(0);
  // The full list holds one paper, so neither a receipt nor a ticket for the whole order came with
  // it.
  await expect.poll(() => papers(page)).toEqual(['round']);
});

test('without a printer the papers come out elsewhere, or the cashier tells the kitchen', async ({
  page,
  context,
  demo,
}) => {
  await openAs(page, demo, '/pos');
  // Sorted by type, because the order in which jobs arrive doesn't matter here.
  const jobs = () => [...demo.state.printJobs.values()].map(({ type }) => type).sort();
  await saveAccount(page);
  await sell(page);
  // A kitchen ticket for the saved account, and one with a customer's receipt for the sale.
  const sent = ['COMANDA_COCINA', 'COMANDA_COCINA', 'TICKET_CLIENTE'];
  await expect.poll(jobs).toEqual(sent);
  // Soon nobody would read of anything else.
  printQueued(demo);
  await context.setOffline(true);
  await sell(page);
  await expect(page.getByText('La comanda no llegó a la cocina')).toBeVisible();
  expect(jobs()).toEqual(sent);
  await context.setOffline(false);
  // Back online, the offline sale adds its kitchen ticket and no receipt. Put in front, it keeps
  // the list sorted.
  await expect.poll(jobs).toEqual(['COMANDA_COCINA', ...sent]);
  // Being queued isn't enough for the notice to go. It stays until the ticket has been printed.
  await expect(page.getByText('La comanda no llegó a la cocina')).toBeVisible();
  // Nobody should cook it twice.
  printQueued(demo);
  await expect(page.getByText('La comanda ya está en la cocina')).toBeVisible();
  await expect(page.getByText('La comanda no llegó a la cocina')).toBeHidden();
});

/** One by one, and in each the service has time to answer: the app doesn't wait for long. */
const passSecondsUntil = (page: Page, demo: Demo, notice: Locator) =>
  expect(async () => {
    // The demo's clock and the page's move together by one second, so both agree on how long a job
    // has been waiting.
    demo.clock.set(new Date(demo.clock.now().getTime() + 1000));
    await page.clock.runFor(1000);
    // A real request past the cache takes real time, in which answers still under way can reach
    // the page.
    await page.evaluate(async () => (await fetch('/icon.svg', { cache: 'no-store' })).text());
    // Looks once without waiting. If the notice isn't there, the attempt fails and the next one
    // passes another second.
    expect(await notice.isVisible()).toBe(true);
  }).toPass({ intervals: [100] });

test('what becomes of the last papers is told beside what the next guest is asked', async ({
  page,
  demo,
}) => {
  await page.clock.install();
  await openAs(page, demo, '/pos');
  // However long the next guest takes to choose, nobody hears of the papers before.
  const letLook = await holdBack(page, '**/api/print-jobs?*');
  await sell(page);
  await pickDish(page);
  await openCharge(page);
  letLook();
  const untold = page.getByText('Cocina todavía no tomó la comanda');
  await passSecondsUntil(page, demo, page.getByText('El comprobante no salió en Caja'));
  await passSecondsUntil(page, demo, untold);
  // What they cover can't be pressed: nothing leaves as long as the clock stands still.
  await stopClock(page);
  for (const name of ['10%', 'Exacto']) {
    await button(page, name).click();
    // The clock stands still, so whatever the app does after a click needs this half second to be
    // passed by hand.
    await page.clock.runFor(500);
  }
  await chargeButton(page).click();
  await expect(untold).toBeVisible();
});

test('an accepted web order reaches the kitchen once, though the service stumbled and the app was closed', async ({
  page,
  demo,
}) => {
  await connectPrinter(page);
  await pairPrinter(page);
  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  await openAs(page, demo, '/pos-online-orders');
  // Set after the list has loaded, so that the acceptance is what meets the trouble.
  stumbleAfter(demo.switches, { path: 'online-orders/*/convert' });
  await press(page, 'Aceptar pedido');
  await expect(page.getByText('No llegó la respuesta')).toBeVisible();
  // Without an answer nothing may be printed yet. The ticket has to follow later.
  expect(await papers(page)).toEqual([]);

  // A plain picture from the same address: the app is gone, but what it stored in the browser
  // stays.
  await page.goto('/icon.svg');
  demo.switches.clear();
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  // The ticket comes out on another screen than the one where the order was accepted.
  await expect.poll(() => papers(page)).toEqual(['kitchen']);
  await openAs(page, demo, '/pos-online-orders');
  await expect(page.getByText('En cocina')).toBeVisible();
  // The output is counted afresh after each opening, so an empty list means that the ticket wasn't
  // printed again.
  expect(await papers(page)).toEqual([]);
});

test('a charged order gets its boleta, though the tax service refuses it first and the app was closed', async ({
  page,
  demo,
}) => {
  const rice = { productId: productId('Arroz graneado'), unitPrice: '2500.00', quantity: 1 };
  const { order } = await placeOrder(demo, { diningMode: 'DINE_IN', items: [rice] });
  // Has to be set before the boleta is asked for, and is lifted only after the app has been opened
  // again.
  demo.settings.rejectsTaxDocuments = true;
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto(`/pos?recoverOrderId=${order.id}`);
  const sheet = openSheet(page);
  await press(page, 'Exacto');
  await press(page, 'Cobrar · $2.500');
  await expect(sheet).toContainText('Orden cobrada por $2.500.');

  await press(page, 'Emitir boleta');
  await expect(sheet).toContainText('Rechazada por el SII');
  await press(page, 'Listo');
  await expect(openSheet(page)).toHaveCount(0);

  await openAs(page, demo, `/orders/${order.id}`);
  demo.settings.rejectsTaxDocuments = false;
  // The retry's answer is lost too, yet the page must show the accepted document.
  await loseAnswer(page, '**/dte/*/retry');
  await press(page, 'Reintentar emisión');
  await expect(page.getByText('Aceptada por el SII')).toBeVisible();
  await expect(page.getByText('Folio 1')).toBeVisible();
  // Refused, retried and accepted, it is still one document.
  expect(demo.state.taxDocuments.size).toBe(1);
});
