/*
 * Creates products through the three steps of the form, then edits, deletes and restores one.
 * `startProduct` opens the form and types the name; `finishProduct` answers the second step and
 * confirms the third, without waiting for the product to be stored, so its callers poll the state
 * or wait for the address. `productsNamed` and `variantsOf` read that state by name. The first
 * test loses the answers to the writes on the way and checks that repeating them leaves one
 * product, one variant and one stock entry.
 */
import type { Page } from '@playwright/test';
import { categoryId, productId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import type { Demo } from '#demo/startDemo';
import { expect, goOn, loseAnswer, openAs, press, test } from './fixtures';

const PHOTO = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
  'base64',
);

/** What it takes to create a product with a photo and stock. */
const WRITES = [
  'products',
  'products/*/variants/*',
  'products/*/image',
  'inventory-items/provision-resale',
];

const startProduct = async (page: Page, demo: Demo, name: string) => {
  await openAs(page, demo, '/catalog/new');
  await page.getByLabel('Nombre*').fill(name);
};

/** Answers what the second step asks, and leaves the third one as it is. */
const finishProduct = async (page: Page, choices: string[], price: [string, string]) => {
  // Enter in the name field stands for 'Continuar' on the first step. `price` holds the label
  // first and the amount second, since the label differs by the way of selling: 'Precio', 'Precio
  // por g', 'Precio sugerido'.
  await page.getByLabel('Nombre*').press('Enter');
  for (const choice of choices) await press(page, choice);
  await page.getByLabel(price[0], { exact: true }).fill(price[1]);
  await press(page, 'Continuar');
  await goOn(page, /^Crear /);
};

/**
 * Gives a list rather than one product, so that a duplicate comes to light; deleted ones do not
 * count.
 */
const productsNamed = ({ state }: Demo, name: string) =>
  [...state.products.values()].filter((product) => product.name === name && !product.deletedAt);

/**
 * Before the product exists the id is undefined, no variant matches and the list is empty, so a
 * poll can simply ask again.
 */
const variantsOf = (demo: Demo, name: string) =>
  [...demo.state.variants.values()].filter(
    (variant) => variant.productId === productsNamed(demo, name)[0]?.id,
  );

test('a menu is put in over a bad line, and nothing is in it twice', async ({ page, demo }) => {
  await startProduct(page, demo, 'Alfajor de manjar');
  const choose = async (name: string, mimeType: string, buffer: Buffer) => {
    // The wait begins before the press and is awaited after it: awaited first, it would block the
    // press that opens the chooser, and begun later, it could miss it.
    const picture = page.waitForEvent('filechooser');
    await press(page, 'Agregar foto del producto');
    await (await picture).setFiles({ name, mimeType, buffer });
  };
  await choose('receta.jpg', 'image/jpeg', Buffer.from('Harina, manjar'));
  await expect(page.getByText('Formato de imagen no compatible')).toBeVisible();
  await choose('alfajor', 'image/png', PHOTO);
  await press(page, 'Categoría · opcional: Sin categoría');
  await page.getByRole('button', { name: /^Postres/ }).click();
  // The second click must not carry past the next step: its complaint about the missing type is
  // still to come.
  await page.getByRole('button', { name: 'Continuar' }).dblclick();
  await goOn(page, 'Continuar');
  await expect(page.getByText('Elige un tipo de producto para continuar.')).toBeVisible();
  await press(page, 'Producto simple');
  await press(page, 'Por unidad');
  await press(page, 'Tengo unidades disponibles');
  await page.getByLabel('¿Cuántas unidades tienes?').fill('24');
  await press(page, 'Continuar');
  await expect(
    page.getByText('Agregá un precio de venta antes de registrar unidades.'),
  ).toBeVisible();
  await page.getByLabel('Precio', { exact: true }).fill('1500');
  await page.getByRole('button', { name: 'Continuar' }).dblclick();

  for (const path of WRITES) await loseAnswer(page, `**/api/${path}`);
  await expect(page.getByText('Existencias iniciales: 24 unidades')).toBeVisible();
  await press(page, 'Solo Local');
  // The button changes its name after a failure, and both names have to lead on.
  const finish = page.getByRole('button', { name: /^(Crear producto|Reintentar config.*)$/ });
  // Rounds go on until the address is a product's. Limits of one second keep a single click or
  // check from using up the time for the next round.
  await expect(async () => {
    // On its way to the product the page has the button no more.
    if (await finish.isVisible()) await finish.dblclick({ timeout: 1000 });
    await expect(page).toHaveURL(/\/catalog\/[-0-9a-f]{36}$/, { timeout: 1000 });
  }).toPass();
  await expect(page.getByText('24 unidades en el inventario compartido.')).toBeVisible();

  // The first match is taken out and the rest must be empty: double clicks and repeated writes
  // made one product.
  const [sweet, ...twins] = productsNamed(demo, 'Alfajor de manjar');
  expect(twins).toEqual([]);
  expect(sweet).toMatchObject({ categoryId: categoryId('Postres'), salesChannel: 'POS' });
  expect(sweet?.imageUrl).toContain('/media/files/');
  await expect(page).toHaveURL(`/catalog/${sweet?.id}`);
  const variants = variantsOf(demo, 'Alfajor de manjar');
  expect(variants).toMatchObject([{ price: '1500.00', sellBy: 'UNIT' }]);
  // The stock hangs on the variant, and 24 rather than 48 shows that it was entered once.
  const counted = [...demo.state.inventoryItems.values()].filter(
    ({ backedVariantId }) => backedVariantId === variants[0]?.id,
  );
  expect(counted).toMatchObject([{ quantityOnHand: '24' }]);
});

test('other things are sold by weight, at an open price, or cooked', async ({ page, demo }) => {
  await startProduct(page, demo, 'Charqui');
  await finishProduct(page, ['Producto simple', 'Por peso/medida', 'g'], ['Precio por g', '35']);
  // Has to be awaited before the product is read below, or `jerky` could be undefined.
  await expect
    .poll(() => variantsOf(demo, 'Charqui'))
    .toMatchObject([{ price: '35.00', sellBy: 'WEIGHT', measureUnit: 'g' }]);
  // It can be sold at once: it is on the menu in force.
  const [jerky] = productsNamed(demo, 'Charqui');
  await expect
    .poll(() => demo.state.menus.get(menuId('Carta'))?.products)
    .toContainEqual(expect.objectContaining({ productId: jerky?.id }));

  await startProduct(page, demo, 'Torta por encargo');
  await finishProduct(page, ['Servicio', 'Precio abierto'], ['Precio sugerido', '']);
  await expect
    .poll(() => variantsOf(demo, 'Torta por encargo'))
    .toMatchObject([{ price: '0.00', sellBy: 'OPEN' }]);

  await startProduct(page, demo, 'Charquicán');
  const cooked = ['Producto simple', 'Por unidad', 'Lo preparo con ingredientes'];
  await finishProduct(page, cooked, ['Precio', '6900']);
  await expect(page).toHaveURL(/\/catalog\/[^/]+\/inventory$/);
});

test('a section is changed and nothing else; a deleted product comes back', async ({
  page,
  demo,
}) => {
  const id = productId('Bebida en lata');
  Object.assign(demo.state.products.get(id) ?? {}, { depositAmount: '1500.00' });
  // Bodies of the writes to products in the order received; reads are left out.
  const writes = () =>
    demo.switches.received
      .filter(({ method, path }) => method !== 'GET' && path.startsWith('products'))
      .map(({ body }) => body);
  await openAs(page, demo, `/catalog/${id}`);
  await press(page, 'Impuestos y reglas de venta');
  await expect(page.getByLabel('Depósito de envase (retornable)')).toHaveValue('1.500');
  await page.getByRole('switch', { name: /^Revisar antes/ }).click();
  await press(page, 'Cancelar');
  await press(page, 'Seguir editando');
  await press(page, 'Guardar cambios');
  await expect(page).toHaveURL(`/catalog/${id}`);

  await openAs(page, demo, `/catalog/${id}/edit`);
  await page.getByLabel('Nombre*').fill('Bebida en lata 350 cc');
  await press(page, 'Guardar cambios');
  // Two writes, each with the one field changed. So the cancelled dialog sent nothing, and the
  // deposit, shown as '1.500', did not travel back with its section.
  await expect
    .poll(writes)
    .toEqual([{ requiresConfirmation: true }, { name: 'Bebida en lata 350 cc' }]);

  await openAs(page, demo, `/catalog/${id}/edit`);
  const remove = async () => {
    await press(page, 'Eliminar producto');
    await expect(page.getByText(/se siguen vendiendo sin él: Colación\.$/)).toBeVisible();
    await press(page, 'Eliminar');
  };
  // However often the browser and the app ask, nobody hears that it is gone.
  demo.switches.add({ method: 'DELETE', path: 'products/*', lose: 'answer', times: 99 });
  await remove();
  await expect(page.getByText('Verifica tu red y vuelve a intentar.')).toBeVisible();
  // From here answers arrive again. The product is gone already, and deleting it once more must
  // still end well and lead to the catalogue.
  demo.switches.clear();
  await remove();
  await expect(page).toHaveURL('/catalog');
  expect(demo.state.products.get(id)?.deletedAt).not.toBeNull();
  await press(page, 'Deshacer');
  await expect(page.getByText('Producto restaurado')).toBeVisible();
  expect(demo.state.products.get(id)?.deletedAt).toBeNull();
});
