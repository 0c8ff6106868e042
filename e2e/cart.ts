import type { Page } from '@playwright/test';
import { productId } from '#demo/seed/catalog';
import type { Demo } from '#demo/startDemo';
import { expect, openAs, openSheet, press, storeTexts } from './fixtures';
import { placeOrder } from './sell';

/** Leaves the device with a cart that nobody has sent yet. */
export const storeCart = (page: Page, cart: object) =>
  storeTexts(page, {
    'kova-active-order': JSON.stringify({ state: { items: [], ...cart }, version: 0 }),
  });

/** Leaves the device as somebody did who was about to add to an order. Answers that order. */
export async function storeRound(page: Page, demo: Demo) {
  const rice = { productId: productId('Arroz graneado'), unitPrice: '2500.00', quantity: 1 };
  const { order } = await placeOrder(demo, { diningMode: 'DINE_IN', items: [rice] });
  await storeCart(page, { attachedOrder: { id: order.id, orderNumber: order.orderNumber } });
  return order;
}

const SALE_SHEETS = ['ConfigurationDialog', 'CartChargeSheet', 'SaveOrderFaces'];

/** Resolves once a sale needs no network for its sheets. Call it before the app opens. */
export const saleSheetsOf = (page: Page) =>
  Promise.all(
    SALE_SHEETS.map(async (name) => {
      const file = await page.waitForResponse(`**/${name}-*.js`);
      return file.finished();
    }),
  );

export const cartButton = (page: Page) =>
  page.getByLabel('Dock').getByRole('button', { name: /^Carrito/ });

/** Goes on to the payment, and takes it once that is in front. */
export const chargeButton = (page: Page) =>
  openSheet(page).getByRole('button', { name: /^Cobrar · / });

export async function pickDish(page: Page, dish = 'Cazuela de vacuno', price = '$8.900') {
  await press(page, `${dish}, ${price}`);
  await press(page, `Agregar ${price}`);
}

/** Takes the cart as far as the choice between saving and charging. */
export async function openDetails(page: Page) {
  await cartButton(page).click();
  await press(page, 'Continuar');
  await openSheet(page).getByRole('radio', { name: 'Para llevar' }).click();
}

/** Takes the cart as far as the payment. */
export async function openCharge(page: Page) {
  await openDetails(page);
  await chargeButton(page).click();
  await expect(openSheet(page)).toHaveAccessibleName('Cobrar');
}

/** Opens the terminal with one dish, and goes on to its payment. */
export async function startCharge(page: Page, demo: Demo) {
  await openAs(page, demo, '/pos');
  await pickDish(page);
  await openCharge(page);
}

export async function payInCash(page: Page) {
  await press(page, 'Exacto');
  await chargeButton(page).click();
  await expect(openSheet(page)).toHaveCount(0);
}
