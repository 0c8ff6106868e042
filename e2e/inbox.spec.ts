import type { Page } from '@playwright/test';
import { placeOnlineOrder } from '../demo/flows/guests';
import type { OnlineOrder } from '../demo/records/sales';
import { expect, loseAnswer, openSheet, press, storeSession, test } from './fixtures';
import { sell } from './sell';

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
  for (let before = 0; before < 51; before++) order('ONLINE').status = 'CANCELLED';
  const early = [order('ONLINE'), order('QR', '5'), order('KIOSK')];
  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto('/orders');
  const isPhone = (page.viewportSize()?.width ?? 0) < 768;
  if (isPhone) await press(page, 'Cerrar menú');
  await expect(page.getByText('3 por aceptar · 1 en curso')).toBeVisible();

  await context.setOffline(true);
  const late = [order('QR', '2'), order('ONLINE')];
  await context.setOffline(false);
  await expect(page.getByText('5 por aceptar · 1 en curso')).toBeVisible();

  const all = [...early, ...late];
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
  if (!isPhone) {
    await saleOf(page, first).click({ button: 'right' });
    await expect(openSheet(page)).toContainText('Barros Luco');
    await page.keyboard.press('Escape');
  }
  await saleOf(page, first).click();
  await expect(page.getByText('Total de la orden')).toBeVisible();
});
