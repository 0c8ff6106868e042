/*
 * Walks two signed-in devices through a bill that is divided by item, charged on both at once, and
 * then changed by a discount. It is made to be looked at: screenshots go to /tmp/h7-shots and the
 * parts and payments to the console, while the steps mostly just wait for the next button. Both
 * devices work on one order, so each stage needs the one before it.
 */
import { productId } from '../demo/seed/catalog';
import { tableId } from '../demo/seed/floor';
import { expect, openSheet, press, storeSession, test } from './fixtures';
import { placeOrder } from './sell';

const dish = (name: string, unitPrice: string, quantity = 1) => ({
  productId: productId(name),
  unitPrice,
  quantity,
});

test('two devices', async ({ page, demo, browser }, info) => {
  test.setTimeout(120_000);
  const device = info.project.name;
  // The project's name is part of the file name, so that runs on several devices do not overwrite
  // each other's pictures.
  const shot = (p: typeof page, name: string) =>
    p.screenshot({ path: `/tmp/h7-shots/${device}-${name}.png` });
  // The items come to 9900 + 8900 + 2 × 5900 + 2990 = 33590.
  const { order, send } = await placeOrder(demo, {
    diningMode: 'DINE_IN',
    tableId: tableId('2'),
    items: [
      dish('Pastel de choclo', '9900.00'),
      dish('Cazuela de vacuno', '8900.00'),
      dish('Ave palta', '5900.00', 2),
      dish('Leche asada', '2990.00'),
    ],
  });
  // A context of its own has its own storage, so that a second person can be signed in beside the
  // first.
  const other = await (
    await browser.newContext({
      viewport: page.viewportSize() ?? undefined,
      baseURL: demo.url,
      hasTouch: true,
      locale: 'es-CL',
      timezoneId: 'America/Santiago',
    })
  ).newPage();
  for (const [p, who] of [
    [page, 'duena@boldo.test'],
    [other, 'caja@boldo.test'],
  ] as const) {
    await storeSession(p, demo, who);
    await p.goto(`/orders/${order.id}`);
    if ((page.viewportSize()?.width ?? 0) < 768) await press(p, 'Cerrar menú');
  }
  await press(page, 'Más acciones de la orden');
  await press(page, 'Dividir por ítem');
  const sheet = openSheet(page);
  // A dish goes to the person selected at that moment: Pastel before Persona 2 is chosen, Cazuela
  // after.
  await sheet.getByRole('button', { name: /Pastel/ }).click();
  await sheet.getByRole('radio', { name: /Persona 2/ }).click();
  await sheet.getByRole('button', { name: /Cazuela/ }).click();
  await press(page, 'Agregar una parte');
  await sheet.getByRole('button', { name: /Ave palta/ }).click();
  await page.waitForTimeout(600);
  // Leche asada is still not assigned, so the picture shows a division that is under way.
  await shot(page, '1-drawing');
  if (device === 'phone') {
    await page.setViewportSize({ width: 844, height: 390 });
    await page.waitForTimeout(500);
    await shot(page, '1-low');
    await page.setViewportSize({ width: 360, height: 640 });
    await page.waitForTimeout(500);
    await shot(page, '1-small');
    // Back to the size the phone began with, before the test goes on.
    await page.setViewportSize({ width: 390, height: 844 });
    await page.waitForTimeout(300);
  }
  await sheet.getByRole('button', { name: /Leche/ }).click();
  await sheet.getByRole('button', { name: /Confirmar división/ }).click();
  await sheet
    .getByRole('button', { name: /^Cobrar \$/ })
    .first()
    .waitFor();
  await page.waitForTimeout(600);
  await shot(page, '2-charging');
  // If the button is not on the screen, the press fails and the same entry is taken from the
  // order's menu.
  await press(other, 'Ver cuenta dividida').catch(async () => {
    await press(other, 'Más acciones de la orden');
    await press(other, 'Ver cuenta dividida');
  });
  const pay = async (p: typeof page, person: string) => {
    // The person ends the button's name, and the $ at the end of the pattern ties it there. The
    // escaped one before it is the currency sign.
    await openSheet(p)
      .getByRole('button', { name: new RegExp(`^Cobrar \\$.*${person}$`) })
      .click();
    await openSheet(p)
      .last()
      .getByRole('radio', { name: /^Débito/ })
      .click();
  };
  await pay(page, 'Persona 1');
  await pay(other, 'Persona 2');
  const go = (p: typeof page) =>
    openSheet(p)
      .last()
      .getByRole('button', { name: /^Cobrar · / })
      .dblclick();
  // Both charge at the same moment, and with a double click. The payments logged below show what
  // the service made of it.
  await Promise.all([go(page), go(other)]);
  await page.waitForTimeout(1500);
  await shot(page, '3-both');
  await shot(other, '3-other');
  const parts = () =>
    [...demo.state.orderSplits.values()].map(({ status, total }) => `${status} ${total}`);
  console.log(
    device,
    parts(),
    order && demo.state.orders.get(order.id)?.payments.map((x) => `${x.amount} ${x.status}`),
  );
  // Sent straight to the service after two parts were charged: 33590 becomes 32590, and the parts
  // no longer fit. The open sheet has to notice by itself and offer to move the rest to the
  // balance.
  await send(`pos-orders/${order.id}/adjustments`, {
    type: 'DISCOUNT',
    mode: 'FIXED',
    value: 1000,
  });
  await sheet.getByRole('button', { name: 'Pasar al saldo' }).waitFor();
  await page.waitForTimeout(400);
  await shot(page, '4-discount');
  await press(page, 'Pasar al saldo');
  await sheet.getByRole('button', { name: 'Cobrar el saldo' }).waitFor();
  await page.waitForTimeout(400);
  await shot(page, '5-balance');
  await press(page, 'Cobrar el saldo');
  await openSheet(page)
    .last()
    .getByRole('radio', { name: /^Débito/ })
    .click();
  await openSheet(page)
    .last()
    .getByRole('button', { name: /^Cobrar · / })
    .click();
  await expect(openSheet(page)).toContainText('Orden cobrada por');
  await page.waitForTimeout(400);
  await shot(page, '6-paid');
  await press(page, 'Listo');
  await page.waitForTimeout(600);
  await shot(page, '7-order');
  console.log(
    device,
    parts(),
    demo.state.orders.get(order.id)?.status,
    demo.state.orders.get(order.id)?.payments.map((x) => `${x.amount} ${x.status}`),
  );
});
