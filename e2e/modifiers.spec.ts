/*
 * Sets up a pizza's choices on the owner's screen and then orders it straight from the demo, to
 * show that those settings decide the price and what is refused. The shared credits come first,
 * since the toppings group is tied to them later. Dough, ingredients and toppings follow as three
 * groups with different rules, and the orders at the end put them all to use at once.
 */
import type { Page } from '@playwright/test';
import { optionId, productId } from '#demo/seed/catalog';
import type { Demo } from '#demo/startDemo';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import { expect, loseAnswer, openAs, openSheet, press, test } from './fixtures';
import { placeOrder } from './sell';

const PIZZA = productId('Pizza de la casa');

/**
 * Leaves the form open with the group chosen; nothing is assigned until `submit` is called.
 */
async function chooseGroup(page: Page, name: string) {
  await page.getByRole('button', { name: 'Asignar grupo' }).first().click();
  await page.getByText('Elegí un grupo').click();
  await press(page, name);
}

/** With two quick taps. */
const submit = (page: Page, name: string) =>
  openSheet(page).getByRole('button', { name }).dblclick();

/**
 * Serves for the assigned groups and also for the boxes of exceptions, such as `Delivery`. The
 * exact name keeps longer ones out.
 */
const card = (page: Page, name: string) => page.getByRole('group', { name, exact: true });

async function chooseRule(page: Page, label: string) {
  await press(page, 'Cambiar Regla de selección');
  await press(page, label);
}

/**
 * Orders one pizza without the page, and answers with its total or, if it is refused, with the
 * error code. That way a single `toBe` can check either outcome.
 */
async function sellPizza(demo: Demo, diningMode: DiningMode, optionIds: string[]) {
  const options = optionIds.map((modifierOptionId) => ({ modifierOptionId }));
  const pizza = { productId: PIZZA, unitPrice: '8900.00', quantity: 1, options };
  const { order } = await placeOrder(demo, { diningMode, items: [pizza] });
  return order.errorCode ?? Number(order.total);
}

test('a pizza with two toppings included costs what its owner set up', async ({ page, demo }) => {
  await openAs(page, demo, `/catalog/${PIZZA}/modifiers`);
  await press(page, 'Créditos compartidos · opcional');
  await press(page, 'Crear cupo');
  await page.getByLabel('Nombre*').fill('Dos a elección');
  await page.getByLabel('Créditos incluidos*').fill('2');
  await loseAnswer(page, '**/credit-pools');
  await submit(page, 'Crear cupo');
  // Two taps and a lost answer must still leave one pool, not two and not none.
  await expect(page.getByRole('button', { name: 'Créditos compartidos · 1' })).toBeVisible();

  await page.getByRole('button', { name: 'Asignar grupo' }).first().click();
  await press(page, 'Crear un grupo nuevo');
  await page.getByLabel('Nombre del grupo').fill('Masa');
  await press(page, 'Crear y agregar opciones');
  for (const [name, surcharge] of [
    ['Delgada', '0'],
    ['Gruesa', '1500'],
  ] as const) {
    await page.getByLabel('Nueva opción').fill(name);
    await page.getByLabel('Recargo · 0 si está incluido').fill(surcharge);
    await press(page, 'Agregar opción');
    // The emptied field shows that the option was taken; typing the next one sooner could mix the
    // two.
    await expect(page.getByLabel('Nueva opción')).toHaveValue('');
  }
  await press(page, 'Usar este grupo');
  await chooseRule(page, 'Obligatorio · elige 1');
  await loseAnswer(page, '**/modifier-groups');
  await submit(page, 'Asignar grupo');
  await expect(card(page, 'Masa')).toContainText('elige exactamente 1 opción · obligatorio');

  await chooseGroup(page, 'Ingredientes');
  // In this mode, choosing an option takes it off the pizza: Tomate is offered as `Sin Tomate`.
  await press(page, 'Cambiar Al elegir una opción');
  await press(page, 'Quitar ingredientes');
  await expect(page.getByText('Sin Tomate')).toBeVisible();
  await chooseRule(page, 'Opcional · varios');
  await submit(page, 'Asignar grupo');
  await expect(card(page, 'Ingredientes')).toContainText('Para quitar ingredientes');

  await chooseGroup(page, 'Agregados');
  await chooseRule(page, 'Opcional · varios');
  await press(page, 'Cómo se cuentan los incluidos: Cupo propio de este grupo');
  await press(page, 'Dos a elección · 2 créditos compartidos');
  await submit(page, 'Asignar grupo');
  await expect(card(page, 'Agregados')).toContainText('Cupo compartido: Dos a elección');

  // The toppings were assigned last, so theirs is the last of these buttons.
  await page.getByRole('button', { name: 'Editar reglas' }).last().click();
  await press(page, 'Excepciones por presentación o consumo');
  const delivery = card(page, 'Delivery');
  await card(page, 'Para llevar').getByLabel('Máximo').fill('4');
  await delivery.getByLabel('Máximo').fill('2');
  await press(page, 'Cómo aparece al vender');
  await press(page, 'Expandible');
  await submit(page, 'Guardar cambios');
  // Opened once more, so that the limits are read from what was saved and not from what was typed.
  await page.getByRole('button', { name: 'Editar reglas' }).last().click();
  await press(page, 'Excepciones por presentación o consumo');
  await expect(delivery.getByRole('button', { name: 'Usar regla general' })).toBeVisible();
  await expect(card(page, 'Para llevar').getByLabel('Máximo')).toHaveValue('4');

  // The dough was made during this test, so the seed can't tell its id.
  const thick = [...demo.state.modifierOptions.values()].find(({ name }) => name === 'Gruesa');
  const dough = [thick?.id ?? '', optionId('Ingredientes', 'Tomate')];
  const toppings = ['Palta', 'Queso', 'Huevo frito'].map((name) => optionId('Agregados', name));
  // 8.900 for the pizza and 1.500 for the thick dough make 10.400. Two of the three toppings use
  // up the credits, and the third costs 900, so the total is 11.300.
  expect(await sellPizza(demo, 'TAKEAWAY', [...dough, ...toppings])).toBe(11300);
  // With only two toppings the credits cover both, and 10.400 remains.
  expect(await sellPizza(demo, 'DELIVERY', [...dough, ...toppings.slice(1)])).toBe(10400);
  // The same choice as the first order, but delivery allows two toppings where takeaway allows
  // four.
  expect(await sellPizza(demo, 'DELIVERY', [...dough, ...toppings])).toBe(
    'MODIFIER_OPTION_MAX_SELECT',
  );
  // No dough is chosen here, although exactly one is required.
  expect(await sellPizza(demo, 'TAKEAWAY', toppings)).toBe('MODIFIER_OPTION_REQUIRED');
});
