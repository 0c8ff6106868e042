/*
 * Downloads a sales report as CSV and shares it as PDF, checking the file's name, its content and
 * the request behind it. The second half changes the branch while a file is still being made: that
 * file must not be saved, and the next report has to show the new branch.
 */
import { readFile } from 'node:fs/promises';
import { businessDateAt } from '@/core/dates/calendarDate';
import { expect, holdBack, isPhone, openAs, press, printedBy, tapTwice, test } from './fixtures';
import { sell } from './sell';

test('the owner takes the figures home as files, and never those of another branch', async ({
  page,
  demo,
}) => {
  await (await sell(demo, 2))();
  const printed = await printedBy(page);
  await openAs(page, demo, '/reports/export');
  await press(page, 'Hoy');
  const asCsv = page.getByRole('button', { name: 'Descargar Tendencia de ventas en CSV' });

  demo.switches.received.length = 0;
  // The wait begins before the taps, so that a quick download isn't missed.
  const download = page.waitForEvent('download');
  await tapTwice(page, asCsv);
  const file = await download;
  // Until five in the morning it is still the evening before.
  const today = businessDateAt(Date.now(), 5, 'America/Santiago');
  expect(file.suggestedFilename()).toBe(`ventas-tendencia_${today}_${today}.csv`);
  // Two completos at 3500 make the 7000 that closes the last row.
  expect(await readFile(await file.path(), 'utf8')).toMatch(
    new RegExp(` ${today.slice(0, 4)};7000;7000;7000\r\n$`),
  );
  const asked = demo.switches.received.filter(({ path }) => path.endsWith('/export'));
  // A list with a single query: the second tap must not ask for the file again.
  expect(asked.map(({ query }) => query)).toEqual([
    { dateFrom: today, dateTo: today, format: 'csv' },
  ]);

  demo.switches.add({ path: 'reports/sales-trend/export', answer: { status: 500 } });
  await asCsv.click();
  await expect(page.getByText('El servidor no pudo armar el archivo')).toBeVisible();

  const letThrough = await holdBack(page, '**/sales-trend/export?*');
  const saved: string[] = [];
  // Collects whatever is downloaded from here on. It has to stay empty although the held answer
  // arrives after the change of branch.
  page.on('download', (late) => saved.push(late.suggestedFilename()));
  await asCsv.click();
  await expect(asCsv).toBeDisabled();
  const menu = page.getByRole('navigation', { name: 'Reportes', exact: true });
  // On a phone the menu has to be opened first; elsewhere this gives false and presses nothing.
  const openMenu = () => isPhone(page) && press(page, 'Atrás o menú');
  await openMenu();
  await menu.getByRole('button', { name: 'Cambiar de sucursal' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Boldo Concón' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  letThrough();
  await expect(page.getByText(/^Cambiaste de sucursal/)).toBeVisible();
  expect(saved).toEqual([]);

  await openMenu();
  await menu.getByRole('button', { name: 'Tendencia de ventas' }).last().click();
  await press(page, 'Compartir reporte en PDF');
  // The other branch has sold nothing. The s flag lets the dot run across line breaks between the
  // branch and the figure.
  await expect.poll(printed).toMatch(/Boldo Concón.*Ventas\s+\$0\s/s);
});
