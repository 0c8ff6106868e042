/*
 * Plays a working kitchen against the demo server: orders come in through `order`, the page shows
 * them as tickets, and presses on the page change their status. The tests look at both ends,
 * because `order` hands back the demo's own record, which they read to check a press and overwrite
 * to stage a situation. Slow, failing and missing connections are staged with `holdChange` and the
 * demo's switches. Headings such as 'Orden #2' rest on the sequence in which a test places its
 * orders, so adding one in the middle shifts the numbers after it.
 */
import type { Page, Route } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId, productId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { stationId } from '#demo/seed/stations';
import type { Demo } from '#demo/startDemo';
import { formatTime } from '@/core/dates/dates';
import {
  button,
  centerOf,
  expect,
  isPhone,
  openAs,
  openScreen,
  press,
  storeSession,
  test,
  textsOnDevice,
} from './fixtures';
import { callsOf, pay, placeOrder } from './sell';
import { lastSound, listenToSounds } from './sounds';

const ZONE = 'America/Santiago';

const dishes = {
  'Barros Luco': '7900.00',
  'Ave palta': '5900.00',
  Charquicán: '7900.00',
};

/**
 * Each name becomes one line of quantity 1, in the sequence given, so `items[1]` of the result is
 * the second name. The record is looked up in the state, not taken from the answer, because tests
 * read its later status and write into it. It may be undefined for the type checker, hence the
 * `?.` and `?? {}` at the callers.
 */
async function order(demo: Demo, ...names: (keyof typeof dishes)[]) {
  const items = names.map((name) => ({
    productId: productId(name),
    unitPrice: dishes[name],
    quantity: 1,
  }));
  const placed = await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
  return demo.state.orders.get(placed.order.id);
}

async function openKitchen(page: Page, demo: Demo) {
  await openAs(page, demo, '/kds', 'cocina@boldo.test');
}

/** The next change of a line stays on its way until the test lets it go on. */
const holdChange = (page: Page) =>
  new Promise<Route>((hold) => void page.route('**/items/*/status', hold, { times: 1 }));

/**
 * Lists the bodies of the status changes that reached the demo. A change still held by
 * `holdChange` is not among them, as the browser has not sent it on yet.
 */
const statusChanges = (demo: Demo) =>
  demo.switches.received
    .filter(({ method, path }) => method === 'PATCH' && path.startsWith('kds-screens'))
    .map(({ body }) => body);

test('a service in the kitchen: tickets come, are cooked and called, also while the line is down', async ({
  page,
  demo,
}) => {
  // Listening starts before the board opens, so that the sound of the first ticket is not missed.
  await listenToSounds(page);
  await openKitchen(page, demo);
  await expect(page.getByText('Sin comandas activas. Las nuevas aparecen solas.')).toBeVisible();

  const first = await order(demo, 'Barros Luco', 'Ave palta', 'Charquicán');
  await expect(page.getByRole('heading', { name: 'Orden #1' })).toBeVisible();
  await expect.poll(() => lastSound(page)).toBe('play new_order');

  // A slow server: the press shows at once, and the rest of the board goes on.
  const slow = holdChange(page);
  const start = page.getByRole('button', { name: 'Empezar: 1 Barros Luco' });
  await start.click();
  await expect(start).toHaveAttribute('aria-busy', 'true');
  // Just one request is held, so this second change overtakes the first. The ticket must accept it
  // while the other dish is still busy.
  await page.getByRole('button', { name: 'Empezar: 1 Ave palta' }).click();
  await expect(page.getByRole('button', { name: 'Listo: 1 Ave palta' })).toBeVisible();
  // The inner await gives the held route once the request has been made, and the outer one lets it
  // go on to the server.
  await (await slow).continue();
  await expect(page.getByRole('button', { name: 'Listo: 1 Barros Luco' })).toBeVisible();
  expect(first?.status).toBe('PREPARING');

  await press(page, 'Todo listo');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Todo listo' }).click();
  await expect(page.getByRole('button', { name: /^Volver a preparar/ })).toHaveCount(3);
  // The order turns READY with its last dish: all three can now be sent back, so none is left to
  // cook.
  expect(first?.status).toBe('READY');

  // Nobody hears of what is ordered now, but what was ordered stays to be read.
  await order(demo, 'Charquicán');
  await expect(page.getByRole('heading', { name: 'Orden #2' })).toBeVisible();
  demo.switches.setOffline(true);
  await expect(
    page.getByText(/^Sin actualizar desde las .*: pueden faltar comandas nuevas$/),
  ).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Orden #2' })).toBeVisible();
  demo.switches.setOffline(false);
  await order(demo, 'Ave palta');
  await expect(page.getByRole('heading', { name: 'Orden #3' })).toBeVisible();
  await expect(page.getByText(/^Sin actualizar/)).toBeHidden();

  // Sending back one of three finished dishes is enough to take the whole order from READY to
  // PREPARING.
  await page.getByRole('button', { name: 'Volver a preparar Barros Luco' }).click();
  await press(page, 'Rehacer');
  await expect(page.getByText('Por rehacer')).toBeVisible();
  expect(first?.status).toBe('PREPARING');
});

test('a dessert rings like a new ticket, and lets mains go first that have waited longer', async ({
  page,
  demo,
}) => {
  const eaten = await order(demo, 'Ave palta');
  const waiting = await order(demo, 'Charquicán');
  for (const [ticket, minutes] of [
    [eaten, 50],
    [waiting, 8],
  ] as const) {
    // The records are aged in place before the board is opened: #1 is 50 minutes old and #2 is 8,
    // so #1 starts out first.
    Object.assign(ticket ?? {}, {
      createdAt: new Date(Date.now() - minutes * 60_000).toISOString(),
    });
  }
  await listenToSounds(page);
  await openKitchen(page, demo);
  const tickets = page.getByRole('heading', { name: /^Orden #/ });
  await expect(tickets).toHaveText([/#1/, /#2/]);
  await expect(page.getByLabel(/^Hace 50:/)).toBeVisible();
  await press(page, 'Empezar: 1 Ave palta');
  await press(page, 'Listo: 1 Ave palta');
  // The single dish of #1 is done, so #2 with its 8 minutes moves ahead although #1 is older.
  await expect(tickets).toHaveText([/#2/, /#1/]);

  // Forgets the sound noted so far. Otherwise the poll below could be met by an earlier ring
  // instead of the one for the dessert.
  await page.evaluate(() => delete document.documentElement.dataset.sound);
  const send = await callsOf(demo, 'caja@boldo.test');
  const addItems = [{ productId: productId('Barros Luco'), unitPrice: '7900.00', quantity: 1 }];
  await send(`pos-orders/${eaten?.id}/modify`, { addItems });
  await expect.poll(() => lastSound(page)).toBe('play new_order');
  // The wait counts from the added dish, not from the order: #1 shows 0 minutes instead of 50. It
  // is therefore not late, and it stays behind #2, which has waited 8.
  await expect(page.getByLabel(/^Hace 0:/)).toBeVisible();
  await expect(page.getByRole('heading', { name: /atrasada$/ })).toHaveCount(0);
  await expect(tickets).toHaveText([/#2/, /#1/]);
});

test('one press for a whole ticket leaves alone what a colleague finished meanwhile', async ({
  page,
  demo,
}) => {
  const ticket = await order(demo, 'Barros Luco', 'Ave palta', 'Charquicán');
  await openKitchen(page, demo);
  const firstOfAll = holdChange(page);
  await press(page, 'Empezar todo');
  await page.getByRole('button', { name: 'Empezar: 1 Ave palta' }).click();
  await page.getByRole('button', { name: 'Listo: 1 Ave palta' }).click();
  await expect(page.getByRole('button', { name: 'Volver a preparar Ave palta' })).toBeVisible();
  await (await firstOfAll).continue();
  await expect(page.getByRole('button', { name: 'Listo: 1 Charquicán' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Volver a preparar Ave palta' })).toBeVisible();
  // Four changes: start Barros Luco, start Ave palta, finish Ave palta, start Charquicán. A fifth
  // would mean that the press for the whole ticket had started the Ave palta again and undone the
  // finished dish.
  expect(statusChanges(demo)).toHaveLength(4);
  expect(ticket?.status).toBe('PREPARING');
});

test('a second tap never starts the dish that took the place of the finished one', async ({
  page,
  demo,
}) => {
  await order(demo, 'Barros Luco');
  await order(demo, 'Ave palta');
  // The clock has to be installed before the page loads, so that the page's timers run on it and
  // can be paused later.
  await page.clock.install();
  await openKitchen(page, demo);
  await page.getByRole('button', { name: 'Empezar: 1 Barros Luco' }).click();
  // Keeps the place on the screen, not the button. The later clicks go to these coordinates and
  // hit whatever has moved there.
  const [x, y] = await centerOf(page.getByRole('button', { name: 'Listo: 1 Barros Luco' }));
  const next = page.getByRole('button', { name: 'Empezar: 1 Ave palta' });
  // From here on, time passes for the page as the test says, however long the machine takes.
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.mouse.click(x, y);
  // Advances the page by 20 ms at a time until the start button of the next dish has its centre
  // exactly where the finished one was. While that button has no box, the comparison fails and the
  // loop goes on.
  await expect(async () => {
    await page.clock.runFor(20);
    const box = await next.boundingBox();
    expect(box && [box.x + box.width / 2, box.y + box.height / 2]).toEqual([x, y]);
  }).toPass();
  // The second tap comes 600 ms after the new button has settled there and must still be ignored.
  // Another 600 ms then give a wrongly accepted tap time to be sent before the changes are
  // counted.
  await page.clock.runFor(600);
  await page.mouse.click(x, y);
  await page.clock.runFor(600);
  expect(statusChanges(demo)).toEqual([{ status: 'IN_PROGRESS' }, { status: 'READY' }]);
  // The same spot works again now, at least 1200 ms after the press that finished the first dish.
  // The protection is a pause, not a lasting lock.
  await page.mouse.click(x, y);
  await page.clock.resume();
  await expect(page.getByRole('button', { name: 'Listo: 1 Ave palta' })).toBeVisible();
});

test('a screen on the wall hears what was set elsewhere, and misses dishes that no station receives', async ({
  page,
  demo,
}) => {
  await page.clock.install();
  // Takes the category out of each station's filter, so that a sandwich ordered below has no board
  // to appear on.
  for (const station of demo.state.kdsScreens.values()) {
    const { filterCategoryIds: ids } = station;
    station.filterCategoryIds = ids.filter((id) => id !== categoryId('Sándwiches'));
  }
  // Without a category the product cannot match a category filter, which gives the second half of
  // the message checked below.
  Object.assign(demo.state.products.get(productId('Chacarero')) ?? {}, { categoryId: null });
  await order(demo, 'Barros Luco', 'Charquicán');
  await openAs(page, demo, '/kds', 'encargada@boldo.test');
  const missed = page.getByText(/^Ninguna pantalla recibe/);
  await expect(missed).toHaveText(/recibe Sándwiches, los productos sin categoría$/);
  const tooEarly = page.getByText('Las ventas cobradas en caja no llegan a cocina');
  await expect(tooEarly).toBeVisible();
  const settings = demo.state.branches.get(BRANCHES.center)?.settings;
  // Their tickets come out beside the cooks all the same.
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: printerId('Cocina') });
  // Moves the page on by one minute and five seconds. The setting was changed directly in the
  // state, so the page has to find out by reading it again within that time.
  await page.clock.fastForward('01:05');
  await expect(tooEarly).toBeHidden();
  await expect(missed).toBeHidden();
  // Taking the printer away brings the notice back, which shows that the printer alone had
  // silenced it.
  Object.assign(settings ?? {}, { defaultKitchenPrinterId: null });
  await page.clock.fastForward('01:05');
  await expect(tooEarly).toBeVisible();

  await missed.click();
  await press(page, 'Mostrar en Cocina');
  await expect(page.getByRole('button', { name: 'Empezar: 1 Barros Luco' })).toBeVisible();
  // Once Cocina receives Sándwiches, the products without a category are the one thing left in the
  // message; the next press settles those.
  await expect(missed).toHaveText(/recibe los productos sin categoría$/);
  await press(page, 'No se preparan');
  await expect(missed).toBeHidden();

  // The second way to silence the notice: no printer is set now, but orders that are in the
  // kitchen are no longer completed at payment.
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
  await page.clock.fastForward('01:05');
  await expect(tooEarly).toBeHidden();
  Object.assign(settings ?? {}, { kdsEnabled: false });
  await page.clock.fastForward('01:05');
  await expect(page.getByText('las comandas no llegan a esta pantalla')).toBeVisible();
});

test('a short ticket leaves no hole on the wall', async ({ page, demo }) => {
  // With a single column #4 comes below all the others, so the distances measured here would mean
  // nothing.
  test.skip(isPhone(page), 'A phone has one column.');
  await order(demo, 'Barros Luco');
  await order(demo, 'Barros Luco', 'Ave palta', 'Charquicán');
  await order(demo, 'Barros Luco', 'Ave palta', 'Charquicán');
  await order(demo, 'Ave palta');
  await openKitchen(page, demo);
  // A heading without a box yields NaN, which fails both comparisons, so a ticket not yet drawn
  // cannot pass.
  const topOf = async (name: string) =>
    (await page.getByRole('heading', { name }).boundingBox())?.y ?? Number.NaN;
  await expect
    .poll(async () => (await topOf('Orden #4')) - (await topOf('Orden #1')))
    .toBeGreaterThan(100);
  // Together the two limits place #4 right under the short ticket #1. With #1 and #2 both starting
  // at 100, #4 has to start between 200 and 300; waiting for the longer tickets to end would push
  // it further down.
  expect((await topOf('Orden #4')) - (await topOf('Orden #2'))).toBeLessThan(200);
});

test('a device opens its own station again, and another one when that is gone', async ({
  page,
  demo,
}) => {
  // In the morning the screen is on before the server can be reached.
  const failure = page.getByText('No se pudieron cargar las comandas.');
  // The failures run out after four answers, so the stations load in the end and 'Barra' can be
  // pressed without opening the page again.
  demo.switches.add({ path: 'kds-screens', times: 4, answer: { status: 503 } });
  await openKitchen(page, demo);
  await expect(failure).toBeVisible();
  await press(page, 'Barra');
  // The second opening names no station, so 'Barra' being pressed afterwards comes from what the
  // device remembered.
  await openKitchen(page, demo);
  const shown = (name: string) => page.getByRole('button', { name, exact: true, pressed: true });
  await expect(shown('Barra')).toBeVisible();

  const bar = demo.state.kdsScreens.get(stationId('Barra'));
  // The station is marked as deleted and its record stays in the map. The open board has to notice
  // this by itself and fall back to Cocina.
  if (bar) bar.deletedAt = demo.clock.iso();
  await expect(
    page.getByText('Se abrió "Cocina" porque la pantalla recordada ya no está disponible.'),
  ).toBeVisible();

  // The station still exists, and its board comes back without anybody touching the screen.
  demo.switches.add({ path: 'kds-screens/*/board', times: 1000, answer: { status: 404 } });
  await expect(failure).toBeVisible();
  // Ends the 404 answers, of which there were far more than the test uses up. From here the board
  // has to recover without a press or a reload.
  demo.switches.clear();
  await expect(failure).toBeHidden();
  await expect(page.getByText('Sin comandas activas.')).toBeVisible();
});

test('a cook hears that an order was cancelled with a dish begun, or under the question', async ({
  page,
  demo,
}) => {
  await order(demo, 'Barros Luco');
  await order(demo, 'Ave palta', 'Charquicán');
  await order(demo, 'Charquicán');
  await openKitchen(page, demo);
  // Cancels as the owner through a direct call, not through the cook's page, then waits until the
  // ticket has left the board. The notices are checked apart from this, since whether one appears
  // depends on what the cook had done.
  const cancel = async (orderNumber: number) => {
    const found = [...demo.state.orders.values()].find((one) => one.orderNumber === orderNumber);
    const send = await callsOf(demo, 'duena@boldo.test');
    await send(`pos-orders/${found?.id}/cancel`, { reason: 'Se fueron' });
    const ticket = page.getByRole('heading', { name: `Orden #${orderNumber}`, exact: true });
    await expect(ticket).toBeHidden();
  };
  await page.getByRole('button', { name: 'Empezar: 1 Barros Luco' }).click();
  await expect(page.getByRole('button', { name: 'Listo: 1 Barros Luco' })).toBeVisible();
  await cancel(1);
  await expect(page.getByText('#1 cancelada')).toBeVisible();
  await press(page, 'Visto: #1 cancelada');
  await expect(page.getByText('#1 cancelada')).toBeHidden();

  // Leaves the question open while both orders are cancelled behind it. The answer then concerns
  // #2, which is gone: it was pressed, so the cook is told, while #3 disappears without a word.
  await press(page, 'Todo listo');
  await cancel(2);
  await cancel(3);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Todo listo' }).click();
  await expect(page.getByText('#2 cancelada')).toBeVisible();
  // Nobody had begun it.
  await expect(page.getByText('#3 cancelada')).toBeHidden();

  // The press failed, and the cook went on all the same.
  await order(demo, 'Charquicán');
  const isDown = { times: 2, answer: { status: 503 } };
  demo.switches.add({ method: 'PATCH', path: 'kds-screens/**', ...isDown });
  const start = page.getByRole('button', { name: 'Empezar: 1 Charquicán' });
  await start.click();
  // The button is enabled again under its old name, so the start was given up. The cook may have
  // begun the dish nevertheless, which is why #4 gets a notice although no start was recorded.
  await expect(start).toBeEnabled();
  await cancel(4);
  await press(page, 'Visto: #4 cancelada');

  // Without network nobody goes on pressing.
  const fifth = await order(demo, 'Ave palta');
  await expect(page.getByRole('heading', { name: 'Orden #5' })).toBeVisible();
  demo.switches.setOffline(true);
  await expect(page.getByText(/^Sin actualizar desde/)).toBeVisible();
  // Written straight into the record while the page is offline, so the page learns of it on
  // reconnecting. Nobody had pressed on #5, but unlike #3 it is announced, because the cook had no
  // connection to press with.
  Object.assign(fifth ?? {}, { status: 'CANCELLED' });
  demo.switches.setOffline(false);
  await press(page, 'Visto: #5 cancelada');

  // Where cooks may not read orders, they are told to ask.
  await order(demo, 'Barros Luco');
  await page.getByRole('button', { name: 'Empezar: 1 Barros Luco' }).click();
  await expect(page.getByRole('button', { name: 'Listo: 1 Barros Luco' })).toBeVisible();
  // Refuses reading a single order, while the cancelling itself still works. The page sees the
  // ticket vanish but cannot read why, so its notice is a question.
  const refused = { method: 'GET', path: 'pos-orders/*', times: 99, answer: { status: 403 } };
  demo.switches.add(refused);
  await cancel(6);
  await expect(page.getByText('#6 ¿cancelada?')).toBeVisible();

  await test.step('and that one of two dishes was given back before it was made', async () => {
    demo.switches.clear();
    const { settings } = demo.state.branches.get(BRANCHES.center) ?? { settings: {} };
    // In this mode a paid order stays open while the kitchen has it, so its dishes are still on
    // the board when the refund comes.
    Object.assign(settings, { posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
    const seventh = await order(demo, 'Ave palta', 'Charquicán');
    const send = await callsOf(demo, 'duena@boldo.test');
    // Pays both dishes in full: 5,900 for the Ave palta and 7,900 for the Charquicán make 13,800.
    await pay(send, seventh?.id ?? '', 13_800, 'Débito');
    const stew = page.getByRole('button', { name: 'Empezar: 1 Charquicán' });
    await expect(stew).toBeVisible();
    // Gives back `items[1]`, the Charquicán, for its full 7,900. Nobody had started it, so it
    // leaves the board and no notice of a change is shown.
    await send(`pos-orders/${seventh?.id}/payments/${seventh?.payments[0]?.id}/refund`, {
      amount: 7900,
      reason: 'Se arrepintió',
      items: [{ posOrderItemId: seventh?.items[1]?.id, quantity: 1 }],
    });
    await expect(stew).toBeHidden();
    await expect(page.getByRole('button', { name: 'Empezar: 1 Ave palta' })).toBeVisible();
    await expect(page.getByText('#7 cambió')).toBeHidden();
  });

  await test.step('or while it was made, also where the rest of its order needs no cook', async () => {
    // Owed again, it would stay open for that.
    demo.settings.refundsAreOwedAgain = false;
    const eighth = await order(demo, 'Charquicán', 'Ave palta');
    const send = await callsOf(demo, 'duena@boldo.test');
    await pay(send, eighth?.id ?? '', 13_800, 'Débito');
    const giveBack = async (line: number, amount: number) => {
      const items = [{ posOrderItemId: eighth?.items[line]?.id, quantity: 1 }];
      const refund = { amount, reason: 'Se arrepintió', items };
      await send(`pos-orders/${eighth?.id}/payments/${eighth?.payments[0]?.id}/refund`, refund);
    };
    await page.getByRole('button', { name: 'Empezar: 1 Charquicán' }).click();
    await expect(page.getByRole('button', { name: 'Listo: 1 Charquicán' })).toBeVisible();
    await giveBack(0, 7900);
    await expect(page.getByText('Ya no va: 1× Charquicán')).toBeVisible();
    await press(page, 'Visto: #8 cambió');
    // Ticket #7 still shows an Ave palta that can be started under the same name, so the last such
    // button is the one of #8.
    await page.getByRole('button', { name: 'Empezar: 1 Ave palta' }).last().click();
    await expect(page.getByRole('button', { name: 'Listo: 1 Ave palta' })).toBeVisible();
    // Something of its money stays, so that it counts as sold.
    await giveBack(1, 5800);
    await expect(page.getByText('Ya no va: 1× Ave palta')).toBeVisible();
    // Of the 13,800 paid, 7,900 and 5,800 went back and 100 remains. With both dishes returned the
    // cook has nothing left to do, so the order completes.
    expect(eighth?.status).toBe('COMPLETED');
  });
});

test('a screen that starts without network shows the tickets it had, and how old they are', async ({
  page,
  demo,
}) => {
  await order(demo, 'Barros Luco');
  await openKitchen(page, demo);
  await expect(page.getByRole('heading', { name: 'Orden #1' })).toBeVisible();
  // Reads the text stored on the device at each call. The checks below poll it, because a ticket
  // may be on the screen before it has been saved.
  const kept = async (name: string) => (await textsOnDevice(page))[`kova:rq-${name}`];
  await expect.poll(() => kept('tickets')).toContain('Barros Luco');
  // The list of stations must be saved as well: the start without network needs it to offer the
  // buttons for Cocina and Barra.
  await expect.poll(() => kept('catalog')).toContain('["kds","screens"');

  await storeSession(page, demo, 'cocina@boldo.test');
  const readAt = Date.now() - 20 * 60_000;
  const tickets = (await kept('tickets')) ?? '';
  // Sets every saved reading time back by 20 minutes. The notice must then show that time and not
  // the moment the page was opened, which would make old tickets look fresh.
  const older = tickets.replace(/"dataUpdatedAt":\d+/g, `"dataUpdatedAt":${readAt}`);
  await textsOnDevice(page, { 'kova:rq-tickets': older });
  // The network goes only after the session and the aged tickets are stored, and before the page
  // opens, so what is shown next comes from the device.
  demo.switches.setOffline(true);
  await openScreen(page, '/kds');
  await expect(page.getByRole('heading', { name: 'Orden #1' })).toBeVisible();
  const outdated = page.getByText(/^Sin actualizar desde/);
  // After midnight, the day stands before it.
  await expect(outdated).toContainText(formatTime(readAt, 'es-CL', ZONE));
  // Nobody has looked at that station here yet.
  await press(page, 'Barra');
  await expect(page.getByText('No se pudieron cargar las comandas.')).toBeVisible();
  // Asks for the 'Cocina' button that is not pressed, the one for switching stations. Its saved
  // tickets must return even after the failure at Barra.
  await button(page, 'Cocina').and(page.locator('[aria-pressed=false]')).click();
  await expect(page.getByRole('heading', { name: 'Orden #1' })).toBeVisible();
  demo.switches.setOffline(false);
  await order(demo, 'Ave palta');
  await expect(page.getByRole('heading', { name: 'Orden #2' })).toBeVisible();
  await expect(outdated).toBeHidden();
});
