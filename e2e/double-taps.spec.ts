import type { Locator, Page } from '@playwright/test';
import { expect, openSheet, press, storeSession, test } from './fixtures';

const button = (page: Page, name: string) =>
  openSheet(page).getByRole('button', { name, exact: true });

async function centerOf(target: Locator) {
  // Waits until it stands still and lies open.
  await target.click({ trial: true });
  const box = await target.boundingBox();
  if (!box) throw new Error('It is not on the screen.');
  return [box.x + box.width / 2, box.y + box.height / 2] as const;
}

for (const pointer of ['mouse', 'finger'] as const) {
  test(`the second tap of a ${pointer} isn't for what the first one brought up`, async ({
    page,
    demo,
  }) => {
    const tap = (x: number, y: number) =>
      pointer === 'mouse' ? page.mouse.click(x, y) : page.touchscreen.tap(x, y);
    const tapTwice = async (target: Locator) => {
      const [x, y] = await centerOf(target);
      // Not one by one: a busy browser answers later than people tap again.
      await Promise.all([tap(x, y), tap(x + 4, y - 3)]);
    };

    await storeSession(page, demo, 'duena@boldo.test');
    await page.goto('/catalog/modifiers');
    if ((page.viewportSize()?.width ?? 0) < 768) await press(page, 'Cerrar menú');
    await tapTwice(page.getByRole('button', { name: 'Nuevo grupo' }));
    await expect(openSheet(page)).toHaveAccessibleName('Nuevo grupo');
    await press(page, 'Cancelar');
    await press(page, 'Salsas');
    const sort = button(page, 'Ordenar opciones');
    const sortPlace = await centerOf(sort);
    await tapTwice(button(page, 'Editar Pebre'));
    await expect(openSheet(page)).toHaveAccessibleName('Editar opción');
    await tapTwice(button(page, 'Guardar cambios'));
    await expect(openSheet(page)).toHaveAccessibleName('Salsas');

    await press(page, 'Editar Pebre');
    await tap(...(await centerOf(button(page, 'Guardar cambios'))));
    await tap(...sortPlace);
    await expect(button(page, 'Terminar de ordenar')).toBeVisible();
  });
}
