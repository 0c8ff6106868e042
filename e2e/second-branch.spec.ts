import type { Page } from '@playwright/test';
import { amountPaid, totalsOf } from '#demo/flows/pricing';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { variantId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { openTill } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { put } from '#demo/state';
import { chargeButton, openCharge, payInCash, pickDish } from './cart';
import {
  button,
  expect,
  holdBack,
  isPhone,
  openAs,
  openScreen,
  openSheet,
  press,
  storeSession,
  test,
  textsOnDevice,
  untilAnswered,
} from './fixtures';

const STEW = 'Cazuela de vacuno';

async function goTo(page: Page, branch: string) {
  if (isPhone(page)) await press(page, 'Atrás o menú');
  await button(page, 'Cambiar de sucursal').last().click();
  await openSheet(page).getByRole('button', { name: branch }).click();
  await expect(openSheet(page)).toHaveCount(0);
}

/** Where each sale was booked, what it came to, and what was paid. */
const booked = (demo: Demo) =>
  [...demo.state.orders.values()].map((order) => [
    order.locationId,
    Number(totalsOf(order).total),
    amountPaid(order).toNumber(),
  ]);

/** A till and a dearer stew at the beach. */
function openBeach(demo: Demo) {
  openTill(demo, {
    id: 'till at the beach',
    tenantId: RESTAURANT,
    locationId: BRANCHES.beach,
    userId: memberId('duena@boldo.test'),
  });
  put(demo.state.branchPrices, {
    id: 'stew at the beach',
    tenantId: RESTAURANT,
    variantId: variantId(STEW),
    locationId: BRANCHES.beach,
    price: '9900.00',
    isAvailable: true,
  });
}

test('without a network, each branch sells at its own prices only', async ({
  page,
  context,
  demo,
}) => {
  openBeach(demo);
  await openAs(page, demo, '/pos');
  await untilAnswered(demo, `locations/${BRANCHES.center}/payment-methods`);
  await pickDish(page, STEW);

  // The line breaks before the other branch's products have arrived.
  const letThrough = await holdBack(page, '**/api/products?**');
  await goTo(page, 'Boldo Concón');
  await openCharge(page);
  await expect(button(page, 'Exacto')).toBeVisible();
  await context.setOffline(true);
  letThrough();
  await expect(page.getByText(/^Se agregó en otra sucursal/)).toBeVisible();
  await press(page, 'Exacto');
  await chargeButton(page).click();
  await expect(chargeButton(page)).toBeEnabled();
  await openSheet(page).getByRole('button', { name: 'Cerrar' }).click();
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText('No se pudieron cargar los productos.')).toBeVisible();

  await goTo(page, 'Boldo Centro');
  await openCharge(page);
  await payInCash(page);
  await context.setOffline(false);
  await expect.poll(() => booked(demo)).toEqual([[BRANCHES.center, 8900, 8900]]);

  await goTo(page, 'Boldo Concón');
  await expect(button(page, `${STEW}, $9.900`)).toBeVisible();
  // What goes along costs there what it does there, also once the line has broken again.
  await goTo(page, 'Boldo Centro');
  await pickDish(page, STEW);
  await context.setOffline(true);
  await goTo(page, 'Boldo Concón');
  await expect(page.getByText('Cambió el precio de Cazuela de vacuno')).toBeVisible();
  await openCharge(page);
  await payInCash(page);
  await context.setOffline(false);
  await expect
    .poll(() => booked(demo))
    .toEqual([
      [BRANCHES.center, 8900, 8900],
      [BRANCHES.beach, 9900, 9900],
    ]);
});

test('a phone whose battery died in one branch sells in the other, though neither has a network', async ({
  page,
  demo,
}) => {
  openBeach(demo);
  const kept = async (name: string) => (await textsOnDevice(page))[`kova:rq-${name}`];
  await openAs(page, demo, '/pos');
  await untilAnswered(demo, `locations/${BRANCHES.center}/payment-methods`);
  await expect.poll(() => kept('on-sale')).toContain(STEW);
  await expect.poll(() => kept('catalog')).toContain('"payment-methods"');
  await goTo(page, 'Boldo Concón');
  await expect(button(page, `${STEW}, $9.900`)).toBeVisible();
  await expect.poll(() => kept('on-sale')).toContain(BRANCHES.beach);

  await storeSession(page, demo, 'duena@boldo.test', { branchId: BRANCHES.beach });
  demo.switches.setOffline(true);
  await openScreen(page, '/pos');
  await expect(button(page, `${STEW}, $9.900`)).toBeVisible();
  await goTo(page, 'Boldo Centro');
  await pickDish(page, STEW);
  await openCharge(page);
  await payInCash(page);
  demo.switches.setOffline(false);
  await expect.poll(() => booked(demo)).toEqual([[BRANCHES.center, 8900, 8900]]);
});
