/*
 * Checks that a long list of tickets stays right while it is read in pages, refused, changed from
 * elsewhere and filtered. One real sale is copied into the demo's state until there are 45; then
 * the second page is refused, released, and read down to #1. After that the oldest order is
 * cancelled and another one is sold, and both have to show without a reload. The filters and the
 * search at the end rely on those 46 tickets.
 */
import { moveOrder } from '#demo/flows/orderBook';
import type { Demo } from '#demo/startDemo';
import { expect, openAs, press, test } from './fixtures';
import { sell } from './sell';

/** As many sales as make three pages, with #1 as the oldest. */
async function sellAllMorning(demo: Demo) {
  await sell(demo, 1);
  const [first] = demo.state.orders.values();
  if (!first) throw new Error('Nothing was sold.');
  for (let number = 2; number <= 45; number++) {
    const id = `sale-${number}`;
    // The spread is shallow: the copies share the first order's nested objects, and only the id
    // and the number are their own.
    demo.state.orders.set(id, { ...first, id, orderNumber: number });
  }
  return first;
}

test('the tickets of the day stay up to date however far one has read', async ({ page, demo }) => {
  const first = await sellAllMorning(demo);
  demo.switches.add({
    path: 'pos-orders',
    answer: { status: 403 },
    when: ({ query }) => query.page === '2',
    // The list is also read again by itself, once the live link stands.
    times: 10,
  });
  await openAs(page, demo, '/orders/historial', 'caja@boldo.test');
  const ticket = (number: number) =>
    page.getByRole('button', { name: new RegExp(`^#${number}, Para llevar`) });
  await expect(ticket(45)).toBeVisible();
  await expect(page.getByText('Abierta desde las')).toBeVisible();
  await ticket(45).hover();
  // One turn of the wheel may come before the list has grown, so scrolling and looking are
  // repeated together.
  await expect(async () => {
    await page.mouse.wheel(0, 5000);
    await expect(page.getByText('No se pudieron cargar los tickets.')).toBeVisible({
      timeout: 500,
    });
  }).toPass();
  demo.switches.clear();
  const tryAgain = page.getByRole('button', { name: 'Reintentar' });
  await expect(async () => {
    // Not there when the list was read again by itself meanwhile.
    if (await tryAgain.isVisible()) await tryAgain.click({ timeout: 500 });
    await page.mouse.wheel(0, 5000);
    await expect(ticket(1)).toBeInViewport({ timeout: 500 });
  }).toPass();

  // A colleague sells, and cancels the oldest.
  moveOrder(demo, first, 'CANCELLED');
  await sell(demo, 2);
  await expect(ticket(1)).toHaveAccessibleName(/Cancelado/);
  await expect(async () => {
    await page.mouse.wheel(0, -5000);
    await expect(ticket(46)).toBeInViewport({ timeout: 500 });
  }).toPass();

  await press(page, 'Anulados');
  await expect(page.getByText('Ningún ticket coincide con el filtro.')).toBeVisible();
  await press(page, 'Cancelados');
  await expect(ticket(1)).toBeVisible();
  await press(page, 'Todos');
  // The spaces around the number must not keep #46 from being found.
  await page.getByLabel('Buscar por N° de pedido').fill(' 46 ');
  await expect(ticket(45)).toBeHidden();
  await ticket(46).click();
  await expect(page).toHaveURL(/\/orders\/[^/]+$/);
});
