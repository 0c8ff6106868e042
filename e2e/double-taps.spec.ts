import type { Locator, Page } from '@playwright/test';
import { openCharge } from './cart';
import { centerOf, expect, fillIn, openAs, openSheet, press, tapTwice, test } from './fixtures';

const button = (page: Page, name: string) =>
  openSheet(page).getByRole('button', { name, exact: true });

for (const pointer of ['mouse', 'finger'] as const) {
  test(`the second tap of a ${pointer} isn't for what the first one brought up`, async ({
    page,
    demo,
  }) => {
    const tap = (x: number, y: number) =>
      pointer === 'mouse' ? page.mouse.click(x, y) : page.touchscreen.tap(x, y);
    const twice = (target: Locator) => tapTwice(page, target, tap);

    await openAs(page, demo, '/catalog/modifiers');
    await twice(page.getByRole('button', { name: 'Nuevo grupo' }));
    await expect(openSheet(page)).toHaveAccessibleName('Nuevo grupo');
    await press(page, 'Cancelar');
    await press(page, 'Salsas');
    const sort = button(page, 'Ordenar opciones');
    const sortPlace = await centerOf(sort);
    await twice(button(page, 'Editar Pebre'));
    await expect(openSheet(page)).toHaveAccessibleName('Editar opción');
    await twice(button(page, 'Guardar cambios'));
    await expect(openSheet(page)).toHaveAccessibleName('Salsas');

    await press(page, 'Editar Pebre');
    await tap(...(await centerOf(button(page, 'Guardar cambios'))));
    await tap(...sortPlace);
    await expect(button(page, 'Terminar de ordenar')).toBeVisible();
  });
}

/** What a finger meets that is still where it was when the button called `name` comes up. */
const metBy = (page: Page, [x, y]: readonly [number, number], name: string) =>
  page.evaluate(
    (place) =>
      new Promise<string | null | undefined>((resolve) => {
        const watcher = new MutationObserver(() => {
          if (!document.querySelector(`[aria-label="${place.name}"]`)) return;
          watcher.disconnect();
          requestAnimationFrame(() => {
            const met = document.elementFromPoint(place.x, place.y);
            resolve(met?.closest('[aria-label]')?.getAttribute('aria-label'));
          });
        });
        watcher.observe(document, { childList: true, subtree: true });
      }),
    { x, y, name },
  );

test("the second tap on a business isn't for the branch that comes up in its place", async ({
  page,
}) => {
  await page.goto('/');
  await fillIn(page, { 'Correo electrónico': 'socia@boldo.test', Contraseña: 'Boldo2026' });
  await page.keyboard.press('Enter');
  const place = await centerOf(page.getByRole('button', { name: 'Entrar a Cocina Boldo' }));
  const met = metBy(page, place, 'Entrar a Boldo Centro');
  await page.mouse.click(...place);
  expect(await met).toBeUndefined();
});

test('the second tap is for nothing that moved up within a sheet, and for whatever stayed', async ({
  page,
  demo,
}) => {
  const sheet = openSheet(page);
  /** What a second tap would meet once the first has brought up the button called `name`. */
  async function metAfter(target: Locator, name: string) {
    const place = await centerOf(target);
    const met = metBy(page, place, name);
    // By its next answer, the page is watching.
    await page.title();
    await page.mouse.click(...place);
    return met;
  }
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await tapTwice(page, page.getByRole('button', { name: 'Buscar producto' }));
  await page.keyboard.type('pizza');
  await page.getByRole('button', { name: /^Pizza de la casa/ }).click();
  const large = sheet.getByRole('radio', { name: 'Familiar' });
  expect(await metAfter(large, 'Quitar variante Familiar')).toBeUndefined();
  await tapTwice(page, button(page, 'Agregar uno'));
  await press(page, 'Agregar $41.700');

  await openCharge(page);
  const transfer = sheet.getByRole('radio', { name: 'Transferencia' });
  const change = 'Cambiar el medio de pago, hoy Transferencia';
  expect(await metAfter(transfer, change)).toBeUndefined();
});
