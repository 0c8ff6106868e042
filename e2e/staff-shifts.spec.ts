/*
 * Follows one cashier through a working day in the browser: refused at the till, clocking in, a
 * break, clocking out, and a sale that is refused afterwards. The steps build on each other, since
 * tills and shifts stay in the demo service's state from one screen to the next. After most steps
 * the test compares what the page says with the shifts stored there.
 */
import { found } from '#demo/engine/refusal';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { put } from '#demo/state';
import { chargeButton, openCharge, pickDish } from './cart';
import { expect, openAs, openSheet, press, tapTwice, test } from './fixtures';

test('who clocks in can open the till, and works one shift with its break', async ({
  page,
  demo,
}) => {
  demo.state.tills.clear();
  const { settings } = found(demo.state.branches.get(BRANCHES.center), 'the branch');
  settings.requireClockInForSession = true;
  // Reads the state anew at each call and counts the cashier's active shifts at any branch, so a
  // forgotten one elsewhere would show up too.
  const openShifts = () =>
    [...demo.state.staffShifts.values()].filter(
      ({ userId, status }) => userId === memberId('caja@boldo.test') && status === 'ACTIVE',
    );
  // Yesterday he helped out at the other branch, and forgot to clock out.
  put(demo.state.staffShifts, {
    id: 'forgotten',
    tenantId: RESTAURANT,
    userId: memberId('caja@boldo.test'),
    locationId: BRANCHES.beach,
    status: 'ACTIVE',
    clockedInAt: new Date(Date.now() - 20 * 3_600_000).toISOString(),
    clockedOutAt: null,
    breaks: [],
  });
  // The branch's rule and the old shift must be in place before the page opens and reads them.
  await openAs(page, demo, '/pos-session', 'caja@boldo.test');
  await page.getByLabel('Fondo inicial (CLP)').fill('50000');
  await press(page, 'Abrir caja');
  await expect(page.getByText('Debes marcar entrada').first()).toBeVisible();
  await press(page, 'Fichar entrada');

  await expect(page.getByText('Este turno es de otra sucursal.')).toBeVisible();
  await press(page, 'Cerrar turno');
  await expect(page.getByText('Sin turno abierto')).toBeVisible();
  // The browser sends it again by itself, and the service refuses a second shift.
  demo.switches.add({ method: 'POST', path: 'staff-shifts/clock-in', lose: 'answer' });
  // Two taps and a request that is sent again all aim at the same shift; the count below must
  // still be one.
  await tapTwice(page, page.getByRole('button', { name: 'Iniciar turno' }));
  await expect(page.getByText('Turno iniciado')).toBeVisible();
  await expect(page.getByText('En turno ahora · 1')).toBeVisible();
  expect(openShifts()).toHaveLength(1);

  await page.goBack();
  // The amount typed before the detour to the shifts is still there, now written with its
  // thousands separator.
  await expect(page.getByLabel('Fondo inicial (CLP)')).toHaveValue('50.000');
  await expect(page.getByText(/^Debes marcar entrada/)).toHaveCount(0);
  await press(page, 'Abrir caja');
  await expect(page.getByText('Caja abierta').first()).toBeVisible();
  // Comparing with a list of one also checks the length: a second till would fail here.
  expect([...demo.state.tills.values()]).toMatchObject([{ openingFloat: '50000.00' }]);

  // On a quick machine the browser has forgotten the way forward.
  await openAs(page, demo, '/team/shifts', 'caja@boldo.test');
  await tapTwice(page, page.getByRole('button', { name: 'Descanso pagado' }));
  await expect(page.getByText('En descanso')).toBeVisible();
  // Both taps together started a single break, and it is still running.
  expect(openShifts()).toMatchObject([{ breaks: [{ type: 'PAID', endAt: null }] }]);
  // Clocking out works straight from the break, without ending it first.
  await press(page, 'Cerrar turno');
  await expect(page.getByText('Turno cerrado')).toBeVisible();
  await expect(page.getByText('Sin turno abierto')).toBeVisible();
  expect(openShifts()).toEqual([]);

  // Who can't read the list still gets to work, and home.
  demo.switches.add({ method: 'GET', path: 'staff-shifts', times: 99, answer: { status: 500 } });
  // The fault is set to last for 99 requests, so that repeated reads by the page don't use it up
  // before the test clears it.
  await openAs(page, demo, '/team/shifts', 'caja@boldo.test');
  await expect(page.getByText('No pudimos leer tu turno')).toBeVisible();
  await press(page, 'Iniciar turno');
  await expect(page.getByText('Turno iniciado')).toBeVisible();
  expect(openShifts()).toHaveLength(1);
  demo.switches.clear();
  await press(page, 'Reintentar');
  await press(page, 'Cerrar turno');
  // From here on the cashier has no active shift, which is what the sale below depends on.
  await expect(page.getByText('Turno cerrado')).toBeVisible();

  // The till is still open, but only who is at work sells.
  await openAs(page, demo, '/pos', 'caja@boldo.test');
  await pickDish(page);
  await openCharge(page);
  await press(page, 'Exacto');
  await chargeButton(page).click();
  await expect(
    openSheet(page).getByText(/^Falta marcar tu entrada. .* Equipo › Turnos/),
  ).toBeVisible();
  // The refusal comes before anything is saved, so no unpaid order is left behind.
  expect(demo.state.orders.size).toBe(0);
});
