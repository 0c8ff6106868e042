/*
 * Drives the cashier's screen of online orders in a browser against an in-memory demo. Orders are
 * placed straight into the demo, handled through the page, and checked both in what the page shows
 * and in the sales the demo holds afterwards. The steps of the long first test share one page and
 * one demo, so they depend on each other: the place of a sale in the list comes from the order in
 * which the earlier steps made it. Lost answers and double clicks are put in on purpose, to show
 * that nothing is sold, charged or handed over twice.
 */
import type { Page } from '@playwright/test';
import { placeOnlineOrder } from '#demo/flows/guests';
import type { OnlineOrder } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import type { Demo } from '#demo/startDemo';
import { stumbleAfter } from '#tests/stumbleAfter';
import type { BranchSettings } from '@/domain/branches/types';
import {
  button,
  expect,
  isPhone,
  loseAnswer,
  openAs,
  openSheet,
  press,
  stopClock,
  test,
} from './fixtures';
import { timesPaid } from './sell';

test.use({ printsElsewhere: true });

type Wish = Partial<Parameters<typeof placeOnlineOrder>[1]>;

/**
 * The wish is spread last, so items given there replace the default dish instead of joining it.
 * Without any, the order comes to the $7.900 that the charge buttons show.
 */
const order = (demo: Demo, wish: Wish = {}) =>
  placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }], ...wish });

/**
 * The accessible name has to begin with the code and a comma. The anchor and the comma keep a code
 * from matching a longer one that contains it.
 */
const cardOf = (page: Page, { shortCode }: Pick<OnlineOrder, 'shortCode'>) =>
  page.getByRole('button', { name: new RegExp(`^${shortCode}, `) });

/**
 * Changes the branch's settings in place, and rules that aren't named keep their value.
 */
const setRules = (demo: Demo, rules: BranchSettings) =>
  Object.assign(demo.state.branches.get(BRANCHES.center)?.settings ?? {}, rules);

/**
 * A Map keeps the order of insertion, so the sale accepted first is at index 0. The payment counts
 * and the hand-over below rely on that.
 */
const sales = (demo: Demo) => [...demo.state.orders.values()];

test('a lunch of online orders: accepted, paid, turned down and handed over, each once', async ({
  page,
  demo,
}) => {
  const table = order(demo, { channel: 'QR', diningMode: 'DINE_IN', table: '5' });
  const web = order(demo, { paymentStatus: 'PAID' });
  const kiosk = order(demo, { channel: 'KIOSK' });
  // With prepayment on, the kiosk's order can't be accepted before it is paid, which the first
  // step checks.
  setRules(demo, { kioskOrderFlow: 'PREPAY' });
  const transfer = order(demo, { paymentStatus: 'PENDING' });
  // Written on the very object that was returned. The test relies on the demo working with that
  // same object, here and when it reads the rejection further down.
  transfer.paymentMethodId = 'transfer';
  const unwanted = order(demo, { items: [{ product: 'Pastel de choclo' }] });
  // Somebody has switched it off since.
  Object.assign(demo.state.products.get(productId('Pastel de choclo')) ?? {}, { isActive: false });
  await page.clock.install();
  await openAs(page, demo, '/pos-online-orders');

  const card = (wanted: OnlineOrder) => cardOf(page, wanted);
  const open = async (wanted: OnlineOrder) => {
    await card(wanted).click();
    await expect(page.getByRole('heading', { name: wanted.shortCode ?? '' })).toBeVisible();
  };

  await test.step('two are accepted from their rows, one with a lost answer', async () => {
    // The address holds the id of one order, so the other order's acceptance gets its answer.
    await loseAnswer(page, `**/online-orders/${web.id}/convert`);
    // The card is a button itself and the one for accepting stands beside it, so the search starts
    // from their common parent.
    const accept = (wanted: OnlineOrder) =>
      card(wanted).locator('..').getByRole('button', { name: 'Aceptar pedido' });
    await accept(web).click();
    await accept(table).click();
    await expect(card(web)).toHaveAccessibleName(/En cocina/);
    await expect(card(table)).toHaveAccessibleName(/En cocina/);
    // Two accepted orders make two sales, so the lost answer has not led to a second sale of the
    // same order.
    expect(sales(demo)).toHaveLength(2);
    await expect(card(kiosk)).toContainText('Sin pagar');
    await expect(accept(kiosk)).toHaveCount(0);
  });

  await test.step('the kiosk pays first, and its order is cooked', async () => {
    await open(kiosk);
    await press(page, 'Cobrar $7.900');
    await openSheet(page).getByText('Efectivo').click();
    await loseAnswer(page, '**/collect-prepay');
    // A double click and a lost answer at once: both could charge a second time, and the counts
    // below allow for one payment.
    await openSheet(page).getByRole('button', { name: 'Cobrar $7.900' }).dblclick();
    await openSheet(page).getByRole('button', { name: 'Listo' }).click();
    await press(page, 'Marcar listo');
    await expect(page.getByText('Ahora: Lista')).toBeVisible();
    // In order of acceptance: the web order was paid online, the table hasn't paid yet, and the
    // kiosk has paid once.
    expect(sales(demo).map(timesPaid)).toEqual([1, 0, 1]);
    // The next step opens its order from the list, so the page has to return there.
    await page.goBack();
  });

  await test.step('a transfer has arrived', async () => {
    await open(transfer);
    await press(page, 'Confirmar transferencia');
    await expect(card(transfer)).toHaveAccessibleName(/En cocina/);
  });

  await test.step('one is turned down', async () => {
    const off = 'Ya no está a la venta: Pastel de choclo';
    await expect(card(unwanted)).toContainText(off);
    await open(unwanted);
    // The same words may stand in the row and in the opened order, and a locator that matches
    // twice would fail.
    await expect(page.getByText(off).last()).toBeVisible();
    await press(page, 'Rechazar pedido');
    // The spaces around the reason are there to be trimmed: the record is expected to hold it
    // without them.
    await page.getByLabel('Motivo del rechazo').fill('  Sin stock ');
    await loseAnswer(page, '**/reject');
    // Held sideways, a phone has no place for a notice beside the field and the button.
    const upright = page.viewportSize();
    if (upright && isPhone(page)) await page.setViewportSize({ width: 740, height: 360 });
    // Another order comes in just to raise its notice while the rejection is being confirmed.
    order(demo);
    await expect(page.getByText('Nuevo pedido online')).toBeVisible();
    // Its notice stays for longer than anybody waits.
    await button(page, 'Confirmar rechazo').click({ timeout: 15_000 });
    // The next one leaves by itself, however long a busy machine takes to look at it.
    await stopClock(page);
    const notice = page.getByText('Pedido rechazado');
    const isInPlace = async () => {
      // The page's clock moves 50 ms with each look. The notice ages no faster than it is looked
      // at, so a slow machine can't miss it.
      await page.clock.runFor(50);
      if (!(await notice.isVisible())) return false;
      // There it stands in the header, and the rows below are free.
      return !isPhone(page) || Number((await notice.boundingBox())?.y) < 60;
    };
    await expect.poll(isInPlace, { intervals: [50] }).toBe(true);
    // The later steps need the app's timers to run by themselves again.
    await page.clock.resume();
    if (upright) await page.setViewportSize(upright);
    expect(unwanted).toMatchObject({ status: 'CANCELLED', rejectedReason: 'Sin stock' });
  });

  await test.step('a customer shows their code at the counter', async () => {
    const scan = async (code: string) => {
      await page.getByLabel('Código o número del pedido').fill(code);
      await press(page, 'Buscar');
    };
    await press(page, 'Escanear retiro');
    // No order in this test has this code, so the search has to say that it found nothing.
    await scan('0b1c2d3e4f5061728394a5b6c7d8e9f0');
    await expect(page.getByText('No se encontró un pedido con ese QR.')).toBeVisible();
    await scan(kiosk.shortCode ?? '');
    await openSheet(page).getByRole('button', { name: 'Entregar' }).dblclick();
    await expect(page.getByText(/^Orden #\d+ entregada ✓$/)).toBeVisible();
    // Index 2 is the kiosk's sale, the third to be made, after the web order and the table.
    expect(sales(demo)[2]?.status).toBe('COMPLETED');
    // Web, table, kiosk and transfer. Neither the rejected order nor the one that came in
    // meanwhile has become a sale.
    expect(sales(demo)).toHaveLength(4);
  });
});

test('an order that comes in is in sight for whoever looks at the top of a long list', async ({
  page,
  demo,
}) => {
  // The orders are closed before the app opens, so that it starts with a long list of them.
  for (const closed of Array.from({ length: 12 }, () => order(demo))) closed.status = 'CANCELLED';
  await openAs(page, demo, '/pos-online-orders');
  // Waits until the list is there. Otherwise the next order could be part of the first load
  // instead of coming in later.
  await expect(page.getByText('Cerrados')).toBeVisible();
  const wanted = order(demo);
  // Being visible wouldn't be enough, since that also holds for a row further down that nobody has
  // scrolled to.
  await expect(cardOf(page, wanted)).toBeInViewport();
  await expect(page.getByText('Requieren acción')).toBeInViewport();
});

test('accepted orders are charged and cancelled, and the list behind them follows', async ({
  page,
  demo,
}) => {
  const eaten = order(demo, { channel: 'QR', diningMode: 'DINE_IN', table: '5' });
  const regretted = order(demo);
  // Whoever serves a table closes its sale by hand.
  setRules(demo, { posOrderCompletionMode: 'MANUAL' });
  await openAs(page, demo, '/pos-online-orders');
  for (const wanted of [eaten, regretted]) {
    const row = cardOf(page, wanted);
    await row.locator('..').getByRole('button', { name: 'Aceptar pedido' }).click();
    await expect(row).toHaveAccessibleName(/En cocina/);
  }

  await cardOf(page, eaten).click();
  await press(page, 'Cobrar $7.900');
  await openSheet(page).getByRole('button', { name: 'Exacto' }).click();
  await openSheet(page).getByRole('button', { name: 'Cobrar · $7.900' }).click();
  await expect(page.getByText('Orden cobrada por $7.900.')).toBeVisible();
  await openSheet(page).getByRole('button', { name: 'Listo' }).click();
  await expect(page.getByText('Pago: Pagado')).toBeVisible();
  await press(page, 'Marcar listo');
  await expect(page.getByText('Ahora: Lista')).toBeVisible();
  // The second click must not carry the order past its delivery: the sale still has to be
  // completed by hand below.
  await button(page, 'Entregar').dblclick();
  await expect(page.getByText('Ahora: Entregada')).toBeVisible();
  await press(page, 'Completar venta');
  await expect(page.getByText(/ya está completada: no queda estado por mover/)).toBeVisible();
  await page.goBack();
  await expect(cardOf(page, eaten)).toHaveAccessibleName(/Cerrado/);

  await cardOf(page, regretted).click();
  await press(page, 'Cancelar pedido');
  await page.getByLabel('Motivo de la cancelación').fill('Se arrepintió');
  // Set just before the cancellation is confirmed and cleared once its result shows, so that the
  // steps before and after run undisturbed.
  stumbleAfter(demo.switches, { path: 'pos-orders/*/cancel' });
  await press(page, 'Confirmar cancelación');
  await expect(page.getByText(/ya está cancelada: no queda estado por mover/)).toBeVisible();
  demo.switches.clear();
  await page.goBack();
  await expect(cardOf(page, regretted)).toHaveAccessibleName(/Cancelado/);
  // Cancelling one order leaves the other in the list.
  await expect(cardOf(page, eaten)).toBeVisible();
});
