/*
 * Changes the catalog behind a till that is already open, and checks what the cashier is told.
 * Each story puts the device into a known state, edits products, menus or branch prices in the
 * demo service's records, and then goes on selling through the steps shared with the other sale
 * tests. The order matters: a change made before the app opens would simply be read with the menu,
 * and no conflict would arise. Where the device has to notice by itself, the browser's clock is
 * moved forward.
 */
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId, groupId, productId, variantId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { cartButton, chargeButton, openCharge, payInCash, pickDish, storeRound } from './cart';
import { expect, openAs, openSheet, press, test } from './fixtures';

test('an option that became obligatory is told at the charge, and chosen in the cart', async ({
  page,
  demo,
}) => {
  const { state } = demo;
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await page.getByRole('button', { name: /^Barros Luco, / }).click();
  await press(page, 'Agregar $7.900');
  // Both ids are needed, as a group may be offered with several products and a product may have
  // several groups.
  const isOffer = (one: { productId: string; modifierGroupId: string }) =>
    one.productId === productId('Barros Luco') && one.modifierGroupId === groupId('Agregados');
  const offer = found([...state.modifierAssignments.values()].find(isOffer), 'the extras');
  // Made obligatory only once the dish is in the cart, so the cart holds a choice that was valid
  // when it was made.
  Object.assign(offer, { required: true });

  await openCharge(page);
  await press(page, 'Exacto');
  await chargeButton(page).click();
  const problem = 'Falta elegir: Agregados. Editalo para seguir.';
  await expect(openSheet(page).getByText(problem)).toBeVisible();
  // The general wording doesn't say which option is missing, so it must not appear beside the
  // precise one.
  await expect(openSheet(page)).not.toContainText('Falta una opción obligatoria');

  // Two steps back, from the payment to the details and from there to the cart, where the dish can
  // be edited.
  await press(page, 'Volver a los detalles');
  await press(page, 'Volver a la orden');
  await expect(openSheet(page).getByRole('group', { name: 'Barros Luco' })).toContainText(problem);
  await press(page, 'Editar Barros Luco');
  // One portion of the extra raises the price from $7.900 to $9.400, and satisfies the group.
  await openSheet(page).getByRole('group', { name: 'Palta' }).getByRole('button').last().click();
  await press(page, 'Guardar $9.400');
  await expect(openSheet(page).getByText(problem)).toHaveCount(0);
  // The way to consume isn't chosen again here: the details have to remember it from the first
  // attempt.
  await press(page, 'Continuar');
  await chargeButton(page).click();
  await payInCash(page);
  expect([...state.orders.values()].at(-1)).toMatchObject({ status: 'COMPLETED' });
});

test('a size that the branch has switched off is named when it is refused', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await page.getByRole('button', { name: /^Agua mineral/ }).click();
  await openSheet(page)
    .getByRole('radio', { name: /^Con gas/ })
    .click();
  await press(page, 'Agregar $1.790');
  const sparkling = variantId('Agua mineral', 'Con gas');
  const { tenantId } = found(demo.state.variants.get(sparkling), 'the water');
  const off = { id: 'off', tenantId, variantId: sparkling, locationId: BRANCHES.center };
  // Switches the size off for one branch only. The variant itself stays as it is, and the device
  // has already put it in the cart.
  demo.state.branchPrices.set('off', { ...off, price: null, isAvailable: false });
  await openCharge(page);
  await press(page, 'Exacto');
  await chargeButton(page).click();
  // Once the device has read the menu again, it says so in its own words.
  await expect(openSheet(page).getByRole('alert')).toHaveText(
    /Agua mineral \(Con gas\)(: No disponible acá\. .* Quítalo del pedido|Esa variante ya no se vende\. Editalo)/,
  );
});

test('a menu that begins marks what it leaves out of the cart, and shows what it has', async ({
  page,
  demo,
}) => {
  const { menus, products } = demo.state;
  // On the half hour, when menus change as a rule, the device asks at another moment.
  demo.clock.set(new Date('2026-05-08T16:10:00Z'));
  // The browser starts from the service's time, and has to do so before the app opens and sets its
  // timers.
  await page.clock.install({ time: demo.clock.now() });
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  // Stays in a category that the coming menu doesn't have. The screen must move on to what there
  // is, rather than remain empty.
  await page.getByRole('button', { name: 'Platos de fondo', exact: true }).first().click();
  const day = found(menus.get(menuId('Carta')), 'the menu');
  const evening = found(menus.get(menuId('Once')), 'the other menu');
  const isCoffee = ({ productId: id }: { productId: string }) =>
    products.get(id)?.categoryId === categoryId('Cafetería');
  // Takes over the schedule of the current menu together with its coffees. This has to happen
  // before that schedule is emptied below, or neither menu would apply.
  Object.assign(evening, {
    products: day.products.filter(isCoffee),
    schedules: day.schedules,
  });
  Object.assign(day, { schedules: [] });

  // Nothing tells the device: a plan may begin at any time.
  await page.clock.fastForward('05:10');
  await expect(page.getByRole('button', { name: /^Espresso, / })).toBeVisible();
  // The stew was added under the earlier menu. It stays in the cart, marked with the name of the
  // menu that now applies, and the cashier removes it.
  await cartButton(page).click();
  await expect(openSheet(page).getByRole('group', { name: 'Cazuela de vacuno' })).toContainText(
    'No está en la carta «Once», que rige ahora. Quitalo del pedido.',
  );
});

test('the first dishes that the office enters appear at the till that waits for them', async ({
  page,
  demo,
}) => {
  // Remembers which products were active before switching them off, so that those which were
  // inactive already don't come back later.
  const products = [...demo.state.products.values()].filter(({ isActive }) => isActive);
  for (const product of products) product.isActive = false;
  demo.state.menus.clear();
  await page.clock.install({ time: demo.clock.now() });
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await expect(page.getByText('Sin productos')).toBeVisible();
  for (const product of products) product.isActive = true;
  // Eleven seconds are enough for an empty till to ask again, without a reload or a press.
  await page.clock.fastForward('00:11');
  await pickDish(page);
});

test('a round tells at once what costs more by now, and what is not sold any more', async ({
  page,
  demo,
}) => {
  const { state } = demo;
  const dish = found(state.products.get(productId('Cazuela de vacuno')), 'the dish');
  // Puts an order with one portion of rice into the service and attaches the device to it, so what
  // is picked next becomes a further round.
  const order = await storeRound(page, demo);
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  // Withdrawn while it lies in the cart. The round is refused with the reason beside the dish, and
  // the sheet stays open.
  dish.isActive = false;
  await cartButton(page).click();
  await press(page, 'Confirmar ronda');
  await expect(openSheet(page)).toContainText('Ya no se vende. Quitalo del pedido.');

  dish.isActive = true;
  // Raises the price above the $8.900 that the cart was filled with. Unlike a dish no longer sold,
  // this doesn't stop the round: it is sent, and the change is announced.
  Object.assign(state.variants.get(variantId('Cazuela de vacuno')) ?? {}, { price: '9500.00' });
  await press(page, 'Confirmar ronda');
  await expect(page.getByText('Cambió el precio de Cazuela de vacuno')).toBeVisible();
  await expect(openSheet(page)).toHaveCount(0);
  // The rice and the stew. A round that was sent in spite of the refusal would make it three.
  expect(state.orders.get(order.id)?.items).toHaveLength(2);
});
