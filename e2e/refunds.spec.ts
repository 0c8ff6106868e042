import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { expect, openAs, openSheet, press, test } from './fixtures';
import { sell } from './sell';

const PHOTO = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

test('part of a lunch goes back in cash, once, and the till expects less', async ({
  page,
  demo,
}) => {
  await (await sell(demo, 3))();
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
  await sheet.getByLabel(/^Monto/).fill('10501');
  await sheet.getByLabel('Motivo (obligatorio)').fill('Un completo llegó frío');
  const picture = page.waitForEvent('filechooser');
  await press(page, 'Agregar foto');
  await (await picture).setFiles({ name: 'completo', mimeType: 'image/png', buffer: PHOTO });
  await expect(sheet.getByRole('button', { name: 'Quitar foto' })).toBeVisible();
  await expect(submit).toBeDisabled();
  // Nobody can give half a peso back.
  await sheet.getByLabel(/^Monto/).fill('3.500,5');

  demo.switches.add({ path: 'pos-orders/*/payments/*/refund', lose: 'answer', delayMs: 300 });
  await submit.dblclick();
  await expect(page.getByText('Reembolso procesado')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  const refunds = [...demo.state.refunds.values()];
  expect(refunds).toHaveLength(1);
  expect(refunds[0]).toMatchObject({
    amount: '3500.00',
    paymentMethodId: paymentMethodId('Efectivo'),
    evidenceUrls: [expect.stringContaining('/media/files/')],
  });

  await openAs(page, demo, '/pos-session', 'encargada@boldo.test');
  await expect(page.getByText('$60.500', { exact: true })).toBeVisible();
});
