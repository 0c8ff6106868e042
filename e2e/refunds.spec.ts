/*
 * Gives money back for paid orders and checks the amount the form proposes, the refunds stored and
 * the cash the till expects. Each test first sells through the demo, then opens the refunds as the
 * same member of staff and works in the sheet of order #1. Between them they cover a part of an
 * order, taxes added on top of the price, and a discount that doesn't divide evenly.
 */
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { taxRateId } from '#demo/seed/taxRates';
import { expect, holdBack, openAs, openSheet, press, test } from './fixtures';
import { pay, placeOrder, sell } from './sell';

const PHOTO = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

test('part of a lunch goes back in cash, once, and the till expects less', async ({
  page,
  demo,
}) => {
  // The outer await places the order and yields a function; calling that one takes the payment.
  await (await sell(demo, 3))();
  // The settings change between the two sales, so the second order is paid for but not completed
  // by its payment.
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    requireRefundEvidence: true,
    posOrderCompletionMode: 'MANUAL',
  });
  // Paid, and still in the kitchen.
  await (await sell(demo, 1))();
  await openAs(page, demo, '/pos-refunds', 'encargada@boldo.test');
  await expect(page.getByRole('button', { name: '#2, Reembolsable' })).toBeVisible();
  await press(page, '#1, Reembolsable');
  const sheet = openSheet(page);
  const submit = sheet.getByRole('button', { name: 'Procesar reembolso' });
  // With the reason filled in, the missing photo is what still keeps the button disabled.
  await sheet.getByLabel('Motivo (obligatorio)').fill('Un completo llegó frío');
  // Here nobody gives money back without a photo.
  await expect(submit).toBeDisabled();
  const addPhoto = async () => {
    // The wait for the file chooser starts before the press. Started afterwards, it could miss the
    // event.
    const picture = page.waitForEvent('filechooser');
    await press(page, 'Agregar foto');
    await (await picture).setFiles({ name: 'completo', mimeType: 'image/png', buffer: PHOTO });
  };
  await addPhoto();
  await expect(sheet.getByRole('button', { name: 'Quitar foto' })).toBeVisible();
  await expect(submit).toBeEnabled();
  // The money doesn't go back without the one that is still on its way.
  const letThrough = await holdBack(page, '**/media/upload*');
  await addPhoto();
  // The first photo already meets the rule, so it is the upload under way that disables the button
  // here.
  await expect(submit).toBeDisabled();
  letThrough();
  await expect(submit).toBeEnabled();
  // Three completos at 3500 make 10500, so this is one peso more than was paid.
  await sheet.getByLabel(/^Monto/).fill('10501');
  await expect(submit).toBeDisabled();
  // Nobody can give half a peso back.
  await sheet.getByLabel(/^Monto/).fill('3.500,5');
  await expect(sheet.getByText('Va un número entero.')).toBeVisible();
  await expect(submit).toBeDisabled();
  // Decimals are accepted when they are zero, and the dots for thousands are left out of the
  // stored 3500.00.
  await sheet.getByLabel(/^Monto/).fill('3.500,00');

  // The answer is lost after a delay, and the second click falls within it. Neither the click nor
  // a repeated request may pay out twice.
  demo.switches.add({ path: 'pos-orders/*/payments/*/refund', lose: 'answer', delayMs: 300 });
  await submit.dblclick();
  await expect(page.getByText('Reembolso procesado')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  const refunds = [...demo.state.refunds.values()];
  expect(refunds).toHaveLength(1);
  expect(refunds[0]).toMatchObject({
    amount: '3500.00',
    paymentMethodId: paymentMethodId('Efectivo'),
    evidenceUrls: Array.from({ length: 2 }, () => expect.stringContaining('/media/files/')),
  });

  await openAs(page, demo, '/pos-session', 'encargada@boldo.test');
  // The till started with 50000, took 14000 for the four completos and gave back 3500, which
  // leaves 60500.
  await expect(page.getByText('$60.500', { exact: true })).toBeVisible();
});

test('where taxes come on top, each dish goes back with its own', async ({ page, demo }) => {
  // Prices now come without tax. The salad is made exempt and stays at 3900, while 19% on 7900
  // makes 9401, so the order costs 13301.
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, { taxMode: 'EXCLUSIVE' });
  const salad = demo.state.products.get(productId('Ensalada chilena'));
  Object.assign(salad ?? {}, { taxRateId: taxRateId(RESTAURANT, 'Exento') });
  const dish = (name: string, unitPrice: string) => ({
    productId: productId(name),
    unitPrice,
    quantity: 1,
  });
  const items = [dish('Ensalada chilena', '3900.00'), dish('Barros Luco', '7900.00')];
  const { order, send } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
  // The order is split over two payments that add up to 13301, so neither covers it alone.
  await pay(send, order.id, 10_000, 'Efectivo');
  await pay(send, order.id, 3301, 'Débito');

  await openAs(page, demo, '/pos-refunds', 'encargada@boldo.test');
  await press(page, '#1, Reembolsable');
  const sheet = openSheet(page);
  const more = (name: string) =>
    sheet.getByRole('group', { name }).getByRole('button', { name: 'Más' });
  const amount = sheet.getByLabel(/^Monto/);
  await sheet.getByRole('radio', { name: /^Efectivo/ }).click();
  await more('Ensalada chilena').click();
  await expect(amount).toHaveValue('3.900');
  await more('Barros Luco').click();
  await expect(amount).toHaveValue('13.301');
  // That payment can't give back all of it.
  await expect(amount).toBeEditable();
  // The first "Menos" takes the salad off again. The 9401 left fits into the 10000 paid in cash,
  // so the amount is fixed by the dishes once more.
  await sheet.getByRole('button', { name: 'Menos' }).first().click();
  await expect(amount).toHaveValue('9.401');
  await expect(amount).not.toBeEditable();
});

test('three cheaper completos go back one by one, and nothing is left of what was paid', async ({
  page,
  demo,
}) => {
  // Three at 3500 less the discount of 2000 leave 8500, and a third of that is 2833.33.
  const completo = { productId: productId('Completo italiano'), unitPrice: '3500.00', quantity: 3 };
  const { order, send } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items: [completo] });
  const orderItemId = order.items[0].id;
  const discount = { type: 'DISCOUNT', mode: 'FIXED', value: 2000, orderItemId };
  await send(`pos-orders/${order.id}/adjustments`, discount);
  await pay(send, order.id, 8500, 'Efectivo');

  await openAs(page, demo, '/pos-refunds', 'encargada@boldo.test');
  const sheet = openSheet(page);
  // The order has to stay refundable under the same name until the last piece. The sheet must be
  // gone before the next round opens it again.
  for (const _completo of [1, 2, 3]) {
    await press(page, '#1, Reembolsable');
    await sheet.getByRole('button', { name: 'Más' }).click();
    await sheet.getByLabel('Motivo (obligatorio)').fill('Llegó frío');
    await sheet.getByRole('button', { name: 'Procesar reembolso' }).click();
    await expect(sheet).toHaveCount(0);
  }
  const refunds = [...demo.state.refunds.values()];
  // The first two are rounded down and the last takes what is left, so the sum is exactly 8500 and
  // the order counts as refunded.
  expect(refunds.map(({ amount }) => amount)).toEqual(['2833.00', '2833.00', '2834.00']);
  expect(demo.state.orders.get(order.id)?.status).toBe('REFUNDED');
});
