/*
 * Tests the stock screens: deliveries, adjustments and counts of single items, the life of an
 * ingredient, long lists, and transfers between branches. The tests type amounts as people write
 * them, with decimal commas, dots for thousands or fractions, and compare both the screen and the
 * quantities in demo.state, which are strings with a decimal point. Many steps lose an answer or
 * press twice on purpose, and the totals then show that the work was done once. Within a test the
 * amounts build on each other, so a changed step shifts the numbers after it.
 */
import { moveStock } from '#demo/flows/stockBook';
import { countByBranch } from '#demo/seed/branchStock';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { itemId } from '#demo/seed/inventory';
import type { Demo } from '#demo/startDemo';
import {
  expect,
  goOn,
  isPhone,
  loseAnswer,
  onNextWrite,
  openAs,
  openSheet,
  press,
  tapTwice,
  test,
} from './fixtures';
import { scan } from './scanner';
import { callsOf } from './sell';

/**
 * Finds the record in the store by its exact name, or undefined if there is none. It is not a
 * copy, so a test can hand it to moveStock.
 */
const itemNamed = ({ state }: Demo, name: string) =>
  [...state.inventoryItems.values()].find((item) => item.name === name);

/**
 * Reads the store anew at each call, so it has to come after the screen has shown that the booking
 * is done.
 */
const stockOf = (demo: Demo, name: string) => itemNamed(demo, name)?.quantityOnHand;

test('flour arrives, is wasted, sold and counted, and the stock is right to the gram after each step', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/inventory');
  await expect(
    page.getByRole('button', { name: /^Valor del stock .* Ver qué reponer/ }),
  ).toBeVisible();
  await press(page, 'Stock actual');
  await page.getByLabel('Buscar por nombre o SKU').fill('sec-001');
  await page.getByRole('button', { name: 'Harina, 80 kg' }).click();

  // The answer to the delivery is lost, and the button is pressed twice.
  await press(page, 'Recibí mercadería');
  // Nothing has been typed yet, and an empty amount is refused like 0.
  await press(page, 'Registrar recepción');
  await expect(page.getByRole('alert')).toHaveText('Poné una cantidad mayor a 0.');
  await openSheet(page).getByLabel('Cantidad recibida (kg)').fill('12,5');
  await openSheet(page).getByLabel('Referencia (factura / guía)').fill('4711');
  // Neither the lost answer nor the second tap may book again: 80 + 12,5 = 92,5 kg, with a single
  // movement of +12,5 kg.
  await loseAnswer(page, '**/receive');
  await tapTwice(page, page.getByRole('button', { name: 'Registrar recepción' }));
  await expect(page.getByText('92,5 kg en stock')).toBeVisible();
  await expect(page.getByText('+12,5 kg')).toHaveCount(1);

  await press(page, 'Ajustar stock');
  // Whoever types the sign has chosen by it.
  await openSheet(page).getByLabel('Cuánto sumar (kg)').fill('-3/4');
  // The minus turns the field from adding to taking away and leaves the amount itself positive:
  // 3/4 becomes 0,75, and 92,5 - 0,75 = 91,75 kg.
  await expect(openSheet(page).getByLabel('Cuánto restar (kg)')).toHaveValue('0,75');
  await press(page, 'Merma');
  await press(page, 'Guardar ajuste');
  await expect(page.getByText('91,75 kg en stock')).toBeVisible();

  // The kitchen goes on while somebody counts.
  await press(page, 'Ajustar stock');
  await press(page, 'Conteo real');
  await expect(openSheet(page).getByLabel('Stock actual: 91,75 kg')).toBeVisible();
  const flour = itemNamed(demo, 'Harina');
  // This takes the stock to 91,39 kg while the sheet still says 91,75. The count of 91,2 is
  // therefore booked as -0,19 kg, the difference from the stock at the time of saving, and not as
  // -0,55.
  if (flour) moveStock(demo, flour, '-0.36', { type: 'ORDER_DEDUCTION' });
  await openSheet(page).getByLabel('Cantidad contada (kg)').fill('91,2');
  await press(page, 'Guardar ajuste');
  await expect(page.getByText('91,2 kg en stock')).toBeVisible();
  await expect(page.getByText('-0,19 kg')).toBeVisible();
  expect(stockOf(demo, 'Harina')).toBe('91.2');

  await press(page, 'Ver todo el historial');
  await expect(page.getByText('91,2 kg en stock').last()).toBeVisible();
  await expect(page.getByText('Saldo 92,5').last()).toBeVisible();
});

test('a morning of deliveries and leftovers is booked one item after the other, in thousands and in halves', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/inventory/receive');
  // The comma after the name keeps out items whose names merely begin the same way.
  const find = async (name: string) => {
    await page.getByLabel('Buscar ingrediente').fill(name);
    await page.getByRole('button', { name: new RegExp(`^${name}, `) }).click();
  };
  await find('Vienesas');
  // Typed key by key, as the field may react while the number grows. Pieces have no thousandths,
  // so "1.000" means a thousand here, and the stock ends at 1400.
  await page.getByLabel('Cantidad recibida (unidad)').pressSequentially('1.000');
  // The first try is refused. The second press sends the same amount without typing it again, so
  // the form has to keep what was entered.
  demo.switches.add({ method: 'POST', path: 'inventory-items/*/receive', answer: { status: 403 } });
  await press(page, 'Registrar recepción');
  await expect(page.getByRole('alert')).toContainText('No se pudo registrar la recepción.');
  await press(page, 'Registrar recepción');
  await expect(page.getByText('Elegí un ingrediente')).toBeVisible();
  expect(stockOf(demo, 'Vienesas')).toBe('1400');
  await find('Café en grano');
  const grams = page.getByLabel('Cantidad recibida (g)');
  await grams.click();
  // The next thing out of the box, before this one is booked.
  await scan(page, '7801234500031');
  await expect(page.getByText('No se leyó el código')).toBeVisible();
  // The digits of the scanned code must not stay behind as an amount in the focused field.
  await expect(grams).toHaveValue('');
  // For grams the dot marks thousands, so 12.500 is booked as 12500.
  await grams.pressSequentially('12.500');
  await press(page, 'Registrar recepción');
  await expect(page.getByText('Elegí un ingrediente')).toBeVisible();
  expect(stockOf(demo, 'Café en grano')).toBe('24500');

  // A scale writes a kilo as "1.000".
  await find('Harina');
  const kilos = page.getByLabel('Cantidad recibida (kg)');
  await kilos.pressSequentially('1.000');
  await expect(page.getByText('Son 1 kg. Para 1000 kg, escribilo sin punto.')).toBeVisible();
  // Leaving with an unsaved amount asks first, and going on with the edit keeps the ingredient
  // chosen.
  await press(page, 'Elegir otro');
  await press(page, 'Seguir editando');
  // Without the dot it is a thousand kilos: 80 + 1000 = 1080.
  await kilos.fill('1000');
  await press(page, 'Registrar recepción');
  await expect(page.getByText('Elegí un ingrediente')).toBeVisible();
  expect(stockOf(demo, 'Harina')).toBe('1080');

  await openAs(page, demo, '/inventory/adjustments');
  await find('Torta tres leches');
  await press(page, '− Restar');
  await openSheet(page).getByLabel('Cuánto restar (unidad)').pressSequentially('0,5');
  await press(page, 'Guardar ajuste');
  await expect(page.getByRole('button', { name: 'Torta tres leches, 5,5 unidades' })).toBeVisible();
});

test('a new ingredient is described in three steps, corrected, deleted and brought back', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/inventory/stock');
  await press(page, 'Nuevo ingrediente');
  await goOn(page, 'Continuar');
  await expect(page.getByRole('alert')).toHaveText('Requerido');
  await expect(page.getByLabel('Nombre*')).toBeFocused();
  await page.getByLabel('Nombre*').fill('Merkén ahumado de Nahuelbuta');
  await press(page, 'g');
  // The second tap must not skip a step: the form has to stand at step 2, not 3.
  await tapTwice(page, page.getByRole('button', { name: 'Continuar' }));
  await expect(page.getByText('Paso 2 de 3 · Existencias')).toBeVisible();
  await page.getByLabel('Existencias iniciales (g)').fill('1.500');
  // Going back in the browser leads to the step before and not out of the form, and what was typed
  // in both steps is kept.
  await page.goBack();
  await expect(page.getByLabel('Nombre*')).toHaveValue('Merkén ahumado de Nahuelbuta');
  await press(page, 'Cancelar');
  await press(page, 'Seguir editando');
  if (!isPhone(page)) {
    await press(page, 'Stock Actual');
    await press(page, 'Seguir editando');
  }
  await goOn(page, 'Continuar');
  await expect(page.getByLabel('Existencias iniciales (g)')).toHaveValue('1.500');
  await goOn(page, 'Continuar');
  await page.getByLabel('Costo por g').fill('22,5');
  // The limit lies above the 1500 g in stock, so the new ingredient is listed as "Bajo stock" at
  // once.
  await page.getByLabel('Avisar al llegar a (g)').fill('2.000');
  await loseAnswer(page, '**/inventory-items');
  await tapTwice(page, page.getByRole('button', { name: 'Crear ingrediente' }));

  // A click fails where several elements match, so this also shows that the double tap and the
  // lost answer made one ingredient.
  await page.getByRole('button', { name: /^Merkén ahumado.* 1.500 g, Bajo stock$/ }).click();
  expect(itemNamed(demo, 'Merkén ahumado de Nahuelbuta')).toMatchObject({
    quantityOnHand: '1500',
    unitCost: '22.5',
    reorderPoint: '2000',
  });
  await expect(page.getByText('$22,5')).toBeVisible();

  await press(page, 'Editar');
  await press(page, 'kg');
  // Another unit keeps the number and does not convert it, which is why the form warns. The test
  // then goes back to grams.
  await expect(page.getByText(/^1.500 g pasan a ser 1.500 kg/)).toBeVisible();
  await press(page, 'Cambiar Unidad de inventario');
  await press(page, 'g');
  await press(page, 'Costo y alertas');
  await openSheet(page).getByLabel('Avisar al llegar a (g)').fill('');
  // By now a dish is made with it.
  const [line] = demo.state.recipeLines.values();
  // The id is given out on creation, so it is looked up in the store. Pointing a recipe line at it
  // makes the question before deleting name where the ingredient is used.
  const { id } = itemNamed(demo, 'Merkén ahumado de Nahuelbuta') ?? {};
  Object.assign(line ?? {}, { inventoryItemId: id });
  await press(page, 'Guardar cambios');
  await expect(openSheet(page)).toHaveCount(0);
  await expect(page.getByText('Punto de reorden')).toBeHidden();

  await press(page, 'Editar');
  await press(page, 'Costo y alertas');
  await press(page, 'Eliminar ingrediente');
  await expect(page.getByText(/ Se usa en [^.]+\./)).toBeVisible();
  await press(page, 'Eliminar');
  await expect(page.getByText('Ingrediente eliminado')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Nuevo ingrediente' })).toBeVisible();
  const row = page.getByRole('button', { name: /^Merkén ahumado/ });
  await expect(row).toHaveCount(0);
  // Even with the answer to the restoring lost, the row has to come back.
  await loseAnswer(page, '**/restore');
  await press(page, 'Deshacer');
  await expect(row).toBeVisible();
});

test('what runs low is found among all items, also where a list has several pages', async ({
  page,
  demo,
}) => {
  const model = itemNamed(demo, 'Merkén');
  if (!model) throw new Error('The sample restaurant has no merkén.');
  // This adds 130 copies, from 100 to 229, which makes 160 items in all. Except for id and name
  // they equal the model, so none of them is low, and the three low ones have to be found among
  // them.
  for (let number = 100; number < 230; number += 1) {
    const id = `spice-${number}`;
    demo.state.inventoryItems.set(id, { ...model, id, name: `Zumaque ${number}` });
  }
  await openAs(page, demo, '/inventory/stock');
  await expect(page.getByText(/^160 ítems/)).toBeVisible();
  await press(page, 'Bajo mínimo: 3');
  await expect(page.getByRole('button', { name: 'Machas, 0 unidades, Sin stock' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Reineta/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Zumaque/ })).toHaveCount(0);
  await press(page, 'Generar reposición');

  await openAs(page, demo, '/inventory/adjustments');
  // The wheel scrolls what lies under the mouse, so the mouse is put over the list first.
  await page.getByText('conteo real o merma').hover();
  const ask = await callsOf(demo, 'duena@boldo.test');
  // With 160 items, three pages hold 150, so the fourth starts with the 151st. This row can appear
  // only after the list has loaded further while scrolling.
  const { items } = await ask('inventory-items?page=4&limit=50', undefined, 'GET');
  const [{ id, name }] = items;
  const last = page.getByRole('button', { name: new RegExp(`^${name}\\b`) }).first();
  await expect(async () => {
    await page.mouse.wheel(0, 2000);
    // The short wait lets a try fail quickly, so that toPass can scroll on.
    await expect(last).toBeVisible({ timeout: 100 });
  }).toPass();
  await last.click();
  await press(page, 'Conteo real');
  // A count of zero is a valid answer and must not be taken for an empty field.
  await openSheet(page)
    .getByLabel(/^Cantidad contada/)
    .fill('0');
  await press(page, 'Guardar ajuste');
  await expect(page.getByText(`Stock actualizado: ${name}`)).toBeVisible();
  expect(demo.state.inventoryItems.get(id)?.quantityOnHand).toBe('0');
});

test('where each branch counts for itself, goods are sent from one to the other', async ({
  page,
  demo,
}) => {
  // Runs before the screen opens, so that the page finds stock by branch from the start.
  countByBranch(demo.state, RESTAURANT);
  // Answers the first row of a branch, whatever its product. The check at the end relies on that
  // being the empanada de pino.
  const at = (branchId: string) =>
    [...demo.state.branchStock.values()].find((row) => row.branchId === branchId)?.quantityOnHand;
  await openAs(page, demo, '/inventory');
  await expect(page.getByText(/^\d+ variantes piden reposición$/)).toBeVisible();
  await page.getByLabel('Transferencias').click();
  // The last of thousands may be meant.
  await page.getByLabel('Buscar por nombre o SKU').fill('de pino');
  await expect(page.getByText('Empanadas de queso · Estándar')).toBeHidden();
  await page.getByText('Empanada de pino · Estándar').click();
  await press(page, 'Transferir');
  await expect(page.getByRole('alert')).toHaveText('Elegí la sucursal destino.');
  await press(page, 'Boldo Concón');
  // Half a piece more than the 24 in stock.
  await page.getByLabel('Cantidad').fill('24,5');
  await press(page, 'Transferir');
  await expect(page.getByRole('alert')).toHaveText('No podés transferir más de lo disponible.');

  await page.getByLabel('Cantidad').fill('4');
  await loseAnswer(page, '**/transfer');
  await press(page, 'Transferir');
  await expect(page.getByText('La transferencia figura hecha')).toBeVisible();
  await press(page, 'Cerrar aviso');
  await page.getByLabel('Buscar por nombre o SKU').fill('de pino');
  // The transfer counted although its answer was lost: 24 - 4 = 20.
  await page.getByText('20', { exact: true }).click();
  await press(page, 'Boldo Concón');

  // The line stays dead after the next one, so that nobody can see at once whether it was done.
  await page.getByLabel('Cantidad').fill('1');
  // The order matters: fetch carries the transfer out, then the service goes offline so that the
  // page cannot look, and only then does the request fail. One piece has moved, 20 - 1 = 19,
  // without the page knowing.
  await onNextWrite(page, '**/transfer', async (route) => {
    await route.fetch();
    demo.switches.setOffline(true);
    await route.abort('connectionreset');
  });
  await press(page, 'Transferir');
  const look = page.getByRole('button', { name: 'Ver cuánto hay ahora' });
  await expect(look).toBeEnabled();
  demo.switches.setOffline(false);
  await tapTwice(page, look);
  await expect(page.getByLabel('Disponible acá: 19')).toBeVisible();
  await expect(page.getByText(/Acá había 20: si ahora hay menos/)).toBeVisible();
  // The first press with a new amount only tells that the transfer before was done, and empties
  // the field. The amount has to be typed again before it is sent.
  await page.getByLabel('Cantidad').fill('1,5');
  await press(page, 'Transferir');
  await expect(page.getByRole('alert')).toContainText('Ya estaba hecho');
  // Whoever only presses on sends nothing.
  await expect(page.getByLabel('Cantidad')).toHaveValue('');
  await page.getByLabel('Cantidad').fill('1,5');
  await press(page, 'Transferir');
  await expect(page.getByText('Transferencia realizada')).toBeVisible();
  // Each transfer counted once: 24 - 4 - 1 - 1,5 = 17,5 here, and the other branch has gained the
  // same 6,5.
  expect([at(BRANCHES.center), at(BRANCHES.beach)]).toEqual(['17.5', '30.5']);

  await openAs(page, demo, '/inventory/stock');
  await expect(page.getByText('Existencias de esta sucursal')).toBeVisible();
  await page.getByText('Bajo mínimo').hover();
  await expect(async () => {
    // isVisible answers at once without waiting, so the look and the scrolling are repeated until
    // the row turns up.
    const isListed = await page.getByText('17,5').isVisible();
    if (!isListed) await page.mouse.wheel(0, 500);
    expect(isListed).toBe(true);
  }).toPass();
  await openAs(page, demo, `/inventory/movements?item=${itemId('Harina')}`);
  await expect(page.getByText('el historial vive en cada ajuste de stock')).toBeVisible();
});
