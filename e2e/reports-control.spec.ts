/*
 * Checks the reports that control the business: the closing of the till, refunds and discounts,
 * missing cash, and the advice drawn from them. Sales and tills are written into the demo, while
 * some reports get a prepared answer, a failure or silence. The first test follows one shortage of
 * 6000 from the closing through the advice to the person at the till. The second looks at how the
 * advice copes with reports that are forbidden or can't be read.
 */
import type { Till } from '#demo/records/sales';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { put } from '#demo/state';
import { openAsAccountant } from './accountant';
import { expect, openAs, press, tapTwice, test } from './fixtures';
import { sell } from './sell';

/** On the 1st and the 7th of a month, two of the periods are the same days. */
const MID_MONTH = new Date('2026-05-15T16:00:00-04:00');

test('money is missing in the till, and the owner learns how much and whose till it was', async ({
  page,
  demo,
}) => {
  demo.reset('open-till', MID_MONTH);
  // The browser's clock gets the same moment as the demo, otherwise the two would disagree on
  // which day is today.
  await page.clock.install({ time: MID_MONTH });
  await (await sell(demo, 5))();
  await openAs(page, demo, '/reports');
  // A report's name can stand on more than one button, and the last one is taken.
  const open = (report: string) =>
    page.getByRole('button', { name: report, exact: true }).last().click();
  const tile = (label: string) => page.getByLabel(new RegExp(`^${label}: `));

  // While the service doesn't answer, nobody knows whether there is a closing.
  demo.switches.add({ path: 'reports/z-report', answer: { status: 500 } });
  await open('Cierre Z');
  await expect(page.getByText('No se pudo cargar.')).toBeVisible();
  await expect(page.getByText('No hay un cierre de caja de hoy todavía.')).toHaveCount(0);
  await press(page, 'Reintentar');
  await expect(page.getByText('No hay un cierre de caja de hoy todavía.')).toBeVisible();
  await expect(page.getByText('Sin cierre registrado')).toBeVisible();
  const share = page.getByRole('button', { name: 'Compartir reporte en PDF' });
  await expect(share).toBeDisabled();
  await page.goBack();

  const till = demo.state.tills.get(SAMPLE_TILL) as Till;
  // Stores a closed copy of the sample till, changed by what is passed in. Unless a time is given,
  // it closes at the demo's present moment.
  const close = (own: Partial<Till>, closedAt = demo.clock.iso()) =>
    put(demo.state.tills, { ...till, ...own, status: 'CLOSED', closedAt });
  const colleague = { id: 'other', userId: memberId('encargada@boldo.test') };
  // The colleague's till closes at the moment the sample till opened, so it is the earlier of the
  // two and the report has to show the other one.
  close({ ...colleague, countedCash: '50000.00', difference: '0.00' }, till.openedAt);
  close({ countedCash: '61500.00', difference: '-6000.00' });
  await open('Cierre Z');
  await expect(
    page.getByText(/^Turno de Matías Soto, abierto a las .*: una de las 2 cajas que cerraron hoy$/),
  ).toBeVisible();
  await expect(share).toBeEnabled();
  await expect(tile('Ventas')).toHaveAccessibleName('Ventas: $17.500');
  // Five completos at 3500 make 17500, on top of the 50000 from the start. Against the expected
  // 67500, the 61500 counted are 6000 short.
  await expect(tile('Esperado en caja')).toHaveAccessibleName('Esperado en caja: $67.500');
  await expect(tile('Diferencia')).toHaveAccessibleName('Diferencia: -$6.000');
  await expect(page.getByText('Faltante de $6.000 respecto de lo esperado.')).toBeVisible();
  await page.goBack();

  // Whoever approves a lot is asked about it.
  const approver = { approverUserId: 'other', approverName: 'Daniela Cárcamo', count: 7 };
  const body = { authorizedBy: [approver] };
  demo.switches.add({ path: 'reports/refunds-discounts', answer: { status: 200, body } });
  await open('Devoluciones y descuentos');
  await expect(page.getByText('7 autorizaciones')).toBeVisible();
  await page.goBack();

  // The change is sent as -20, and the tile has to put it into words, as a fall of 20%.
  const sales = { key: 'sales', label: 'Ventas', value: '$17.500', deltaPct: '-20' };
  demo.switches.add({
    path: 'reports/overview',
    answer: { status: 200, body: { kpis: [{ ...sales, direction: 'down' }] } },
    times: 2,
  });
  await press(page, '7 días');
  await expect(page.getByRole('button', { name: /^Ventas .*baja 20%/ })).toBeVisible();
  await open('Sugerencias');
  await expect(page.getByText('2 necesitan atención hoy — están primero.')).toBeVisible();
  await expect(page.getByText(/^Vendiste \$17\.500 este mes/)).toBeVisible();
  // The sales of the month are not called those of today while today's are on their way.
  demo.switches.add({ path: 'reports/overview', lose: 'silence' });
  // The overview for today never answers, so the period on the button changes while the figures on
  // the page are still those of the month.
  await press(page, 'Hoy');
  await expect(page.getByRole('button', { name: 'Hoy', pressed: true })).toBeVisible();
  await expect(page.getByText(/^Vendiste \$17\.500 este mes/)).toBeVisible();

  await tapTwice(page, page.getByRole('button', { name: /^1 cajero descuadró la caja\. / }));
  await expect(page).toHaveURL('/reports/cash-variance');
  await expect(tile('Descuadre neto')).toHaveAccessibleName('Descuadre neto: -$6.000');
  await expect(page.getByLabel('Matías Soto, 1 sesión · 1 cortas, -$6.000, Alerta')).toBeVisible();
  // One step back has to reach the advice. If the double tap had opened the report twice, it would
  // land on the report again.
  await page.goBack();
  await expect(page).toHaveURL('/reports/insights');
});

test('advice comes from the reports that somebody may see, and from those that can be read', async ({
  page,
  demo,
}) => {
  // One report fails, and the advice from the others still has to appear, with the missing one
  // named.
  demo.switches.add({ path: 'reports/margin', answer: { status: 422 } });
  await openAsAccountant(page, demo, '/reports/insights');
  const lowStock = page.getByRole('button', { name: /insumos están bajo el mínimo\. / });
  await expect(lowStock).toBeVisible();
  await expect(page.getByText(/^Hay 4 reportes que tu permiso no alcanza/)).toBeVisible();
  await expect(page.getByText(/^No se pudo leer: margen\./)).toBeVisible();
  const asked = demo.switches.received.filter(({ path }) => path.startsWith('reports/'));
  // Cutting 8 characters removes "reports/". What remains shows that the forbidden reports were
  // not even asked for, and that the failed one was asked for once.
  expect(asked.map(({ path }) => path.slice(8)).sort()).toEqual([
    'cash-variance',
    'inventory',
    'margin',
    'refunds-discounts',
  ]);

  // Four failures, one for each report this person may see, so that nothing is left to give advice
  // from. The retry finds them used up.
  demo.switches.add({ path: 'reports/*', answer: { status: 422 }, times: 4 });
  await press(page, 'Hoy');
  await expect(page.getByText('No se pudieron leer los reportes.')).toBeVisible();
  await press(page, 'Reintentar');
  await expect(lowStock).toBeVisible();

  demo.switches.clear();
  await press(page, 'Hoy');
  await expect
    .poll(() => demo.switches.received.map(({ path }) => path))
    .toContain('reports/margin');
});
