/*
 * Builds up a product's sizes and a combo's parts in the catalogue while requests fail, answers
 * get lost and people hurry, and checks that each change arrives once and whole. Faults are set
 * right before the press that they are meant for, through demo.switches, loseAnswer or
 * holdNextWrite. The outcome is read from demo.state, where variantsOf finds what belongs to the
 * product; two tests first remove what the seed put there, so that they can compare whole lists.
 */
import type { Page } from '@playwright/test';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import type { Demo } from '#demo/startDemo';
import {
  expect,
  holdNextWrite,
  isPhone,
  loseAnswer,
  openAs,
  openSheet,
  press,
  readFirst,
  test,
} from './fixtures';

const LONG_NAME = 'Cappuccino de la casa con leche de avena y canela de Ceilán';

/**
 * Looks at the map anew at each call, and lists the oldest variant first.
 */
const variantsOf = ({ state }: Demo, id: string) =>
  [...state.variants.values()].filter((variant) => variant.productId === id);

test('a product gets three sizes with barcodes, one of them with stock and a price of its own in a branch', async ({
  page,
  demo,
}) => {
  const id = productId('Cappuccino');
  Object.assign(demo.state.products.get(id) ?? {}, { name: LONG_NAME });
  // Without this, the seeded variants would stand in the list that is compared at the end.
  for (const variant of variantsOf(demo, id)) demo.state.variants.delete(variant.id);
  await openAs(page, demo, `/catalog/${id}/variants`);
  await expect(page.getByText('Este producto todavía no tiene variantes.')).toBeVisible();

  // Fills in the sheet but doesn't save it, so each size can add its own answers and faults before
  // that.
  const describeSize = async (name: string, price: string, barcode: string) => {
    await page.getByRole('button', { name: 'Agregar variante' }).first().click();
    await openSheet(page).getByLabel('Nombre*').fill(name);
    await openSheet(page).getByLabel('Precio*').fill(price);
    await press(page, 'Códigos y escáner · opcional');
    await openSheet(page).getByLabel('Código de barras', { exact: true }).fill(barcode);
  };
  // The page has a button of the same name, so this one is looked for in the dialog. It is found
  // again at each use and serves all three sizes.
  const save = page
    .getByRole('dialog', { name: 'Nueva variante' })
    .getByRole('button', { name: 'Agregar variante' });

  await describeSize('Chico', '', '7801234500101');
  await save.click();
  await expect(page.getByRole('alert')).toContainText('El precio es obligatorio.');
  await openSheet(page).getByLabel('Precio*').fill('2900');
  // An impatient double click must not create the size twice, which the list of three below would
  // show.
  await save.dblclick();
  await expect(openSheet(page)).toBeHidden();

  // Takes the barcode of the first size on purpose. The sheet stays open with what they typed, so
  // changing the code is enough.
  await describeSize('Mediano', '3400', '7801234500101');
  await save.click();
  await expect(page.getByRole('alert')).toContainText('Código de barras repetido');
  await openSheet(page).getByLabel('Código de barras', { exact: true }).fill('7801234500102');
  await press(page, 'Lo preparo con ingredientes');
  // The answer to the saving doesn't arrive, and yet "Mediano" may be in the list only once, with
  // its recipe open.
  await loseAnswer(page, '**/variants');
  await save.click();
  // What they write there is the recipe of the one that they have just added.
  await expect(page.getByRole('button', { name: 'Mediano' })).toHaveAttribute(
    'aria-expanded',
    'true',
  );
  await expect(page.getByRole('button', { name: 'Chico' })).toHaveAttribute(
    'aria-expanded',
    'false',
  );
  // Saving with ingredients has led on to the recipe, so they go back to the sizes first.
  await page.goBack();

  await describeSize('Grande', '3900', '7801234500103');
  await press(page, 'Tengo unidades disponibles');
  await page.getByLabel('¿Cuántas unidades tienes?').fill('24');
  // Size and stock are saved by separate requests. The first succeeds and the second fails, so
  // trying again has to register the 24 units without adding "Grande" once more.
  demo.switches.add({ path: '**/provision-resale', answer: { status: 500 } });
  await save.click();
  await expect(page.getByText('Presentación creada')).toBeVisible();
  await press(page, 'Reintentar registro de existencias');
  await expect(openSheet(page)).toBeHidden();

  // Compares the length of the list as well, so a size saved twice fails here. Prices typed as
  // whole pesos are kept as text with two decimals: 2900 becomes "2900.00".
  expect(variantsOf(demo, id)).toMatchObject([
    { name: 'Chico', price: '2900.00', barcode: '7801234500101' },
    { name: 'Mediano', price: '3400.00', barcode: '7801234500102' },
    { name: 'Grande', price: '3900.00', barcode: '7801234500103' },
  ]);

  await page.getByRole('button', { name: 'Editar presentación Grande' }).click();
  const concon = page.getByRole('group', { name: 'Boldo Concón' });
  const isSold = page.getByRole('group', { name: 'Boldo Centro' }).getByRole('switch');
  const path = '**/branch-prices';
  // Two failures in a row, so that a second attempt by the app itself can't hide the error. The
  // switch has to show "sold" again then, as the server has changed nothing.
  demo.switches.add({ method: 'POST', path, times: 2, answer: { status: 500 } });
  await isSold.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(isSold).toBeChecked();
  await isSold.click();
  await expect(isSold).not.toBeChecked();
  await expect(page.getByRole('alert')).toBeHidden();
  await concon.getByLabel('Precio').fill('4200');
  demo.switches.add({ method: 'POST', path, times: 2, answer: { status: 500 } });
  await press(page, 'Guardar cambios');
  await expect(page.getByRole('alert')).toBeVisible();
  await press(page, 'Guardar cambios');
  // Centro was only switched off, so it has no price of its own and keeps null; Concón gets its
  // price and stays available.
  await expect
    .poll(() => [...demo.state.branchPrices.values()])
    .toMatchObject([
      { locationId: BRANCHES.center, price: null, isAvailable: false },
      { locationId: BRANCHES.beach, price: '4200.00', isAvailable: true },
    ]);

  await page.getByRole('button', { name: 'Ingredientes y stock de Grande' }).click();
  await expect(page.getByText('Guardado: descuenta unidades al vender.')).toBeVisible();
  // These are the units from the attempt that was repeated, counted once.
  await expect(page.getByText('24', { exact: true })).toBeVisible();
  // A size takes either units or ingredients from the stock. While it has units, the recipe stays
  // closed until they are unlinked.
  await page.getByRole('radio', { name: 'Por ingredientes' }).click();
  await expect(page.getByText('Esta presentación tiene stock por unidades')).toBeVisible();
  await press(page, 'Desvincular stock unitario');
  await press(page, 'Desvincular');
  await expect(page.getByText('Ingredientes de la receta')).toBeVisible();
});

/** Goes from field to button as somebody without a mouse does. */
async function tabTo(page: Page, name: string) {
  // Prefers the label to the text, and gives an empty string if neither exists.
  const focusedName = () =>
    page.evaluate(() => {
      const focused = document.activeElement;
      return focused?.getAttribute('aria-label') ?? focused?.textContent ?? '';
    });
  // Presses Tab at least once, even if the focus is already there, and goes forward only, so
  // callers ask for fields in the order of the page. The limit of 60 ends the search for something
  // that the keyboard can't reach.
  for (let steps = 0; steps < 60; steps += 1) {
    await page.keyboard.press('Tab');
    if ((await focusedName()).startsWith(name)) return readFirst(page);
  }
  throw new Error(`The keyboard doesn't reach "${name}".`);
}

test('a combo with a choice is put together with the keyboard alone', async ({ page, demo }) => {
  const id = productId('Colación');
  const { bundleItems, bundleItemGroups } = demo.state;
  // The combo starts without parts, groups or a variant to hold its price, so whatever is found at
  // the end was made with the keyboard.
  bundleItems.clear();
  bundleItemGroups.clear();
  for (const variant of variantsOf(demo, id)) demo.state.variants.delete(variant.id);
  await openAs(page, demo, `/catalog/${id}/bundle`);

  await tabTo(page, 'Precio');
  await page.keyboard.type('8900', { delay: 60 });
  await page.keyboard.press('Enter');
  await expect(page.getByText('Precio guardado ✓')).toBeVisible();

  await tabTo(page, 'Agregar grupo');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Nombre del grupo*');
  await page.keyboard.type('Elegí tu postre', { delay: 60 });
  // The group is created, but its answer gets lost; the list below allows for one group only.
  await loseAnswer(page, '**/bundle-item-groups');
  await page.keyboard.press('Enter');
  await expect(openSheet(page)).toBeHidden();
  await expect(page.getByRole('button', { name: /^Elegí tu postre/ })).toBeVisible();

  await tabTo(page, 'Agregar componente');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Producto*');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Leche asada');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Grupo de elección');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Elegí tu postre');
  await page.keyboard.press('Enter');
  await tabTo(page, 'Cantidad');
  // Tab selects what a field holds, so the 2 replaces the quantity there and isn't added to it.
  await page.keyboard.type('2');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Cantidad: 2 · Elegí tu postre')).toBeVisible();

  // Nobody created this variant by hand: saving the price of a combo that had none made it.
  expect(variantsOf(demo, id)).toMatchObject([{ name: 'Estándar', price: '8900.00' }]);
  // They typed only a name, so choosing exactly one is what a new group starts with.
  expect([...bundleItemGroups.values()]).toMatchObject([{ minSelect: 1, maxSelect: 1 }]);
  expect([...bundleItems.values()]).toMatchObject([
    { childProductId: productId('Leche asada'), quantity: 2, optional: false },
  ]);
});

test('whoever goes back from a combo, or signs out, has its price saved, or hears that it is not', async ({
  page,
  demo,
}) => {
  const id = productId('Colación');
  const price = () => variantsOf(demo, id)[0]?.price;
  const goBack = () => press(page, 'Atrás o menú');
  const openCombo = async () => {
    await page.getByRole('button', { name: /^Configurar el combo/ }).click();
    // Its price may come while it is typed over.
    await expect(page.getByLabel('Precio', { exact: true })).toHaveValue(/\d/);
  };
  await openAs(page, demo, '/catalog');
  await press(page, 'Combos');
  await page.getByRole('button', { name: /Colación/ }).click();
  await openCombo();
  // The dot separates thousands: this is 8900 pesos and not 8.9.
  await page.getByLabel('Precio', { exact: true }).fill('8.900');
  await goBack();
  await expect(page).toHaveURL(`/catalog/${id}`);
  // Read without a poll, because the price has to be saved before the page is left.
  expect(price()).toBe('8900.00');

  await openCombo();
  await page.getByLabel('Precio', { exact: true }).fill('9200');
  // Starts the record of requests anew, so that the count of PATCH below covers this change alone.
  demo.switches.clear();
  await readFirst(page);
  // Holds the save back until letSave is called, so both steps back fall into the time in which it
  // is still under way.
  const letSave = await holdNextWrite(page, '**/variants/**');
  await page.goBack();
  // Whoever is in a hurry presses again.
  await page.goBack();
  letSave();
  await expect.poll(price).toBe('9200.00');
  await expect(page.getByLabel('Precio', { exact: true })).toBeHidden();
  // The second press must not lead one page further, nor send the price again.
  await expect(page).toHaveURL(`/catalog/${id}`);
  const writes = demo.switches.received.filter(({ method }) => method === 'PATCH');
  expect(writes).toHaveLength(1);

  await openCombo();
  await page.getByLabel('Precio', { exact: true }).fill('9500');
  // The server refuses this price. They stay on the page until they choose to leave without it,
  // and the old 9200 remains.
  demo.switches.add({ method: 'PATCH', path: 'products/*/variants/*', answer: { status: 422 } });
  await goBack();
  await expect(page.getByText('El precio no se guardó')).toBeVisible();
  await press(page, 'Salir sin guardar');
  await expect(page).toHaveURL(`/catalog/${id}`);
  expect(price()).toBe('9200.00');
  if (isPhone(page)) return;

  await openCombo();
  await page.getByLabel('Precio', { exact: true }).fill('9700');
  await press(page, 'Cuenta');
  await press(page, 'Cerrar sesión');
  await expect(page).toHaveURL('/login');
  // The price has to go out while the session still counts, so it is there once the login page
  // shows.
  expect(price()).toBe('9700.00');
});

test('a price typed while the device is busy arrives whole', async ({ page, demo }) => {
  await openAs(page, demo, `/catalog/${productId('Colación')}/bundle`);
  const price = page.getByLabel('Precio', { exact: true });
  await price.click();
  // Puts the focus right before the field, so that a single Tab leads back into it.
  await page.keyboard.press('Shift+Tab');
  await page.evaluate(() => {
    // Blocks the page for 300 ms when the field gets the focus, as a slow device would.
    const keepBusy = () => {
      const end = performance.now() + 300;
      while (performance.now() < end);
    };
    document.addEventListener('focusin', keepBusy, { once: true });
  });
  // Sends the keys without waiting for one another, so the digits arrive while the page is
  // blocked. If the field selected or rewrote its content late, the next key would wipe out the
  // ones before; 8, 9, 0 and the last 0 have to give 8.900.
  await Promise.all(['Tab', '8', '9', '0'].map((key) => page.keyboard.press(key)));
  await page.keyboard.press('0');
  await expect(price).toHaveValue('8.900');
});
