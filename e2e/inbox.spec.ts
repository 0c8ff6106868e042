/*
 * Tests the list of incoming orders, where an online order turns into a sale once it is accepted.
 * The first test lets orders pour in from several channels, with a broken line and a lost answer;
 * the second has two counters and a kitchen work on the same three orders up to payment and
 * handover. cardOf finds an order before it is accepted and saleOf the sale after it, so the
 * change from one to the other shows that accepting worked. The records in demo.state then prove
 * that nothing was made or paid twice.
 */
import type { Page } from '@playwright/test';
import { placeOnlineOrder } from '#demo/flows/guests';
import type { OnlineOrder } from '#demo/records/sales';
import { expect, isPhone, loseAnswer, openAs, openSheet, press, test } from './fixtures';
import { sell, timesPaid } from './sell';

/**
 * The accept button is not inside this card but beside it, which is why the tests step up to the
 * parent before they look for it.
 */
const cardOf = (page: Page, { shortCode }: OnlineOrder) =>
  page.getByRole('button', { name: new RegExp(`^${shortCode}, `) });

/** The card of the sale that it has become. */
const saleOf = (page: Page, { shortCode }: OnlineOrder) =>
  page.getByRole('button', { name: new RegExp(`^#.*Pedido ${shortCode}`) });

test('a lunch rush: orders from everywhere are accepted, each once, and none stays unseen', async ({
  page,
  context,
  demo,
}) => {
  await sell(demo, 2);
  const order = (channel: OnlineOrder['channel'], table?: string) =>
    placeOnlineOrder(demo, {
      items: [{ product: 'Barros Luco' }],
      channel,
      ...(table && { table, diningMode: 'DINE_IN' as const }),
    });
  // The cancelled orders are placed first and outnumber the open ones by far. The counts below
  // must still find the three that wait.
  for (let before = 0; before < 51; before++) order('ONLINE').status = 'CANCELLED';
  const early = [order('ONLINE'), order('QR', '5'), order('KIOSK')];
  await openAs(page, demo, '/orders');
  await expect(page.getByText('3 por aceptar · 1 en curso')).toBeVisible();

  // These two orders arrive while the page has no connection. It has to catch up by itself once
  // the line is back.
  await context.setOffline(true);
  const late = [order('QR', '2'), order('ONLINE')];
  await context.setOffline(false);
  await expect(page.getByText('5 por aceptar · 1 en curso')).toBeVisible();

  const all = [...early, ...late];
  // One of the five answers is lost. Its order must still show up as a sale, and only once: five
  // accepted and the one sold before make the 6 records counted below.
  await loseAnswer(page, `**/online-orders/${early[1]?.id}/convert`);
  for (const one of all) {
    const accept = cardOf(page, one).locator('..').getByRole('button', { name: 'Aceptar pedido' });
    await accept.click();
  }
  for (const one of all) await expect(saleOf(page, one)).toBeVisible();
  await expect(page.getByText('6 en curso')).toBeVisible();
  expect([...demo.state.orders.values()]).toHaveLength(6);
  await expect(page.getByText(/^Hay más pedidos por cargar/)).toBeHidden();

  // A filter without an order can be left again.
  await press(page, 'Listos');
  await expect(page.getByText('No hay pedidos: listos.')).toBeVisible();
  await press(page, 'Todos los estados');
  await page.getByRole('button', { name: /^QR mesa, / }).click();
  await press(page, 'En cocina');
  await expect(saleOf(page, early[0] as OnlineOrder)).toBeHidden();
  await page.getByRole('button', { name: /^Todos, \d/ }).click();

  const [first] = early;
  if (!first) return;
  // The right click is tried only where the screen is not a phone's.
  if (!isPhone(page)) {
    await saleOf(page, first).click({ button: 'right' });
    await expect(openSheet(page)).toContainText('Barros Luco');
    await page.keyboard.press('Escape');
  }
  await saleOf(page, first).click();
  await expect(page.getByText('Total de la orden')).toBeVisible();
});

/**
 * Types the pickup code instead of scanning it and leaves the sheet open, so that the caller goes
 * on from there.
 */
async function showCode(page: Page, { pickupToken }: OnlineOrder) {
  await press(page, 'Escanear retiro');
  await page.getByLabel('Código o número del pedido').fill(pickupToken);
  await press(page, 'Buscar');
  await expect(openSheet(page)).toContainText('Revisar retiro');
}

test('what was ordered is paid, cooked and handed over once, with a colleague at the same counter', async ({
  page,
  openDevice,
  demo,
}) => {
  const items = [{ product: 'Barros Luco' }, { product: 'Ave palta' }];
  const paid = placeOnlineOrder(demo, { items, paymentStatus: 'PAID' });
  const unpaid = placeOnlineOrder(demo, { items });
  const transfer = placeOnlineOrder(demo, { items, paymentStatus: 'PENDING' });
  transfer.paymentMethodId = 'transfer';
  const all = [paid, unpaid, transfer];
  // A function, because an order gets the id of its sale only when it is accepted. Until then its
  // place in the list is undefined.
  const sales = () => all.map((one) => demo.state.orders.get(one.convertedToPosOrderId ?? ''));

  await openAs(page, demo, '/orders');
  const colleague = await openDevice();
  await openAs(colleague, demo, '/orders', 'caja@boldo.test');
  const accept = (at: Page, one: OnlineOrder) =>
    cardOf(at, one).locator('..').getByRole('button', { name: 'Aceptar pedido' });
  await expect(accept(page, paid)).toBeVisible();

  // The line is down for one of them. A single notice says so, and the other one goes on.
  await page.context().setOffline(true);
  await accept(page, paid).click();
  await accept(page, unpaid).click();
  // Once the button can be pressed again, the failed try is over, and the notices can be counted.
  await expect(accept(page, unpaid)).toBeEnabled();
  await expect(page.getByText('No llegó la respuesta')).toHaveCount(1);
  await accept(colleague, paid).click();
  await expect(saleOf(colleague, paid)).toBeVisible();
  await page.context().setOffline(false);
  // Nobody presses again on this page for the paid order: the colleague's acceptance has to reach
  // it when the line returns.
  await expect(saleOf(page, paid)).toBeVisible();
  await accept(page, unpaid).click();
  await expect(page.getByText('Transferencia por confirmar')).toBeVisible();
  await cardOf(page, transfer).click();
  await press(page, 'Confirmar transferencia');
  await expect(saleOf(page, transfer)).toBeVisible();

  const kitchen = await openDevice();
  await openAs(kitchen, demo, '/kds', 'cocina@boldo.test');
  // The numbers are the orders still left after each round. Waiting for them keeps first() from
  // hitting the order that was just finished.
  for (const left of [2, 1, 0]) {
    await kitchen.getByRole('button', { name: 'Todo listo' }).first().click();
    await kitchen.getByRole('alertdialog').getByRole('button', { name: 'Todo listo' }).click();
    await expect(kitchen.getByRole('button', { name: 'Todo listo' })).toHaveCount(left);
  }
  // Two lines in each sale, as ordered: accepting at two counters has not doubled any.
  expect(sales().map((sale) => [sale?.status, sale?.items.length])).toEqual(
    Array(3).fill(['READY', 2]),
  );

  await showCode(page, paid);
  await openSheet(page).getByRole('button', { name: 'Entregar' }).click();
  await expect(page.getByText(/^Orden #\d+ entregada ✓$/)).toBeVisible();
  await showCode(colleague, paid);
  await expect(openSheet(colleague)).toContainText('Este pedido ya está cerrado');
  await openSheet(colleague).getByRole('button', { name: 'Cerrar' }).click();

  await showCode(colleague, unpaid);
  await expect(openSheet(colleague)).toContainText('Sin pagar');
  await openSheet(colleague).getByRole('button', { name: 'Ver detalle' }).click();
  await press(colleague, 'Cobrar $13.800');
  await openSheet(colleague).getByRole('button', { name: 'Exacto' }).click();
  await openSheet(colleague).getByRole('button', { name: 'Cobrar · $13.800' }).click();
  await openSheet(colleague).getByRole('button', { name: 'Listo' }).click();
  await showCode(page, unpaid);
  await expect(openSheet(page)).toContainText('Pagado');
  // One payment each, whether it was paid online, at the counter or by a confirmed transfer.
  expect(sales().map((sale) => sale && timesPaid(sale))).toEqual([1, 1, 1]);
});
