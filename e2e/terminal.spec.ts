/*
 * Takes the terminal through a cashier's day: scanning, searching, selling offline, adding a round
 * to an account and closing the till. The tests work on the page as a person or a scanner would,
 * and use the demo's switches and state to break the connection, refuse a request or change things
 * elsewhere. What counts in the end is often read from the orders in the demo, since the screen
 * alone could not show that a sale arrived once. Carts, settings and waiting requests have to be
 * in place before the step that relies on them.
 */
import type { Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import type { Demo } from '#demo/startDemo';
import { cartButton, openCharge, payInCash, pickDish, storeRound } from './cart';
import { button, expect, field, openAs, openSheet, press, test, untilAnswered } from './fixtures';
import { scan, typeFast } from './scanner';

/**
 * Anchored at the start only, since more text can follow the name, such as "Agotado".
 */
const product = (page: Page, name: string) => button(page, new RegExp(`^${name}`));

const openTerminal = (page: Page, demo: Demo) => openAs(page, demo, '/pos', 'caja@boldo.test');

test('a scanner types into the terminal, and one line is in the cart', async ({ page, demo }) => {
  await openTerminal(page, demo);
  // Its final Enter would press the product that the keyboard stands on.
  await product(page, 'Arroz graneado').focus();
  await scan(page, '7801234500024');
  await expect(cartButton(page)).toHaveText(/1/);
  await expect(openSheet(page)).toHaveCount(0);

  await cartButton(page).click();
  await expect(openSheet(page)).toContainText('Pan amasado');
  // Of a long cart, the end lies below.
  const line = (name: string) => openSheet(page).getByRole('group', { name, exact: true });
  // Products are also found by name, and without the accent: "Charquican" has to bring up
  // "Charquicán". The other names do not contain "can", so the replacement leaves them alone.
  for (const dish of ['Arroz graneado', 'Ave palta', 'Charquican', 'Empanada de pino']) {
    await scan(page, dish);
    await expect(line(dish.replace('can', 'cán'))).toBeInViewport({ ratio: 1 });
  }
  await scan(page, '7801234500031');
  await expect(line('Mermelada de la casa')).toBeInViewport({ ratio: 1 });
  // The second scan of this code has to raise the line that is there, far up in the cart by now,
  // and bring it into view. The amount is that of two pieces.
  await scan(page, '7801234500024');
  await expect(line('Pan amasado')).toBeInViewport({ ratio: 1 });
  await expect(line('Pan amasado')).toContainText('$1.200');
});

test('a code that is scanned into a field leaves it as it was, and says so', async ({
  page,
  demo,
}) => {
  await openTerminal(page, demo);
  await expect(product(page, 'Arroz graneado')).toBeVisible();
  // The label of a scale names the product, and asks for its weight.
  await scan(page, '2000420012345');
  const weight = openSheet(page).getByLabel('Cantidad (kg)');
  // Typed at the pace of a person, 80 milliseconds apart, so that the digits are not taken for a
  // scan.
  await weight.pressSequentially('0,5', { delay: 80 });
  await scan(page, '7801234500024');
  await expect(page.getByText('No se agregó Pan amasado')).toBeVisible();
  await expect(page.getByText(/Se escaneó \d veces/)).toBeHidden();
  await expect(weight).toHaveValue('0,5');
  // Whoever puts the notice away goes on with the number.
  await press(page, 'Cerrar aviso');
  // Typed without clicking into the field first: closing the notice has to give the focus back,
  // with the cursor behind the 5. So 0,5 becomes 0,52.
  await page.keyboard.type('2');
  await expect(weight).toHaveValue('0,52');
  await openSheet(page).getByRole('button', { name: 'Agregar' }).click();
  await expect(openSheet(page)).toHaveCount(0);

  await openCharge(page);
  const received = openSheet(page).getByLabel('Monto recibido en efectivo');
  await received.fill('20000');
  await scan(page, '7801234500024');
  // The field sets the dot itself. What matters is that none of the scanned digits were added to
  // the amount.
  await expect(received).toHaveValue('20.000');
  // Whoever wants to add it first has to get back to the cart. Once it was read, the notice leaves room for that.
  await expect(page.getByText('No se agregó Pan amasado')).toBeVisible();
  await press(page, 'Volver a los detalles');
  await expect(openSheet(page)).toHaveAccessibleName('Detalles del pedido');

  await press(page, 'Descuento');
  await page.getByRole('radio', { name: 'Porcentaje %' }).click();
  await field(page, 'Porcentaje (%)').fill('50');
  await field(page, 'Motivo (obligatorio)').fill('Cumpleaños');
  await press(page, 'Autorizar y aplicar');
  await press(page, 'Autoriza Daniela Cárcamo');
  // One digit is there before the scan, and one has to be left after it. The 13 digits of the code
  // may neither fill the entry nor empty it.
  await page.keyboard.type('8');
  await scan(page, '7801234500024');
  await expect(page.getByRole('img', { name: '1 dígitos escritos' })).toBeVisible();
  // Who knows it by heart types as fast as a scanner.
  await page.keyboard.press('Backspace');
  // Speed alone must not make a scan: these four digits have to count as typed, although they come
  // as quickly as those of a code.
  await typeFast(page, '8642');
  await expect(openSheet(page)).toHaveAccessibleName('Detalles del pedido');
  await expect(openSheet(page)).toContainText('− $');
});

test('products are found, run out and come back', async ({ page, demo }) => {
  await openTerminal(page, demo);
  await press(page, 'Buscar producto');
  await page.keyboard.type('arroz');
  await expect(product(page, 'Ave palta')).toHaveCount(0);
  // Held for 600 milliseconds: a long press marks the product as sold out, where a short one would
  // pick it.
  await product(page, 'Arroz graneado').click({ delay: 600 });
  await expect(page.getByText('Agotado acá: Arroz graneado')).toBeVisible();
  await expect(product(page, 'Arroz graneado')).toContainText('Agotado');
  await press(page, 'Deshacer');
  await expect(product(page, 'Arroz graneado')).not.toContainText('Agotado');

  await press(page, 'Bebidas');
  await expect(product(page, 'Agua mineral')).toBeVisible();
});

test('a phone that is turned and turned back shows the same products, as high as before', async ({
  page,
  demo,
}) => {
  const upright = { width: 390, height: 844 };
  await page.setViewportSize(upright);
  await openTerminal(page, demo);
  await press(page, 'Acciones rápidas');
  await press(page, 'Ver en tarjetas');
  const dish = product(page, 'Charquicán');
  const card = () => dish.boundingBox();
  // The wheel scrolls what lies under the pointer, so the pointer has to stand over the products
  // first.
  await page.mouse.move(200, 500);
  // Scrolls a little further in each round until the whole card is in view. The short timeout
  // keeps a round that has not got there from using up the time of the next.
  await expect(async () => {
    await page.mouse.wheel(0, 300);
    await expect(dish).toBeInViewport({ ratio: 1, timeout: 500 });
  }).toPass();
  const before = await card();

  await page.setViewportSize({ width: 844, height: 390 });
  // Part of the card is enough here, as the turned screen is just 390 high.
  await expect(dish).toBeInViewport();
  await page.setViewportSize(upright);
  // The whole box is compared, so the card must be back at the same height and in the same size.
  // Polled, because the layout needs a moment after turning.
  await expect.poll(card).toEqual(before);
});

test('a till that was online for a moment sells alone what nobody has opened on it', async ({
  page,
  demo,
}) => {
  // Makes the choice of options required, so the product cannot be sold without knowing them.
  for (const assignment of demo.state.modifierAssignments.values()) assignment.required = true;
  await openTerminal(page, demo);
  // The till has to have fetched the options by itself, before anybody opened the product. Going
  // offline earlier would leave it without them.
  await untilAnswered(demo, `products/${productId('Barros Luco')}/modifier-bundle`);
  demo.switches.setOffline(true);

  await product(page, 'Barros Luco').click();
  await expect(openSheet(page)).toContainText('Falta elegir: Agregados');
  const avocado = openSheet(page).getByRole('group', { name: 'Palta' });
  await avocado.getByRole('button', { name: 'Agregar uno' }).click();
  await press(page, 'Agregar $9.400');
  await openCharge(page);
  await payInCash(page);
  demo.switches.setOffline(false);
  const sold = () =>
    [...demo.state.orders.values()].map(({ status, items }) => [status, items[0]?.options.length]);
  // Polled, because the sale is sent after the connection is back. A single entry shows that it
  // arrived once, and the 1 in it that the chosen option came along.
  await expect.poll(sold).toEqual([['COMPLETED', 1]]);
});

test('a round that the server refuses stays in the cart until it is taken', async ({
  page,
  demo,
}) => {
  // Stored before the terminal opens, so that it starts with a round for this order.
  const order = await storeRound(page, demo);
  await openTerminal(page, demo);
  await expect(page.getByText(`Agregando ronda a la cuenta #${order.orderNumber}`)).toBeVisible();
  await product(page, 'Ave palta').click();
  // More than one button in the sheet can begin with this word; the last one puts the product into
  // the cart.
  await openSheet(page)
    .getByRole('button', { name: /^Agregar/ })
    .last()
    .click();
  await cartButton(page).click();
  await press(page, 'Cancelar');
  await expect(page.getByText('La ronda no se envió')).toBeVisible();
  // Undoing has to bring back the round together with its account, as the next steps confirm it.
  await press(page, 'Deshacer');
  await cartButton(page).click();

  demo.switches.add({ path: 'pos-orders/*/modify', answer: { status: 503 } });
  await press(page, 'Confirmar ronda');
  // A notice says it, too, and leaves by itself.
  await expect(openSheet(page).getByRole('alert')).toHaveText(/La ronda quedó sin confirmar/);
  await expect(openSheet(page)).toContainText('Ave palta');
  await press(page, 'Confirmar ronda');
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText('Agregando ronda')).toHaveCount(0);
  // The earlier item and the new one. A round that was taken on both attempts would make three.
  expect(demo.state.orders.get(order.id)?.items).toHaveLength(2);
});

test('nothing is sold after the till was closed, until the next one opens', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos-session', 'encargada@boldo.test');
  await press(page, 'Cerrar caja');
  // The till should hold 50.000, so counting 49.000 leaves the 1.000 missing that the terminal
  // reports.
  await openSheet(page).getByLabel('Efectivo contado').fill('49000');
  await press(page, 'Cerrar caja');
  await expect(openSheet(page)).toHaveCount(0);
  await page.getByLabel('Dock').getByRole('button', { name: 'Terminal' }).click();
  await expect(page.getByText('Faltante de $1.000')).toBeVisible();
  await press(page, 'Entendido');
  await press(page, 'Abrir caja');
  await expect(product(page, 'Arroz graneado')).toBeVisible();

  // A colleague closes it in front of a customer, while the live link is down.
  await pickDish(page);
  await openCharge(page);
  // Written straight into the state while the charge is open; the page has to find out once its
  // link has dropped.
  for (const till of demo.state.tills.values()) till.status = 'CLOSED';
  demo.realtime.dropLinks('network');
  await expect(page.getByText('La venta de $8.900 no se terminó de cobrar')).toBeVisible();
  await press(page, 'Abrir caja');
  // No product is picked again: the cart must have outlived the closed till.
  await openCharge(page);
  await payInCash(page);
  // Matching a list also checks its length, so the interrupted attempt may not have left an order
  // of its own.
  expect([...demo.state.orders.values()]).toMatchObject([{ status: 'COMPLETED' }]);
});
