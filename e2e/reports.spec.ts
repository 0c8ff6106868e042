/*
 * Compares the sales figures across the home, the reports, the PDF and the till, and checks what
 * the accountant gets to see. The expected figures come from orders sold in the test or from
 * adding up the demo's stored orders, not from the reports themselves. The log of received
 * requests shows how often the reports were asked for, and is emptied where a count is to start
 * anew.
 */
import type { Page } from '@playwright/test';
import { amountPaid } from '#demo/flows/pricing';
import { BRANCHES } from '#demo/seed/businesses';
import { addDays, businessDateAt } from '@/core/dates/calendarDate';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { dayStartHour } from '@/domain/branches/dayStartHour';
import { openAsAccountant } from './accountant';
import { expect, isPhone, openAs, openSheet, press, printedBy, tapTwice, test } from './fixtures';
import { sell } from './sell';

/**
 * The tiles carry their name and value in one label, such as "Ventas: $27.400", so the name up to
 * the colon finds them whatever the value.
 */
const tile = (page: Page, label: string) => page.getByLabel(new RegExp(`^${label}: `));

test('the day comes to the same on the home, in every report, in its PDF and in the closing of the till', async ({
  page: till,
  openDevice,
  demo,
}) => {
  // Five completos at 3500 make 17500, and the dish at 9900 paid by card brings the day to 27400
  // in three orders.
  await (await sell(demo, 2))();
  await (await sell(demo, 3))();
  await (await sell(demo, 1, { product: 'Pastel de choclo', price: 9900 }))('Débito');

  const office = await openDevice();
  const printed = await printedBy(office);
  await openAs(office, demo, '/home');
  await press(office, 'Ventas de hoy $27.400. Ver reportes');
  await press(office, 'Hoy');
  await office.getByRole('button', { name: /^Ventas .*: \$27\.400.*Abrir el reporte/ }).click();
  await expect(tile(office, 'Ventas')).toHaveAccessibleName('Ventas: $27.400');
  await press(office, 'Hoy');
  await expect(tile(office, 'Órdenes')).toHaveAccessibleName('Órdenes: 3');
  await expect(office.getByText('La tendencia se ve con dos días o más.')).toBeVisible();
  // The completos alone make up this category, so it shows 17500 and not the whole day.
  await expect(office.getByLabel('1. Sándwiches: $17.500')).toBeVisible();
  await press(office, 'Compartir reporte en PDF');
  await expect.poll(printed).toMatch(/Ventas\s+\$27\.400\s+Órdenes\s+3\s/);

  await openAs(till, demo, '/pos-session', 'caja@boldo.test');
  // The till's figure includes the payment by card, so it equals the sales in the reports.
  await expect(till.getByText('$27.400', { exact: true })).toBeVisible();
  await press(till, 'Cerrar caja');
  await openSheet(till).getByRole('button', { name: 'Cerrar caja' }).click();
  await expect(till.getByText('Caja cerrada')).toBeVisible();

  // What was read a moment ago may be wrong by now, and a failure doesn't pass for it.
  demo.switches.add({ path: 'reports/sales-trend', answer: { status: 422 } });
  await office.getByRole('switch', { name: 'Comparar contra el período anterior' }).click();
  await expect(office.getByText('No se pudo cargar.')).toBeVisible();
  // The figure read before must not stay on the page beside the failure.
  await expect(tile(office, 'Ventas')).toHaveCount(0);
  await press(office, 'Reintentar');
  await expect(tile(office, 'Ventas')).toHaveAccessibleName('Ventas: $27.400');
});

test('the owner looks back over a year, and compares it', async ({ page, demo }) => {
  demo.reset('full-year');
  demo.state.serviceCalls.clear();
  await openAs(page, demo, '/reports/sales');
  await expect(tile(page, 'Órdenes')).toBeVisible();

  await press(page, 'Personalizado');
  // Twelve months back and eleven forward, with the 1st tapped each time: on 15 May 2026 that is
  // from 1 May 2025 to 1 April 2026.
  for (let month = 0; month < 12; month += 1) await press(page, 'Mes anterior');
  await page.getByLabel(/^1 de /).click();
  for (let month = 0; month < 11; month += 1) await press(page, 'Mes siguiente');
  await page.getByLabel(/^1 de /).click();
  // Emptied just before the range is applied, so that the count further down covers the reads this
  // range causes.
  demo.switches.received.length = 0;
  await openSheet(page)
    .getByRole('button', { name: /^Aplicar · 1 / })
    .click();

  const startHour = dayStartHour(demo.state.branches.get(BRANCHES.center)?.settings);
  const today = businessDateAt(Date.now(), startHour, 'America/Santiago');
  const thisMonth = `${today.slice(0, 8)}01`;
  // The day before the 1st lies in last month, whatever its length, and its first eight characters
  // plus 01 give that month's 1st. These are the same two days as were tapped in the calendar.
  const dateTo = `${addDays(thisMonth, -1).slice(0, 8)}01`;
  const dateFrom = `${Number(thisMonth.slice(0, 4)) - 1}${thisMonth.slice(4)}`;
  const sold = [...demo.state.orders.values()].filter(({ locationId, createdAt }) => {
    // This locale writes dates as year-month-day, so comparing them as text puts them in the order
    // of the calendar.
    const day = new Date(createdAt).toLocaleDateString('en-CA', { timeZone: 'America/Santiago' });
    return locationId === BRANCHES.center && day >= dateFrom && day <= dateTo;
  });
  // Adds up what was paid, which is the figure the tile has to show for the same days.
  const total = sold.reduce((sum, order) => amountPaid(order).plus(sum).toNumber(), 0);
  await expect(tile(page, 'Ventas')).toHaveAccessibleName(`Ventas: ${formatCLP(total)}`);
  await expect(tile(page, 'Órdenes')).toHaveAccessibleName(
    `Órdenes: ${formatQuantity(sold.length)}`,
  );
  // A whole year has to come in a single request, not in one for each month or tile.
  expect(demo.switches.received.filter(({ path }) => path.startsWith('reports/'))).toHaveLength(1);

  await page.getByRole('radio', { name: 'Mes', exact: true }).click();
  // The range touches twelve months, the last of them with just its first day, and each is a
  // period of its own.
  await expect(page.getByLabel(/^Tendencia de 12 períodos/)).toBeVisible();
  // On the first of a month, nothing may be sold yet, nor by that hour the day before.
  await press(page, '7 días');
  await page.getByRole('switch', { name: 'Comparar contra el período anterior' }).click();
  // The tile has to end in a rise or a fall with a percentage. The figure itself depends on the
  // day the test runs.
  await expect(tile(page, 'Ventas')).toHaveAccessibleName(/, (sube|baja) [\d,]+%$/);

  await openAs(page, demo, '/reports/heatmap');
  await expect(page.getByLabel(/^Mapa de calor de actividad/)).toBeVisible();
  // A tablet shows the whole day.
  await expect(page.getByText('Deslizá para ver las 24 h')).toHaveCount(isPhone(page) ? 1 : 0);
});

test('who may see only the books is not shown the day, and opens one report with two taps', async ({
  page,
  demo,
}) => {
  await openAsAccountant(page, demo, '/reports');
  await expect(page.getByText('Resumen del negocio')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Tendencia de ventas' })).toHaveCount(0);
  // Hiding the sales isn't enough: no report may even be asked for on this page.
  expect(demo.switches.received.filter(({ path }) => path.startsWith('reports/'))).toEqual([]);

  await tapTwice(page, page.getByRole('button', { name: 'Margen', exact: true }).last());
  await expect(page).toHaveURL('/reports/margin');
  // A single step back must reach the list, which shows that the two taps opened the report once.
  await page.goBack();
  await expect(page).toHaveURL('/reports');
});
